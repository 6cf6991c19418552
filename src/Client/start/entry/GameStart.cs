using System.Collections;
using System.Text.Json;

namespace Client;

/// <summary>The game entry: leads a game session from the launcher to the login, and through restarts.</summary>
public sealed partial class GameStart : WoxComponent
{
    const float StepPercent = 0.01f;
    const float TimeLimit = 10;
    const float ShortWait = 0.1f;

    public static GameStart Instance { get; private set; } = null!;

    /// <summary>Where the content server's files lie in this session.</summary>
    public static string cdnUrl => AppConfig.CdnUrl;

    /// <summary>The interface stands. Before, the back key does nothing.</summary>
    public static bool isInitComplete { get; internal set; }

    static GameLauncher? Launcher => GameLauncher.Instance;

    public static string getCDNUrl() => cdnUrl;
    [NotForScripts]
    public static void setCDNUrl(string url) => AppConfig.CdnUrl = url;

    /// <summary>For scripts to fill.</summary>
    public void procFilesXml() { }

    protected override void onCreated()
    {
        base.onCreated();
        Node.KeepAcrossScenes = true;
        Instance = this;
        GameInterface.entry = this;
        GameInterface.netHost = new NetHost();
        GameInterface.tell = text => Global.flyWordMgr?.showSystemTips(text);
        GameInterface.askForRestart = DialogManager.AskForRestart;
        isInitComplete = false;
        App.Paused += OnPause;
        App.Quitting += OnQuit;
    }

    protected override void onDestroyed()
    {
        App.Paused -= OnPause;
        App.Quitting -= OnQuit;
        base.onDestroyed();
    }

    /// <summary>Begins the first session of the program; the launcher calls it.</summary>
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
            AskForInstallation();
        }, TimeLimit);
    }

    /// <summary>A damaged registry goes, and comes again with the next look for new content. The program's own cannot be had anew.</summary>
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
        if (!isSaved) AskForInstallation();
        else
        {
            VersionManagerV2.Discard(ResourceManager.metaFileName);
            LookForContent(LoadRegistry);
        }
        return false;
    }

    /// <summary>Without the registry nothing can be loaded: the player may try again or leave.</summary>
    void AskForInstallation() => Launcher?.showAlert(Message(AppConfig.VERSION_MSG_VERSION_FILE_FAIL),
        Message(AppConfig.VERSION_MSG_OK_BUTTON), Message(AppConfig.VERSION_MSG_QUIT_BUTTON), LoadRegistry, App.Quit);
}
