namespace Client;

/// <summary>The buttons over the chosen building. The main screen carries them.</summary>
public sealed class BuildingUI : WoxComponent
{
    Building? m_choosingBuilding;

    public void Init() { }

    public void SetOnChooseBuilding(Building building)
    {
        m_choosingBuilding = building;
        UpdataPos();
    }

    public void SetNoChooseBuilding() => m_choosingBuilding = null;

    /// <summary>The camera has moved: they stay at their building.</summary>
    public void UpdataPos()
    {
        if (m_choosingBuilding is not null) Node.Position = GameUtils.ChangePosFormWorldToUI(m_choosingBuilding.GetCurPosition());
    }
}
