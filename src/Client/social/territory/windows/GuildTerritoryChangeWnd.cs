namespace Client;

/// <summary>Builds, upgrades, replaces or removes the facility on a plot of the guild's territory.</summary>
public sealed partial class GuildTerritoryChangeWnd : BaseWnd
{
    /// <summary>The plot to change. The scene uses the same object, so changes by other guild members appear here, too.</summary>
    [Argument] GuildTerritoryVo m_realdata;
    [Asset(PathManager.BASE_GUILD_BUILDING_CELL_PATH)] Template m_facilityCellGo;
    [Node("top")] Node m_topform;
    [Node("leftnode/removeBtn")] Node m_removeBtn;
    [Node("rightnode/buildingchoosenode/contentview/content")] QorGridList m_buildinggrid;
    [Node("rightnode/buildingchoosenode/toppanel")] Node m_toppanel;
    [Node("rightnode/buildingchoosenode/toppanel/leftrowsp")] Node m_leftrowGo;
    [Node("rightnode/buildingchoosenode/toppanel/rightrowsp")] Node m_rightrowGo;
    [Node("rightnode/buildinginfonode/buildingpos")] Node m_buildingpos;
    [Node("rightnode/buildinginfonode/nameLb")] UILabel m_nameLb;
    [Node("rightnode/buildinginfonode/levelLb")] UILabel m_levelLb;
    [Node("rightnode/buildinginfonode/desLb")] UILabel m_desLb;
    [Node("rightnode/buildinginfonode/changenode")] Node m_changenode;
    [Node("rightnode/buildinginfonode/changenode/normalnode")] Node m_normalnode;
    [Node("rightnode/buildinginfonode/changenode/normalnode/changelevelLb")] UILabel m_changelevelLb;
    [Node("rightnode/buildinginfonode/changenode/normalnode/changecostLb")] PriceLabel m_changecostLb;
    [Node("rightnode/buildinginfonode/changenode/normalnode/changeBtn")] Node m_changeBtn;
    [Node("rightnode/buildinginfonode/changenode/maxlevelnode")] Node m_maxlevelnode;
    [Node("rightnode/buildinginfonode/canotchangenode")] Node m_canotchangenode;

    /// <summary>
    /// A copy of the plot in the state that the window shows. If the original differs from this copy, another guild member has changed the plot.
    /// </summary>
    GuildTerritoryVo m_data = null!;
    GuildTerritoryFacilityCell m_choosefacilityCell = null!;
    int m_choosefacilitytype;

    static GuildTerritoryManager Territory => GuildTerritoryManager.Instance;

    protected override void OnArguments() => m_data = new GuildTerritoryVo(m_realdata);

    protected override void init() => AddTitleBar(m_topform).SetUpForPlot();

    protected override void initFixLb() => m_baseWndTitle!.setTitle(Text("GUILD_TERRITORY_TITLE", GuildManager.Instance.getData().p_guildname));

    protected override void onInitLoadCompleted()
    {
        var arrows = m_toppanel.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        CellList.Make(m_buildinggrid, m_facilityCellGo, node =>
        {
            if (node.Get<GuildTerritoryFacilityCell>() is not null) return;
            var cell = node.Add<GuildTerritoryFacilityCell>();
            (cell.p_chooseFunc, cell.p_getIsChoosedFunc) = (OnChooseCell, type => type == m_choosefacilitytype);
        }, arrows);
        m_choosefacilityCell = m_facilityCellGo.Create(m_buildingpos).Add<GuildTerritoryFacilityCell>();
    }

    protected override void registEvent()
    {
        m_removeBtn.OnClick(() => SendIfUnchanged(Demolish));
        m_changeBtn.OnSingleClick(() =>
            SendIfUnchanged(() => Territory.send_guild_territory_reform_c2s(m_realdata.GetPositon(), m_data.GetFacilityType(), m_data.GetFacilityLevel(), m_choosefacilitytype)));
        Subscribe(RefreshWnd, Event.GUILD_TERRITORY_FACILITY_CHANGE_SUC, Event.GUILD_TERRITORY_FACILITY_REMOVE_SUC);
        // Updates the prices when any plot changes, since they depend on the facilities around this plot.
        Subscribe(InitBuildingInfo, Event.GUILD_UPDATE, Event.GUILD_TERRITORY_UPDATE_FACILITY, Event.GUILD_TERRITORY_UPDATE_TERRITORY);
    }

    protected override void initWnd()
    {
        m_removeBtn.Active = m_realdata.GetIsHadFacility();
        m_buildinggrid.SetData([.. FacilityTypes()], 1, true, true);
        // The list only updates the price when the player selects a different type, so it is also updated here.
        InitBuildingInfo();
    }

    protected override void onDestroyed() => Global.guildTerritoryCityMgr?.SetFocusChoosingTerritoryBack();

    void RefreshWnd()
    {
        m_data = new GuildTerritoryVo(m_realdata);
        initWnd();
    }

    /// <summary>
    /// Sends a request, but only if the plot is still as the window shows it. If another guild member has changed it, the player might pay for
    /// something unexpected.
    /// </summary>
    void SendIfUnchanged(Action send)
    {
        if (m_realdata.GetFacilityLevel() == m_data.GetFacilityLevel() && m_realdata.GetFacilityType() == m_data.GetFacilityType())
        {
            send();
            return;
        }
        RefreshWnd();
        Notify("GUILD_TERRITORY_CHANGE_TIP");
    }

    void Demolish() => DialogManager.Instance.AskBeforeLoss(Text("GUILD_TERRITORY_REMOVE_TIP_STR", Text(territory_facility_proto.Instance.FindById(m_data.GetFacilityType())?.name)),
        () => SendIfUnchanged(() => Territory.send_guild_territory_remove_c2s(m_realdata.GetPositon(), m_data.GetFacilityType(), m_data.GetFacilityLevel())));

    /// <summary>
    /// Returns the types of facilities for the list. The current type comes first, and types that are not allowed on this plot come last.
    /// </summary>
    IEnumerable<object> FacilityTypes() => territory_facility_proto.Instance._table.Select(static row => row.Number)
        .OrderByDescending(type => m_data.GetIsHadFacility() && type == m_data.GetFacilityType()).ThenByDescending(CanBuild).ThenBy(static type => type).Cast<object>();

    bool CanBuild(int type) => GuildTerritoryCityManager.Instance.GetCanChangeToBuildingTypeByPos(m_data.GetPositon(), type);

    void OnChooseCell(int type)
    {
        if (type == m_choosefacilitytype) return;
        var last = m_choosefacilitytype;
        m_choosefacilitytype = type;
        foreach (var changed in (int[])[last, type]) (m_buildinggrid.GetCellById(changed) as GuildTerritoryFacilityCell)?.UpdateChoosed();
        InitBuildingInfo();
    }

    void InitBuildingInfo()
    {
        if (territory_facility_proto.Instance.FindById(m_choosefacilitytype) is not { } kind) return;
        var isReform = m_data.GetIsHadFacility() && m_choosefacilitytype != m_data.GetFacilityType();
        var target = isReform ? m_data.GetFacilityLevel() : m_data.GetFacilityLevel() + 1;
        var (level, isAllowed) = (LevelRow(target), CanBuild(m_choosefacilitytype));
        m_choosefacilityCell.SetData(m_choosefacilitytype);
        (m_nameLb.Text, m_levelLb.Text) = (Text(kind.name), Text("COMMON_LEVEL_DIAN_NUM_LB", target));
        m_desLb.Text = Text((level ?? LevelRow(target - 1))?.des);
        (m_canotchangenode.Active, m_changenode.Active) = (!isAllowed, isAllowed);
        (m_maxlevelnode.Active, m_normalnode.Active) = (level is null, level is not null);
        m_changelevelLb.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", m_data.GetAroundFacilityLevel());
        m_changecostLb.Show(static () => GuildManager.Instance.getData().p_materials, isReform ? m_data.GetFacilityChangeCost() : m_data.GetFacilityLevelUpCost());
    }

    territory_facility_level_protoItem? LevelRow(int level) => territory_facility_level_proto.Instance.Find($"{m_choosefacilitytype}_{level}");
}
