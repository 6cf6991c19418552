namespace Client;

/// <summary>A pack's data from the tables. Packs without a gold price are sold for money.</summary>
/// <param name="Icon">The icon in the shop's list.</param>
/// <param name="Picture">The icon in the window with the contents.</param>
/// <param name="LimitKey">The text key for the number of purchases and the maximum.</param>
/// <param name="Max">The maximum number of purchases. 0 for no limit.</param>
public sealed record GiftPack(string Name, string Icon, string Picture, int Gold, string Money, string LimitKey, int Max, List<ItemVo> Things)
{
    /// <summary>The limit type for a daily maximum. Other types count all purchases while the pack is on sale.</summary>
    const int Day = 1;

    public bool IsForMoney => Gold < 1;

    /// <summary>Whether the pack has a charge ID.</summary>
    bool isProduct;

    public bool TakesBoughtGold => isProduct && !IsForMoney;

    /// <summary>The price as shown on buttons.</summary>
    public string Price => IsForMoney ? Money : NumberTexts.Of(Gold);

    /// <summary>Shows the price on a label, in red if the player cannot afford it.</summary>
    public void ShowPrice(UILabel label)
    {
        if (isProduct) WoxComponent.ShowProductPrice(label, Gold, Price);
        else WoxComponent.ShowPrice(label, ResourceTypeDefine.GOLD, Gold, Price);
    }

    /// <summary>Returns the data of a pack in the shop's list. Null if this edition does not have the pack.</summary>
    public static GiftPack? Of(GiftVo pack) => pack.p_malltype switch
    {
        GiftType.NORMALGIFT when MallManager.Instance.getGroupProto(pack.p_chargeid) is { } row =>
            Charged(pack, row.icon, LimitOf(ChargeManager.Instance.getChargeProto(pack.p_chargeid)?.type), row.limit, [.. row.rewards.Zip(row.rewards_count, ItemRow.Item)]),
        GiftType.TIME when MallManager.Instance.getTimeProto(pack.p_chargeid) is { } row =>
            Charged(pack, row.icon, row.limittype == Day ? "MALL_DAY_LIMIT_DES_STR" : "MALL_ACTIVE_LIMIT_STR", row.limittime, ItemRow.Items(row.rewards)),
        GiftType.LEVELGIFT when level_pack_proto.Instance.FindById(pack.p_chargeid) is { } row =>
            new(Text(row.des), row.icon, row.itemicon, row.price, "", "", 1, ItemRow.Items(row.rewards)),
        GiftType.LIMITGIFT when MallManager.Instance.getMallData(pack.p_chargeid) is { } goods =>
            new(goods.p_namestr, ItemUtil.getIconPath(goods.p_prototid), ItemUtil.getIconPath(goods.p_prototid), (int)Math.Round(goods.Price), "", "", goods.p_limitcount,
                [ItemRow.Item(goods.p_prototid, goods.p_count)]),
        _ => null,
    };

    static GiftPack? Charged(GiftVo pack, string picture, string limit, int max, List<ItemVo> things) => ChargeManager.Instance.getChargeProto(pack.p_chargeid) is { } row
        ? new(Text(row.givedes), row.icon, picture, row.marlusegoldnum, ChargeManager.Instance.getDefaultPrice(row), limit, max, things) { isProduct = true } : null;

    static string LimitOf(int? type) => (ChargeDefine.ChargeType?)type switch
    {
        ChargeDefine.ChargeType.EVERYDAY => "MALL_DAY_LIMIT_DES_STR",
        ChargeDefine.ChargeType.EVERYWEEK => "MALL_WEAK_LIMIT_DES_STR",
        ChargeDefine.ChargeType.EVERYMONTH => "MALL_MONTH_LIMIT_DES_STR",
        ChargeDefine.ChargeType.LIFELOBG => "MALL_LIFELOBG_LIMIT_DES_STR",
        _ => "MALL_ACTIVE_LIMIT_STR",
    };
}
