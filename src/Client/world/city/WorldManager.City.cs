namespace Client;

public sealed partial class WorldManager
{
    const string MainMenu = "Main Menu", CityToken = "mncity";

    /// <summary>The part of the progress bar that each of the two loading steps fills: first the scene, and then the buildings.</summary>
    const float StepFraction = 0.49f;

    const int BuildingPercent = 50, ScreenPercent = 99;

    bool m_isfirstFin;

    /// <summary>Whether the player is in the town, and the town has finished loading at least once in this session.</summary>
    public bool GetIsInMainCityAndFin() => SceneManager.Instance.P_IsInMainCity && m_isfirstFin;

    public void hideLoginGame()
    {
        PopWindowManager.Instance.hide(WndNameDefine.CREATE_ROLE, false);
        LoginManager.Instance.closeLoginMainWnd();
        LoadingManager.Instance.HideLoading(LoadingType.JOIN_GAME);
    }

    public void showMainCity(bool isfirstJoin, BackCityFrom from)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_MAINCITY]);
        if (isfirstJoin) hideLoginGame();
        SceneManager.Instance.showScene(SceneDefine.SCENE_ID_MAINCITY, _ => Build(), ProgressFrom(0), destroycurrent: true, realseOnSceneChange: true);

        void Build()
        {
            PopWindowManager.Instance.hideAll();
            BuildingCityManager.Instance.ShowBuildings(from != BackCityFrom.VISIT_OTHER, () =>
                UICenterManager.Instance.changeMainUI(ScreenFor(from), () => OnCityReady(isfirstJoin)), ProgressFrom(BuildingPercent));
        }
    }

    /// <summary>Closes all windows and shows a town: the visited one for VISIT_OTHER, or else the player's own.</summary>
    public void backToMainCity(bool isChangeMainUI, BackCityFrom from)
    {
        PopWindowManager.Instance.hideAll();
        if (!SceneManager.Instance.P_IsInMainCity) showMainCity(false, from);
        else if (isChangeMainUI && from != BackCityFrom.VISIT_OTHER && !BuildingCityManager.Instance.P_IsInSelfBuildingScene)
            BuildingCityManager.Instance.DoBackFromOtherBuildings();
        else if (isChangeMainUI) UICenterManager.Instance.changeMainUI(ScreenFor(from), null);
        else UICenterManager.Instance.OnCameraChange();
    }

    /// <summary>Does nothing if the player is already there.</summary>
    public void ReturnToTown()
    {
        if (!SceneManager.Instance.P_IsInMainCity) backToMainCity(true, BackCityFrom.NORMAL);
    }

    internal static int ScreenFor(BackCityFrom from) => from == BackCityFrom.VISIT_OTHER ? UIDefine.UITYPE_MAINUI_VISIT : UIDefine.UITYPE_MAINUI_SELF;

    static Action<int> ProgressFrom(int start) => percent => LoadingManager.Instance.setPercent(start + (int)(percent * StepFraction));

    /// <summary>Shows the town when it has loaded. The first time in a session, the camera flies into the town.</summary>
    void OnCityReady(bool isfirstJoin)
    {
        if (isfirstJoin) ReportToBrindle();
        LoadingManager.Instance.setPercent(ScreenPercent);
        BuildingCityManager.Instance.onJoinMainCity(isfirstJoin, isfirstJoin);
        if (m_sceneFunc is not { p_needLoading: true }) LoadingManager.Instance.HideLoading(LoadingType.CHANGE_SCENE, [SceneDefine.SCENE_ID_MAINCITY]);
        // Notices are held back until the loading screen has disappeared.
        if (!isfirstJoin) SmallTipsManager.Instance.OnChangeSceneFin();
        ZombieTideManager.Instance.OnBackToMainCity();
        ChargeManager.Instance.initLocalItemPrice();
        if (isfirstJoin) send_map_complete_c2s();
    }

    /// <summary>
    /// Reports to the publisher Brindle that the player has reached the town. If the player is not new, also opens Brindle's forum.
    /// </summary>
    static void ReportToBrindle()
    {
        if (PlatformManager.Instance.CurPlatform is not { ChannelType: PlatformChannelType.Brindle } edition) return;
        BrindleSDK.tapjoy_track_event(MainMenu);
        if (!GuideManager.Instance.getIsGuiding()) BrindleSDK.show_placement(MainMenu);
        BrindleSDK.adjust_track_event(CityToken);
        if (MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) > 1) edition.showFourm();
    }
}
