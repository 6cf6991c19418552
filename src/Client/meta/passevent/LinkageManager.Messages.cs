/*
 * Applies the server's messages about the pass event to m_data and passes the news on. A handler
 * that changes data does this first, because subscribers such as LinkageLevelInfo read m_data
 * again when an event is published. Success messages leave m_data as it is: they show rewards at
 * most, while the claimed levels, the score and the pass's tag arrive in messages of their own.
 */
using static Client.Event;

namespace Client;

// Handles the server's messages about the pass event.
public sealed partial class LinkageManager
{
    static void UpdateTips() => ActivityManager.Instance.UpdateActivityTips(Activity);

    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);

    static void OpenRewards(rw[] rewards) => ItemManager.Instance.OpenRewards(rewards);

    public void recv_linkage_init_s2c(linkage_init_s2c msg) => m_data.InitData(msg);
    public void recv_linkage_reinit_s2c(linkage_reinit_s2c msg) { }

    public void recv_linkage_act_start_s2c(linkage_act_start_s2c msg)
    {
        m_data.StartActive(msg);
        UpdateTips();
    }

    /// <summary>Closes the event's windows.</summary>
    public void recv_linkage_act_end_s2c(linkage_act_end_s2c msg)
    {
        m_data.EndActive(msg);
        UpdateTips();
        // Must be asked before the loop hides the window. Afterwards the answer would be false,
        // and the player would not learn why the window has vanished.
        var isThere = PopWindowManager.Instance.isOpen(WndNameDefine.LINKAGE_INFO_WND);
        foreach (var window in windows) PopWindowManager.Instance.hide(window, false);
        if (isThere) FlyWordManager.Instance.showSystemTips(Text("LINKAGE_END_STR"));
    }

    public void recv_linkage_pre_s2c(linkage_pre_s2c msg)
    {
        m_data.updateActive(msg.act_tag, msg.left_sec);
        UpdateTips();
    }

    // Levels

    public void recv_linkage_update_score_s2c(linkage_update_score_s2c msg)
    {
        // Comes before the event, since LinkageLevelInfo.UpdateLevel takes the score from the data
        // and not from the published number. In the reverse order it could draw the old score.
        m_data.UpdateScore(msg.score);
        LINKAGE_UPDATESCORE.Publish(msg.score);
    }

    public void recv_linkage_levelup_s2c(linkage_levelup_s2c msg)
    {
        m_data.UpdateLeave(msg.newlevel);
        LINKAGE_UPLEVEL.Publish(msg.newlevel);
        // A higher level unlocks rewards, because LinkageManager.Claims counts up to the current
        // level. The tips therefore have to be checked again.
        UpdateTips();
    }

    public void recv_linkage_update_advanced_tag_s2c(linkage_update_advanced_tag_s2c msg)
    {
        m_data.UpdateAdvance(msg.advanced_tag);
        LINKAGE_UPDATEADVANCE.Publish(msg.advanced_tag);
    }

    public void recv_linkage_add_recved_advanced_levels_s2c(linkage_add_recved_advanced_levels_s2c msg)
    {
        m_data.AddAdvance(msg.levels);
        LINKAGE_ADDADVANCE.Publish();
        UpdateTips();
    }

    /// <summary>
    /// Stores neither the pass's tag nor any claimed level. It publishes LINKAGE_ADDADVANCE so that
    /// LinkageWnd checks its markers and its button for claiming everything again.
    /// </summary>
    public void recv_linkage_purchase_advanced_success_s2c(linkage_purchase_advanced_success_s2c msg)
    {
        ShowRewards(msg.rewards);
        LINKAGE_ADDADVANCE.Publish();
        UpdateTips();
    }

    public void recv_linkage_add_recved_normal_level_s2c(linkage_add_recved_normal_level_s2c msg)
    {
        m_data.AddNormal(msg.level);
        LINKAGE_ADDNORMAL.Publish();
        UpdateTips();
    }

    public void recv_linkage_recv_normal_level_success_s2c(linkage_recv_normal_level_success_s2c msg)
    {
        ShowRewards(msg.rewards);
        LINKAGE_ADDNORMAL.Publish();
        UpdateTips();
    }

    /// <summary>Does nothing, since the new score and level come in separate messages.</summary>
    public void recv_linkage_purchase_score_success_s2c(linkage_purchase_score_success_s2c msg) { }
    public void recv_linkage_recv_advanced_level_success_s2c(linkage_recv_advanced_level_success_s2c msg) => OpenRewards(msg.rewards);

    // Daily tasks

    public void recv_linkage_update_day_quest_s2c(linkage_update_day_quest_s2c msg)
    {
        m_data.UpdateOneDayTask(msg.quest);
        // Carries only the index of the slot, so a subscriber has to look up the task in the data.
        LINKAGE_UPDATEDAYTASK.Publish(msg.quest.index);
        UpdateTips();
    }

    public void recv_linkage_refresh_day_quest_success_s2c(linkage_refresh_day_quest_success_s2c msg) { }

    public void recv_linkage_add_day_quest_s2c(linkage_add_day_quest_s2c msg)
    {
        m_data.addDayTask(msg.quest);
        LINKAGE_ADDDAYTASK.Publish();
    }

    public void recv_linkage_refresh_all_quests_s2c(linkage_refresh_all_quests_s2c msg)
    {
        m_data.UpdateDayTask(msg.quests);
        LINKAGE_UPDATEALLTASK.Publish();
        UpdateTips();
    }

    public void recv_linkage_recv_day_quest_rewards_s2c(linkage_recv_day_quest_rewards_s2c msg) => OpenRewards(msg.rewards);

    // The story

    public void recv_linkage_update_step_comic_checked_s2c(linkage_update_step_comic_checked_s2c msg) => m_data.UpdateComic(msg.step, msg.comic_checked);

    public void recv_linkage_update_step_quest_s2c(linkage_update_step_quest_s2c msg)
    {
        m_data.UpdateStageTask(msg.quest);
        LINKAGE_UPDATEONCESTAGE.Publish(msg.quest);
        UpdateTips();
    }

    public void recv_linkage_update_step_s2c(linkage_update_step_s2c msg)
    {
        m_data.UpdateStage(msg.step, msg.quests);
        LINKAGE_UPDATESTAGE.Publish();
    }

    /// <summary>
    /// Publishes the same event as a change of the chapter, without an argument. Subscribers can't
    /// tell the two cases apart and have to read the chapters again.
    /// </summary>
    public void recv_linkage_add_step_quest_s2c(linkage_add_step_quest_s2c msg)
    {
        m_data.AddStage(msg.step_quest);
        LINKAGE_UPDATESTAGE.Publish();
    }

    public void recv_linkage_recv_step_quest_rewards_s2c(linkage_recv_step_quest_rewards_s2c msg) => OpenRewards(msg.rewards);
}
