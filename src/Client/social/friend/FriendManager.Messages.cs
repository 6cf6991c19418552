namespace Client;

public sealed partial class FriendManager
{
    public void send_add_friend_c2s(long roleid, int type)
    {
        if (type == (int)FriendType.BLACKLIST) m_removedRole = roleid;
        FriendPacket.send_add_friend_c2s((byte)type, roleid);
    }

    public void send_delete_friend_c2s(long roleid, int type)
    {
        m_removedRole = roleid;
        FriendPacket.send_delete_friend_c2s(roleid, (byte)type);
    }

    public void recv_friend_error_s2c(friend_error_s2c msg)
    {
        (m_waitStranger, m_removedRole) = (false, 0);
        FlyWordManager.Instance.showSystemError(msg.errno, true);
    }

    public void recv_init_friend_s2c(init_friend_s2c msg) => m_data.initData(msg.relation, msg.apply_roleids, msg.be_applied_list);

    public void recv_reinit_friend_s2c(reinit_friend_s2c msg)
    {
        const long nobody = 0;
        recv_init_friend_s2c(msg);
        PopWindowManager.Instance.getWndByname(WndNameDefine.FRIEND_WND)?.Refresh();
        Event.FRIEND_UPDATE.Publish(nobody);
    }

    public void recv_update_friend_s2c(update_friend_s2c msg) => m_data.UpdateValue(msg.f_attrs);

    public void recv_add_friend_s2c(add_friend_s2c msg)
    {
        var (roleid, type) = (msg.relation.roleid, msg.relation.type);
        // Whether the user caused the change. If the user's friend request to the other player was still open, the other player caused the change by
        // accepting the request.
        var isOwn = !FriendIsApplied(roleid);
        m_data.AddFriend(msg.relation);
        UpdateAddTips(type, isOwn);
        if (type == (int)FriendType.STRANGER && m_waitStranger && roleid == m_waitheroid)
        {
            m_waitStranger = false;
            ShowTalk(roleid);
        }
        Event.FRIEND_ADD.Publish(roleid, type);
    }

    public void recv_delete_friend_s2c(delete_friend_s2c msg)
    {
        m_data.DeleteFriend(msg.roleid, msg.type);
        // Marks the private conversation as read if the other player is neither a friend nor a recent contact any longer. The user can no longer open
        // the conversation, so its lines would stay unread forever.
        if (!FriendIsExc(msg.roleid, FriendType.FRIEND) && !FriendIsExc(msg.roleid, FriendType.STRANGER))
            ChatManager.Instance.data.MarkPrivateAsRead(msg.roleid);
        UpdateDeleteTips(msg.type, msg.roleid == m_removedRole);
        if (msg.roleid == m_removedRole) m_removedRole = 0;
        Event.FRIEND_DELETE.Publish(msg.roleid, msg.type);
    }

    /// <summary>Ignores the message, since <see cref="recv_delete_friend_s2c"/> removes the friend.</summary>
    public void recv_friend_delete_success_s2c(friend_delete_success_s2c msg) { }

    public void recv_friend_send_gift_success_s2c(friend_send_gift_success_s2c msg) => Notify("FRIEND_SEND_SUC");

    public void recv_friend_recv_gift_success_s2c(friend_recv_gift_success_s2c msg) => ShowGift("FRIEND_RECIVE_SUC", msg.rewards);

    public void recv_friend_recv_all_gift_success_s2c(friend_recv_all_gift_success_s2c msg) => ShowGift("FRIEND_RECIVEALL_SUC", msg.rewards);

    public void recv_friend_send_request_success_s2c(friend_send_request_success_s2c msg) => Notify("FRIEND_REQUEST_SUC");

    public void recv_friend_be_apply_s2c(friend_be_apply_s2c msg) => Event.FRIENFRECEIVE_ADD.Publish(m_data.AddApplyList(msg.relation));

    public void recv_friend_agree_success_s2c(friend_agree_success_s2c msg) => m_data.DeleteApply(msg.roleid);

    public void recv_friend_delete_be_apply_s2c(friend_delete_be_apply_s2c msg) => Event.FRIENFRECEIVE_DELATE.Publish(m_data.removeApplyRole(msg.roleid));

    /// <summary>Ignores the message, since the server also sends a separate message for each answered request.</summary>
    public void recv_friend_agree_all_success_s2c(friend_agree_all_success_s2c msg) { }

    public void recv_friend_refuse_all_success_s2c(friend_refuse_all_success_s2c msg) { }

    public void recv_friend_recommend_s2c(friend_recommend_s2c msg)
    {
        m_data.InitRequest(msg.list);
        Event.FRIENDREQUEST.Publish();
    }

    public void recv_friend_add_apply_s2c(friend_add_apply_s2c msg)
    {
        m_data.AddApplied(msg.roleid);
        Event.FRIENFAPPLIED_ADD.Publish(msg.roleid);
    }

    public void recv_friend_delete_apply_s2c(friend_delete_apply_s2c msg)
    {
        m_data.DeleteApplied(msg.roleid);
        Event.FRIENFAPPLIED_DELETE.Publish(msg.roleid);
    }

    public void recv_friend_search_player_result_s2c(friend_search_player_result_s2c msg)
    {
        if (msg.list.Length == 0) Notify("FRIEND_NONESEARCH_STR");
        else Event.FRIEND_SEARCH.Publish(msg.list);
    }

    /// <param name="isOwn">Whether the change is the result of the user's own action. If so, a running tutorial is stopped.</param>
    public void UpdateAddTips(int type, bool isOwn = true) => ShowRelationMessage((FriendType)type, isOwn, "FRIEND_ADDFRIEND_STR", "FRIEND_ADDBLAKC_STR");

    public void UpdateDeleteTips(int type, bool isOwn = true) =>
        ShowRelationMessage((FriendType)type, isOwn, "FRIEND_DELETEFRIEND_STR", "FRIEND_DELETEBLACK_STR");

    static void ShowRelationMessage(FriendType type, bool isOwn, string ofFriend, string ofIgnored)
    {
        if (type is not (FriendType.FRIEND or FriendType.BLACKLIST)) return;
        var text = Text(type == FriendType.FRIEND ? ofFriend : ofIgnored);
        if (isOwn) FlyWordManager.Instance.showSystemTipsErrorStr(text);
        else FlyWordManager.Instance.showSystemTips(text);
    }

    static void ShowGift(string key, rw[] rewards)
    {
        if (rewards.Length > 0) Notify(key, rewards[0].count);
    }
}
