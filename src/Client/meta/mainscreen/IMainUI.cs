namespace Client;

/// <summary>The parts of the city's main screen that other features can use through <see cref="UICenterManager"/>.</summary>
public interface IMainUI
{
    Node Node { get; }

    void toDestory() => Node.Destroy();
    /// <summary>Shows the player's own city (1) or a visited one (2), and then calls the callback.</summary>
    void changeType(int type, Action? changeFinCall) => changeFinCall?.Invoke();
    void setJoinCityFinShow(bool isself) { }
    void onSceneClear() { }
    BuildingUITouch? GetBuildingUITouch() => null;
    void ChangeToNormalState() { }
    void AddMainUIShowType(MainUIDefine.MainUIShowType showtype) { }
    void RemoveMainUIShowType(MainUIDefine.MainUIShowType showtype) { }

    void UpdateTips(string name, bool issingle) { }
    void UpdateBtnVisible(string name, bool isall) { }
    void clearChatInfo(ChatChannelType resetChannel) { }

    /// <summary>The world position to which a resource's icons fly.</summary>
    Vector3 getResTopRes(int restype) => Node.Position;
    UIWidget? GetTopActivityUI(int type) => null;
    Node? getItemFlyTransform(int resType) => null;
    void flyResCallBack(int restype) { }

    /// <summary>
    /// Takes the player back by one step: clears the selection, leaves the town that the player is visiting, or shows the first page of buttons. Returns
    /// false if there was nothing to go back from.
    /// </summary>
    bool StepBack() => false;
    void SetOnChooseBuilding(Building choosebuilding) { }
    void SetOnNoChooseBuilding() { }
    /// <summary>The node with the selected building's name and buttons. Null if the screen has none.</summary>
    Node? ChoiceButtons => null;
    /// <summary>
    /// Returns the position closest to the given pixel at which the selected building's marker and buttons do not overlap the screen's own controls.
    /// </summary>
    Vector2 GetFreePosition(Vector2 pixel) => pixel;
    void SetIsInBuildingEditor(bool ismoving) { }

    /// <summary>Whether the player is in their own town, outside the town editor.</summary>
    bool IsAtHome => true;

    bool IsSecondPageOpen => false;

    void onCameraPull(bool isPull) { }
    void CleanPull() { }
    void OnCameraChange() { }
}
