using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class TowerTouchTests : ServedBattleFixture
{
    const int MillTower = 1, TowerLessonStep = 3101;

    protected override string State => $"lesson step {GuideManager.Instance.CurrentStep}, top window {Wanderer.Top}; ";

    static PopWindowManager Windows => PopWindowManager.Instance;

    public TowerTouchTests()
    {
        Change(static role =>
        {
            foreach (var hero in role.Company.Heroes) role.Change(hero, static each => each.Level = 50);
            role.Journey.PassCounts[1003] = 1;
        });
        // Changes the settings, so that the team automatically learns the first of the skills offered between two waves.
        SettingManager.Instance.SaveBattleChooseSkillIndex(1);
        SettingManager.Instance.SaveBattleChooseSkillAuto(1);
    }

    Node Wnd(string name)
    {
        SpinUntil(() => Windows.IsFullyOpen(name), $"{name} does not open");
        World.Run(30);
        return Windows.getWndByname(name)!.Node;
    }

    Node OpenTower()
    {
        Windows.open(CHALLENGE_ENTRANCE_WND);
        var hub = Wnd(CHALLENGE_ENTRANCE_WND);
        hand.Click(hub.GetAll<ChallengeEntranceCell>().Single(static cell => cell.GetData().Equals(2)).Node.Child("bg"));
        hand.Click(Wnd(ADVENTURE_ENTER_WND).GetAll<ExploreInstanceCell>().Single(static cell => cell.GetDataId().Equals(MillTower)).Node.Child("iconsp"));
        return Wnd(ADVENTURE_WND);
    }

    void StartBattle()
    {
        hand.Click(Wnd(BATTLE_PREPARE_WND).Child("rightbottom/challengeBtn"));
        SpinUntil(() =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
    }

    [Fact]
    public void Won_floor_gives_its_reward_and_leads_back_to_the_town()
    {
        var stamina = Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.PHYSICAL));
        hand.Click(OpenTower().Child("infonode/challengeBtn"));
        StartBattle();
        var result = FightUntil(BATTLE_RESULT_WND);
        hand.Click(outsidePoint);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
        hand.Click(Wnd(COMMON_PASS_SUCCESS_WND).Child("CommonPassSuccessAction/rewardnode/getrewardBtn"));
        Assert.Equal(stamina - 6, Servers.Host.Server.Run(game => game.Role(RoleId).Count(ResourceTypeDefine.PHYSICAL)));
        Wnd(BOX_REWARD_SUCCESS_WND);
        SpinUntil(() =>
        {
            hand.Click(outsidePoint);
            return !Windows.isOpen(BOX_REWARD_SUCCESS_WND);
        }, "the reward window did not close");
        Assert.Equal([101], Servers.Host.Server.Run(game => game.Role(RoleId).State<TowerRecord>().ClaimedFloors));
        Windows.hide(ADVENTURE_ASSISTANT_APPEAR_WND, false);
        var tower = Wnd(ADVENTURE_WND);
        Assert.True(tower.Get<AdventureWnd>()!.GetIsChooseChapter(102));
        hand.Click(tower.GetAll<BaseWndTitle>().Single().p_closeBtn);
        hand.Click(Wnd(ADVENTURE_ENTER_WND).GetAll<BaseWndTitle>().Single().p_closeToMainUIBtn);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Empty(Errors);
    }

    /// <summary>
    /// How the player leaves the window that a game mode opens after a fight. EventEnds means that the mode's event ends while the window is open.
    /// </summary>
    public enum ExitMethod { Close, BackKey, Home, EventEnds }

    [Theory]
    [InlineData(ADVENTURE_WND, ExitMethod.Close)]
    [InlineData(ADVENTURE_WND, ExitMethod.BackKey)]
    [InlineData(ADVENTURE_WND, ExitMethod.Home)]
    [InlineData(LIMIT_ADVENTURE_WND, ExitMethod.Close)]
    [InlineData(LIMIT_ADVENTURE_WND, ExitMethod.Home)]
    [InlineData(LIMIT_ADVENTURE_WND, ExitMethod.EventEnds)]
    [InlineData(FLEXIBLE_ENTERSECTION_WND, ExitMethod.BackKey)]
    [InlineData(FLEXIBLE_ENTERSECTION_WND, ExitMethod.Home)]
    [InlineData(FLEXIBLE_ENTERSECTION_WND, ExitMethod.EventEnds)]
    public void Player_returns_to_the_town_after_leaving_a_fight(string window, ExitMethod exit)
    {
        RequestFight(window);
        StartBattle();
        Session.onLeaveBattle(BattleManager.BattleIsFinish.UNFINISH, BattleManager.BattleLevelType.NORMAL);
        var node = Wnd(window);
        Assert.True(Session.IsInbattleScene || !SceneManager.Instance.P_IsInMainCity);
        switch (exit)
        {
            case ExitMethod.Close: hand.Click(node.GetAll<BaseWndTitle>().Single().p_closeBtn); break;
            case ExitMethod.BackKey: Windows.OnCurWndBackClose(); break;
            case ExitMethod.Home: hand.Click(node.GetAll<BaseWndTitle>().Single().p_closeToMainUIBtn); break;
            default:
                LimitAdventureManager.Instance.recv_limit_adventure_end_s2c(new(0, 0));
                FlexibleManager.Instance.recv_flexible_ins_act_end_s2c(new());
                World.Run(40);
                hand.Click(DialogManager.Instance.CommonDialog!.Node.FindDescendant("BtnMid")!);
                break;
        }
        SpinUntil(() => IsInCity, "the player did not return to the city");
        World.Run(60);
        // Ignores the town's warning of a siege, which may start on the same day.
        Assert.Empty(Windows.OpenWindowNames.Except([ZOMBIEWARNINGWND]));
        Assert.Empty(Errors);
    }

    void RequestFight(string window)
    {
        if (window == ADVENTURE_WND)
        {
            AdventureManager.Instance.send_adventure_fight_c2s(101);
            return;
        }
        var season = window == LIMIT_ADVENTURE_WND ? EventCalendar.LimitedTower : EventCalendar.EventDungeon;
        var wait = Servers.Host.Server.Run(game => season.At(game).State == Season.Running ? 0 : season.UntilNext(game) + 60);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(wait);
        if (window == LIMIT_ADVENTURE_WND) LimitAdventureManager.Instance.send_limit_adventure_fight_c2s(101);
        else FlexibleManager.Instance.send_flexible_ins_fight_c2s(101);
    }

    [Fact]
    public void Lesson_with_Kestrel_leads_to_the_first_tower_floor()
    {
        var guide = GuideManager.Instance;
        guide.recv_role_guide_init_s2c(new(Servers.Host.Server.Run(game => game.Role(RoleId).State<Lessons.StepsDone>().CompletedLessons.Where(static lesson => lesson != TowerLessonStep / 100).ToArray())));
        guide.TriggerEvent(GuideDefine.GuideTriggerType.NewFuncOpen, FunctionOpenDefine.FUNC_ADVENTURE);
        SpinUntil(() => guide.CurrentStep == TowerLessonStep, "the lesson about the towers did not start");
        SpinUntil(() =>
        {
            if (World.Clock.Frame % 20 == 0 && TutorialBot.Next() is var (from, _)) hand.Drag(from, from);
            return Windows.IsFullyOpen(BATTLE_PREPARE_WND);
        }, "the lesson did not open the team selection");
        SpinUntil(() => !guide.getIsGuiding(), "the lesson did not end");
        Assert.Empty(Errors);
    }
}
