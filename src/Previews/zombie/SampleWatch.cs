namespace StandIn;

/// <summary>Opens windows of the Night Watch. First prepares what the window needs, such as a boss, groups of enemies or a siege.</summary>
public sealed class SampleWatch : IWindowSetup
{
    /// <summary>Passed instead of a window's name: starts a siege with the player on guard.</summary>
    const string SiegeWindow = "siege";

    public bool CanOpen(string window) =>
        window is SiegeWindow or ZOMBIE_BOSS_WND or ZOMBIE_BOSSCOMING_WND or ZOMBIE_FRIENDBOSS_WND or ZOMBIE_TIDE_INFO_WND or ZOMBIE_BOSSREWARD_WND or ZOMBIE_AID_WND;

    public void Open(StandInHost host, string window, string arguments)
    {
        switch (window)
        {
            case SiegeWindow: host.ChangePlayer(StartSiege); break;
            case ZOMBIE_BOSS_WND:
                host.ChangePlayer(static role => role.Game.Get<ZombieBosses>().AddBoss(role));
                ZombieBossManager.Instance.send_zombie_boss_query_info_c2s();
                break;
            case ZOMBIE_BOSSCOMING_WND: host.ChangePlayer(static role => role.Game.Get<ZombieBosses>().AddBoss(role)); break;
            case ZOMBIE_FRIENDBOSS_WND: ZombieBossManager.Instance.send_zombie_boss_query_friend_list_c2s(); break;
            case ZOMBIE_TIDE_INFO_WND: host.ChangePlayer(static role => role.Game.Get<Tide>().AddStrongGroup(role)); break;
            default: PopWindowManager.Instance.open(window, [zombie_boss_proto.Instance._table[0].level]); break;
        }
    }

    public bool Advance(string window, string arguments)
    {
        if (window == ZOMBIE_TIDE_INFO_WND && !PopWindowManager.Instance.isOpen(window) && ZombieTideManager.Instance.GetAllRemainsPoints() is [var first, ..])
            PopWindowManager.Instance.open(window, [first]);
        if (window == ZOMBIE_BOSSCOMING_WND && !PopWindowManager.Instance.isOpen(window) && ZombieBossManager.Instance.GetHadBoss())
            PopWindowManager.Instance.open(window);
        if (window != SiegeWindow) return PopWindowManager.Instance.IsFullyOpen(window);
        if (!PopWindowManager.Instance.isOpen(ZOMBIEREGISTWND) && ZombieManager.Instance.GetZombieStage() == (int)ZombieDefine.ZombieStage.REGIST)
            ZombieManager.Instance.send_zombie_tide_enter_resist_c2s();
        return PopWindowManager.Instance.IsFullyOpen(ZOMBIEREGISTWND) && ZombieManager.Instance.GetAllZombies().Exists(static zombie => zombie.GetIsInAttack());
    }

    /// <summary>Starts a siege whose fight began a minute ago.</summary>
    static void StartSiege(Role role)
    {
        var night = role.State<NightWatch>();
        role.Game.Get<Siege>().Begin(role, night);
        night.Stage = ZombieDefine.ZombieStage.REGIST;
        night.StageStartTime = role.Game.Now - Season.Minute;
        night.LastMoveTime = role.Game.Now - Season.Minute;
        night.LastBomb = role.Game.Now;
        role.Send(new zombie_update_stage_s2c((byte)night.Stage));
    }
}
