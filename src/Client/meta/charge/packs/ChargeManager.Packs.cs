/*
 * Holds the data of the shop's three kinds of packs and hands it out through getAllGift. Server
 * messages fill m_gafts with the permanent packs, m_TimePacketList with the time-limited ones and
 * m_levelgifts with the levels whose packs are bought, while the level packs themselves come from
 * a table. Updates to permanent and time-limited packs publish UPDATE_GIFT or TIMEPACKET_UPDATE
 * after the data has changed, and ChargeGiftPanel then reads it again. The init messages only
 * store data.
 */
using static Client.Event;

namespace Client;

public sealed partial class ChargeManager
{
    readonly GaftData m_gafts = new();
    readonly List<GiftVo> m_TimePacketList = [];
    readonly List<int> m_levelgifts = [];

    void InitPacks()
    {
        regist<GiftInfoWnd>(WndNameDefine.GIFTINFO_WND);
        MallManager.Instance.AddShopPanel<ChargeGiftPanel>(OPENMALLTYPE.GIFT, "Mall/GiftPanel", 0);
    }

    /// <summary>
    /// Level packs are built anew on each call, so p_canreward reflects the player's level and
    /// purchases at that moment, and an older GiftVo keeps its old state.
    /// </summary>
    public GiftVo[] getAllGift(GiftType kind) => kind switch
    {
        GiftType.NORMALGIFT => getNormalGiftData(),
        GiftType.TIME => GetSortedTimePacks(),
        GiftType.LEVELGIFT => [.. level_pack_proto.Instance._table.Select(row => new GiftVo(LevelOf(row), GiftType.LEVELGIFT, 0, 0) { p_canreward = StateOf(LevelOf(row)) })],
        _ => [],
    };

    public GiftVo[] getNormalGiftData() => m_gafts.getNormalGiftData();

    /// <summary>Whether there are time-limited packs. Expired packs count until the server removes them.</summary>
    public bool haveTimePacket() => m_TimePacketList.Count > 0;

    /// <summary>
    /// Whether there is a level pack that the player has not bought. Packs for levels that the player has not reached yet count, too.
    /// </summary>
    public bool haveLevelPacket() => level_pack_proto.Instance._table.Any(row => !m_levelgifts.Contains(LevelOf(row)));

    [ForScripts] public List<int> getLevelGift() => m_levelgifts;

    /// <summary>The rewards of a card. Empty if the card is unknown.</summary>
    [ForScripts] public List<ItemVo> GetRewardWithtype(int type) => ItemRow.Items(privilege_card_proto.Instance.FindById(type)?.rewards);

    /// <summary>Returns a value that a script has set. The game itself does not use this value.</summary>
    [ForScripts] public int getRestrictGiftState() => m_data.getRestrictState();

    GiftVo[] GetSortedTimePacks()
    {
        // Sorts the stored list itself but returns a new array, so later additions or removals do
        // not affect a caller. The GiftVo objects are shared, so UpdateData changes them there,
        // too.
        m_TimePacketList.Sort(static (a, b) => a.p_chargeid.CompareTo(b.p_chargeid));
        return [.. m_TimePacketList];
    }

    static int LevelOf(level_pack_protoItem row) => row.Number;

    int StateOf(int level)
    {
        // For the pack of level 20, a player at level 15 gets 0 and one at level 20 gets 1, or 2
        // once 20 is in m_levelgifts. The level is checked first.
        if (MainCharManager.Instance.getAttrValueInt32(ATTR_LEVEL) < level) return 0;
        return m_levelgifts.Contains(level) ? 2 : 1;
    }

    public void recv_level_pack_init_s2c(level_pack_init_s2c msg) => m_levelgifts.Refill(msg.recved_levels);

    /// <summary>
    /// Only records the level. UPDATE_GIFT is published by recv_level_pack_rewards_s2c.
    /// </summary>
    public void recv_level_pack_add_recved_s2c(level_pack_add_recved_s2c msg) => m_levelgifts.Add(msg.level);

    public void recv_level_pack_rewards_s2c(level_pack_rewards_s2c msg)
    {
        ItemManager.Instance.OpenRewards(msg.rewards);
        UPDATE_GIFT.Publish(msg.level);
    }

    public void recv_time_restrict_init_s2c(time_restrict_init_s2c msg) => SetTimePacks(msg.list);
    public void recv_time_restrict_reinit_s2c(time_restrict_reinit_s2c msg) => ChangeTimePacks(() => SetTimePacks(msg.list));
    public void recv_time_restrict_add_s2c(time_restrict_add_s2c msg) => ChangeTimePacks(() => m_TimePacketList.Add(new GiftVo(msg.data)));
    public void recv_time_restrict_delete_s2c(time_restrict_delete_s2c msg) => ChangeTimePacks(() => m_TimePacketList.RemoveAll(pack => pack.p_chargeid == msg.chargeid));
    /// <summary>
    /// An unknown chargeid changes no pack, but the event is still published.
    /// </summary>
    public void recv_time_restrict_update_s2c(time_restrict_update_s2c msg) =>
        ChangeTimePacks(() => m_TimePacketList.Find(pack => pack.p_chargeid == msg.data.chargeid)?.UpdateData(msg.data));

    public void recv_time_restrict_content_s2c(time_restrict_content_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    void SetTimePacks(t_r_package[] list) => m_TimePacketList.Refill(list.Select(static pack => new GiftVo(pack)));

    static void ChangeTimePacks(Action change)
    {
        // The change must come first, because subscribers read the list while they handle the
        // event.
        change();
        TIMEPACKET_UPDATE.Publish();
    }

    public void recv_group_purchase_init_s2c(group_purchase_init_s2c msg) => m_gafts.initNormalGift(msg.list);

    public void recv_group_purchase_update_s2c(group_purchase_update_s2c msg)
    {
        m_gafts.updateNormalGift(msg.list);
        Event.UPDATE_GIFT.Publish(0);
    }

    public void recv_group_purchase_package_update_s2c(group_purchase_package_update_s2c msg)
    {
        m_gafts.updateNormalGiftData(msg.data);
        Event.UPDATE_GIFT.Publish();
    }

    public void recv_group_purchase_rewards_s2c(group_purchase_rewards_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
}
