using System.Globalization;
using Client;
using Engine;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class RobotTouchTests : ClientFixture
{
    const int PlainRobot = 14001;

    public RobotTouchTests() : base(Client.Tests.Windows.Interface.Build) =>
        SpinUntil(static () => UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true }, "the city did not load");

    static Node? FindIn(string window, string path = "") =>
        PopWindowManager.Instance.getWndByname(window)?.Node is { } node ? path.Length == 0 ? node : node.Find(path) : null;

    static Node? Bench =>
        FindIn(BUILDLIST_WND)?.GetAll<BuildListCell>().FirstOrDefault(static cell => cell.Node.ActiveInHierarchy && cell.index == 0)?.Node.Child("bg");

    static MakerType Status => BuildManager.Instance.getMakerById(1)!.Status;

    void Tap(Func<Node?> find, string what)
    {
        SpinUntil(() => find() is { ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), $"{what} did not appear");
        World.Run(30);
        new Hand(World).Click(find()!);
    }

    static string OfferedRobots() =>
        string.Join(' ', FindIn(BUILDCOMPLETE_WND)!.GetAll<RoleDollCon>().Select(static panel => (panel.GetData() as ItemVo)?.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));

    int CountRobots()
    {
        var count = 0;
        Change(role => count = role.Bag.Items.Count(item => role.TypeOf(item.Proto) == ItemDefine.ItemType.EQUIP));
        return count;
    }

    [Fact]
    public void Finished_robot_can_be_given_to_a_hero()
    {
        PopWindowManager.Instance.open(BUILDLIST_WND, [BuildingManager.Instance.GetCanUseAndHadFuncBuilding(104)!.p_id]);
        Tap(static () => Bench, "the bench");
        var promised = TimeSpan.Zero;
        SpinUntil(() => TimeSpan.TryParse(FindIn(BUILDCONTRAL_WND, "RightBottomNode/Node/timeLb")?.Get<UILabel>()!.Text, CultureInfo.InvariantCulture, out promised), "the window did not show the building time");
        Tap(static () => FindIn(BUILDCONTRAL_WND, "RightBottomNode/Node/Buildbtn"), "the build button");
        SpinUntil(static () => Status == MakerType.Work && !PopWindowManager.Instance.isOpen(BUILDCONTRAL_WND), "the construction of the robot did not start");
        Assert.InRange(promised.TotalSeconds - BuildManager.Instance.getMakerById(1)!.getNeedtime(), -30, 30);

        Servers.Clock.Ahead += TimeSpan.FromHours(1);
        Global.httpClietnMgr.ForceHeartBeat();
        SpinUntil(static () => Status == MakerType.Complete, "the robot was not finished");

        // The player cannot take a robot while the bag is full. A click outside closes the window, and the same two robots are offered again later.
        Change(static role =>
        {
            while (role.HasRoomFor([new rw(PlainRobot, 1, 0)])) role.Give(PlainRobot, 1);
        });
        Tap(static () => Bench, "the bench");
        Tap(static () => FindIn(BUILDCOMPLETE_WND, "NormalNode/LeftNode/cellGo/keepSp"), "the choice");
        SpinUntil(() => Servers.Lines.ToArray().Any(static line => line.Contains($"refused with error {Refusal.BagIsFull}")), "the robot was not refused");
        var two = OfferedRobots();
        // Clicks repeatedly, since the window ignores clicks while it waits for a response.
        SpinUntil(() =>
        {
            World.Run(30);
            if (PopWindowManager.Instance.isOpen(BUILDCOMPLETE_WND)) new Hand(World).Click(new System.Numerics.Vector2(640, -360));
            return !PopWindowManager.Instance.isOpen(BUILDCOMPLETE_WND);
        }, "the window did not close after a click next to it");

        Change(static role => role.Pay(PlainRobot, 1));
        var before = CountRobots();
        Tap(static () => Bench, "the bench");
        SpinUntil(static () => FindIn(BUILDCOMPLETE_WND, "NormalNode/RightNode/cellGo/keepSp") is { ActiveInHierarchy: true }, "the robots were not offered again");
        World.Run(30);
        var again = OfferedRobots();
        Tap(static () => FindIn(BUILDCOMPLETE_WND, "NormalNode/RightNode/cellGo/keepSp"), "the choice");
        SpinUntil(static () => FindIn(BUILDCOMPLETE_WND, "NormalNode/BottomNode") is { ActiveInHierarchy: true }, "the result of the choice did not appear");
        Assert.Equal((two, before + 1, MakerType.Idle), (again, CountRobots(), Status));
        Tap(static () => FindIn(BUILDCOMPLETE_WND, "NormalNode/BottomNode/ReturnBtn"), "the way back");

        var hero = HeroListManager.Instance.getAllHeroData()[0];
        PopWindowManager.Instance.open(ITEM_ROBOT_WND, [null, hero, 1]);
        Tap(static () => FindIn(ITEM_ROBOT_WND)?.FindDescendant("ChangeBtn"), "the button to equip the robot");
        SpinUntil(() => hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) > 0 && !PopWindowManager.Instance.isOpen(ITEM_ROBOT_WND), "the hero was not equipped with the robot");
        Assert.Equal([], Errors);
    }
}
