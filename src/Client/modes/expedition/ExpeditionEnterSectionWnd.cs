namespace Client;

/// <summary>The map of the current expedition: the sites from left to right, and the team's position.</summary>
public sealed partial class ExpeditionEnterSectionWnd : BaseWnd
{
    const float OutDelay = 0.2f;
    const string Music = "BGM_Expedition.mp3";

    [Argument] ExpeditionData m_data;
    [Argument] bool m_isfrombattleandwin = false;
    [Node("infonode/contentview/content")] QorGridList m_grid;
    [Node("infonode/contentview/content/choosevisible")] Node choosevisible;
    [Node("infonode/contentview/content/choosevisible/LevelChoosePosNode")] Node m_curLevelChoosenode;
    [Node("infonode/contentview/content/choosevisible/LevelChoosePosNode/teamSp")] UISprite teamSp;
    [Node("toppanel/top")] Node top;
    [Node("toppanel/lefttop/floornode/floorLb")] UILabel floorLb;
    [Node("toppanel/righttop/timenode")] ExpeditionTimes times;
    [Node("toppanel/leftbottom/hpnode/hpinfoBtn")] Node hpinfoBtn;
    [Node("toppanel/leftbottom/hpnode/hpbarbgsp")] TeamHealth health;
    [Node("toppanel/rightbottom/rankBtn")] Node rankBtn;
    [Node("toppanel/rightbottom/voteBtn")] Node voteBtn;
    [Node("toppanel/rightbottom/shopBtn")] Node shopBtn;

    Redraw? redraw;

    static ExpeditionManager Expedition => ExpeditionManager.Instance;

    public static Vector3 GetCellOffsetPos(int cellindex) => PathStrip.Offset(cellindex);

    public Vector3 GetSitePos(int siteId)
    {
        var index = Math.Max(0, ExpeditionData.IndexOf(siteId) - 1);
        return new Vector3(m_grid.m_startX + m_grid.cellW * index, m_grid.m_startY, 0) + GetCellOffsetPos(index);
    }

    protected override void init()
    {
        AddTitleBar(top, "EXPEDITION_SECTION_TITLE_STR", ExplainDefine.ExplainType.EXPENDITION).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.EXPEDITION_SCORE);
        m_grid.GetCellOffsetPos += GetCellOffsetPos;
        m_grid.OnPosChangePercent += (_, _, _) => choosevisible.Active = false;
        m_grid.OnPosChangeEndCall += () => choosevisible.Active = CellOf(Expedition.GetCurSite()) is not null;
        m_grid.InitWith<ExpeditionSiteCell>(cell => cell.p_getLevelPos = GetSitePos);
        redraw = new Redraw(this, initWnd);
    }

    protected override void initWnd()
    {
        floorLb.Text = m_data.GetHadPassSiteShowStr();
        health.Show(() => (m_data.GetTotalCurHp(), m_data.GetTotalMaxHp()));
        if (Expedition.GetRestShowHeroData() is { } leader && model_config.Instance.FindById(HeroUtil.getHeroResId(leader.p_herodata)) is { } model)
            teamSp.SpriteName = "side_" + model.role_path;
        initSiteInfos();
        SoundManager.Instance.playSceneSound(Music, true, true, null);
        if (!m_isfrombattleandwin) return;
        m_isfrombattleandwin = false;
        PlayGoOnAnimation();
    }

    protected override void registEvent()
    {
        hpinfoBtn.OnClick(() => RunUnlessDayChanged(static () => PopWindowManager.Instance.open(WndNameDefine.EXPEDITION_TEAMINFO_WND)));
        rankBtn.OnClick(() => RunUnlessDayChanged(RankManager.Instance.openExpenditionRank));
        shopBtn.OnClick(() => RunUnlessDayChanged(ExpeditionManager.OpenShop));
        voteBtn.OnClick(() => RunUnlessDayChanged(Expedition.send_expedition_query_vote_c2s));
        Subscribe(Event.EXPEDITION_UPDATE_SITE, OnUpdateSite);
        Subscribe(Event.EXPEDITION_UPDATE_HERO, health.Change);
    }

    protected override void realCloseWnd(string wndname, bool formclickcloseBtn)
    {
        base.realCloseWnd(wndname, formclickcloseBtn);
        Expedition.BackFromExpedition();
    }

    internal void ReloadList() => redraw?.Now();

    public override void reShowVisible() => redraw?.Shown();

    /// <summary>Runs the action, unless a new day has ended the expedition.</summary>
    static void RunUnlessDayChanged(Action action)
    {
        if (!Expedition.CheckAndDoChangeDay()) action();
    }

    ExpeditionSiteCell? CellOf(int site) => m_grid.GetCellById((ushort)Math.Max(0, site)) as ExpeditionSiteCell;

    void initSiteInfos()
    {
        var sites = m_data.GetAllSites();
        var start = m_data.GetSiteIsAllPass() ? sites.Count : Math.Max(0, sites.FindIndex(static site => site.p_site == Expedition.GetCurSite()));
        m_grid.SetData([.. sites], start, true, true);
        initCurSite();
    }

    void initCurSite()
    {
        m_curLevelChoosenode.Active = Expedition.GetCurSite() > 0;
        if (m_curLevelChoosenode.Active) m_curLevelChoosenode.LocalPosition = GetSitePos(Expedition.GetCurSite());
    }

    void OnUpdateSite()
    {
        floorLb.Text = m_data.GetHadPassSiteShowStr();
        foreach (var cell in m_grid.GetAllCells().OfType<ExpeditionSiteCell>()) cell.UpdateIsCurrent();
        if (!Expedition.GetSiteIsAllPass()) PlayGoOnAnimation();
    }

    /// <summary>Removes the contents of the previous site with an animation, and then moves the team's marker to the current site.</summary>
    void PlayGoOnAnimation()
    {
        m_curLevelChoosenode.Active = false;
        if (CellOf(Expedition.GetBeforeSiteId(Expedition.GetCurSite())) is { } before) DelayCall(OutDelay, () => before.PlayOutAnim(initCurSite));
        else initCurSite();
    }

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) SoundManager.Instance.playSceneSound();
    }
}
