using static Shared.ZombieTideDefine;

namespace StandIn;

/// <summary>Explorations attract groups of enemies, which stay in the town until the player removes them.</summary>
public sealed class Tide(Game game) : IFeature, IBattleMode, IPlayerActionListener
{
    const int DangerPerExploration = 25, LevelsPerDegree = 10, IdsPerKind = 1000;
    /// <summary>
    /// The maximum distance between a group of enemies and the nearest building, in tiles. Farther away, the group would be in the woods.
    /// </summary>
    const int MaxBuildingDistance = 3;
    /// <summary>In tiles.</summary>
    const int FirstViewRadius = 6;
    /// <summary>The battle scene for fights of the Night Watch: the ID of a row in instance_proto.</summary>
    internal const int SceneId = 6;

    public int Order => 65;

    public void Register(Routes on)
    {
        on.Msg<zombie_tide_degree_refresh_c2s>((role, _) => Refresh(role, role.State<TownThreats>()));
        on.Msg<zombie_tide_attack_c2s>(Attack);
        on.Msg<zombie_tide_clean_corpse_c2s>(RemoveBeatenGroup);
        on.Msg<zombie_tide_drive_c2s>(DriveAway);
    }

    public void OnLogin(Role role)
    {
        var threats = role.State<TownThreats>();
        role.Send(new zombie_tide_init_s2c(threats.Degree, threats.ToWire(), threats.GroupCount, [.. threats.Groups.Select(ToWire)], threats.ResistCount, threats.PerfectResistCount));
    }

    /// <summary>Starts the first stage of danger as soon as the player has unlocked the Night Watch.</summary>
    public void CatchUp(Role role)
    {
        var threats = role.State<TownThreats>();
        if (threats.Stage != 0 || !role.Has(FunctionOpenDefine.FUNC_ZOMBIE)) return;
        (threats.Stage, threats.Degree) = (ZombieStage.YELLOW, DegreeOf(role));
        role.Send(new zombie_tide_degree_update_s2c(threats.Degree, threats.ToWire()));
    }

    public void Count(Role role, PlayerAction action, int count)
    {
        var threats = role.State<TownThreats>();
        if (action != PlayerAction.FinishedExploration) return;
        if (role.Journey.Run is { } run) threats.LastExplorers = [.. run.Heroes];
        if (threats.Stage == 0) return;
        var isFirstOfDay = role.DaysSinceCreation > 1 && Game.IsOver(threats.LastExplorationDay, game.Today);
        threats.LastExplorationDay = game.Today;
        if (isFirstOfDay) AddStrongGroup(role);
        else if (threats.Stage != ZombieStage.CLEAN) RaiseDanger(role, threats, count);
        role.Send(new zombie_tide_danger_update_s2c(threats.ToWire()));
    }

    void RaiseDanger(Role role, TownThreats threats, int count)
    {
        var row = game.Table<zombie_tide_degree_proto>().FindById(threats.Degree)!;
        threats.Danger += DangerPerExploration * count;
        if (threats.Stage == ZombieStage.YELLOW && threats.Danger >= row.yellow_limit)
            (threats.Stage, threats.Danger) = (ZombieStage.RED, threats.Danger - row.yellow_limit);
        if (threats.Stage == ZombieStage.RED && threats.Danger >= row.red_limit) AddStrongGroup(role);
    }

    int DegreeOf(Role role) => Math.Clamp(1 + (int)role[RoleKey.Level] / LevelsPerDegree, 1, game.Table<zombie_tide_degree_proto>()._table.Count);

    /// <summary>Adjusts the level of danger to the player's level, but only during the first stage.</summary>
    void Refresh(Role role, TownThreats threats)
    {
        if (threats.Stage != ZombieStage.YELLOW || threats.Degree == DegreeOf(role)) return;
        threats.Degree = DegreeOf(role);
        role.Send(new zombie_tide_degree_update_s2c(threats.Degree, threats.ToWire()));
    }

    /// <summary>
    /// Adds a strong group of enemies to the town, against which the player's team may lose. If the town has no groups yet, also adds normal groups.
    /// If the town already has a strong group that was never attacked, strengthens that group instead. Does nothing if the player has fought a strong
    /// group today.
    /// </summary>
    internal void AddStrongGroup(Role role)
    {
        var threats = role.State<TownThreats>();
        var dangers = threats.Groups.FindAll(group => EnemyScaling.Is(game, group.Row));
        if (dangers.Exists(group => !Game.IsOver(group.LastFightDay, game.Today))) return;
        if (dangers.Find(static group => !group.IsBeaten && group.LostHealth.Count == 0) is { } untouched)
        {
            untouched.Row = EnemyScaling.UpgradeGroup(role, untouched.Row);
            role.Send(new zombie_tide_remains_update_s2c(ToWire(untouched)));
            return;
        }
        int[] tiles = [.. new SiegePaths(role, role.Town.Buildings).Far(1, MaxBuildingDistance).Except(threats.Groups.Select(static group => group.Tile))];
        // If no street has space for a group, tries again later instead of starting the next stage. That stage ends when its last group is removed,
        // so it would never end without any groups.
        if (tiles.Length == 0) return;
        GameRandom.Shuffle(tiles);
        if (Array.FindIndex(tiles, IsInFirstView) is > 0 and var visible) (tiles[0], tiles[visible]) = (tiles[visible], tiles[0]);
        var isQuiet = threats.Groups.Count == 0;
        int[] kinds = [EnemyScaling.For(role, threats.DangerousGroupCount++), .. isQuiet ? NormalGroups(role.Company.Heroes.Select(static hero => hero.Level).DefaultIfEmpty(1).Max()) : []];
        threats.LastId = threats.Groups.Select(static group => group.Id).Append(threats.LastId).Max();
        GloomGroup[] newcomers = [.. kinds.Zip(tiles, (row, tile) => new GloomGroup { Id = ++threats.LastId, Tile = tile, Row = row })];
        threats.Stage = ZombieStage.CLEAN;
        threats.Danger = 0;
        threats.GroupCount = newcomers.Length + (isQuiet ? 0 : threats.GroupCount);
        threats.HasAvoidedFight = threats.HasAvoidedFight && !isQuiet;
        threats.Groups.InsertRange(0, newcomers);
        role.Send(new zombie_tide_coming_s2c(threats.GroupCount, [.. threats.Groups.Select(ToWire)]));
    }

    /// <summary>
    /// Whether a tile is on the screen as soon as the player arrives in the town. The strong group stands on such a tile, since it is the best fight of
    /// the day. The camera first shows the area around the initial position of the Lamphouse.
    /// </summary>
    bool IsInFirstView(int tile)
    {
        var middle = game.Table<building_proto>().FindById((int)BuildingDefine.BuildingType.MAIN_BASE)!.init_pos;
        return Math.Abs(tile / TownLand.Row - middle / TownLand.Row) <= FirstViewRadius && Math.Abs(tile % TownLand.Row - middle % TownLand.Row) <= FirstViewRadius;
    }

    /// <summary>Returns the normal groups for a level, one of each kind.</summary>
    IEnumerable<int> NormalGroups(int level)
    {
        var rows = game.Table<zombie_tide_group_proto>()._table.Select(static row => row.Number).Where(row => !EnemyScaling.Is(game, row)).ToLookup(static row => row % IdsPerKind);
        return rows[Math.Clamp(level, rows.Min(static level => level.Key), rows.Max(static level => level.Key))];
    }

    zombie_tide_remains_point ToWire(GloomGroup group) =>
        new(group.Id, group.Tile, group.Row, (byte)(group.IsBeaten ? 0 : 1), group.IsBeaten ? 0 : Math.Max(1, Left(group)));

    /// <summary>The group's remaining health, in thousandths of its maximum.</summary>
    int Left(GloomGroup group)
    {
        var max = WavesOf(group).SelectMany(static wave => wave).Sum(monster => (long)game.Table<creature_proto>().FindById(monster)!.hpmax);
        return (int)(Units.PerMille * (max - group.LostHealth.Values.Sum()) / Math.Max(1, max));
    }

    int[][] WavesOf(GloomGroup group) => EnemyScaling.Of(game, group.Row).Waves;

    static GloomGroup Find(Role role, int id, bool isBeaten)
    {
        var group = role.State<TownThreats>().Groups.Find(group => group.Id == id) ?? throw new Refusal(Refusal.Failed);
        Refusal.If(group.IsBeaten != isBeaten, Refusal.Failed);
        return group;
    }

    void RemoveBeatenGroup(Role role, zombie_tide_clean_corpse_c2s ask)
    {
        var group = Find(role, ask.id, isBeaten: true);
        // Sends the rewards before removing the group, since the client shows them next to the group.
        role.Send(new zombie_tide_clean_corpse_success_s2c(group.Id, role.Award(game.Table<zombie_tide_group_proto>().FindById(group.Row)!.rewards)));
        if (Remove(role, group) is { } result) role.Send(result);
    }

    void DriveAway(Role role, zombie_tide_drive_c2s ask)
    {
        var group = Find(role, ask.id, isBeaten: false);
        role.State<TownThreats>().HasAvoidedFight = true;
        var result = Remove(role, group);
        role.Send(new zombie_tide_drive_success_s2c(group.Id));
        if (result is not null) role.Send(result);
    }

    /// <returns>The message about the town's success if no group is left, or else null. The caller must send it last.</returns>
    zombie_tide_resist_success_s2c? Remove(Role role, GloomGroup group)
    {
        var threats = role.State<TownThreats>();
        threats.Groups.Remove(group);
        role.Send(new zombie_tide_remains_delete_s2c(group.Id));
        role.Send(new zombie_tide_danger_update_s2c(threats.ToWire()));
        if (threats.Groups.Count > 0) return null;
        threats.ResistCount++;
        if (!threats.HasAvoidedFight) threats.PerfectResistCount++;
        (threats.Stage, threats.Degree) = (ZombieStage.YELLOW, DegreeOf(role));
        role.Send(new zombie_tide_resist_times_update_s2c(threats.ResistCount, threats.PerfectResistCount));
        role.Send(new zombie_tide_degree_update_s2c(threats.Degree, threats.ToWire()));
        return new zombie_tide_resist_success_s2c((byte)(threats.HasAvoidedFight ? ResistType.NORMAL : ResistType.PERFECT));
    }

    public bool Handles(BattleType type) => type == BattleType.ZOMBIE_TIDE;

    void Attack(Role role, zombie_tide_attack_c2s ask)
    {
        var group = Find(role, ask.id, isBeaten: false);
        var stage = EnemyScaling.Of(game, group.Row);
        (stage.Level, stage.LostHealth) = (group.Id, new(group.LostHealth));
        game.Get<Battles>().Offer(role, stage);
    }

    public void Begin(Role role, Battle battle) => Find(role, battle.Stage.Level, isBeaten: false);

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        if (role.State<TownThreats>().Groups.Find(group => group.Id == battle.Stage.Level && !group.IsBeaten) is not { } group)
            return new BattleEnd(outcome.IsWon, []);
        foreach (var (monster, damage) in outcome.Damage.Where(each => battle.Team.All(hero => hero.Id != each.Key))) group.LostHealth[monster] = group.LostHealth.GetValueOrDefault(monster) + damage;
        (group.IsBeaten, group.LastFightDay) = (outcome.IsWon, game.Today);
        role.Send(new zombie_tide_remains_update_s2c(ToWire(group)));
        if (outcome.IsWon) role.Won(HeroCellOpenType.FAVOR_TASK_CHALLENGE, battle.TeamIds());
        return new BattleEnd(outcome.IsWon, []);
    }
}

/// <summary>The danger for a role's town, and the enemy groups that stay there.</summary>
[SavedAs("Gloom")]
public sealed class TownThreats
{
    /// <summary>How far the enemies' attack on the town has advanced. 0 until the player has unlocked the Night Watch.</summary>
    public ZombieStage Stage;
    public int Degree = 1, Danger;
    /// <summary>In days since 1970.</summary>
    [JsonPropertyName("Day")] public int LastExplorationDay;
    public List<GloomGroup> Groups = [];
    /// <summary>The last ID given to a group. IDs are never used twice, since a fight with a removed group may still be in progress.</summary>
    public int LastId;
    /// <summary>The number of groups that have appeared since the town was last free of groups.</summary>
    [JsonPropertyName("Came")] public int GroupCount;
    /// <summary>Whether the player has driven away a group of enemies without a fight.</summary>
    [JsonPropertyName("HasLetGo")] public bool HasAvoidedFight;
    [JsonPropertyName("Resisted")] public int ResistCount;
    [JsonPropertyName("Perfect")] public int PerfectResistCount;
    /// <summary>The number of dangerous groups so far. It determines the kind of the next dangerous group.</summary>
    [JsonPropertyName("Turn")] public int DangerousGroupCount;
    /// <summary>The heroes of the last exploration.</summary>
    [JsonPropertyName("Walkers")] public List<long> LastExplorers = [];

    public zombie_tide_danger ToWire() => new((byte)Stage, Danger);
}

public sealed class GloomGroup
{
    public int Id;
    [JsonPropertyName("At")] public int Tile;
    /// <summary>The group's row in zombie_tide_group_proto.</summary>
    public int Row;
    public bool IsBeaten;
    [JsonPropertyName("Fought")] public int LastFightDay;
    /// <summary>The health that each enemy has lost, by <see cref="Stage.IdOf"/>.</summary>
    [JsonPropertyName("Hurt")] public SortedDictionary<long, long> LostHealth = [];
}
