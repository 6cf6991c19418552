using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

// Logs in with the account that the current edition (the publisher's version of the game) provides, and stores the account on this device.
public sealed partial class LoginManager
{
    /// <summary>The name of a login event in the analytics service.</summary>
    const string LoginEventToken = "login1";

    const float RetryDelay = 1;
    const float LastServerTimeout = 10;

    /// <summary>
    /// The publisher's login service may refuse the login, or not answer. After these times, in seconds, the player is asked whether to retry or to
    /// quit.
    /// </summary>
    const float RefusalTimeout = 10, ResponseTimeout = 60;

    bool mLoginWaitforCb;

    /// <summary>Whether the publisher's login service has accepted a login since the game started.</summary>
    bool m_isLogined;

    /// <summary>The number of the current login attempt, so that timeouts of earlier attempts are ignored.</summary>
    int attempt;

    /// <summary>
    /// The time at which the publisher's login service began to refuse logins, in seconds since the game started. Null if logins are not refused.
    /// </summary>
    double? refusedSince;

    /// <summary>The dialog that last asked the player whether to retry the login or to quit.</summary>
    DialogArgs? retryDialog;

    /// <summary>Starts the login. The player may have to agree to the terms first.</summary>
    public void autoLogin()
    {
        if (m_isLogined)
        {
            openLoginMainWnd();
            return;
        }
        mLoginWaitforCb = true;
        if (Preferences.GetInt(SettingDefine.TERMTITLE) != 1 && MallManager.Instance.isMarlPlatForm()) SettingManager.Instance.openTermlookWnd();
        else startPlatformLogin();
    }

    public void startPlatformLogin()
    {
        var mine = ++attempt;
        GameStart.Instance.DelayCall(ResponseTimeout, () =>
        {
            // Does not ask while a login window is open, because the player may need more time to log in.
            if (mine == attempt && mLoginWaitforCb && !IsChoosingAccount) AskToRetry();
        });
        // Ignores the result of the login if the result arrives in a later session. This can happen because the platform object survives a restart of
        // the game.
        PlatformManager.Instance.CurPlatform.login(GameStart.Instance.InThisSession<bool>(loginCB));
    }

    static bool IsChoosingAccount => accountWindows.Any(name => PopWindowManager.Instance.getWndByname(name) is not null);

    /// <summary>Handles the result of a login. Ignores results that the game no longer waits for.</summary>
    public void loginCB(bool success)
    {
        BrindleSDK.show_placement("App Launch");
        BrindleSDK.tapjoy_track_event("login");
        BrindleSDK.adjust_track_event(LoginEventToken);
        if (m_isLogined || !mLoginWaitforCb) return;
        if (success)
        {
            (mLoginWaitforCb, m_isLogined) = (false, true);
            CloseRetryDialog();
            openLoginMainWnd();
        }
        // Does not repeat the login while a login window is open, because the player can choose an account there.
        else if (IsChoosingAccount) refusedSince = null;
        else TryAgain();
    }

    void TryAgain()
    {
        mLoginWaitforCb = false;
        var now = World.Current.Clock.RealTime;
        if (refusedSince is null) LoggerHelper.Error($"the login service of the edition {PlatformManager.EditionName} has refused the login", false);
        refusedSince ??= now;
        if (now - refusedSince > RefusalTimeout) AskToRetry();
        else GameStart.Instance.DelayCall(RetryDelay, autoLogin);
    }

    void CloseRetryDialog()
    {
        if (retryDialog is not null && DialogManager.Instance.TopDialog?.Args.info == retryDialog.info)
            PopWindowManager.Instance.hide(WndNameDefine.TOP_DIALOG, false);
        retryDialog = null;
    }

    void AskToRetry()
    {
        refusedSince = null;
        DialogManager.Instance.ReplaceTopDialog(retryDialog = new DialogArgs
        {
            info = Text("LOGIN_NO_ANSWER_STR"),
            btnLeftstr = Text("ServerListReqErrorExit"),
            btnRightstr = Text("ServerListReqRetry"),
            btnLeftIconstr = "bead_petrol",
            btnRightIconstr = "bead_ember",
            btnLeftFunc = _ => GameStart.Instance.exit(false),
            btnRightFunc = _ =>
            {
                // The edition automatically uses the last account, which the publisher may have closed. The player must therefore be able to choose a
                // different one.
                PlatformManager.Instance.CurPlatform.ResetLoginMethod();
                autoLogin();
            },
            IsShowcloseBtn = false,
        });
    }

    public void openLoginMainWnd() => loginFromPlatform(false, _ =>
    {
        // Does not open the login window if the player is already in the game when the response arrives.
        if (Global.gameState != GameState.GAMING) PopWindowManager.Instance.open(WndNameDefine.LOGIN);
    });

    public void loginFromPlatform() => loginFromPlatform(true, null);

    /// <summary>Selects the account that the player has logged in with, and requests the ID of the server that this account last used.</summary>
    public void loginFromPlatform(bool hiddenLoading, Action<bool>? callBack)
    {
        if (hiddenLoading) LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        var account = PlatformManager.Instance.CurPlatform.Account ?? "";
        LoginData.Instance.setCurAccount(account);
        var record = LoginData.Instance.getCurAccountData() ?? new AccountData
        {
            account = account,
            uid = account,
            last_serverid = ServerListManager.Instance.getDefaultServer()?.uniqueServerid ?? "-1",
        };
        updateCurrentServer(record.last_serverid);
        getLastServerFromServer(account, (_, server) => Keep(server), _ => Keep(null));

        void Keep(string? lastServer)
        {
            record.last_serverid = lastServer ?? record.last_serverid;
            record.lasttime = TimeUtils.GetTime();
            LoginData.Instance.addAccountToHistoryData(record);
            updateCurrentServer(record.last_serverid);
            callBack?.Invoke(lastServer is not null);
        }
    }

    /// <summary>Requests the ID of the server that the account last used. Exactly one of the two callbacks is called, and only once.</summary>
    public void getLastServerFromServer(string account, Action<string, string> success, Action<string> error)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        var end = GameStart.Instance.InThisSession<string?>(End);
        WebLoader.Instance.loadText($"{getAccountLastServerUrl()}&account={Uri.EscapeDataString(account)}", answer => end(ParseLastServer(answer.Text)), _ => end(null), LastServerTimeout);

        void End(string? server)
        {
            LoadingManager.Instance.HideLoading(LoadingType.MSG);
            if (server is not null) success(account, server);
            else error(account);
        }
    }

    /// <summary>Sends the account's current server to the account service, without waiting for a response.</summary>
    public void sendLastServerToServer(string account, string lastServerId) => WebLoader.Instance.loadText(
        $"{getAccountUpdateLastServerUrl()}&account={Uri.EscapeDataString(account)}&last_server_id={Uri.EscapeDataString(lastServerId)}", null, null, LastServerTimeout);

    static string? ParseLastServer(string text)
    {
        try
        {
            return JsonNode.Parse(text) is JsonObject reply && int.TryParse($"{reply["last_server"]}", NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _)
                ? $"{reply["last_server"]}" : null;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            LoggerHelper.Debug($"The last server cannot be read: {e.Message}");
            return null;
        }
    }
}
