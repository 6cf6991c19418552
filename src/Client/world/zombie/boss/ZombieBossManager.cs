namespace Client;

/// <summary>Bosses before the walls of the player and others, who fight them together. The one on show belongs to its window.</summary>
public sealed partial class ZombieBossManager : BaseManager<ZombieBossManager>
{
    readonly ZombieBossPacket m_packet;
    readonly ZombieBossData m_data = new();

    public ZombieBossManager()
    {
        m_packet = new ZombieBossPacket(this);
        BattleManager.Instance.SetMode(BattleManager.BattleType.ZOMBIEBOSS, new ZombieBossBattle(this));
        regist<ZombieBossWnd>(WndNameDefine.ZOMBIE_BOSS_WND);
        regist<ZombieBossRewardWnd>(WndNameDefine.ZOMBIE_BOSSREWARD_WND);
        regist<ZombieBossAidWnd>(WndNameDefine.ZOMBIE_AID_WND);
        regist<ZomFriendBossWnd>(WndNameDefine.ZOMBIE_FRIENDBOSS_WND);
    }

    public bool GetHadBoss() => m_data.GetHadBoss();
    /// <summary>The player's own one.</summary>
    internal int BossLeavesAt => m_data.p_zombieboss.LeavesAt;
    /// <summary>Who stands before the player's own wall.</summary>
    internal string? NameOfBoss => GetHadBoss() && MonsterOf(zombie_boss_proto.Instance.FindById(m_data.p_zombieboss.p_protoid)) is { } boss ? Text(boss.namekey) : null;
    public int GetLeftChallengeTimes() => m_data.GetLeftChallengeTimes();
    /// <summary>The heroes who fought a boss last.</summary>
    public IReadOnlyList<long> GetBattleArray() => m_data.GetBattleArray();
    public bool GetSelfCanGetReward() => m_data.GetSelfCanGetReward();
    public bool GetFriendCanGetReward() => m_data.GetFriendCanGetReward();
    public bool GetFriendHadHelp() => m_data.GetFriendHadHelp();

    /// <summary>Somebody calls for help, or a reward waits.</summary>
    public bool GetNeedShowTip() => GetFriendCanGetReward() || GetFriendHadHelp();

    public void UpdateZombieBossShow() => UICenterManager.Instance.UpdataTips(MainUIDefine.ZOMBIEFRIENDTIP);

    /// <summary>The monster that stands for a boss.</summary>
    public int GetBossProtoId(int outpostId) => battle_outpost_proto.Instance.FindById(outpostId)?.monter_pre is [var first, ..] ? first.list[0] : 0;

    internal creature_protoItem? MonsterOf(zombie_boss_protoItem? boss) => boss is null ? null : creature_proto.Instance.FindById(GetBossProtoId(boss.outpostId));

    /// <summary>The sprite of a boss's head; empty if there is none.</summary>
    internal string HeadOf(zombie_boss_protoItem? boss) => model_config.Instance.FindById(MonsterOf(boss)?.modelid ?? 0)?.head_icon ?? "";
}
