namespace Client;

/// <summary>An obstacle that the player can clear. A frame marks it in the town editor and while it is being cleared.</summary>
public sealed class BuildingObstacle(BuildingVo data) : BuildingWithModel(data)
{
    protected override void TriggerCreateEnd()
    {
        base.TriggerCreateEnd();
        UpdateFrameShow();
    }

    public override void ResetBuildingData(BuildingVo buildingdata)
    {
        base.ResetBuildingData(buildingdata);
        UpdateFrameShow();
    }

    public override void OnTimeCountDown()
    {
        base.OnTimeCountDown();
        UpdateFrameShow();
    }

    protected override void _updateIsInEditor()
    {
        base._updateIsInEditor();
        UpdateFrameShow();
    }

    void UpdateFrameShow() => p_buildingModel?.p_HeroNode?.Find("frame")?.Active = m_isineditor || m_data.GetIsRemoving();
}
