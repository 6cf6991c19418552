using static Shared.BuildingDefine;

namespace Client;

/// <summary>Buttons above a building that the player is moving, for confirming, rotating and cancelling.</summary>
public sealed class BuildingEditorActionHead(BuildingVo data) : BuildingSign(data, "Building/BuildingActionHead")
{
    BuildingEditorActionHeadUI? m_headUI;
    bool canPlace = true;

    public void ReSetData(BuildingVo data)
    {
        m_data = data;
        m_headUI?.setData(data);
    }

    public void UpdateCanPlace(bool iscanplace)
    {
        canPlace = iscanplace;
        m_headUI?.UpdateCanPlace(iscanplace);
    }

    public UIWidget? GetCreateSureArea() => m_headUI?.GetCreateSureArea();

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<BuildingEditorActionHeadUI>();
        m_headUI.setData(m_data);
        m_headUI.UpdateCanPlace(canPlace);
    }
}

[Template("Building/BuildingActionHead")]
public sealed partial class BuildingEditorActionHeadUI : WoxComponent
{
    [Node("actionnode/sureBtn")] UISprite m_sureBtn;
    [Node("actionnode/sureBtn/iconsp")] UISprite m_sureTagSp;
    [Node("actionnode/quitBtn")] UISprite m_quitBtn;
    [Node("actionnode/directionBtn")] UISprite m_directionBtn;
    BuildingVo m_data = null!;

    public void setData(BuildingVo data)
    {
        m_data = data;
        m_sureBtn.Node.OnClick(ConfirmMove);
        m_quitBtn.Node.OnClick(() => BuildingCityManager.Instance.OnQuitChoosedBuildingAction());
        m_directionBtn.Node.OnClick(() => Event.BUILDING_CHANGE_DIRECTION.Publish(m_data.p_id));
        m_directionBtn.Node.Active = data.p_protodata.can_ratation == (int)BuildingCanRotation.CAN_ROTATION;
    }

    /// <summary>
    /// Greys out the confirm button if the building cannot be placed at its current position. The grey button still reacts to a click, and then
    /// explains the problem.
    /// </summary>
    public void UpdateCanPlace(bool iscanplace)
    {
        Action<UISprite> paint = iscanplace ? UIUtils.setSpNormal : UIUtils.setSpGray;
        paint(m_sureBtn);
        paint(m_sureTagSp);
    }

    public UIWidget GetCreateSureArea() => m_sureBtn;

    static void ConfirmMove()
    {
        if (!BuildingCityManager.Instance.GetIsCanFinishMove()) NotifyError("BUILDING_CANNOT_PLACE_TIP");
        else if (!ZombieManager.Instance.CheckAndDoTipInZombieRegist()) BuildingCityManager.Instance.OnFinIshMoving();
    }
}
