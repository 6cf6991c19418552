/*
 * Keeps a pending position and direction for a building in the editor, apart from the confirmed
 * ones in its data. MoveTo and DoTempChangeDir change only the pending values, and ResumePosAndDir
 * overwrites them with the confirmed ones. All three end in OnTransformChange, which turns and
 * moves the node, then refreshes the placement colours, the efficiency and the shadow.
 */
using static Shared.BuildingDefine;

namespace Client;

// Handles the building's position in the editor. The building's data does not change until the server has confirmed the new position.
public partial class BuildingWithModel
{
    readonly BuildingEditorTransformData m_editordata = new(data.p_start_coordinate, data.p_direction);

    public override byte GetEditorDirection() => m_editordata.p_direction;
    public override Vector2Int GetEditorCurDirSize() => m_data.SizeIn(m_editordata.p_direction);
    public override Vector2Int GetEditorCurTilePos() => BuildingCityManager.GetTitleCoordinateToVectorPos(m_editordata.p_start_coordinate);
    public Vector3 GetCurEditorWorldPos() => BuildingCityManager.Instance.GetBuildingTilePosToWorldPos(GetEditorCurTilePos(), GetEditorCurDirSize());

    /// <summary>
    /// While nothing is pending, the tiles come from the building's data. Once position or
    /// direction differs, the base class works them out instead.
    /// </summary>
    public override List<int> GetEditorCurOccupyPos() =>
        m_editordata.p_start_coordinate == m_data.p_start_coordinate && m_editordata.p_direction == m_data.p_direction ? m_data.GetOccupyPos() : base.GetEditorCurOccupyPos();

    public override void MoveTo(Vector2Int titlePos)
    {
        m_editordata.UpdatePos(BuildingCityManager.GetTitleVectorToCoordinatePos(titlePos));
        OnTransformChange();
    }

    /// <summary>
    /// Cancels a pending move. It also places a newly created building, and applies a confirmed
    /// move after ChangePosAndDir.
    /// </summary>
    public override void ResumePosAndDir()
    {
        m_editordata.UpdatePosAndDir(m_data.p_start_coordinate, m_data.p_direction);
        OnTransformChange();
    }

    public override void DoTempChangeDir()
    {
        m_editordata.DoTempChangeDir();
        OnTransformChange();
    }

    /// <summary>Moves the building to a position that the server has confirmed.</summary>
    public override void ChangePosAndDir(int position, byte direction)
    {
        // The base call receives the new position first, because ResumePosAndDir copies the
        // position and direction from m_data.
        base.ChangePosAndDir(position, direction);
        ResumePosAndDir();
        p_buildingModel?.simplePlayAction(SetAction, false);
        PlaySound(SoundDefine.BUILD_FALL_SOUND);
        Play(GameValueDefine.EFFECT_ID_BUILDING_CHANGE_POS);
    }

    public override void UpdateWorldPos(Vector3 worldpos)
    {
        // The node moves before the signs are updated, since the signs take their place from the
        // model below it.
        m_buildingGo?.Position = worldpos;
        base.UpdateWorldPos(worldpos);
        m_beattackhead?.updatePos();
        m_actionhead?.updatePos();
    }

    protected override void UpdateCanPlace(Vector2Int titlePos)
    {
        // Only the selected building in the editor shows whether it fits, so others skip the
        // check.
        if (!GetIsInEditorChoosed()) return;
        var canPlace = GetIsCanPlaceAt(titlePos);
        m_actionhead?.UpdateCanPlace(canPlace);
        m_buildBaseOrNullForObstacle?.UpdateCanPlace(canPlace);
    }

    protected void UpdateWorldDirection(byte direction)
    {
        const float quarter = 90;
        // Directions count from 1, so 1 gives 0 degrees, 2 gives 90 and 4 gives 270. The clamp
        // turns 0 into 0 degrees and anything above 4 into 270. Buildings that cannot rotate stay
        // at 0.
        var turns = m_data.p_protodata.can_ratation == (int)BuildingCanRotation.CAN_ROTATION ? Math.Clamp(direction - 1, 0, 3) : 0;
        m_buildingGo?.WorldAngles = new Vector3(0, turns * quarter, 0);
    }

    void OnTransformChange()
    {
        UpdateWorldDirection(m_editordata.p_direction);
        UpdateWorldPos(GetCurEditorWorldPos());
        UpdateCanPlace(GetEditorCurTilePos());
        if (m_ischoosed) m_head?.UpdateEfficiency(BuildingCityManager.Instance.GetBuildingCurEfficiency(this));
        var area = BuildingCityManager.GetTileAreaType(GetEditorCurTilePos());
        // The shadow is projected again only when the building enters a different type of area,
        // not on each tile. A model that loads later gets its tile height in
        // OnBuildingModelCreated.
        if (area == m_lastownerarea) return;
        m_lastownerarea = area;
        ProjectShadow(BuildingCityManager.Instance.GetTileWorldHeight(GetEditorCurTilePos()));
    }

    /// <summary>Whether a node is so far outside the screen that it can be hidden. Only scripts use it.</summary>
    public bool IsCanCulling(Node transform)
    {
        const float margin = 0.2f;
        // Without a camera nothing can be judged to be outside the screen, so the node stays
        // visible.
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return false;
        var point = camera.View.ToScreen(transform.Position);
        var (x, y) = (point.X / camera.View.Size.X, point.Y / camera.View.Size.Y);
        // The margin is a fraction of the screen. On a screen 1000 wide, a node counts as near
        // while its X lies between -200 and 1200. It must also lie between the near and far
        // planes.
        return !(x is > -margin and < 1 + margin && y is > -margin and < 1 + margin && point.Z > camera.Near && point.Z < camera.Far);
    }
}
