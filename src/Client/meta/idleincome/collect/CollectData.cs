namespace Client;

/// <summary>A boat that delivers rewards. A boat that leaves for the first time has no rewards yet.</summary>
public sealed class CollectTimenodeVo : Arrival
{
    public CollectTimenodeVo(collect_time_node node) => (p_second, p_rewards) = (node.second, [.. node.rewards]);

    public CollectTimenodeVo(int time) => (p_isfirstgoout, p_second) = (true, time);
}

/// <summary>
/// The rewards that boats have delivered: the latest deliveries, and a pile with all older ones (p_big_rewards). Updates change the contents of the
/// lists, but never replace the list objects.
/// </summary>
public sealed class CollectData
{
    public List<rw> p_big_rewards = [];
    public List<CollectTimenodeVo> p_recent_rewards = [];
    public List<CollectTimenodeVo> p_time_nodes = [];
    /// <summary>The time when the player last claimed something, in Unix seconds.</summary>
    public int p_last_recv_timestamp;

    public void InitData(collect_init_s2c msg)
    {
        p_big_rewards.Refill(msg.big_rewards);
        Refill(p_recent_rewards, msg.recent_rewards);
        Refill(p_time_nodes, msg.time_nodes);
        p_last_recv_timestamp = msg.last_recv_timestamp;
    }

    public void ReInitData(collect_reinit_s2c msg) => InitData(msg);

    public void UpdateAllReward(collect_update_all_rewards_s2c msg)
    {
        p_big_rewards.Refill(msg.big_rewards);
        Refill(p_recent_rewards, msg.recent_rewards);
    }

    public void UpdateBigReward(collect_update_big_rewards_s2c msg) => p_big_rewards.Refill(msg.big_rewards);

    public void UpdateRecentReward(collect_update_recent_rewards_s2c msg) => Refill(p_recent_rewards, msg.recent_rewards);

    public void UpdateTimeNode(collect_update_time_nodes_s2c msg) => Refill(p_time_nodes, msg.time_nodes);

    public void UpdateLastRecvTimestamp(int time) => p_last_recv_timestamp = time;

    public CollectTimenodeVo? GetNextCollectTimeNode() => Arrival.Next(p_time_nodes);

    public List<CollectTimenodeVo> GetAllCollectTimeNodes() => p_time_nodes;

    public List<CollectTimenodeVo> GetAllRecentReward() => p_recent_rewards;

    public int GetTimeToLastCollecttime() => ServerDataTimeManager.Instance.getCurrentTimeStamp() - p_last_recv_timestamp;

    static void Refill(List<CollectTimenodeVo> list, collect_time_node[] nodes) => list.Refill(nodes.Select(static node => new CollectTimenodeVo(node)));
}
