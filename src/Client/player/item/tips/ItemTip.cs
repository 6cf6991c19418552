namespace Client;

/// <summary>A tip about a thing, by its id.</summary>
public abstract class ItemTip : PlainTip
{
    internal static string Description(int protoid) =>
        Localized(item_proto.Instance.FindById(protoid)?.des ?? res_type_proto.Instance.FindById(protoid)?.des);

    protected void Show(int protoid) => Show(ItemUtil.getItemName(protoid), Description(protoid));

    protected void Show(ItemVo item) => Show(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
}
