using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

/// <summary>A level of the road, walked from its gate to its end by touch.</summary>
public sealed class RoadWalkTests : ClientFixture
{
    const int Strong = 70;

    static readonly Vector2 beside = new(-640, -360);

    readonly Hand hand;
    readonly List<string> met = [];

    public RoadWalkTests() : base(Interface.Build)
    {
        hand = new Hand(World);
        SpinUntil(() => IsInCity, "the city does not stand");
    }

    static PopWindowManager Windows => PopWindowManager.Instance;
    static ExploreManager Road => ExploreManager.Instance;
    static bool IsInCity => !BattleManager.Instance.IsInbattleScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true };
    /// <summary>Full windows cover others.</summary>
    static bool IsSeen(string window) => Windows.IsStanding(window) && Windows.getWndByname(window)!.Node.ActiveInHierarchy;
    static Node? At(string window, string path) => IsSeen(window) ? Windows.getWndByname(window)!.Node.Find(path) : null;

    /// <summary>What a player would touch now; none while something is still under way.</summary>
    Node? Next()
    {
        if (LoadingManager.Instance.Jobs.Any()) return null;
        if (DialogManager.Instance.CommonDialog is { } dialog) return dialog.Node.FindDeep("BtnOK");
        if (At(EXPLORE_CAMPINFO_WND, "infonode/rightmiddle/actionnode/searchBtn") is { } search) return search;
        if (At(EXPLORE_COLLECTINFO_WND, "infonode/effectnode/boxnode") is { } box) return box;
        if (At(EXPLORE_STUFFACTION_WND, "infonode/actionpos") is { } finds) return finds.GetAll<ExploreStuffActionCell>().FirstOrDefault()?.GetGuideArea().Node;
        if (At(EXPLORE_FAVOR_WND, "infonode/rightmiddle/actionnode/optionnode") is { Active: true } options) return options.GetAll<ExploreFavorOptionCell>().FirstOrDefault(static option => option.Node.Active)?.Node;
        if (At(EXPLORE_STARMALL_WND, "top") is { } stall) return stall.FindDeep("closebgsp");
        if (At(BATTLE_RETRY_WND, "actionnode/shownode/Bottom/QuitBtn") is { } enough) return enough;
        if (At(BATTLE_PREPARE_WND, "rightbottom/challengeBtn") is { } fight) return fight;
        if (Windows.Names.Any(static name => name != EXPLORE_ENTERSECTION_WND && IsSeen(name))) return null;
        if (Windows.getWndByname(EXPLORE_ENTERSECTION_WND) is not ExploreEnterSectionWnd map || map.GetIsMoving() || Road.m_sectiondata is not { } section) return null;
        return section.p_floor_data.p_sites.FirstOrDefault(site => !section.GetCurrentIsEndSite() && section.GetConnectCurSitAndUnVisite(site.p_site)) is { } next ? map.GetGuideArea(next.p_site)?.Node : null;
    }

    /// <summary>What leads from the town to a level that nobody has passed.</summary>
    Node? NextFromTown()
    {
        if (LoadingManager.Instance.Jobs.Any() || DialogManager.Instance.CommonDialog is not null) return null;
        if (At(COMMON_BOX_REWARD_WND_NAME, "bode/bottom/getBtn") is { } box) return box;
        if (Windows.getWndByname(EXPLORE_PREPARE_WND) is ExplorePrepareWnd team)
            return team.GetHadChooseHeroNums() > 0 ? team.Node.FindDeep("challengeBtn") : team.Node.GetAll<BaseHeroWithStateChooseCell>().First().Node.FindDeep("choosebtn");
        if (Windows.IsStanding(EXPLORE_LEVELINFO_WND)) return Windows.getWndByname(EXPLORE_LEVELINFO_WND)!.Node.FindDeep("challengeBtn");
        if (Windows.Names.Any(static name => name != EXPLORE_CAHPTER_WND && IsSeen(name))) return null;
        if (Windows.getWndByname(EXPLORE_CAHPTER_WND) is not ExploreChapterWnd road) return IsInCity ? UICenterManager.Instance.p_mainWnd!.Node.FindDeep("explore") : null;
        if (Road.GetChapterPassRewardStatu(road.GetCurChapterId(), 1) == (int)ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET)
            return road.Node.FindDeep("itempos")!.GetAll<HitBox>().First(static box => box.Enabled).Node;
        var level = explore_section_proto.Instance._table.Where(static row => Road.GetLevelIsOpen(int.Parse(row.id)) && !Road.GetLevelIsPass(int.Parse(row.id))).MinBy(static row => int.Parse(row.id));
        return level?.own_chapter == road.GetCurChapterId()
            ? road.Node.GetAll<ExploreLevelCell>().FirstOrDefault(cell => $"{cell.GetData()}" == level.id)?.Node.Child("bgsp")
            : road.Node.GetAll<ExploreChapterCell>().FirstOrDefault(cell => cell.GetData().Equals(level?.own_chapter))?.Node.FindDeep("iconsp");
    }

    /// <summary>Touches whatever leads on until something is so, and fights the battles on the way.</summary>
    void GoUntil(Func<bool> isThere, Func<Node?> next)
    {
        for (var frame = 0; frame < 60_000 && !isThere(); frame++)
        {
            World.Step();
            if (WebCall.IsAnyUnderWay) Thread.Sleep(1);
            if (frame % 10 != 0) continue;
            if (next() is { } place) Touch(place);
            else if (BattleManager.Instance.IsInbattle) UICenterManager.Instance.SetIsAuto(true);
            // Rewards, results and news go by a tap.
            else if (Windows.isHaveOpenWnd()) hand.Click(beside);
        }
        Assert.True(isThere(), $"the team is stuck: {string.Join(' ', Windows.Names.Where(Windows.IsStanding))}; {string.Join(' ', met.TakeLast(10))}; {BattleManager.Instance.p_statu} round {BattleManager.Instance.p_BattleCore?.p_roundNum}, loading {string.Join(' ', LoadingManager.Instance.Jobs)}; {string.Join('\n', Errors)}");
    }

    void Walk() => GoUntil(static () => Windows.IsStanding(EXPLORE_FIN_WND), Next);

    void Touch(Node place)
    {
        met.Add(place.Name);
        hand.Click(place);
    }

    /// <param name="isFit">Else one blow is enough for each hero.</param>
    void Set(string level, bool isFit)
    {
        Change(role => role.Company.Heroes.ForEach(hero =>
        {
            role.Change(hero, each => each.Level = isFit ? Strong : 1);
            if (!isFit) role.Change(hero, each => each.Hurt = FieldTeam.MostHealth(role, each) - 1);
        }));
        SampleRoad.Begin(Servers.Host, EXPLORE_ENTERSECTION_WND, level);
    }

    void GoHome()
    {
        World.Run(30);
        hand.Click(beside);
        SpinUntil(() => IsInCity && !Road.GetIsInExplore(), "the team does not get home");
        Assert.Equal([], Errors);
    }

    [Theory]
    [InlineData("1003", true)]
    [InlineData("2003", true)]
    [InlineData("3005", false)]
    public void A_level_leads_from_its_gate_to_its_end_and_home(string level, bool isWon)
    {
        Set(level, isWon);
        Walk();
        Assert.Equal(isWon, Road.m_sectiondata!.GetIsPassedSuc());
        GoHome();
    }

    /// <summary>Three chapters of the story, from the town and back for each level.</summary>
    [Fact(Explicit = true)]
    public void The_first_three_chapters_can_be_played()
    {
        Change(static role => role.Company.Heroes.ForEach(hero => role.Change(hero, static each => each.Level = Strong)));
        foreach (var row in explore_section_proto.Instance._table.Where(static row => row.own_chapter <= 3 && row.difficulty == 1).OrderBy(static row => row.own_chapter).ThenBy(static row => row.index).ToArray())
        {
            GoUntil(static () => Windows.IsStanding(EXPLORE_ENTERSECTION_WND), NextFromTown);
            Assert.Equal(row.id, $"{Road.m_sectiondata!.p_section}");
            Walk();
            GoHome();
        }
    }

    [Fact]
    public void A_team_that_pauses_is_found_where_it_was()
    {
        Set("2003", isFit: true);
        SpinUntil(() => Next() is not null, "the map does not open");
        World.Run(60);
        Touch(Next()!);
        SpinUntil(() => Road.m_sectiondata!.p_floor_data.p_visited_sites.Count == 2 && Windows.getWndByname(EXPLORE_ENTERSECTION_WND) is ExploreEnterSectionWnd map && !map.GetIsMoving(), "the team does not move");
        World.Run(60);
        var site = Road.m_sectiondata!.p_cur_site;
        Road.QuitExplore();
        SpinUntil(() => DialogManager.Instance.TopDialog is not null, "nobody is asked");
        World.Run(30);
        hand.Click(DialogManager.Instance.TopDialog!.Node.FindDeep("BtnOK")!);
        SpinUntil(() => IsInCity && !Road.GetIsExploreScene(), "the team does not get home");
        Assert.True(Road.GetIsInExplore());
        Road.OnGotoChallenge(1, 0);
        SpinUntil(() => Road.m_sectiondata?.p_cur_site == site, "the team is not found");
        Walk();
        GoHome();
    }
}
