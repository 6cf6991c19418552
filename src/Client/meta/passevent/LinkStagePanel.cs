using static Client.Event;

namespace Client;

/// <summary>The comic of the Lamp Pass, on pages with a few pictures each.</summary>
public sealed partial class LinkStagePanel : BaseWnd
{
    const int Percent = 100;

    [Node("numLb")] UILabel m_numLb;
    [Node("addvalueLb")] UILabel m_addvalueLb;
    [Node("ComicNode/Content/Node")] QorGridList m_grid;

    /// <summary>The loaded layouts by their paths.</summary>
    readonly Dictionary<string, Template> m_ComicsGo = [];
    readonly List<ComicsPanelData> m_ComicsList = [];

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void init()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<ComicsPanel>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        Subscribe(LINKAGE_ADDSTAGETASK, ShowComics);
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
        m_addvalueLb.Text = Text("LINKAGE_ADDVALUE_STR", LinkageManager.Extra(Pass.getNowDayRewardRate(), Percent));
    }

    void ShowComics()
    {
        GetAllComics();
        GetAllComicsTemplates();
    }

    /// <summary>Starts a new page when the last one is full, or when the next picture needs another layout.</summary>
    public void GetAllComics()
    {
        m_ComicsList.Clear();
        foreach (var row in linkage_step_proto.Instance._table)
        {
            if (m_ComicsList is not [.., var page] || page.m_allCells.Count >= page.maxcount || page.p_comicstype != row.comicstype) m_ComicsList.Add(page = new ComicsPanelData(row.comicstype));
            page.m_allCells.Add(new ComicsCellData(row.Number, row.comicsname, row.comicsicon));
        }
    }

    public void GetAllComicsTemplates()
    {
        List<string> missing = [.. m_ComicsList.Select(static page => page.m_cellstring).Distinct().Where(path => !m_ComicsGo.ContainsKey(path))];
        if (missing.Count == 0) Show();
        else LoadResource(missing, (objects, _) => FinichFunc(objects, missing));
    }

    void FinichFunc(object?[] objects, List<string> paths)
    {
        foreach (var (path, loaded) in paths.Zip(objects)) m_ComicsGo.TryAdd(path, (Template)loaded!);
        Show();
    }

    void Show()
    {
        foreach (var page in m_ComicsList) page.m_celltemplate = m_ComicsGo[page.m_cellstring];
        m_grid.SetData([.. m_ComicsList]);
    }
}
