namespace Client;

public sealed partial class GameStart
{
    const string EntryScript = "Prefabs/UI/Logic/Logic.lua.txt";

    static readonly string[] layers = ["LoadingWnd", "BlurWnd", "BlackWnd", "TearingWnd"];

    /// <summary>The assets of the game's basic interface. They are released when the interface is destroyed.</summary>
    object?[] baseAssets = [];
    /// <summary>
    /// The number of the current session. Callbacks store this number when they are created. If it has changed by the time they run, they do nothing.
    /// </summary>
    int session;

    /// <summary>The game cannot show any windows or texts while a new session is being prepared.</summary>
    internal bool IsStartingSession { get; private set; }

    /// <summary>Starts a session. Runs the scripts first, because they may replace any method that is called afterwards.</summary>
    void StartGame(bool isRestart)
    {
        IsStartingSession = true;
        Global.assetMgr.getResource(EntryScript, script =>
        {
            StartScripts((script as TextAsset)?.Text ?? "");
            Global.assetMgr.release(script);
            doStart(isRestart);
        });
    }

    void doStart(bool isRestart)
    {
        isBetweenSessions = false;
        Global.gameState = GameState.LOADING;
        Global.schedulerMgr = Node.GetOrAdd<SchedulerManager>();
        Global.schedulerMgr.start();
        Global.httpClietnMgr = Node.GetOrAdd<HttpClientManager>();
        GameHook.initMgrAsync(() => LoadInterface(isRestart));
    }

    void LoadInterface(bool isRestart)
    {
        Launcher?.addLoadPercent(StepPercent);
        Launcher?.setLoadText(Message(AppConfig.CONFIG_OF_LOADING_GAME_MSG));
        GetCDNUrl("");
        FontManager.InitFonts();
        ShaderManager.Instance.InitShaders();
        string[] paths =
        [
            "Prefabs/UI/UIRoot.prefab", .. layers.Select(name => Global.pathMgr.getWndTemplatePath(name)![0]),
            "Prefabs/UI/Base/BaseWndTitleNode.prefab", "Prefabs/UI/Base/BaseWndBgNode.prefab",
            "Prefabs/UI/Base/MessageBox.controller", "Prefabs/UI/TouchEffect.prefab",
            // Keeps the template of dialogs loaded, so that the game can still ask a question if loading other assets fails.
            Global.pathMgr.getWndTemplatePath(WndNameDefine.TOP_DIALOG)![0],
        ];
        var current = session;
        Global.assetMgr.getResources(paths, assets =>
        {
            if (current == session) BuildInterface(assets, isRestart);
            else Release(assets);
        }, ProgressCallback(0.2f));
    }

    static void Release(object?[] assets)
    {
        foreach (var asset in assets) Global.assetMgr.release(asset);
    }

    /// <summary>
    /// Returns a callback for the progress of a loading step, from 0 to 1. The step fills the given part of the remaining progress bar.
    /// </summary>
    Action<float> ProgressCallback(float fraction)
    {
        var old = Launcher?.getLoadPercent() ?? 0;
        var current = session;
        return progress =>
        {
            if (current == session) Launcher?.setLoadPercent(old + (1 - old) * fraction * progress);
        };
    }

    /// <summary>Wraps an action, so that it does nothing after the current session has ended.</summary>
    internal Action InThisSession(Action action)
    {
        var current = session;
        return () =>
        {
            if (current == session) action();
        };
    }

    internal Action<T> InThisSession<T>(Action<T> action)
    {
        var current = session;
        return answer =>
        {
            if (current == session) action(answer);
        };
    }

    void BuildInterface(object?[] assets, bool isRestart)
    {
        baseAssets = assets;
        var root = ((Template)assets[0]!).Create();
        root.Name = "UIRoot";
        root.KeepAcrossScenes = true;
        GameHook.start(isRestart);
        Global.loadingMgr.createLoadingLayer(assets[1]);
        Global.popWndMgr.createBlurLayer(assets[2]);
        Global.popWndMgr.createBlackLayer(assets[3]);
        Global.popWndMgr.createTearingLayer(assets[4]);
        Global.popWndMgr.createBaseWndGos(assets[5], assets[6], assets[7]);
        Global.popWndMgr.CreateTouchEffect(assets[8]);
        var progress = ProgressCallback(0.5f);
        Launcher?.setLoadText(Message(AppConfig.CONFIG_OF_INIT_DATA_MSG));
        isInitComplete = true;
        Global.gameProtoMgr.initAllTables(InThisSession(() =>
        {
            Global.soundMgr.InitSoundVolumAfterData();
            showLoginWnd();
        }), progress);
    }

    const string ModuleFolder = "Prefabs/UI/Logic/LuaScripts/";

    public LuaEnv? luaenv
    {
        get => LuaEnv.Current;
        private set => LuaEnv.Current = value;
    }

    /// <summary>Creates a new Lua state, which loads its modules from the assets, and runs the entry script.</summary>
    public void StartScripts(string entryScript)
    {
        luaenv?.Dispose();
        Global.isSessionOpen = true;
        luaenv = new LuaEnv(LoadModule);
        RunScript(entryScript, "chunk");
    }

    static string? LoadModule(string name)
    {
        var asset = HostCallLuaManager.Instance.LoadAssetAtPath(ModuleFolder + name + ".lua.txt") as TextAsset;
        GameInterface.sceneAssetMgr?.release(asset);
        return asset?.Text;
    }

    /// <summary>Runs a piece of Lua code. Logs an error if it fails, and the game continues.</summary>
    public void RunScript(string text, string chunkName = "game")
    {
        try
        {
            luaenv?.DoString(text, chunkName);
        }
        catch (LuaError e)
        {
            Log.Exception(e, "script");
        }
    }

    /// <summary>Restores all methods that scripts have replaced, lets the scripts clean up, and disposes the Lua state.</summary>
    public void CleanScripts()
    {
        if (luaenv is null) return;
        luaenv.CheckIdle();
        RunScript("unpatch_all()");
        RunScript("require 'game_hook'.on_clean()");
        luaenv.Dispose();
        luaenv = null;
    }
}
