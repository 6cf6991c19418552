using static Client.ItemAttrKey;

namespace Client;

public enum MallInfoType
{
    Mall = 0,
    UseItem = 1,
}

/// <summary>What the window asks in which the player chooses how many to buy or to use.</summary>
/// <param name="p_num">How many a single purchase brings.</param>
/// <param name="p_maxcount">How many he may choose: 0 is no limit, <see cref="Nothing"/> is none. For use, all that he has.</param>
/// <param name="p_cickAction">Takes the number that the player has chosen.</param>
/// <param name="name">An empty name or description is taken from the item's row.</param>
/// <param name="m_cannotdes">Why nothing can be bought.</param>
public sealed record MallInfoData(int p_protoid, int p_num, int p_pricetype, int p_maxcount, Action<int>? p_cickAction, string name, string des, double p_pricevalue,
    MallInfoType m_infotype, string m_cannotdes)
{
    public const int Nothing = -1;

    public ItemVo Item { get; } = ItemRow.Item(p_protoid, p_num);

    public string p_name => name.Length > 0 ? name : Item.getValueString(ITEM_ATTR_NAME) ?? "";
    public string p_desStr => des.Length > 0 ? des : Item.getValueString(ITEM_ATTR_DES) ?? "";

    public bool IsForUse => m_infotype == MallInfoType.UseItem;
}
