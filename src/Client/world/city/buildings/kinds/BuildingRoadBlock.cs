namespace Client;

/// <summary>
/// A roadblock. Beams connect it to neighbouring roadblocks. Each roadblock only creates the beams to the west and to the north, so that no beam is
/// created twice.
/// </summary>
public sealed class BuildingRoadBlock(BuildingVo data) : BuildingWithModel(data)
{
    BaseModel? m_linkXModel, m_linkYModel;
    Vector2Int previousPosition;

    int Width => m_data.P_size.x;
    int Depth => m_data.P_size.y;

    protected override void _initShowState(bool isfirst)
    {
        base._initShowState(isfirst);
        if (!isfirst) return;
        previousPosition = GetRealTilePos();
        (m_linkXModel, m_linkYModel) = (LoadLinkModel(), LoadLinkModel());
        // Updates the links (the beams to neighbouring roadblocks) again. If their models have loaded immediately, the first update ran before the
        // two fields were set.
        UpdateLinkVisible(true);
    }

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        UpdateLinkVisible(true);
    }

    public override void ChangePosAndDir(int position, byte direction)
    {
        // Finds the neighbours whose beams lead to the roadblock's old position, since these beams must disappear. Uses previousPosition, because the
        // building's data may already contain the new position.
        var left = LinkedNeighbours(previousPosition).ToArray();
        base.ChangePosAndDir(position, direction);
        previousPosition = GetRealTilePos();
        UpdateLinkVisible(true);
        foreach (var other in left) other.UpdateLinkVisible(false);
    }

    public override void UpdateWorldPos(Vector3 worldpos)
    {
        base.UpdateWorldPos(worldpos);
        UpdateLinkVisible(true);
    }

    public override void SetIsBuildingInEditor(bool isineditor)
    {
        base.SetIsBuildingInEditor(isineditor);
        if (m_ischoosed && !m_isineditor) UpdateLinkVisible(true);
    }

    public override void ToDestroy()
    {
        UpdateOtherLinkShow();
        foreach (var link in new[] { m_linkXModel, m_linkYModel }.OfType<BaseModel>()) ModelCacheManager.Instance.release(link);
        (m_linkXModel, m_linkYModel) = (null, null);
        base.ToDestroy();
    }

    BaseModel LoadLinkModel()
    {
        var link = ModelCacheManager.Instance.loadFromCacheOrCreate(GameValueDefine.MODEL_ID_ROADBLOCK, 1, BaseModel.ModelType.BUILDING, 0, 0);
        link.asyncCreateModel(() =>
        {
            if (m_isdestroy || m_buildingGo is null) return;
            link.p_ModelNode!.SetParent(m_buildingGo, keepWorldPose: false);
            UpdateLinkVisible(true);
        });
        return link;
    }

    /// <param name="needtriggerother">Whether to also update neighbouring roadblocks whose beams lead to this one.</param>
    void UpdateLinkVisible(bool needtriggerother)
    {
        Show(m_linkXModel, new(-Width, 0), new(-Width * 0.5f, 0, 0), 90);
        Show(m_linkYModel, new(0, Depth), new(0, 0, Width * 0.5f), 0);
        if (needtriggerother) UpdateOtherLinkShow();

        void Show(BaseModel? link, Vector2Int step, Vector3 offset, float yaw)
        {
            if (link?.p_ModelNode is not { } beam) return;
            beam.Active = !GetIsInEditorChoosed() && Neighbour(GetRealTilePos(), step) is { } other && !other.GetIsInEditorChoosed();
            // The beam connects two tiles, so its direction does not depend on the roadblock's rotation.
            (beam.Position, beam.WorldAngles) = (GetCurPosition() + offset, new(0, yaw, 0));
        }
    }

    void UpdateOtherLinkShow()
    {
        foreach (var other in LinkedNeighbours(GetRealTilePos())) other.UpdateLinkVisible(false);
    }

    /// <summary>Returns the roadblocks whose beams lead to the given position.</summary>
    IEnumerable<BuildingRoadBlock> LinkedNeighbours(Vector2Int tile) =>
        new[] { Neighbour(tile, new(Width, 0)), Neighbour(tile, new(0, -Depth)) }.OfType<BuildingRoadBlock>();

    /// <summary>Returns a neighbouring roadblock. Uses the roadblocks' saved positions, not those in the editor.</summary>
    static BuildingRoadBlock? Neighbour(Vector2Int tile, Vector2Int step) =>
        BuildingCityManager.Instance.GetBuildingByRealTilePos(new(tile.x + step.x, tile.y + step.y)) as BuildingRoadBlock;
}
