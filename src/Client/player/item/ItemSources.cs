using static Shared.TASK_TYPE;

namespace Client;

/// <summary>
/// Finds the places where the player can get more of an item. Some are listed in the item's own table row. The others are found in the tables of
/// rewards and shops.
/// </summary>
public static class ItemSources
{
    // The IDs of the rows in quest_goto_proto that lead to these places.
    internal const int Towers = 109;
    const int Tavern = 1, Achievements = 9, Exploration = 105, Tasks = 111;

    /// <summary>For each shop, the ID of the row in quest_goto_proto that leads to it. The guild's shop has no row.</summary>
    static readonly (MallType Shelf, int Way)[] shops =
        [(MallType.HONOR, 12), (MallType.Group, 13), (MallType.Expedition, 19), (MallType.FoodShop, 113)];

    public static List<int> Of(ItemVo item)
    {
        var id = item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO);
        var known = item.get(ItemAttrKey.ITEM_ATTR_GAINFROM) as List<int> ?? [];
        return [.. known.Union(FindSources(id, (ItemDefine.ItemType)item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE)))];
    }

    static IEnumerable<int> FindSources(int item, ItemDefine.ItemType type)
    {
        // Returns exploration levels first, because they are always available.
        if (explore_section_proto.Instance._table.Any(row => ContainsItem(row.rewards, item))) yield return Exploration;
        var tasks = quest_proto.Instance._table.Where(row => ContainsItem(row.reward, item) || ContainsItem(row.achievereward, item)).Select(static row => (TASK_TYPE)row.type).ToHashSet();
        if (tasks.Overlaps([MAIN_TASK, DAY_TASK, WEEK_TASK, STAGE, BRANCH]) || step_quest_proto.Instance._table.Any(row => ContainsItem(row.rewards, item))) yield return Tasks;
        if (type == ItemDefine.ItemType.HERO || bar_score_mall_proto.Instance._table.Any(row => row.mallid == item)) yield return Tavern;
        if (rand_mall_proto.Instance._table.Any(row => row.protoId == item) || explore_box_proto.Instance._table.Any(row => ContainsItem(row.rewards, item))
            || explore_stuff_proto.Instance.FindById(item) is not null)
            yield return Exploration;
        if (TaskManager.Instance.IsCanJump(Towers)
            && instance_explore_level_proto.Instance._table.Any(row => ContainsItem(row.first_rewards, item) || ContainsItem(row.rewards, item))) yield return Towers;
        foreach (var (shelf, destination) in shops)
        {
            if (MallManager.Instance.getAllMallData(shelf).Exists(good => good.p_prototid == item)) yield return destination;
        }
        if (tasks.Contains(ACHIEVEMENT) || achieve_box_proto.Instance._table.Any(row => ContainsItem(row.reward, item))) yield return Achievements;
    }

    static bool ContainsItem(List<IntegerList> rewards, int item) => rewards.Exists(reward => reward.list[0] == item);
}
