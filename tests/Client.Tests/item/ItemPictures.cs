using System.Numerics;
using Client.Tests.Windows;
using Engine;
using Pictures;

namespace Client.Tests.Items;

public sealed class ItemPictures : ContentFixture
{
    static ItemVo Item(int proto, int count)
    {
        var item = new ItemVo();
        item.initDataByProtoId(proto, count, 1);
        return item;
    }

    void Draw(string name, Action open, int frames = 90, Action? then = null) => PictureTest.Run(() =>
    {
        World.Enter();
        using var screen = PictureTest.Open(World);
        open();
        screen.Run(frames);
        then?.Invoke();
        screen.Run(30, PictureTest.FileOf(name));
    });

    [Fact]
    public void Screenshot_of_every_item_tile() => Draw("item-cells", () =>
    {
        var layer = GameTemplates.Shared.Find("UI/Base/BaseWndBgNode")!.Create(UIManager.Instance.wndLayer);
        int[] protos = [2, 7, 1002, 2003, 3101, 5001, 12001, 14001, 150101, 250101];
        foreach (var (i, proto) in protos.Where(proto => proto < 41 || item_proto.Instance.FindById(proto) is not null).Index())
        {
            var cell = Add<BaseItemCell>("BaseItem/BaseItemCell", -560 + i * 124, 220);
            (cell.is_needShowName, cell.is_needShowCount) = (i % 3 != 1, i % 4 != 3);
            cell.SetData(Item(proto, 12 * i + 1));
            cell.ChooseItem(i == 2);
            cell.setIsGray(i == 5);
        }
        var res = Add<BaseResCell>("BaseItem/BaseResCell", -560, 60);
        res.SetData(new BaseResCellData(2, 1250, false));
        Add<BaseResCell>("BaseItem/BaseResCell", -400, 60).SetData(new BaseResCellData(7, 125, true));
        var described = Add<BaseItemWithDesCell>("BaseItem/BaseItemWithDesCell", -200, 60);
        described.SetBaseItemTemplate(GameTemplates.Shared.Find("UI/BaseItem/BaseItemCell")!);
        described.SetData(new BaseItemWithDesCellData(Item(1003, 2), "From the chapter"));
        foreach (var (i, chip) in robot_ic_proto.Instance._table.Take(3).Index()) Add<BaseCircuitCell>("Item/BaseCircuitCell", -20 + i * 110, 60).SetData(Item(chip.Number, 1));
        foreach (var (i, robot) in robot_proto.Instance._table.Take(3).Index()) Add<BaseRobotCell>("Item/BaseRobotCell", -420 + i * 360, -160).SetData(Item(robot.Number, 1));

        T Add<T>(string name, float x, float y) where T : QorBaseCell, new()
        {
            var node = GameTemplates.Shared.Find("UI/" + name)!.Create(layer);
            node.LocalPosition = new Vector3(x, y, 0);
            return node.Add<T>();
        }
    });

    [Theory(Explicit = true)]
    [InlineData("one", 1)]
    [InlineData("few", 5)]
    [InlineData("most", 60)]
    [InlineData("none", 0)]
    public void Screenshot_of_rewards(string name, int count)
    {
        int[] protos = [2, 1002, 3101, 13101, 5001, 7, 2003, 12001, 14001];
        var rewards = Enumerable.Range(0, count).Select(i => new rw(protos[i % protos.Length], 1 + i * 7, 0)).ToArray();
        Draw("reward-" + name, () => PopWindowManager.Instance.open("BoxSuccessWnd", [new BoxSuccessWndData(1, rewards)]), 60 + 4 * count);
    }

    static int[] ItemIdsOfTypes(params int[] types) => [.. item_proto.Instance._table.Where(row => types.Contains(row.type)).Select(row => row.Number)];

    static void FillBag(int count)
    {
        int[] things = ItemIdsOfTypes(0, 2, 7, 8, 10, 11, 15), chips = ItemIdsOfTypes(6), robots = ItemIdsOfTypes(1);
        var skills = amulet_proto.Instance._table[0].secondaryskill;
        var items = new List<i>();
        for (var n = 0; n < count; n++)
        {
            items.Add(ItemManagerTests.Item(10 * n + 1, things[n % things.Length], 1 + n * 37 % 999, 4001 + n));
            if (n < 300) items.Add(ItemManagerTests.Item(10 * n + 2, chips[n % chips.Length], 1, 6001 + n, 1 + n % 9));
            var robot = ItemManagerTests.Item(10 * n + 3, robots[n % robots.Length], 1, n % 5 == 0 ? n + 1 : 4001 + n, 1 + n % 60);
            robot.extra_effects = [.. Enumerable.Range(1, 1 + n % 5).Select(key => new ik(key, 10 * key + n))];
            if (n < 300) items.Add(robot);
            if (n >= 90) continue;
            var amulet = ItemManagerTests.Item(10 * n + 4, 12001 + n % 6, 1, 9001 + n, 1 + n % 60);
            (amulet.grade, amulet.minor_skillids) = ((byte)(n % 7), [.. skills.Skip(n % 6).Take(3).Select(skill => skill.list[0])]);
            items.Add(amulet);
        }
        ItemManager.Instance.recv_init_onhands_item_s2c(new init_onhands_item_s2c([.. items]));
        MainCharManager.Instance.initBaseData(new o(1,
            [.. new[] { 2, 4, 5, 6, 7, 8, 9, 11, 21, 22 }.Select(res => new kvobject { key = (uint)ResourceTypeDefine.getTabType(res), value = 90 + res * 1234 })]));
    }

    static ItemWnd Wnd => (ItemWnd)PopWindowManager.Instance.getWndByname("ItemWnd")!;

    [Theory(Explicit = true)]
    [InlineData("none", 0, 0)]
    [InlineData("items", 30, 0)]
    [InlineData("most", 2000, 0)]
    [InlineData("resources", 30, 1)]
    [InlineData("chips", 30, 2)]
    [InlineData("robots", 30, 3)]
    [InlineData("amulets", 30, 4)]
    public void Screenshot_of_the_bag(string name, int count, int tab)
    {
        FillBag(count);
        Draw("bag-" + name, () => PopWindowManager.Instance.open("ItemWnd", [(ItemTabType)tab]), 60);
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_robots_selected_for_recycling()
    {
        FillBag(30);
        Draw("bag-recycling", () => PopWindowManager.Instance.open("ItemWnd", [ItemTabType.Robot]), 60, () =>
        {
            var hand = new Hand(World);
            hand.Click(Wnd.Node.Child("ModalNode/BottomNode/RobotNode/Btn1"));
            foreach (var cell in Wnd.Node.GetAll<BaseRobotCell>().Where(cell => cell.Node.ActiveInHierarchy).Skip(1).Take(2)) hand.Click(cell.Node.Child("bg"));
        });
    }

    [Theory(Explicit = true)]
    [InlineData("use", 1002, true)]
    [InlineData("box", 7001, true)]
    [InlineData("short", 5001, false)]
    [InlineData("robot", 14012, false)]
    [InlineData("shard", 250101, false)]
    public void Screenshot_of_an_item_tip(string name, int proto, bool isOwn) => Draw("tip-" + name, () =>
    {
        var layer = GameTemplates.Shared.Find("UI/Base/BaseWndBgNode")!.Create(UIManager.Instance.wndLayer);
        var item = isOwn ? Bag.Add(proto, 12) : Item(proto, 3);
        TipsManager.Instance.DirectOpenItemTip(item, new Vector3(-200, 200, 0), 60, 60, proto == 1002, null, 0);
    });

    [Theory(Explicit = true)]
    [InlineData("heroes", 7003)]
    [InlineData("items", 7001)]
    [InlineData("luggage", 7108)]
    public void Screenshot_of_an_item_box(string name, int proto) => Draw("box-" + name, () => PopWindowManager.Instance.open("ChooseItemBoxWnd", [Bag.Add(proto)]), 60, () =>
    {
        var window = PopWindowManager.Instance.getWndByname("ChooseItemBoxWnd")!;
        if (window.Node.GetAll<HeroListCell>().FirstOrDefault(cell => cell.Node.ActiveInHierarchy) is { } hero) new Hand(World).Click(hero.Node.Child("bg"));
        else new Hand(World).Click(window.Node.GetAll<BaseItemCell>()[^1].Node.Child("item"));
        World.Run(30);
    });

    [Theory(Explicit = true)]
    [InlineData("AmuletInfoWnd", "some", 28, 2, false)]
    [InlineData("AmuletInfoWnd", "cap", 10, 0, false)]
    [InlineData("AmuletInfoWnd", "most", 60, 6, false)]
    [InlineData("AmuletReformWnd", "none", 28, 2, false)]
    [InlineData("AmuletReformWnd", "offer", 28, 4, true)]
    [InlineData("AmuletSkillWnd", "all", 28, 2, false)]
    [InlineData("AmuletRebuildWnd", "some", 28, 2, false)]
    [InlineData("AmuletProtoWnd", "some", 28, 2, false)]
    [InlineData("AmuletChooseWnd", "some", 28, 2, false)]
    public void Screenshot_of_an_amulet_window(string window, string name, int level, int grade, bool isOffered)
    {
        FillBag(window == "AmuletChooseWnd" ? 5 : 0);
        var offered = isOffered ? amulet_proto.Instance._table[0].secondaryskill.Skip(4).Take(3).Select(skill => skill.list[0]).ToArray() : null;
        var amulet = Bag.AddAmulet(level, (byte)grade, offered: offered);
        Draw($"{window}-{name}", () => PopWindowManager.Instance.open(window, window == "AmuletChooseWnd" ? [4L] : [amulet]));
    }

    [Fact(Explicit = true)]
    public void Screenshot_of_an_amulet_skill_tip() => Draw("tip-amulet-skill", () =>
    {
        GameTemplates.Shared.Find("UI/Base/BaseWndBgNode")!.Create(UIManager.Instance.wndLayer);
        TipsManager.Instance.DirectOpenAmuletSkillTips(AmuletManager.SkillsOf(Bag.AddAmulet(10, 1), ItemAttrKey.ITEM_ATTR_MINOR_SKILLIDS)[0], 2, default, 0, true, 0, 0);
    });
}
