/*
 * Leads from the start of a session to the login window. showLoginWnd requests the server list,
 * then the gates, and OpenLogin follows when both are ready. If the server list fails, a dialog
 * lets the player quit or retry after a delay. Meanwhile a coroutine advances the loading bar for
 * as long as isLoadServer is set.
 */
using System.Collections;

namespace Client;

// Loads the lists of game servers and gates, which are needed for the login.
public sealed partial class GameStart
{
    const float ErrorWait = 5;

    bool isLoadServer;
    bool isLoadPause;

    void showLoginWnd()
    {
        Launcher?.resumeThreadPriority();
        Global.loadingMgr.ShowLoading(LoadingType.CONNECT_SERVER);
        Launcher?.addLoadPercent(StepPercent);
        Launcher?.setLoadText(Text("Common_Load_ServerList"));
        (isLoadServer, isLoadPause) = (true, false);
        Global.serverListMgr.startLoadServer(InThisSession(() => ServerGateMgr.Instance.init(InThisSession(OpenLogin))), InThisSession(AskToRetryServerList));
        StartCoroutine(ShowServerProgress());
        Global.gameState = GameState.LOGIN;
        IsStartingSession = false;
    }

    IEnumerator ShowServerProgress()
    {
        while (isLoadServer)
        {
            if (!isLoadPause) Launcher?.addLoadPercent(StepPercent);
            yield return new Wait(1);
        }
    }

    void OpenLogin()
    {
        // Stops the progress coroutine, so that it adds nothing after the bar is set to full.
        isLoadServer = false;
        Launcher?.setLoadPercent(1);
        Launcher?.setLoadText(Text("Common_notice_text_00015"));
        Global.loadingMgr.HideLoading(LoadingType.CONNECT_SERVER);
        Global.popWndMgr.open(WndNameDefine.LOGINBG);
    }

    void AskToRetryServerList()
    {
        (isLoadServer, isLoadPause) = (false, true);
        Global.loadingMgr.HideLoading(LoadingType.CONNECT_SERVER);
        // Closing the dialog also retries, since the login cannot open without the list.
        Global.dialogMgr.ReplaceTopDialog(new DialogArgs
        {
            info = Text("ServerListGetError"),
            btnLeftstr = Text("ServerListReqErrorExit"),
            btnRightstr = Text("ServerListReqRetry"),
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
        // The old progress coroutine wakes within 1 second and ends because isLoadServer is false.
        // After 5 seconds a new one can start without two of them advancing the bar.
        DelayCall(ErrorWait, () =>
        {
            (isLoadServer, isLoadPause) = (true, false);
            StartCoroutine(ShowServerProgress());
            Global.serverListMgr.startLoadLoop();
        });
    }

    /// <summary>Requests the address of the content server in the background. Tries one host after the other until one answers.</summary>
    public void GetCDNUrl(string lastUrl)
    {
        // The first call passes an empty string and uses the configured address. After an error,
        // retry passes the address that just failed, and switchUrl picks the next one. An empty
        // result ends the search.
        var address = lastUrl.Length > 0
            ? HostUtilInternal.switchUrl(lastUrl)
            : Setting(AppConfig.CONFIG_OF_GET_CDN_URL);
        if (address.Length == 0) return;
        var retry = InThisSession(() => DelayCall(ShortWait, () => GetCDNUrl(address)));
        Global.loader.load(address, answer =>
        {
            if (answer.Text.StartsWith("http", StringComparison.Ordinal)) setCDNUrl(answer.Text + Setting(AppConfig.CONFIG_OF_DEFAULT_CDN_PATH));
        }, _ => retry(), TimeoutSeconds);
    }
}
