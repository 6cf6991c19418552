using static Client.Event;

namespace Client;

/// <summary>A cell for another player. It is used for suggested friends and for players who have sent a friend request.</summary>
[Template("Friend/FriendApplyCell")]
public sealed partial class FriendAddCell : NewQorBaseCell<FriendVo>
{
    const float times = 0.1f;
    const int TownImageCount = 11;
    const int TownXWithOneButton = 76, TownXWithTwoButtons = 2;

    [Node] Node bg;
    [Node("bg/town")] Node town;
    [Node("bg/town/viewSp")] UISprite viewSp;
    [Node("bg/nameLb")] UILabel nameLb;
    [Node("bg/onlineLb")] UILabel onlineLb;
    [Node("bg/levelBg/Label")] UILabel levelLb;
    [Node("bg/IconNode/IconBg")] UISprite m_frame;
    [Node("bg/IconNode/Icon")] UISprite m_icon;
    [Node("bg/RequestNode")] Node RequestNode;
    [Node("bg/RequestNode/ApplyBtn")] Node ApplyBtn;
    [Node("bg/RequestNode/AppliedLb")] UILabel AppliedLb;
    [Node("bg/ReceiveNode")] Node ReceiveNode;
    [Node("bg/ReceiveNode/RefuseBtn")] Node RefuseBtn;
    [Node("bg/ReceiveNode/AcceptBtn")] Node AcceptBtn;

    bool m_isplay;
    bool m_isfirstflay = true;
    QorPlayAnimtion m_animation = null!;

    static FriendManager Manager => FriendManager.Instance;

    /// <summary>Sets whether the cell is animated when it next shows a different player.</summary>
    public void setPlayAnimor(bool isplay) => m_isplay = isplay;

    public override void init()
    {
        m_animation = Node.GetOrAdd<QorPlayAnimtion>();
        bg.GetOrAdd<QorDragScrollView>();
    }

    /// <summary>Animates the cells when they show different players. All cells slide out together, and then slide in one after the other.</summary>
    public override void OnCellPosFinish(int showindex)
    {
        if (m_isplay && !m_isfirstflay) m_animation.Play("FriendApplyCell_chu", () => PlayEntry(showindex));
        else if (m_isplay) PlayEntry(showindex);
        (m_isplay, m_isfirstflay) = (false, false);
    }

    protected override void registEvent()
    {
        ApplyBtn.OnClick(() => Manager.send_add_friend_c2s(m_data.p_roleid, (int)FriendType.FRIEND));
        AcceptBtn.OnClick(() => Manager.send_friend_agree_c2s(m_data.p_roleid));
        RefuseBtn.OnClick(() => Manager.send_friend_refuse_c2s(m_data.p_roleid));
        Subscribe(FRIENFAPPLIED_ADD, UpdateRequest);
        Subscribe(FRIENFAPPLIED_DELETE, UpdateRequest);
        // Also updates the button when the list of friends changes. If two players send each other a friend request, they become friends immediately,
        // without either of them accepting a request.
        Subscribe(FRIEND_ADD, UpdateRequest);
        Subscribe(FRIEND_DELETE, UpdateRequest);
    }

    /// <summary>
    /// Shows the new player immediately, unless the cell is animated. An animated cell first slides out with the previous player, and then slides in
    /// with the new one.
    /// </summary>
    protected override void initCell()
    {
        if (m_data.p_votype == FriendVoType.REQUEST) m_data.p_votype = FriendVoType.REQUESTUSE;
        if (!m_isplay || m_isfirstflay) InitSelfCell();
    }

    void PlayEntry(int showindex)
    {
        InitSelfCell();
        ShowAfterDelay(bg, showindex * times, () => m_animation.Play("FriendApplyCell"));
    }

    void InitSelfCell()
    {
        var role = m_data.p_role;
        RoleUtil.SetPortrait(m_icon, m_frame, role);
        (nameLb.Text, levelLb.Text) = (role.rolename, $"{role.rolelevel}");
        viewSp.SpriteName = $"home_{1 + m_data.p_roleid % TownImageCount}";
        FriendinfoCell.ShowPresence(onlineLb, m_data);
        var hasAsked = m_data.p_votype == FriendVoType.RECEIVE;
        (ReceiveNode.Active, RequestNode.Active) = (hasAsked, !hasAsked);
        town.LocalPosition = new(hasAsked ? TownXWithTwoButtons : TownXWithOneButton, 0, 0);
        UpdateRequest(m_data.p_roleid);
    }

    void UpdateRequest(long roleid)
    {
        if (roleid != m_data.p_roleid) return;
        var state = Manager.FriendIsApplied(roleid) ? "GUILD_HAVEJOIN_STR" : Manager.IsmyFriend(roleid) ? "GUILD_ISMYFRIEND_STR" : "";
        ApplyBtn.Active = state.Length == 0;
        AppliedLb.Node.Active = state.Length > 0;
        AppliedLb.Text = Text(state);
    }
}
