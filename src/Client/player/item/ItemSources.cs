using static Shared.TASK_TYPE;

namespace Client;

/// <summary>
/// Finds the places where the player can get more of an item. Some are listed in the item's own table row. The others are found in the tables of
/// rewards and shops.
/// </summary>
public static class ItemSources
{
    const int SecondsPerHour = 3600;

    // The IDs of the rows in quest_goto_proto that lead to these places.
    internal const int Towers = 109;
    const int Tavern = 1, Achievements = 9, Arena = 12, NightWatch = 24, Exploration = 105, Errands = 108, Tasks = 111, GuildShop = 1_700_002;

    /// <summary>For each shop, the ID of the row in quest_goto_proto that leads to it. The guild's shop is only listed once the player has unlocked it.</summary>
    static readonly (MallType Shelf, int Way)[] shops =
        [(MallType.HONOR, Arena), (MallType.Group, 13), (MallType.Expedition, 19), (MallType.FoodShop, 113)];

    /// <summary>Other game modes that bring items. They come last in the list.</summary>
    static readonly int[] modes = [Errands, NightWatch, Arena];

    public static List<int> Of(ItemVo item)
    {
        var id = item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        var known = item.get(ItemAttrKey.ITEM_ATTR_GAINFROM) as List<int> ?? [];
        return [.. known.Union(FindSources(id, (ItemDefine.ItemType)item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE)))];
    }

    /// <summary>Returns the smallest and the largest number of an item that a source gives at once. Null for shops.</summary>
    public static (int Min, int Max)? AmountsFrom(int source, int item)
    {
        int[] amounts = [.. RewardsOf(source).Where(reward => reward.list[0] == item).Select(static reward => reward.list[1])];
        return amounts.Length == 0 ? null : (amounts.Min(), amounts.Max());
    }

    static IEnumerable<IntegerList> RewardsOf(int source) => source switch
    {
        Exploration => explore_section_proto.Instance._table.SelectMany(static row => row.rewards).Concat(explore_box_proto.Instance._table.SelectMany(static row => row.rewards)),
        Tasks => RewardsOf(MAIN_TASK, DAY_TASK, WEEK_TASK, STAGE, BRANCH).Concat(step_quest_proto.Instance._table.SelectMany(static row => row.rewards)),
        Towers => instance_explore_level_proto.Instance._table.SelectMany(static row => row.first_rewards.Concat(row.rewards)),
        Errands => ErrandPrizes(),
        NightWatch => ZombieTideManager.Instance.GetAllRemainsPoints().SelectMany(static group => group.Prize),
        Arena => mirror_box_proto.Instance._table.SelectMany(static row => row.rewards),
        Achievements => RewardsOf(ACHIEVEMENT).Concat(achieve_box_proto.Instance._table.SelectMany(static row => row.reward)),
        _ => [],
    };

    static IEnumerable<IntegerList> RewardsOf(params TASK_TYPE[] types) =>
        quest_proto.Instance._table.Where(row => types.Contains((TASK_TYPE)row.type)).SelectMany(static row => row.reward.Concat(row.achievereward));

    /// <summary>Returns the best rewards of all errands of the grade that the player has now.</summary>
    static IEnumerable<IntegerList> ErrandPrizes()
    {
        var grade = SallyManager.Instance.GetAllSallyLevelDatas().Select(static errand => ErrandRows.GradeOf(errand.p_protoid)).DefaultIfEmpty().Max();
        return sally_data_proto.Instance._table.Select(row => ErrandRows.PrizeOf(grade, ErrandRows.KindOf(row.Number), row.costtime / SecondsPerHour)).OfType<(int Thing, int Count)>()
            .Select(static prize => IntegerList.WrapIntegerList([prize.Thing, prize.Count]));
    }

    static IEnumerable<int> FindSources(int item, ItemDefine.ItemType type)
    {
        // Returns exploration levels first, because they are always available.
        if (explore_section_proto.Instance._table.Any(row => ContainsItem(row.rewards, item))) yield return Exploration;
        if (AmountsFrom(Tasks, item) is not null) yield return Tasks;
        if (type == ItemDefine.ItemType.HERO || bar_score_mall_proto.Instance._table.Any(row => row.mallid == item)) yield return Tavern;
        if (rand_mall_proto.Instance._table.Any(row => row.protoId == item) || explore_box_proto.Instance._table.Any(row => ContainsItem(row.rewards, item))
            || explore_stuff_proto.Instance.FindById(item) is not null)
            yield return Exploration;
        if (TaskManager.Instance.IsCanJump(Towers) && AmountsFrom(Towers, item) is not null) yield return Towers;
        foreach (var (shelf, destination) in shops)
        {
            if (IsSold(shelf, item)) yield return destination;
        }
        if (AmountsFrom(Achievements, item) is not null) yield return Achievements;
        foreach (var mode in modes.Where(mode => TaskManager.Instance.IsCanJump(mode) && AmountsFrom(mode, item) is not null)) yield return mode;
        if (TaskManager.Instance.IsCanJump(GuildShop) && IsSold(MallType.Guild, item)) yield return GuildShop;
    }

    static bool IsSold(MallType shelf, int item) => MallManager.Instance.getAllMallData(shelf).Exists(good => good.p_prototid == item);

    static bool ContainsItem(List<IntegerList> rewards, int item) => rewards.Exists(reward => reward.list[0] == item);
}
