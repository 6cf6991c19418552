/*
 * Keeps the state of the delivered goods in one CollectData and passes the server's messages on to
 * it. A handler that publishes an event stores the new data first, because listeners such as
 * CollectWnd read the lists again at once. Messages that confirm a claim change nothing here and
 * only show the rewards; the shelf itself changes through separate update messages.
 */
using static Shared.AutoBenefitDefine;
using static Shared.CollectDefine.COLLECT_RECENT_REWARD_UPDATE_TYPE;
using static Client.Event;

namespace Client;

/// <summary>Manages the boathouse's shelf, where the latest deliveries are shown one by one and older ones as a pile.</summary>
public sealed partial class CollectManager : BaseManager<CollectManager>
{
    /// <summary>
    /// In seconds, like the timestamps it is compared with: 3 hours are 10800.
    /// </summary>
    const int TipDelay = 3 * 3600;

    readonly CollectData m_data = new();

    public CollectManager() => regist<CollectWnd>(WndNameDefine.COLLECT_WND);

    /// <summary>Returns the original list, not a copy.</summary>
    public List<CollectTimenodeVo> GetAllRecentReward() => m_data.GetAllRecentReward();

    /// <summary>Returns the original list, not a copy.</summary>
    public List<CollectTimenodeVo> GetAllCollectTimeNodes() => m_data.GetAllCollectTimeNodes();

    public CollectTimenodeVo? GetNextCollectTimeNode() => m_data.GetNextCollectTimeNode();

    public int GetCommandValue(string key) => NumberOf(key);

    public int GetAutoFlyInTime() => NumberOf(AUTOBENEFIT_COMMAN_FLYINTIME_KEY);

    public int GetAutoFlyStayTime() => NumberOf(AUTOBENEFIT_COMMAN_FLYSTAYTIME_KEY);

    public int GetAutoFlyTurnTime() => PartOfArrivalTime(AUTOBENEFIT_FLY_TURN_TIME_PERCENT);

    /// <summary>
    /// The tip needs more than the full delay: 10800 seconds after the last claim it is still off,
    /// and at 10801 it is on.
    /// </summary>
    public bool GetIsNeedShowCollectTip() => m_data.GetTimeToLastCollecttime() > TipDelay;

    public void recv_collect_init_s2c(collect_init_s2c msg) => m_data.InitData(msg);

    public void recv_collect_reinit_s2c(collect_reinit_s2c msg) => m_data.ReInitData(msg);

    public void recv_collect_update_all_rewards_s2c(collect_update_all_rewards_s2c msg)
    {
        m_data.UpdateAllReward(msg);
        // The type tells CollectWnd how to remove a parcel: it slides to the pile after
        // REFRESH_TIME and shrinks otherwise.
        COLLECT_RECENT_REWARD_CHANGE.Publish((CollectDefine.COLLECT_RECENT_REWARD_UPDATE_TYPE)msg.type);
    }

    /// <summary>
    /// Publishes no event. CollectWnd shows the pile as a button and does not read its contents.
    /// </summary>
    public void recv_collect_update_big_rewards_s2c(collect_update_big_rewards_s2c msg) => m_data.UpdateBigReward(msg);

    public void recv_collect_update_recent_rewards_s2c(collect_update_recent_rewards_s2c msg)
    {
        m_data.UpdateRecentReward(msg);
        // This message is published with a fixed reason, for which CollectWnd shrinks the parcels
        // that are gone.
        COLLECT_RECENT_REWARD_CHANGE.Publish(REFRESH_GETSINGLE);
    }

    public void recv_collect_recv_all_rewards_s2c(collect_recv_all_rewards_s2c msg) => ShowClaimedRewards(msg.rewards);

    public void recv_collect_recv_big_rewards_s2c(collect_recv_big_rewards_s2c msg) => ShowClaimedRewards(msg.rewards);

    public void recv_collect_recv_recent_reward_s2c(collect_recv_recent_reward_s2c msg) => ShowClaimedRewards(msg.rewards);

    public void recv_collect_update_time_nodes_s2c(collect_update_time_nodes_s2c msg)
    {
        m_data.UpdateTimeNode(msg);
        COLLECT_TIME_CHANGE.Publish();
    }

    public void recv_collect_update_last_recv_timestamp_s2c(collect_update_last_recv_timestamp_s2c msg)
    {
        m_data.UpdateLastRecvTimestamp(msg.last_recv_timestamp);
        COLLECT_LAST_TIME_CHANGE.Publish();
    }

    static void ShowClaimedRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);
}
