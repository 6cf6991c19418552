/*
 * Draws the editor ground of one building: a grid, a marked area and four arrows, sized from the
 * building's data. SetData must run first, because it stores the building that the visibility
 * methods query. SetIsInEditor then shows the grid and arrows for a selected, movable building,
 * and SetIsInEditorBuildingMove controls the area while another building is moved. UpdateCanPlace
 * and SetGridNormal only change colours, through Paint.
 */
namespace Client;

/// <summary>The coloured ground under a building. Only visible in the town editor.</summary>
[Template("Item/Building/BuildingBase")]
public sealed partial class BuildingBase : WoxComponent
{
    const string TintProperty = "_TintColor";
    const float ArrowDistance = 0.4f, ArrowHeight = 0.01f, Half = 0.5f;

    static readonly Vector4 canPlaceColor = new(0, 1, 0, 0.7f), cannotPlaceColor = new(1, 0, 0, 0.7f), still = new(0.6f, 0.6f, 0.6f, 0.7f);

    [Node("Grid")] Node m_gridGo;
    [Node("RimArea")] Node m_rimAreaGo;
    [Node("Area")] Node m_areaGo;
    [Node("ArrowRoot")] Node m_rowRoot;
    [Node("ArrowRoot/ArrowXMinus")] Node m_leftrowGo;
    [Node("ArrowRoot/ArrowXPlus")] Node m_rightrowGo;
    [Node("ArrowRoot/ArrowZPlus")] Node m_uprowGo;
    [Node("ArrowRoot/ArrowZMinus")] Node m_downrowGo;
    BuildingVo m_data = null!;

    static BuildingCityManager City => BuildingCityManager.Instance;

    public void SetData(BuildingVo data)
    {
        m_data = data;
        var (size, area) = (data.P_WithOutDirectsize, data.P_AreaSize);
        m_gridGo.LocalScale = m_areaGo.LocalScale = new Vector3(size.x, 1, size.y);
        m_rimAreaGo.LocalScale = new Vector3(area.x, 1, area.y);
        // The arrows stand just outside the edges, at half the size plus a gap. A 3 by 2 building
        // puts them at 1.9 on X and 1.4 on Z.
        var (besideX, besideZ) = (size.x * Half + ArrowDistance, size.y * Half + ArrowDistance);
        (m_leftrowGo.LocalPosition, m_rightrowGo.LocalPosition) = (new Vector3(-besideX, ArrowHeight, 0), new Vector3(besideX, ArrowHeight, 0));
        (m_downrowGo.LocalPosition, m_uprowGo.LocalPosition) = (new Vector3(0, ArrowHeight, -besideZ), new Vector3(0, ArrowHeight, besideZ));
    }

    public void SetIsInEditor(bool choosed, bool ineditor)
    {
        var isMoved = ineditor && choosed && m_data.GetCanMove();
        m_gridGo.Active = m_rowRoot.Active = isMoved;
        m_rimAreaGo.Active = false;
        // Leaving the editor hides the area, but entering it does not show the area. Only
        // SetIsInEditorBuildingMove does that.
        if (!ineditor) m_areaGo.Active = false;
        // The first colour is that of the position in the building's data. Later positions are
        // coloured through UpdateCanPlace.
        if (isMoved) UpdateCanPlace(City.GetIsCanPlaceAt(m_data.p_id, BuildingCityManager.GetTitleCoordinateToVectorPos(m_data.p_start_coordinate)));
        else SetGridNormal();
    }

    /// <summary>Marks the tiles under resource and defence buildings while the player moves another building.</summary>
    /// <param name="choosed">Whether this is the building that the player moves.</param>
    public void SetIsInEditorBuildingMove(bool choosed) =>
        m_areaGo.Active = !choosed && (m_data.GetIsResBuilding() || m_data.GetIsDefenseBuilding()) && City.GetIsInBuildingEditor() && City.GetIsInBuildingActionMove();

    public void UpdateCanPlace(bool canplace)
    {
        Paint(m_gridGo, canplace ? canPlaceColor : cannotPlaceColor);
        Paint(m_rowRoot, canplace ? canPlaceColor : cannotPlaceColor);
    }

    public void SetGridNormal() => Paint(m_gridGo, still);

    static void Paint(Node node, Vector4 color)
    {
        // Inactive views are included because SetIsInEditor paints the grid grey just after hiding
        // it.
        foreach (var view in node.GetAll<MeshView>(includeInactive: true)) view.Material?.Set(TintProperty, color);
    }
}
