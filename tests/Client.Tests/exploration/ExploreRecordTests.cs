using static Shared.AttrKeyDefine;
using static Shared.ExploreDefine;

namespace Client.Tests.Exploration;

public sealed class ExploreRecordTests : GameFixture
{
    static ExploreManager Explore => ExploreManager.Instance;

    public ExploreRecordTests()
    {
        Load(new explore_chapter_proto(),
            new explore_chapter_protoItem { id = "1", index = 1, opentag = 1, open_level = [1, 10, 20], tasks = Lists([11, 12, 13], [21], [31]),
                task_progress = Lists([300, 300, 400], [1000], [1000]) },
            new explore_chapter_protoItem { id = "2", index = 2, opentag = 1, open_level = [5, 10, 20], tasks = Lists([41], [51], [61]) },
            new explore_chapter_protoItem { id = "3", index = 3, open_level = [1, 1, 1] });
        Load(new explore_section_proto(), Section(1, 1, 0), Section(1, 2, 11), Section(1, 3, 12), Section(1, 4, 0), Section(2, 1, 0));
        Load(new explore_section_floor_scheme_proto(), new explore_section_floor_scheme_protoItem { id = "11", lines = [5022, 21005, 5019, 22038] });
        Load(new explore_common_proto(), new explore_common_protoItem { id = "8", value = 100 });
        Load(new explore_hero_relive_cost_proto(), new explore_hero_relive_cost_protoItem { id = "1", cost_value = 10 },
            new explore_hero_relive_cost_protoItem { id = "2", cost_value = 20 }, new explore_hero_relive_cost_protoItem { id = "0", cost_value = 99 });
        Load(new servant_hero_proto(), new servant_hero_protoItem { id = "1" });
        Load(new localization(), new localizationItem { id = "COMMON_FENHAO_STR", word = "{0}/{1}" });
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(ATTR_LEVEL, 4)]));
    }

    void Load(Iproto table, params TableRow[] rows) => LoadTable(table, Samples.TableText(rows));

    static List<IntegerList> Lists(params int[][] lists) => [.. lists.Select(static list => new IntegerList { list = [.. list] })];

    static explore_section_protoItem Section(int chapter, int index, int before) =>
        new() { id = $"{chapter}00{index}", own_chapter = chapter, index = index, difficulty = 1, pre_task = before, floors = [10, 11, 12] };

    static void Begin(params explore_chapter_quest[] chapters) =>
        Explore.recv_explore_init_s2c(new explore_init_s2c(chapters, 0, [new explore_section_pass_data(1001, 0)], [],
            [new explore_member_count_heroids(3, [7]), new explore_member_count_heroids(5, [8, 9])], 1001));

    static explore_enter_section_s2c Level(int site = 5, int relived = 0) =>
        new(1001, new explore_floor(11, 1, 11, [new(5, EXPLORE_SITE_START), new(22, EXPLORE_SITE_BOSS), new(38, EXPLORE_SITE_CAMP)], [5]), site, [], [], new explore_stuff(), [], relived);

    [Fact]
    public void Chapter_reports_progress_and_open_levels()
    {
        Begin(new explore_chapter_quest(1, 1, 12, 0), new explore_chapter_quest(2, 1, 41, 0));
        Assert.Equal([1, 3, 4], ((int[])[1, 2, 3]).Select(static chapter => Explore.GetChapterUnLockStatu(chapter, 1)));
        Assert.Equal((300, 0, 3), (Explore.GetChapterPassRewardProgress(1, 1), Explore.GetChapterPassRewardProgress(1, 2), Explore.GetChapterPassRewardStatu(1, 1)));
        TaskManager.Instance.recv_quest_add_finish_id_s2c(new quest_add_finish_id_s2c(11));
        Assert.Equal([true, true, false, true, false], ((int[])[1001, 1002, 1003, 1004, 2001]).Select(Explore.GetLevelIsOpen));
        // Level 1004 is unlocked, but level 1003 before it is not, so 1002 is the last unlocked level.
        Assert.Equal(1002, Explore.GetChapterMaxOpenLevelId(1, 1));
        Assert.Equal(2001, Explore.GetChapterMaxOpenLevelId(2, 1));

        Explore.recv_explore_chapter_quest_update_s2c(new explore_chapter_quest_update_s2c(1, 1, 0));
        Assert.Equal((1000, 2, true), (Explore.GetChapterPassRewardProgress(1, 1), Explore.GetChapterPassRewardStatu(1, 1), Explore.GetLevelIsOpen(1003)));
        Explore.recv_explore_chapter_pass_recv_tag_update_s2c(new explore_chapter_pass_recv_tag_update_s2c(1, 1, 1));
        Assert.Equal(1, Explore.GetChapterPassRewardStatu(1, 1));
        Assert.False(Explore.GetLevelIsPass(1001));
    }

    [Fact]
    public void Last_team_of_the_same_or_next_smaller_size_is_restored()
    {
        Begin();
        Assert.Equal(["", "7", "7", "8 9"], ((byte[])[2, 3, 4, 5]).Select(static size => string.Join(' ', Explore.GetRecordHeroIds(size))));
        Explore.recv_explore_update_member_count_heroids_s2c(new explore_update_member_count_heroids_s2c(new explore_member_count_heroids(4, [1])));
        Assert.Equal([1], Explore.GetRecordHeroIds(4));
    }

    [Theory]
    [InlineData(22, true)]  // The site is in the next column.
    [InlineData(21, true)]  // The site is in the same column. The table lists the route from the site to the team, but routes work in both directions.
    [InlineData(19, false)] // The site is one column back.
    [InlineData(38, false)] // No route leads to the site.
    [InlineData(5, false)]
    public void Team_can_only_move_forward(int site, bool isOpen) => Assert.Equal(isOpen, new ExploreEnterSectionData(Level()).GetConnectCurSitAndUnVisite(site));

    [Fact]
    public void Level_data_follows_the_team_to_the_next_floor()
    {
        var level = new ExploreEnterSectionData(Level());
        Assert.Equal((true, false, "2/3"), (level.GetCurrentIsStart(), level.GetCurrentIsEndSite(), level.GetCurFloorShowStr()));
        Assert.Equal((true, false), (level.GetIsWillGoPassRoute(5022), level.GetIsWillGoPassRoute(22038)));
        level.UpdateCurSite(22);
        level.AddVisitedSite(22);
        Assert.Equal((true, true, false), (level.GetCurrentIsBoss(), level.GetIsPassRoute(5022), level.GetIsPassRoute(22038)));
        level.UpdateEnterNewfloor(new explore_enter_new_floor_s2c(new explore_floor(99, 1, 11, [new(7, 1)], [7]), 7));
        Assert.Equal((0, false, true), (level.GetCurrentFloorIndex(), level.GetIsPassSite(22), level.GetCurrentIsStart()));
    }

    [Theory]
    [InlineData(100, 50, true)]
    [InlineData(1000, 1000, false)]
    [InlineData(300, 0, true)]
    [InlineData(301, 0, false)]
    public void Win_with_little_health_is_a_narrow_one(long first, long second, bool isNarrow)
    {
        var enter = Level();
        enter.hero_status_list = [.. ((long[])[first, second, 0])
            .Select(static (health, i) => new battle_hero_status(i + 1, 2, new display_hero(), [kvobject.Of(ATTR_HPMAX, 1000), kvobject.Of(ATTR_HP, health)]))];
        Assert.Equal(isNarrow, new ExploreEnterSectionData(enter).GetIsJustPass());
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 20)]
    [InlineData(2, 99)]
    public void Revivals_beyond_the_table_use_its_default_price(int relived, int price)
    {
        Assert.Equal(0, Explore.GetHeroRelivedCost());
        Explore.recv_explore_enter_section_s2c(Level(relived: relived));
        Assert.Equal(price, Explore.GetHeroRelivedCost());
    }

    [Fact]
    public void Finds_and_trophies_are_updated_in_place()
    {
        Explore.recv_explore_enter_section_s2c(Level());
        foreach (var slot in (byte[])[1, 2]) Explore.recv_explore_addition_add_s2c(new explore_addition_add_s2c(new explore_stuff(slot, 11001, slot, 0)));
        Explore.recv_explore_addition_update_s2c(new explore_addition_update_s2c(new explore_stuff(1, 11001, 5, 0)));
        Assert.Equal(5, Explore.GetEquipedStuffCount(11001));
        Explore.recv_explore_addition_delete_s2c(new explore_addition_delete_s2c(1));
        Assert.Equal(2, Explore.GetEquipedStuffCount(11001));
        Explore.recv_explore_trophy_add_s2c(new explore_trophy_add_s2c([new(1, 2, 3, 0), new(2, 2, 3, 0)]));
        Explore.recv_explore_trophy_update_s2c(new explore_trophy_update_s2c([new(9, 2, 7, 0), new(2, 2, 7, 0)]));
        Assert.Equal([3, 7], Explore.GetAllTrophyDatas().Select(static trophy => trophy.p_item_count));
    }
}
