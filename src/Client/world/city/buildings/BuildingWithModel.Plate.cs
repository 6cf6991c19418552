/*
 * Loads the ground prefab for a building and puts its BuildingBase under the building's node.
 * Obstacles count as loaded at once and get no ground. ReleasePlate hands the asset back, and
 * _updateIsInMoveEditor passes the selection on to the ground.
 */
namespace Client;

// The coloured ground under the building.
public partial class BuildingWithModel
{
    const string Plate = "Prefabs/Item/Building/BuildingBase.prefab";

    object? m_buildBaseOrNullForObstacleTemplate;
    BuildingBase? m_buildBaseOrNullForObstacle;
    /// <summary>Whether the ground has loaded. Also true for obstacles, which have none.</summary>
    bool hasPlate;

    void LoadPlate()
    {
        hasPlate = GetIsObstacleBuilding();
        if (hasPlate) return;
        GameInterface.sceneAssetMgr!.getResourceInterface(Plate, asset =>
        {
            // The building can be removed while the asset loads. The asset is then handed back
            // here, since nothing has stored it for ReleasePlate.
            if (m_isdestroy)
            {
                GameInterface.sceneAssetMgr!.release(asset);
                return;
            }
            (hasPlate, m_buildBaseOrNullForObstacleTemplate) = (true, asset);
            if (asset is Template template)
            {
                m_buildBaseOrNullForObstacle = template.Create(m_buildingGo).Add<BuildingBase>();
                m_buildBaseOrNullForObstacle.SetData(m_data);
            }
            TriggerCreateEnd();
        });
    }

    void ReleasePlate()
    {
        // Clearing both fields prevents a second release and turns later calls on the ground into
        // no-ops.
        if (m_buildBaseOrNullForObstacleTemplate is not null) GameInterface.sceneAssetMgr!.release(m_buildBaseOrNullForObstacleTemplate);
        (m_buildBaseOrNullForObstacleTemplate, m_buildBaseOrNullForObstacle) = (null, null);
    }

    protected override void _updateIsInMoveEditor()
    {
        base._updateIsInMoveEditor();
        m_buildBaseOrNullForObstacle?.SetIsInEditorBuildingMove(m_ischoosed);
    }
}
