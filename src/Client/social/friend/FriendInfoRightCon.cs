/*
 * Shows one of two views for the player that FriendInfoCon passes in: details and a private chat,
 * or a note if nobody is selected or the player is ignored. onInitLoadCompleted prepares the chat
 * list and listens to the shared ChatData, and initWnd then picks the view and loads the lines.
 * Later lines arrive through onAdded. The conversation is marked as read only while it is in view,
 * which is why both loading and onEnabled call MarkAsRead.
 */
using static Client.Event;

namespace Client;

/// <summary>The selected player, and the conversation with this player.</summary>
[Template("Friend/FriendInfoRightCon")]
public sealed partial class FriendInfoRightCon : BaseWnd
{
    const int minheight = 30, LineWidth = 450;

    [Argument] FriendVo? m_data;
    [Argument] FriendInfoType m_openType;
    [Asset(PathManager.CHAT_CELL_PATH)] Template lineTemplate;

    [Node] Node BlackNode;
    [Node("BlackNode/msgbgcontentsp")] UISprite noteSp;
    [Node("BlackNode/msgbgcontentsp/Label")] UILabel noteLb;
    [Node("BlackNode/relieveBtn")] Node relieveBtn;
    [Node] Node FrinedNode;
    [Node("FrinedNode/FriendInfo/bg/nameLb")] UILabel nameLb;
    [Node("FrinedNode/FriendInfo/bg/onlineLb")] UILabel onlineLb;
    [Node("FrinedNode/FriendInfo/bg/LikeNum")] UILabel LikeNum;
    [Node("FrinedNode/FriendInfo/bg/LikeBtn")] Node LikeBtn;
    [Node("FrinedNode/FriendInfo/bg/LikeBtn/icon")] UISprite likeSp;
    [Node("FrinedNode/FriendInfo/bg/destroyLb")] UILabel destroyLb;
    [Node("FrinedNode/FriendInfo/bg/DestroyBtn")] Node DestroyBtn;
    [Node("FrinedNode/FriendInfo/bg/DestroyBtn/icon")] UISprite destroySp;
    [Node("FrinedNode/FriendInfo/bg/IconNode")] Node IconNode;
    [Node("FrinedNode/FriendInfo/bg/IconNode/Icon")] UISprite m_icon;
    [Node("FrinedNode/FriendInfo/bg/IconNode/IconBg")] UISprite m_frame;
    [Node("FrinedNode/FriendInfo/bg/levelBg/Label")] UILabel levelLb;
    [Node("FrinedNode/Content/contentview/contentgrid")] QorGridList m_contentgrid;
    [Node("FrinedNode/Content/InputNode")] Node InputNode;

    ChatData m_chatdata = null!;

    static FriendManager Friends => FriendManager.Instance;

    protected override void onInitLoadCompleted()
    {
        m_contentgrid.cellTemplateObj = CreateHiddenCell(lineTemplate);
        m_contentgrid.OnCreateCell += static node => node.GetOrAdd<NewChatCell>().p_maxwidth = LineWidth;
        m_contentgrid.init();
        m_chatdata = ChatManager.Instance.data;
        m_chatdata.onAdded += onAdded;
        m_chatdata.onChatTest += TestNewChat;
        // ChatManager holds the chat data independently of this panel, so the handlers must be
        // removed, or they would run for a closed panel.
        AtEnd(() =>
        {
            m_chatdata.onAdded -= onAdded;
            m_chatdata.onChatTest -= TestNewChat;
        });
    }

    protected override void registEvent()
    {
        // The handlers read m_data when they run, so they follow later selections. It is not null
        // then, because initWnd hides these controls while no player is selected.
        InputNode.Add<ChatInputRow>().init(text => ChatManager.Instance.send_chat_c2s(new ChatVo { type = ChatChannelType.PRIVATE, content = text, roleid = m_data!.p_roleid }));
        relieveBtn.OnClick(() => Friends.send_delete_friend_c2s(m_data!.p_roleid, (int)FriendType.BLACKLIST));
        DestroyBtn.OnClick(ClickDestroy);
        IconNode.OnClick(() => RoleManager.Instance.send_inspect_role_base_generic_c2s(m_data!.p_roleid));
        LikeBtn.OnClick(() => LikeManager.Instance.send_like_do_c2s(m_data!.p_roleid));
        Subscribe(LIKESUC, LikeSuc);
        Subscribe(FRIEND_UPDATE, roleid =>
        {
            // UpdateValue changes the FriendVo in place before it publishes the event, so showing
            // the same object again is enough. With nobody selected, the comparison is false.
            if (m_data?.p_roleid == roleid) ShowFriend(m_data);
        });
    }

    protected override void initWnd()
    {
        // The pattern also fails for null, so an empty selection and an ignored player share
        // BlackNode. Only the ignored player gets the button that lifts the block.
        var isTalk = m_data is { p_type: not FriendType.BLACKLIST };
        FrinedNode.Active = isTalk;
        BlackNode.Active = !isTalk;
        relieveBtn.Active = m_data is not null;
        if (isTalk)
        {
            ShowFriend(m_data!);
            ChatManager.Instance.data.SetPartner(m_data!.p_role);
            UpdateChatWnd();
            return;
        }
        noteLb.Text = m_data is not null ? Text("FRIEND_BLICKTIPS_STR", m_data.p_role.rolename)
            : Text(Friends.getFriendNum(FriendType.FRIEND) > 0 ? "FRIEND_OPENTALK_STR" : "FRIEND_ADDTALK_STR");
        // The label must have its text first, since its height depends on it: a label 40 high
        // gives a background of 70.
        noteSp.Height = minheight + noteLb.Height;
    }

    /// <summary>Marks the conversation as read whenever it becomes visible, for example after a change of tabs.</summary>
    protected override void onEnabled() => MarkAsRead();

    void ShowFriend(FriendVo friend)
    {
        var isRecent = m_openType == FriendInfoType.RECENTLY;
        nameLb.Text = friend.p_role.rolename;
        levelLb.Text = $"{friend.p_role.rolelevel}";
        RoleUtil.SetPortrait(m_icon, m_frame, friend.p_role);
        FriendinfoCell.ShowPresence(onlineLb, friend);
        destroyLb.Text = Text(isRecent ? "FRIEND_REMOVE_STR" : "FRIEND_DELETE_STR");
        destroySp.SpriteName = isRecent ? "icon_yichu" : "icon_shanchu";
        likeSp.SpriteName = LikeCon.LikeSpriteOf(friend.p_roleid);
        LikeNum.Text = $"{friend.p_likenum}";
    }

    void UpdateChatWnd()
    {
        ChatVo[] lines = [.. m_chatdata.getPrivateData(m_data!.p_roleid).TakeLast(ChatDefine.MAX_SHOW_NUM)];
        m_contentgrid.SetData(lines, 0, false, true);
        if (lines.Length > 0) m_contentgrid.DirectTweentoEnd();
        MarkAsRead();
    }

    void MarkAsRead()
    {
        // m_chatdata is null until onInitLoadCompleted has run, so an earlier onEnabled does
        // nothing here.
        if (m_chatdata is not null && m_data is not null && IsInView) m_chatdata.MarkPrivateAsRead(m_data.p_roleid);
    }

    bool IsInView => Node.ActiveInHierarchy && m_data is { p_type: not FriendType.BLACKLIST };

    bool IsInConversation(ChatVo line) => line.type == ChatChannelType.PRIVATE && m_data is not null && line.PartnerId == m_data.p_roleid;

    bool TestNewChat(ChatVo line) => IsInConversation(line) && IsInView;

    void onAdded(ChatVo line)
    {
        // Tests FrinedNode and not IsInView, so that lines are still added while a parent node is
        // hidden. onEnabled marks them as read when the panel appears again.
        if (!IsInConversation(line) || !FrinedNode.Active) return;
        m_contentgrid.AddData(line, isfollow: false);
        // UpdateChatWnd loads at most MAX_SHOW_NUM lines and each call adds one, so removing the
        // oldest line is enough to restore the limit.
        if (m_contentgrid.getDatas().Length > ChatDefine.MAX_SHOW_NUM) m_contentgrid.RemoveChildCellByIndex(0);
        m_contentgrid.DirectTweentoEnd();
    }

    void LikeSuc(long roleid)
    {
        if (m_data?.p_roleid != roleid) return;
        likeSp.SpriteName = LikeCon.m_hadlikeStr;
        // Raises the count in the FriendVo itself, so that a later ShowFriend for this object
        // shows the same number.
        LikeNum.Text = $"{++m_data.p_likenum}";
    }

    void ClickDestroy()
    {
        // Copies both values before the dialog opens. If the selection changes while it is open,
        // the confirmation still applies to the player and list it was opened for.
        var (isRecent, roleid) = (m_openType == FriendInfoType.RECENTLY, m_data!.p_roleid);
        DialogManager.Instance.ShowTopDialog(new DialogArgs
        {
            info = Text(isRecent ? "FRIEND_DELETELIST_STR" : "FRIEND_DELETEITEM_STR"),
            btnLeftFunc = _ => Friends.send_delete_friend_c2s(roleid, (int)(isRecent ? FriendType.STRANGER : FriendType.FRIEND)),
        });
    }
}
