using System.Numerics;

namespace Client;

/// <summary>A roadblock. Beams join it to those beside it, one to the west and one to the north; the others reach for it themselves.</summary>
public sealed class BuildingRoadBlock(BuildingVo data) : BuildingWithModel(data)
{
    const int OwnPriority = -1;

    BaseModel? m_linkXModel, m_linkYModel;

    int Width => m_data.P_size.x;
    int Depth => m_data.P_size.y;

    protected override void _initShowState(bool isfirst)
    {
        base._initShowState(isfirst);
        if (!isfirst) return;
        m_linkXModel = LoadLinkModel(new(-Width * 0.5f, 0, 0), 90);
        m_linkYModel = LoadLinkModel(new(0, 0, Width * 0.5f), 0);
        // They may have come at once.
        UpdateLinkVisible(true);
    }

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        UpdateLinkVisible(true);
    }

    public override void ChangePosAndDir(int position, byte direction)
    {
        var left = Followers().ToArray();
        base.ChangePosAndDir(position, direction);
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
        foreach (var link in new[] { m_linkXModel, m_linkYModel }.OfType<BaseModel>()) ModelCacheManager.Instance.release(link, OwnPriority);
        (m_linkXModel, m_linkYModel) = (null, null);
        base.ToDestroy();
    }

    BaseModel LoadLinkModel(Vector3 place, float yaw)
    {
        var link = ModelCacheManager.Instance.loadFromCacheOrCreate(GameValueDefine.MODEL_ID_ROADBLOCK, 1, BaseModel.ModelType.BUILDING, 0, 0);
        link.asyncCreateModel(() =>
        {
            if (m_isdestroy || m_buildingGo is null) return;
            var node = link.p_ModelNode!;
            node.SetParent(m_buildingGo, keepWorldPose: false);
            (node.LocalPosition, node.LocalAngles) = (place, new(0, yaw, 0));
            UpdateLinkVisible(true);
        });
        return link;
    }

    /// <param name="needtriggerother">Those that reach for this one look again, too.</param>
    void UpdateLinkVisible(bool needtriggerother)
    {
        Show(m_linkXModel, new(-Width, 0));
        Show(m_linkYModel, new(0, Depth));
        if (needtriggerother) UpdateOtherLinkShow();

        void Show(BaseModel? link, Vector2Int step) =>
            link?.p_ModelNode?.Active = !GetIsInEditorChoosed() && Neighbour(step) is { } other && !other.GetIsInEditorChoosed();
    }

    void UpdateOtherLinkShow()
    {
        foreach (var other in Followers()) other.UpdateLinkVisible(false);
    }

    /// <summary>Those that reach for this one.</summary>
    IEnumerable<BuildingRoadBlock> Followers() => new[] { Neighbour(new(Width, 0)), Neighbour(new(0, -Depth)) }.OfType<BuildingRoadBlock>();

    /// <summary>By where they really stand.</summary>
    BuildingRoadBlock? Neighbour(Vector2Int step)
    {
        var place = GetRealTilePos();
        return BuildingCityManager.Instance.GetBuildingByRealTilePos(new(place.x + step.x, place.y + step.y)) as BuildingRoadBlock;
    }
}
