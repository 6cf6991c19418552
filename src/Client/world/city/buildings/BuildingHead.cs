namespace Client;

/// <summary>The sign above a building: its name, what it has to say, and below it the time that runs.</summary>
public sealed class BuildingHead(BuildingVo data) : BaseHead
{
    public BuildingVo m_data { get; private set; } = data;

    public void AddToParent(BaseModel owner) => InitPosForm(owner);
    /// <param name="owner">Of a building that belongs to the scene.</param>
    public void AddToParent(Node owner) => m_headTransform = owner;
    public void InitPosForm(BaseModel owner) => m_headTransform = owner.p_HeadTop ?? owner.p_ModelNode;

    /// <summary>The building has another model.</summary>
    public void ResetParent(BaseModel owner)
    {
        InitPosForm(owner);
        updatePos();
    }

    public void ReSetData(BuildingVo data) => m_data = data;
    public void SetHeadState(bool isChoosed, bool isineditor) { }
    /// <summary>While it is moved: what the place would be worth.</summary>
    public void UpdateEfficiency(int efficiency) { }
    /// <summary>Where the tutorial points when it speaks of the time that runs.</summary>
    public UIWidget? GetCountTimeGuideArea() => null;

    public void StartUpgradeBuilding() { }
    public void OnStartConstruct() { }
    public void OnBuildingLevelUp() { }
    public void OnTimeCountDown() { }
    public void OnStockChange() { }
    public void OnLevelUpCostChange() { }
    public void OnMirrorTimesUpdate() { }
    public void OnSallyUpdateToTreat() { }
    public void OnWishpoolUpdate() { }
    public void OnCollectLastTimeChange() { }
    public void OnBuildStateChange() { }
    public void OnFramUpdate() { }
    public void OnFruitUpdate() { }
}
