namespace Client;

public sealed partial class ExploreLevelCell : LampTowerCell
{
    [Node("bgsp/levelsp")] UISprite levelsp;
    [Node("farpathsp")] UISprite farTrail;

    /// <summary>Returns the point where the path to a level bends to follow the painted road. Null if the path is straight.</summary>
    public Func<int, Vector3?> BendOf = static _ => null;

    explore_section_protoItem Row => explore_section_proto.Instance.FindById(m_levelId)!;

    protected override bool IsOpen => ExploreManager.Instance.GetLevelIsOpen(m_levelId);
    protected override string PageWnd => WndNameDefine.EXPLORE_LEVELINFO_WND;
    protected override string LockReason =>
        new[] { ExploreManager.Instance.LockReason(Row.own_chapter, Row.difficulty), ExploreManager.Instance.WinLevelText(Before) }.FirstOrDefault(static reason => reason.Length > 0)
            ?? Text("EXPLORE_LEVEL_UN_OPEN_STR");

    protected override int Before =>
        Row is var own && explore_section_proto.Instance._table.Find(row => row.own_chapter == own.own_chapter && row.difficulty == own.difficulty && row.index == own.index - 1) is { } before
            ? before.Number : 0;

    protected override IEnumerable<UISprite> Trails => [.. base.Trails, farTrail];

    protected override void initCell()
    {
        farTrail.Node.Active = false;
        base.initCell();
    }

    protected override void DrawTrail(UISprite trail, Vector3 way)
    {
        var bend = BendOf(m_levelId) - p_getLevelPos(m_levelId);
        base.DrawTrail(trail, bend ?? way);
        if (bend is not { } corner) return;
        farTrail.Node.Active = true;
        farTrail.Node.LocalPosition = trail.Node.LocalPosition + corner;
        base.DrawTrail(farTrail, way - corner);
    }

    protected override void ShowName()
    {
        levelLb.Text = ExploreManager.Instance.GetLevelShowStr(m_levelId);
        levelsp.SpriteName = explore_difficulty_proto.Instance.FindById(Row.difficulty)?.levelicon ?? "";
    }
}
