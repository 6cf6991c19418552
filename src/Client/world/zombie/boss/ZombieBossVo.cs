namespace Client;

public sealed class ZombieBossVo
{
    public ZombieBossVo(zombie_boss msg) => UpdateZombie(msg);

    /// <summary>The boss's ID, or 0 if there is no boss.</summary>
    public long p_id { get; private set; }
    /// <summary>The ID of the boss's row in zombie_boss_proto.</summary>
    public int p_protoid { get; private set; }
    public long p_hp { get; private set; }
    public int p_appear_timestamp { get; private set; }
    /// <summary>The time for which the boss stays, in seconds.</summary>
    public int p_total_time { get; private set; }

    public void UpdateZombie(zombie_boss msg)
    {
        p_id = msg.id;
        p_protoid = msg.protoid;
        p_hp = msg.hp;
        p_appear_timestamp = msg.appear_timestamp;
        // Only reads the duration if there is a boss, since the first object of this class is created before the tables have loaded.
        if (GetHadBoss() && p_total_time == 0) p_total_time = ZombieManager.GetCommonValue(ZombieDefine.COMMON_BOSS_DURATION_TIME);
    }

    public void UpdateHp(long hp) => p_hp = hp;

    internal int LeavesAt => p_appear_timestamp + p_total_time;

    public int GetLeftTime() => Math.Max(0, LeavesAt - ServerDataTimeManager.Instance.getCurrentTimeStamp());
    public bool GetIsBossBeKill() => p_hp == 0;
    public bool GetHadBoss() => p_id != 0;
}
