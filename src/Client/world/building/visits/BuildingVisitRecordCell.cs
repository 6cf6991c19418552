using static Shared.BuildingInfoDefine;

namespace Client;

/// <summary>A visit to the player's town, with buttons to visit, message or befriend the visitor.</summary>
[Template("BuildingInfo/BuildingVisitRecordWnd", "shownode/RecordCell")]
public sealed partial class BuildingVisitRecordCell : NewQorBaseCell<BuildingRecordVo>
{
    const int Pair = 2, LineHeight = 30;

    [Node] Node rolepos;
    [Node] UIWidget MsgContent;
    [Node] Node ChatLabel;
    [Node] UILabel visittimeLb;
    [Node("actionnode/visitBtn")] Node visitBtn;
    [Node("actionnode/chatBtn")] Node chatBtn;
    [Node("actionnode/addfriendBtn")] Node addfriendBtn;

    BaseRoleCell role = null!;
    RichTextView text = null!;

    public void SetBaseRoleCell(Template template)
    {
        role = template.Create(rolepos).Add<BaseRoleCell>();
        role.OnChooseCellCall = static role => RoleManager.Instance.send_inspect_role_base_generic_c2s(role.getValueInt64(AttrKeyDefine.ATTR_ID));
    }

    protected override void initCell()
    {
        role.SetData(new BaseData(m_data.p_role));
        text.setRichLine(getRichLine(m_data));
        visittimeLb.Text = m_data.GetVisitTimeShow();
        addfriendBtn.Active = !FriendManager.Instance.GetIsSelfFriend(m_data.p_role.roleid);
    }

    protected override void registEvent()
    {
        MsgContent.Node.Add<QorDragScrollView>();
        text = new RichTextView(MsgContent, ChatLabel, null) { cellWidth = MsgContent.Width, cellHeight = LineHeight };
        visitBtn.OnClick(() => BuildingInfoManager.Instance.send_inspect_role_buildings_c2s(m_data.p_role.roleid));
        chatBtn.OnClick(() => FriendManager.Instance.OpenTalkWnd(m_data.p_role.roleid));
        addfriendBtn.OnClick(() => FriendManager.Instance.send_add_friend_c2s(m_data.p_role.roleid, (int)FriendType.FRIEND));
    }

    /// <summary>Returns a line with the visitor's name as a link, followed by what the visitor did.</summary>
    static RichLine getRichLine(BuildingRecordVo record)
    {
        var line = new RichLine();
        if (TextOf(record) is not { } deed) return line;
        var visitor = record.p_role;
        var link = ChatLinks.ToRole(visitor.roleid, visitor.rolename);
        line.addLineItem(ChatInfoType.LINK_TEXT, Text("BUILDING_EDITOR_NAME_TAG_STR", visitor.rolename), ColorDefine.NEW_YELLOW_HTML, link, false, 0);
        line.addLineItem(ChatInfoType.TEXT, deed, ColorDefine.NEW_WHITE_HTML, null, false, 0);
        return line;
    }

    static string? TextOf(BuildingRecordVo record) => (BuildingVisitType)record.p_type switch
    {
        BuildingVisitType.LIKE => Text("BUILDING_VISIT_LIKE_STR"),
        BuildingVisitType.FARM or BuildingVisitType.FRUIT or BuildingVisitType.FISHPOOL => Text("BUILDING_VISIT_STEAL_STR", Items(record.p_args), record.p_value),
        BuildingVisitType.SNAKE_BUY => Text("VISIT_RECORD_SHOP_STR", Items(record.p_args), record.p_value),
        BuildingVisitType.WISH_POOL => Text("VISIT_RECORD_WISHPOOL_STR"),
        _ => null,
    };

    static string Items(List<int> args) => StringUtils.JoinNames(
        args.Chunk(Pair).Where(each => each.Length == Pair).Select(each => Text("BUILDING_VISIT_STEAL_ITEM_STR", each[1], ItemUtil.getItemName(each[0]))));
}
