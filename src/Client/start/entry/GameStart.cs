using System.Collections;
using System.Text.Json;

namespace Client;

/// <summary>The game's main component. It starts after the launcher has finished, opens the login, and can restart the session.</summary>
public sealed partial class GameStart : WoxComponent
{
    const float StepPercent = 0.01f;
    const float TimeoutSeconds = 10;
    const float ShortWait = 0.1f;

    public static GameStart Instance { get; private set; } = null!;

    public static string cdnUrl => AppConfig.CdnUrl;

    /// <summary>Whether the user interface is ready. Until then, the back key does nothing.</summary>
    public static bool isInitComplete { get; internal set; }

    static GameLauncher? Launcher => GameLauncher.Instance;

    public static string getCDNUrl() => cdnUrl;
    [NotForScripts]
    public static void setCDNUrl(string url) => AppConfig.CdnUrl = url;

    /// <summary>
    /// Called when the game starts, and after each later update of its files. Does nothing by default, but scripts can replace this method.
    /// </summary>
    public void procFilesXml() { }

    protected override void onCreated()
    {
        Node.KeepAcrossScenes = true;
        Instance = this;
        GameInterface.entry = this;
        GameInterface.netHost = new NetHost();
        GameInterface.tell = text =>
        {
            if (Global.isSessionOpen) Global.flyWordMgr?.showSystemTips(text);
        };
        GameInterface.askForRestart = DialogManager.AskForRestart;
        isInitComplete = false;
        App.Paused += OnPause;
        App.Quitting += OnQuit;
    }

    protected override void onDestroyed()
    {
        App.Paused -= OnPause;
        App.Quitting -= OnQuit;
    }

    public void Begin()
    {
        Launcher?.addLoadPercent(StepPercent);
        Global.loader = Node.GetOrAdd<WebLoader>();
        Global.assetMgr = Node.GetOrAdd<AssetManager>();
        PlatformManager.Instance.initPF(AndroidBridge.instance.Node);
        PlatformManager.Instance.initCS();
        procFilesXml();
        StartCoroutine(WaitForPlatform());
    }

    protected override void OnUpdate()
    {
        if (World.Ui.Input.Back && Launcher?.isVersionUpInternal() != true) ShowBackAction();
        if (Global.gameState == GameState.RESTART) ContinueRestart();
    }

    IEnumerator WaitForPlatform()
    {
        while (!PlatformManager.Instance.CurPlatform.IsInit) yield return new Wait(ShortWait);
        LoadRegistry();
    }

    void LoadRegistry()
    {
        Launcher?.addLoadPercent(StepPercent);
        var address = ResourceManager.Instance.getResourceLoadUrl(ResourceManager.metaFileName);
        Global.loader.load(address, answer =>
        {
            Launcher?.addLoadPercent(StepPercent);
            if (ReadRegistry(answer.Text)) StartGame(false);
        }, error =>
        {
            LoggerHelper.Error($"Load {address}Error:{error}");
            ShowInstallationError();
        }, TimeoutSeconds);
    }

    /// <summary>
    /// Reads the registry, which lists the game's assets. Returns false if it is damaged. If the damaged file is in the save folder, deletes it, so
    /// that it is downloaded again. If it is part of the installation, lets the player try again or quit.
    /// </summary>
    bool ReadRegistry(string text)
    {
        try
        {
            ResourceManager.Instance.initMetaOfResourceJson(text);
            return true;
        }
        catch (JsonException fault)
        {
            LoggerHelper.Except(fault);
        }
        var isSaved = FileUtils.Exists(FileUtils.getSaveFilePath() + ResourceManager.metaFileName);
        if (!isSaved) ShowInstallationError();
        else
        {
            VersionManagerV2.Discard(ResourceManager.metaFileName);
            CheckForUpdates(LoadRegistry);
        }
        return false;
    }

    /// <summary>
    /// Called if the asset registry is missing or damaged. The game cannot load any asset without this registry, so the player can only try again or
    /// quit.
    /// </summary>
    void ShowInstallationError() => Launcher?.showAlert(Message(AppConfig.VERSION_MSG_VERSION_FILE_FAIL),
        Message(AppConfig.VERSION_MSG_OK_BUTTON), Message(AppConfig.VERSION_MSG_QUIT_BUTTON), LoadRegistry, App.Quit);
}
