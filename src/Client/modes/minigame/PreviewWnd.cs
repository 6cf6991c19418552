namespace Client;

/// <summary>The possible rewards of a small game in an exploration level, with a row for each result.</summary>
public sealed partial class PreviewWnd : BaseWnd
{
    const float StartHeight = -133, onceHeight = -137, CentreX = 416;
    const int Width = 900;
    internal const string LostTitleKey = "MINIGAME_FAILREWARD_STR";

    [Argument] MINIGFAMETYPE m_openType;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemCellGo;
    [Node("Content/Node")] Node m_contentGo;
    [Node("CellGo")] Node m_CellGo;

    readonly List<PreviewVo> allCells = [];
    QorGridList m_grid = null!;

    public override void SetFrame(Template frame) => AddFrame(frame, "MINIAGME_REWARDS_STR", "stand_tinker").SiblingIndex = 0;

    protected override void OnArguments()
    {
        allCells.Clear();
        var prizes = explore_section_env_proto.Instance.Find("1")!;
        switch (m_openType)
        {
            case MINIGFAMETYPE.OPENBOX:
                Add(prizes.boxfailreward, prizes.boxsucreward);
                break;
            case MINIGFAMETYPE.STONEFALL:
                Add(prizes.stonefailreward, prizes.stonesucreward);
                AddPreViewData("MINIGAME_PREREWARD_STR", prizes.stoneperreward);
                break;
            case MINIGFAMETYPE.UNIONMAP:
                Add(prizes.unionfailreward, prizes.unionsucreward);
                break;
        }
    }

    void Add(List<IntegerList> lost, List<IntegerList> won)
    {
        AddPreViewData(LostTitleKey, lost);
        AddPreViewData("MINIGAME_SUCREWARD_STR", won);
    }

    void AddPreViewData(string title, List<IntegerList> rewardlist) => allCells.Add(new PreviewVo(title, ItemRow.Items(rewardlist)));

    protected override void init() => m_CellGo.Active = false;

    protected override void onInitLoadCompleted() => initGrid();

    void initGrid()
    {
        m_grid = m_contentGo.Add<QorGridList>();
        m_grid.changePageDis = 20;
        m_grid.irregularity = true;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.init();
    }

    protected override void initWnd()
    {
        foreach (var old in m_contentGo.GetAll<PreviewCell>(includeInactive: true)) old.Node.Destroy();
        foreach (var (i, group) in allCells.Index())
        {
            var cell = m_CellGo.Clone(m_contentGo);
            cell.LocalPosition = new Vector3(CentreX, StartHeight + i * onceHeight, 0);
            cell.Active = true;
            var line = cell.Add<PreviewCell>();
            line.setItemGo(m_itemCellGo);
            line.SetData(group);
        }
        m_grid.setContainerSize(Width, allCells.Count * (int)-onceHeight);
    }
}

/// <param name="titleStr">The text key of the row's title.</param>
public sealed record PreviewVo(string titleStr, List<ItemVo> allItems);

/// <summary>The rewards for one result of a game.</summary>
[Template("MiniGame/PreviewCell")]
public sealed partial class PreviewCell : NewQorBaseCell<PreviewVo>
{
    const int STARTPOS = -311, ONCEWIDTH = 150;

    [Node] UISprite TitleSp;
    [Node("TitleSp/Label")] UILabel m_titleLb;
    [Node("ItemPos")] Node m_parentGo;

    Template m_itemCellGo = null!;

    public void setItemGo(Template template) => m_itemCellGo = template;

    protected override void initCell()
    {
        m_titleLb.Text = Text(m_data.titleStr);
        if (m_data.titleStr != PreviewWnd.LostTitleKey) TitleSp.SpriteName = "sign_ember";
        ItemRow.Show(m_data.allItems, m_itemCellGo, m_parentGo, (STARTPOS, ONCEWIDTH));
    }
}
