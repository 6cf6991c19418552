/*
 * Plays levels of the road through the client's own windows, with taps where a player would tap.
 * Set prepares the team on the servers and opens a level, Walk drives GoUntil up to the closing
 * window, and GoHome taps that away and checks that no errors were logged. RoadGuide names the
 * next place to touch, and the names of touched places are kept for the message of a walk that
 * gets stuck.
 */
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
    static bool IsInCity => RoadGuide.IsInCity;

    /// <summary>Touches whatever leads on until something is so, and fights the battles on the way.</summary>
    void GoUntil(Func<bool> isThere)
    {
        // The goal is looked at before each frame, so one that is reached already costs no step.
        // The limit of 60,000 frames turns a team that is stuck into a failure instead of an
        // endless loop.
        for (var frame = 0; frame < 60_000 && !isThere(); frame++)
        {
            World.Step();
            // Frames are stepped as fast as they go while a web call takes real time. Without the
            // pause the frames could run out before the answer comes.
            if (WebCall.IsAnyUnderWay) Thread.Sleep(1);
            // Acts on every tenth frame, which leaves windows nine frames to respond to the last
            // touch.
            if (frame % 10 != 0) continue;
            // The order matters: a place that leads on comes before the battle, and the tap beside
            // a window is left for when neither applies.
            if (RoadGuide.Next() is { } place) Touch(place);
            else if (BattleManager.Instance.IsInbattle) UICenterManager.Instance.SetIsAuto(true);
            // Rewards, results and news go by a tap.
            else if (Windows.isHaveOpenWnd()) hand.Click(beside);
        }
        Assert.True(isThere(), $"the team is stuck: {string.Join(' ', Windows.Names.Where(Windows.IsStanding))}; {string.Join(' ', met.TakeLast(10))}; {BattleManager.Instance.p_statu} round {BattleManager.Instance.p_BattleCore?.p_roundNum}, loading {string.Join(' ', LoadingManager.Instance.Jobs)}; {string.Join('\n', Errors)}");
    }

    void Walk() => GoUntil(static () => Windows.IsStanding(EXPLORE_FIN_WND));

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
            // Set after the level, because MostHealth reads the hero as it is by then. With a most
            // of 500 the hurt becomes 499, and 1 is left.
            if (!isFit) role.Change(hero, each => each.Hurt = FieldTeam.MostHealth(role, each) - 1);
        }));
        SampleRoad.Begin(Servers.Host, EXPLORE_ENTERSECTION_WND, level);
    }

    void GoHome()
    {
        World.Run(30);
        hand.Click(beside);
        // Being in the city is not enough: a paused level also shows the city, but still counts as
        // being explored.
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
        // The closing window comes after a defeat too, so the walk's end alone does not tell who
        // won.
        Assert.Equal(isWon, Road.m_sectiondata!.GetIsPassedSuc());
        GoHome();
    }

    /// <summary>Three chapters of the story, from the town and back for each level.</summary>
    [Fact(Explicit = true)]
    public void The_first_three_chapters_can_be_played()
    {
        Change(static role => role.Company.Heroes.ForEach(hero => role.Change(hero, static each => each.Level = Strong)));
        // Sorted by chapter and then by index, the order in which the guide is expected to lead.
        // The check in the loop fails at the first level that opens out of turn.
        foreach (var row in explore_section_proto.Instance._table.Where(static row => row.own_chapter <= 3 && row.difficulty == 1).OrderBy(static row => row.own_chapter).ThenBy(static row => row.index).ToArray())
        {
            GoUntil(static () => Windows.IsStanding(EXPLORE_ENTERSECTION_WND));
            Assert.Equal(row.id, $"{Road.m_sectiondata!.p_section}");
            Walk();
            GoHome();
        }
    }

    [Fact]
    public void A_team_that_pauses_is_found_where_it_was()
    {
        Set("2003", isFit: true);
        SpinUntil(() => Road.GetIsExploreScene() && RoadGuide.Next() is not null, "the map does not open");
        World.Run(60);
        Touch(RoadGuide.Next()!);
        // Waits until a second site counts as visited and the map has come to rest, so that the
        // site read below is the one where the team stays.
        SpinUntil(() => Road.m_sectiondata!.p_floor_data.p_visited_sites.Count == 2 && Windows.getWndByname(EXPLORE_ENTERSECTION_WND) is ExploreEnterSectionWnd map && !map.GetIsMoving(), "the team does not move");
        World.Run(60);
        var site = Road.m_sectiondata!.p_cur_site;
        Road.QuitExplore();
        SpinUntil(() => DialogManager.Instance.TopDialog is not null, "nobody is asked");
        World.Run(30);
        hand.Click(DialogManager.Instance.TopDialog!.Node.FindDeep("BtnOK")!);
        SpinUntil(() => IsInCity && !Road.GetIsExploreScene(), "the team does not get home");
        // Here the team is home with its level still open, unlike after GoHome, which waits for
        // the level to be closed.
        Assert.True(Road.GetIsInExplore());
        Road.OnGotoChallenge(1, 0);
        // The section data may be missing while the level is fetched again; a null counts as not
        // found yet.
        SpinUntil(() => Road.m_sectiondata?.p_cur_site == site, "the team is not found");
        Walk();
        GoHome();
    }
}
