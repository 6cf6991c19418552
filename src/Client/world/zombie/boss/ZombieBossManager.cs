namespace Client;

/// <summary>
/// The bosses that attack the player's town or those of others, and that several players can fight together. <see cref="ZombieBossWnd"/> keeps the
/// data of the boss that it shows.
/// </summary>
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
    internal int BossLeavesAt => m_data.p_zombieboss.LeavesAt;
    /// <summary>The name of the player's own boss, or null.</summary>
    internal string? NameOfBoss => GetHadBoss() && MonsterOf(zombie_boss_proto.Instance.FindById(m_data.p_zombieboss.p_protoid)) is { } boss ? Text(boss.namekey) : null;
    public int GetLeftChallengeTimes() => m_data.GetLeftChallengeTimes();
    /// <summary>Returns the heroes of the last fight against a boss.</summary>
    public IReadOnlyList<long> GetBattleArray() => m_data.GetBattleArray();
    public bool GetSelfCanGetReward() => m_data.GetSelfCanGetReward();
    public bool GetFriendCanGetReward() => m_data.GetFriendCanGetReward();
    public bool GetFriendHadHelp() => m_data.GetFriendHadHelp();

    /// <summary>Whether another player asks for help, or a reward is available.</summary>
    public bool GetNeedShowTip() => GetFriendCanGetReward() || GetFriendHadHelp();

    public void UpdateZombieBossShow() => UICenterManager.Instance.UpdataTips(MainUIDefine.ZOMBIEFRIENDTIP);

    /// <summary>Returns the monster that represents the boss of a stage.</summary>
    public int GetBossProtoId(int outpostId) => battle_outpost_proto.Instance.FindById(outpostId)?.monter_pre is [var first, ..] ? first.list[0] : 0;

    internal creature_protoItem? MonsterOf(zombie_boss_protoItem? boss) => boss is null ? null : creature_proto.Instance.FindById(GetBossProtoId(boss.outpostId));

    /// <summary>The sprite of a boss's head; empty if there is none.</summary>
    internal string HeadOf(zombie_boss_protoItem? boss) => model_config.Instance.FindById(MonsterOf(boss)?.modelid ?? 0)?.head_icon ?? "";
}
