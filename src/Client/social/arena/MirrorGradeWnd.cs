namespace Client;

/// <summary>Shows the player's grade in the arena, and the requirements and rewards of the next grade.</summary>
public sealed partial class MirrorGradeWnd : BaseWnd
{
    [Node("node/leftinfo/gradetex")] UITexture m_gradetex;
    [Node("node/leftinfo/gradetexdaoying")] UITexture m_gradetexdaoying;
    [Node("node/leftinfo/effect/yuansp1")] UISprite m_yuansp1;
    [Node("node/leftinfo/effect/yuansp1/yuansp2")] UISprite m_yuansp2;
    [Node("node/leftinfo/effect/yuanspdaoying")] UISprite m_yuanspdaoying1;
    [Node("node/leftinfo/effect/yuanspdaoying/yuansp2")] UISprite m_yuanspdaoying2;
    [Node("node/rightinfo/gradeLb")] UILabel m_gradeLb;
    [Node("node/rightinfo/nextnode")] Node m_nextform;
    [Node("node/rightinfo/nextnode/nextLb")] UILabel m_nextLb;
    [Node("node/rightinfo/nextnode/nextfunc/func1/groundSp")] Node m_chests;
    [Node("node/rightinfo/maxnode")] Node m_maxform;

    static MirrorManager Arena => MirrorManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "MIRROR_GRADE_INFO_TITLE_STR", "stand_663").SiblingIndex = 0;

    protected override void registEvent() => m_chests.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.MIRROR_REWARD_WND));

    protected override void initWnd()
    {
        var grade = Arena.GetGrade();
        RoleUtil.SetRoleGradeById(m_gradetex.Node.GetOrAdd<SelfLoadTexTure>(), grade, false);
        RoleUtil.SetRoleGradeById(m_gradetexdaoying.Node.GetOrAdd<SelfLoadTexTure>(), grade, true);
        if (mirror_grade_proto.Instance.FindById(grade) is not { } row) return;
        m_gradeLb.Text = Text("MIRROR_GRADE_CUR_STR", Text(row.name));
        Paint(row.color1, m_yuansp1, m_yuanspdaoying1);
        Paint(row.color2, m_yuansp2, m_yuanspdaoying2);
        var isHighest = Arena.GetIsArriveMaxGrade();
        (m_maxform.Active, m_nextform.Active) = (isHighest, !isHighest);
        if (!isHighest) m_nextLb.Text = Text("MIRROR_NEXT_WIN_TIP_STR", Arena.GetNextGradeNeedWinNum());
    }

    static void Paint(List<int> color, params UISprite[] rings)
    {
        foreach (var ring in rings) ring.Color = new Color((byte)color[0], (byte)color[1], (byte)color[2], ring.Color.A);
    }
}
