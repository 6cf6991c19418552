/*
 * Takes a session from the entry script to the login window through a chain of callbacks: scripts,
 * managers, interface assets, tables, then the server list. Each of these stages starts the next
 * from its completion callback, which keeps the order although loading takes many frames. Progress
 * goes to the launcher's bar, either in fixed steps or as a share of what is left. The two server
 * flags connect the answers about the server list with the routine that moves the bar. GetCDNUrl
 * runs beside the chain, and no stage waits for it.
 */
using System.Collections;

namespace Client;

public sealed partial class GameStart
{
    const string EntryScript = "Prefabs/UI/Logic/Logic.lua.txt";
    const float ErrorWait = 5;

    /// <summary>
    /// The order counts: these templates become assets[1] to assets[4] in BuildInterface.
    /// </summary>
    static readonly string[] layers = ["LoadingWnd", "BlurWnd", "BlackWnd", "TearingWnd"];

    /// <summary>What the interface is made of; held as long as it stands.</summary>
    object?[] baseAssets = [];
    bool isLoadServer;
    bool isLoadPause;

    /// <summary>Begins a session: the scripts first, since they may replace anything that follows.</summary>
    void StartGame(bool isRestart) => Global.assetMgr.getResource(EntryScript, script =>
    {
        StartScripts((script as TextAsset)?.Text ?? "");
        // Released only now, since the script text is read from the asset above.
        Global.assetMgr.release(script);
        doStart(isRestart);
    });

    void doStart(bool isRestart)
    {
        isBetweenSessions = false;
        Global.gameState = GameState.LOADING;
        // Set before the managers start, because some need it at once: the constructor of
        // BelongingsManager registers a job with it.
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
        ShaderManager.InitShaders();
        // BuildInterface reads the results by position: 0 is the root, 1 to 4 the layers, 5 to 7
        // the window parts, 8 the touch effect. Change both together.
        string[] paths =
        [
            "Prefabs/UI/UIRoot.prefab", .. layers.Select(name => Global.pathMgr.getWndTemplatePath(name)![0]),
            "Prefabs/UI/Base/BaseWndTitleNode.prefab", "Prefabs/UI/Base/BaseWndBgNode.prefab",
            "Prefabs/UI/Base/MessageBox.controller", "Prefabs/UI/TouchEffect.prefab",
        ];
        Global.assetMgr.getResources(paths, assets => BuildInterface(assets, isRestart), Share(0.2f));
    }

    /// <summary>Gives a step its part of what the bar still lacks.</summary>
    static Action<float> Share(float part)
    {
        // Read once, when the step begins, so that repeated reports do not add up. With the bar at
        // 0.5 and a part of 0.2, progress 0.5 gives 0.55 and progress 1 gives 0.6.
        var old = Launcher?.getLoadPercent() ?? 0;
        return progress => Launcher?.setLoadPercent(old + (1 - old) * part * progress);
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
        var progress = Share(0.5f);
        Launcher?.setLoadText(Message(AppConfig.CONFIG_OF_INIT_DATA_MSG));
        // Set before the tables are loaded, so it does not vouch for their data.
        isInitComplete = true;
        Global.gameProtoMgr.initAllTables(() =>
        {
            Global.soundMgr.InitSoundVolumAfterData();
            showLoginWnd();
        }, progress);
    }

    void showLoginWnd()
    {
        Launcher?.resumeThreadPriority();
        Global.loadingMgr.ShowLoading(LoadingType.CONNECT_SERVER);
        Launcher?.addLoadPercent(StepPercent);
        // The language texts come with the tables, so earlier steps take theirs from the
        // configuration.
        Launcher?.setLoadText(Global.languageMgr.getLanStr("Common_Load_ServerList"));
        (isLoadServer, isLoadPause) = (true, false);
        // The flags are set before this call, so that even an immediate answer can end the routine
        // started below.
        Global.serverListMgr.startLoadServer(() => ServerGateMgr.Instance.init(OpenLogin), AskForServerList);
        StartRoutine(ShowServerProgress());
        Global.gameState = GameState.LOGIN;
    }

    IEnumerator ShowServerProgress()
    {
        // Notices a cleared flag within a second. ErrorWait is longer, so after an error the old
        // routine has ended before a retry starts another.
        while (isLoadServer)
        {
            if (!isLoadPause) Launcher?.addLoadPercent(StepPercent);
            yield return new Wait(1);
        }
    }

    void OpenLogin()
    {
        isLoadServer = false;
        Launcher?.setLoadPercent(1);
        Launcher?.setLoadText(Global.languageMgr.getLanStr("Common_notice_text_00015"));
        Global.loadingMgr.HideLoading(LoadingType.CONNECT_SERVER);
        Global.popWndMgr.open("LoginBg");
    }

    /// <summary>
    /// Stops the bar and leaves the choice to the player. Closing the dialog counts as a retry;
    /// only the left button exits.
    /// </summary>
    void AskForServerList()
    {
        (isLoadServer, isLoadPause) = (false, true);
        Global.loadingMgr.HideLoading(LoadingType.CONNECT_SERVER);
        Global.dialogMgr.ReplaceTopDialog(new DialogArgs
        {
            info = Global.languageMgr.getLanStr("ServerListGetError"),
            btnLeftstr = Global.languageMgr.getLanStr("ServerListReqErrorExit"),
            btnRightstr = Global.languageMgr.getLanStr("ServerListReqRetry"),
            btnLeftIconstr = "bead_petrol",
            btnRightIconstr = "bead_ember",
            btnLeftFunc = _ => exit(false),
            btnRightFunc = RetryServerList,
            closeFunc = RetryServerList,
        });
    }

    void RetryServerList(MessageResult result)
    {
        Global.loadingMgr.ShowLoading(LoadingType.CONNECT_SERVER);
        DelayCall(ErrorWait, () =>
        {
            (isLoadServer, isLoadPause) = (true, false);
            StartRoutine(ShowServerProgress());
            Global.serverListMgr.startLoadLoop();
        });
    }

    /// <summary>Asks anew where the content lies, until a host answers; the session goes on meanwhile.</summary>
    public void GetCDNUrl(string lastUrl)
    {
        var address = lastUrl.Length > 0
            ? HostUtilInternal.switchUrl(lastUrl)
            : ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_GET_CDN_URL);
        // Without an address there is nothing to ask, and cdnUrl keeps its value.
        if (address.Length == 0) return;
        Global.loader.load(address, answer =>
        {
            // Any other answer is dropped without a new request; only a failed load leads to
            // another try, with the address that switchUrl gives.
            if (answer.Text.StartsWith("http", StringComparison.Ordinal))
            {
                // Joined as they stand, so the slash between them must come from one of the two
                // values.
                cdnUrl = answer.Text + ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, AppConfig.CONFIG_OF_DEFAULT_CDN_PATH);
                GameLauncher.setCDNUrl(cdnUrl);
            }
            Global.loader.dispose(address);
        }, _ => DelayCall(ShortWait, () => GetCDNUrl(address)), TimeLimit);
    }
}
