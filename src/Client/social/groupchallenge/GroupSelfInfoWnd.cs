/*
 * Shows the group's entrance and one small cell per slot, with a button that leads on to the group
 * challenge. registEvent builds the cells once, and initWnd fills them from GroupChallengeManager,
 * both on opening and again whenever a member joins or leaves or the stage changes. A
 * GroupSelfInfoCell shows either a member or an empty slot.
 */
namespace Client;

/// <summary>An overview of the player's group in Undertown. Opened from the main screen.</summary>
public sealed partial class GroupSelfInfoWnd : BaseWnd
{
    const int CellWidth = 162;
    const float CellScale = 0.75f;

    [Asset(PathManager.BASE_ROLE_CELL_PATH)] Template m_roleCellGo;
    [Node("GroupSelfInfo/teamLb")] UILabel m_teamLb;
    [Node("GroupSelfInfo/startpos")] Node m_startpos;
    [Node("GroupSelfInfo/GroupRoleCell")] Node m_cellGo;
    [Node("GroupSelfInfo/checkBtn")] Node m_checkBtn;

    readonly List<GroupSelfInfoCell> m_rolecells = [];

    static GroupChallengeManager Groups => GroupChallengeManager.Instance;

    public override void SetFrame(Template frame)
    {
        var node = AddFrame(frame, "GROUP_SELFINFO_TITLE_STR");
        node.SiblingIndex = 0;
        node.LocalPosition = new Vector3(0, -18, 0);
    }

    protected override void registEvent()
    {
        for (var index = 0; index < GroupChallengeDefine.GROUP_CHALLENGE_NUMS; index++)
        {
            var cell = m_cellGo.Clone(m_startpos).GetOrAdd<GroupSelfInfoCell>();
            // Slots run to the right: index 2 is at x = 324. The spacing is not affected by
            // CellScale, which shrinks only the cell itself.
            cell.Node.LocalPosition = new Vector3(CellWidth * index, 0, 0);
            cell.Node.LocalScale = new Vector3(CellScale);
            cell.Node.Active = true;
            // Creates the role cell that initCell fills, so it has to come before the first
            // SetData.
            cell.SetRoleCellGo(m_roleCellGo);
            m_rolecells.Add(cell);
        }
        m_checkBtn.OnClick(static () => Groups.OnGoEnterGroupChallenge(false, 0));
        Subscribe(initWnd, Event.GROUP_ADD_MEMBER, Event.GROUP_DELETE_MEMBER, Event.GROUP_STAGE_UPDATE);
    }

    protected override void initWnd()
    {
        // Since events call this method too, the window also hides itself if the player's group
        // ends while it is open.
        if (!Groups.GetIsInGroupChallenge())
        {
            Hide();
            return;
        }
        m_teamLb.Text = Text("GROUP_SELFINFO_TEAM_STR", Groups.getEntracneStr(Groups.GetGroupChallengeEntrance()));
        // Slots past the last member get a null member and show as empty.
        foreach (var (index, cell) in m_rolecells.Index()) cell.SetData(new GroupSelfInfoCellData(Groups.GetAllMembers().ElementAtOrDefault(index)));
    }
}

/// <param name="p_member">The member in this slot of the group. Null while the slot is free.</param>
public sealed record GroupSelfInfoCellData(GCGroupMemberVo? p_member);

[Template("GroupChallenge/GroupRoleCell")]
public sealed partial class GroupSelfInfoCell : NewQorBaseCell<GroupSelfInfoCellData>
{
    [Node("rolepos")] Node m_rolepos;
    [Node("empty")] Node m_empty;
    [Node] UILabel nameLb;

    BaseRoleCell m_role = null!;

    public void SetRoleCellGo(Template role) => m_role = role.Create(m_rolepos).Add<BaseRoleCell>();

    protected override void initCell()
    {
        m_rolepos.Active = m_data.p_member is not null;
        m_empty.Active = m_data.p_member is null;
        nameLb.Text = m_data.p_member?.p_role.rolename ?? "";
        // The role cell is left alone for a free slot. It may still hold the previous member, but
        // it sits under m_rolepos, which is hidden then.
        if (m_data.p_member is { } member) m_role.SetData(new BaseData(member.p_role));
    }
}
