using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

public class PlayerRecordTests : GameFixture
{
    [Fact]
    public void Hero_slots_can_be_bought_up_to_a_limit()
    {
        LoadGameTables();
        var player = MainCharManager.Instance;
        player.initBaseData(new o(7, [Attr(ATTR_SELF_HERO_PACKSIZE, 60), Attr(ATTR_SELF_IC_PACK_EXPAND_TIMES, (short)3)]));
        Assert.Equal((false, 100, 90, 90), (player.ismaxbagnum(), player.addbagExpand(), player.maxIcportNum(), player.maxRobotNum()));
        player.UpdateBaseData([Attr(ATTR_SELF_HERO_PACKSIZE, 150)]);
        Assert.Equal((true, 0), (player.ismaxbagnum(), player.addbagExpand()));
        Assert.True(player.getIsSelf(7));
    }

    [Fact]
    public void Clock_follows_the_servers_latest_time()
    {
        var clock = ServerDataTimeManager.Instance;
        clock.recv_server_day_init_s2c(new server_day_init_s2c(1_000_000, 8, 2026, 52));
        Assert.Equal(1_000_000, clock.getCurrentTimeStamp());
        RunSeconds(2);
        Assert.InRange(clock.getCurrentTimeStamp(), 1_000_002, 1_000_003);
        Assert.Equal(new DateTime(1970, 1, 1, 8, 0, 0), clock.getDateTime(0));
    }

    /// <summary>
    /// Each case has a time zone, and the local time when it is midnight in UTC. The server sends the difference from UTC in hours, or in minutes if
    /// it includes a fraction of an hour.
    /// </summary>
    [Theory]
    [InlineData(9, "09:00")]
    [InlineData(-10, "14:00")]
    [InlineData(14, "14:00")]
    [InlineData(330, "05:30")]
    [InlineData(-210, "20:30")]
    public void Clock_uses_the_servers_time_zone(short zone, string time)
    {
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c(0, zone, 1970, 1));
        Assert.Equal(time, ServerDataTimeManager.Instance.getCurrentTimeHM());
    }

    /// <summary>
    /// An event ends on a Sunday at midnight, a week after the player looks at its dates. On the same day, daylight saving time ends. If the device is in
    /// another time zone than the servers, it does not know about this.
    /// </summary>
    [Theory]
    [InlineData(2, "2027/10/31 23:59")]
    [InlineData(3, "2027/11/01 01:59")]
    public void Dates_allow_for_daylight_saving_time(short zone, string shown)
    {
        var (summer, end) = (new DateTimeOffset(2027, 10, 25, 12, 0, 0, default), new DateTimeOffset(2027, 10, 31, 22, 59, 0, default));
        ServerDataTimeManager.DeviceZone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(1), "Here", "Here", "Here in summer",
            [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(new DateTime(2027, 1, 1), new DateTime(2027, 12, 31), TimeSpan.FromHours(1), On(3, 28, 2), On(10, 31, 3))]);
        try
        {
            ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c((int)summer.ToUnixTimeSeconds(), zone, 2027, 43));
            Assert.Equal(shown, ServerDataTimeManager.Instance.formatTime("yyyy-MM-dd HH:mm", (int)end.ToUnixTimeSeconds()));
        }
        finally
        {
            ServerDataTimeManager.DeviceZone = TimeZoneInfo.Local;
        }

        static TimeZoneInfo.TransitionTime On(int month, int day, int hour) =>
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, hour, 0, 0), month, day);
    }

    /// <summary>Many devices correct their clock shortly after the start. Players must still be able to use a building as soon as it is finished.</summary>
    [Fact]
    public void Countdowns_continue_if_the_devices_clock_is_set_back()
    {
        LoadGameTables();
        var (portrait, @lock, pipes) = (new FrameVo(1, false, FramType.ICON), new OpenBoxData("1"), new UnionMapData(unionmap_proto.Instance._table[0].maps, 0));
        portrait.UpdateVo(100, false);
        @lock.GameStart();
        pipes.GameStart();
        Func<int>[] countdowns =
        [
            portrait.getLimittime,
            () => (int)(@lock.getLeftTime() + 100 - @lock.m_allgameTime),
            () => (int)(pipes.getLeftTime() + 100 - pipes.m_allgameTime),
            new BuildingVo(new building(new building_base(1, 1, 0, 1, 1, 1, 100, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), [])).GetLeftTime,
            new RobotMaker(new robot_maker { sec_to_finish = 100, send_timestamp = ServerDataTimeManager.Instance.getCurrentTimeStamp() }).getNeedtime,
            new TreatVo(new cure_room { left_sec = 100 }).getSurplusTime,
            new SallyLevelData(new sally_data(1, 1, [], [], [], 2, 100, 0, 0, [])).GetLeftTime,
        ];
        foreach (var slot in MethodSlots.Of(typeof(TimeUtils), nameof(TimeUtils.GetTime))) slot.Fill(static (_, _) => 0);
        try
        {
            RunSeconds(10);
            Assert.All(countdowns, static left => Assert.InRange(left(), 89, 91));
        }
        finally
        {
            foreach (var slot in MethodSlots.Of(typeof(TimeUtils), nameof(TimeUtils.GetTime))) slot.Fill(null);
        }
    }

    [Theory]
    [InlineData("en", "12/31")]
    [InlineData("de", "31.12")]
    [InlineData("fr", "31/12")]
    public void Date_without_a_year_has_the_order_of_the_language(string language, string date)
    {
        LoadGameTables();
        Engine.Locale.Code = language;
        try
        {
            Assert.Equal(date, ServerDataTimeManager.Instance.getDateTimeStrExcetyToday(-3600).Trim());
        }
        finally
        {
            Engine.Locale.Code = "en";
        }
    }

    [Theory]
    [InlineData(59, "Just now")]
    [InlineData(60, "1 min ago")]
    [InlineData(3600, "1 h ago")]
    [InlineData(2_592_000, "1 mo ago")]
    public void Elapsed_times_are_written_in_words(int seconds, string text)
    {
        LoadGameTables();
        Assert.Equal(text, ServerDataTimeManager.Instance.getofflineTime(seconds));
    }

    [Fact]
    public void Durations_and_dates_are_formatted()
    {
        LoadGameTables();
        var clock = ServerDataTimeManager.Instance;
        clock.recv_server_day_init_s2c(new server_day_init_s2c(0, 0, 1970, 1));
        Assert.Equal(["24:00:00", "1 d 01:01:01"], [clock.getHaveDayInfoTime(86_400), clock.getHaveDayInfoTime(90_061)]);
        Assert.Equal(["60:00", "01:00:01"], [clock.getDateTimeMinShowStr(3600), clock.getDateTimeMinShowStr(3601)]);
        Assert.Equal(["0 s", "1 h"], [clock.getDateTimeStr(0), clock.getDateTimeStr(3600)]);
        Assert.Contains("1970", clock.getDateTimeStepLanguage(0));
    }

    [Fact]
    public void Functions_unlock_by_level_unless_the_server_closes_them()
    {
        LoadGameTables();
        LoadTable(new localization(), "{}");
        LoadTable(new funcopen_proto(), Samples.TableText([
            new funcopen_protoItem { id = "3", open_type = 1, open_condition = [12] }, new funcopen_protoItem { id = "4", open_type = 9, open_condition = [1], isneedwnd = 1 },
        ]));
        var functions = FunctionOpenManager.Instance;
        MainCharManager.Instance.initBaseData(new o(1, [Attr(ATTR_LEVEL, (short)11)]));
        functions.InitFuncByLevel();
        Assert.False(functions.getFuncIsopen(3));
        MainCharManager.Instance.UpdateBaseData([Attr(ATTR_LEVEL, (short)12)]);
        Assert.Equal((true, false, false), (functions.getFuncIsopen(3), functions.getFuncIsopen(4), functions.getFuncIsopen(99)));

        functions.recv_function_ctrl_init_s2c(new function_ctrl_init_s2c([3]));
        Assert.False(functions.checkandFlyTip(3, false));
        functions.recv_function_ctrl_delete_close_s2c(new function_ctrl_delete_close_s2c(3));
        Assert.True(functions.checkandFlyTip(3, false));

        // The announcement of a new function waits until the battle is over.
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        functions.ShowFunctionOpenWnd(3, null);
        Assert.True(WorldManager.Instance.getIsHaveSceneChangedFunc());
    }

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
