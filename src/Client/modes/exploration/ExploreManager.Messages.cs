namespace Client;

// Handles messages that only need to update the data and publish an event.
public sealed partial class ExploreManager
{
    const int AllHeroesDown = GameValueDefine.ERROR_EXPLORE_ALL_DEAD_ID;

    public void recv_explore_error_s2c(explore_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        if (msg.errno == AllHeroesDown) Event.EXPLORE_ALLHERO_DEAD_TIP.Publish();
    }

    public void recv_explore_init_s2c(explore_init_s2c msg) => m_data.InitExploreData(msg);

    public void recv_explore_reinit_s2c(explore_reinit_s2c msg)
    {
        m_data.ReInitExploreData(msg);
        Event.EXPLORE_REINIT.Publish();
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIGHTTIP);
    }

    public void recv_explore_is_in_explore_update_s2c(explore_is_in_explore_update_s2c msg)
    {
        m_data.UpdateIsInExploreUpdate(msg.is_in_explore);
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIGHTTIP);
    }

    public void recv_explore_chapter_quest_add_s2c(explore_chapter_quest_add_s2c msg)
    {
        m_data.AddChapterQuest(msg.quest);
        Event.EXPLORE_ADD_CHAPTER_QUEST.Publish(msg.quest.chapter);
    }

    public void recv_explore_chapter_quest_update_s2c(explore_chapter_quest_update_s2c msg)
    {
        m_data.UpdateChapterQuest(msg);
        Event.EXPLORE_CHAPTER_QUEST_UPDATE_PROGRESS.Publish(msg.chapter, msg.cur_quest);
    }

    public void recv_explore_chapter_pass_recv_tag_update_s2c(explore_chapter_pass_recv_tag_update_s2c msg)
    {
        m_data.UpdateChapterPassRecvTag(msg);
        Event.EXPLORE_CHAPTER_QUEST_PASS_REWARD_RECV.Publish(msg.chapter, msg.recv_tag);
    }

    public void recv_explore_section_pass_data_add_s2c(explore_section_pass_data_add_s2c msg)
    {
        m_data.AddSectionPass(msg.data);
        BrindleSDK.track_stage(msg.data.section, false);
        MarlSDK.track_event("af_level_achieved_stage", $"{msg.data.section}");
    }

    public void recv_explore_section_pass_data_update_s2c(explore_section_pass_data_update_s2c msg) => m_data.UpdateSectionPass(msg.data);
    public void recv_explore_update_member_count_heroids_s2c(explore_update_member_count_heroids_s2c msg) => m_data.UpdateMemberCountHeroIds(msg.count_heroids);
    public void recv_explore_sweep_success_s2c(explore_sweep_success_s2c msg) => Event.EXPLORE_SWEEP_SUC.Publish(msg);
    public void recv_explore_quest_recv_box_success_s2c(explore_quest_recv_box_success_s2c msg) => PopWindowManager.Instance.hide(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, false);

    // Messages about the team and the items that the team has found. If a message arrives after the player has left the level, the message does not
    // change any data.

    public void recv_explore_addition_add_s2c(explore_addition_add_s2c msg)
    {
        if (m_sectiondata?.AddAddition(msg.addition) is { } added) Event.EXPLORE_ADD_ADDITION.Publish(added);
    }

    public void recv_explore_addition_delete_s2c(explore_addition_delete_s2c msg)
    {
        m_sectiondata?.DelAddition(msg.id);
        Event.EXPLORE_DEL_ADDITION.Publish(msg.id);
    }

    public void recv_explore_addition_update_s2c(explore_addition_update_s2c msg)
    {
        m_sectiondata?.UpdateAddition(msg.addition);
        Event.EXPLORE_UPDATE_ADDITION.Publish(msg.addition);
    }

    public void recv_explore_trophy_add_s2c(explore_trophy_add_s2c msg)
    {
        m_sectiondata?.AddTrophyList(msg.list);
        Event.EXPLORE_ADD_TROPHY.Publish(msg.list);
    }

    public void recv_explore_trophy_update_s2c(explore_trophy_update_s2c msg)
    {
        m_sectiondata?.UpdateTrophyList(msg.list);
        Event.EXPLORE_UPDATE_TROPHY.Publish(msg.list);
    }

    public void recv_explore_hero_relived_times_update_s2c(explore_hero_relived_times_update_s2c msg)
    {
        m_sectiondata?.UpdateHeroRelivedTimes(msg.times);
        Event.EXPLORE_HERO_RELIVED_TIMES.Publish();
    }

    public void recv_explore_hero_relive_success_s2c(explore_hero_relive_success_s2c msg) => Notify("EXPLORE_HERO_RELIVE_SUCCESS_TIP");
    public void recv_explore_hp_changed_s2c(explore_hp_changed_s2c msg) => Event.EXPLORE_HERO_HP_UPDATE.Publish(msg.heroids.ToList());

    public void recv_explore_collect_recv_success_s2c(explore_collect_recv_success_s2c msg) => Event.EXPLORE_COLLECT_RECV_SUC.Publish(msg);
    public void recv_explore_camp_search_success_s2c(explore_camp_search_success_s2c msg) => Event.EXPLORE_CAMP_SEARCH_SUC.Publish();
    public void recv_explore_camp_update_left_replenish_times_s2c(explore_camp_update_left_replenish_times_s2c msg) => Event.EXPLORE_CAMP_CURE_LEFT_TIMES_CHANGE.Publish(msg.left_times);
    public void recv_explore_intimacy_event_option_success_s2c(explore_intimacy_event_option_success_s2c msg) => Event.EXPLORE_FAVOR_OPTION_CHOOSE.Publish(msg);

    public void recv_explore_star_mall_buy_success_s2c(explore_star_mall_buy_success_s2c msg)
    {
        Event.EXPLORE_STARMELL_BOUGHT_SUC.Publish(msg.id);
        ItemManager.Instance.OpenRewards(msg.rewards);
    }

    public void recv_explore_stuff_arm_new_success_s2c(explore_stuff_arm_new_success_s2c msg) => Event.EXPLORE_STUFF_ARMNEW_SUC.Publish();
    public void recv_explore_stuff_options_choose_s2c(explore_stuff_options_choose_s2c msg) => Event.EXPLORE_STUFF_CHOOSE_SUC.Publish(msg.choose_stuff_protoid);
    public void recv_explore_new_stuff_discard_s2c(explore_new_stuff_discard_s2c msg) => Event.EXPLORE_STUFF_DISCARD_SUC.Publish();
    public void recv_explore_stuff_effect_obtain_items_s2c(explore_stuff_effect_obtain_items_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);
}
