using Client.Tests.Items;
using Client.Tests.Social;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Lists;

/// <summary>Tests sorting by several criteria when the first criterion leaves a tie.</summary>
public sealed class StableSortTests : GameFixture
{
    const int LateTime = 20, EarlyTime = 10;

    public StableSortTests() => LoadGameTables();

    [Theory]
    [InlineData("heroes by level: stars", "2 1")]
    [InlineData("heroes by stars: level", "2 1")]
    [InlineData("heroes by power: level", "2 1")]
    [InlineData("items by level: stars", "2 1")]
    [InlineData("chips by colour: highest type ID", "2 1")]
    [InlineData("read conversations: latest message", "2 1")]
    [InlineData("wounded heroes: lowest health", "2 1")]
    [InlineData("finished hero requests: oldest", "2 1")]
    [InlineData("owned portraits: lowest ID", "1 2")]
    [InlineData("unfinished market goals: lowest ID", "1 2")]
    public void Equal_entries_are_sorted_by_a_second_criterion(string list, string expected) => Assert.Equal(expected, string.Join(' ', list.Split(':')[0] switch
    {
        "heroes by level" => SortHeroes(SortType.ATTR_LEVEL, (30101, 10, 900), (50101, 10, 100)),
        "heroes by stars" => SortHeroes(SortType.ATTR_START, (50101, 10, 900), (50101, 20, 100)),
        "heroes by power" => SortHeroes(SortType.ATTR_FIGHT, (50101, 10, 500), (30101, 20, 500)),
        "items by level" => SortItems(OrderType.ATTR_LEVEL, (14001, 5), (14003, 5)),
        "chips by colour" => SortItems(null, (13101, 1), (13102, 1)),
        "read conversations" => SortConversations(),
        "wounded heroes" => SortPatients(),
        "finished hero requests" => SortHeroRequests(),
        "owned portraits" => SortPortraits(),
        _ => SortMarketGoals(),
    }));

    static IEnumerable<long> SortHeroes(SortType type, params (int Proto, short Level, long Force)[] heroes)
    {
        HeroListManager.Instance.recv_hero_init_s2c(new([.. heroes.Select(static (hero, i) =>
            new ho(i + 1, [kvobject.Of(ATTR_PROTOID, hero.Proto), kvobject.Of(ATTR_LEVEL, hero.Level), kvobject.Of(ATTR_FIGHTFORCE, hero.Force)], []))]));
        var list = HeroListManager.Instance.getAllHeroData();
        HeroListManager.Instance.SortList(list, type, true);
        return list.Select(static hero => hero.getValueInt64(ATTR_ID));
    }

    static IEnumerable<long> SortItems(OrderType? type, params (int Proto, int Level)[] things)
    {
        ItemManager.Instance.recv_init_onhands_item_s2c(new([.. things.Select(static (thing, i) => ItemManagerTests.Item(i + 1, thing.Proto, 1, 4001 + i, thing.Level))]));
        var list = ItemManager.Instance.getItemListByType(type is null ? (int)ItemDefine.ItemType.ITEM_CLASS_IC : 1);
        if (type is { } order) ItemManager.Instance.sortItem(list, order, true);
        return list.Select(static thing => thing.getValueInt64(ItemAttrKey.ITEM_ATTR_ID));
    }

    static IEnumerable<long> SortConversations()
    {
        List<chat_private_role> list = [new(1, Captains.Role(1), EarlyTime, 1), new(2, Captains.Role(2), LateTime, 1)];
        list.Sort(ChatVo.CompareChatPrivateRole);
        return list.Select(static talk => talk.to_roleid);
    }

    static IEnumerable<long> SortPatients()
    {
        HeroListManager.Instance.recv_hero_init_s2c(new([.. ((long[])[50, 10]).Select(static (health, i) =>
            new ho(i + 1, [kvobject.Of(ATTR_PROTOID, 50101), kvobject.Of(ATTR_HP, health), kvobject.Of(ATTR_HPMAX, 100L)], []))]));
        return TreatManager.Instance.Patients.Select(static hero => hero.getValueInt64(ATTR_ID));
    }

    static IEnumerable<long> SortHeroRequests()
    {
        List<HeroTaskVo> list = [new(new hero_time_q(1, 1, 1, 0, LateTime, 99)), new(new hero_time_q(2, 1, 1, 0, EarlyTime, 99))];
        TaskManager.Instance.SortheroTask(list);
        return list.Select(static wish => wish.p_heroid);
    }

    static IEnumerable<long> SortPortraits()
    {
        var ids = head_portrait_proto.Instance._table.Where(static row => row.isspecial != 1).Select(static row => row.Number).Order().Take(2).ToList();
        var data = new FrameData();
        data.initIconData([.. ids.Select(static id => new icon_data { icon = id })]);
        return data.getIconList().Take(2).Select(icon => ids.IndexOf(icon.p_id) + 1L);
    }

    static IEnumerable<long> SortMarketGoals()
    {
        FlexibleManager.Instance.recv_flexible_ins_act_start_s2c(new(1, 7200, 101, [new(2, 0, 2), new(1, 0, 2)]));
        return FlexibleManager.Instance.getTargetList().Select(static goal => (long)goal.protoid);
    }
}
