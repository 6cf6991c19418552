namespace Client;

/// <summary>A pack's data from the tables. Packs without a gold price are sold for money.</summary>
/// <param name="Icon">The icon in the shop's list.</param>
/// <param name="Picture">The icon in the window with the contents.</param>
/// <param name="LimitKey">The key of the text that shows how often the pack has been bought and the maximum.</param>
/// <param name="Max">The maximum number of purchases. 0 for no limit.</param>
public sealed record GiftPack(string Name, string Icon, string Picture, int Gold, string Money, string LimitKey, int Max, List<ItemVo> Items)
{
    /// <summary>
    /// The limit type for a maximum number of purchases per day. With all other limit types, the maximum applies to the whole time in which the pack
    /// is on sale.
    /// </summary>
    const int DailyLimitType = 1;

    public bool IsForMoney => Gold < 1;

    bool isProduct;

    public bool CostsPurchasedGold => isProduct && !IsForMoney;

    public string Price => IsForMoney ? Money : NumberTexts.Of(Gold);

    /// <summary>Shows the price on a label, in red if the player cannot afford it.</summary>
    public void ShowPrice(PriceLabel label)
    {
        if (isProduct) label.ShowProduct(Gold, Price);
        else label.Show(ResourceTypeDefine.GOLD, Gold, Price);
    }

    /// <summary>Returns the data of a pack in the shop's list. Null if this edition does not have the pack.</summary>
    public static GiftPack? Of(GiftVo pack) => pack.p_malltype switch
    {
        GiftType.NORMALGIFT when MallManager.Instance.getGroupProto(pack.p_chargeid) is { } row =>
            CreateFromProduct(pack, row.icon, LimitOf(ChargeManager.Instance.getChargeProto(pack.p_chargeid)?.type), row.limit, [.. row.rewards.Zip(row.rewards_count, ItemRow.Item)]),
        GiftType.TIME when MallManager.Instance.getTimeProto(pack.p_chargeid) is { } row =>
            CreateFromProduct(pack, row.icon, row.limittype == DailyLimitType ? "MALL_DAY_LIMIT_DES_STR" : "MALL_ACTIVE_LIMIT_STR", row.limittime, ItemRow.Items(row.rewards)),
        GiftType.LEVELGIFT when level_pack_proto.Instance.FindById(pack.p_chargeid) is { } row =>
            new(Text(row.des), row.icon, row.itemicon, row.price, "", "", 1, ItemRow.Items(row.rewards)),
        GiftType.LIMITGIFT when MallManager.Instance.getMallData(pack.p_chargeid) is { } goods =>
            new(goods.p_namestr, ItemUtil.getIconPath(goods.p_prototid), ItemUtil.getIconPath(goods.p_prototid), (int)Math.Round(goods.Price), "", "", goods.p_limitcount,
                [ItemRow.Item(goods.p_prototid, goods.p_count)]),
        _ => null,
    };

    static GiftPack? CreateFromProduct(GiftVo pack, string picture, string limit, int max, List<ItemVo> things) => ChargeManager.Instance.getChargeProto(pack.p_chargeid) is { } row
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

public enum GiftType { NORMALGIFT = 0, LEVELGIFT = 1, LIMITGIFT = 2, TIME = 3 }

public sealed class GiftVo(int id, GiftType malltype, int left_sec, int goldTimes)
{
    const int SecondsPerDay = 86400;

    public GiftVo(t_r_package pack) : this(pack.chargeid, GiftType.TIME, pack.end_timestamp, pack.bought_times) { }

    /// <summary>The pack's charge ID, level or shop item ID, depending on the type of pack.</summary>
    public int p_chargeid { get; } = id;
    public GiftType p_malltype { get; } = malltype;
    /// <summary>The Unix time at which a time-limited pack expires, not the number of seconds left.</summary>
    public int p_leftsec { get; private set; } = left_sec;
    public int p_goldTimes { get; private set; } = goldTimes;
    /// <summary>
    /// The state of a level pack: 0 if the player has not reached the level, 1 if the pack can be bought, 2 if the player has bought it.
    /// </summary>
    public int p_canreward { get; init; }

    /// <summary>Whether a time-limited pack has expired. Always false for other packs.</summary>
    public bool IsOver => p_malltype == GiftType.TIME && p_leftsec < Now;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void UpdateGiftVo(g_p_data data) => (p_leftsec, p_goldTimes) = (data.left_sec, data.bought_times);
    public void UpdateData(t_r_package data) => (p_goldTimes, p_leftsec) = (data.bought_times, data.end_timestamp);

    public string getLeftStr()
    {
        var left = Math.Max(0, p_leftsec - Now);
        return left <= SecondsPerDay ? TimeUtils.formatTime(left) : Text("TIMEPACKET_LEFTTIME_STR", Text("COMMON_DAY_STR", left / SecondsPerDay).Trim());
    }
}

/// <summary>The permanent packs, as listed by the server.</summary>
public sealed class GaftData
{
    readonly List<GiftVo> m_GiftList = [];

    public void initNormalGift(g_p_data[] list) =>
        m_GiftList.Refill(list.Select(static pack => new GiftVo(pack.id, GiftType.NORMALGIFT, pack.left_sec, pack.bought_times)));

    /// <summary>Updates the existing packs, since an open window may show one of them.</summary>
    public void updateNormalGift(g_p_data[] list)
    {
        if (list.Select(static pack => pack.id).SequenceEqual(m_GiftList.Select(static pack => pack.p_chargeid))) Array.ForEach(list, updateNormalGiftData);
        else initNormalGift(list);
    }

    public void updateNormalGiftData(g_p_data data) => m_GiftList.Find(pack => pack.p_chargeid == data.id)?.UpdateGiftVo(data);

    /// <summary>
    /// Returns the packs, sorted by the table's order column. Leaves out packs that can never be bought again, because the player has reached their
    /// total purchase limit.
    /// </summary>
    public GiftVo[] getNormalGiftData() =>
    [
        .. m_GiftList.Select(static pack => (Pack: pack, Row: ChargeManager.Instance.getChargeProto(pack.p_chargeid), Group: MallManager.Instance.getGroupProto(pack.p_chargeid)))
            .Where(static each => each is { Row: not null, Group: not null } && (each.Row.type != (int)ChargeDefine.ChargeType.LIFELOBG || each.Pack.p_goldTimes < each.Group.limit))
            .OrderBy(static each => each.Row!.order).Select(static each => each.Pack),
    ];
}
