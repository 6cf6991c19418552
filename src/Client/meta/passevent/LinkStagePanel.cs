/*
 * Lays the chapters of the story out as comic pages and shows the totals earned from them.
 * ShowComics first builds the pages from the step table, then loads the layouts that are not yet
 * cached, and Show finally hands each page its layout and fills the grid. ComicsPanel creates that
 * layout and puts a ComicsCell into each used slot. Pages are rebuilt only when the window is
 * filled or the chapter list is replaced; on progress events, the cells redraw themselves.
 */
using static Client.Event;

namespace Client;

/// <summary>The comic of the Lamp Pass, on pages with a few pictures each.</summary>
public sealed partial class LinkStagePanel : BaseWnd
{
    const int Percent = 100;

    [Node("numLb")] UILabel m_numLb;
    [Node("addvalueLb")] UILabel m_addvalueLb;
    [Node("ComicNode/Content/Node")] QorGridList m_grid;

    /// <summary>
    /// Loaded layouts by path. It is kept when the pages are rebuilt, so a layout that has been
    /// loaded is not requested again.
    /// </summary>
    readonly Dictionary<string, Template> m_ComicsGo = [];
    readonly List<ComicsPanelData> m_ComicsList = [];

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void init() => m_grid.InitWith<ComicsPanel>();

    protected override void registEvent()
    {
        Subscribe(LINKAGE_ADDSTAGETASK, ShowComics);
        // These events change only the totals here, because each ComicsCell subscribes to them
        // itself.
        Subscribe(ShowTotals, LINKAGE_UPDATEONCESTAGE, LINKAGE_UPDATESTAGE);
    }

    protected override void initWnd()
    {
        ShowComics();
        ShowTotals();
    }

    void ShowTotals()
    {
        m_numLb.Text = Text("LINKAGE_ADDICON_STR", Pass.getCompleteCount());
        m_addvalueLb.Text = Text("LINKAGE_ADDVALUE_STR", LinkageRules.Extra(Pass.getNowDayRewardRate(), Percent));
    }

    void ShowComics()
    {
        GetAllComics();
        GetAllComicsTemplates();
    }

    /// <summary>
    /// Distributes the pictures over pages. A new page starts when the current one is full, or when the next picture needs a different layout.
    /// </summary>
    public void GetAllComics()
    {
        m_ComicsList.Clear();
        foreach (var row in linkage_step_proto.Instance._table)
        {
            // Only the last page is compared, so the order of the table matters: types 1, 2, 1
            // give three pages. With a maxcount of 4, six rows of one type give pages of 4 and 2.
            // An empty list does not match the pattern, so the first row starts a page.
            if (m_ComicsList is not [.., var page] || page.m_allCells.Count >= page.maxcount || page.p_comicstype != row.comicstype)
                m_ComicsList.Add(page = new ComicsPanelData(row.comicstype));
            page.m_allCells.Add(new ComicsCellData(row.Number, row.comicsname, row.comicsicon));
        }
    }

    public void GetAllComicsTemplates()
    {
        // Pages often share a layout, so each path is requested once.
        List<string> missing = [.. m_ComicsList.Select(static page => page.m_cellstring).Distinct().Where(path => !m_ComicsGo.ContainsKey(path))];
        if (missing.Count == 0) Show();
        else LoadResource(missing, (objects, _) => FinichFunc(objects, missing));
    }

    void FinichFunc(object?[] objects, List<string> paths)
    {
        // Results are paired with paths by position, so both must have the same order. TryAdd
        // accepts a path that is already there, which happens when a second load starts before the
        // first has finished.
        foreach (var (path, loaded) in paths.Zip(objects)) m_ComicsGo.TryAdd(path, (Template)loaded!);
        Show();
    }

    void Show()
    {
        // The lookup throws for a path that is not cached, so this may run only after the layouts
        // of all pages have been loaded.
        foreach (var page in m_ComicsList) page.m_celltemplate = m_ComicsGo[page.m_cellstring];
        m_grid.SetData([.. m_ComicsList]);
    }
}

public sealed class ComicsCellData(int stage, string name, string icon)
{
    public int p_stage = stage;
    public string p_name = name, p_icon = icon;
}

public sealed class ComicsPanelData
{
    public int p_comicstype, maxcount;
    public List<ComicsCellData> m_allCells = [];
    /// <summary>The path of the page's layout, and the layout's template once it is loaded.</summary>
    public string m_cellstring = "";
    public Template? m_celltemplate;

    public ComicsPanelData() { }

    public ComicsPanelData(int comicstype)
    {
        p_comicstype = comicstype;
        // Without a row maxcount stays 0. Such a page counts as full from the start, and
        // ComicsPanel fills no slots for it.
        if (linkage_comics_proto.Instance.FindById(comicstype) is not { } row) return;
        (maxcount, m_cellstring) = (row.maxcount, PathManager.Instance.getUITemplatePath("Linkage/ComicsCells/" + row.templatenames));
    }

    /// <summary>
    /// The copy is shallow: both objects share the list m_allCells, so a picture added to one also
    /// appears in the other.
    /// </summary>
    public ComicsPanelData Clone() => (ComicsPanelData)MemberwiseClone();
}

[Template("Linkage/LinkStagePanel", "ComicNode/CellGo")]
public sealed partial class ComicsPanel : NewQorBaseCell<ComicsPanelData>
{
    Node? m_CellsGo;
    Template? m_layout;

    protected override void registEvent() => Node.GetOrAdd<QorDragScrollView>();

    protected override void initCell()
    {
        // The layout is rebuilt only if the new page uses another template. Otherwise the existing
        // slots and their cells are reused, and only their data changes.
        if (m_layout != m_data.m_celltemplate)
        {
            m_CellsGo?.Destroy();
            m_layout = m_data.m_celltemplate;
            m_CellsGo = m_layout?.Create(Node);
        }
        // Stops at maxcount or at the first missing slot. With a maxcount of 4 and 2 pictures,
        // Node0 and Node1 are filled, and Node2 and Node3 are switched off so that they show
        // nothing from an earlier page.
        for (var i = 0; i < m_data.maxcount && m_CellsGo?.Find($"Node{i}") is { } slot; i++)
        {
            slot.Active = i < m_data.m_allCells.Count;
            if (slot.Active) slot.GetOrAdd<ComicsCell>().SetData(m_data.m_allCells[i]);
        }
    }
}

/// <summary>A picture in the comic of the Lamp Pass. Its lantern fills up as the chapter's tasks are completed.</summary>
[Template("Linkage/ComicsCells/ComicsCell")]
public sealed partial class ComicsCell : NewQorBaseCell<ComicsCellData>
{
    [Node] UISprite icon;
    [Node("TitleSp/NameLb")] UILabel m_nameLb;
    [Node("StateNode")] Node m_stateNode;
    [Node("StateNode/CmoleteNode")] Node m_completeNode;
    [Node("StateNode/UpdateNode")] Node m_updateNode;
    [Node("StateNode/UpdateNode/labelBg/numLb")] UILabel m_numLb;
    [Node("StateNode/UpdateNode/bg/icon")] UISprite m_fillSp;
    [Node("StateNode/tipsGo")] Node m_tipsGo;
    [Node("LockNode")] Node m_lockNode;
    [Node("LockNode/Label")] UILabel m_lockLb;

    LINKAGE_COMICS_TYPE State => LinkageManager.Instance.getStageType(m_data.p_stage);

    string Condition => Text("LINKAGE_OPENTYPE_STR", linkage_step_proto.Instance.FindById(m_data.p_stage)?.openlevel);

    protected override void registEvent()
    {
        Node.GetOrAdd<QorDragScrollView>();
        Node.OnClick(ClickNode);
        Subscribe(initCell, LINKAGE_UPDATEONCESTAGE, LINKAGE_UPDATESTAGE);
    }

    protected override void initCell()
    {
        (m_nameLb.Text, icon.SpriteName) = (Text(m_data.p_name), m_data.p_icon);
        var state = State;
        m_lockNode.Active = state == LINKAGE_COMICS_TYPE.CLOSE;
        m_stateNode.Active = !m_lockNode.Active;
        m_completeNode.Active = state == LINKAGE_COMICS_TYPE.COMPLETE;
        m_updateNode.Active = !m_completeNode.Active;
        m_tipsGo.Active = state == LINKAGE_COMICS_TYPE.HaveReward;
        if (m_lockNode.Active) m_lockLb.Text = Condition;
        else if (m_updateNode.Active) UpdateTask();
    }

    void UpdateTask()
    {
        var tasks = LinkageManager.Instance.GetStagetasks(m_data.p_stage);
        // Only HISTORY counts, so a task whose reward is still waiting to be claimed does not fill
        // the lantern yet.
        var done = tasks.Count(static task => task.status == (int)TASK_STATE.HISTORY);
        m_numLb.Text = Text("COMMON_FENHAO_STR", done, tasks.Count);
        m_fillSp.FillAmount = (float)done / tasks.Count;
    }

    public void ClickNode()
    {
        // The default covers OPEN and HaveReward, the two states in which the chapter's tasks are
        // worth opening.
        switch (State)
        {
            case LINKAGE_COMICS_TYPE.COMPLETE: Notify("LINKAGE_COMPLETE_STR"); break;
            case LINKAGE_COMICS_TYPE.CLOSE: FlyWordManager.Instance.showSystemTips(Condition); break;
            default: PopWindowManager.Instance.open(WndNameDefine.LINKAGE_STAGE_WND, [m_data.p_stage]); break;
        }
    }
}
