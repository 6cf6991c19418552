namespace Client;

/// <summary>
/// The marker above a building. Shows the building's name, the remaining time of current work, and a speech bubble if the building needs the player's
/// attention.
/// </summary>
public sealed class BuildingHead(BuildingVo data) : BuildingSign(data, "Building/BuildingHead")
{
    BuildingHeadUI? m_headUI;
    bool m_isChoosed, m_isineditor;

    public override void updatePos()
    {
        if (m_headUI is null) return;
        Place(m_headUI.GetTopForm(), m_topform, m_bottomform, m_isChoosed ? SignRank.Chosen : m_headUI.GetRank());
        Place(m_headUI.GetBottomForm(), m_bottomform, m_bottomform, SignRank.Time);
    }

    public Node? GetTopForm() => m_headUI?.GetTopForm();

    public void ReSetData(BuildingVo data)
    {
        m_data = data;
        m_headUI?.setData(data);
    }

    public void SetHeadState(bool isChoosed, bool isineditor)
    {
        (m_isChoosed, m_isineditor) = (isChoosed, isineditor);
        m_headUI?.SetHeadState(isChoosed, isineditor);
        updatePos();
    }

    /// <summary>Shows the bonus that the building would get from the surrounding tiles at its current position in the editor.</summary>
    /// <param name="efficiency">The increase of the building's effects, in thousandths.</param>
    public void UpdateEfficiency(int efficiency) => m_headUI?.UpdateEfficiency(efficiency);

    /// <summary>Returns the area that shows the remaining time, so that the tutorial can point at it.</summary>
    public UIWidget? GetCountTimeGuideArea() => m_headUI?.GetCountTimeGuideArea();

    public void StartUpgradeBuilding() => m_headUI?.OnTimeCountDown();
    public void OnStartConstruct() => m_headUI?.OnTimeCountDown();
    public void OnTimeCountDown() => m_headUI?.OnTimeCountDown();
    public void OnBuildingLevelUp() => m_headUI?.OnBuildingLevelUp();

    // These methods update the speech bubble. Each is called after a change of the data that its name mentions.
    public void OnStockChange() => m_headUI?.UpdateTagUI();
    public void OnLevelUpCostChange() => m_headUI?.UpdateTagUI();
    public void OnMirrorTimesUpdate() => m_headUI?.UpdateTagUI();
    public void OnSallyUpdateToTreat() => m_headUI?.UpdateTagUI();
    public void OnBargeUpdate() => m_headUI?.UpdateTagUI();
    public void OnWishpoolUpdate() => m_headUI?.UpdateTagUI();
    public void OnCollectLastTimeChange() => m_headUI?.UpdateTagUI();
    public void OnBuildStateChange() => m_headUI?.UpdateTagUI();
    public void OnFramUpdate() => m_headUI?.UpdateTagUI();
    public void OnFruitUpdate() => m_headUI?.UpdateTagUI();

    protected override void Fill(Node head)
    {
        m_headUI = head.Add<BuildingHeadUI>();
        m_headUI.setData(m_data);
    }

    protected override void onLoadFin()
    {
        base.onLoadFin();
        m_headUI!.SetHeadState(m_isChoosed, m_isineditor);
    }
}
