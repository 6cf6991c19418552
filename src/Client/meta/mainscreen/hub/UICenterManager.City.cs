namespace Client;

// Forwards calls to the screens of the city and of the territory.
public sealed partial class UICenterManager
{
    /// <summary>Updates the badge of a button. The names are those of <see cref="MainUIDefine"/>.</summary>
    public void UpdataTips(string name) => p_mainWnd?.UpdateTips(name, true);
    public void UpdateBtnVisible(string name) => p_mainWnd?.UpdateBtnVisible(name, false);
    public void AddMainUIShowType(MainUIDefine.MainUIShowType showtype) => p_mainWnd?.AddMainUIShowType(showtype);
    public void RemoveMainUIShowType(MainUIDefine.MainUIShowType showtype) => p_mainWnd?.RemoveMainUIShowType(showtype);
    public void clearChatInfo(ChatChannelType resetChannel) => p_mainWnd?.clearChatInfo(resetChannel);
    public void onCityPrepare(bool isself) => p_mainWnd?.setJoinCityFinShow(isself);
    public void onSceneClear() => p_mainWnd?.onSceneClear();
    /// <summary>Clears the selection, or does the same as the screen's back button. Returns false if there is nothing to go back to.</summary>
    public bool StepBack() => p_territoryUI?.StepBack() ?? p_mainWnd?.StepBack() ?? false;
    public void ChangeToNormalState() => p_mainWnd?.ChangeToNormalState();

    /// <summary>Returns the world position to which a resource's icons fly.</summary>
    public Vector3 getResTopRes(int restype) => p_mainWnd?.getResTopRes(restype) ?? Vector3.Zero;
    public Node? getTargetTransformByItemid(int resType) => p_mainWnd?.getItemFlyTransform(resType);
    public void flyResCallBack(int restype) => p_mainWnd?.flyResCallBack(restype);
    public UIWidget? GetMainUIActivityGuildArea(int type) => p_mainWnd?.GetTopActivityUI(type);

    public Vector2 GetFreePlace(Vector2 pixel) => p_mainWnd?.GetFreePlace(pixel) ?? pixel;
    public void SetOnChooseBuilding(Building choosebuilding) => p_mainWnd?.SetOnChooseBuilding(choosebuilding);
    public void SetOnNoChooseBuilding() => p_mainWnd?.SetOnNoChooseBuilding();
    public void SetIsInBuildingEditor(bool ismoving) => p_mainWnd?.SetIsInBuildingEditor(ismoving);

    public void SetOnChooseTerritory(GuildTerritoryCellGo chooseterritory) => p_territoryUI?.SetOnChooseTerritory(chooseterritory);
    public void SetOnNoChooseTerritory() => p_territoryUI?.SetOnNoChooseTerritory();
}
