using static Client.ZombieDefine;

namespace Client;

/// <summary>The zombie attack on the player's town: its state, and the player's actions. <see cref="BuildingCityManager"/> shows it.</summary>
public sealed partial class ZombieManager : BaseManager<ZombieManager>
{
    readonly ZombiePacket m_packet;
    readonly ZombieData m_data = new();

    public ZombieManager()
    {
        m_packet = new ZombiePacket(this);
        regist<ZombieWarningWnd>(WndNameDefine.ZOMBIEWARNINGWND);
        regist<ZombieBreakOutWnd>(WndNameDefine.ZOMBIEBREAKOUTWND);
        regist<ZombieRegistUI>(WndNameDefine.ZOMBIEREGISTWND);
        regist<ZombieResistSuccessWnd>(WndNameDefine.ZOMBIE_RESISTSUCCESS_WND);
        regist<ZombieBossComingWnd>(WndNameDefine.ZOMBIE_BOSSCOMING_WND);
    }

    public int GetZombieStage() => m_data.p_stage;
    public List<ZombieVo> GetAllZombies() => m_data.p_zombies;
    public ZombieVo? GetZombie(int id) => m_data.p_zombies.Find(zombie => zombie.p_id == id);
    /// <summary>Returns the tiles where more zombies will appear.</summary>
    public List<int> GetAllAlertPoses() => m_data.p_alert_poses;
    public int GetTideProgress() => m_data.p_tide_progress;
    public int GetTideAccRewardNum(int protoid) => m_data.p_tide_acc_rewards.Find(reward => reward.protoid == protoid)?.count ?? 0;
    public bool GetBuildingIsInBeAttacking(int buildingId) => m_data.p_zombies.Exists(zombie => zombie.GetIsInAttack() && zombie.GetAttackBuildingId() == buildingId);

    /// <summary>Returns the seconds until the zombies arrive.</summary>
    public int GetAlertLeftTime() => LeftOf(m_data.p_alert_start_timestamp, m_data.p_alert_total_time);
    /// <summary>Returns the seconds until the next bomb.</summary>
    [ForScripts] public int GetBombLeftTime() => LeftOf(m_data.p_last_bomb_timestamp, m_data.p_firecdtotaltime);

    /// <summary>Whether the player is needed or a reward is available.</summary>
    public bool GetNeedShowTip() => Stage is ZombieStage.PREPARE or ZombieStage.REGIST || ZombieBossManager.Instance.GetSelfCanGetReward();

    /// <summary>Returns a value from zombie_common_proto, or 0 if it is missing.</summary>
    public static int GetCommonValue(string key) => zombie_common_proto.Instance.Find(key)?.value ?? 0;

    /// <summary>Whether friends can ask each other for help against a boss.</summary>
    public bool testFriendisOpen() => GetCommonValue(COMMON_BOSS_FRIENDOPEN) == 1;

    /// <param name="tiptype">Only for scripts.</param>
    public void UpdateZombieShow(int tiptype) => UICenterManager.Instance.UpdataTips(MainUIDefine.ZOMBIETIP);

    ZombieStage Stage => (ZombieStage)m_data.p_stage;

    static int LeftOf(int start, int length) => start == 0 ? 0 : Math.Max(0, start + length - ServerDataTimeManager.Instance.getCurrentTimeStamp());
}
