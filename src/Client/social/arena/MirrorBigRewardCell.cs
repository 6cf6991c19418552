namespace Client;

/// <summary>A page with the reward boxes of one grade.</summary>
public sealed class MirrorBigRewardCell : QorBaseCell
{
    const int LineHeight = 140;

    public Func<Node, MirrorRewardCell> p_createRewardCell = null!;
    public Action<MirrorRewardCell> p_recycleRewardCell = null!;

    readonly List<MirrorRewardCell> m_rewardcells = [];
    int m_grade;

    public override object GetData() => m_grade;

    public override object GetDataId() => m_grade;

    public override void SetData(object data)
    {
        m_grade = (int)data;
        m_rewardcells.ForEach(p_recycleRewardCell);
        m_rewardcells.Clear();
        foreach (var (index, box) in (mirror_grade_proto.Instance.FindById(m_grade)?.rewardbox ?? []).Index())
        {
            var line = p_createRewardCell(Node);
            line.SetData(new MirrorRewardCellData(m_grade, box.list[0]));
            line.Node.LocalPosition = new Vector3(0, -LineHeight * index, 0);
            m_rewardcells.Add(line);
        }
    }
}
