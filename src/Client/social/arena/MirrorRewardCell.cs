namespace Client;

public sealed record MirrorRewardCellData(int p_grade, int p_winnum);

[Template("Mirror/PvpRewardCell")]
public sealed partial class MirrorRewardCell : NewQorBaseCell<MirrorRewardCellData>
{
    const int ItemWidth = 120;

    [Node("gradenode/gradesp")] UISprite m_gradeSp;
    [Node("winnumLb")] UILabel m_winnumLb;
    [Node("rewardpos")] Node m_rewardpos;

    readonly List<BaseItemCell> m_rewards = [];
    Template m_itemcellGo = null!;

    public override object? GetDataId() => m_data?.p_winnum;

    public void SetItemCellGo(Template template) => m_itemcellGo = template;

    protected override void initCell()
    {
        RoleUtil.SetRoleSmallGradeById(m_gradeSp, m_data.p_grade);
        m_winnumLb.Text = Text("MIRROR_WINNUM_STR", m_data.p_winnum);
        m_rewards.Show(ItemRow.Items(mirror_box_proto.Instance.FindById(BoxOf(m_data))?.rewards), i =>
        {
            var cell = m_itemcellGo.Create(m_rewardpos).Add<BaseItemCell>();
            cell.Node.LocalPosition = new Vector3(ItemWidth * i, 0, 0);
            return cell;
        });
    }

    /// <summary>
    /// Returns the ID of the reward box for the grade and the number of victories that this row shows. 0 if there is none. If two boxes require the
    /// same number of victories, the last one is used.
    /// </summary>
    static int BoxOf(MirrorRewardCellData line) =>
        mirror_grade_proto.Instance.FindById(line.p_grade)?.rewardbox.FindLast(box => box.list[0] == line.p_winnum)?.list[1] ?? 0;
}
