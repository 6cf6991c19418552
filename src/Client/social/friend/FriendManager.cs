namespace Client;

public sealed partial class FriendManager : BaseManager<FriendManager>
{
    const string MaxFriendsKey = "1", MaxIgnoredKey = "3";

    readonly FriendData m_data = new();

    /// <summary>
    /// The player with whom a conversation will open, once the server has added this player to the recent contacts. Only valid while m_waitStranger
    /// is true.
    /// </summary>
    long m_waitheroid;
    bool m_waitStranger;
    /// <summary>The player whom the user has just removed from a list, or has just started to ignore.</summary>
    long m_removedRole;

    public FriendManager()
    {
        regist<FriendWnd>(WndNameDefine.FRIEND_WND);
    }

    public int getMaxFriend() => friend_common_proto.Instance.Find(MaxFriendsKey)?.value ?? 0;
    public int getMaxBlack() => friend_common_proto.Instance.Find(MaxIgnoredKey)?.value ?? 0;
    public int getFriendNum(FriendType type) => getFriendWithType(type).Count;
    public List<FriendVo> getFriendWithType(FriendType type) => m_data.getFriendWithType(type);
    public FriendVo? getFriendDataById(FriendType type, long roleid) => m_data.getFriendDataById(type, roleid);
    public bool FriendIsExc(long roleid, FriendType type) => getFriendDataById(type, roleid) is not null;
    public bool IsmyFriend(long roleid) => m_data.IsmyFriend(roleid);
    public bool GetIsSelfFriend(long roleId) => IsmyFriend(roleId);
    public bool FriendIsApplied(long roleid) => m_data.FriendIsApplied(roleid);
    public List<FriendVo> getReceiveList() => m_data.getReceiveList();

    public bool TesthaveReceive() => m_data.haveApplyList();

    public List<FriendVo> getRequestList(out bool havedata) => m_data.getRequestList(out havedata);
    public void UpdateRequestData() => m_data.UpdateRequestData();
    public List<FriendVo> getRecentlyData() => getFriendWithType(FriendType.STRANGER);
    public void SortData(List<FriendVo> list) => FriendData.SortList(list);
    public void SortList(List<FriendVo> list) => FriendData.SortList(list);

    /// <summary>Returns two groups for the list: the friends, and below them the ignored players. The second group is collapsed at first.</summary>
    public List<FriendInfoData> getFriendList() =>
    [
        new((int)FriendType.FRIEND, Text("FRIEND_TITLE_0"), true, getFriendWithType(FriendType.FRIEND)),
        new((int)FriendType.BLACKLIST, Text("FRIEND_BLACK_STR"), false, getFriendWithType(FriendType.BLACKLIST)),
    ];

    /// <summary>Whether any player has sent a gift that can be claimed. <see cref="HaveNewGift"/> only checks gifts from friends.</summary>
    public bool GiftNotReceive() => m_data.GiftNotReceive();

    public bool HaveNewGift() => getFriendWithType(FriendType.FRIEND).Exists(static friend => friend.p_rec_tag == FriendGiftType.CANRECEIVERED);
    public bool HaveNewGiftWithId(long roleid) => getFriendDataById(FriendType.FRIEND, roleid)?.p_rec_tag == FriendGiftType.CANRECEIVERED;

    /// <summary>Whether the friends button needs a badge, because of a friend request, an unread private message or a gift.</summary>
    public bool GetFriendTipShow() => TesthaveReceive() || ChatManager.Instance.HaveNewPrevateChat() || HaveNewGift();

    /// <summary>Opens the conversation with another player. Adds this player to the recent contacts first.</summary>
    public void OpenTalkWnd(long roleId)
    {
        m_waitStranger = false;
        if (FriendIsExc(roleId, FriendType.STRANGER))
        {
            ShowTalk(roleId);
            return;
        }
        send_add_friend_c2s(roleId, (int)FriendType.STRANGER);
        (m_waitStranger, m_waitheroid) = (true, roleId);
    }

    static void ShowTalk(long roleid) => PopWindowManager.Instance.open(WndNameDefine.FRIEND_WND, [0, roleid]);

    // Invitation codes. Each player has a code to share with others, and can enter the code of one other player.

    readonly FriendCodeData m_codedata = new();

    public FriendCodeData getCodeData() => m_codedata;

    /// <summary>Returns 0 if the player has invited too few friends for a reward, 1 if it can be claimed, and 2 if it was claimed.</summary>
    /// <param name="count">The number of invited friends that the reward requires.</param>
    public int GetInvitationType(int count)
    {
        const int unreached = 0, waits = 1, taken = 2;
        if (m_codedata.p_invited_count < count) return unreached;
        return m_codedata.p_recvedlist.Exists(prize => prize == count) ? taken : waits;
    }

    public void send_friend_invite_recv_c2s(int id) => FriendPacket.send_friend_invite_recv_c2s((byte)id);

    public void recv_friend_invite_init_s2c(friend_invite_init_s2c msg) =>
        m_codedata.init(msg.self_code, msg.invited_count, msg.recved_invited_list, msg.code_submit_tag);

    public void recv_friend_invite_reinit_s2c(friend_invite_reinit_s2c msg)
    {
        recv_friend_invite_init_s2c(msg);
        Event.FRIEND_INIITATION_UDAPTE.Publish();
        Event.FRIEND_INIITATION_UDAPTETAG.Publish();
    }

    public void recv_friend_invite_update_invited_count_s2c(friend_invite_update_invited_count_s2c msg)
    {
        m_codedata.p_invited_count = msg.invited_count;
        Event.FRIEND_INIITATION_UDAPTE.Publish();
    }

    public void recv_friend_invite_add_recved_invited_s2c(friend_invite_add_recved_invited_s2c msg)
    {
        m_codedata.addInvited(msg.invited_id);
        Event.FRIEND_INIITATION_UDAPTE.Publish();
    }

    public void recv_friend_invite_recv_success_s2c(friend_invite_recv_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_friend_invite_submit_code_success_s2c(friend_invite_submit_code_success_s2c msg) => ShowRewards(msg.rewards);

    public void recv_friend_invite_update_code_submit_tag_s2c(friend_invite_update_code_submit_tag_s2c msg)
    {
        m_codedata.updateTag(msg.code_submit_tag);
        Event.FRIEND_INIITATION_UDAPTETAG.Publish();
    }

    static void ShowRewards(rw[] rewards) => ItemManager.Instance.ShowRewards(rewards);
}
