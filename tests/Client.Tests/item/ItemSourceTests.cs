namespace Client.Tests.Items;

public sealed class ItemSourceTests : GameFixture
{
    public ItemSourceTests() => LoadGameTables();

    static ItemVo ItemOf(int proto)
    {
        var item = new ItemVo();
        item.initProtoData(proto, false);
        item.init(ItemAttrKey.ITEM_ATTR_PROTO, proto, false);
        return item;
    }

    [Theory]
    [InlineData(9001, "The tavern", false)]
    [InlineData(9001, "Explore", true)]
    [InlineData(9001, "Tasks", true)]
    [InlineData(1003, "Achievements", true)]
    [InlineData(600003, "The tavern", true)]
    [InlineData(13101, "Tasks", false)]
    [InlineData(6202, "Wishing Pool", true)]
    [InlineData(6103, "Plum Tree", true)]
    public void Item_sources_name_where_to_get_the_item(int proto, string source, bool isNamed)
    {
        var ways = ItemSources.Of(ItemOf(proto));
        Assert.All(ways, static destination => Assert.True(TaskManager.Instance.IsCanJump(destination)));
        var names = ways.Select(static destination => quest_goto_proto.Instance.FindById(destination)!).Select(static row => TaskManager.Instance.getJumpDes(row.type, row.parame));
        Assert.Equal(isNamed, names.Contains(source));
    }

    [Fact]
    public void Sources_include_errands_and_groups_in_the_town_only_if_they_bring_the_item()
    {
        const int finestGroup = 125_134, grade = 9;
        string[] always = ["Undertown", "The Long Way Round"];
        Assert.Equal(always, Names());
        SallyManager.Instance.recv_sally_init_s2c(new([new(1, ErrandRows.IdOf(grade, 1), [], [], [], (byte)SallyDefine.SallyStatus.Idle, 100, 0, 0, [])]));
        ZombieTideManager.Instance.recv_zombie_tide_init_s2c(new(1, new(), 1, [new(1, 70070, finestGroup, 1, 1000)], 0, 0));
        Assert.Equal([.. always, "Errands", "Night Watch"], Names());

        static IEnumerable<string> Names() => ItemSources.Of(ItemOf(Things.StarLampBead)).Select(TaskManager.Instance.DestinationName);
    }

    [Fact]
    public void Item_source_leads_to_the_shop_that_sells_it()
    {
        var sold = mirror_mall_proto.Instance._table[0].goodId;
        Assert.Contains((int)TASK_JUMPTYPE.PVP, ItemSources.Of(ItemOf(sold)));
    }

    [Fact]
    public void Sources_of_gold_state_their_amounts_but_shops_do_not()
    {
        var ways = ItemSources.Of(ItemOf(ResourceTypeDefine.GOLD));
        Assert.NotEmpty(ways);
        Assert.All(ways, static way => Assert.True(ItemSources.AmountsFrom(way, ResourceTypeDefine.GOLD) is (> 0 and var min, var max) && min <= max));
        Assert.Null(ItemSources.AmountsFrom((int)TASK_JUMPTYPE.GROUPCHANGE, group_challenge_mall_proto.Instance._table[0].mallid));
    }

    [Fact]
    public void Every_amulet_can_be_obtained()
    {
        HashSet<int> sold = [.. mirror_mall_proto.Instance._table.Select(static row => row.goodId), .. group_challenge_mall_proto.Instance._table.Select(static row => row.mallid),
            .. expedition_mall_proto.Instance._table.Select(static row => row.mallid), .. guild_mall_proto.Instance._table.Select(static row => row.mallid),
            .. bar_score_mall_proto.Instance._table.Select(static row => row.mallid)];
        // No shop sells the first amulet, which players get in the story of the town.
        Assert.Equal(["12001"], amulet_proto.Instance._table.Select(static row => row.id).Where(id => !sold.Contains(int.Parse(id))));
    }

    [Fact]
    public void Choice_boxes_contain_existing_items() =>
        Assert.All(item_proto.Instance._table.Where(static item => item.type == (int)ItemDefine.ItemType.CHOOSEBOX && item.detailtype == 0).SelectMany(static box => box.use_param),
            static thing => Assert.True(item_proto.Instance.FindById(thing.list[0]) is not null || res_type_proto.Instance.FindById(thing.list[0]) is not null, $"{thing.list[0]}"));
}
