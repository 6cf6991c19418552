namespace Client;

/// <summary>The permanent packs, as listed by the server.</summary>
public sealed class GaftData
{
    readonly List<GiftVo> m_GiftList = [];

    public void initNormalGift(g_p_data[] list)
    {
        m_GiftList.Clear();
        m_GiftList.AddRange(list.Select(static pack => new GiftVo(pack.id, GiftType.NORMALGIFT, pack.left_sec, pack.bought_times)));
    }

    public void updateNormalGift(g_p_data[] list) => initNormalGift(list);

    public void updateNormalGiftData(g_p_data data) => m_GiftList.Find(pack => pack.p_chargeid == data.id)?.UpdateGiftVo(data);

    /// <summary>Returns the packs in the order of the table. Packs with a lifetime limit disappear once it is reached.</summary>
    public GiftVo[] getNormalGiftData() =>
    [
        .. m_GiftList.Select(static pack => (Pack: pack, Row: ChargeManager.Instance.getChargeProto(pack.p_chargeid), Group: MallManager.Instance.getGroupProto(pack.p_chargeid)))
            .Where(static each => each is { Row: not null, Group: not null } && (each.Row.type != (int)ChargeDefine.ChargeType.LIFELOBG || each.Pack.p_goldTimes < each.Group.limit))
            .OrderBy(static each => each.Row!.order).Select(static each => each.Pack),
    ];
}
