/*
 * Handles the boss messages that arrive from the server. Messages about the player's own boss,
 * tries and tags go into m_data, and most of those handlers then refresh a display: ShowSiege for
 * the zombies, UpdateZombieBossShow for the badge. Messages about the boss on display are not
 * stored here but published as events, which ZombieBossWnd applies to its own data. The remaining
 * handlers open or close windows, present rewards or leave for the town.
 */
using static Client.Event;

namespace Client;

public sealed partial class ZombieBossManager
{
    public void recv_zombie_boss_init_s2c(zombie_boss_init_s2c msg) => m_data.InitData(msg);

    /// <summary>
    /// Stores the new data first, so that a display that reads this manager during a refresh gets
    /// the new values. Both displays are refreshed here, whereas the tag and boss updates below
    /// refresh just one.
    /// </summary>
    public void recv_zombie_boss_reinit_s2c(zombie_boss_reinit_s2c msg)
    {
        m_data.ReInitData(msg);
        ShowSiege();
        UpdateZombieBossShow();
    }

    public void recv_zombie_boss_coming_s2c(zombie_boss_coming_s2c msg) => ZombieManager.Instance.OnBossComing();

    /// <summary>
    /// The new ZombieBossInfoData becomes the window's argument, so the window works on that object
    /// and not on this manager's m_data.
    /// </summary>
    public void recv_zombie_boss_info_s2c(zombie_boss_info_s2c msg) => PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_BOSS_WND, [new ZombieBossInfoData(msg)]);

    public void recv_zombie_boss_update_fight_times_s2c(zombie_boss_update_fight_times_s2c msg) => m_data.UpdateFightTimes(msg.fight_times);

    // Forwards messages that only concern the boss in the open window.
    public void recv_zombie_boss_member_hurt_boss_s2c(zombie_boss_member_hurt_boss_s2c msg) => ZOMBIE_BOSS_MEMBER_HURT_BOSS.Publish(msg);
    public void recv_zombie_boss_add_member_s2c(zombie_boss_add_member_s2c msg) => ZOMBIE_BOSS_ADD_MEMBER.Publish(msg);
    public void recv_zombie_boss_delete_member_s2c(zombie_boss_delete_member_s2c msg) => ZOMBIE_BOSS_DELETE_MEMBER.Publish(msg);
    public void recv_zombie_boss_update_member_combat_tag_s2c(zombie_boss_update_member_combat_tag_s2c msg) => ZOMBIE_BOSS_MEMBER_COMBAT_TAG.Publish(msg);
    public void recv_zombie_boss_update_helped_tag_s2c(zombie_boss_update_helped_tag_s2c msg) => ZOMBIE_BOSS_UPDATE_HELPTAG.Publish(msg);

    public void recv_zombie_boss_seek_help_success_s2c(zombie_boss_seek_help_success_s2c msg) => PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_AID_WND, false);

    public void recv_zombie_boss_open_help_success_s2c(zombie_boss_open_help_success_s2c msg)
    {
        PopWindowManager.Instance.hide(WndNameDefine.ZOMBIE_AID_WND, false);
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("ZOMBIETIDE_BOSS_HADHELP_STR");
    }

    /// <summary>
    /// Spreads the list, so the window gets one argument entry per element, and none for an empty
    /// list.
    /// </summary>
    public void recv_zombie_boss_friend_list_s2c(zombie_boss_friend_list_s2c msg) => PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_FRIENDBOSS_WND, [.. msg.list]);

    public void recv_zombie_boss_recv_rewards_success_s2c(zombie_boss_recv_rewards_success_s2c msg)
    {
        // ShowRewards runs only if OfferChoice returns false, so the same rewards are not
        // presented twice.
        if (!ItemManager.Instance.OfferChoice(msg.rewards)) ItemManager.Instance.ShowRewards(msg.rewards);
        // Passes the boss's ID along, so that a window showing a different boss can ignore the
        // event.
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

    /// <summary>
    /// After a fight against the player's own boss, BackFormBattle only sends a query and stays on
    /// the battlefield. If no boss window opens, no closing window can lead back to the town, so a
    /// failed query goes there directly.
    /// </summary>
    public void recv_zombie_boss_query_boss_fail_s2c(zombie_boss_query_boss_fail_s2c msg) => WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);

    public void recv_zombie_boss_update_self_boss_s2c(zombie_boss_update_self_boss_s2c msg)
    {
        m_data.UpdateSelfBoss(msg.boss_data);
        ShowSiege();
    }

    public void recv_zombie_boss_update_battle_array_s2c(zombie_boss_update_battle_array_s2c msg) => m_data.UpdateBattleArray(msg.battle_array);

    // For scripts to override.
    public void recv_zombie_boss_update_last_help_timestamp_s2c(zombie_boss_update_last_help_timestamp_s2c msg) { }
    public void recv_zombie_boss_update_has_boss_s2c(zombie_boss_update_has_boss_s2c msg) { }

    static void ShowSiege() => ZombieManager.Instance.UpdateZombieShow(2);
}
