using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

public sealed class CityLifeTests : ClientFixture
{
    static BuildingCityManager Town => BuildingCityManager.Instance;

    public CityLifeTests() : base(Interface.Build) => SpinUntil(IsHome, "the city did not load");

    static bool IsHome() => Town.P_IsInBuildingScene && Town.P_IsInSelfBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true };

    static List<Node> Bubbles() => All<BuildingInteraCreatureHeadUI>();
    static Node? Bar => All<BuildingEditorVisitUI>().FirstOrDefault();
    static List<Node> All<T>() where T : Component => [.. UIManager.Instance.uiRoot!.GetAll<T>().Select(each => each.Node)];

    [Fact]
    public void Hero_in_the_street_answers_a_click_with_trust()
    {
        SpinUntil(() => Bubbles().Count == 3, "not all heroes have a speech bubble");
        // Waits until the camera has stopped.
        World.Run(240);
        new Hand(World).Click(Bubbles()[0].Find("infonode/quan")!);
        SpinUntil(() => All<BuildingInteraResultHeadUI>().Count == 1, "the hero did not respond to the click");
        Assert.Equal(2, Bubbles().Count);
        var head = All<BuildingInteraResultHeadUI>()[0];
        Assert.Equal("Trust +2", head.Find("infonode/FlyGo/favaddLb")!.Get<UILabel>()!.Text);
        var readingTime = ReadingTime.Of(head.Find("infonode/quan/tipLb")!.Get<UILabel>()!.Text);
        Assert.InRange(readingTime, 4, 12);
        World.Run((int)(readingTime * 30) - 20);
        Assert.Single(All<BuildingInteraResultHeadUI>());
        World.Run(40);
        Assert.Empty(All<BuildingInteraResultHeadUI>());
        // In the next period, all heroes can speak again. If a hero leaves, the hero's speech bubble disappears.
        Servers.Clock.Ahead += TimeSpan.FromHours(3);
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(() => Bubbles().Count == 3, "the speech bubbles did not return in the next period");
        Change(role => role.Dismiss([role.Company.Heroes[0]]));
        SpinUntil(() => Bubbles().Count == 2, "the dismissed hero's speech bubble did not disappear");
    }

    [Fact]
    public void Visitors_towns_can_be_visited_liked_and_left()
    {
        var buildings = Town.GetAllBuildings().Count;
        Servers.Clock.Ahead += TimeSpan.FromMinutes(6);
        BuildingInfoManager.Instance.send_building_query_visit_record_c2s();
        SpinUntil(() => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.BUILDING_VISITRECORD_NAME), "the list of visits did not open");
        World.Run(30);
        SpinUntil(() => !LoadingManager.Instance.ActiveTypes.Any(), "the screen stays locked");
        var row = PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDING_VISITRECORD_NAME)!.Node.GetAll<BuildingVisitRecordCell>()[^1];
        new Hand(World).Click(row.Node.Find("actionnode/visitBtn")!);
        SpinUntil(() => Bar is not null, "the visit did not begin");
        Assert.False(Town.P_IsInSelfBuildingScene);
        Assert.Equal(BuildingInfoManager.Instance.GetAllBuildings().Count, Town.GetAllBuildings().Count);
        Assert.Empty(Bubbles());
        var likes = BuildingInfoManager.Instance.GetVisitData().GetVisitBuildingBeLikedTimes();
        // Players can only build in their own town.
        Town.CheckAndDoGoEditor();
        Assert.False(Town.GetIsInBuildingEditor());
        new Hand(World).Click(Bar!.Find("bottomright/pos/likeBtn")!);
        SpinUntil(() => Bar!.Find("topleft/infonode/likeLb")!.Get<UILabel>()!.Text == $"{likes + 1}", "the like was not counted");

        new Hand(World).Click(Bar!.Find("topleft/closeBtn")!);
        SpinUntil(IsHome, "the player did not return to the city");
        Assert.Equal((null, buildings), (Bar, Town.GetAllBuildings().Count));
        SpinUntil(() => Bubbles().Count == 3, "the heroes' speech bubbles did not return");
    }
}
