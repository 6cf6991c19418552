using static Shared.BuildingDefine;

namespace StandIn;

/// <summary>
/// The construction, upgrades and repairs of buildings, and the heroes who guard them. Accepts requests up to two seconds early, since clients'
/// clocks may be ahead.
/// </summary>
public sealed class Buildings(Game game) : IFeature, IHeroOccupier
{
    const int ClockToleranceSeconds = 2;
    const byte UpgradeTimer = (byte)BuildingCountTimeType.UPGRADING;

    public int Order => 10;

    public bool CanHeroesFight => true;

    public IEnumerable<long> BusyHeroes(Role role) => role.State<Town>().Buildings.SelectMany(static building => building.Guards);

    public void Miss(Role role, IReadOnlyCollection<long> heroes)
    {
        foreach (var building in role.Town.Buildings.Where(building => building.Guards.Exists(heroes.Contains)))
            role.SetGuards(building, building.Guards.Except(heroes));
    }

    public void Register(Routes on)
    {
        on.Msg<building_construct_c2s>(Construct);
        on.Msg<building_upgrade_c2s>(Upgrade);
        on.Msg<building_acceptance_c2s>((role, ask) => ConfirmCompletion(role, role.Building(ask.building_id)));
        on.Msg<building_speedup_c2s>((role, ask) =>
        {
            var building = Running(role, ask.building_id);
            role.Pay(ResourceTypeDefine.GOLD, BuildingRules.SkipPrice(building.WorkEndTime - game.Now, role.TownSetting(BUILDING_COST_GOLD_BY_LEFTIME_KEY)));
            ShortenConstruction(role, building, int.MaxValue);
            role.Send(new building_speedup_success_s2c(building.Id));
        });
        on.Msg<building_speedup_by_item_c2s>(SpeedUpByItem);
        on.Msg<building_repair_c2s>(Repair);
        on.Msg<building_garrison_c2s>(Garrison);
        on.Msg<building_pullout_hero_c2s>((role, ask) =>
        {
            RemoveGuard(role, ask.heroid);
            role.Send(new building_pullout_hero_s2c(ask.heroid));
        });
    }

    public void OnLogin(Role role)
    {
        var town = role.Town;
        role.Send(new building_init_s2c([.. town.Buildings.Select(role.ToWire)], [.. town.BoxTiles], [.. town.Paving.Select(floor => new ground_floor(floor.Key, floor.Value))], [.. town.RemovalQueue],
            [.. town.BuiltCounts.Select(built => new building_constructed_times(built.Key, built.Value))]));
    }

    void Construct(Role role, building_construct_c2s ask)
    {
        var (town, row) = (role.Town, role.TypeRow(ask.type));
        Refusal.If(!CanBeBuilt(role, row) || ask.oriented is < 1 or > 4, Refusal.Failed);
        Refusal.If(!IsBelowLimit(role, ask.type), Refusal.TooEarly);
        Refusal.If(!TownLand.Fits(role, town, row, ask.start_coordinate, ask.oriented), Refusal.Failed);
        var level = role.LevelRow(ask.type, 1) ?? throw new Refusal(Refusal.Failed);
        var surcharge = BuildingRules.SurchargeIn(game.Table<resource_building_construct_consume_proto>(), ask.type, town.BuiltCounts.GetValueOrDefault(ask.type));
        var time = level.cost_time + (surcharge?.time_cost ?? 0);
        PayAll(role, level.cost_res.Concat(surcharge?.res_cost ?? []));
        var building = new TownBuilding { Id = ++game.Registry.LastBuildingId, Type = ask.type, Tile = ask.start_coordinate, Direction = ask.oriented };
        var isDone = Begin(role, building, time, ask.is_immediately);
        town.Buildings.Add(building);
        town.BuiltCounts[ask.type] = town.BuiltCounts.GetValueOrDefault(ask.type) + 1;
        role.Send(new building_update_constructed_times_s2c(ask.type, town.BuiltCounts[ask.type]));
        role.Send(new building_add_building_s2c(role.ToWire(building)));
        role.Report(PlayerAction.BeganBuilding);
        role.Send(new building_construct_s2c(ask.start_coordinate, ask.type, ask.is_immediately));
        if (isDone) role.Send(new building_construct_success_s2c(building.Id, 0));
    }

    /// <summary>Starts the upgrade of a building to the next level, or the repair of a ruin to the first level.</summary>
    void Upgrade(Role role, building_upgrade_c2s ask)
    {
        var building = role.Building(ask.building_id);
        Refusal.If(building.WorkType != 0 || building.Fault == 1, Refusal.Failed);
        var next = role.LevelRow(building.Type, building.Level + 1) ?? throw new Refusal(Refusal.MaxLevelReached);
        Refusal.If(role.TownLevel < next.need_level, Refusal.TooEarly);
        PayAll(role, next.cost_res);
        var isDone = Begin(role, building, next.cost_time, ask.is_immediately);
        role.SendBuilding(building, isDone);
        if (isDone) role.Send(new building_construct_success_s2c(building.Id, 0));
        role.Report(PlayerAction.BeganBuilding);
        role.Send(new building_upgrade_s2c(building.Id, ask.is_immediately));
    }

    /// <summary>
    /// Starts a construction. If it takes no time, or if the player pays gold to skip the waiting time, finishes it immediately and returns true.
    /// </summary>
    bool Begin(Role role, TownBuilding building, int seconds, byte isImmediately)
    {
        if (isImmediately == 1 && seconds > 0)
        {
            Refusal.If(role.KindRow(building.Type).can_immediately_levelUp != 1, Refusal.Failed);
            role.Pay(ResourceTypeDefine.GOLD, BuildingRules.SkipPrice(seconds, role.TownSetting(BUILDING_COST_GOLD_BY_LEFTIME_KEY)));
        }
        if (isImmediately == 1 || seconds == 0)
        {
            RaiseLevel(role, building);
            return true;
        }
        building.WorkType = UpgradeTimer;
        building.WorkDuration = seconds;
        building.WorkEndTime = game.Now + seconds;
        return false;
    }

    void ConfirmCompletion(Role role, TownBuilding building)
    {
        Refusal.If(building.WorkType != UpgradeTimer || building.WorkEndTime - game.Now > ClockToleranceSeconds, Refusal.TooEarly);
        RaiseLevel(role, building);
        role.Report(PlayerAction.BuildingLevel);
        role.SendBuilding(building, withEffects: true);
        role.Send(new building_construct_success_s2c(building.Id, 0));
        role.Send(new building_acceptance_success_s2c(building.Id));
    }

    static void RaiseLevel(Role role, TownBuilding building)
    {
        building.WorkType = 0;
        building.WorkDuration = building.WorkEndTime = 0;
        (building.HelpTag, building.HelpCount) = (0, 0);
        building.Level++;
        role.Refresh(building);
        role.UpdateHeroCapacity();
    }

    TownBuilding Running(Role role, int id)
    {
        var building = role.Building(id);
        Refusal.If(building.WorkType != UpgradeTimer || building.WorkEndTime <= game.Now || role.KindRow(building.Type).can_speedup != 1, Refusal.Failed);
        return building;
    }

    void SpeedUpByItem(Role role, building_speedup_by_item_c2s ask)
    {
        var (building, item) = (Running(role, ask.building_id), role.ItemAt(ask.slot));
        Refusal.If(!HourglassesFrom(role.TownSetting(BUILDING_BUILDITEM_ID)).Contains(item.Proto), Refusal.Failed);
        var seconds = role.Row(item.Proto)!.use_param[0].list[0];
        role.Use(item, ask.count);
        ShortenConstruction(role, building, checked(seconds * ask.count));
        role.Send(new building_speedup_by_item_success_s2c(building.Id));
    }

    /// <summary>Shortens a construction. The player still has to confirm that the building is finished.</summary>
    void ShortenConstruction(Role role, TownBuilding building, int seconds)
    {
        building.WorkEndTime -= Math.Min(seconds, building.WorkEndTime - game.Now);
        role.SendCountdown(building);
    }

    static void Repair(Role role, building_repair_c2s ask)
    {
        Refusal.If(role.IsBesieged, Refusal.TooEarly);
        var building = role.Building(ask.building_id);
        var missing = role.DamageOf(building);
        Refusal.If(missing <= 0 || role.TypeRow(building.Type).own_type != (int)BuildingMainOwnType.RES, Refusal.Failed);
        role.Pay(ResourceTypeDefine.ELECTOR, Pieces(missing, BUILDING_REPAIR_A_KEY));
        (string Item, string Free, string Piece)[] materials =
        [
            (BUILDING_REPAIR_COST_1_KEY, BUILDING_REPAIR_X_KEY, BUILDING_REPAIR_B_KEY),
            (BUILDING_REPAIR_COST_2_KEY, BUILDING_REPAIR_Y_KEY, BUILDING_REPAIR_C_KEY),
            (BUILDING_REPAIR_COST_3_KEY, BUILDING_REPAIR_Z_KEY, BUILDING_REPAIR_D_KEY),
        ];
        foreach (var material in materials)
            role.Pay(role.TownSetting(material.Item), Pieces(Math.Max(0, missing - role.TownSetting(material.Free)), material.Piece));
        role.Mend(building);
        role.Send(new building_repair_s2c(building.Id, 1));

        int Pieces(int damage, string key) => (int)Math.Ceiling(damage / (double)Math.Max(1, role.TownSetting(key)));
    }

    static void Garrison(Role role, building_garrison_c2s ask)
    {
        var (building, heroes) = (role.Building(ask.building_id), ask.heroids.Distinct().ToArray());
        Refusal.If(role.KindRow(building.Type).can_garrison != 1 || heroes.Length > role.EffectOf(building, (int)BuildingEffectType.ZHUZHA_LIMIT), Refusal.Failed);
        foreach (var hero in heroes.Except(building.Guards))
        {
            if (role.Town.Buildings.Exists(each => each.Guards.Contains(hero))) RemoveGuard(role, hero);
            role.GetIdleHero(hero);
        }
        role.SetGuards(building, heroes);
        role.Send(new building_garrison_success_s2c(building.Id));
    }

    static void RemoveGuard(Role role, long hero)
    {
        var building = role.Town.Buildings.Find(each => each.Guards.Contains(hero)) ?? throw new Refusal(Refusal.Failed);
        role.SetGuards(building, building.Guards.Except([hero]));
    }

    // Limits on the number of buildings

    /// <summary>Also true if the player first needs a higher town level.</summary>
    internal static bool CanBuildMore(Role role) => FurtherLevels(role).Any();

    /// <summary>
    /// Whether there is still something to build, upgrade or clear for Power. Repairs do not count, since buildings are only damaged in sieges.
    /// </summary>
    internal static bool CanSpendPower(Role role) =>
        role.Town.Buildings.Exists(building => role.KindRow(building.Type).can_cleanup == 1)
        || FurtherLevels(role).Any(static level => level.cost_res.Exists(static price => price.list[0] == ResourceTypeDefine.ELECTOR));

    /// <summary>The next level of each building, and the first level of each building that can be added.</summary>
    static IEnumerable<building_level_protoItem> FurtherLevels(Role role) =>
        role.Town.Buildings.Select(building => role.LevelRow(building.Type, building.Level + (building.WorkType == UpgradeTimer ? 2 : 1)))
            .Concat(role.Game.Table<building_proto>()._table.Where(row => CanBeBuilt(role, row) && IsBelowLimit(role, row.Number)).Select(row => role.LevelRow(row.Number, 1)))
            .OfType<building_level_protoItem>();

    internal static bool CanBeBuilt(Role role, building_protoItem row) => row is { isopen: 1, isshow: 1 } && role.KindRow(row.Number).can_build == 1;

    internal static bool IsBelowLimit(Role role, int type) => Count(role, type) < Max(role, type) && CountInCategory(role, type) < MaxInCategory(role, type);

    static int Count(Role role, int type) => role.Town.Buildings.Count(building => building.Type == type);

    static int Max(Role role, int type) => role.TypeRow(type).own_type == (int)BuildingMainOwnType.RES
        ? role.TownEffect(GetEffectBuildingMaxFormBuildingType(type))
        : Rows(n => role.Game.Table<building_num_proto>().Find($"{type}_{n}")?.need_level, role.TownLevel);

    static int CountInCategory(Role role, int type) => role.Town.Buildings.Count(building => role.KindRow(building.Type).show_type == role.KindRow(type).show_type);
    static int MaxInCategory(Role role, int type) => Rows(n => role.Game.Table<user_building_num_proto>().Find($"{role.KindRow(type).show_type}_{n}")?.need_level, role.TownLevel);

    static int Rows(Func<int, int?> levelOf, int townLevel)
    {
        var count = 0;
        while (levelOf(count + 1) <= townLevel) count++;
        return count;
    }

    static void PayAll(Role role, IEnumerable<IntegerList> cost)
    {
        foreach (var pair in cost) role.Pay(pair.list[0], pair.list[1]);
    }
}
