namespace Client;

// The way into the home city, at the login and from every other mode.
public sealed partial class WorldManager
{
    const string MainMenu = "Main Menu", CityToken = "mncity";

    /// <summary>Parts of the bar: the scene, then what stands in it.</summary>
    const float StepShare = 0.49f;

    const int BuildingPercent = 50, ScreenPercent = 99;

    bool m_isfirstFin;

    /// <summary>The player stands in the city, and has been there before or has seen it come.</summary>
    public bool GetIsInMainCityAndFin() => SceneManager.Instance.P_IsInMainCity && m_isfirstFin;

    /// <summary>The way of the login closes behind the player.</summary>
    public void hideLoginGame()
    {
        PopWindowManager.Instance.hide(WndNameDefine.CREATE_ROLE, false);
        LoginManager.Instance.closeLoginMainWnd();
        LoadingManager.Instance.HideLoading(LoadingType.JOIN_GAME);
    }

    /// <summary>Loads the city and shows it.</summary>
    public void showMainCity(bool isfirstJoin, BackCityFrom from)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_MAINCITY]);
        if (isfirstJoin) hideLoginGame();
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_MAINCITY, _ => Build(), Progress(0), destroycurrent: true, realseOnSceneChange: true);

        void Build()
        {
            PopWindowManager.Instance.hideAll();
            BuildingCityManager.Instance.ShowBuildings(from != BackCityFrom.VISIT_OTHER, () =>
                UICenterManager.Instance.changeMainUI(ScreenFor(from), () => OnCityReady(isfirstJoin)), Progress(BuildingPercent));
        }
    }

    /// <summary>Closes all windows and shows the city, the player's own unless they visit somebody.</summary>
    public void backToMainCity(bool isChangeMainUI, BackCityFrom from)
    {
        PopWindowManager.Instance.hideAll();
        if (!SceneManager.Instance.P_IsInMainCity) showMainCity(false, from);
        else if (isChangeMainUI && from != BackCityFrom.VISIT_OTHER && !BuildingCityManager.Instance.P_IsInSelfBuildingScene) BuildingCityManager.Instance.DoBackFromOtherBuildings();
        else if (isChangeMainUI) UICenterManager.Instance.changeMainUI(ScreenFor(from), null);
        else UICenterManager.Instance.OnCameraChange();
    }

    /// <summary>The same for whoever closes a window that may stand over a battlefield, or over the city already.</summary>
    public void ComeHome()
    {
        if (!SceneManager.Instance.P_IsInMainCity) backToMainCity(true, BackCityFrom.NORMAL);
    }

    internal static int ScreenFor(BackCityFrom from) => from == BackCityFrom.VISIT_OTHER ? UIDefine.UITYPE_MAINUI_VISIT : UIDefine.UITYPE_MAINUI_SELF;

    static Action<int> Progress(int start) => percent => LoadingManager.Instance.setPercent(start + (int)(percent * StepShare));

    /// <summary>The first time the camera flies in while the rest goes on.</summary>
    void OnCityReady(bool isfirstJoin)
    {
        if (isfirstJoin) ReportToBrindle();
        LoadingManager.Instance.setPercent(ScreenPercent);
        BuildingCityManager.Instance.onJoinMainCity(isfirstJoin, isfirstJoin);
        if (m_sceneFunc is not { p_needLoading: true }) LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_MAINCITY]);
        ZombieTideManager.Instance.OnBackToMainCity();
        ChargeManager.Instance.initLocalItemPrice();
        if (isfirstJoin) send_map_complete_c2s();
    }

    /// <summary>This publisher wants to know who comes this far, and greets whoever has played before.</summary>
    static void ReportToBrindle()
    {
        if (PlatformManager.Instance.CurPlatform is not { ChannelType: PlatformChannelType.Brindle } edition) return;
        BrindleSDK.tapjoy_track_event(MainMenu);
        if (!GuideManager.Instance.getIsGuiding()) BrindleSDK.show_placement(MainMenu);
        BrindleSDK.adjust_track_event(CityToken);
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) > 1) edition.showFourm();
    }
}
