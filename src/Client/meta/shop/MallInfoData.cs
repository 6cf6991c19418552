using static Client.ItemAttrKey;

namespace Client;

public enum MallInfoType
{
    Mall = 0,
    UseItem = 1,
}

/// <summary>The arguments of the window in which the player chooses how many items to buy or to use.</summary>
/// <param name="p_num">The number of items in a single purchase.</param>
/// <param name="p_maxcount">The maximum number to choose. 0 for no limit, <see cref="Nothing"/> if nothing can be bought. For use, the number that
/// the player has.</param>
/// <param name="p_cickAction">Called with the chosen number.</param>
/// <param name="name">If the name or description is empty, the item's own is shown.</param>
/// <param name="m_cannotdes">The reason why nothing can be bought.</param>
public sealed record MallInfoData(int p_protoid, int p_num, int p_pricetype, int p_maxcount, Action<int>? p_cickAction, string name, string des, double p_pricevalue,
    MallInfoType m_infotype, string m_cannotdes)
{
    public const int Nothing = -1;

    public ItemVo Item { get; } = ItemRow.Item(p_protoid, p_num);

    public string p_name => name.Length > 0 ? name : Item.getValueString(ITEM_ATTR_NAME) ?? "";
    public string p_desStr => des.Length > 0 ? des : Item.getValueString(ITEM_ATTR_DES) ?? "";

    public bool IsForUse => m_infotype == MallInfoType.UseItem;
}
