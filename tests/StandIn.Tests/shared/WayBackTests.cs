using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>The close button and the back key must return to the previous window, even if the game has closed that window in the meantime.</summary>
public sealed class WayBackTests : ServedBattleFixture
{
    const int Towers = 2, Kiln = 2, FirstFloorOfKiln = 201;

    static PopWindowManager Windows => PopWindowManager.Instance;

    Node Wnd(string name)
    {
        SpinUntil(() => Windows.IsFullyOpen(name) && !LoadingManager.Instance.ActiveTypes.Any(), $"{name} does not open");
        World.Run(30);
        return Windows.getWndByname(name)!.Node;
    }

    void GoBack(string window, string to)
    {
        hand.Click(Wnd(window).GetAll<BaseWndTitle>().Single().p_closeBtn);
        Wnd(to);
        Assert.False(Windows.isOpen(window));
    }

    void GoBackToTown(string window)
    {
        Windows.getWndByname(window)!.OnClickBackClose();
        SpinUntil(() => IsInCity, "the player did not return to the city");
        World.Run(60);
        Assert.Empty(Windows.OpenWindowNames.Except([ZOMBIEWARNINGWND]));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Closing_a_tower_returns_to_the_list_of_towers_even_after_a_fight()
    {
        Change(static role => role.Journey.PassCounts[1003] = 1);
        Windows.open(CHALLENGE_ENTRANCE_WND);
        hand.Click(Wnd(CHALLENGE_ENTRANCE_WND).GetAll<ChallengeEntranceCell>().Single(static cell => cell.GetData().Equals(Towers)).Node.Child("bg"));
        hand.Click(Wnd(ADVENTURE_ENTER_WND).GetAll<ExploreInstanceCell>().Single(static cell => cell.GetDataId().Equals(Kiln)).Node.Child("iconsp"));
        Wnd(ADVENTURE_WND);
        AdventureManager.Instance.send_adventure_fight_c2s(FirstFloorOfKiln);
        hand.Click(Wnd(BATTLE_PREPARE_WND).Child("rightbottom/challengeBtn"));
        SpinUntil(() =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
        Session.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        GoBack(ADVENTURE_WND, ADVENTURE_ENTER_WND);
        GoBack(ADVENTURE_ENTER_WND, CHALLENGE_ENTRANCE_WND);
        GoBackToTown(CHALLENGE_ENTRANCE_WND);
    }

    [Fact]
    public void Closing_the_pass_returns_to_the_fair()
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => EventCalendar.Pass.At(game).State == Season.Running ? 0 : EventCalendar.Pass.UntilNext(game) + 60));
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => LinkageManager.Instance.GetActivityIsOpen(), "the Lamp Pass did not start");
        Windows.open(ACTIVITY_ENTRY_WND);
        hand.Click(Wnd(ACTIVITY_ENTRY_WND).FindDescendant("activity_5")!.Child("choosewd"));
        GoBack(LINKAGE_INFO_WND, ACTIVITY_ENTRY_WND);
        GoBackToTown(ACTIVITY_ENTRY_WND);
    }

    [Fact]
    public void Fair_that_has_ended_does_not_open_again()
    {
        Windows.open(CARNIVAL_INFO_WND);
        Wnd(CARNIVAL_INFO_WND);
        Windows.open(BAR_UI_WND);
        Windows.SuspendWindows(CARNIVAL_INFO_WND);
        Wnd(BAR_UI_WND);
        CarnivalManager.Instance.recv_novice_reinit_s2c(new(-1, [], 0));
        SettingManager.Instance.recv_role_update_days_after_create_s2c(new(8));
        GoBackToTown(BAR_UI_WND);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_the_Commons_returns_to_the_guild_if_it_still_exists(bool isMember)
    {
        Change(static role => Guild.Create(role.Game, role.Id, "Testers", "TST", 0, GuildJoinRules.Open, 1));
        SpinUntil(static () => GuildManager.Instance.isHaveGuild(), "the client did not receive the new guild");
        Windows.open(GUILD_INFO_WND);
        hand.Click(Wnd(GUILD_INFO_WND).Child("GuildInfoePanel/GridNode/Node/ManorBtn"));
        SpinUntil(static () => GuildTerritoryCityManager.Instance.P_IsInBuildingScene, "the guild's land did not load");
        World.Run(30);
        if (isMember) hand.Click(UICenterManager.Instance.p_territoryUI!.Node.GetAll<BaseWndTitle>().Single().p_closeBtn);
        else Change(static role => role.Guild!.Leave(role.Id));
        if (isMember) Wnd(GUILD_INFO_WND);
        else SpinUntil(() => IsInCity, "the player did not return to the city");
        World.Run(60);
        Assert.Equal(isMember, Windows.isOpen(GUILD_INFO_WND));
        Assert.Empty(Errors);
    }

    /// <summary>New players nearly always see the tutorial's hint about the next step.</summary>
    [Fact]
    public void Hint_does_not_prevent_returning_to_the_previous_window()
    {
        Windows.open(TASK_WND);
        Wnd(TASK_WND);
        Windows.open(BAR_UI_WND);
        Windows.SuspendWindows(TASK_WND);
        Wnd(BAR_UI_WND);
        StartLesson(new guide_show_configItem { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], next_show = 1 });
        Assert.True(GuideManager.Instance.IsShowingHint);
        GoBack(BAR_UI_WND, TASK_WND);
    }

    [Fact]
    public void Closing_a_tasks_destination_returns_to_the_tasks_unless_the_player_went_on()
    {
        Windows.open(TASK_WND);
        ((TaskWnd)Wnd(TASK_WND).Get<BaseWnd>()!).setChooseTab(1);
        Windows.open(BAR_UI_WND);
        Windows.SuspendWindows(TASK_WND);
        GoBack(BAR_UI_WND, TASK_WND);
        Assert.Equal([1], Windows.getWndByname(TASK_WND)!.Arguments);
        Windows.SuspendWindows(TASK_WND);
        // The previous window must not open while the player edits the town.
        UICenterManager.Instance.SetIsInBuildingEditor(true);
        Windows.StepBack();
        Assert.False(Windows.isOpen(TASK_WND));
        UICenterManager.Instance.SetIsInBuildingEditor(false);
        World.Run(30);
        hand.Click(UICenterManager.Instance.p_mainWnd!.Node.Child("touchpanle/touchArea"));
        Windows.open(BAR_UI_WND);
        Wnd(BAR_UI_WND);
        GoBackToTown(BAR_UI_WND);
    }

    /// <summary>After a confirmed action, the previous window must stay closed, since it would hide the result in town.</summary>
    [Fact]
    public void Obstacle_cleared_for_gold_is_seen_to_disappear()
    {
        Windows.open(TASK_WND);
        Wnd(TASK_WND);
        var rock = BuildingCityManager.Instance.NextObstacle!;
        Windows.open(BUILDING_REMOVE_WND, [rock]);
        Windows.SuspendWindows(TASK_WND);
        hand.Click(Wnd(BUILDING_REMOVE_WND).FindDescendant("quickRemoveBtn")!);
        hand.Click(Wnd(COMMON_DIALOG).FindDescendant("BtnOK")!);
        SpinUntil(() => BuildingManager.Instance.GetBuildingVo(rock.p_id) is null, "the obstacle was not removed");
        World.Run(60);
        Assert.Empty(Windows.OpenWindowNames.Except([ZOMBIEWARNINGWND]));
        Assert.Empty(Errors);
    }
}
