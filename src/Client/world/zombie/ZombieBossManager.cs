namespace Client;

/// <summary>The bosses that friends fight together.</summary>
public sealed class ZombieBossManager : BaseManager<ZombieBossManager>
{
    public ZombieBossManager() => BattleManager.Instance.SetMode(BattleManager.BattleType.ZOMBIEBOSS, new ZombieBossBattle(this));

    /// <summary>A friend has helped, or a reward waits.</summary>
    public bool GetNeedShowTip() => false;

    /// <summary>Asks for the bosses of friends, whose window opens with the answer.</summary>
    public void send_zombie_boss_query_friend_list_c2s() => FlyWordManager.Instance.showNotOpen();

    /// <summary>Asks for a friend's boss.</summary>
    public void send_zombie_boss_query_friend_boss_c2s(long bossId) =>
        NetWorkManager.Instance.SendMsg(new zombie_boss_query_friend_boss_c2s(bossId), true, true);

    /// <summary>The heroes who fought a boss last.</summary>
    public IReadOnlyList<long> GetBattleArray() => [];
}
