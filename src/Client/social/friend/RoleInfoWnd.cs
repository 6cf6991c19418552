using static Client.Event;

namespace Client;

/// <summary>The profile card of another player, with buttons to visit, befriend, ignore or write to this player.</summary>
[Template("Role/RoleInfoWnd")]
public sealed partial class RoleInfoWnd : BaseWnd
{
    [Argument] RoleData m_data;

    [Node("rolenode/roleIconSp")] UISprite m_icon;
    [Node("rolenode/IconBgSp")] UISprite m_frame;
    [Node("titlenode/nameLb")] UILabel m_titleLb;
    [Node("nameNode/nameLb")] UILabel m_nameLb;
    [Node("LevelNode/nameLb")] UILabel m_levelLb;
    [Node("GuildNode/nameLb")] UILabel m_guildLb;
    [Node("signnode/signLb")] UILabel m_signLb;
    [Node] Node LikeNode;
    [Node] Node visitBtn;
    [Node] Node FriendBtn;
    [Node("FriendBtn/btnLb")] UILabel friendLb;
    [Node] Node MailBtn;
    [Node] Node BlackBtn;
    [Node("BlackBtn/btnLb")] UILabel blackLb;
    [Node] Node TalkBtn;

    LikeCon m_lickCon = null!;

    static FriendManager Friends => FriendManager.Instance;
    long RoleId => m_data.p_role.roleid;

    /// <summary>Hides the background of the window's frame, since the card is larger than the frame.</summary>
    public override void SetFrame(Template frame)
    {
        AddFrame(frame, "PLAYERINFO_STR").Child("bgnode/Sprite").Active = false;
        m_closeBtn!.LocalPosition = new(344, 206, 0);
    }

    protected override void init() => m_lickCon = LikeNode.Add<LikeCon>();

    protected override void registEvent()
    {
        visitBtn.OnClick(() => BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(RoleId));
        FriendBtn.OnClick(() => ToggleRelation(FriendType.FRIEND));
        BlackBtn.OnClick(ToggleIgnored);
        MailBtn.OnClick(() => MailManager.Instance.Write(m_data.p_role.rolename));
        TalkBtn.OnClick(() => Friends.OpenTalkWnd(RoleId));
        Subscribe(FRIEND_ADD, UpdateButtons);
        Subscribe(FRIEND_DELETE, UpdateButtons);
    }

    protected override void initWnd()
    {
        m_lickCon.SetData(m_data);
        RoleUpdate();
        UpdateButtons(RoleId);
    }

    void RoleUpdate()
    {
        var role = m_data.p_role;
        RoleUtil.SetPortrait(m_icon, m_frame, role);
        m_titleLb.Text = Text(title_proto.Instance.FindById(role.title)?.name);
        m_nameLb.Text = role.rolename;
        m_levelLb.Text = $"{role.rolelevel}";
        m_signLb.Text = m_data.p_signature.Length > 0 ? m_data.p_signature : Text("NOTICE_NONE_STR");
        m_guildLb.Text = m_data.p_guild_name.Length > 0 ? m_data.p_guild_name : Text("GUILD_NOTJOIN_STR");
    }

    /// <summary>
    /// Adds the other player to the list of friends or of ignored players. If the player is already in this list, removes them from it.
    /// </summary>
    void ToggleRelation(FriendType type)
    {
        if (Friends.FriendIsExc(RoleId, type)) Friends.send_delete_friend_c2s(RoleId, (int)type);
        else Friends.send_add_friend_c2s(RoleId, (int)type);
    }

    /// <summary>
    /// Ignores the other player, or stops ignoring them. Asks for confirmation before ignoring a friend, since this ends the friendship.
    /// </summary>
    void ToggleIgnored()
    {
        if (!Friends.FriendIsExc(RoleId, FriendType.FRIEND)) ToggleRelation(FriendType.BLACKLIST);
        else DialogManager.Instance.AskBeforeLoss(Text("FRIEND_IGNORE_TIP_STR", m_data.p_role.rolename), () => ToggleRelation(FriendType.BLACKLIST));
    }

    /// <summary>
    /// Shows the buttons that fit the relation to the other player. For friends, a mail button replaces the button for adding them.
    /// </summary>
    void UpdateButtons(long roleid)
    {
        if (roleid != RoleId) return;
        var (isFriend, isIgnored) = (Friends.FriendIsExc(RoleId, FriendType.FRIEND), Friends.FriendIsExc(RoleId, FriendType.BLACKLIST));
        (FriendBtn.Active, MailBtn.Active) = (!isFriend, isFriend);
        friendLb.Text = Text(isFriend ? "FRIEND_DELETE" : "FRIEND_ADD_1");
        blackLb.Text = Text(isIgnored ? "FRIEND_REMOVEBLACK_STR" : "FRIEND_ADDBLACK_STR");
    }
}
