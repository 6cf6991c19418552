namespace Client;

/// <summary>The interface over the guild's territory: statistics, the player's guard duties, and buttons for the selected plot.</summary>
public sealed partial class GuildTerritoryUI : BaseComponent, IGuildTerritoryUI
{
    [Node("touchArea")] Node touchArea;
    [Node("infonode")] Node m_infonode;
    [Node("infonode/territorynode")] Node territorynode;
    [Node("infonode/top")] Node m_topform;
    [Node("infonode/lefttop/attrinfo/attr1/attrvalueLb")] UILabel m_prosperityLb;
    [Node("infonode/lefttop/attrinfo/attr2/attrvalueLb")] UILabel m_inspireLb;
    [Node("infonode/lefttop/attrinfo/attr3/attrvalueLb")] UILabel m_materialsLb;
    [Node("infonode/righttop/pos/selfguardpos")] Node m_selfguardpos;
    [Node("infonode/righttop/pos/selfguardpos/contentview/content")] QorGridList m_grid;
    [Node("infonode/righttop/pos/selfguardpos/toprowsp")] Node m_toprowGo;
    [Node("infonode/righttop/pos/selfguardpos/bottomrowsp")] Node m_bottomrowGo;
    [Node("infonode/leftbottom/pos/recordBtn")] Node m_recordBtn;
    [Node("infonode/leftbottom/pos/challengeBtn")] Node m_challengeBtn;

    GuildTerritoryUITouch m_touch = null!;
    GuildTerritoryActionUI m_actionUI = null!;
    BaseWndTitle m_baseWndTitle = null!;
    bool m_isinit;

    static GuildTerritoryInfoData? Territory => GuildTerritoryCityManager.Instance.GetTerritoryInfoData();

    public GuildTerritoryUITouch GetTouchUI() => m_touch;

    public void SetData()
    {
        if (!m_isinit) _init();
        m_isinit = true;
        ShowProsperity();
        ShowInspiration();
        ShowMaterials();
        m_grid.SetData([.. Territory?.GetAllRecords() ?? []]);
        UpdateSelfGuardShow();
    }

    // SetInfoActive() and OnCameraChange() may be called before SetData(), while the territory is still loading.
    public void SetInfoActive(bool visible) => m_infonode.Suspend(!visible);

    public void OnCameraChange()
    {
        if (m_isinit) m_actionUI.UpdataPos();
    }

    public void SetOnChooseTerritory(GuildTerritoryCellGo chooseterritory)
    {
        territorynode.Active = true;
        m_actionUI.SetOnChooseTerritory(chooseterritory);
    }

    public void SetOnNoChooseTerritory()
    {
        territorynode.Active = false;
        m_actionUI.SetNoChooseTerritory();
    }

    public bool StepBack()
    {
        if (territorynode.Active) GuildTerritoryCityManager.Instance.SetOnNoChooseTerritory();
        else GuildTerritoryCityManager.Instance.QuitFormGuildTerritory();
        return true;
    }

    void _init()
    {
        FullScreenImage.Apply(Node);
        m_touch = touchArea.Add<GuildTerritoryUITouch>();
        m_actionUI = territorynode.Add<GuildTerritoryActionUI>();
        territorynode.Active = false;
        m_baseWndTitle = PopWindowManager.Instance.p_wndtitleGo!.Create(m_topform).Add<BaseWndTitle>();
        (m_baseWndTitle.p_showmain, m_baseWndTitle.p_explainType) = (false, ExplainDefine.ExplainType.GUILD);
        m_baseWndTitle.setResType(ResourceTypeDefine.MOVE_POINT);
        initGuardGrid();
        initFixLb();
        registEvent();
    }

    void initGuardGrid()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildTerritoryRecordCell>();
        var arrows = m_selfguardpos.Add<QorGridRow>();
        arrows.InitRow(m_toprowGo, m_bottomrowGo);
        m_grid.init(gridrow: arrows);
    }

    void initFixLb() => m_baseWndTitle.setTitle(Text("GUILD_TERRITORY_TITLE", GuildManager.Instance.getData().p_guildname));

    void registEvent()
    {
        m_baseWndTitle.p_closeBtn.OnClick(GuildTerritoryCityManager.Instance.QuitFormGuildTerritory);
        m_recordBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND));
        m_challengeBtn.OnClick(GuildTerritoryManager.Instance.GoToCheckRobTerritory);
        Subscribe(Event.GUILD_UPDATE, GuildUpdate);
        Subscribe(Event.GUILD_TERRITORY_ADD_TERRITORY, () => RefreshIfSelected(m_actionUI.OnAddTerritory));
        Subscribe(Event.GUILD_TERRITORY_UPDATE_FACILITY, OnUpdateFacility);
        Subscribe(Event.GUILD_TERRITORY_UPDATE_GUARD, OnUpdateGuard);
        Subscribe(Event.GUILD_TERRITORY_UPDATE_GUARD_HERO, OnUpdateGuard);
        Subscribe(Event.GUILD_TERRITORY_UPDATE_DRIVE, pos => RefreshIfSelected(() => m_actionUI.OnUpdateDrive(pos)));
        Subscribe(Event.GUILD_TERRITORY_ADD_RECORD, OnAddRecord);
        Subscribe(Event.GUILD_TERRITORY_UPDATE_RECORD, id => (m_grid.GetCellById(id) as GuildTerritoryRecordCell)?.UpdateUI());
        Subscribe(Event.GUILD_TERRITORY_DELETE_RECORD, OnDeleteRecord);
    }

    void GuildUpdate(kvobject[] changed)
    {
        foreach (var number in changed)
        {
            switch ((int)number.key)
            {
                case GuildDefine.GUILD_MATERIALS: ShowMaterials(); break;
                case GuildDefine.GUILD_INSPIRE: ShowInspiration(); break;
                case GuildDefine.GUILD_PROSPERITY: ShowProsperity(); break;
            }
        }
    }

    void ShowProsperity() => m_prosperityLb.Text = NumberTexts.Of(GuildManager.Instance.getData().p_prosperity);
    void ShowInspiration() => m_inspireLb.Text = NumberTexts.Of(GuildManager.Instance.getData().p_inspire);
    void ShowMaterials() => m_materialsLb.Text = NumberTexts.Of(GuildManager.Instance.getData().p_materials);

    void RefreshIfSelected(Action refresh)
    {
        if (territorynode.Active) refresh();
    }

    /// <summary>The list of the player's guard duties also shows the facility of each plot, so it must be updated.</summary>
    void OnUpdateFacility(int pos)
    {
        foreach (var cell in RecordCells(pos)) cell.UpdateFacility();
    }

    /// <summary>The selected plot and the list of guard duties both show whether the plot is guarded, so both must be updated.</summary>
    void OnUpdateGuard(int pos)
    {
        RefreshIfSelected(() => m_actionUI.OnUpdateGuard(pos));
        foreach (var cell in RecordCells(pos)) cell.UpdateUI();
    }

    IEnumerable<GuildTerritoryRecordCell> RecordCells(int pos) =>
        m_grid.GetAllCells().OfType<GuildTerritoryRecordCell>().Where(cell => cell.GetData() is GTGuardRecordVo record && record.p_pos == pos);

    void OnAddRecord(long id)
    {
        if (Territory?.GetRecord(id) is { } record) m_grid.AddData(record, false);
        UpdateSelfGuardShow();
    }

    void OnDeleteRecord(int id)
    {
        if (m_grid.getDatas().OfType<GTGuardRecordVo>().FirstOrDefault(record => record.p_id == id) is { } record) m_grid.RemoveCellByData(record);
        UpdateSelfGuardShow();
    }

    void UpdateSelfGuardShow() => m_selfguardpos.Active = m_grid.getDatas().Length > 0;
}
