using ShowType = Client.MainUIDefine.MainUIShowType;

namespace Client;

// Connects the main screen with the city: clicks, the selected building, and requests to hide the buttons.
public sealed partial class MainUIWnd
{
    [Node("touchpanle/touchArea")] Node touchArea;
    [Node("shownode/allnode/buildingnode")] Node buildingnode;

    readonly List<ShowType> m_mainUIShowType = [];
    BuildingUITouch? touch;
    BuildingUI buildingUI = null!;
    bool isInEditor;

    public BuildingUITouch? GetBuildingUITouch() => touch;

    public void onSceneClear() => touch?.onSceneClear();

    /// <summary>Adds a request to show or hide the buttons. If there are several requests, the latest one applies.</summary>
    public void AddMainUIShowType(ShowType showtype)
    {
        if (m_isDestroy || m_mainUIShowType.LastOrDefault() == showtype) return;
        m_mainUIShowType.Remove(showtype);
        m_mainUIShowType.Add(showtype);
        UpdateShowType();
    }

    public void RemoveMainUIShowType(ShowType showtype)
    {
        if (m_isDestroy) return;
        var counted = m_mainUIShowType.LastOrDefault() == showtype;
        if (m_mainUIShowType.Remove(showtype) && counted) UpdateShowType();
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

    public bool StepBack()
    {
        var city = BuildingCityManager.Instance;
        if (city.ClearSelection()) return true;
        if (city is { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: false })
        {
            city.DoBackFromOtherBuildings();
            return true;
        }
        if (!IsSecondPageOpen) return false;
        ChangeToNormalState();
        return true;
    }

    public Node? ChoiceButtons => buildingnode;

    public Vector2 GetFreePosition(Vector2 pixel)
    {
        if (!buildingnode.ActiveInHierarchy) return pixel;
        var view = World.Ui.View;
        List<UiRectangle> others = [];
        FreeSpace.Cover(selfnode, others);
        if (GuideManager.Instance.Hand is { } hand) others.Add(hand);
        return view.ToPixel(buildingUI.FindFreePosition(view.ToUi(pixel), others));
    }

    public void SetIsInBuildingEditor(bool ismoving) => ShowButtons(!(isInEditor = ismoving));

    public bool IsAtHome => !isInEditor && GetIsShowSelfInfo();

    public void OnCameraChange()
    {
        if (BuildingCityManager.Instance.P_IsInBuildingScene && buildingnode.Active) buildingUI.UpdataPos();
    }

    void AttachCity()
    {
        touch = touchArea.Add<BuildingUITouch>();
        touchArea.Add<MainUITouch>();
        buildingUI = buildingnode.Add<BuildingUI>();
        buildingUI.Init();
        buildingnode.Active = false;
        World.Ui.Touch.AnyPress += ClearHistoryOnPress;
        AtEnd(() => World.Ui.Touch.AnyPress -= ClearHistoryOnPress);
    }

    /// <summary>
    /// Clears the history of open windows when the player clicks in the city. Otherwise, the next "back" would reopen these windows.
    /// </summary>
    void ClearHistoryOnPress(Node? node, bool isDown)
    {
        if (isDown && node is not null && node.GetInParents<BaseWnd>() is null) PopWindowManager.Instance.ClearWindowHistory();
    }

    /// <summary>Updates whether the buttons are visible. In the town editor, they stay hidden, even if a window closes.</summary>
    void UpdateShowType() => ShowButtons(!isInEditor && m_mainUIShowType.LastOrDefault() != ShowType.WITHOUT_TOUCHAREA);

    /// <summary>
    /// Shows or hides the buttons. The tutorial's pointers wait for the end of the buttons' entry animation. If the buttons are hidden before that,
    /// the pointers are shown immediately.
    /// </summary>
    void ShowButtons(bool isShown)
    {
        if (shownode.Active == isShown) return;
        shownode.Active = isShown;
        if (!isShown && showAnimation.getIsPlaying()) GuideManager.Instance.ShowCurGuideShow(true);
    }
}
