/*
 * Builds the menus that sort robots or chips. Create shows the translated entries and turns the
 * chosen index back into an OrderType for the callback, and RestoreOrder selects the index
 * remembered for a kind of window.
 */
namespace Client;

public static class ItemSortMenu
{
    /// <summary>
    /// The position of an entry matters, since the remembered choice is an index: reordering the
    /// entries changes what it selects.
    /// </summary>
    public static readonly (OrderType Order, string Text)[] Robots = [(OrderType.ATTR_LEVEL, "COMMON_LEVEL_SORT_STR"), (OrderType.ATTR_START, "ITEM_SORT2_STR"),
        (OrderType.ATTR_GETTIME, "COMMON_GETTIME_SORT_STR")];
    public static readonly (OrderType Order, string Text)[] Chips = [(OrderType.ATTR_LEVEL, "COMMON_LEVEL_SORT_STR"), (OrderType.ATTR_PROTOID, "ITEM_SORT3_STR"),
        (OrderType.ATTR_GETTIME, "COMMON_GETTIME_SORT_STR")];

    public static WoxDropMenu Create(Template menu, Node parent, (OrderType Order, string Text)[] entries, Action<OrderType> choose)
    {
        var made = menu.Create(parent).Add<WoxDropMenu>();
        // For Robots, index 1 passes ATTR_START to the callback.
        made.p_chooseIndexFunc = (index, _) => choose(entries[index].Order);
        made.InitUI([.. entries.Select(static entry => Text(entry.Text))], parent.Position);
        return made;
    }

    /// <summary>Restores the sort order that was last used in this kind of window, and calls the menu's callback.</summary>
    public static void RestoreOrder(this WoxDropMenu menu, DropMenuType kind) => menu.SetData(kind, DropMenuManager.Instance.getDropIndex(kind));
}
