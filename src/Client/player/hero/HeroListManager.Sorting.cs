namespace Client;

public sealed partial class HeroListManager
{
    /// <summary>
    /// Represents the stars in lists of sort keys. Stars are stored in the hero's table row and have no attribute key. Therefore, this constant uses
    /// the key of an attribute by which heroes are never sorted.
    /// </summary>
    const int StarKey = ATTR_STATE;

    static readonly int[] levelSortKeys = [ATTR_LEVEL, StarKey, ATTR_FIGHTFORCE, ATTR_IS_LOCKED, ATTR_JOIN_TIME];
    static readonly int[] starSortKeys = [StarKey, ATTR_LEVEL, ATTR_FIGHTFORCE, ATTR_IS_LOCKED, ATTR_JOIN_TIME];
    static readonly int[] forceSortKeys = [ATTR_FIGHTFORCE, ATTR_LEVEL, StarKey, ATTR_IS_LOCKED, ATTR_JOIN_TIME];
    static readonly int[] timeSortKeys = [ATTR_JOIN_TIME, ATTR_LEVEL, StarKey, ATTR_FIGHTFORCE, ATTR_IS_LOCKED];

    /// <param name="asce">Despite its name, true for descending order.</param>
    public void SortList(List<BaseData> list, SortType type, bool asce) => list.Sort((a, b) => Compare(a, b, type, asce));

    /// <summary>Sorts a line-up. Heroes that the player no longer has come last.</summary>
    public void SortList(List<BattleheroStatusVo> list, SortType type, bool asce) =>
        list.Sort((a, b) => (a.p_herodata, b.p_herodata) switch
        {
            ({ } one, { } other) => Compare(one, other, type, asce),
            (null, null) => 0,
            (null, _) => 1,
            _ => -1,
        });

    /// <summary>Returns all heroes in descending order of an attribute. Key 0 means the stars.</summary>
    [ForScripts] public List<BaseData> getHeroOrderBy(int key) =>
        [.. m_data.All.OrderByDescending(hero => key == 0 ? StarOf(hero) : hero.getValueInt32(key))];

    /// <summary>
    /// Compares two heroes by each key of the sort order in turn. Among heroes with equal stars, those with a higher proto ID always come first, even
    /// in ascending order.
    /// </summary>
    static int Compare(BaseData a, BaseData b, SortType type, bool asce)
    {
        foreach (var key in KeysOf(type))
        {
            var order = key == StarKey ? StarOf(a).CompareTo(StarOf(b)) : a.getValueInt64(key).CompareTo(b.getValueInt64(key));
            if (order != 0) return asce ? -order : order;
            if (key != StarKey) continue;
            var byProto = b.getValueInt32(ATTR_PROTOID).CompareTo(a.getValueInt32(ATTR_PROTOID));
            if (byProto != 0) return byProto;
        }
        return 0;
    }

    static int[] KeysOf(SortType type) => type switch
    {
        SortType.ATTR_LEVEL => levelSortKeys,
        SortType.ATTR_START => starSortKeys,
        SortType.ATTR_FIGHT => forceSortKeys,
        _ => timeSortKeys,
    };

    static int StarOf(BaseData hero) => servant_hero_proto.Instance.FindById(hero.getValueInt32(ATTR_PROTOID))?.star ?? 0;
}
