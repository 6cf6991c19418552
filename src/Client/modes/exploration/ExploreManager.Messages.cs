namespace Client;

// What the servers say and only records and windows need to know.
public sealed partial class ExploreManager
{
    const int AllHeroesDown = GameValueDefine.ERROR_EXPLORE_ALL_DEAD_ID;

    public void recv_explore_error_s2c(explore_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        if (msg.errno == AllHeroesDown) Tell(EventCenterType.EXPLORE_ALLHERO_DEAD_TIP);
    }

    public void recv_explore_init_s2c(explore_init_s2c msg) => m_data.InitExploreData(msg);

    public void recv_explore_reinit_s2c(explore_reinit_s2c msg)
    {
        m_data.ReInitExploreData(msg);
        Tell(EventCenterType.EXPLORE_REINIT);
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIGHTTIP);
    }

    public void recv_explore_is_in_explore_update_s2c(explore_is_in_explore_update_s2c msg)
    {
        m_data.UpdateIsInExploreUpdate(msg.is_in_explore);
        UICenterManager.Instance.UpdataTips(MainUIDefine.FIGHTTIP);
    }

    // Chapters and levels

    public void recv_explore_chapter_quest_add_s2c(explore_chapter_quest_add_s2c msg)
    {
        m_data.AddChapterQuest(msg.quest);
        Tell(EventCenterType.EXPLORE_ADD_CHAPTER_QUEST, msg.quest.chapter);
    }

    public void recv_explore_chapter_quest_update_s2c(explore_chapter_quest_update_s2c msg)
    {
        m_data.UpdateChapterQuest(msg);
        Tell(EventCenterType.EXPLORE_CHAPTER_QUEST_UPDATE_PROGRESS, msg.chapter, msg.cur_quest);
    }

    public void recv_explore_chapter_pass_recv_tag_update_s2c(explore_chapter_pass_recv_tag_update_s2c msg)
    {
        m_data.UpdateChapterPassRecvTag(msg);
        Tell(EventCenterType.EXPLORE_CHAPTER_QUEST_PASS_REWARD_RECV, msg.chapter, msg.recv_tag);
    }

    public void recv_explore_section_pass_data_add_s2c(explore_section_pass_data_add_s2c msg)
    {
        m_data.AddSectionPass(msg.data);
        BrindleSDK.track_stage(msg.data.section, false);
        MarlSDK.track_event("af_level_achieved_stage", $"{msg.data.section}");
    }

    public void recv_explore_section_pass_data_update_s2c(explore_section_pass_data_update_s2c msg) => m_data.UpdateSectionPass(msg.data);
    public void recv_explore_update_member_count_heroids_s2c(explore_update_member_count_heroids_s2c msg) => m_data.UpdateMemberCountHeroIds(msg.count_heroids);
    public void recv_explore_sweep_success_s2c(explore_sweep_success_s2c msg) => Tell(EventCenterType.EXPLORE_SWEEP_SUC, msg);
    public void recv_explore_quest_recv_box_success_s2c(explore_quest_recv_box_success_s2c msg) => PopWindowManager.Instance.hide(WndNameDefine.COMMON_BOX_REWARD_WND_NAME, false);

    // The team and what it carries. What comes for a level that has been left changes nothing.

    public void recv_explore_addition_add_s2c(explore_addition_add_s2c msg)
    {
        if (m_sectiondata?.AddAddition(msg.addition) is { } added) Tell(EventCenterType.EXPLORE_ADD_ADDITION, added);
    }

    public void recv_explore_addition_delete_s2c(explore_addition_delete_s2c msg)
    {
        m_sectiondata?.DelAddition(msg.id);
        Tell(EventCenterType.EXPLORE_DEL_ADDITION, msg.id);
    }

    public void recv_explore_addition_update_s2c(explore_addition_update_s2c msg)
    {
        m_sectiondata?.UpdateAddition(msg.addition);
        Tell(EventCenterType.EXPLORE_UPDATE_ADDITION, msg.addition);
    }

    public void recv_explore_trophy_add_s2c(explore_trophy_add_s2c msg)
    {
        m_sectiondata?.AddTrophyList(msg.list);
        Tell(EventCenterType.EXPLORE_ADD_TROPHY, [.. msg.list]);
    }

    public void recv_explore_trophy_update_s2c(explore_trophy_update_s2c msg)
    {
        m_sectiondata?.UpdateTrophyList(msg.list);
        Tell(EventCenterType.EXPLORE_UPDATE_TROPHY, [.. msg.list]);
    }

    public void recv_explore_hero_relived_times_update_s2c(explore_hero_relived_times_update_s2c msg)
    {
        m_sectiondata?.UpdateHeroRelivedTimes(msg.times);
        Tell(EventCenterType.EXPLORE_HERO_RELIVED_TIMES);
    }

    public void recv_explore_hero_relive_success_s2c(explore_hero_relive_success_s2c msg) => FlyWordManager.Instance.showSystemTipsWithLanguageKey("EXPLORE_HERO_RELIVE_SUCCESS_TIP");
    public void recv_explore_hp_changed_s2c(explore_hp_changed_s2c msg) => Tell(EventCenterType.EXPLORE_HERO_HP_UPDATE, msg.heroids.ToList());

    // Sites

    public void recv_explore_collect_recv_success_s2c(explore_collect_recv_success_s2c msg) => Tell(EventCenterType.EXPLORE_COLLECT_RECV_SUC, msg);
    public void recv_explore_camp_search_success_s2c(explore_camp_search_success_s2c msg) => Tell(EventCenterType.EXPLORE_CAMP_SEARCH_SUC);
    public void recv_explore_camp_update_left_replenish_times_s2c(explore_camp_update_left_replenish_times_s2c msg) => Tell(EventCenterType.EXPLORE_CAMP_CURE_LEFT_TIMES_CHANGE, msg.left_times);
    public void recv_explore_intimacy_event_option_success_s2c(explore_intimacy_event_option_success_s2c msg) => Tell(EventCenterType.EXPLORE_FAVOR_OPTION_CHOOSE, msg);

    public void recv_explore_star_mall_buy_success_s2c(explore_star_mall_buy_success_s2c msg)
    {
        Tell(EventCenterType.EXPLORE_STARMELL_BOUGHT_SUC, msg.id);
        ShowRewards(msg.rewards);
    }

    public void recv_explore_stuff_arm_new_success_s2c(explore_stuff_arm_new_success_s2c msg) => Tell(EventCenterType.EXPLORE_STUFF_ARMNEW_SUC);
    public void recv_explore_stuff_options_choose_s2c(explore_stuff_options_choose_s2c msg) => Tell(EventCenterType.EXPLORE_STUFF_CHOOSE_SUC, msg.choose_stuff_protoid);
    public void recv_explore_new_stuff_discard_s2c(explore_new_stuff_discard_s2c msg) => Tell(EventCenterType.EXPLORE_STUFF_DISCARD_SUC);
    public void recv_explore_stuff_effect_obtain_items_s2c(explore_stuff_effect_obtain_items_s2c msg) => ShowRewards(msg.rewards);
}
