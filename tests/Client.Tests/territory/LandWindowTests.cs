using Client.Tests.Exploration;
using Engine;

namespace Client.Tests.Territory;

public sealed class LandWindowTests : LandFixture
{
    [Fact]
    public void Current_building_type_is_listed_first_and_impossible_ones_last()
    {
        Open(Plot(CentrePlot, 3, 2), Plot(NorthPlot, 1, 1));
        Windows.open(WndNameDefine.GUILDTERRITORY_CHANGE_WND, [PlotAt(CentrePlot)]);
        Settle();
        Assert.Equal([3, 2, 4, 5, 6, 1], Window.GetAll<QorGridList>().Single().getDatas().Cast<int>());
        Assert.Equal("80", TextAt("normalnode/changecostLb"));
        ChooseBuilding(2);
        Assert.Equal("100", TextAt("normalnode/changecostLb"));
        ChooseBuilding(1);
        Assert.True(Window.Child("rightnode/buildinginfonode/canotchangenode").Active);
    }

    [Fact]
    public void Hunt_that_was_visited_is_not_announced_at_the_next_login()
    {
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = 1000 });
        Call(2000);
        Assert.True(GuildMysteryManager.Instance.HasNewHunt);
        GuildMysteryManager.Instance.recv_guild_myster_enter_s2c(new guild_myster_enter_s2c(1000, 60, 30, 1, 0, 1, 0, 4, []));
        Assert.False(GuildMysteryManager.Instance.HasNewHunt);
        RestartSession();
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = 1100 });
        Call(2000);
        Assert.False(GuildMysteryManager.Instance.HasNewHunt);
        Call(5000);
        Assert.True(GuildMysteryManager.Instance.HasNewHunt);

        static void Call(int end) => GuildManager.Instance.recv_guild_update_info_s2c(new guild_update_info_s2c([kvobject.Of(GuildDefine.HUNT_END, end)]));
    }

    [Fact]
    public void Server_opens_the_windows_of_a_hunt_and_closes_them_when_it_ends()
    {
        var hunts = GuildMysteryManager.Instance;
        hunts.recv_guild_myster_choose_open_s2c(new());
        Settle();
        Assert.Equal((true, false), OpenWindows());
        hunts.recv_guild_myster_enter_s2c(new guild_myster_enter_s2c(1000, 60, 30, 1, 0, 1, 0, 4, []));
        Settle();
        Assert.Equal((false, true), OpenWindows());
        var tips = FlyWordManager.Instance.SystemTips.Count;
        hunts.recv_guild_myster_close_s2c(new());
        Settle();
        Assert.Equal((false, false), OpenWindows());
        Assert.Equal(tips + 1, FlyWordManager.Instance.SystemTips.Count);

        static (bool, bool) OpenWindows() => (Windows.isOpen(WndNameDefine.GUILDMYSTER_SIGNUP_WND), Windows.isOpen(WndNameDefine.GUILDMYSTER_WND));
    }

    [Fact]
    public void No_hunt_is_left_today_if_the_week_has_none_left()
    {
        GuildMysteryManager.Instance.recv_guild_myster_init_s2c(new guild_myster_init_s2c { weak_open_times = 2 });
        GuildMysteryManager.Instance.recv_guild_myster_choose_open_s2c(new());
        Settle();
        Assert.EndsWith(" 0/1", Windows.getWndByname(WndNameDefine.GUILDMYSTER_SIGNUP_WND)!.Node.Child("infonode/todaytimesLb").Get<UILabel>()!.Text);
    }

    [Theory]
    [InlineData("is over")]
    [InlineData("ends")]
    [InlineData("continues")]
    public void Hunter_returns_to_the_town_after_a_fight(string hunt)
    {
        using var outbox = new Outbox();
        GuildMysteryManager.Instance.BackFormBattle();
        Assert.Equal("guild_myster_quest_enter", outbox.Read());
        if (hunt == "is over") NetWorkManager.Instance.ReceiveMsg(new guild_myster_choose_open_s2c());
        else
        {
            NetWorkManager.Instance.ReceiveMsg(new guild_myster_enter_s2c(1000, 60, 30, 1, 0, 1, 0, 4, []));
            Settle();
            Assert.False(SceneManager.Instance.P_IsInMainCity);
            if (hunt == "ends") NetWorkManager.Instance.ReceiveMsg(new guild_myster_close_s2c());
            else Hand.Click(Windows.getWndByname(WndNameDefine.GUILDMYSTER_WND)!.Node.GetAll<BaseWndTitle>().Single().p_closeBtn);
        }
        Settle();
        Assert.True(SceneManager.Instance.P_IsInMainCity);
    }

    /// <summary>
    /// The hunt's window cannot react to messages while it is loading. Once it is open, it must show the changes from these messages.
    /// </summary>
    [Fact]
    public void Messages_that_arrive_while_the_hunt_loads_are_shown()
    {
        Assets.IsHoldingBack = true;
        GuildMysteryManager.Instance.recv_guild_myster_enter_s2c(new guild_myster_enter_s2c(1000, 60, 30, 1, 0, 1, 0, 4, []));
        GuildMysteryManager.Instance.recv_guild_myster_update_self_score_s2c(new guild_myster_update_self_score_s2c(75));
        Assets.IsHoldingBack = false;
        Assets.Deliver();
        Settle();
        Assert.Contains("75", Windows.getWndByname(WndNameDefine.GUILDMYSTER_WND)!.Node.Child("lefttop/selfscoreLb").Get<UILabel>()!.Text);
    }

    [Fact]
    public void Next_price_is_shown_after_an_upgrade_and_an_outdated_click_buys_nothing()
    {
        Open(Plot(CentrePlot, 3, 2));
        Windows.open(WndNameDefine.GUILDTERRITORY_CHANGE_WND, [PlotAt(CentrePlot)]);
        Settle();
        Assert.Equal("60", TextAt("normalnode/changecostLb"));
        GuildTerritoryManager.Instance.recv_guild_territory_update_facility_s2c(new guild_territory_update_facility_s2c(CentrePlot, new g_t_facility(3, 3)));
        Hand.Click(Window.Child("rightnode/buildinginfonode/changenode/normalnode/changeBtn"));
        Assert.Equal("80", TextAt("normalnode/changecostLb"));
    }

    [Fact]
    public void Double_click_builds_only_one_level()
    {
        Open(Plot(CentrePlot, 3, 2));
        Windows.open(WndNameDefine.GUILDTERRITORY_CHANGE_WND, [PlotAt(CentrePlot)]);
        Settle();
        using var outbox = new Outbox();
        Hand.Click(Window.Child("rightnode/buildinginfonode/changenode/normalnode/changeBtn"));
        GuildTerritoryManager.Instance.recv_guild_territory_update_facility_s2c(new guild_territory_update_facility_s2c(CentrePlot, new g_t_facility(3, 3)));
        GuildTerritoryManager.Instance.recv_guild_territory_reform_success_s2c(new());
        Hand.Click(Window.Child("rightnode/buildinginfonode/changenode/normalnode/changeBtn"));
        Assert.Single(outbox.Sent);
    }

    [Fact]
    public void New_neighbouring_building_changes_the_price_immediately()
    {
        Open(Plot(CentrePlot, 3, 2), Plot(NorthPlot));
        Windows.open(WndNameDefine.GUILDTERRITORY_CHANGE_WND, [PlotAt(CentrePlot)]);
        Settle();
        Assert.Equal("60", TextAt("normalnode/changecostLb"));
        GuildTerritoryManager.Instance.recv_guild_territory_update_facility_s2c(new guild_territory_update_facility_s2c(NorthPlot, new g_t_facility(1, 1)));
        Assert.Equal("80", TextAt("normalnode/changecostLb"));
    }

    [Theory]
    [InlineData(0, 0, "No war", "")]
    [InlineData(-1, 2, "20:00 to 21:00", "Last war|Next war, 3 h after the last|")]
    [InlineData(-1, 0, "12:00 to 13:00", "")]
    public void War_hours_mark_the_selected_last_and_next_hour(int last, int next, string chosen, string notes)
    {
        const int hour = 3600, noon = 20_000 * 24 * hour + 12 * hour;
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = noon + 3 * hour + 900 });
        Windows.open(WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND, [last == 0 ? 0 : noon, next]);
        Settle();
        var rows = Window.GetAll<GuildTerritoryRobTimeCell>();
        Assert.Equal(chosen, Assert.Single(rows, static row => row.Node.Child("chooseTag").Get<UISprite>()!.SpriteName == "tongyongxuanze1").Node.Child("timeLb").Get<UILabel>()!.Text);
        Assert.Equal(notes, string.Concat(rows.Select(static row => row.Node.Child("desLb")).Where(static note => note.Active).Select(static note => note.Get<UILabel>()!.Text + "|")));
    }

    static Node Window =>
        ((string[])[WndNameDefine.GUILDTERRITORY_CHANGE_WND, WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND]).Select(Windows.getWndByname).OfType<BaseWnd>().Single().Node;

    string TextAt(string path) => Window.Child($"rightnode/buildinginfonode/changenode/{path}").Get<UILabel>()!.Text;

    void ChooseBuilding(int type)
    {
        Window.GetAll<GuildTerritoryFacilityCell>().Find(cell => Equals(cell.GetData(), type) && cell.p_chooseFunc is not null)!.OnCellClick();
        Settle();
    }
}
