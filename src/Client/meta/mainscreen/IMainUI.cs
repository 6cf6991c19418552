using System.Numerics;

namespace Client;

/// <summary>What the game tells the main screen of the city, through <see cref="UICenterManager"/>.</summary>
public interface IMainUI
{
    Node Node { get; }

    void toDestory() => Node.Destroy();
    /// <summary>Shows the player's own city, 1, or the one that he visits, 2, and calls back.</summary>
    void changeType(int type, Action? changeFinCall) => changeFinCall?.Invoke();
    void setJoinCityFinShow(bool isself) { }
    void onSceneClear() { }
    /// <summary>What moves the camera over the city.</summary>
    BuildingUITouch? GetBuildingUITouch() => null;
    void ChangeToNormalState() { }
    void AddMainUIShowType(MainUIDefine.MainUIShowType showtype) { }
    void RemoveMainUIShowType(MainUIDefine.MainUIShowType showtype) { }

    void UpdateTips(string name, bool issingle) { }
    void UpdateBtnVisible(string name, bool isall) { }
    void clearChatInfo(ChatChannelType resetChannel) { }

    /// <summary>The place of the world to which icons of a resource fly.</summary>
    Vector3 getResTopRes(int restype) => Node.Position;
    UIWidget? GetTopActivityUI(int type) => null;
    Node? getItemFlyTransform(int resType) => null;
    void flyResCallBack(int restype) { }

    /// <summary>False at home, with nothing chosen.</summary>
    bool StepBack() => false;
    void SetOnChooseBuilding(Building choosebuilding) { }
    void SetOnNoChooseBuilding() { }
    /// <summary>What stands around the chosen building, beside its name.</summary>
    Node? ChoiceButtons => null;
    /// <summary>The pixel beside the screen's own buttons, as near as possible to this one, at which the chosen building could stand.</summary>
    Vector2 GetFreePlace(Vector2 pixel) => pixel;
    void SetIsInBuildingEditor(bool ismoving) { }

    /// <summary>The player stands in the town, and neither builds nor visits somebody.</summary>
    bool IsAtHome => true;

    /// <summary>The player has turned to the second page of the buttons, and will touch one of them.</summary>
    bool IsTurned => false;

    void onCameraPull(bool isPull) { }
    void CleanPull() { }
    void OnCameraChange() { }
}
