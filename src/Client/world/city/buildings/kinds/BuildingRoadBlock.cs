using System.Numerics;

namespace Client;

/// <summary>A roadblock. Two that stand side by side are linked.</summary>
public sealed class BuildingRoadBlock(BuildingVo data) : BuildingWithModel(data)
{
    const int Link = 204_022, OwnPriority = -1, Links = 2;
    const float Half = 0.5f;

    BaseSingleModel? m_linkXModel, m_linkYModel;
    int m_hadloadLinknum;
    bool m_linkXVisible, m_linkYVisible;

    Vector2Int Size => m_data.P_size;

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        UpdateLinkVisible(true);
    }

    public override void ChangePosAndDir(int position, byte direction)
    {
        base.ChangePosAndDir(position, direction);
        UpdateLinkVisible(true);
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
        foreach (var link in new[] { m_linkXModel, m_linkYModel })
        {
            if (link is not null) ModelCacheManager.Instance.releaseSingleModel(link, OwnPriority);
        }
        (m_linkXModel, m_linkYModel) = (null, null);
        base.ToDestroy();
    }

    protected override void _initShowState(bool isfirst)
    {
        base._initShowState(isfirst);
        if (!isfirst) return;
        m_linkXModel = LoadLinkModel(new Vector3(-Size.x * Half, 0, 0), new Vector3(0, 90, 0));
        m_linkYModel = LoadLinkModel(new Vector3(0, 0, Size.x * Half), Vector3.Zero);
    }

    BaseSingleModel LoadLinkModel(Vector3 place, Vector3 angles)
    {
        var model = ModelCacheManager.Instance.loadFromCacheOrCreateSingleModel(Link, BaseModel.ModelType.BUILDING, false, false);
        model.asyncCreateModel(() =>
        {
            if (m_isdestroy || model.p_Node is not { } node) return;
            node.SetParent(m_buildingGo, keepWorldPose: false);
            (node.LocalPosition, node.LocalAngles, node.Active) = (place, angles, false);
            if (++m_hadloadLinknum == Links) UpdateLinkVisible(true);
        });
        return model;
    }

    /// <param name="needtriggerother">Those beside it look again, too.</param>
    void UpdateLinkVisible(bool needtriggerother)
    {
        var isCarried = GetIsInEditorChoosed();
        m_linkXVisible = !isCarried && At(new Vector2Int(-Size.x, 0)) is { } left && !left.GetIsInEditorChoosed();
        m_linkYVisible = !isCarried && At(new Vector2Int(0, Size.y)) is { } behind && !behind.GetIsInEditorChoosed();
        if (needtriggerother) UpdateOtherLinkShow();
        Show(m_linkXModel, m_linkXVisible);
        Show(m_linkYModel, m_linkYVisible);
    }

    void UpdateOtherLinkShow()
    {
        At(new Vector2Int(Size.x, 0))?.UpdateLinkVisible(false);
        At(new Vector2Int(0, -Size.y))?.UpdateLinkVisible(false);
    }

    BuildingRoadBlock? At(Vector2Int beside) => BuildingCityManager.Instance.GetBuildingByRealTilePos(GetRealTilePos() + beside) as BuildingRoadBlock;

    static void Show(BaseSingleModel? link, bool isvisible)
    {
        if (link?.p_Node is { } node && node.Exists()) node.Active = isvisible;
    }
}
