using Engine;

namespace Client.Tests.Windows;

static class Interface
{
    /// <summary>
    /// Windows that download files, or through which players enter the game. Tests that open all windows skip them, because the new-player tests
    /// cover them.
    /// </summary>
    public static readonly string[] EntryWindows =
    [
        WndNameDefine.RES_LOAD_TIP_WND, WndNameDefine.LOGINBG, WndNameDefine.LOGIN, WndNameDefine.LOGINRegist, WndNameDefine.SERVER_LIST,
        WndNameDefine.CREATE_ROLE, WndNameDefine.TERMLOOKINFO_WND, WndNameDefine.ENTERGAMEQUEUEWND, WndNameDefine.START_SCENARIO_WND,
    ];

    /// <summary>Creates the root of the interface and the parts that windows share, as a session does.</summary>
    public static void Build()
    {
        GameTemplates.Shared.Create("UI/UIRoot").KeepAcrossScenes = true;
        GameHook.start(isRestart: false);
        var windows = PopWindowManager.Instance;
        LoadingManager.Instance.createLoadingLayer(Find("UI/Loading/LoadingWnd"));
        windows.createBlurLayer(Find("UI/Loading/Blur"));
        windows.createBlackLayer(Find("UI/UIbg/BlackPanel"));
        windows.createTearingLayer(Find("UI/Loading/TearingWnd"));
        windows.createBaseWndGos(Find("UI/Base/BaseWndTitleNode"), Find("UI/Base/BaseWndBgNode"), StateSets.Interface);
        windows.CreateTouchEffect(Find("UI/TouchEffect"));
        World.Current.Step();
    }

    static Template? Find(string path) => GameTemplates.Shared.Find(path);
}
