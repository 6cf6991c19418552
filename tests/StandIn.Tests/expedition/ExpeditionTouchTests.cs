using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class ExpeditionTouchTests : ServedBattleFixture
{
    const int Errands = 1, Expedition = 6;

    Node Wnd(string name)
    {
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(name), $"{name} does not open");
        World.Run(30);
        return PopWindowManager.Instance.getWndByname(name)!.Node;
    }

    void OpenMode(int mode)
    {
        PopWindowManager.Instance.open(CHALLENGE_ENTRANCE_WND);
        hand.Click(Wnd(CHALLENGE_ENTRANCE_WND).GetAll<ChallengeEntranceCell>().Single(cell => cell.GetData().Equals(mode)).Node.Child("bg"));
    }

    void StrengthenHeroes() => Change(static role =>
    {
        role.Journey.PassCounts[1002] = 1;
        foreach (var hero in role.Company.Heroes) role.Change(hero, static each => each.Level = 60);
    });

    [Fact]
    public void Hero_can_be_sent_on_an_errand_and_called_back()
    {
        StrengthenHeroes();
        SpinUntil(static () => SallyManager.Instance.GetAllSallyLevelNums() > 0, "there are no errands");
        OpenMode(Errands);
        var board = Wnd(SALLY_WND);
        hand.Click(board.GetAll<SallyCell>().First(static cell => cell.Node.Active).Node.Child("action/sallynode/statu/actionBtn"));
        var window = Wnd(SALLY_INFO_WND);
        // Adds a hero, removes it by a click on its place in the team, and adds it again.
        foreach (var isIn in (bool[])[true, false, true])
        {
            SallyHeroCell cell = isIn ? window.GetAll<SallyChooseCell>().First(static cell => cell.Node.Active) : window.GetAll<SallyHadChooseCell>().Single(static cell => cell.Node.Active);
            hand.Click(cell.Node.GetAll<BaseHeroCell>().Single().Node.GetAll<HitBox>().First().Node);
            World.Run(10);
            Assert.Equal(isIn ? 1 : 0, window.GetAll<SallyHadChooseCell>().Count(static cell => cell.Node.Active));
        }
        hand.Click(window.Child("infonode/actionnode/goBtn"));
        SpinUntil(static () => !PopWindowManager.Instance.isOpen(SALLY_INFO_WND), "the errand did not start");
        Assert.Equal(1, SallyManager.Instance.GetSallyLevelNumsByStatus(2));
        hand.Click(Wnd(SALLY_WND).GetAll<SallyCell>().First(static cell => cell.Node.Active).Node.Child("action/sallynode/statu/undoBtn"));
        hand.Click(Wnd(COMMON_DIALOG).Child("actionnode/shownode/Bottom/BtnOK"));
        SpinUntil(static () => SallyManager.Instance.GetSallyLevelNumsByStatus(2) == 0, "the errand was not cancelled");
        Assert.Empty(Errors);
    }

    /// <summary>Starts an expedition with the best heroes, and opens the window of its first site.</summary>
    Node StartExpedition()
    {
        OpenMode(Expedition);
        hand.Click(Wnd(EXPEDITION_ENTER_WND).Child("infonode/rightinfo/challengeBtn"));
        var team = Wnd(EXPEDITION_PREPARE_WND);
        hand.Click(team.Child("rightbottom/quickaddBtn"));
        hand.Click(team.Child("rightbottom/goBtn"));
        World.Run(20);
        if (PopWindowManager.Instance.isOpen(COMMON_DIALOG)) hand.Click(Wnd(COMMON_DIALOG).Child("actionnode/shownode/Bottom/BtnOK"));
        return Wnd(EXPEDITION_ENTERSECTION_WND);
    }

    [Fact]
    public void Every_hero_of_the_expedition_can_be_viewed()
    {
        StrengthenHeroes();
        hand.Click(StartExpedition().Child("toppanel/leftbottom/hpnode/hpinfoBtn"));
        hand.Click(Wnd(EXPEDITION_TEAMINFO_WND).GetAll<ExpeditionTeamInfoCell>().First(static cell => cell.Node.Active).Node.GetAll<BaseHeroHalfCell>().Single().Node.Child("bg"));
        Wnd(HERO_INFO_WND);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("close")]
    [InlineData("home")]
    [InlineData("back")]
    public void Every_exit_of_a_won_site_leads_home(string exit)
    {
        StrengthenHeroes();
        SettingManager.Instance.SaveBattleChooseSkillIndex(1);
        SettingManager.Instance.SaveBattleChooseSkillAuto(1);
        var first = CurrentSite(StartExpedition());
        hand.Click(first.Node.Child("chooseBtn"));
        hand.Click(Wnd(BATTLE_PREPARE_WND).Child("rightbottom/challengeBtn"));
        SpinUntil(() =>
        {
            CloseMonsterInfo();
            return Session.IsInbattle;
        }, "no battle begins");
        var result = FightUntil(BATTLE_RESULT_WND);
        hand.Click(outsidePoint);
        SpinUntil(() => result.Child("secondnode").Active, "the result window does not show the team");
        World.Run(90);
        hand.Click(outsidePoint);
        var window = Wnd(EXPEDITION_ENTERSECTION_WND);
        Assert.Equal(2, ExpeditionManager.Instance.GetCurSite() % 100);
        Assert.True(Session.IsInbattleScene || !SceneManager.Instance.P_IsInMainCity);
        var title = window.GetAll<BaseWndTitle>().Single();
        if (exit == "back") window.Get<ExpeditionEnterSectionWnd>()!.OnClickBackClose();
        else hand.Click(exit == "home" ? title.p_closeToMainUIBtn : title.p_closeBtn);
        // The player came from the list of challenges. The close button and the back key lead back there, and not directly to the city.
        if (exit != "home") Wnd(CHALLENGE_ENTRANCE_WND).Get<ChallengeEntranceWnd>()!.CloseWnd(true);
        SpinUntil(() => IsInCity, "the player did not return to the city");
        Assert.Empty(Errors);
    }

    [Fact]
    public void Run_lost_before_midnight_is_forgotten_afterwards()
    {
        StartBattle(BattleType.MAIN_QUEST, WeakEnemy);
        var expedition = ExpeditionManager.Instance;
        expedition.recv_expedition_lose_s2c(new(5, []));
        expedition.recv_expedition_day_changed_s2c(new());
        expedition.BackFormBattle(false);
        Wnd(EXPEDITION_ENTER_WND);
        Assert.False(PopWindowManager.Instance.isOpen(EXPEDITION_FAIL_WND));
    }

    static ExpeditionSiteCell CurrentSite(Node window) =>
        window.GetAll<ExpeditionSiteCell>().Single(static cell => cell.Node.Active && cell.GetData() is ExpeditionSiteVo site && site.p_site == ExpeditionManager.Instance.GetCurSite());
}
