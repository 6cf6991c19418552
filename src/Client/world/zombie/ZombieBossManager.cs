namespace Client;

/// <summary>The bosses that friends fight together.</summary>
public sealed class ZombieBossManager : BaseManager<ZombieBossManager>
{
    /// <summary>Asks for a friend's boss.</summary>
    public void send_zombie_boss_query_friend_boss_c2s(long bossId) =>
        NetWorkManager.Instance.SendMsg(new zombie_boss_query_friend_boss_c2s(bossId), true, true);
}
