namespace Client;

/// <summary>A popup that describes one kind of wound.</summary>
public sealed partial class UnusualItenTips : BaseComponent, ITipPanel
{
    const int Padding = 24;

    [Node("bg")] UISprite m_bgSp;
    [Node("ClickArea")] Node m_clickArea;
    [Node("bg/NameLb")] UILabel m_nameLb;
    [Node("bg/icon")] UISprite m_iconSp;
    [Node("bg/DesLb")] UILabel m_desLb;

    public void setData(BaseSkillData data)
    {
        m_nameLb.Text = data.m_skillname;
        m_iconSp.SpriteName = data.m_skill_icon;
        m_desLb.Text = data.m_skillEffectDesc;
        m_bgSp.Height = (int)-m_desLb.Node.LocalPosition.Y + m_desLb.Height + Padding;
    }

    public Node GetTouchArea() => m_bgSp.Node;
    public float getWidth() => m_bgSp.Width;
    public float getHeight() => m_bgSp.Height;

    protected override void onCreated() => m_clickArea.OnClick(TipsManager.Instance.DirectCloseUnusualItemTips);
}

/// <summary>A popup that lists all wounds of a hero.</summary>
public sealed partial class UnusualStateTips : BaseComponent, ITipPanel
{
    const int FirstY = -36, CellX = 42, TextPadding = 40, CellGap = 47, Width = 334, FrameHeight = 62, MaxHeight = 400;

    [Node("bg")] UISprite m_bgSp;
    [Node("ClickArea")] Node m_clickArea1;
    [Node("bg/Content/ClickArea")] Node m_clickArea;
    [Node("bg/bg1/Label")] UILabel m_titleLb;
    [Node("bg/Content/Node")] Node m_satrtGo;
    [Node("bg/Content/Cell")] Node m_Cell;

    readonly List<Node> m_allCell = [];
    QorGridList m_grid = null!;

    public void setData(List<BaseSkillData> data)
    {
        foreach (var old in m_allCell) old.Destroy();
        m_allCell.Clear();
        var y = FirstY;
        foreach (var skill in data) y -= Add(skill, y) + CellGap;
        m_grid.setContainerSize(Width, -y);
        // Makes the popup no higher than its text requires, since it covers the heroes.
        m_bgSp.Height = Math.Min(MaxHeight, FrameHeight - y);
    }

    public Node GetTouchArea() => m_bgSp.Node;
    public float getWidth() => m_bgSp.Width;
    public float getHeight() => m_bgSp.Height;

    protected override void onCreated()
    {
        m_clickArea1.OnClick(TipsManager.Instance.DirectCloseUnusualStateTips);
        m_titleLb.Text = Text("TREAT_UNUSUALTITLE");
        m_grid = m_satrtGo.Add<QorGridList>();
        m_grid.changePageDis = 20;
        m_grid.irregularity = true;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.init();
        // A tap on the list must close the popup, too, since the list covers the click area behind it.
        foreach (var area in m_clickArea.Parent!.GetAll<HitBox>()) area.Node.OnClick(TipsManager.Instance.DirectCloseUnusualStateTips);
        m_Cell.Active = false;
    }

    /// <returns>The height of the skill's description.</returns>
    int Add(BaseSkillData skill, int y)
    {
        var cell = m_Cell.Clone(m_satrtGo);
        cell.Child("icon").Get<UISprite>()!.SpriteName = skill.m_skill_icon;
        cell.Child("bg/nameLb").Get<UILabel>()!.Text = skill.m_skillname;
        var text = cell.Child("bg/DesLb").Get<UILabel>()!;
        text.Text = skill.m_skillEffectDesc;
        cell.Child("bg").Get<UISprite>()!.Height = text.Height + TextPadding;
        cell.Child("numLb").Get<UILabel>()!.Text = skill.m_skilllevel.ToString(CultureInfo.InvariantCulture);
        cell.LocalPosition = new Vector3(CellX, y, 0);
        cell.Child("bg").GetOrAdd<QorDragScrollView>();
        cell.Child("bg").OnClick(TipsManager.Instance.DirectCloseUnusualStateTips);
        cell.Active = true;
        m_allCell.Add(cell);
        return (int)text.Height;
    }
}
