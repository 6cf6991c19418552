using static Shared.BuildingDefine;

namespace StandIn;

public sealed partial class Role
{
    const int Durability = (int)BuildingEffectType.DURABLE;

    public Town Town
    {
        get
        {
            var town = State<Town>();
            if (town.Buildings.Count == 0) AddInitialBuildings(town);
            return town;
        }
    }

    public int TownLevel => Town.Buildings.Find(building => building.Type == (int)BuildingType.MAIN_BASE)?.Level ?? 0;

    public int TownEffect(int effect) => Town.Buildings.Sum(building => EffectOf(building, effect));

    /// <summary>Returns a building of a type. Null if the town has none, or only one at level 0, such as a ruin.</summary>
    public TownBuilding? WorkingBuilding(BuildingType type) => Town.Buildings.Find(building => building.Type == (int)type && building.Level > 0);

    public TownBuilding Building(int id) => Town.Buildings.Find(building => building.Id == id) ?? throw new Refusal(Refusal.Failed);

    public building_protoItem TypeRow(int type) => Game.Table<building_proto>().GetOrRefuse(type);
    public building_main_type_protoItem KindRow(int type) => Game.Table<building_main_type_proto>().FindById(TypeRow(type).own_type)!;
    public building_level_protoItem? LevelRow(int type, int level) => Game.Table<building_level_proto>().Find($"{type}_{level}");
    public int TownSetting(string key) => Game.Table<building_common_proto>().Find(key)?.value ?? 0;

    public int EffectOf(TownBuilding building, int effect) => Effects(building).FirstOrDefault(each => each.key == effect)?.value ?? 0;

    public building ToWire(TownBuilding building) => new(Base(building), Effects(building));

    /// <summary>Sends a building's changed data to the client, and its effects if they have changed too.</summary>
    public void SendBuilding(TownBuilding building, bool withEffects = false)
    {
        Send(new building_update_building_base_s2c(Base(building)));
        if (withEffects) Send(new building_update_building_effects_s2c(building.Id, Effects(building)));
    }

    public void SendCountdown(TownBuilding building) =>
        Send(new building_update_countdown_s2c(building.Id, building.WorkType, Math.Max(0, building.WorkEndTime - Game.Now), Game.Now, building.WorkDuration));

    public building_stock StockOf(TownBuilding building) => new(building.Id, Stock(building), 0, building.ProductionStartTime);

    /// <summary>Gives a new or upgraded building its full durability and starts its production.</summary>
    public void Refresh(TownBuilding building)
    {
        building.Endurance = EffectOf(building, Durability);
        if (building.Level > 0 && building.ProductionStartTime == 0 && building.Stock < MaxStockOf(building)) building.ProductionStartTime = Game.Now;
        Mend(building);
    }

    /// <summary>Upgrades all buildings to a level, or to their highest level if that is lower.</summary>
    public void UpgradeTown(int level)
    {
        foreach (var building in Town.Buildings)
        {
            while (building.Level < level && LevelRow(building.Type, building.Level + 1) is not null) building.Level++;
            Refresh(building);
        }
    }

    public int YieldOf(TownBuilding building) =>
        TypeRow(building.Type).own_type == (int)BuildingMainOwnType.RES ? EffectOf(building, GetEffectOutputFormResType(GetBuildingResTypeFormBuildingType(building.Type))) : 0;

    public int MaxStockOf(TownBuilding building) =>
        TypeRow(building.Type).own_type == (int)BuildingMainOwnType.RES ? EffectOf(building, GetEffectLimitTypeFormResType(GetBuildingResTypeFormBuildingType(building.Type))) : 0;

    /// <summary>Replaces a building's guards. This changes the building's maximum durability, but not the damage that it has taken.</summary>
    public void SetGuards(TownBuilding building, IEnumerable<long> guards)
    {
        var before = EffectOf(building, Durability);
        building.Guards = [.. guards];
        var added = building.Guards.ConvertAll(guard => HeroAttributes.GuardBonusesOf(this, Hero(guard)));
        (building.EfficiencyBonus, building.DurabilityBonus) = (added.Sum(each => each.Efficiency), added.Sum(each => each.Strength));
        building.Endurance = Math.Max(0, building.Endurance + EffectOf(building, Durability) - before);
        SendBuilding(building, withEffects: true);
    }

    ik[] Effects(TownBuilding building) =>
        [.. (LevelRow(building.Type, building.Level)?.effects ?? []).Select(effect => new ik(effect.list[0], WithGuardBonus(building, effect.list[0], effect.list[1])))];

    /// <summary>Adds the guards' bonus to a building's effect. Guards increase durability and speed, but not capacity.</summary>
    static int WithGuardBonus(TownBuilding building, int effect, int value) => value + (int)(value * (long)((BuildingEffectType)effect switch
    {
        BuildingEffectType.DURABLE => building.DurabilityBonus,
        BuildingEffectType.ELECTRICITY_OUTPUT or BuildingEffectType.TRAIN_OUTPUT or BuildingEffectType.TREATMENT_SPEED or BuildingEffectType.EQUIP_SPEED
            or BuildingEffectType.COLLECT_SPEED => building.EfficiencyBonus,
        _ => 0,
    }) / 1000);

    rw[] Stock(TownBuilding building) => MaxStockOf(building) > 0 ? [new rw(GetBuildingResTypeFormBuildingType(building.Type), building.Stock, 0)] : [];

    building_base Base(TownBuilding building) => new(
        building.Id, building.Type, building.Tile, building.Direction, building.Level, building.WorkType, building.WorkType == 0 ? 0 : Math.Max(0, building.WorkEndTime - Game.Now),
        building.Endurance, [.. building.Guards], 0, building.EfficiencyBonus, Stock(building), building.Fault, building.HelpTag, building.HelpCount, 0,
        building.ProductionStartTime, building.WorkDuration);

    void AddInitialBuildings(Town town)
    {
        foreach (var row in Game.Table<obstacle_proto>()._table) town.Buildings.Add(new TownBuilding { Id = row.Number, Type = row.type, Tile = row.init_pos });
        foreach (var row in Game.Table<building_proto>()._table)
        {
            var type = row.Number;
            foreach (var level in row.initlevel) Place(town, type, level);
        }
    }

    /// <summary>Adds a building in a free position. The player pays nothing.</summary>
    public TownBuilding Place(Town town, int type, int level)
    {
        var building = new TownBuilding { Id = ++Game.Registry.LastBuildingId, Type = type, Tile = TownLand.FindFreePosition(this, town, TypeRow(type)), Level = level };
        town.Buildings.Add(building);
        Refresh(building);
        return building;
    }
}
