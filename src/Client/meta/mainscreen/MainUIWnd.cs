namespace Client;

/// <summary>The main screen of the city. It carries the city's touches and the buttons over the chosen building.</summary>
[Template("MainUI/MainUI")]
public sealed partial class MainUIWnd : WoxComponent, IMainUI
{
    readonly List<MainUIDefine.MainUIShowType> m_mainUIShowType = [];

    [Node("touchpanle/touchArea")] Node touchArea;
    [Node] Node shownode;
    [Node("shownode/allnode/buildingnode")] Node buildingnode;
    BuildingUITouch? touch;
    BuildingUI buildingUI = null!;
    int m_type;

    public BuildingUITouch? GetBuildingUITouch() => touch;

    public void changeType(int type, Action? changeFinCall)
    {
        if (m_type == 0) initScript();
        m_type = type;
        changeFinCall?.Invoke();
    }

    /// <summary>The city stands: until then there is nothing to do on the screen.</summary>
    public void setJoinCityFinShow(bool isself) => Node.Active = true;

    public void onSceneClear() => touch?.onSceneClear();

    public void AddMainUIShowType(MainUIDefine.MainUIShowType showtype)
    {
        if (m_mainUIShowType.LastOrDefault() == showtype) return;
        m_mainUIShowType.Remove(showtype);
        m_mainUIShowType.Add(showtype);
        UpdateShowType();
    }

    public void RemoveMainUIShowType(MainUIDefine.MainUIShowType showtype)
    {
        if (m_mainUIShowType.Remove(showtype)) UpdateShowType();
    }

    public void SetOnChooseBuilding(Building choosebuilding)
    {
        buildingnode.Active = true;
        buildingUI.SetOnChooseBuilding(choosebuilding);
    }

    public void SetOnNoChooseBuilding()
    {
        buildingUI.SetNoChooseBuilding();
        buildingnode.Active = false;
    }

    public void SetIsInBuildingEditor(bool ismoving) => shownode.Active = !ismoving;

    public void OnCameraChange()
    {
        if (BuildingCityManager.Instance.P_IsInBuildingScene && buildingnode.Active) buildingUI.UpdataPos();
    }

    void initScript()
    {
        touch = touchArea.Add<BuildingUITouch>();
        buildingUI = buildingnode.Add<BuildingUI>();
        buildingUI.Init();
        buildingnode.Active = false;
        Node.Active = false;
    }

    void UpdateShowType() => shownode.Active = m_mainUIShowType.LastOrDefault() != MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA;
}
