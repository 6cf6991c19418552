/*
 * Handles the server's messages about the group, its invitations, battles, records and shop. A
 * typical handler first stores the change in m_data, then publishes an event, and last refreshes
 * the tip at the entrance. This order matters, because listeners such as the log window read the
 * new state back from the manager instead of from the event. Handlers that move the player to
 * another window leave the choice to OnGoEnterGroupChallenge, which goes by the stage in m_data.
 * When the player loses the group, OnLeaveTeam closes its windows.
 */
using static Shared.GroupChallengeDefine;

namespace Client;

public sealed partial class GroupChallengeManager
{
    public void recv_group_challenge_init_s2c(group_challenge_init_s2c msg) => m_data.InitData(msg);

    /// <summary>Replaces the group's data and reopens the group's windows, because they may show things that no longer exist.</summary>
    public void recv_group_challenge_reinit_s2c(group_challenge_reinit_s2c msg)
    {
        // Has to come before the event and the reopening below, since both work from the new data.
        m_data.ReInitData(msg);
        Event.GROUP_CHALLENGE_REINIT.Publish();
        UpdateEntranceTip();
        // During a battle the windows stay as they are. Otherwise they are reopened only if the
        // player has one of them open, so that nobody is pulled into the activity from elsewhere.
        if (!BattleManager.Instance.IsInbattleScene && groupWindows.Any(PopWindowManager.Instance.isOpen))
        {
            // Hides all three, because the new stage may call for a different window than the one
            // that was open. OnGoEnterGroupChallenge then opens the right one.
            foreach (var window in groupWindows) Hide(window);
            OnGoEnterGroupChallenge(false, 0);
        }
    }

    /// <summary>
    /// Windows that the server's reset closes. The log window is not among them, as it redraws
    /// itself on GROUP_CHALLENGE_REINIT.
    /// </summary>
    static readonly string[] groupWindows = [WndNameDefine.GROUP_CHALLENGE_PREPARE_WND, WndNameDefine.GROUP_CHALLENGE_CHOOSE_WND, WndNameDefine.GROUP_BATTLE_PREPARE_WND];

    public void recv_group_challenge_activity_start_s2c(group_challenge_activity_start_s2c msg) => m_data.UpdateOnActivityStart(msg);
    public void recv_group_challenge_activity_end_s2c(group_challenge_activity_end_s2c msg) => m_data.UpdateOnActivityEnd(msg);

    /// <summary>
    /// Reads nothing from the message. The window depends on the stage already stored in m_data:
    /// while that is still NULL, the entrance window opens instead of the preparation window.
    /// </summary>
    public void recv_group_challenge_create_success_s2c(group_challenge_create_success_s2c msg) => OnGoEnterGroupChallenge(false, 0);
    public void recv_group_challenge_auto_match_success_s2c(group_challenge_auto_match_success_s2c msg) => OnGoEnterGroupChallenge(false, 0);
    public void recv_group_challenge_join_s2c(group_challenge_join_s2c msg) => OnGoEnterGroupChallenge(false, 0);
    public void recv_group_challenge_update_entrance_s2c(group_challenge_update_entrance_s2c msg) => m_data.UpdateEntrance(msg);

    public void recv_group_challenge_update_stage_s2c(group_challenge_update_stage_s2c msg)
    {
        m_data.UpdateStage(msg);
        Event.GROUP_STAGE_UPDATE.Publish();
        // Players who have the preparation window open get no tip; it is for those who are
        // elsewhere when loading starts.
        if (msg.stage == (byte)Stage.LOADING && !PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND))
            SmallTipsManager.Instance.DoOpenStartGroupTip();
    }

    public void recv_group_challenge_update_prepare_stage_s2c(group_challenge_update_prepare_stage_s2c msg) =>
        m_data.p_prepare_data.UpdatePrepareStageData(msg.data);

    public void recv_group_challenge_add_member_s2c(group_challenge_add_member_s2c msg)
    {
        m_data.p_prepare_data.AddMember(msg.member);
        Event.GROUP_ADD_MEMBER.Publish(msg.member.role.roleid);
        // Only the leader is told by a message; other members get just the event.
        if (GetIsLeaderInGroupTeam()) Toast("GROUP_ADDMEMBER_LEADER_TIP_STR", msg.member.role.rolename);
    }

    public void recv_group_challenge_update_member_heros_s2c(group_challenge_update_member_heros_s2c msg)
    {
        m_data.p_prepare_data.UpdateMemberHeros(msg.roleid, msg.heros);
        // Carries the role ID, so that a listener can redraw this member alone.
        Event.GROUP_UPDATE_MEMBER.Publish(msg.roleid);
    }

    public void recv_group_challenge_update_ready_tag_s2c(group_challenge_update_ready_tag_s2c msg)
    {
        m_data.p_prepare_data.UpdatReadyTag(msg.roleid, msg.ready_tag);
        Event.GROUP_UPDATE_READYTAG.Publish(msg.roleid);
    }

    public void recv_group_challenge_delete_member_s2c(group_challenge_delete_member_s2c msg)
    {
        m_data.p_prepare_data.DeleteMember(msg.roleid);
        // Published after the deletion, so listeners have to work from the role ID and cannot look
        // the member up any more.
        Event.GROUP_DELETE_MEMBER.Publish(msg.roleid);
    }

    public void recv_group_challenge_update_prepare_self_cd_s2c(group_challenge_update_prepare_self_cd_s2c msg)
    {
        m_data.p_prepare_data.UpdatePrepareSelfCd(msg.is_in_prepare_cd, msg.prepare_self_cd);
        Event.GROUP_UPDATE_SELF_CD.Publish();
    }

    /// <summary>Ignores the message, since all members receive the change in a separate message.</summary>
    public void recv_group_challenge_devote_hero_success_s2c(group_challenge_devote_hero_success_s2c msg) { }
    /// <summary>
    /// The heroes change in recv_group_challenge_update_member_heros_s2c.
    /// </summary>
    public void recv_group_challenge_cancel_devote_hero_s2c(group_challenge_cancel_devote_hero_s2c msg) { }
    /// <summary>
    /// The ready mark changes in recv_group_challenge_update_ready_tag_s2c, for this message and
    /// the next.
    /// </summary>
    public void recv_group_challenge_ready_s2c(group_challenge_ready_s2c msg) { }
    public void recv_group_challenge_cancel_ready_s2c(group_challenge_cancel_ready_s2c msg) { }

    /// <summary>
    /// Only confirms the leader's action. The group's windows close in
    /// recv_group_challenge_disband_s2c.
    /// </summary>
    public void recv_group_challenge_disband_success_s2c(group_challenge_disband_success_s2c msg) => Toast("GROUP_DISBAND_SUC_TIP");
    public void recv_group_challenge_kick_success_s2c(group_challenge_kick_success_s2c msg) => Toast("GROUP_KICK_SUC_TIP");

    public void recv_group_challenge_quit_success_s2c(group_challenge_quit_success_s2c msg)
    {
        Toast("GROUP_QUIT_SUC_TIP");
        // Closes the windows, clears the team chat and may return the player to the town, but
        // leaves m_data alone. The stage changes only through the messages that update it.
        OnLeaveTeam();
    }

    public void recv_group_challenge_disband_s2c(group_challenge_disband_s2c msg)
    {
        OnLeaveTeam();
        ShowActivityMessage("GROUP_HADDISBAND_TIP_STR");
    }

    public void recv_group_challenge_be_kicked_s2c(group_challenge_be_kicked_s2c msg)
    {
        // Every reason other than BY_LEADER shows the text about running out of time.
        ShowActivityMessage(msg.type == (byte)BeKickOutReason.BY_LEADER ? "GROUP_BE_KICKOUT_TIP_STR" : "GROUP_BE_KICKOUT_OVER_TIME_TIP_STR");
        // Has to be read before OnLeaveTeam, which hides this window; afterwards it would be
        // false.
        var wasThere = PopWindowManager.Instance.isOpen(WndNameDefine.GROUP_CHALLENGE_PREPARE_WND);
        OnLeaveTeam();
        // Players who were preparing get the window for their current stage instead of being left
        // with none.
        if (wasThere) OnGoEnterGroupChallenge(false, 0);
    }

    /// <summary>
    /// The range is not stored; it exists only in the event.
    /// </summary>
    public void recv_group_challenge_invite_range_s2c(group_challenge_invite_range_s2c msg) => Event.GROUP_CHALLENGE_APPLY.Publish(msg.range);
    public void recv_group_challenge_invite_success_s2c(group_challenge_invite_success_s2c msg) => Toast("GROUP_APPLYSUC_STR");
    public void recv_group_challenge_someone_refuse_invite_s2c(group_challenge_someone_refuse_invite_s2c msg) => Toast("GROUP_REFUSE_TIP_STR", msg.name);
    /// <summary>
    /// Neither this handler nor the next takes the invitation off the list. That happens in
    /// recv_group_challenge_delete_invite_s2c.
    /// </summary>
    public void recv_group_challenge_agree_invite_s2c(group_challenge_agree_invite_s2c msg) => Event.GROUP_INVITED_AGREE.Publish(msg.roleid);
    public void recv_group_challenge_refuse_invite_s2c(group_challenge_refuse_invite_s2c msg) => Event.GROUP_INVITED_CLOSE.Publish(msg.roleid);

    public void recv_group_challenge_refuse_all_invite_s2c(group_challenge_refuse_all_invite_s2c msg)
    {
        m_data.DeleteAllInvited();
        Toast("GROUP_REFUSEINVATE_STR");
        // Listeners for closing and for deleting invitations are told separately, as they are for
        // single invitations.
        Event.GROUP_INVITED_CLOSEALL.Publish();
        Event.GROUP_INVITED_DELETE_ALL.Publish();
        UpdateEntranceTip();
    }

    public void recv_group_challenge_add_invite_s2c(group_challenge_add_invite_s2c msg)
    {
        m_data.AddInvite(msg.data);
        Event.GROUP_INVITED_ADD.Publish(msg.data.role.roleid);
        UpdateEntranceTip();
    }

    public void recv_group_challenge_update_invite_s2c(group_challenge_update_invite_s2c msg)
    {
        m_data.UpdateInvite(msg.data);
        Event.GROUP_INVITED_UPDATE.Publish(msg.data.role.roleid);
    }

    public void recv_group_challenge_delete_invite_s2c(group_challenge_delete_invite_s2c msg)
    {
        m_data.DeleteInvite(msg.roleid);
        Event.GROUP_INVITED_DELETE.Publish(msg.roleid);
        UpdateEntranceTip();
    }

    public void recv_group_challenge_update_challenge_stage_s2c(group_challenge_update_challenge_stage_s2c msg) =>
        m_data.p_challenge_data.UpdateChallengeStage(msg.data);

    public void recv_group_challenge_update_outpost_beaten_s2c(group_challenge_update_outpost_beaten_s2c msg)
    {
        m_data.p_challenge_data.UpdateOutpostBeaten(msg.outpostid, msg.battle_result);
        // Goes on only once the player has beaten all their outposts, so earlier results just
        // update the data.
        if (!GetSelfFinishOutpost()) return;
        // The window would appear in the middle of the battle, so the flag postpones it. After the
        // battle, BackFormBattle calls OnGoEnterGroupChallenge, which sees the flag and calls
        // ShowSelfChallengeSuc, and that clears it. OnLeaveTeam drops it too.
        if (BattleManager.Instance.IsInbattleScene) m_isshowselffin = true;
        else ShowSelfChallengeSuc();
    }

    /// <summary>
    /// Spreads the members, so the window receives each one as an argument of its own and not a
    /// single list.
    /// </summary>
    public void recv_group_challenge_battle_situation_s2c(group_challenge_battle_situation_s2c msg) =>
        Open(WndNameDefine.GROUP_BATTLE_LOG_WND, [.. msg.members]);

    public void recv_group_challenge_video_s2c(group_challenge_video_s2c msg) =>
        BattleManager.Instance.createReplyFromServer(msg.data, BattleType.GROUP_CHALLENGE, BattleManager.ReplayType.SERVER_REPLAY);

    public void recv_group_challenge_add_record_s2c(group_challenge_add_record_s2c msg)
    {
        m_data.addRecord(msg.record);
        // The log window ignores the record in the event and reads the whole list again, so the
        // record must already be stored.
        Event.GROUP_RECORD_ADD.Publish(msg.record);
        UpdateEntranceTip();
    }

    public void recv_group_challenge_update_record_s2c(group_challenge_update_record_s2c msg)
    {
        m_data.UpdateRecord(msg.record);
        Event.GROUP_RECORD_UPDATE.Publish(msg.record);
        UpdateEntranceTip();
    }

    public void recv_group_challenge_delete_record_s2c(group_challenge_delete_record_s2c msg)
    {
        m_data.deleteRecord(msg.groupid);
        // The log window answers this event by going back to its first record.
        Event.GROUP_RECORD_DELETE.Publish(msg.groupid);
        UpdateEntranceTip();
    }

    public void recv_group_challenge_update_record_reward_s2c(group_challenge_update_record_reward_s2c msg)
    {
        // Changes only the points and goodwill of a stored record, found by its group ID.
        m_data.UpdateLogData(msg.groupid, msg.group_point, msg.goodwill);
        Event.GROUP_LOGRECORDCHANEG.Publish(msg.groupid);
        UpdateEntranceTip();
    }

    /// <summary>
    /// Only shows the rewards. The record itself is changed by the messages that update or delete
    /// records.
    /// </summary>
    public void recv_group_challenge_recv_reward_s2c(group_challenge_recv_reward_s2c msg) =>
        ItemManager.Instance.OpenRewards(msg.rewards, (int)RewardGetDefine.RewardGetType.FROM_INSTANCE_PASS);

    /// <summary>
    /// Adding and updating take the same path, so m_data.UpdateMall has to cope with items that
    /// have no entry yet.
    /// </summary>
    public void recv_group_challenge_mall_add_bought_s2c(group_challenge_mall_add_bought_s2c msg) => UpdateMall(msg.data);
    public void recv_group_challenge_mall_update_bought_s2c(group_challenge_mall_update_bought_s2c msg) => UpdateMall(msg.data);
    /// <summary>
    /// Shows the bought items only; the number of purchases arrives in the two messages above.
    /// </summary>
    public void recv_group_challenge_mall_buy_success_s2c(group_challenge_mall_buy_success_s2c msg) => ItemManager.Instance.OpenRewards(msg.rewards);

    public void recv_group_challenge_mall_clear_bought_s2c(group_challenge_mall_clear_bought_s2c msg)
    {
        m_data.ClearMall();
        Event.GROUP_MALL_UPDATE.Publish();
    }

    void UpdateMall(gc_mall_bought bought)
    {
        m_data.UpdateMall(bought);
        Event.GROUP_MALL_UPDATE.Publish();
    }

    /// <summary>
    /// Handlers call this after changing m_data, so that the tip is worked out from the new state.
    /// </summary>
    static void UpdateEntranceTip() => ExploreManager.Instance.UpdateChangeEntranceTipShow();
    /// <summary>Shows a message that starts with the name of the activity, so that players do not confuse this group with other teams.</summary>
    static void ShowActivityMessage(string key) => FlyWordManager.Instance.showSystemTips($"{Text("Common_MAOHAO_Str", Text("GROUP_TITLE_STR"))} {Text(key)}");

    static void Toast(string key, params object[] words) => Notify(key, words);
}
