namespace Client.Tests.City;

/// <summary>
/// Base class for tests in a small town. It has its own data tables, with these buildings: the Lamphouse (101), a hut (201), mills (802), roadblocks
/// (404) and rocks (601). The land ends at x = 20.
/// </summary>
public abstract class CityFixture : GameFixture
{
    protected const int Lamphouse = 101, Yard = 103, Hut = 201, Mill = 802, Rock = 601, Road = 404;

    protected CityFixture()
    {
        LoadGameTables();
        Load(new building_main_type_proto(),
            new building_main_type_protoItem { id = "1", show_type = 1, can_speedup = 1, can_move = 1, show_level = 1 },
            new building_main_type_protoItem { id = "2", show_type = 1, can_speedup = 1, can_move = 1, can_build = 1 },
            new building_main_type_protoItem { id = "6", can_cleanup = 1 },
            new building_main_type_protoItem { id = "8", show_type = 1, can_move = 1, can_build = 1, show_canlevel_tip = 1 });
        Load(new building_proto(), Type(Lamphouse, 1, 2, 3), Type(Yard, 2, 1, 1, initlevel: [0]), Type(Hut, 2, 2, 2), Type(Mill, 8, 1, 1), Type(Road, 2, 1, 1), Type(Rock, 6, 1, 1, initlevel: []));
        Load(new building_level_proto(),
            Level(Lamphouse, 0), Level(Lamphouse, 1, effects: [(2, 100), (3, 300)]), Level(Lamphouse, 2, needs: 1, effects: [(2, 100), (3, 900)], cost: [(9, 60), (310001, 2)]),
            Level(Yard, 0, effects: [(19, 1)]), Level(Yard, 1, effects: [(19, 2)]), Level(Yard, 2, effects: [(19, 4)]),
            Level(Hut, 0), Level(Hut, 1, seconds: 10, cost: [(9, 60)]),
            Level(Mill, 0), Level(Mill, 1, seconds: 20, cost: [(9, 60)], effects: [(2, 500), (5, 240), (6, 30)]), Level(Rock, 0), Level(Road, 1));
        Load(new building_num_proto(), Count("101_1", 0), Count("201_1", 0), Count("201_2", 2), Count("201_4", 2));
        Load(new resource_building_construct_consume_proto(), CostRow("802_1", 5, 100), CostRow("802_2", 7, 200));
        Load(new building_common_proto(), SettingRow(1, 500), SettingRow(7, 1000), SettingRow(26, 3600), SettingRow(27, 10), SettingRow(29, 200), SettingRow(30, 100));
        Load(new topographic_grid_proto(), [.. from x in Enumerable.Range(1, 20) from y in Enumerable.Range(1, 20) select new topographic_grid_protoItem
            { id = $"{x * 1000 + y}", valid = 1, own_area = y > 10 ? 2 : 1, own_area_height = 1, init_floor = 3 }]);
    }

    protected static BuildingManager Buildings => BuildingManager.Instance;

    protected static building Building(int id, int type, int level = 1, int at = 5005, byte direction = 1, params (int Effect, int Value)[] effects) => new(
        new building_base(id, type, at, direction, level, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [.. effects.Select(effect => new ik(effect.Effect, effect.Value))]);

    protected static void SetBuildings(params building[] buildings) => Buildings.recv_building_init_s2c(new building_init_s2c(buildings, [], [], [], []));

    void Load(Iproto table, params TableRow[] rows) => LoadTable(table, Samples.TableText(rows));

    static building_protoItem Type(int type, int ownType, int width, int depth, int[]? initlevel = null) =>
        new() { id = $"{type}", own_type = ownType, size = [width, depth], initlevel = [.. initlevel ?? [1]], ownarea = [1, 2], isshow = 1, isopen = 1, can_ratation = 1 };

    static building_level_protoItem Level(int type, int level, int seconds = 0, int needs = 0, (int, int)[]? cost = null, (int, int)[]? effects = null) =>
        new() { id = $"{type}_{level}", resId = 300000 + type * 10, cost_time = seconds, need_level = needs, rim = 1, cost_res = Pairs(cost), effects = Pairs(effects) };

    static building_num_protoItem Count(string id, int level) => new() { id = id, need_level = level };
    static resource_building_construct_consume_protoItem CostRow(string id, int cost, int seconds) => new() { id = id, res_cost = Pairs([(9, cost)]), time_cost = seconds };
    static building_common_protoItem SettingRow(int id, int value) => new() { id = $"{id}", value = value };
    static List<IntegerList> Pairs((int, int)[]? pairs) => [.. (pairs ?? []).Select(pair => IntegerList.WrapIntegerList([pair.Item1, pair.Item2]))];
}
