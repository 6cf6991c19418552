using static Client.Event;

namespace Client;

/// <summary>
/// Manages the bosses that attack the player's own town or other players' towns. Several players can fight a boss together.
/// <see cref="ZombieBossWnd"/> keeps the data of the boss that it shows.
/// </summary>
public sealed partial class ZombieBossManager : BaseManager<ZombieBossManager>
{
    readonly ZombieBossData m_data = new();

    public ZombieBossManager()
    {
        BattleManager.Instance.SetMode(BattleType.ZOMBIEBOSS, new ZombieBossBattle(this));
        regist<ZombieBossWnd>(WndNameDefine.ZOMBIE_BOSS_WND);
        regist<ZombieBossRewardWnd>(WndNameDefine.ZOMBIE_BOSSREWARD_WND);
        regist<ZombieBossAidWnd>(WndNameDefine.ZOMBIE_AID_WND);
        regist<ZomFriendBossWnd>(WndNameDefine.ZOMBIE_FRIENDBOSS_WND);
    }

    public bool GetHadBoss() => m_data.GetHadBoss();
    internal int BossLeavesAt => m_data.p_zombieboss.LeavesAt;
    internal string? NameOfBoss => GetHadBoss() && MonsterOf(zombie_boss_proto.Instance.FindById(m_data.p_zombieboss.p_protoid)) is { } boss ? Text(boss.namekey) : null;
    public int GetLeftChallengeTimes() => m_data.GetLeftChallengeTimes();
    public IReadOnlyList<long> GetBattleArray() => m_data.GetBattleArray();
    public bool GetSelfCanGetReward() => m_data.GetSelfCanGetReward();
    public bool GetFriendCanGetReward() => m_data.GetFriendCanGetReward();
    public bool GetFriendHadHelp() => m_data.GetFriendHadHelp();

    /// <summary>Whether to show a badge, because another player asks for help or a reward is available.</summary>
    public bool GetNeedShowTip() => GetFriendCanGetReward() || GetFriendHadHelp();

    public void UpdateZombieBossShow() => UICenterManager.Instance.UpdataTips(MainUIDefine.ZOMBIEFRIENDTIP);

    /// <summary>Returns the ID of a stage's boss. This is the first monster in the stage's row.</summary>
    public int GetBossProtoId(int outpostId) => battle_outpost_proto.Instance.FindById(outpostId)?.monter_pre is [var first, ..] ? first.list[0] : 0;

    internal creature_protoItem? MonsterOf(zombie_boss_protoItem? boss) =>
        boss is null ? null : creature_proto.Instance.FindById(GetBossProtoId(boss.outpostId));

    internal string HeadIconOf(zombie_boss_protoItem? boss) => model_config.Instance.FindById(MonsterOf(boss)?.modelid ?? 0)?.head_icon ?? "";

    // Starting a fight against a boss, and returning to the boss window

    /// <summary>
    /// Whether the boss window was opened directly after a fight. If so, the battlefield stays loaded until the window closes. Only then is the town
    /// loaded.
    /// </summary>
    bool m_isbackformbattle;
    bool m_isfightselfboss;
    /// <summary>The role ID of the player whose boss was fought last.</summary>
    long m_bossownId;

    public void send_zombie_boss_fight_c2s(long id, bool isfightselfboss, long bossownId)
    {
        (m_isfightselfboss, m_bossownId) = (isfightselfboss, bossownId);
        ZombieBossPacket.send_zombie_boss_fight_c2s(id);
    }

    /// <summary>Returns to the boss window, or to the town if there is no boss any more.</summary>
    public void BackFormBattle(bool iswin)
    {
        if (!m_isfightselfboss)
        {
            WorldManager.Instance.addSceneChangedFunc(_ => RefreshFriendBosses(), null, WorldManager.SceneCallPriority.BACK_WND, null, false);
            WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        }
        else if (GetHadBoss())
        {
            m_isbackformbattle = true;
            send_zombie_boss_query_info_c2s();
        }
        else WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
    }

    /// <summary>Called when the boss window has closed. Returns to the town if the window was opened after a fight.</summary>
    public void BackFromZombieBoss()
    {
        if (!m_isbackformbattle || BattleManager.Instance.IsInbattle) return;
        m_isbackformbattle = false;
        WorldManager.Instance.ReturnToTown();
    }

    void RefreshFriendBosses()
    {
        send_zombie_boss_query_friend_list_c2s();
        if (m_bossownId != 0) send_zombie_boss_query_friend_boss_c2s(m_bossownId);
    }

    public void recv_zombie_boss_init_s2c(zombie_boss_init_s2c msg) => m_data.InitData(msg);

    public void recv_zombie_boss_reinit_s2c(zombie_boss_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        ShowSiege();
        UpdateZombieBossShow();
    }

    public void recv_zombie_boss_coming_s2c(zombie_boss_coming_s2c msg) => ZombieManager.Instance.OnBossComing();

    public void recv_zombie_boss_info_s2c(zombie_boss_info_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_BOSS_WND, [new ZombieBossInfoData(msg)]);

    public void recv_zombie_boss_update_fight_times_s2c(zombie_boss_update_fight_times_s2c msg) => m_data.UpdateFightTimes(msg.fight_times);

    // Forwards messages that only concern the boss in the open window.
    public void recv_zombie_boss_member_hurt_boss_s2c(zombie_boss_member_hurt_boss_s2c msg) => ZOMBIE_BOSS_MEMBER_HURT_BOSS.Publish(msg);
    public void recv_zombie_boss_add_member_s2c(zombie_boss_add_member_s2c msg) => ZOMBIE_BOSS_ADD_MEMBER.Publish(msg);
    public void recv_zombie_boss_delete_member_s2c(zombie_boss_delete_member_s2c msg) => ZOMBIE_BOSS_DELETE_MEMBER.Publish(msg);
    public void recv_zombie_boss_update_member_combat_tag_s2c(zombie_boss_update_member_combat_tag_s2c msg) => ZOMBIE_BOSS_MEMBER_COMBAT_TAG.Publish(msg);
    public void recv_zombie_boss_update_helped_tag_s2c(zombie_boss_update_helped_tag_s2c msg) => ZOMBIE_BOSS_UPDATE_HELPTAG.Publish(msg);

    public void recv_zombie_boss_seek_help_success_s2c(zombie_boss_seek_help_success_s2c msg) =>
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_AID_WND, false);

    public void recv_zombie_boss_open_help_success_s2c(zombie_boss_open_help_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_AID_WND, false);
        Notify("ZOMBIETIDE_BOSS_HADHELP_STR");
    }

    public void recv_zombie_boss_friend_list_s2c(zombie_boss_friend_list_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, [.. msg.list]);

    public void recv_zombie_boss_recv_rewards_success_s2c(zombie_boss_recv_rewards_success_s2c msg)
    {
        if (!ItemManager.Instance.OfferChoice(msg.rewards)) ItemManager.Instance.ShowRewards(msg.rewards);
        ZOMBIE_BOSS_BOSS_REWARD_SUC.Publish(msg.id);
    }

    public void recv_zombie_boss_update_self_rewards_tag_s2c(zombie_boss_update_self_rewards_tag_s2c msg)
    {
        m_data.UpdateSelfRewardsTag(msg.self_rewards_tag);
        ShowSiege();
    }

    public void recv_zombie_boss_update_friend_rewards_tag_s2c(zombie_boss_update_friend_rewards_tag_s2c msg)
    {
        m_data.UpdateFriendRewardsTag(msg.friend_rewards_tag);
        UpdateZombieBossShow();
    }

    public void recv_zombie_boss_update_friend_help_tag_s2c(zombie_boss_update_friend_help_tag_s2c msg)
    {
        m_data.UpdateFriendHelpTag(msg.friend_help_tag);
        UpdateZombieBossShow();
    }

    public void recv_zombie_boss_query_boss_fail_s2c(zombie_boss_query_boss_fail_s2c msg) => WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);

    public void recv_zombie_boss_update_self_boss_s2c(zombie_boss_update_self_boss_s2c msg)
    {
        m_data.UpdateSelfBoss(msg.boss_data);
        ShowSiege();
    }

    public void recv_zombie_boss_update_battle_array_s2c(zombie_boss_update_battle_array_s2c msg) => m_data.UpdateBattleArray(msg.battle_array);

    // Does nothing unless a script overrides it.
    public void recv_zombie_boss_update_last_help_timestamp_s2c(zombie_boss_update_last_help_timestamp_s2c msg) { }
    public void recv_zombie_boss_update_has_boss_s2c(zombie_boss_update_has_boss_s2c msg) { }

    static void ShowSiege() => ZombieManager.Instance.UpdateZombieShow(2);
}
