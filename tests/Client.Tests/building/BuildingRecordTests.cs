/*
 * Checks the city's building records and the manager that holds them, without opening a window.
 * Some tests build a BuildingVo straight from a server row and read the values it computes. Others
 * fill the shared manager with SetBuildings and then feed it recv_ messages, as the server would,
 * so the buildings must be set before a message names their ids. A countdown message changes the
 * existing record, whereas a reinit message puts a new object in its place and leaves earlier
 * references stale.
 */
namespace Client.Tests.City;

public sealed class BuildingRecordTests : CityFixture
{
    [Fact]
    public void Occupied_tiles_turn_with_the_building()
    {
        // A tile number is 1000 times the first coordinate plus the second, so size (2, 3) at 5007
        // covers 5007 to 5009 and 6007 to 6009.
        var house = new BuildingVo(Building(1, Lamphouse, at: 5007));
        Assert.Equal((new Vector2Int(2, 3), "5007 5008 5009 6007 6008 6009"), (house.P_size, string.Join(' ', house.GetOccupyPos())));
        // The rim is a border one tile wide, corners included: (2 + 2) * (3 + 2) - 6 = 14 tiles.
        // It starts one step back on both axes, at 4006.
        Assert.Equal((14, 4006), (house.GetRimTilePos().Count, house.GetRimTilePos()[0]));
        house.UpdatePosAndDir(5007, 2);
        // Direction 2 swaps the sides, while P_WithOutDirectsize keeps the unturned (2, 3). The
        // area includes the rim, hence (5, 4), and the last tile is 5007 + 2 * 1000 + 1 = 7008.
        Assert.Equal((new Vector2Int(3, 2), new Vector2Int(2, 3), new Vector2Int(5, 4), 7008), (house.P_size, house.P_WithOutDirectsize, house.P_AreaSize, house.GetOccupyPos()[^1]));
    }

    [Fact]
    public void Invalid_building_row_gives_a_small_building_and_one_error()
    {
        // For this type the record falls back to one tile, no movement and model 0 instead of
        // throwing.
        var strange = new BuildingVo(Building(1, 4711));
        Assert.Equal((new Vector2Int(1, 1), false, 0), (strange.P_size, strange.GetCanMove(), strange.GetModelResId()));
    }

    [Fact]
    public void Countdown_starts_at_the_servers_time()
    {
        SetBuildings(Building(1, Hut, level: 0), Building(2, Rock, level: 0));
        var hut = Buildings.GetBuildingVo(1)!;
        var now = ServerDataTimeManager.Instance.getCurrentTimeStamp();
        // Forty seconds were left ten seconds ago, so 30 remain. The lower bound of 28 allows for
        // the clock moving on during the test.
        Count(1, 40, now - 10);
        Assert.InRange(hut.GetLeftTime(), 28, 30);
        Assert.Equal((true, false, 90), (hut.GetIsUpGrading(), hut.GetIsCanSentAcceptance(), hut.GetCurCountTotalTime()));
        // 40 - 60 would be -20, but the time left stops at 0, and the finished work can now be
        // accepted.
        Count(1, 40, now - 60);
        Assert.Equal((0, true), (hut.GetLeftTime(), hut.GetIsCanSentAcceptance()));
        Count(0, 0, now);
        // No upgrade is in progress, so the total time is that of the next upgrade.
        Assert.Equal((10, false), (hut.GetUpGradeTotalTime(), hut.GetIsCountTime()));

        void Count(byte type, int left, int sent) => Buildings.recv_building_update_countdown_s2c(new building_update_countdown_s2c(1, type, left, sent, 90));
    }

    [Fact]
    public void Open_countdown_follows_the_record_after_a_reconnection()
    {
        SetBuildings(Building(1, Hut, level: 0));
        // The clock is created before the reinit replaces the record. If it held on to this
        // object, it would keep reading a building without a countdown.
        var clock = SpeedUpSubject.Of(BuildUpType.Build, Buildings.GetBuildingVo(1)!);
        var begun = Building(1, Hut, level: 0);
        (begun.base_data.countdown_type, begun.base_data.left_sec) = (1, 40);
        Buildings.recv_building_reinit_s2c(new building_reinit_s2c([begun], [], [], [], []));
        Assert.InRange(clock.Left, 38, 40);
    }

    /// <summary>
    /// Some types of buildings, such as the yard, are ruins (level 0) until the player restores them. Huts and rocks are never ruins.
    /// </summary>
    [Theory]
    [InlineData(Yard, 0, true)]
    [InlineData(Yard, 1, false)]
    [InlineData(Hut, 0, false)]
    [InlineData(Rock, 0, false)]
    public void Ruins_are_restored(int type, int level, bool isRuin) => Assert.Equal(isRuin, new BuildingVo(Building(1, type, level)).GetIsNeedRestore());

    [Fact]
    public void Only_the_most_useful_upgrade_is_suggested()
    {
        LoadTable(new building_main_type_proto(), Samples.TableText([.. ((string[])["1", "8"]).Select(static type => new building_main_type_protoItem { id = type, show_canlevel_tip = 1 })]));
        // The rows have ids for levels 0 to 3 and set no costs or conditions, so a level 2
        // building still has a next level.
        LoadTable(new building_level_proto(), Samples.TableText([.. from type in (int[])[Lamphouse, Mill] from level in Enumerable.Range(0,
            4) select new building_level_protoItem { id = $"{type}_{level}" }]));
        SetBuildings(Building(1, Mill, level: 2), Building(2, Lamphouse, level: 2), Building(3, Mill));
        Assert.Equal(2, Best());
        Buildings.recv_building_update_countdown_s2c(new building_update_countdown_s2c(2, 1, 40, ServerDataTimeManager.Instance.getCurrentTimeStamp(), 90));
        // Building 2 is now being upgraded and drops out. Of the two mills, the one left at the
        // default level wins over the one at level 2.
        Assert.Equal(3, Best());

        // Single throws unless exactly one building qualifies, so this also proves that two
        // buildings are never suggested together.
        static int Best() => Buildings.GetAllBuildings().Single(Buildings.IsBestToLevelUp).p_id;
    }

    [Fact]
    public void Repair_costs_more_beyond_its_free_part()
    {
        var mill = new BuildingVo(Building(1, Mill));
        Assert.Equal((true, 50, 3), (mill.GetIsNeedRepair(), mill.GetRepairCostElectric(), mill.GetRepairCost1Num()));
        mill.UpdateBuildingEndurance(300);
        // Electricity falls from 50 to 20, in line with one unit per ten missing points. The
        // second material is free at 300 and starts with the very next point lost, at 299.
        Assert.Equal((20, 0), (mill.GetRepairCostElectric(), mill.GetRepairCost1Num()));
        mill.UpdateBuildingEndurance(299);
        Assert.Equal(1, mill.GetRepairCost1Num());
    }

    [Fact]
    public void Building_limits_count_existing_and_allowed_buildings()
    {
        SetBuildings(Building(1, Lamphouse), Building(2, Yard, 1, effects: (19, 2)), Building(3, Hut));
        // Two huts are possible in total, but the present buildings allow one, which already
        // stands. The last value is the level another building needs before a second hut is
        // allowed.
        Assert.Equal((2, 1, false, 2), (Buildings.GetBuildingMaxNumByType(Hut), Buildings.GetBuildingMaxNumConsiderOtherBuilding(Hut), Buildings.GetCanGoOnConstructBuilding(Hut),
            Buildings.GetBuildingConstructNeedOtherLevelByType(Hut)));
        // int.MaxValue means that no reachable level permits another Lamphouse.
        Assert.Equal(int.MaxValue, Buildings.GetBuildingConstructNeedMainBaseLevelByType(Lamphouse));

        // The yard limits the number of mills. Each mill costs more than the previous one, until the last row of the price table is reached.
        Buildings.recv_building_add_building_s2c(new building_add_building_s2c(Building(4, Mill)));
        Buildings.recv_building_add_building_s2c(new building_add_building_s2c(Building(5, Mill)));
        Assert.Equal((false, 2), (Buildings.GetCanGoOnConstructBuilding(Mill), Buildings.GetBuildingConstructNeedOtherLevelByType(Mill)));
        Buildings.recv_building_update_constructed_times_s2c(new building_update_constructed_times_s2c(Mill, 5));
        Assert.Equal((67, 220), (Buildings.GetBuildingConstructCostRes(Mill).Single().list[1], Buildings.GetBuildingConstructCostTime(Mill)));
        // The raised price of 67 must not be written into the shared table row, which still says
        // 60.
        Assert.Equal(60, building_level_proto.Instance.Find("802_1")!.cost_res[0].list[1]);

        Assert.Equal("3:600", string.Join(' ', BuildingManager.GetBuildingLevelUpChangeEffects(Lamphouse, 1).Select(gain => $"{gain.Key}:{gain.Value}")));
        Assert.Empty(BuildingManager.GetBuildingLevelUpChangeEffects(Lamphouse, 2));
        // Part of a price step is charged in full: 1 already costs 1 gold, and 3 costs 2. Removal
        // has its own, higher rate.
        Assert.Equal((0, 1, 2, 3), (BuildingManager.GetCostGoldByLeftTime(0), BuildingManager.GetCostGoldByLeftTime(1), BuildingManager.GetCostGoldByLeftTime(3),
            BuildingManager.GetRemoveCostGoldByLeftTime(3)));
    }

    [Fact]
    public void Events_are_published_after_the_record_has_changed()
    {
        var events = new List<string>();
        SetBuildings(Building(1, Lamphouse), Building(2, Hut));
        // The level is read from the manager inside the handler, so "level 2" appears only if the
        // record changed before the event.
        Listen(EventCenterType.BUILDING_UPDATE, list => $"level {Buildings.GetBuildingVo((int)list[0]!)!.p_level}");
        Listen(EventCenterType.BUILDING_DEFAULT_CHANGE, list => $"fault {list[0]}");
        Listen(EventCenterType.BUILDING_EFFECT_ESSENCE_LIMIT_CHANGE, _ => "essence");
        Listen(EventCenterType.BUILDING_EFFECT_ELECTOR_LIMIT_CHANGE, _ => "power");
        Listen(EventCenterType.BUILDING_DELETE, list => $"gone {string.Join(',', (int[])list[0]!)} {list[1]} {Buildings.GetAllBuildings().Count}");
        var better = Building(1, Lamphouse, 2);
        better.base_data.is_fault = 1;
        Buildings.recv_building_update_building_base_s2c(new building_update_building_base_s2c(better.base_data));
        Buildings.recv_building_update_building_effects_s2c(new building_update_building_effects_s2c(1, [new ik(3, 900), new ik(5, 50)]));
        // Id 77 does not exist. It is still passed on to listeners, and the count shows that one
        // building was really removed.
        Buildings.recv_building_delete_building_s2c(new building_delete_building_s2c([2, 77], 1));
        Assert.Equal(["fault 1", "level 2", "essence", "power", "gone 2,77 1 1"], events);

        var old = Buildings.GetBuildingVo(1);
        Buildings.recv_building_reinit_s2c(new building_reinit_s2c([Building(1, Lamphouse)], [8008], [new ground_floor(5005, 4)], [9, 9], []));
        Assert.NotSame(old, Buildings.GetBuildingVo(1));
        Assert.Equal((4, 3, 0), (Buildings.GetFloorType(5005), Buildings.GetFloorType(5006), Buildings.GetFloorType(99099)));
        // The queue holds 9 twice, and one message removes one entry: the other stays at index 0,
        // and an absent id gives -1.
        Buildings.recv_building_delete_remove_id_s2c(new building_delete_remove_id_s2c(9));
        Assert.Equal((0, -1, 1), (Buildings.GetRemoveIndexInQueue(9), Buildings.GetRemoveIndexInQueue(8), Buildings.GetInRemoveQueueCount()));

        void Listen(EventCenterType eventType, Func<object?[], string> tell) => EventCenterManager.Instance.register(eventType, list => events.Add(tell(list)));
    }
}
