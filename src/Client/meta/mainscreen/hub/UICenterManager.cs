namespace Client;

/// <summary>
/// Owns the screen below all windows: the city's, the battle's or the territory's. Other features reach it through this class. Calls for a screen
/// that is not open do nothing, return a neutral value and call their callback immediately.
/// </summary>
public sealed partial class UICenterManager : BaseManager<UICenterManager>
{
    enum Kind { Main, Battle, Territory }

    /// <summary>A screen that is still loading, with the callbacks that wait for it.</summary>
    sealed class PendingScreen(Kind kind, int type)
    {
        public readonly Kind Kind = kind;
        public int Type = type;
        public Action? Done;
    }

    PendingScreen? pendingScreen;
    object?[] m_mainWndTemplate = [];
    object?[] m_battleWndTemplate = [];
    object?[] m_territoryTemplate = [];

    public IMainUI? p_mainWnd { get; internal set; }
    public IGuildTerritoryUI? p_territoryUI { get; internal set; }
    internal IBattleUI? m_battleWnd { get; set; }

    /// <summary>Opens the main screen of the given type, and then calls back.</summary>
    /// <param name="type">A UITYPE of <see cref="UIDefine"/>.</param>
    public void changeMainUI(int type, Action? changeFinCall)
    {
        if (KindOf(type) is not { } kind) return;
        if (kind == Kind.Main && p_mainWnd is not null) p_mainWnd.changeType(type, changeFinCall);
        else if (pendingScreen?.Kind == kind)
        {
            pendingScreen.Type = type;
            pendingScreen.Done += changeFinCall;
        }
        else
        {
            openWndUI(kind, type, changeFinCall);
        }
    }

    static Kind? KindOf(int type) => type switch
    {
        UIDefine.UITYPE_MAINUI_SELF or UIDefine.UITYPE_MAINUI_VISIT => Kind.Main,
        UIDefine.UITYPE_WNDUI_BATTLE => Kind.Battle,
        UIDefine.UITYPE_WNDUI_GUILDTERRITORY => Kind.Territory,
        _ => null,
    };

    /// <summary>Closes the current screen, or cancels its loading, and then loads the new one.</summary>
    void openWndUI(Kind kind, int type, Action? changeFinCall)
    {
        closeTerritory();
        closeBattleWnd();
        closeMainWnd();
        var mine = pendingScreen = new PendingScreen(kind, type) { Done = changeFinCall };
        var name = kind switch { Kind.Main => "MainUI", Kind.Battle => "BattleUI", _ => "GuildTerritoryUI" };
        GameInterface.sceneAssetMgr!.getResourcesInterface(PathManager.Instance.getWndTemplatePath(name)!, objs =>
        {
            if (pendingScreen == mine) loadWndTemplateCompleted(objs, name);
            else Release(ref objs);
        });
    }

    void loadWndTemplateCompleted(object?[] objs, string name)
    {
        var kind = pendingScreen!.Kind;
        var type = pendingScreen.Type;
        var done = pendingScreen.Done;
        pendingScreen = null;
        if (objs.FirstOrDefault() is not Template template)
        {
            // Calls the callback even though the screen could not be loaded. Otherwise, the player's clicks would stay blocked.
            LoggerHelper.Error($"the screen {name} has no template");
            Release(ref objs);
            done?.Invoke();
            return;
        }
        var node = template.Create(UIManager.Instance.mainUILayer);
        switch (kind)
        {
            case Kind.Territory:
                m_territoryTemplate = objs;
                p_territoryUI = node.Add<GuildTerritoryUI>();
                done?.Invoke();
                break;
            case Kind.Battle:
                m_battleWndTemplate = objs;
                m_battleWnd = node.Add<BattleUIWnd>();
                m_battleWnd.setHelperWnd(objs.ElementAtOrDefault(1) as Template);
                done?.Invoke();
                break;
            default:
                m_mainWndTemplate = objs;
                p_mainWnd = node.Add<MainUIWnd>();
                p_mainWnd.changeType(type, done);
                WorldManager.Instance.MainUIInitFinish();
                break;
        }
    }

    public void closeMainWnd()
    {
        CancelLoading(Kind.Main);
        p_mainWnd?.toDestory();
        p_mainWnd = null;
        Release(ref m_mainWndTemplate);
    }

    public void closeBattleWnd()
    {
        // Unblocks the player's clicks, which the battle blocks until its screen has loaded.
        if (CancelLoading(Kind.Battle)) LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        // Hides the screen immediately. Its node is only destroyed at the end of the frame, and until then its animations would access a battle that
        // is over.
        m_battleWnd?.Node.Active = false;
        m_battleWnd?.toDestory();
        m_battleWnd = null;
        Release(ref m_battleWndTemplate);
    }

    public void closeTerritory()
    {
        CancelLoading(Kind.Territory);
        p_territoryUI?.toDestory();
        p_territoryUI = null;
        Release(ref m_territoryTemplate);
    }

    /// <summary>Cancels a screen that is still loading. Its assets are released when they arrive, and its callbacks are never called.</summary>
    bool CancelLoading(Kind kind)
    {
        if (pendingScreen?.Kind != kind) return false;
        pendingScreen = null;
        return true;
    }

    static void Release(ref object?[] assets)
    {
        foreach (var asset in assets) GameInterface.sceneAssetMgr!.release(asset);
        assets = [];
    }

    /// <summary>Updates the badge of a button. The names are those of <see cref="MainUIDefine"/>.</summary>
    public void UpdataTips(string name) => p_mainWnd?.UpdateTips(name, true);
    public void UpdateBtnVisible(string name) => p_mainWnd?.UpdateBtnVisible(name, false);
    public void AddMainUIShowType(MainUIDefine.MainUIShowType showtype) => p_mainWnd?.AddMainUIShowType(showtype);
    public void RemoveMainUIShowType(MainUIDefine.MainUIShowType showtype) => p_mainWnd?.RemoveMainUIShowType(showtype);
    public void clearChatInfo(ChatChannelType resetChannel) => p_mainWnd?.clearChatInfo(resetChannel);
    public void onCityPrepare(bool isself) => p_mainWnd?.setJoinCityFinShow(isself);
    public void onSceneClear() => p_mainWnd?.onSceneClear();
    /// <summary>
    /// Clears the selection. If nothing is selected, leaves the visited town or the territory. Returns false if there was nothing to clear or to
    /// leave.
    /// </summary>
    public bool StepBack() => p_territoryUI?.StepBack() ?? p_mainWnd?.StepBack() ?? false;
    public void ChangeToNormalState() => p_mainWnd?.ChangeToNormalState();

    /// <summary>Returns the world position to which a resource's icons fly when the player receives the resource.</summary>
    public Vector3 getResTopRes(int restype) => p_mainWnd?.getResTopRes(restype) ?? Vector3.Zero;
    public Node? getTargetTransformByItemid(int resType) => p_mainWnd?.getItemFlyTransform(resType);
    public void flyResCallBack(int restype) => p_mainWnd?.flyResCallBack(restype);
    public UIWidget? GetMainUIActivityGuildArea(int type) => p_mainWnd?.GetTopActivityUI(type);

    public Vector2 GetFreePosition(Vector2 pixel) => p_mainWnd?.GetFreePosition(pixel) ?? pixel;
    public void SetOnChooseBuilding(Building choosebuilding) => p_mainWnd?.SetOnChooseBuilding(choosebuilding);
    public void SetOnNoChooseBuilding() => p_mainWnd?.SetOnNoChooseBuilding();
    public void SetIsInBuildingEditor(bool ismoving) => p_mainWnd?.SetIsInBuildingEditor(ismoving);

    public void SetOnChooseTerritory(GuildTerritoryCellGo chooseterritory) => p_territoryUI?.SetOnChooseTerritory(chooseterritory);
    public void SetOnNoChooseTerritory() => p_territoryUI?.SetOnNoChooseTerritory();

    bool m_ispullcamera;
    bool m_isfocusbuilding;
    bool m_iszombieresigt;

    public void setMainUILayerActive(bool visible) => UIManager.Instance.mainUILayer?.Suspend(!visible);

    /// <summary>Suspends the screen while a window covers all of it. Called when windows open or close.</summary>
    public void onHideOrShowWndToChangeMainUI()
    {
        var isInView = !WndNameDefine.WNDS_HIDEMAINUI_SCREEN.Any(static name => PopWindowManager.Instance.getWndByname(name) is { Node.ActiveInHierarchy: true });
        p_mainWnd?.Node.Suspend(!isInView);
        p_territoryUI?.SetInfoActive(isInView);
    }

    public void SetIsPullCamera(bool ispull) => Set(ref m_ispullcamera, ispull);
    public void SetIsFocusBuilding(bool isfocus) => Set(ref m_isfocusbuilding, isfocus);
    public void SetIsInZombieRegist(bool isin) => Set(ref m_iszombieresigt, isin);

    void Set(ref bool flag, bool value)
    {
        flag = value;
        UpdateHeadLayerShow();
    }

    public void UpdateHeadLayerShow()
    {
        UIManager.Instance.mainUIUpHeadLayer?.Suspend(m_ispullcamera);
        UIManager.Instance.mainUIHeadLayer?.Suspend(m_ispullcamera || m_isfocusbuilding || m_iszombieresigt);
    }

    /// <summary>
    /// Hides the signs above buildings and characters during a close-up of the camera. Called when the close-up starts and when it ends.
    /// </summary>
    public void onCameraPull(bool isPull)
    {
        p_mainWnd?.onCameraPull(isPull);
        SetIsPullCamera(isPull);
    }

    public void CleanPull()
    {
        p_mainWnd?.CleanPull();
        SetIsPullCamera(false);
    }

    public void OnCameraChange()
    {
        p_mainWnd?.OnCameraChange();
        p_territoryUI?.OnCameraChange();
    }
}
