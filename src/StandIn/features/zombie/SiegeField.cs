using static Shared.ZombieDefine;

namespace StandIn;

/// <summary>Simulates the fight in the streets of a town, one step at a time.</summary>
sealed class SiegeField(Role role, NightWatch night, SiegeMessages messages)
{
    /// <summary>The number of zombies in a night.</summary>
    public const int All = 40;

    /// <summary>The type of building that shoots at zombies, and its range in tiles.</summary>
    const int TurretType = 403, TurretRange = 6;

    const int MaxZombies = 10, TilesPerStep = 2, KindCount = 3;
    /// <summary>A zombie is exhausted after it has hit buildings this many times.</summary>
    const int MaxHits = 20;
    /// <summary>The damage of each hit, in percent of the building's maximum durability.</summary>
    const int HitDamagePercent = 1;
    const int Hundred = 100;

    /// <summary>If the player is on guard, zombies appear faster, so the siege also ends sooner.</summary>
    int StepsPerZombie => night.IsGuarded ? 1 : 3;

    readonly Dictionary<Zombie, (int At, Status Status, int Building)> previousStates = [];
    readonly HashSet<TownBuilding> hurt = [];
    SiegePaths? streets;

    /// <summary>
    /// Returns the buildings that zombies can attack. If the player is not on guard, buildings lose at most half of their durability.
    /// </summary>
    public static IEnumerable<TownBuilding> Targets(Role role, bool isGuarded) =>
        role.Town.Buildings.Where(building => building.Endurance > MinDurabilityOf(role, building, isGuarded));

    static int MinDurabilityOf(Role role, TownBuilding building, bool isGuarded) =>
        isGuarded ? 0 : (role.EffectOf(building, (int)BuildingDefine.BuildingEffectType.DURABLE) + 1) / 2;

    /// <summary>
    /// Moves the zombies step by step up to the given time. The client only receives each zombie's final state, not the state after each step.
    /// </summary>
    public void SimulateUntil(int until)
    {
        var seconds = Math.Max(1, role.SiegeSetting(COMMON_ACTION_INTER_TIME));
        foreach (var zombie in night.Zombies) RecordState(zombie);
        for (; night.LastMoveTime + seconds <= until; night.LastMoveTime += seconds)
            Step(night.LastMoveTime + seconds, (night.LastMoveTime - night.StageStartTime) / seconds);
        zombie_action[] actions = [.. night.Zombies.Where(zombie => previousStates[zombie] != (zombie.Tile, zombie.Status, zombie.TargetBuilding)).Select(ActionOf)];
        if (actions.Length > 0) messages.Send(new zombie_action_s2c(actions));
        foreach (var building in hurt) SendDurability(building);
    }

    void RecordState(Zombie zombie) => previousStates[zombie] = (zombie.Tile, zombie.Status, zombie.TargetBuilding);

    zombie_action ActionOf(Zombie zombie)
    {
        var type = previousStates[zombie].At != zombie.Tile ? ActionType.MOVE : zombie.Status switch
        {
            Status.ATTACK => ActionType.ATTACK,
            Status.INTERRUPT => ActionType.INTERRUPT,
            _ => ActionType.IDLE,
        };
        return new zombie_action(zombie.Id, (byte)type, zombie.Tile, zombie.ToWire());
    }

    /// <summary>Sends a building's durability. Players who were away also need it, since the summary of the siege does not contain it.</summary>
    void SendDurability(TownBuilding building)
    {
        role.Send(new building_update_endurance_s2c(building.Id, building.Endurance));
        if (building.Endurance == 0) role.Send(new building_update_fault_s2c(building.Id, building.Fault));
    }

    void Step(int time, int number)
    {
        if (night.IsGuarded && time - night.LastBomb >= role.SiegeSetting(COMMON_FIRE_CD_TIME)) ThrowBomb(time);
        if (number % StepsPerZombie == 0 && night.SpawnTiles.Count > 0 && night.ZombiesAppeared < All && night.Zombies.Count < MaxZombies) AddZombie();
        foreach (var turret in role.Town.Buildings.Where(building => building is { Type: TurretType, Level: > 0, Endurance: > 0 } && !night.FiredTurrets.Contains(building.Id)))
            Shoot(turret);
        foreach (var zombie in night.Zombies.Where(static zombie => !zombie.IsExhausted)) Act(zombie);
    }

    void AddZombie()
    {
        var zombie = new Zombie { Id = ++night.ZombiesAppeared, Kind = 1 + night.ZombiesAppeared % KindCount, Tile = night.SpawnTiles[night.ZombiesAppeared % night.SpawnTiles.Count] };
        night.Zombies.Add(zombie);
        RecordState(zombie);
        messages.Send(new zombie_add_s2c(zombie.ToWire()));
    }

    /// <summary>The bomb makes all zombies near its target too weak to move or attack.</summary>
    void ThrowBomb(int time)
    {
        if (night.Zombies.Find(static zombie => zombie.Status == Status.ATTACK) is not { } aim) return;
        night.LastBomb = time;
        messages.Send(new zombie_fire_in_the_hole_s2c(aim.Tile));
        messages.Send(new zombie_update_last_bomb_timestamp_s2c(time));
        foreach (var zombie in GroupAround(night, aim)) Exhaust(zombie);
    }

    /// <summary>Shoots at the first zombie in range. Each turret can shoot only once a night.</summary>
    void Shoot(TownBuilding turret)
    {
        if (night.Zombies.Find(zombie => !zombie.IsExhausted && Math.Abs(zombie.Tile / TownLand.Row - turret.Tile / TownLand.Row) <= TurretRange
            && Math.Abs(zombie.Tile % TownLand.Row - turret.Tile % TownLand.Row) <= TurretRange) is not { } aim) return;
        night.FiredTurrets.Add(turret.Id);
        messages.Send(new zombie_fire_in_the_hole_s2c(aim.Tile));
        Exhaust(aim);
    }

    /// <summary>Returns a zombie and all zombies next to it, without the exhausted ones.</summary>
    public static IEnumerable<Zombie> GroupAround(NightWatch night, Zombie one) => night.Zombies.Where(other =>
        !other.IsExhausted && Math.Abs(other.Tile / TownLand.Row - one.Tile / TownLand.Row) <= 1 && Math.Abs(other.Tile % TownLand.Row - one.Tile % TownLand.Row) <= 1);

    static void Exhaust(Zombie zombie) => (zombie.Status, zombie.TargetBuilding) = (Status.WAKE, 0);

    void Act(Zombie zombie)
    {
        streets ??= new SiegePaths(role, Targets(role, night.IsGuarded));
        if (streets.At(zombie.Tile) is { } building) HitBuilding(zombie, role.Building(building));
        else Walk(zombie, streets);
    }

    void Walk(Zombie zombie, SiegePaths streets)
    {
        (zombie.Status, zombie.TargetBuilding) = (Status.IDLE, 0);
        // Exhausted zombies do not block the way for others.
        var occupied = night.Zombies.Where(other => other != zombie && !other.IsExhausted).Select(static other => other.Tile).ToHashSet();
        for (var step = 0; step < TilesPerStep && streets.At(zombie.Tile) is null && streets.Next(zombie.Tile, occupied) is { } next; step++)
            zombie.Tile = next;
    }

    void HitBuilding(Zombie zombie, TownBuilding building)
    {
        (zombie.Status, zombie.TargetBuilding) = (Status.ATTACK, building.Id);
        var min = MinDurabilityOf(role, building, night.IsGuarded);
        building.Endurance = Math.Max(min, building.Endurance - Math.Max(1, role.EffectOf(building, (int)BuildingDefine.BuildingEffectType.DURABLE) * HitDamagePercent / Hundred));
        hurt.Add(building);
        if (building.Endurance == 0) building.Fault = 1;
        // Makes the zombies look for another building if the current one cannot be damaged further.
        if (building.Endurance == min) streets = null;
        if (++zombie.HitCount >= MaxHits) Exhaust(zombie);
    }
}
