using System.Numerics;
using Client;
using Client.Tests.Windows;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Tests the markers above the town of a player who has much to do: full stocks, heroes who want to talk, enemy groups and available upgrades.
/// </summary>
public sealed class SignTests : ClientFixture
{
    readonly Hand hand;

    public SignTests() : base(Interface.Build)
    {
        hand = new(World);
        SpinUntil(() => BuildingCityManager.Instance.P_IsInBuildingScene && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");
        Change(static role =>
        {
            foreach (var full in new[] { ResourceTypeDefine.ELECTOR, ResourceTypeDefine.ESSENCE }) role.Pay(full, (int)role.Count(full));
            foreach (var building in role.Town.Buildings) building.Stock = role.MaxStockOf(building);
            role.Send(new building_update_stock_s2c([.. role.Town.Buildings.Where(static building => building.Stock > 0).Select(role.StockOf)], (byte)BuildingDefine.BuildingStockUpdateType.AUTO));
            role.Game.Get<Tide>().AddStrongGroup(role);
        });
        SpinUntil(() => Signs<ZombieTideGoUI>().Length > 0 && Signs<BuildingInteraCreatureHeadUI>().Length > 0 && CollectButtons().Length > 0, "the signs are missing");
        SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.ZOMBIE_TIDE_COMING_WND), "the window about the enemy groups did not open");
        PopWindowManager.Instance.getWndByname(WndNameDefine.ZOMBIE_TIDE_COMING_WND)!.CloseWnd(true);
        World.Run(60);
    }

    static BuildingCityManager Town => BuildingCityManager.Instance;

    static Node[] Signs<T>() where T : Component =>
        [.. UIManager.Instance.mainUIHeadLayer!.GetAll<T>().SelectMany(static sign => sign.Node.GetAll<UIButton>()).Select(static button => button.Node)];

    static Node[] CollectButtons() => [.. Signs<BuildingHeadUI>().Where(button => button.Parent!.Name == "collectnode" && IsInView(button))];

    internal static bool IsInView(Node sign) =>
        UiRectangle.Around(Vector2.Zero, new(sign.World.Ui.View.Width, sign.World.Ui.View.Height)).Contains(sign.Position.AsVector2());

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(1024, 768)]
    [InlineData(1920, 1080)]
    public void Building_signs_cover_neither_each_other_nor_buttons(int width, int height)
    {
        World.Ui.View.SetPixels(width, height);
        foreach (var way in new Vector2[] { default, new(300, -100), new(-500, 150), new(100, 250) })
        {
            if (way != default) hand.Drag(Vector2.Zero, way);
            World.Run(90);
            Node[] shown = [.. UIManager.Instance.mainUIHeadLayer!.GetAll<UIButton>().Select(static button => button.Node).Where(IsInView)];
            Assert.InRange(shown.Length, 3, 100);
            Assert.All(shown, AssertClickable);
        }
    }

    /// <summary>While the lesson waits until a building is repaired, the player must be able to click the signs above the buildings.</summary>
    [Fact]
    public void No_building_sign_is_behind_the_buttons_during_a_lesson()
    {
        TaskManager.Instance.recv_step_quest_init_s2c(new step_quest_init_s2c(1, [new q(600101, 0, (int)TASK_STATE.UNFINISH, 0)], []));
        GuideManager.Instance.recv_role_guide_init_s2c(new role_guide_init_s2c([]));
        var step = guide_show_config.Instance._table.First(static row => row.trigger_event == (int)GuideDefine.GuideTriggerEvent.WITH_ACTION_DONOTHING);
        GuideManager.Instance.execute(step.Number);
        var camera = CameraManager.Instance.GetWorldCamera()!.Node;
        Town.SetFocusToGroup();
        World.Run(30);
        var middle = camera.Position;
        foreach (var (x, z) in from x in Enumerable.Range(-2, 5) from z in Enumerable.Range(-2, 5) select (x, z))
        {
            camera.Position = middle + new Vector3(x, 0, z) * 6;
            World.Run(10);
            Assert.All(Signs<ZombieTideGoUI>().Where(sign => IsInView(sign) && !IsPointedAt(sign)), AssertClickable);
        }
        Assert.True(GuideManager.Instance.getIsGuiding());

        static bool IsPointedAt(Node sign) => PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME)?.Node.Child("guideeventcollider") is { ActiveInHierarchy: true } finger
            && UiRectangle.Around(finger).Overlaps(UiRectangle.Around(sign));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gloom_button_leads_to_the_dangerous_group_first(bool fromWindow)
    {
        var tide = ZombieTideManager.Instance;
        var groups = tide.GetAllRemainsPoints();
        var dangerous = groups.Single(static group => group.IsDangerous);
        tide.recv_zombie_tide_danger_update_s2c(new(new zombie_tide_danger((byte)ZombieTideDefine.ZombieStage.CLEAN, 0)));
        Follow();
        AssertInMiddle(dangerous);
        tide.recv_zombie_tide_remains_update_s2c(new(new zombie_tide_remains_point(dangerous.p_id, dangerous.p_point, dangerous.p_groupid, 0, 0)));
        Follow();
        AssertInMiddle(groups.First(static group => !group.GetIsDeaded()));

        void Follow()
        {
            CameraManager.Instance.GetWorldCamera()!.Node.Position += new Vector3(9, 0, -9);
            World.Run(10);
            if (fromWindow)
            {
                PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_TIDE_WND);
                SpinUntil(static () => PopWindowManager.Instance.IsFullyOpen(WndNameDefine.ZOMBIE_TIDE_WND), "the window does not open");
                World.Run(30);
                hand.Click(PopWindowManager.Instance.getWndByname(WndNameDefine.ZOMBIE_TIDE_WND)!.Node.Child("shownode/stagenode/progress/clean/searchBtn"));
            }
            else hand.Click(UICenterManager.Instance.p_mainWnd!.Node.GetAll<MainUIZombieUI>().Single().Node.Child("warningLb"));
            World.Run(30);
        }

        static void AssertInMiddle(ZombieTideRemainsPointVo group) =>
            Assert.InRange(GameUtils.ChangePosFormWorldToUI(Town.GetZombiePosToWorldPos(group.p_point)).Length(), 0, 5);
    }

    /// <summary>Checks that clicks reach every part of the marker.</summary>
    internal static void AssertClickable(Node sign) => Assert.All(CornersOf(sign), corner => Assert.Equal(sign.Path, sign.World.Ui.Touch.Pick(corner)?.Path));

    /// <summary>Returns five points of the marker: its centre, and one near each corner.</summary>
    static IEnumerable<Vector2> CornersOf(Node sign)
    {
        const float inside = 0.9f;
        var area = sign.Get<UIWidget>()!.Area.Transform(sign.Matrix);
        foreach (var (x, y) in new[] { (0, 0), (-1, -1), (-1, 1), (1, -1), (1, 1) }) yield return area.Center + new Vector2(x * area.Width, y * area.Height) / 2 * inside;
    }

    [Fact]
    public void All_stocks_can_be_collected_with_a_click_on_their_sign()
    {
        while (CollectButtons() is [var first, ..])
        {
            // A notification may cover the marker for a moment.
            SpinUntil(() => World.Ui.Touch.Pick(Hand.Middle(first)) == first, "something covers the sign");
            hand.Click(first);
            SpinUntil(() => CollectButtons().FirstOrDefault() != first, "the stock was not collected");
            World.Run(30);
        }
        Assert.DoesNotContain(BuildingManager.Instance.GetAllBuildings(), static building => building.GetIsOnlyCanCollect() && building.GetIsShowCollect());
    }
}
