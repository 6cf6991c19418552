/*
 * Feeds server messages straight into the hero managers and checks the resulting records, events,
 * order and texts, without opening a window. The constructor loads the game tables and records
 * three kinds of hero event by name, and the first test compares that record with its messages.
 * Hero and Attr build the message contents that the other tests share.
 */
using static Shared.AttrKeyDefine;

namespace Client.Tests.Heroes;

public class HeroListTests : GameFixture
{
    readonly List<string> events = [];

    public HeroListTests()
    {
        LoadGameTables();
        foreach (var type in (EventCenterType[])[EventCenterType.HERO_STATECHANEG, EventCenterType.HERO_NUMCHANGE, EventCenterType.HERO_DELETE])
            EventCenterManager.Instance.register(type, _ => events.Add($"{type}"));
    }

    [Fact]
    public void Hero_records_follow_the_server_and_keep_the_latest_changes()
    {
        var heroes = HeroListManager.Instance;
        heroes.recv_hero_init_s2c(new hero_init_s2c([Hero(1, 50101, 10), Hero(2, 30101, 5)]));
        Assert.Empty(events);

        // This list replaces the first one: hero 2 is missing from it and disappears, while hero 3
        // is new. Hero 1 rises from attack 100 to 120 and from fight force 500 to 800, which gives
        // the differences 20 and 300. The level also rises but is not among the reported changes.
        heroes.recv_hero_init_s2c(new hero_init_s2c([new ho(1, [Attr(ATTR_ATTACK, 120), Attr(ATTR_LEVEL, (short)11), Attr(ATTR_FIGHTFORCE, 800L)], []), Hero(3, 40101, 1)]));
        Assert.Equal([new ChangedAttrs(ATTR_FIGHTFORCE, 300), new ChangedAttrs(ATTR_ATTACK, 20)], heroes.getLastChangedAttr(1)!);
        Assert.Equal([1L, 3L], heroes.getAllHeroData().Select(hero => hero.getValueInt64(ATTR_ID)));

        heroes.recv_hero_add_s2c(new hero_add_s2c([Hero(4, 50101, 1)]));
        Assert.Equal("HERO_50101_NAME", heroes.getHeroDataById(4)!.getValueString(ATTR_NAME));
        // Id 9 belongs to no hero and must do no harm. The four events below cover the second
        // list, the addition and this deletion together.
        heroes.recv_hero_delete_s2c(new hero_delete_s2c([1, 9]));
        Assert.Equal(["HERO_STATECHANEG", "HERO_NUMCHANGE", "HERO_NUMCHANGE", "HERO_DELETE"], events);
        Assert.Null(heroes.getLastChangedAttr(1));

        // Hero 77 is not owned, so its update must raise no event and the count stays at four.
        heroes.recv_hero_update_statu_s2c(new hero_update_statu_s2c(77, [Attr(ATTR_ATTACK, 1)], []));
        Assert.Equal(4, events.Count);
    }

    /// <summary>
    /// Heroes 1 and 2 tie on ATTR_START: 2 stands before 1 in both directions, so turning the order
    /// round must not turn round the ties.
    /// </summary>
    [Theory]
    [InlineData(SortType.ATTR_LEVEL, true, "2 4 1 3")]
    [InlineData(SortType.ATTR_LEVEL, false, "3 1 4 2")]
    [InlineData(SortType.ATTR_START, true, "2 1 4 3")]
    [InlineData(SortType.ATTR_START, false, "3 4 2 1")]
    [InlineData(SortType.ATTR_LUCKY, true, "4 3 2 1")]
    public void Heroes_are_sorted_by_the_selected_attribute(SortType type, bool largestFirst, string expected)
    {
        HeroListManager.Instance.recv_hero_init_s2c(new hero_init_s2c([Hero(1, 50101, 10), Hero(2, 50201, 30), Hero(3, 20101, 5), Hero(4, 40101, 20)]));
        var list = HeroListManager.Instance.getAllHeroData();
        HeroListManager.Instance.SortList(list, type, largestFirst);
        Assert.Equal(expected, string.Join(' ', list.Select(hero => hero.getValueInt64(ATTR_ID))));
    }

    [Fact]
    public void Lineup_entry_has_no_data_after_its_hero_was_removed()
    {
        HeroListManager.Instance.recv_hero_init_s2c(new hero_init_s2c([Hero(1, 50101, 10)]));
        // The entry is made while the hero exists. After the deletion its p_herodata turns null,
        // and GetNeedBeTreat must cope with that.
        var entry = new BattleheroStatusVo(HeroListManager.Instance.getHeroDataById(1)!);
        Assert.True(entry.GetIsSelfHero());
        HeroListManager.Instance.recv_hero_delete_s2c(new hero_delete_s2c([1]));
        Assert.Null(entry.p_herodata);
        Assert.False(entry.GetNeedBeTreat());
    }

    [Fact]
    public void Awakening_is_suggested_when_copies_and_substitutes_suffice()
    {
        var heroes = HeroListManager.Instance;
        heroes.recv_hero_init_s2c(new hero_init_s2c([Hero(1, 50101, 10)]));
        Assert.False(HeroUpManager.Instance.HaveWeakHero());
        heroes.recv_hero_add_s2c(new hero_add_s2c([Hero(2, 50101, 1)]));
        Assert.True(HeroUpManager.Instance.HaveWeakHero());
        // With the copy gone, a single item 600003 has to take its place.
        heroes.recv_hero_delete_s2c(new hero_delete_s2c([2]));
        ItemManager.Instance.recv_add_item_s2c(new add_item_s2c(Items.ItemManagerTests.Item(1, 600003, 1, 4001)));
        Assert.True(HeroUpManager.Instance.HaveWeakHero());
    }

    /// <summary>
    /// Rates are counted in tenths of a percent, so 15 becomes 1.5%. Attack is a plain number, and
    /// zero gets no plus sign.
    /// </summary>
    [Theory]
    [InlineData(15, ATTR_CRITICAL, "+1.5%")]
    [InlineData(0, ATTR_CRITICAL, "0%")]
    [InlineData(-20, ATTR_HIT, "-2%")]
    [InlineData(120, ATTR_ATTACK, "+120")]
    public void Attributes_are_formatted_with_their_sign(long value, int key, string text) => Assert.Equal(text, HeroUtil.getFinalAttrStr(value, key));

    static ho Hero(long id, int proto, short level) => new(id,
    [
        Attr(ATTR_PROTOID, proto), Attr(ATTR_LEVEL, level), Attr(ATTR_ATTACK, 100), Attr(ATTR_FIGHTFORCE, 500L), Attr(ATTR_JOIN_TIME, (int)id), Attr(ATTR_WEAK_TIMES, (byte)0),
        Attr(ATTR_HP, 10L), Attr(ATTR_HPMAX, 10L),
    ], []);

    static kvobject Attr(int key, object value) => new() { key = (uint)key, value = value };
}
