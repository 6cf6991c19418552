namespace Client;

public static class HeroSortMenu
{
    static readonly SortType[] sortTypes = [SortType.ATTR_LEVEL, SortType.ATTR_START, SortType.ATTR_FIGHT, SortType.ATTR_GETTIME];

    /// <param name="position">The menu's position in world coordinates.</param>
    /// <param name="choose">Called when the player selects a sort order. Receives the order and its direction.</param>
    /// <param name="turn">Called when the player reverses the order. Receives the new direction.</param>
    public static WoxDropMenu Create(Template menu, Node parent, Vector3 position, Action<SortType, bool> choose, Action<bool> turn)
    {
        var made = menu.Create(parent).Add<WoxDropMenu>();
        made.p_chooseIndexFunc = (index, asce) => choose(TypeAt(index), asce);
        made.p_orderFunc = turn;
        made.InitUI([.. sortTypes.Select(GetSortStr)], position);
        return made;
    }

    public static SortType TypeAt(int index) => index >= 0 && index < sortTypes.Length ? sortTypes[index] : SortType.ATTR_GETTIME;

    public static string GetSortStr(SortType type) => Text(type switch
    {
        SortType.ATTR_LEVEL => "COMMON_LEVEL_SORT_STR",
        SortType.ATTR_START => "ITEM_SORT2_STR",
        SortType.ATTR_FIGHT => "COMMON_FIGHT_SORT_STR",
        _ => "COMMON_GETTIME_SORT_STR",
    });
}
