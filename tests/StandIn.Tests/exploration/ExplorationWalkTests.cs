using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class ExplorationWalkTests : ClientFixture
{
    const int First = 1001;

    static ExploreManager Explore => ExploreManager.Instance;
    static bool IsInCity => Wanderer.IsInCity;
    static bool IsOnMap => Wanderer.Top == WndNameDefine.EXPLORE_ENTERSECTION_WND && !LoadingManager.Instance.ActiveTypes.Any();

    readonly Wanderer player;

    public ExplorationWalkTests() : base(Interface.Build)
    {
        player = new Wanderer(World);
        SpinUntil(() => IsInCity, "the city did not load");
    }

    /// <summary>Trains all heroes, and goes from the city to the first site of an exploration.</summary>
    /// <param name="heroes">The level to which the heroes are trained.</param>
    void StartExploration(int heroes)
    {
        TrainHeroes(heroes);
        player.PlayUntil(static () => IsOnMap);
    }

    void TrainHeroes(int level) => Change(role => role.Company.Heroes.ForEach(hero => role.Change(hero, each => each.Level = level)));

    [Fact]
    public void Team_can_complete_a_level_and_return_home()
    {
        StartExploration(heroes: 60);
        player.PlayUntil(static () => !Explore.GetIsInExplore());
        // If the team has lost a fight, a window with an offer may cover the city.
        SpinUntil(() => IsInCity || Wanderer.Top == WndNameDefine.ACTIVECHARGE_WND, "the player did not return to the city");
        Assert.True(Explore.GetLevelIsPass(First));
        // There must be a dialogue at the start of the level, right before the boss, and right before the results.
        Assert.All((string[])[WndNameDefine.BATTLE_PREPARE_WND, WndNameDefine.EXPLORE_FIN_WND],
            window => Assert.Equal(WndNameDefine.SCENARIOTALK_WND_NAME, player.ClickedWindows[player.ClickedWindows.LastIndexOf(window) - 1]));
        Assert.InRange(player.ClickedWindows.IndexOf(WndNameDefine.SCENARIOTALK_WND_NAME), 0, player.ClickedWindows.IndexOf(WndNameDefine.BATTLE_PREPARE_WND));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Completed_level_leads_to_the_next_one()
    {
        StartExploration(heroes: 60);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.EXPLORE_FIN_WND);
        var button = PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_FIN_WND)!.Node.FindDescendant("goOnBtn")!;
        Assert.True(button.ActiveInHierarchy);
        new Hand(World).Click(button);
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.EXPLORE_PREPARE_WND), "the team selection for the next level did not open");
        Assert.Equal((true, false), (Explore.GetLevelIsPass(First), Explore.GetIsInExplore()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Wounded_team_is_treated_before_it_starts()
    {
        Change(static role => role.Company.Heroes.ForEach(hero => role.Change(hero, static each => each.LostHealth = 500)));
        StartExploration(heroes: 60);
        Assert.Contains(WndNameDefine.QUICKCURE_WND, player.ClickedWindows);
        Assert.All(Explore.GetAllInExploreHeroDatas(), static hero => Assert.False(hero.GetIsNeedRecover()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Paused_level_resumes_at_the_same_site_and_defeat_ends_it()
    {
        StartExploration(heroes: 1);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND);
        var site = Explore.m_sectiondata!.p_cur_site;

        PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.CloseWnd(true);
        ClickDialog(WndNameDefine.TOP_DIALOG, "BtnOK");
        Resume(site);

        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        BattleManager.Instance.OnQuitBattle();
        ClickDialog(WndNameDefine.COMMON_DIALOG, "BtnOK");
        Resume(site);

        // After each fight, leaves the first hero a single health point and all others none, so that the team soon loses.
        while (!IsOver())
        {
            player.PlayUntil(static () => IsOver() || BattleManager.Instance.IsInbattle);
            player.PlayUntil(static () => IsOver() || !BattleManager.Instance.IsInbattle);
            SpinUntil(static () => !WebCall.HasActiveRequests && !NetWorkManager.Instance.IsWaiting, "the servers did not confirm the end of the fight");
            Change(static role =>
            {
                if (role.Journey.Run is not { } run) return;
                foreach (var hero in run.Heroes) HeroCondition.SetHealth(role, role.Hero(hero), left: hero == run.Heroes[0] ? 1 : 0);
            });
        }
        Assert.Equal((true, false), (Explore.m_sectiondata!.GetHadPassed(), Explore.m_sectiondata.GetIsPassedSuc()));
        Assert.Contains(WndNameDefine.BATTLE_RETRY_WND, player.ClickedWindows);
        player.PlayUntil(static () => !Explore.GetIsInExplore());
        // If the team has lost a fight, a window with an offer may cover the city.
        SpinUntil(() => IsInCity || Wanderer.Top == WndNameDefine.ACTIVECHARGE_WND, "the player did not return to the city");
        Assert.Empty(Errors);

        static bool IsOver() => Wanderer.Top == WndNameDefine.EXPLORE_FIN_WND;
    }

    [Fact]
    public void Hero_who_has_lost_alone_can_try_again_with_the_others()
    {
        StartExploration(heroes: 1);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND);
        var alone = Explore.GetAllHeroStatusData()[0].p_heroid;
        Change(role => HeroCondition.SetHealth(role, role.Hero(alone), left: 1));
        BattleManager.Instance.send_battle_start_c2s([new(1, alone)], 0);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_RETRY_WND);
        var window = PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_RETRY_WND)!.Node;
        Assert.Contains("Take more heroes along", window.Child("actionnode/shownode/contentnode/desLb").Get<UILabel>()!.Text);
        new Hand(World).Click(window.Child("actionnode/shownode/Bottom/RetryBtn"));
        SpinUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND, "the player cannot choose a team");
        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        Assert.Equal(3, BattleManager.Instance.p_data.p_attack[0].members.Length);
        // Afterwards, the exploration continues as usual.
        TrainHeroes(60);
        player.PlayUntil(static () => Wanderer.Top is WndNameDefine.EXPLORE_ENTERSECTION_WND or WndNameDefine.EXPLORE_FIN_WND);
        Assert.Empty(Errors);
    }

    [Fact]
    public void Giving_up_in_a_fight_ends_the_level()
    {
        StartExploration(heroes: 1);
        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        BattleManager.Instance.OnQuitBattle();
        ClickDialog(WndNameDefine.COMMON_DIALOG, "BtnCancel");
        SpinUntil(() => IsInCity && !Explore.GetIsInExplore(), "the player did not return to the city");
        Assert.Equal((false, 0), (Explore.GetIsExploreScene(), Explore.GetAllHeroStatusData().Count));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Next_destination_opens_after_leaving_the_level()
    {
        StartExploration(heroes: 60);
        Explore.OnJumpGotoExplore(First);
        // The OK button leads back to the level in progress.
        ClickDialog(WndNameDefine.COMMON_DIALOG, "BtnOK");
        player.PlayUntil(static () => IsOnMap);

        // Returning to the city only pauses the exploration.
        Explore.BackFromExplore();
        SpinUntil(() => IsInCity, $"the player did not return to the city; top window: {Wanderer.Top}");

        // The player claims a reward during a level. The reward must be shown when the player is back in the city.
        Change(static role => role.Journey.Chapters[0].Task = 0);
        Explore.send_explore_recv_pass_rewards_c2s(1, 1);
        Next<explore_recv_pass_rewards_success_s2c>();
        Explore.OnGotoChallenge(1, 0);
        SpinUntil(static () => Explore.GetIsExploreScene(), "the level did not resume");
        Explore.SetLevelExploreType(ExploreDefine.EXPLORE_ENHANCE_TYPE.RETRY);
        Explore.send_explore_quit_c2s();
        foreach (var window in (string[])[WndNameDefine.BAR_SINGLEDRAW_WND, WndNameDefine.EXPLORE_CAHPTER_WND, WndNameDefine.EXPLORE_PREPARE_WND])
            SpinUntil(() => PopWindowManager.Instance.isOpen(window), $"{window} does not open");
        Assert.Empty(Errors);
    }

    /// <summary>Takes minutes, so it only runs with "--long".</summary>
    [Fact(Explicit = true)]
    public void First_three_chapters_can_be_played_through()
    {
        TrainHeroes(60);
        // Empties the bag, since a full one would have no space for the rewards.
        Change(static role =>
        {
            foreach (var item in role.Bag.Items.Where(static item => !item.IsWorn).ToArray()) role.Take(item, item.Count);
        });
        while (!IsDone())
        {
            // Heals all heroes, since treating their wounds would take too long.
            Change(static role => role.Company.Heroes.ForEach(hero => HeroCondition.Recover(role, hero)));
            player.PlayUntil(static () => IsDone() || Explore.GetIsExploreScene());
            player.PlayUntil(static () => IsDone() || !Explore.GetIsInExplore());
        }
        Assert.True(Explore.GetLevelIsPass(3005));
        Assert.Empty(Errors);

        static bool IsDone() => Explore.GetChapterPassRewardIsHadGot(3, 1);
    }

    void ClickDialog(string dialog, string button)
    {
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(dialog), $"{dialog} did not open");
        World.Run(20);
        new Engine.Hand(World).Click(PopWindowManager.Instance.getWndByname(dialog)!.Node.FindDescendant(button)!);
    }

    /// <summary>Checks that the level is still in progress, and that the map button returns to it.</summary>
    void Resume(int site)
    {
        SpinUntil(() => IsInCity && !Explore.GetIsExploreScene(), "the player did not return to the city");
        World.Run(20);
        Assert.True(Explore.GetIsInExplore());
        Explore.OnGotoChallenge(1, 0);
        SpinUntil(static () => Explore.GetIsExploreScene(), "the level did not resume");
        Assert.Equal(site, Explore.m_sectiondata!.p_cur_site);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND);
    }
}
