namespace Client;

/// <summary>Friends, recent contacts and whom the player ignores; who asks for friendship, and presents. What comes from the servers is in <c>.Messages</c>.</summary>
public sealed partial class FriendManager : BaseManager<FriendManager>
{
    const string MaxFriends = "1", MaxIgnored = "3";

    readonly FriendPacket m_packet;
    readonly FriendData m_data = new();

    /// <summary>Whose talk opens once he is a recent contact.</summary>
    long m_waitheroid;
    bool m_waitStranger;
    /// <summary>Whom the player himself has just removed or ignored.</summary>
    long m_parting;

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

    /// <summary>Somebody has asked for friendship.</summary>
    public bool TesthaveReceive() => m_data.haveApplyList();

    public List<FriendVo> getRequestList(out bool havedata) => m_data.getRequestList(out havedata);
    public void UpdateRequestData() => m_data.UpdateRequestData();
    public List<FriendVo> getRecentlyData() => getFriendWithType(FriendType.STRANGER);
    public void SortData(List<FriendVo> list) => FriendData.SortList(list);
    public void SortList(List<FriendVo> list) => FriendData.SortList(list);

    /// <summary>Friends, and below them, folded, whom the player ignores.</summary>
    public List<FriendInfoData> getFriendList() =>
    [
        new((int)FriendType.FRIEND, Text("FRIEND_TITLE_0"), true, getFriendWithType(FriendType.FRIEND)),
        new((int)FriendType.BLACKLIST, Text("FRIEND_BLACK_STR"), false, getFriendWithType(FriendType.BLACKLIST)),
    ];

    /// <summary>A present waits from anybody at all; <see cref="HaveNewGift"/> asks friends only.</summary>
    public bool GiftNotReceive() => m_data.GiftNotReceive();

    public bool HaveNewGift() => getFriendWithType(FriendType.FRIEND).Exists(static friend => friend.p_rec_tag == FriendGiftType.CANRECEIVERED);
    public bool HaveNewGiftWithId(long roleid) => getFriendDataById(FriendType.FRIEND, roleid)?.p_rec_tag == FriendGiftType.CANRECEIVERED;

    /// <summary>Somebody wants to be a friend, has written, or has sent a present.</summary>
    public bool GetFriendTipShow() => TesthaveReceive() || ChatManager.Instance.HaveNewPrevateChat() || HaveNewGift();

    /// <summary>Opens the talk with another player, who becomes a recent contact first.</summary>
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
