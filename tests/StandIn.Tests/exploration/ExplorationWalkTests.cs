using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>Teams on the road, led by touch through the client against the servers.</summary>
public sealed class ExplorationWalkTests : ClientFixture
{
    const int First = 1001;

    static ExploreManager Explore => ExploreManager.Instance;
    static bool IsInCity => Wanderer.IsInCity;
    /// <summary>Nobody talks there, or is about to.</summary>
    static bool IsOnMap => Wanderer.Top == WndNameDefine.EXPLORE_ENTERSECTION_WND && !LoadingManager.Instance.Jobs.Any();

    readonly Wanderer player;

    public ExplorationWalkTests() : base(Interface.Build)
    {
        player = new Wanderer(World);
        SpinUntil(() => IsInCity, "the city does not stand");
    }

    /// <summary>From the city to the gate of a level, with heroes of a level.</summary>
    void SetOut(int heroes)
    {
        Train(heroes);
        player.PlayUntil(static () => IsOnMap);
    }

    void Train(int level) => Change(role => role.Company.Heroes.ForEach(hero => role.Change(hero, each => each.Level = level)));

    [Fact]
    public void A_team_goes_from_site_to_site_beats_the_boss_and_comes_home()
    {
        SetOut(heroes: 60);
        player.PlayUntil(static () => !Explore.GetIsInExplore());
        // Somebody has put together a parcel for whoever has lost.
        SpinUntil(() => IsInCity || Wanderer.Top == WndNameDefine.ACTIVECHARGE_WND, "there is no way home");
        Assert.True(Explore.GetLevelIsPass(First));
        // Somebody has a word to say at the gate, before the boss, and at the end.
        Assert.All((string[])[WndNameDefine.BATTLE_PREPARE_WND, WndNameDefine.EXPLORE_FIN_WND],
            window => Assert.Equal(WndNameDefine.SCENARIOTALK_WND_NAME, player.Met[player.Met.LastIndexOf(window) - 1]));
        Assert.InRange(player.Met.IndexOf(WndNameDefine.SCENARIOTALK_WND_NAME), 0, player.Met.IndexOf(WndNameDefine.BATTLE_PREPARE_WND));
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_end_of_a_level_leads_on_to_the_next_one()
    {
        SetOut(heroes: 60);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.EXPLORE_FIN_WND);
        var button = PopWindowManager.Instance.getWndByname(WndNameDefine.EXPLORE_FIN_WND)!.Node.FindDeep("goOnBtn")!;
        Assert.True(button.ActiveInHierarchy);
        new Hand(World).Click(button);
        SpinUntil(static () => PopWindowManager.Instance.IsStanding(WndNameDefine.EXPLORE_PREPARE_WND), "nobody asks who goes on");
        Assert.Equal((true, false), (Explore.GetLevelIsPass(First), Explore.GetIsInExplore()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_hurt_team_is_treated_before_it_sets_out()
    {
        Change(static role => role.Company.Heroes.ForEach(hero => role.Change(hero, static each => each.Hurt = 500)));
        SetOut(heroes: 60);
        Assert.Contains(WndNameDefine.QUICKCURE_WND, player.Met);
        Assert.All(Explore.GetAllInExploreHeroDatas(), static hero => Assert.False(hero.GetIsNeedRecover()));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_team_that_pauses_or_breaks_off_stands_where_it_was_and_one_that_loses_goes_home()
    {
        SetOut(heroes: 1);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND);
        var site = Explore.m_sectiondata!.p_cur_site;

        // From the line-up
        PopWindowManager.Instance.getWndByname(WndNameDefine.BATTLE_PREPARE_WND)!.CloseWnd(true);
        Choose(WndNameDefine.TOP_DIALOG, "BtnOK");
        Resume(site);

        // From the midst of the fight
        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        BattleManager.Instance.OnQuitBattle();
        Choose(WndNameDefine.COMMON_DIALOG, "BtnOK");
        Resume(site);

        // After each fight one is left, with his last breath.
        while (!IsOver())
        {
            player.PlayUntil(static () => IsOver() || BattleManager.Instance.IsInbattle);
            player.PlayUntil(static () => IsOver() || !BattleManager.Instance.IsInbattle);
            SpinUntil(static () => !WebCall.IsAnyUnderWay && !NetWorkManager.Instance.IsWaiting, "the servers do not say how the fight has ended");
            Change(static role =>
            {
                if (role.Journey.Run is not { } run) return;
                foreach (var hero in run.Heroes) FieldTeam.Suffer(role, role.Hero(hero), left: hero == run.Heroes[0] ? 1 : 0);
            });
        }
        Assert.Equal((true, false), (Explore.m_sectiondata!.GetHadPassed(), Explore.m_sectiondata.GetIsPassedSuc()));
        Assert.Contains(WndNameDefine.BATTLE_RETRY_WND, player.Met);
        player.PlayUntil(static () => !Explore.GetIsInExplore());
        // Somebody has put together a parcel for whoever has lost.
        SpinUntil(() => IsInCity || Wanderer.Top == WndNameDefine.ACTIVECHARGE_WND, "there is no way home");
        Assert.Empty(Errors);

        static bool IsOver() => Wanderer.Top == WndNameDefine.EXPLORE_FIN_WND;
    }

    [Fact]
    public void A_level_that_is_given_up_in_a_fight_is_over()
    {
        SetOut(heroes: 1);
        player.PlayUntil(static () => BattleManager.Instance.IsInbattle);
        BattleManager.Instance.OnQuitBattle();
        Choose(WndNameDefine.COMMON_DIALOG, "BtnCancel");
        SpinUntil(() => IsInCity && !Explore.GetIsInExplore(), "there is no way home");
        Assert.Equal((false, 0), (Explore.GetIsExploreScene(), Explore.GetAllHeroStatusData().Count));
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_the_player_wants_next_waits_until_the_level_is_left()
    {
        SetOut(heroes: 60);
        Explore.OnJumpGotoExplore(First);
        // The habitual button throws nothing away.
        Choose(WndNameDefine.COMMON_DIALOG, "BtnOK");
        player.PlayUntil(static () => IsOnMap);

        // A pause does not leave it.
        Explore.BackFromExplore();
        SpinUntil(() => IsInCity, $"{Wanderer.Top} stands in the city");

        // The reward of a chapter that the player asks for on the way comes at home.
        Change(static role => role.Journey.Chapters[0].Task = 0);
        Explore.send_explore_recv_pass_rewards_c2s(1, 1);
        Next<explore_recv_pass_rewards_success_s2c>();
        Explore.OnGotoChallenge(1, 0);
        SpinUntil(static () => Explore.GetIsExploreScene(), "the team is lost");
        Explore.SetLevelExploreType(ExploreDefine.EXPLORE_ENHANCE_TYPE.RETRY);
        Explore.send_explore_quit_c2s();
        foreach (var window in (string[])[WndNameDefine.BAR_SINGLEDRAW_WND, WndNameDefine.EXPLORE_CAHPTER_WND, WndNameDefine.EXPLORE_PREPARE_WND])
            SpinUntil(() => PopWindowManager.Instance.isOpen(window), $"{window} does not open");
        Assert.Empty(Errors);
    }

    /// <summary>Takes minutes: run with "--long".</summary>
    [Fact(Explicit = true)]
    public void The_first_three_chapters_can_be_walked_from_end_to_end()
    {
        Train(60);
        // Whoever owns everything has no room for what the road gives.
        Change(static role =>
        {
            foreach (var item in role.Bag.Items.Where(static item => !item.IsWorn).ToArray()) role.Take(item, item.Count);
        });
        while (!IsDone())
        {
            // The infirmary would take its time.
            Change(static role => role.Company.Heroes.ForEach(hero => FieldTeam.Recover(role, hero)));
            player.PlayUntil(static () => IsDone() || Explore.GetIsExploreScene());
            player.PlayUntil(static () => IsDone() || !Explore.GetIsInExplore());
        }
        Assert.True(Explore.GetLevelIsPass(3005));
        Assert.Empty(Errors);

        static bool IsDone() => Explore.GetChapterPassRewardIsHadGot(3, 1);
    }

    void Choose(string dialog, string button)
    {
        SpinUntil(() => PopWindowManager.Instance.IsStanding(dialog), "nobody asks");
        World.Run(20);
        new Engine.Hand(World).Click(PopWindowManager.Instance.getWndByname(dialog)!.Node.FindDeep(button)!);
    }

    /// <summary>The team is still out. The way there leads back to it.</summary>
    void Resume(int site)
    {
        SpinUntil(() => IsInCity && !Explore.GetIsExploreScene(), "there is no way home");
        World.Run(20);
        Assert.True(Explore.GetIsInExplore());
        Explore.OnGotoChallenge(1, 0);
        SpinUntil(static () => Explore.GetIsExploreScene(), "the team is lost");
        Assert.Equal(site, Explore.m_sectiondata!.p_cur_site);
        player.PlayUntil(static () => Wanderer.Top == WndNameDefine.BATTLE_PREPARE_WND);
    }
}
