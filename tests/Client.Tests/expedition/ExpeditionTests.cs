/*
 * Follows an expedition from the choice of a route to its end, with server messages passed
 * straight to ExpeditionManager. StartExpedition supplies a running expedition with eight sites
 * and two heroes, and OnGoEnterExpedition then opens either the map or the choice of routes,
 * depending on that state. WaitForWindow gives each window time to open and returns its node, on
 * which tests click buttons and read labels. The methods marked with Opens build the arguments
 * that their windows take.
 */
using Client.Tests.Assets;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;
using static Client.WndNameDefine;

namespace Client.Tests.Modes;

public sealed class ExpeditionTests : WindowFixture
{
    /// <summary>
    /// The sites have consecutive ids from 2101 to 2108. StartExpedition sends them in descending
    /// order, so a test passes only if the manager doesn't rely on the order of arrival.
    /// </summary>
    const int First = 2101, Third = 2103, FireSite = 2104;

    static ExpeditionManager Expedition => ExpeditionManager.Instance;

    [Opens(EXPEDITION_ENTERSECTION_WND)]
    static object?[] Route() => [new ExpeditionData(), false];

    [Opens(EXPEDITION_RESTINFO_WND)]
    static object?[] RestSite() => [Site(FireSite)];

    [Opens(EXPEDITION_RECOVER_WND)]
    static object?[] Cure() => [Site(FireSite)];

    [Opens(EXPEDITION_RESTSHOWINFO_WND)]
    static object?[] NextRestSite() => [Site(FireSite)];

    [Opens(EXPEDITION_MONSTERINFO_WND)]
    static object?[] Enemies() => [Site(Third)];

    [Opens(EXPEDITION_FINALSHOWINFO_WND)]
    static object?[] Chest() => [Site(2108)];

    [Opens(EXPEDITION_PREPARE_WND)]
    static object?[] Team() => [2];

    [Opens(EXPEDITION_FAIL_WND)]
    static object?[] Defeat() => [new expedition_lose_s2c(5, [new(110035, 100, 0)])];

    /// <summary>
    /// Four groups of results, two of them with a hero. These two, 50101 and 40101, are the ones
    /// that the vote test expects to be left out.
    /// </summary>
    [Opens(EXPEDITION_VOTE_WND)]
    static object?[] Votes() => [new ExpeditionVoteInfoData(new(new("12", []), new("11", [new(50101, 9)]), new("10", []), new("9", [new(40101, 7)])))];

    static ExpeditionSiteVo Site(int id) => new(new expedition_site((ushort)id, 1000));

    /// <summary>
    /// The maximum health is fixed at 1000, so health divided by ten is the percentage. The list of
    /// abnormal states is sent as an empty array rather than left out.
    /// </summary>
    static expedition_hero Hero(long id, int proto, int health) => new(new display_hero(id, proto, 20, 0), [kvobject.Of(ATTR_HPMAX, 1000), kvobject.Of(ATTR_HP, health),
        kvobject.Of(ATTR_CLOTH_DISPLAYID, proto), new() { key = ATTR_SELF_ABNORMALS, value = Array.Empty<Pair<byte>>() }]);

    /// <summary>Starts Monday's expedition with two heroes. By default, the second one is wounded.</summary>
    static void StartExpedition(int site, int health = 500) => Expedition.recv_expedition_init_s2c(new([40101], 2, 2,
        [.. Enumerable.Range(First, 8).Reverse().Select(static id => new expedition_site((ushort)id, 1000))], [Hero(1, 50101, health == 0 ? 0 : 1000), Hero(2, 40101, health)], site, [], 0));

    /// <summary>
    /// Runs all 40 frames even if the window opens sooner, so callers can count on its opening
    /// animation having had that time. On failure the message includes the logged errors, which
    /// often hold the cause.
    /// </summary>
    Node WaitForWindow(string window)
    {
        World.Run(40);
        Assert.True(Windows.isOpen(window), $"{window} is not open. {string.Join('\n', Errors)}");
        return Windows.getWndByname(window)!.Node;
    }

    /// <summary>Null if the marker is hidden.</summary>
    static (float, float)? MarkerPosition(Node window)
    {
        // The position is relative to the map's content node, so scrolling the map doesn't change
        // it.
        var marker = window.Child("infonode/contentview/content/choosevisible/LevelChoosePosNode");
        return marker.Active ? (marker.LocalPosition.X, marker.LocalPosition.Y) : null;
    }

    [Fact]
    public void Marker_is_at_the_third_site_after_two_are_passed()
    {
        StartExpedition(Third);
        Expedition.OnGoEnterExpedition(false, 0);
        var window = WaitForWindow(EXPEDITION_ENTERSECTION_WND);
        // The third site is the current one, so two of the eight are passed.
        Assert.Equal("Steady (2/8)", window.Child("toppanel/lefttop/floornode/floorLb").Get<UILabel>()!.Text);
        Assert.Equal((730, -534), MarkerPosition(window));
        // The bar covers the whole team: (1000 + 500) / (1000 + 1000) = 75%.
        Assert.Equal("75%", window.Child("toppanel/leftbottom/hpnode/hpbarbgsp/hpLb").Get<UILabel>()!.Text);
        Assert.Equal("True True False", string.Join(' ', new[] { First, First + 1, Third }.Select(Expedition.GetSiteIsPass)));
        // The first site has none before it, which is reported as 0.
        Assert.Equal((0, First), (Expedition.GetBeforeSiteId(First), Expedition.GetBeforeSiteId(First + 1)));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Team_moves_on_once_and_only_after_the_treatment_was_shown()
    {
        StartExpedition(FireSite);
        Expedition.OnGoEnterExpedition(false, 0);
        var window = WaitForWindow(EXPEDITION_ENTERSECTION_WND);
        Expedition.OnChooseSite(Site(FireSite));
        Hand.Click(WaitForWindow(EXPEDITION_RESTINFO_WND).Child("infonode/rightmiddle/actionnode/treatmentBtn"));
        // Only the wounded hero can be treated. Hero 1 has full health, so a single card is
        // active.
        var card = WaitForWindow(EXPEDITION_RECOVER_WND).GetAll<ExpeditionRecoverCell>().Single(static cell => cell.Node.Active);
        Assert.Equal(2L, card.GetDataId());
        var moves = 0;
        // Registered before the messages are sent, so that a move made too early would be counted
        // as well.
        EventCenterManager.Instance.register(EventCenterType.EXPEDITION_UPDATE_SITE, _ => moves++);
        // The healed hero and the new site arrive before the message about the treatment itself.
        // The manager must therefore hold back the move until the recovery window has shown the
        // result, instead of acting on each message as it comes.
        Expedition.recv_expedition_update_heros_s2c(new([Hero(2, 40101, 1000)]));
        Expedition.recv_expedition_update_cur_site_s2c(new(FireSite + 1));
        Expedition.recv_expedition_reward_site_relive_s2c(new(FireSite, 2));
        World.Run(12);
        // After 12 frames the treatment is still being shown and the team hasn't moved. After 60
        // more, both windows are closed and exactly one move was announced.
        Assert.Equal((true, 0), (Windows.isOpen(EXPEDITION_RECOVER_WND), moves));
        World.Run(60);
        Assert.Equal((false, false, 1), (Windows.isOpen(EXPEDITION_RECOVER_WND), Windows.isOpen(EXPEDITION_RESTINFO_WND), moves));
        Assert.Equal((1210, -552), MarkerPosition(window));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Hero_in_bed_shows_the_health_of_the_expeditions_copy()
    {
        StartExpedition(Third);
        TreatManager.Instance.recv_cure_init_s2c(new([new cure_room(5, 1, 2, 600)], 0));
        Windows.open(EXPEDITION_TEAMINFO_WND);
        // The id is a boxed long, and Equals(2) with an int would be false, so the L suffix is
        // needed.
        var card = WaitForWindow(EXPEDITION_TEAMINFO_WND).GetAll<ExpeditionTeamInfoCell>().Single(static cell => cell.GetDataId().Equals(2L)).Node.GetAll<BaseHeroSelectCell>().Single().Node;
        // The same hero is under treatment at home, but the expedition has its own copy. The card
        // must show the copy's 500 of 1000 and no sign of treatment.
        Assert.Equal((false, "500/1000"), (card.Child("statenode/TreatNode").Active, card.Child("statenode/NormalNode/hpform/hppercentLb").Get<UILabel>()!.Text));
    }

    [Fact]
    public void New_day_with_an_open_expedition_map_returns_to_the_choice_of_a_route()
    {
        StartExpedition(Third);
        Expedition.OnGoEnterExpedition(false, 0);
        var window = WaitForWindow(EXPEDITION_ENTERSECTION_WND);
        // The day changes while the map is open, and the heroes are then cleared. The next click
        // on the map has to lead to a dialog instead of a team window without data.
        Expedition.recv_expedition_day_changed_s2c(new());
        Expedition.recv_expedition_update_heros_s2c(new([]));
        World.Run(40);
        Hand.Click(window.Child("toppanel/leftbottom/hpnode/hpinfoBtn"));
        WaitForWindow(COMMON_DIALOG);
        Assert.False(Windows.isOpen(EXPEDITION_TEAMINFO_WND));
        // Confirming the dialog replaces the outdated map with the choice of a route.
        Hand.Click(Windows.getWndByname(COMMON_DIALOG)!.Node.Child("actionnode/shownode/Bottom/BtnMid"));
        WaitForWindow(EXPEDITION_ENTER_WND);
        Assert.False(Windows.isOpen(EXPEDITION_ENTERSECTION_WND));
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_finished_or_locked_route_is_refused_with_its_reason(bool isOver, bool isLocked)
    {
        // A current site of 0 along with existing heroes means that the expedition is over. The
        // other message describes one that hasn't begun. Both lead to the choice of routes, so the
        // difference shows only after the click on the challenge button.
        if (isOver) StartExpedition(0);
        else Expedition.recv_expedition_init_s2c(new([], 1, 0, [], [], 0, [], 0));
        Expedition.OnGoEnterExpedition(false, 0);
        var window = WaitForWindow(EXPEDITION_ENTER_WND);
        if (isLocked) window.Get<ExpeditionEnterWnd>()!.OnChooseCell(3);
        Hand.Click(window.Child("infonode/rightinfo/challengeBtn"));
        World.Run(40);
        // Exactly one of two things must happen: the preparation window opens, or a tip gives the
        // reason. The case with both flags false proves that the button works at all.
        Assert.Equal(!isOver && !isLocked, Windows.isOpen(EXPEDITION_PREPARE_WND));
        Assert.Equal(isOver || isLocked, FlyWordManager.Instance.SystemTips.Any());
        Assert.Empty(Errors);
    }

    [Fact]
    public void New_lucky_heroes_are_counted_while_the_team_is_chosen()
    {
        Heroes.Heroes.SetOwned(Heroes.Heroes.Of(1, 50101), Heroes.Heroes.Of(2, 40101));
        Expedition.recv_expedition_init_s2c(new([], 1, 0, [], [], 0, [], 0));
        Windows.open(EXPEDITION_PREPARE_WND, [1]);
        var window = WaitForWindow(EXPEDITION_PREPARE_WND);
        Hand.Click(window.Child("rightbottom/quickaddBtn"));
        var luck = window.Child("rightbottom/chooseinfo/star/checkBtn/btnLb").Get<UILabel>()!;
        Assert.Equal("Lucky heroes: 0", luck.Text);
        // Hero 40101 is already in the team, so the count must rise to 1. No frame runs before the
        // label is read again, which means that the update happens within the message handler.
        Expedition.recv_expedition_update_lucky_heros_s2c(new([40101]));
        Assert.Equal("Lucky heroes: 1", luck.Text);
        Assert.Empty(Errors);
    }

    /// <summary>All routes show the same reward icons. Only the amounts show which route pays more.</summary>
    [Fact]
    public void Each_route_shows_its_reward_amounts()
    {
        Expedition.recv_expedition_init_s2c(new([], 1, 0, [], [], 0, [], 0));
        Expedition.OnGoEnterExpedition(false, 0);
        var window = WaitForWindow(EXPEDITION_ENTER_WND);
        // Reads the labels anew on each call. The fourth is empty for these routes, which is why
        // the expected texts end with a space.
        string Amounts() =>
            string.Join(' ', Enumerable.Range(0, 4).Select(i => window.Child($"infonode/rightinfo/reward/droppre/amount{i}").Get<UILabel>()!.Text));
        Assert.Equal("20 300 2 ", Amounts());
        window.Get<ExpeditionEnterWnd>()!.OnChooseCell(2);
        Assert.Equal("20 600 3 ", Amounts());
    }

    [Fact]
    public void Score_is_counted_up_before_the_exit_appears()
    {
        // A health of 0 applies to both heroes here, so the whole team is defeated.
        StartExpedition(Third, 0);
        Expedition.recv_expedition_lose_s2c(new(100, [new(110035, 0, 1), new(110035, 500, 0)]));
        Windows.open(EXPEDITION_FAIL_WND, [new expedition_lose_s2c(100, [new(110035, 0, 1)])]);
        var window = WaitForWindow(EXPEDITION_FAIL_WND);
        // The score is still being counted after 40 frames, so there is no way out yet. Three more
        // seconds are enough to reach 100 and show the button.
        Assert.False(window.Child("FailAction/closeBtn").Active);
        RunSeconds(3);
        Assert.Equal("100", window.Child("FailAction/rewardnode/rewardshow/valueLb").Get<UILabel>()!.Text);
        Hand.Click(window.Child("FailAction/closeBtn"));
        World.Run(40);
        Assert.False(Windows.isOpen(EXPEDITION_FAIL_WND));
    }

    [Fact]
    public void Every_hero_except_last_weeks_winners_is_listed_once_for_the_vote()
    {
        Windows.open(EXPEDITION_VOTE_WND, Votes());
        // The cast unboxes the id and works only if the cell holds an int, unlike the hero cards
        // above, whose ids are long.
        var cards = WaitForWindow(EXPEDITION_VOTE_WND).GetAll<ExpeditionVoteCell>().Select(static cell => (int)cell.GetDataId()!).ToArray();
        Assert.DoesNotContain(50101, cards);
        Assert.DoesNotContain(40101, cards);
        Assert.Equal(cards.Length, cards.Distinct().Count());
        Assert.Empty(Errors);
    }
}
