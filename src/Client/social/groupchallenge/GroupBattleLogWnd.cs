/*
 * Shows the recorded battles of up to three group members, one cell per member and one point per
 * battle. The window keeps the entries it is opened with, and each cell passes every result on to
 * a point, which turns it into an icon, a coloured text and, for a victory, a replay button. The
 * cells also check the current group, because an unfought battle reads differently once its member
 * has left.
 */
namespace Client;

/// <summary>Shows the results of all group members so far. The player can watch replays of the victories.</summary>
public sealed partial class GroupBattleLogWnd : BaseWnd
{
    [Node("Content/Cell{0..2}")] Node[] m_places;

    gc_battle_situation_member[] m_data = [];

    public override void SetFrame(Template frame) => AddFrame(frame, "GROUP_BATTLELOG_TITLE_STR").SiblingIndex = 0;

    /// <summary>
    /// OfType skips nulls and objects of other types, so an argument list without member entries
    /// gives an empty array and all cells are hidden.
    /// </summary>
    protected override void InitData(object?[] list) => m_data = [.. list.OfType<gc_battle_situation_member>()];

    protected override void initWnd()
    {
        foreach (var (index, node) in m_places.Index())
        {
            // With two entries, cells 0 and 1 are shown and cell 2 is hidden. The check also keeps
            // the next line from indexing past the end of the data.
            node.Active = index < m_data.Length;
            if (node.Active) node.GetOrAdd<GroupBattleLogCell>().SetData(m_data[index]);
        }
    }
}

[Template("GroupChallenge/GroupBattleLogCell")]
public sealed partial class GroupBattleLogCell : NewQorBaseCell<gc_battle_situation_member>
{
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/Point{0..2}")] Node[] m_points;

    protected override void initCell()
    {
        m_nameLb.Text = m_data.role.rolename;
        m_nameLb.Color = MainCharManager.Instance.getIsSelf(m_data.role.roleid) ? ColorDefine.NORMALORANGE : ColorDefine.NORMALWHITE;
        var isGone = !GroupChallengeManager.Instance.GetAllMembers().Exists(member => member.p_role.roleid == m_data.role.roleid);
        foreach (var (index, node) in m_points.Index())
        {
            node.Active = index < m_data.situation.Length;
            if (!node.Active) continue;
            var point = node.GetOrAdd<GroupBattleLogPoint>();
            // HasLeft is set before SetData because the point's initCell reads it to choose the
            // text of an unfought battle.
            point.HasLeft = isGone;
            point.SetData(m_data.situation[index]);
        }
    }
}

[Template("GroupChallenge/GroupBattleLogPoint")]
public sealed partial class GroupBattleLogPoint : NewQorBaseCell<gc_battle_situation>
{
    static readonly Color open = new(144, 183, 255), won = new(130, 255, 218), lost = new(255, 98, 98);

    [Node("bg/icon")] UISprite m_icon;
    [Node("bg/Label")] UILabel m_label;
    [Node("bg/movieSp")] Node m_movieBtn;

    /// <summary>Whether the member has left the group, and will therefore not fight the remaining battles.</summary>
    public bool HasLeft { get; set; }

    protected override void registEvent() => m_movieBtn.OnClick(() => GroupChallengeManager.Instance.send_group_challenge_look_video_c2s(m_data.videoid));

    protected override void initCell()
    {
        // HasLeft matters only for battles without a result. Any value other than None and Won is
        // shown as lost.
        var (text, color) = m_data.battle_result switch
        {
            GroupResult.None => (HasLeft ? "GROUP_BATTLELOG_GONE" : "GROUP_BATTLELOG_NULL", open),
            GroupResult.Won => ("GROUP_BATTLELOG_WIN", won),
            _ => ("GROUP_BATTLELOG_LOST", lost),
        };
        m_icon.SpriteName = GroupResult.Sprite(m_data.battle_result);
        m_label.Text = Text(text);
        m_label.Color = color;
        m_movieBtn.Active = m_data.battle_result == GroupResult.Won;
    }
}
