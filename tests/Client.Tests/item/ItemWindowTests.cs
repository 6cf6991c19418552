using System.Numerics;
using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.ItemAttrKey;

namespace Client.Tests.Items;

public sealed class ItemWindowTests : WindowFixture
{
    [Opens("ChooseItemBoxWnd")]
    static object?[] ItemBoxArguments() => [Bag.Add(7003)];

    [Opens("AmuletInfoWnd")]
    static object?[] AmuletArguments() => [Bag.AddAmulet()];

    [Opens("AmuletReformWnd")]
    static object?[] AmuletReformArguments() => [Bag.AddAmulet()];

    [Opens("AmuletSkillWnd")]
    static object?[] AmuletSkillArguments() => [Bag.AddAmulet()];

    [Opens("AmuletRebuildWnd")]
    static object?[] AmuletRebuildArguments() => [Bag.AddAmulet()];

    [Opens("AmuletProtoWnd")]
    static object?[] AmuletTypeArguments() => [Bag.AddAmulet()];

    [Opens("AmuletChooseWnd")]
    static object?[] AmuletChoiceArguments() => [0L];

    T Open<T>(string name, params object?[] list) where T : BaseWnd
    {
        Assert.True(Windows.open(name, list));
        Settle();
        Assert.Equal([], Errors);
        return Assert.IsType<T>(Windows.getWndByname(name));
    }

    static string Text(BaseWnd window, string path) => window.Node.Child(path).Get<UILabel>()!.Text;

    static T[] Cells<T>(BaseWnd window) where T : QorBaseCell =>
        [.. window.Node.GetAll<T>().Where(cell => cell.Node.ActiveInHierarchy).OrderBy(cell => cell.index)];

    [Fact]
    public void Item_must_be_selected_before_it_can_be_taken_from_a_box()
    {
        var box = Open<ChooseItemBoxWnd>("ChooseItemBoxWnd", Bag.Add(7001));
        Hand.Click(box.Node.Child("ItemNode/useBtn"));
        Assert.True(Windows.isOpen("ChooseItemBoxWnd"));
        foreach (var (index, name) in new[] { (0, "Fine Whetstone"), (1, "Steel Rivet") })
        {
            Hand.Click(Cells<BaseItemCell>(box)[index].Node.Child("item"));
            World.Run(2);
            Assert.Equal(name, TipsManager.Instance.GetItemTips()!.Node.Child("bg/NameLb").Get<UILabel>()!.Text);
        }
        Hand.Click(box.Node.Child("ItemNode/useBtn"));
        Assert.Equal((false, false), (Windows.isOpen("ChooseItemBoxWnd"), TipsManager.Instance.GetIsHadTip()));
    }

    [Theory]
    [InlineData("5", 5)]
    [InlineData("0", 12)]
    [InlineData("13", 12)]
    [InlineData("many", 1)]
    public void Item_tip_uses_the_typed_amount(string typed, int expected)
    {
        var used = 0;
        TipsManager.Instance.DirectOpenItemTip(Bag.Add(7051, 12), default, 60, 60, false, (_, count) => used = count, 0);
        Settle();
        var tip = TipsManager.Instance.GetItemTips()!.Node;
        var field = tip.Child("bg/UseNode/bg");
        World.Ui.Touch.Select(field);
        field.Get<UIInput>()!.Value = typed;
        World.Ui.Touch.Select(null);
        Hand.Click(tip.Child("bg/useBtn"));
        Assert.Equal(expected, used);
        Assert.False(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Item_without_batch_use_is_used_once()
    {
        var (used, pack) = (0, Bag.Add(7051, 12));
        pack.update(ITEM_ATTR_CANBATCHUSE, 0);
        TipsManager.Instance.DirectOpenItemTip(pack, default, 60, 60, false, (_, count) => used = count, 0);
        Settle();
        Hand.Click(TipsManager.Instance.GetItemTips()!.Node.Child("bg/useBtn"));
        Assert.Equal(1, used);
    }

    [Theory]
    [InlineData(ZombieDefine.ZombieStage.NULL, true)]
    [InlineData(ZombieDefine.ZombieStage.REGIST, false)]
    public void Repair_items_are_not_used_during_a_siege(ZombieDefine.ZombieStage stage, bool isUsed)
    {
        ZombieManager.Instance.recv_zombie_update_stage_s2c(new((byte)stage));
        using var outbox = new Outbox();
        TipsManager.Instance.DirectOpenItemTip(Bag.Add(1011, 12), default, 60, 60, false, null, 0);
        Settle();
        Hand.Click(TipsManager.Instance.GetItemTips()!.Node.Child("bg/useBtn"));
        Settle();
        Assert.Equal((isUsed, !isUsed), (outbox.Sent.Count == 1, Windows.isOpen(WndNameDefine.COMMON_DIALOG)));
    }

    [Fact]
    public void Click_on_the_close_area_closes_the_tip_and_the_window()
    {
        var bag = Open<ItemWnd>("ItemWnd");
        foreach (var (at, isOpen) in new[] { (new Vector2(0, -350), true), (bag.Node.FindDescendant("closebgsp")!.Position.AsVector2(), false) })
        {
            TipsManager.Instance.DirectOpenItemTip(Bag.Add(7051, 12), default, 60, 60, false, null, 0);
            Settle();
            Hand.Click(at);
            Settle();
            Assert.Equal((false, isOpen), (TipsManager.Instance.GetIsHadTip(), Windows.isOpen("ItemWnd")));
        }
    }

    [Fact]
    public void Reused_item_cell_shows_only_the_new_item()
    {
        var cell = GameTemplates.Shared.Create("UI/BaseItem/BaseItemCell", UIManager.Instance.wndLayer).Add<BaseItemCell>();
        cell.is_needShowName = true;
        foreach (var (proto, name, isHero) in new[] { (150101, "Rowan", true), (5001, "Cabbage Seeds", false), (2, "Gold", false) })
        {
            cell.SetData(ItemRow.Item(proto, 3));
            Assert.Equal((name, isHero, !isHero), (cell.Node.Child("nameLb").Get<UILabel>()!.Text, cell.Node.Child("Hero").Active, cell.Node.Child("item").Active));
        }
        Hand.Click(cell.Node.Child("item"));
        Settle();
        Assert.True(TipsManager.Instance.GetIsHadTip());
        cell.Node.Destroy();
        World.Step();
        Assert.False(TipsManager.Instance.GetIsHadTip());
    }

    [Fact]
    public void Usable_items_are_marked_after_the_bag_was_covered()
    {
        var box = Bag.Add(7001);
        var bag = Open<ItemWnd>("ItemWnd");
        Open<ChooseItemBoxWnd>("ChooseItemBoxWnd", box);
        Bag.Add(5001, 7);
        Settle();
        Windows.hide("ChooseItemBoxWnd", false);
        Settle();
        Assert.Equal([("Cabbage Seeds", false), ("Material Box", true)], Cells<BaseItemCell>(bag)
            .Select(static cell => (((ItemVo)cell.GetData()!).getValueString(ITEM_ATTR_NAME)!, cell.Node.Child("item/UseSp").Active)).Order());
    }

    [Fact]
    public void Bag_shows_fewer_tabs_during_an_exploration()
    {
        Bag.AddAmulet(3);
        var bag = Open<ItemWnd>("ItemWnd", ItemTabType.HuShenfu, true);
        Assert.Equal((2, ItemTabType.HuShenfu), (bag.GetTabIndexType(ItemTabType.HuShenfu), bag.GetTabType(2)));
        Assert.Single(Cells<BaseAmuletCell>(bag));
        // When the bag is opened from the city, all tabs are visible again.
        Open<ItemWnd>("ItemWnd");
        Assert.Equal((4, ItemTabType.Circuit), (bag.GetTabIndexType(ItemTabType.HuShenfu), bag.GetTabType(2)));
        Assert.Equal($"0/{MainCharManager.Instance.maxItemBagNum()}", Text(bag, "RightTopNode/RightNode/bagnode/numLb"));
        Bag.Add(5001, 7);
        Settle();
        Assert.Equal(7, ((ItemVo)Assert.Single(Cells<BaseItemCell>(bag)).GetData()!).getValueInt32(ITEM_ATTR_COUNT));
    }

    [Fact]
    public void Equipped_robots_cannot_be_recycled()
    {
        Bag.Add(14001, slot: ItemDefine.EQUIP_SLOT_ENDEX);
        Bag.Add(14001, slot: ItemDefine.PACKAGE_SLOT_INDEX);
        var bag = Open<ItemWnd>("ItemWnd", ItemTabType.Robot);
        Hand.Click(bag.Node.Child("ModalNode/BottomNode/RobotNode/Btn1"));
        var cells = Cells<BaseRobotCell>(bag);
        Hand.Click(cells[1].Node.Child("bg"));
        Assert.Equal("1", Text(bag, "ModalNode/BottomNode/RobotNode/SelectNode/NumLb"));
        Hand.Click(cells[0].Node.Child("bg"));
        Settle();
        Assert.Equal("1", Text(bag, "ModalNode/BottomNode/RobotNode/SelectNode/NumLb"));
        Assert.NotNull(DialogManager.Instance.CommonDialog);
    }

    [Fact]
    public void Amulet_values_grow_with_the_level_and_each_reset_costs_more()
    {
        Assert.Equal(62, AmuletRules.ValueOf(new amulet_protoItem { normalhit = 50, addhit = 1234 }, 4, 10));
        var amulet = Bag.AddAmulet(10);
        AmuletManager.Instance.recv_amulet_update_reset_times_s2c(new amulet_update_reset_times_s2c(amulet.getValueInt64(ITEM_ATTR_ID), 2));
        var window = Open<AmuletRebuildWnd>("AmuletRebuildWnd", amulet);
        Assert.Equal($"{amulet_reset_proto.Instance.Find("3")!.speed}", Text(window, "ReBuildBtn/Resource/Label"));
        Assert.Equal($"{amulet_level_proto.Instance._table.Take(9).Sum(row => row.needresource)}", Text(window, "Rewards/cell0/Label"));
        Assert.False(window.Node.Child("Rewards/cell1").Active);
    }

    [Fact]
    public void Amulet_window_follows_its_amulet()
    {
        MainCharManager.Instance.initBaseData(new o(1, [Attr(AttrKeyDefine.ATTR_SELF_BATTERY, 500), Attr(AttrKeyDefine.ATTR_SELF_ENERGY_CORE, 3)]));
        var amulet = Bag.AddAmulet(9);
        var window = Open<AmuletInfoWnd>("AmuletInfoWnd", amulet);
        const string cost = "RightNode/UpNeedNode/Resource/Label", skill = "RightNode/SkillNode/0/cell/bg/LockNode";
        Assert.Equal("28/28", Text(window, cost));
        Change((ITEM_ATTR_LEVEL, 10));
        // Level 10 is the last one of its grade. The next grade costs energy cores.
        Assert.Equal(("3/5", "10"), (Text(window, cost), Text(window, "RightNode/LevelNode/LevelLb")));
        Assert.True(window.Node.Child(skill).Active);
        Change((ITEM_ATTR_GRADE, (byte)1));
        Assert.False(window.Node.Child(skill).Active);
        Assert.Equal([], Errors);

        void Change((int Key, object Value) change)
        {
            ItemManager.Instance.recv_update_item_s2c(new update_item_s2c(amulet.getValueInt64(ITEM_ATTR_ID), [Attr(change.Key, change.Value)]));
            Settle();
        }
    }

    [Fact]
    public void Quick_clicks_raise_an_amulets_level_but_not_its_grade()
    {
        using var outbox = new Outbox();
        MainCharManager.Instance.initBaseData(new o(1, [Attr(AttrKeyDefine.ATTR_SELF_BATTERY, 500), Attr(AttrKeyDefine.ATTR_SELF_ENERGY_CORE, 9)]));
        var amulet = Bag.AddAmulet(9);
        var button = Open<AmuletInfoWnd>("AmuletInfoWnd", amulet).Node.Child("RightNode/UpNeedNode/ClickBtn");
        outbox.Read();
        Hand.Click(button);
        ItemManager.Instance.recv_update_item_s2c(new update_item_s2c(amulet.getValueInt64(ITEM_ATTR_ID), [Attr(ITEM_ATTR_LEVEL, 10)]));
        Hand.Click(button);
        Assert.Equal($"amulet_levelup {amulet.getValueInt32(ITEM_ATTR_SLOT)}", outbox.Read());
        RunSeconds(1);
        Hand.Click(button);
        Assert.Equal($"amulet_upgrade {amulet.getValueInt32(ITEM_ATTR_SLOT)}", outbox.Read());
    }

    [Fact]
    public void Selected_amulet_can_be_deselected()
    {
        var events = new List<object?>();
        EventCenterManager.Instance.register(EventCenterType.AMULETE_CHOOSE_CHANGE, list => events.Add(list[0]));
        var id = Bag.AddAmulet().getValueInt64(ITEM_ATTR_ID);
        var window = Open<AmuletChooseWnd>("AmuletChooseWnd", id);
        Hand.Click(Assert.Single(Cells<AmuletChooseCell>(window)).Node.Child("chooseBtn"));
        Settle();
        Assert.True(Windows.isOpen("AmuletChooseWnd"));
        Hand.Click(Assert.Single(Cells<AmuletChooseCell>(window)).Node.Child("chooseBtn"));
        Settle();
        Assert.False(Windows.isOpen("AmuletChooseWnd"));
        Assert.Equal([0L, id], events);
    }

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
