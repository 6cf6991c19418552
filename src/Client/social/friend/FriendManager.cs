namespace Client;

/// <summary>Friends, recent contacts, ignored players, friend requests and gifts. The message handlers are in <c>.Messages</c>.</summary>
public sealed partial class FriendManager : BaseManager<FriendManager>
{
    const string MaxFriends = "1", MaxIgnored = "3";

    readonly FriendPacket m_packet;
    readonly FriendData m_data = new();

    /// <summary>The player whose conversation opens as soon as the server has added the recent contact.</summary>
    long m_waitheroid;
    bool m_waitStranger;
    /// <summary>The player whom the user has just removed or ignored.</summary>
    long m_removedRole;

    public FriendManager()
    {
        m_packet = new FriendPacket(this);
        regist<FriendWnd>(WndNameDefine.FRIEND_WND);
    }

    public int getMaxFriend() => friend_common_proto.Instance.Find(MaxFriends)?.value ?? 0;
    public int getMaxBlack() => friend_common_proto.Instance.Find(MaxIgnored)?.value ?? 0;
    public int getFriendNum(FriendType type) => getFriendWithType(type).Count;
    public List<FriendVo> getFriendWithType(FriendType type) => m_data.getFriendWithType(type);
    public FriendVo? getFriendDataById(FriendType type, long roleid) => m_data.getFriendDataById(type, roleid);
    public bool FriendIsExc(long roleid, FriendType type) => getFriendDataById(type, roleid) is not null;
    public bool IsmyFriend(long roleid) => m_data.IsmyFriend(roleid);
    public bool GetIsSelfFriend(long roleId) => IsmyFriend(roleId);
    public bool FriendIsApplied(long roleid) => m_data.FriendIsApplied(roleid);
    public List<FriendVo> getReceiveList() => m_data.getReceiveList();

    /// <summary>Whether there are friend requests.</summary>
    public bool TesthaveReceive() => m_data.haveApplyList();

    public List<FriendVo> getRequestList(out bool havedata) => m_data.getRequestList(out havedata);
    public void UpdateRequestData() => m_data.UpdateRequestData();
    public List<FriendVo> getRecentlyData() => getFriendWithType(FriendType.STRANGER);
    public void SortData(List<FriendVo> list) => FriendData.SortList(list);
    public void SortList(List<FriendVo> list) => FriendData.SortList(list);

    /// <summary>Returns two groups: the friends, and below them the ignored players, which are folded at first.</summary>
    public List<FriendInfoData> getFriendList() =>
    [
        new((int)FriendType.FRIEND, Text("FRIEND_TITLE_0"), true, getFriendWithType(FriendType.FRIEND)),
        new((int)FriendType.BLACKLIST, Text("FRIEND_BLACK_STR"), false, getFriendWithType(FriendType.BLACKLIST)),
    ];

    /// <summary>Whether anybody's gift can be claimed. <see cref="HaveNewGift"/> only checks friends.</summary>
    public bool GiftNotReceive() => m_data.GiftNotReceive();

    public bool HaveNewGift() => getFriendWithType(FriendType.FRIEND).Exists(static friend => friend.p_rec_tag == FriendGiftType.CANRECEIVERED);
    public bool HaveNewGiftWithId(long roleid) => getFriendDataById(FriendType.FRIEND, roleid)?.p_rec_tag == FriendGiftType.CANRECEIVERED;

    /// <summary>Whether there is a friend request, an unread private line or a gift.</summary>
    public bool GetFriendTipShow() => TesthaveReceive() || ChatManager.Instance.HaveNewPrevateChat() || HaveNewGift();

    /// <summary>Opens the conversation with another player, who is first added to the recent contacts.</summary>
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
}
