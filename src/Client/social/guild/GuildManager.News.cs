/*
 * Receives the server's guild messages and turns them into stored state, notices and events.
 * Handlers that change m_data or m_mallData do so before they publish, so subscribers that read
 * from the manager find the new state. Others store nothing and just pass the message's content to
 * whoever is subscribed. When an update shows that the player has lost the guild, the windows for
 * members are closed and the guild chat is cleared.
 */
using static Client.Event;

namespace Client;

public sealed partial class GuildManager
{
    public void recv_guild_init_s2c(guild_init_s2c msg)
    {
        m_data.initData(msg);
        // Sets the field directly instead of calling SetNoticeHadNew, so no GUILD_HELP_NOTICE
        // event is published at this point.
        m_hadnewhelpnotice = GetNeedHelp();
    }

    public void recv_guild_reinit_s2c(guild_reinit_s2c msg)
    {
        m_data.reinitData(msg);
        // Can only switch the notice off. If help is still needed, the notice stays as it was, so
        // one that was dismissed does not come back.
        if (!GetNeedHelp()) SetNoticeHadNew(false);
    }

    public void recv_guild_update_info_s2c(guild_update_info_s2c msg)
    {
        // Must be read before the update, which can overwrite the id.
        var before = m_data.p_guildid;
        m_data.update(msg.kvlist);
        // Only the change from a guild to none goes further. An id going from 0 to 7 means joining
        // and 7 to 7 an ordinary update, so both return here, while 7 to 0 closes the windows.
        if (before == 0 || isHaveGuild()) return;
        CloseMemberWindows();
        // Uses a type of notice that waits for the end of a scene change. If the player is on the territory of the former guild, the game now takes
        // the player back to the town. A normal notice would be missed during this scene change.
        FlyWordManager.Instance.showEvaluateTip(Text("GUILD_LEVELGUILD_STR"));
    }

    public void recv_guild_create_success_s2c(guild_create_success_s2c msg)
    {
        Notify("GUILD_CREATESUC_STR");
        GUILD_OWNER.Publish();
    }

    /// <summary>
    /// Passes on the error number without looking at it, so the subscriber has to tell success from
    /// failure.
    /// </summary>
    public void recv_guild_check_name_s2c(guild_check_name_s2c msg) => GUILD_CHANGENAME.Publish(msg.errno);
    public void recv_guild_check_code_s2c(guild_check_code_s2c msg) => GUILD_CHANGECODE.Publish(msg.errno);

    public void recv_guild_modify_name_success_s2c(guild_modify_name_success_s2c msg)
    {
        Notify("GUILD_CHANGENAMESUC_STR");
        GUILD_CHANGENAMESUC.Publish(msg.name);
    }

    public void recv_guild_modify_code_success_s2c(guild_modify_code_success_s2c msg)
    {
        Notify("GUILD_CHANGECODESUC_STR");
        GUILD_CHANGECODESUC.Publish(msg.code);
    }

    public void recv_guild_modify_option_success_s2c(guild_modify_option_success_s2c msg)
    {
        Notify("GUILD_CHANGEINFOSUC_STR");
        // Carries no values. Subscribers such as GuildInfoPanel read GuildData again.
        GUILD_CHANGEINFO.Publish();
    }

    public void recv_guild_modify_notice_s2c(guild_modify_notice_s2c msg)
    {
        Notify("GUILD_CHANGENOTICESUC_STR");
        GUILD_CHANGENOTICE.Publish(msg.notice);
    }

    /// <summary>
    /// Subscribers receive the four lists by position, so their order must stay the same here and
    /// in every handler.
    /// </summary>
    public void recv_guild_unlock_symbol_s2c(guild_unlock_symbol_s2c msg) =>
        GUILD_UNLOCKSYMBOL.Publish(msg.bg_images, msg.bg_colors, msg.patterns, msg.pattern_colors);

    public void recv_guild_list_s2c(guild_list_s2c msg) => GUILD_APPLYLIST.Publish(msg.list);
    /// <summary>
    /// Has an event of its own, so that a window can add these entries to its list instead of
    /// replacing it.
    /// </summary>
    public void recv_guild_list_append_s2c(guild_list_append_s2c msg) => GUILD_APPLYLISTADD.Publish(msg.list);
    public void recv_guild_search_list_s2c(guild_search_list_s2c msg) => GUILD_SEARCHAPPLYLIST.Publish(msg.list);
    public void recv_guild_update_gbase_info_s2c(guild_update_gbase_info_s2c msg) => GUILD_UPDATEAPPLY.Publish(msg.data);
    public void recv_guild_applied_list_s2c(guild_applied_list_s2c msg) => GUILD_APPLYHISTORYLIST.Publish(msg.list);

    public void recv_guild_join_success_s2c(guild_join_success_s2c msg)
    {
        Notify("GUILD_JOINISUC_STR");
        GUILD_JOINSUC.Publish(msg.guildid);
        MarlSDK.track_event("af_community_entry", "");
    }

    /// <summary>Ignores the message, since <see cref="recv_guild_add_applied_s2c"/> updates the list of applications.</summary>
    public void recv_guild_send_apply_success_s2c(guild_send_apply_success_s2c msg) { }

    public void recv_guild_add_applied_s2c(guild_add_applied_s2c msg)
    {
        // Comes before the event, so that a subscriber who asks for the player's applications
        // already finds this one.
        m_data.AddApplyList(msg.guildid);
        GUILD_ADDAPPLY.Publish(msg.guildid);
    }

    public void recv_guild_delete_applied_s2c(guild_delete_applied_s2c msg)
    {
        m_data.DeleteList(msg.guildid);
        GUILD_DELETEAPPLY.Publish(msg.guildid);
    }

    public void recv_guild_clear_applied_s2c(guild_clear_applied_s2c msg)
    {
        // Copies the ids first, because GetApplyList gives access to the stored list itself. After
        // Clear, a loop over that list would find nothing to publish.
        long[] waiting = [.. m_data.GetApplyList()];
        m_data.GetApplyList().Clear();
        // Publishes one event for each guild, so windows can treat this like single deletions. The
        // stored list is already empty when the first event goes out.
        foreach (var guild in waiting) GUILD_DELETEAPPLY.Publish(guild);
    }

    public void recv_guild_members_s2c(guild_members_s2c msg) => GUILD_MEMBERLIST.Publish(msg.be_applied_count, msg.list);
    public void recv_guild_update_member_s2c(guild_update_member_s2c msg) => GUILD_MEMBERUPDATE.Publish(msg.data);
    public void recv_guild_delete_memeber_s2c(guild_delete_memeber_s2c msg) => GUILD_MEMBERDELETE.Publish(msg.roleid);
    public void recv_guild_add_member_s2c(guild_add_member_s2c msg) => GUILD_MEMBERADD.Publish(msg.data);
    public void recv_guild_be_applied_s2c(guild_be_applied_s2c msg) => GUILD_PEOPLEAPPLYLIST.Publish(msg.list);
    public void recv_guild_be_applied_delete_s2c(guild_be_applied_delete_s2c msg) => GUILD_PEOPLEAPPLYDELETE.Publish(msg.roleid);
    /// <summary>Ignores the message, since <see cref="recv_guild_be_applied_delete_s2c"/> removes the application.</summary>
    public void recv_guild_agree_apply_s2c(guild_agree_apply_s2c msg) { }
    public void recv_guild_refuse_apply_s2c(guild_refuse_apply_s2c msg) { }

    public void recv_guild_update_be_applied_count_s2c(guild_update_be_applied_count_s2c msg)
    {
        // Must be stored before the event, since GuildInfoWnd takes the count for its badge from
        // GuildData and not from the event.
        m_data.p_applyCount = msg.be_applied_count;
        GUILD_APPLYUNM.Publish(msg.be_applied_count);
    }

    public void recv_guild_promotion_success_s2c(guild_promotion_success_s2c msg) => GUILD_LEVELUP.Publish(msg.target_roleid);
    public void recv_guild_demotion_success_s2c(guild_demotion_success_s2c msg) => GUILD_LEVELDOWN.Publish(msg.target_roleid);
    public void recv_guild_kick_member_success_s2c(guild_kick_member_success_s2c msg) => GUILD_EXPEL.Publish(msg.roleid);
    /// <summary>
    /// Unlike the events for promotion and demotion, this one names no member, so subscribers
    /// cannot learn from it who the new leader is.
    /// </summary>
    public void recv_guild_transfer_leader_success_s2c(guild_transfer_leader_success_s2c msg) => GUILD_TRANSFERLEADER.Publish();

    public void recv_guild_quit_success_s2c(guild_quit_success_s2c msg)
    {
        // CloseMemberWindows clears the same channel when the guild's id becomes 0. Clearing it
        // here too means the chat does not have to wait for that update.
        ChatManager.Instance.clearDataByChanel(ChatChannelType.GUILD);
        GUILD_LEAVE.Publish();
    }

    /// <summary>
    /// GuildInfoWnd closes itself on this event. The other windows for members are closed by
    /// CloseMemberWindows once an update sets the guild's id to 0.
    /// </summary>
    public void recv_guild_disband_success_s2c(guild_disband_success_s2c msg) => GUILD_BERAK.Publish();

    public void recv_guild_achieves_s2c(guild_achieves_s2c msg) => GUILD_ACHIEVE.Publish(msg.list);
    public void recv_guild_logs_s2c(guild_logs_s2c msg) => GUILD_LOGS.Publish(msg.list);
    public void recv_guild_help_list_s2c(guild_help_list_s2c msg) => GUILD_HELPLIST.Publish(msg.score_today, msg.add_score, msg.list);

    public void recv_guild_help_all_s2c(guild_help_all_s2c msg)
    {
        Notify("GUILD_HELPALL_SCU_STR");
        GUILD_HELPSUC.Publish(msg.add_score);
    }

    public void recv_guild_mall_init_s2c(guild_mall_init_s2c msg) => m_mallData.InitData(msg);
    public void recv_guild_mall_reinit_s2c(guild_mall_reinit_s2c msg) => m_mallData.ReInitData(msg);

    public void recv_guild_mall_clear_bought_s2c(guild_mall_clear_bought_s2c msg)
    {
        m_mallData.ClearBought();
        // Names no article, because the counts of all of them have changed. The handlers for a
        // single article publish its id instead.
        GUILD_MALL_REFRESH_ALL.Publish();
    }

    public void recv_guild_mall_add_bought_s2c(guild_mall_add_bought_s2c msg)
    {
        // Expects an article without a record. AddBought appends without searching, and
        // GetHadBoughtTimes reads only the first match.
        m_mallData.AddBought(msg.data);
        GUILD_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    public void recv_guild_mall_update_bought_s2c(guild_mall_update_bought_s2c msg)
    {
        m_mallData.UpdateBought(msg.data);
        GUILD_MALL_BOUGHE_UPDATE.Publish(msg.data.id);
    }

    /// <summary>
    /// Only shows the rewards. The number of purchases changes through the messages that add or
    /// update a record.
    /// </summary>
    public void recv_guild_mall_buy_success_s2c(guild_mall_buy_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    /// <summary>
    /// Windows that only guild members may see, in the order in which they are closed when the player leaves the guild. Each window comes before the
    /// one from which it was opened.
    /// </summary>
    static readonly string[] membersWindows =
    [
        WndNameDefine.GUILDMYSTER_BOX_WND, WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND, WndNameDefine.GUILDMYSTER_SIGNUP_WND, WndNameDefine.GUILDMYSTER_WND,
        WndNameDefine.GUILD_CHOOSEICON_WND, WndNameDefine.GUILD_CHANGECODE, WndNameDefine.GUILD_CHANGENAME, WndNameDefine.GUILD_CHANGENOTICE_WND, WndNameDefine.GUILD_CAHNGEGUILD_WND,
        WndNameDefine.GUILD_APPLY_WND, WndNameDefine.GUILD_LIMIT_WND, WndNameDefine.GUILD_LEVEL_WND, WndNameDefine.GUILD_MEMBERCONTRAL_WND, WndNameDefine.GUILD_CONTRAL_WND,
        WndNameDefine.GUILD_HELP_WND, WndNameDefine.GUILD_DONATEAPPLY_WND, WndNameDefine.GUILD_DONATELOG_WND, WndNameDefine.GUILD_DONATELIST_WND,
        WndNameDefine.GUILD_WIDGET_WND, WndNameDefine.GUILD_JOIN_WND, WndNameDefine.GUILD_INFO_WND,
    ];

    /// <summary>
    /// Hides just the windows listed in membersWindows, so a new window for members has to be added
    /// there, ahead of the one that opens it.
    /// </summary>
    static void CloseMemberWindows()
    {
        foreach (var name in membersWindows) PopWindowManager.Instance.hide(name, false);
        ChatManager.Instance.clearDataByChanel(ChatChannelType.GUILD);
    }
}
