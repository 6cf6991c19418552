using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Client.Tests.Arena.Rivals;

namespace Client.Tests.Arena;

public sealed class ArenaTests : WindowFixture
{
    const int Level = 30, Saturday = 2 * 86_400;

    static MirrorManager Manager => MirrorManager.Instance;
    static MirrorWnd Window => (MirrorWnd)Windows.getWndByname(WndNameDefine.MIRROR_WND)!;

    static IEnumerable<MirrorRoleCell> Cells => Window.Node.GetAll<MirrorRoleCell>().Where(static cell => cell.Node.ActiveInHierarchy);
    static string Names => string.Join(' ', Cells.Select(static cell => cell.Node.Child("bgtex/nameLb").Get<UILabel>()!.Text));

    public ArenaTests() =>
        MainCharManager.Instance.initBaseData(new o(7, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, Level), kvobject.Of(AttrKeyDefine.ATTR_SELF_GOLD, 15)]));

    static void Stand(int grade = 3, int left = 7, int exchanged = 0) =>
        Manager.recv_mirror_init_s2c(new mirror_init_s2c((byte)left, (byte)exchanged, [], (byte)grade, []));

    void Receive(mirror_rival_list_s2c list)
    {
        Manager.recv_mirror_rival_list_s2c(list);
        Settle();
    }

    [Theory]
    [InlineData(3, 0, 5)]
    [InlineData(7, 0, 3)]
    [InlineData(12, 0, 0)]
    [InlineData(7, 1, 0)]
    public void Arena_attempts_are_added_each_night_up_to_a_limit_except_after_a_Sunday(int left, int days, int added)
    {
        ServerDataTimeManager.Instance.recv_server_day_init_s2c(new server_day_init_s2c(Saturday + days * 86_400, 0, 0, 0));
        Stand(left: left);
        Assert.Equal(added, Manager.GetAddTimesLeftTime());
    }

    [Fact]
    public void Promotion_shows_the_victory_then_the_chest_then_the_new_rivals()
    {
        using var outbox = new Outbox();
        Stand(grade: 2);
        Receive(List(MirrorListOpenType.OTHER, rivals: [Of(1, name: "Old"), Of(2, name: "Older")]));
        Manager.send_mirror_fight_c2s(2);
        Stand(grade: 3);
        Windows.hide(WndNameDefine.MIRROR_WND, false);
        Settle();
        Manager.BackFormBattle(isWon: true);
        Manager.recv_mirror_rival_list_s2c(List(MirrorListOpenType.GRADE_UP, rivals: [Of(1, name: "New"), Of(2, name: "Newer")]));
        World.Run(4);
        Assert.Equal(("Old Older", true), (Names, Cells.Last().IsBeaten));
        Hand.Click(Cells.First().Node.Child("bgtex"));
        Assert.False(Windows.isOpen(WndNameDefine.MIRROR_FIGHT_WND));
        World.Run(60);
        Assert.Equal("New Newer", Names);

        // The victory was already celebrated on an earlier visit, so this visit must not celebrate it again.
        Receive(List(MirrorListOpenType.OTHER, rivals: [Of(2, isBeaten: true)]));
        Assert.False(Manager.GetLastMirrorWin(new MirrorRivalListData(List(MirrorListOpenType.GRADE_UP), false)));
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Rivals_who_arrive_under_another_window_are_shown_afterwards()
    {
        Stand();
        Manager.recv_mirror_rival_list_s2c(List(MirrorListOpenType.FIRST_OPEN, rivals: [.. Enumerable.Range(1, 9).Select(static position => Of((byte)position))]));
        World.Run(10);
        Windows.open(WndNameDefine.MALL_WND);
        Settle();
        Windows.hide(WndNameDefine.MALL_WND, false);
        Settle();
        Assert.Equal(9, Cells.Count(static cell => cell.Node.Child("bgtex").ActiveInHierarchy));
    }

    [Fact]
    public void New_rivals_are_requested_once_and_not_while_another_window_is_open()
    {
        using var outbox = new Outbox();
        Stand();
        Receive(List(MirrorListOpenType.OTHER, left: 3, rivals: [Of(1)]));
        Windows.open(WndNameDefine.MIRROR_GRADE_WND);
        World.Run(150);
        Assert.Equal("", outbox.Read());
        Windows.hide(WndNameDefine.MIRROR_GRADE_WND, false);
        World.Run(150);
        Assert.Equal("mirror_rival_list", outbox.Read());
    }

    [Theory]
    [InlineData(0, "10", true)]
    [InlineData(1, "20", false)]
    [InlineData(5, "", false)]
    public void Exchanging_a_rival_shows_its_price(int exchanged, string price, bool isEnough)
    {
        using var outbox = new Outbox();
        Stand(exchanged: exchanged);
        Receive(List(MirrorListOpenType.OTHER, rivals: [Of(1, name: "Old")]));
        Hand.Click(Cells.First().Node.Child("bgtex"));
        Settle();
        var page = Windows.getWndByname(WndNameDefine.MIRROR_FIGHT_WND)!.Node;
        var cost = page.Child("node/defendnode/changeBtn/cost");
        Assert.Equal(price, cost.Active ? cost.Child("costLb").Get<UILabel>()!.Text : "");
        if (cost.Active) Assert.Equal(isEnough, cost.Child("costLb").Get<UILabel>()!.Color == ColorDefine.NORMALWHITE);

        // Replaces a rival. Both the list and the open page must then show the new one.
        Hand.Click(page.Child("node/defendnode/changeBtn"));
        Assert.Equal("mirror_refresh_rival 1", outbox.Read());
        Manager.recv_mirror_rival_refresh_s2c(new mirror_rival_refresh_s2c(Of(1, name: "New", heroes: 2)));
        Settle();
        Assert.Equal(("New", "New", 2), (page.Child("node/rolenode/rolenameLb").Get<UILabel>()!.Text, Names, page.GetAll<BaseHeroCell>().Count));
    }

    [Fact]
    public void Rival_is_compared_with_the_four_strongest_different_heroes()
    {
        Heroes.Heroes.SetOwned(Hero(6, 50101), Hero(5, 50101), Hero(4, 50201), Hero(3, 40101), Hero(2, 30101), Hero(1, 20101));
        Windows.open(WndNameDefine.MIRROR_FIGHT_WND, [new MirrorRivalVo(Of(1), false)]);
        Settle();
        var panel = Windows.getWndByname(WndNameDefine.MIRROR_FIGHT_WND)!.Node.Child("node/rolenode/fightnode");
        Assert.Equal(LanguageManager.Instance.getLanStr("MIRROR_OWN_STRENGTH_STR", [506 + 504 + 503 + 502]), panel.Child("ownLb").Get<UILabel>()!.Text);
        Assert.Equal("Rowan, Sir Aldous, Juniper, Linnet", panel.Child("ownNamesLb").Get<UILabel>()!.Text);

        static ho Hero(int id, int proto) => Heroes.Heroes.Of(id, proto);
    }

    [Fact]
    public void Arena_goods_are_locked_until_the_required_grade()
    {
        Stand(grade: 2);
        var goods = MallManager.Instance.getAllMallData(MallType.HONOR);
        Assert.Equal(mirror_mall_proto.Instance._table.Select(static row => row.need_grade > 2), goods.Select(static good => good.p_isLock));
        Assert.Contains(LanguageManager.Instance.getLanStr("MIRROR_GRADE_3", []), goods.Find(static good => good.p_id == 6)!.p_LockStr);
    }
}
