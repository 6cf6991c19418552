/*
 * Shows one player as a row with portrait, presence, gift button and a marker for news. The first
 * paint in initCell reads m_data, and FRIEND_UPDATE repaints the row when it carries this player's
 * ID. Chat events refresh just the marker. A click on the row passes the FriendVo to the callback
 * from setClickFunc. The gift button sends a request through FriendManager and leaves the row as
 * it is until an event arrives.
 */
using static Client.Event;

namespace Client;

[Template("Friend/FriendinfoCell")]
public sealed partial class FriendinfoCell : NewQorBaseCell<FriendVo>
{
    [Node] Node bg;
    [Node("bg/IconNode/Icon")] UISprite m_icon;
    [Node("bg/IconNode/IconBg")] UISprite m_frame;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/onlineLb")] UILabel onlineLb;
    [Node("bg/GiftBtn")] UISprite GiftBtn;
    [Node("bg/GiftBtn/icon")] UISprite giftIcon;
    [Node("bg/GiftBtn/SpecialIcon")] UISprite SpecialIcon;
    [Node("bg/ChooseBtn")] Node ChooseBtn;
    [Node("bg/tips")] Node tips;

    /// <summary>
    /// Kept so that initCell can set the highlight again when the cell receives other data.
    /// </summary>
    FriendVo? m_chosedata;
    bool m_isrecently;
    Action<FriendVo>? m_ClickItem;

    bool HasGift => m_data.p_rec_tag == FriendGiftType.CANRECEIVERED;
    bool TakesGifts => !m_isrecently && m_data.p_type == FriendType.FRIEND;

    /// <summary>Sets whether the player is shown as a recent contact, without a gift button.</summary>
    public void setIsrecentLy(bool flag) => m_isrecently = flag;

    public void setClickFunc(Action<FriendVo> clicked) => m_ClickItem = clicked;

    public override object GetDataId() => m_data.p_roleid;

    /// <summary>Highlights the row if it shows the given player, and returns whether it does.</summary>
    public bool ChooseItem(FriendVo? chosen)
    {
        // The comparison is by reference, so another FriendVo with the same p_roleid does not
        // count as chosen.
        m_chosedata = chosen;
        UpdateFavorChoose();
        return chosen == m_data;
    }

    protected override void registEvent()
    {
        bg.GetOrAdd<QorDragScrollView>();
        bg.OnClick(() => m_ClickItem?.Invoke(m_data));
        GiftBtn.Node.OnClick(ClickGiftBtn);
        Subscribe(FRIEND_UPDATE, roleid =>
        {
            if (roleid == m_data.p_roleid) UpdateState();
        });
        Subscribe(UpdateTips, CHAT_NEW, CHAT_OLD);
        Subscribe(UpdateChatTips, CHAT_NEW, CHAT_OLD);
    }

    protected override void initCell()
    {
        UpdateState();
        UpdateFavorChoose();
    }

    void UpdateState()
    {
        RoleUtil.SetPortrait(m_icon, m_frame, m_data.p_role);
        nameLb.Text = m_data.p_role.rolename;
        ShowPresence(onlineLb, m_data);
        UpdateGiftBtn();
        UpdateTips();
    }

    internal static void ShowPresence(UILabel label, FriendVo friend) => (label.Text, label.Color) = friend.p_online
        ? (Text("FRIEND_ONLINE_STR"), ColorDefine.NORMALGREEN)
        : (ServerDataTimeManager.Instance.getofflineTimeByTimeStamp(friend.p_offline_time), ColorDefine.NORMAL_TWO_WHITE);

    void UpdateGiftBtn()
    {
        GiftBtn.Node.Active = TakesGifts;
        // A waiting gift takes precedence over the sent state. With CANRECEIVERED and p_send_tag
        // 1, isSent is false and the button offers to collect; once p_rec_tag changes, the same
        // p_send_tag turns it grey.
        var isSent = !HasGift && m_data.p_send_tag != 0;
        giftIcon.Color = isSent ? ColorDefine.SYSTEM_GRAY : ColorDefine.WHITE;
        SpecialIcon.Node.Active = !isSent;
        (GiftBtn.SpriteName, SpecialIcon.SpriteName) = HasGift ? ("shoudi", "shou") : ("songdi", "song");
        UIUtils.SetEnabledColor(GiftBtn, !isSent);
    }

    /// <summary>
    /// Unread chat lights the marker even for recent contacts, while a waiting gift does so only if
    /// the gift button is shown.
    /// </summary>
    void UpdateTips() => tips.Active = TakesGifts && HasGift || ChatManager.Instance.HaveNewChatWithId(m_data.p_roleid);

    /// <summary>Called when messages have arrived or were read. Empty, so that scripts can add to it.</summary>
    void UpdateChatTips() { }

    void UpdateFavorChoose() => ChooseBtn.Active = m_chosedata == m_data;

    void ClickGiftBtn()
    {
        // Tests in the same order as UpdateGiftBtn, so that a click does what the button shows.
        if (HasGift) FriendManager.Instance.send_friend_recv_gift_c2s(m_data.p_roleid);
        else if (m_data.p_send_tag == 0) FriendManager.Instance.send_friend_send_gift_c2s(m_data.p_roleid);
        else Notify("FRIEND_POINTNONE_STR");
    }
}
