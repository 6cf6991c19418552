namespace Client;

// Handles the server's messages about gift packs.
public sealed partial class ChargeManager
{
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
