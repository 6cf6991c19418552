using static Shared.ItemAttrKey;

namespace Client.Tests.Items;

public class ItemManagerTests : GameFixture
{
    readonly ItemManager items;

    public ItemManagerTests()
    {
        LoadGameTables();
        items = ItemManager.Instance;
    }

    [Fact]
    public void New_item_ID_replaces_the_row_but_not_the_item()
    {
        items.recv_init_onhands_item_s2c(new init_onhands_item_s2c([Item(1, 5001, 7, 4001)]));
        var seeds = items.getItemData(1)!;
        Assert.Equal(("Cabbage Seeds", true), (seeds.getValueString(ITEM_ATTR_NAME), seeds.GetIsSeed()));
        items.recv_update_item_s2c(new update_item_s2c(1, [Attr(7777, 1), Attr(ITEM_ATTR_PROTO, 14001), Attr(ITEM_ATTR_COUNT, 1)]));
        Assert.Equal(("Kettle", 1, 4001, 1), (seeds.getValueString(ITEM_ATTR_NAME), seeds.getValueInt32(ITEM_ATTR_TYPE), seeds.getValueInt32(ITEM_ATTR_SLOT), seeds.getValueInt32(ITEM_ATTR_COUNT)));
    }

    [Fact]
    public void Item_events_are_published_once_and_only_for_existing_items()
    {
        var events = new List<string>();
        foreach (var type in (EventCenterType[])[EventCenterType.ITEM_ADD, EventCenterType.ITEM_UPDATE, EventCenterType.ITEM_DELETE, EventCenterType.CIRCUIT_UPDATE])
            EventCenterManager.Instance.register(type, _ => events.Add($"{type}"));
        items.recv_add_item_s2c(new add_item_s2c(Item(1, 13101, 1, 6001)));
        items.recv_add_item_s2c(new add_item_s2c(Item(1, 13101, 1, 6001)));
        items.recv_update_item_list_s2c(new update_item_list_s2c([new item_attr(1, [Attr(ITEM_ATTR_LEVEL, 2)]), new item_attr(9, [])]));
        items.recv_delete_item_s2c(new delete_item_s2c(9, 0));
        items.recv_batch_delete_item_s2c(new batch_delete_item_s2c([1, 9], 0));
        Assert.Equal(["ITEM_ADD", "CIRCUIT_UPDATE", "ITEM_UPDATE", "ITEM_DELETE", "CIRCUIT_UPDATE"], events);
    }

    [Fact]
    public void Reward_shows_the_referenced_item()
    {
        var piece = Item(5, 12001, 7, 9001);
        piece.grade = 3;
        items.recv_add_item_s2c(new add_item_s2c(piece));
        var shown = new BoxSuccessWndData(1, [new rw(12001, 1, 5), new rw(2, 500, 0), new rw(13101, 1, 99)]).p_rewarddatas;
        Assert.Equal((3, 1, 7), (shown[0].p_itemdata!.getValueInt32(ITEM_ATTR_GRADE), shown[0].p_itemdata!.getValueInt32(ITEM_ATTR_COUNT), items.getItemData(5)!.getValueInt32(ITEM_ATTR_COUNT)));
        Assert.Equal(("Gold", 500, 999), (shown[1].p_itemdata!.getValueString(ITEM_ATTR_NAME), shown[1].p_itemdata!.getValueInt32(ITEM_ATTR_COUNT),
            shown[1].p_itemdata!.getValueInt32(ITEM_ATTR_TYPE)));
        Assert.True(shown[2].GetIsCircuitData());
    }

    [Theory]
    [InlineData(OrderType.ATTR_LEVEL, true, "3 1 2 4")]
    [InlineData(OrderType.ATTR_START, true, "4 3 1 2")]
    [InlineData(OrderType.ATTR_GETTIME, true, "1 2 3 4")]
    [InlineData(OrderType.ATTR_GETTIME, false, "4 3 2 1")]
    [InlineData(OrderType.ATTR_PROTOID, false, "2 1 3 4")]
    public void Items_are_sorted_by_the_selected_attribute(OrderType type, bool flag, string expected)
    {
        int[] levels = [5, 5, 9, 1], protos = [14001, 14001, 14002, 14012];
        items.recv_init_onhands_item_s2c(new init_onhands_item_s2c([.. levels.Select((level, i) => Item(i + 1, protos[i], 1, 4001 + i, level))]));
        if (type == OrderType.ATTR_PROTOID) items.recv_update_item_s2c(new update_item_s2c(1, [Attr(ITEM_ATTR_LEVEL, 6)]));
        var list = items.getItemListByType(1);
        items.sortItem(list, type, flag);
        Assert.Equal(expected, string.Join(' ', list.Select(item => item.getValueInt64(ITEM_ATTR_ID))));
    }

    [Fact]
    public void Wearer_of_an_equipped_item_is_found()
    {
        HeroListManager.Instance.recv_hero_init_s2c(new hero_init_s2c([new ho(1, [Attr(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1, 0), Attr(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2, 7)], [])]));
        Assert.Null(items.FindHerosinByEquip(new ItemVo(), out var index));
        items.recv_add_item_s2c(new add_item_s2c(Item(1, 14001, 1, 7)));
        Assert.Equal(1, items.FindHerosinByEquip(items.getItemData(1), out index)?.getValueInt64(AttrKeyDefine.ATTR_ID));
        Assert.Equal(2, index);
    }

    [Theory]
    [InlineData(101, 125, "Attack +12.5%")]
    [InlineData(2, -30, "Defence -30")]
    public void Effects_are_formatted_with_their_attribute(int type, long value, string text) => Assert.Equal(text, ItemUtil.getAttrEffectStr(type, value));

    [Theory]
    [InlineData(0, "0 1 1 1 2 2 2")]
    [InlineData(1, "0 0 1 1 1 2 2")]
    [InlineData(7, "0 0 0 1 1 1 2")]
    public void Amulet_skills_unlock_by_grade(int index, string levels) =>
        Assert.Equal(levels, string.Join(' ', Enumerable.Range(0, 7).Select(grade => ItemUtil.getAmuletSkillLevel(index, grade))));

    [Fact]
    public void Resource_is_listed_as_a_single_item()
    {
        var shown = new List<ItemVo>();
        ResourceTypeDefine.AddRes(7, 25_000, shown);
        ResourceTypeDefine.AddRes(9, 0, shown);
        Assert.Equal([25_000], shown.Select(static thing => thing.getValueInt32(ITEM_ATTR_COUNT)));
        MainCharManager.Instance.initBaseData(new o(1, [Attr(AttrKeyDefine.ATTR_SELF_GOLD, 9)]));
        Assert.Equal((9, 0, 0), (ItemUtil.getItemNum(2), ItemUtil.getItemNum(15), ItemUtil.getItemNum(5001)));
    }

    internal static i Item(long id, int proto, int count, int slot, int level = 1) => new()
    {
        itemid = id, protoid = proto, count = count, slot = slot, level = level, lefttime_s = [], rand_no = "", extra_effects = [], ic_list = [], ic_ports = [],
        minor_skillids = [], tbd_minor_skillids = [],
    };

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
