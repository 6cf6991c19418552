/*
 * Shows a building's purpose and, for some kinds of building, its effects and the upgrade button.
 * GetIsNeedShowAttrCells decides between the two layouts; without effects, initWnd stops after
 * sizing the description. Otherwise ShowValues fills the grid, whose cells draw themselves with
 * the helpers of BuildingInfoWnd and BuildingInfoAttrCell. The upgrade button repeats the drawing
 * after each change.
 */
using static Shared.BuildingDefine.BuildingMainOwnType;

namespace Client;

/// <summary>Shows a building that cannot have guards, with its purpose, its effects and a button for upgrading it.</summary>
public sealed partial class BuildingSpecialInfoWnd() : BuildingFrameWnd("BUILDING_SPECIALINFO_TITLE_STR", "buildinginfo")
{
    const int TextMargin = 16;

    [Argument] BuildingVo building;
    [Node("buildinginfo/rightinfo/desnode/desLb")] UILabel m_desLb;
    [Node("buildinginfo/rightinfo/desnode/bgsp")] UISprite m_desbgSp;
    [Node("buildinginfo/rightinfo/desnode/bgnormal")] UIWidget m_bgnormal;
    [Node("buildinginfo/rightinfo/desnode/bgspecial")] UIWidget m_bgspecial;
    [Node("buildinginfo/rightinfo/attrnode")] Node m_attrnode;
    [Node("buildinginfo/rightinfo/attrnode/contentview/content")] QorGridList m_attrgrid;
    [Node("buildinginfo/rightinfo/levelnode")] Node m_levelnode;

    BuildingVo m_data => building.Current;

    protected override void init()
    {
        // Added before init, so that the handler is in place for the cells the grid creates. Each
        // node then gets its cell component.
        m_attrgrid.OnCreateCell += static node => node.GetOrAdd<BuildingSpecialInfoAttrCell>();
        m_attrgrid.init();
    }

    protected override void initWnd()
    {
        ShowBuilding(m_data);
        var hasValues = GetIsNeedShowAttrCells();
        (m_attrnode.Active, m_levelnode.Active) = (hasValues, hasValues);
        // The two background widgets serve only as measures: the description takes the height of
        // one or the other.
        m_desbgSp.Height = (hasValues ? m_bgnormal : m_bgspecial).Height;
        // Follows the background's height, so it must come after it: a background of 200 leaves
        // 184 for the text.
        m_desLb.Height = m_desbgSp.Height - TextMargin;
        if (!hasValues) return;
        ShowValues();
        // The callback runs only on later changes, so the first drawing is done above. The layout
        // chosen at the opening is not decided again.
        m_levelnode.GetOrAdd<BuildingUpgradeButton>().Follow(m_data, () =>
        {
            ShowBuilding(m_data);
            ShowValues();
        });
    }

    /// <summary>
    /// Uses the same filter as BuildingInfoWnd but puts no efficiency row in front, so a building
    /// may show no rows.
    /// </summary>
    void ShowValues() =>
        m_attrgrid.SetData([.. m_data.p_effectsDict.Keys.Where(BuildingInfoWnd.GetIsNeedShow).Select(effect => new BuildingInfoAttrCellData(m_data, effect))]);

    protected override void onDestroyed()
    {
        Global.uiCenterMgr?.RemoveMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        Global.buildingCityMgr?.SetFocusChoosingBuildingBack();
    }

    /// <summary>
    /// Fixed and special buildings need at least one effect, defence buildings qualify even with
    /// none, and all other kinds show only the description.
    /// </summary>
    public bool GetIsNeedShowAttrCells() => (BuildingDefine.BuildingMainOwnType)m_data.p_protodata.own_type switch
    {
        FIXED or SPE_FUNC => m_data.p_effectsDict.Count > 0,
        COM_DEFENSE => true,
        _ => false,
    };

    /// <summary>
    /// Uses Get, not GetOrAdd, so nothing happens if initWnd returned before adding the button.
    /// </summary>
    [ForScripts] public void UpdateLevelUpActionBtns() => m_levelnode.Get<BuildingUpgradeButton>()?.Show();
}

[Template("Building/BuildingSpecialInfoWnd", "buildinginfo/rightinfo/attrnode/changecell")]
public sealed partial class BuildingSpecialInfoAttrCell : NewQorBaseCell<BuildingInfoAttrCellData>
{
    [Node("iconSp")] UISprite m_iconSp;
    [Node("attrstrLb")] UILabel m_attrstrLb;
    [Node("arrtLb")] UILabel m_arrtLb;
    [Node("breakdown")] Node m_breakdown;
    [Node("breakdown/repairBtn")] Node m_repairBtn;

    /// <summary>
    /// Gives null while the cell has no data.
    /// </summary>
    public override object? GetDataId() => m_data?.p_buildingdata.p_id;

    protected override void initCell()
    {
        m_iconSp.SpriteName = $"effect_{m_data.p_attrtype}";
        m_attrstrLb.Text = BuildingInfoAttrCell.NameOf(m_data.p_attrtype);
        // The value is written before ShowFault, which receives the same label together with the
        // breakdown nodes.
        BuildingInfoWnd.SetShowValueStr(m_data.p_buildingdata, m_data.p_attrtype, m_arrtLb, null);
        BuildingInfoAttrCell.ShowFault(m_data.p_buildingdata, m_data.p_attrtype, m_arrtLb, m_breakdown, m_repairBtn);
    }
}
