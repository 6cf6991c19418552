namespace Client;

// Shows the floor: its sites, its routes and, at the edge, the items that the team has found. Cells are reused for the next floor.
public sealed partial class ExploreEnterSectionWnd
{
    const int SITE_START_POS_X = -520, SITE_START_POS_Y = 200;
    const int SITE_WIDTH_DIS = 70, SITE_HEIGHT_DIS = 70;
    const int SITE_ROW_NUM = ExploreDefine.SITES_IN_ROW;
    const int AdditionStep = -81;
    /// <summary>Sites appear small and then grow to full size. Each column takes a little longer than the previous one.</summary>
    const float InitialScale = 0.4f, GrowingSeconds = 0.1f, ExtraSecondsPerColumn = 0.025f;

    [Node("infonode/sitepos")] Node m_sitepos;
    [Node("infonode/curpos")] SiteMarker m_marker;
    [Node("toppanel/rightbottom/additionpos")] Node m_additionpos;
    [Node("ExploreSiteCell")] Node m_siteCellGo;
    [Node("ExplorePathCell")] Node m_pathCellGo;
    [Node("ExploreAdditionCell")] Node m_additionCellGo;

    readonly List<ExploreSiteCell> m_sitecells = [], m_recyclesitecells = [];
    readonly List<ExplorePathCell> m_pathcells = [], m_recyclepathcells = [];
    readonly List<ExploreAdditionCell> m_additioncells = [];

    /// <summary>Returns the column of a site (counted from 0). The method's name is misleading, since this is not the row.</summary>
    public static int GetSiteRowNum(int siteId) => (siteId - 1) % SITE_ROW_NUM;

    public Vector3 GetSiteCellPos(int siteId) =>
        new(SITE_START_POS_X + SITE_WIDTH_DIS * GetSiteRowNum(siteId), SITE_START_POS_Y - SITE_HEIGHT_DIS * ExploreFloorData.RowOf(siteId), 0);

    public ExploreSiteCell? GetSiteCellBySiteId(int siteId) => m_sitecells.Find(cell => siteId.Equals(cell.GetDataId()));

    public UIWidget? GetGuideArea(int siteId) => GetSiteCellBySiteId(siteId)?.GetGuideArea();

    void ShowFloor()
    {
        m_floorLb.Text = m_data.GetCurFloorShowStr();
        Refill(m_sitecells, m_recyclesitecells, m_siteCellGo, m_data.p_floor_data.p_sites, cell => (cell.p_choosecallFunc, cell.p_section) = (OnChooseSite, m_data.p_section));
        foreach (var cell in m_sitecells) cell.Node.LocalPosition = GetSiteCellPos((int)cell.GetDataId()!);
        Refill(m_pathcells, m_recyclepathcells, m_pathCellGo, m_data.p_floor_data.Routes, cell => cell.p_getSitePos = GetSiteCellPos);
        _initCurSitePos(m_data.p_cur_site);
    }

    /// <summary>Starts the animation in which the sites grow to full size.</summary>
    void AnimateSitesIn()
    {
        foreach (var cell in m_sitecells)
        {
            var duration = GrowingSeconds + ExtraSecondsPerColumn * GetSiteRowNum((int)cell.GetDataId()!);
            UIUtils.addScaleTween(cell.Node, 0, duration, 0, InitialScale, 1, TweenMethod.EaseOut, false);
        }
    }

    void Refill<TCell, TData>(List<TCell> shown, List<TCell> spare, Node template, IEnumerable<TData> data, Action<TCell> prepare) where TCell : QorBaseCell, new()
    {
        shown.ForEach(static cell => cell.Node.Active = false);
        spare.AddRange(shown);
        shown.Clear();
        foreach (var item in data)
        {
            if (spare.Count > 0)
            {
                shown.Add(spare[0]);
                spare.RemoveAt(0);
            }
            else
            {
                shown.Add(template.Clone(m_sitepos).Add<TCell>());
                prepare(shown[^1]);
            }
            shown[^1].Node.Active = true;
            shown[^1].SetData(item!);
        }
    }

    /// <summary>Moves the team's marker to a site, and highlights the sites that can be reached from there.</summary>
    void _initCurSitePos(int site)
    {
        m_marker.StandAt(GetSiteCellPos(site));
        foreach (var cell in m_sitecells) cell.SetIsCurrent(site.Equals(cell.GetDataId()));
        // A team at a transport site is about to leave the floor, so there are no sites to highlight.
        if (m_cursuitType == ExploreDefine.EXPLORE_SITE_TRANSPORT) return;
        var isEnd = m_data.GetCurrentIsEndSite();
        foreach (var cell in m_sitecells) cell.SetIsUnPassAndConnectedWithCurSite(!isEnd && m_data.GetConnectCurSitAndUnVisite((int)cell.GetDataId()!));
        hintLb.Text = Hint([.. m_sitecells.Where(static cell => cell.IsReachable).Select(static cell => ((ExploreSiteVo)cell.GetData()!).p_type)]);
    }

    /// <summary>Returns a hint for newcomers.</summary>
    /// <param name="next">The types of the sites that can be reached now.</param>
    static string Hint(byte[] next)
    {
        var hint = Text(next.Length < 2 ? "EXPLORE_FLOOR_HINT_STR" : "EXPLORE_FORK_HINT_STR");
        return next.Contains(ExploreDefine.EXPLORE_SITE_CAMP) ? $"{hint}\n{Text("EXPLORE_CAMP_HINT_STR")}"
            : next.Contains(ExploreDefine.EXPLORE_SITE_RAND) ? $"{hint}\n{Text("EXPLORE_RAND_HINT_STR")}"
            : hint;
    }

    void OnVisited(int site)
    {
        GetSiteCellBySiteId(site)?.UpdatePassState();
        UpdatePathsOf(site);
    }

    void UpdatePathsOf(int site)
    {
        foreach (var cell in m_pathcells)
            if (cell.ConnectsTo(site)) cell.UpdateIsPassed();
    }

    void OnChooseSite(ExploreSiteVo site)
    {
        if (GetIsMoving() || m_data.GetIsCurrentSite(site.p_site) || m_data.GetIsPassSite(site.p_site)) return;
        if (m_data.GetConnectCurSitAndUnVisite(site.p_site)) ExploreManager.Instance.send_explore_touch_site_c2s(site.p_site);
        else Notify("EXPLORE_NO_CONNECT_STR", Text(explore_site_proto.Instance.FindById(site.p_type)?.namekey));
    }

    void ShowAdditions()
    {
        m_additioncells.ForEach(static cell => cell.Node.Destroy());
        m_additioncells.Clear();
        m_data.p_additions.ForEach(AddAddition);
    }

    void AddAddition(ExploreStuffVo stuff)
    {
        var cell = m_additionCellGo.Clone(m_additionpos).Add<ExploreAdditionCell>();
        cell.Node.Active = true;
        cell.SetData(stuff);
        m_additioncells.Add(cell);
        PlaceAdditions();
    }

    ExploreAdditionCell? FindAddition(byte id) => m_additioncells.Find(cell => id.Equals(cell.GetDataId()));

    void RemoveAddition(byte id)
    {
        if (FindAddition(id) is not { } cell) return;
        m_additioncells.Remove(cell);
        cell.Node.Destroy();
        PlaceAdditions();
    }

    void PlaceAdditions()
    {
        foreach (var (i, cell) in m_additioncells.Index()) cell.Node.LocalPosition = new Vector3(AdditionStep * i, 0, 0);
    }
}
