namespace Client;

/// <summary>
/// The start screen, with the selected server and buttons for accounts, help and announcements. A tap anywhere else enters the game.
/// </summary>
[Template("Login/Login")]
public sealed partial class LoginWnd : BaseWnd
{
    const string NoServer = "-1";
    const int ArrowGap = 32;

    [Node("main")] Node main;
    [Node("main/clickbg")] Node clickbg;
    [Node("main/infobgsp")] Node infobgsp;
    [Node("main/infobgsp/servernameLb")] UILabel servernameLb;
    [Node("main/infobgsp/stateIcon")] UISprite stateIcon;
    [Node("main/infobgsp/chooseserverLb")] UILabel chooseserverLb;
    [Node("main/topleft/accountBtn")] UIButton accountBtn;
    [Node("main/topleft/gmBtn")] UIButton gmBtn;
    [Node("main/topright/noticeBtn")] UIButton noticeBtn;
    [Node("main/topright/inheritBtn")] UIButton inheritBtn;
    [Node("main/entertipLb")] UILabel entertipLb;
    [Node("main/bottom/tipsLb")] UILabel tipsLb;
    [Node("main/entertipLb/leftSp")] Node leftSp;
    [Node("main/entertipLb/rightSp")] Node rightSp;
    [Node("main/accountnode")] Node accountnode;
    [Node("main/accountnode/VisitLb")] UILabel VisitLb;
    [Node("main/accountnode/acciuntLb")] UILabel acciuntLb;
    [Node("main/rightbottom/version")] Node version;
    [Node("main/rightbottom/version/versionLb")] UILabel versionLb;

    ServerZoneVO? curServerVo;

    // The server that the player last selected in this window, and the account that the player was using. The selection does not apply to other
    // accounts.
    string? lastSelectServer;
    string? lastAccount;

    protected override void init()
    {
        Node.Add<KeepsSize>();
        inheritBtn.Node.Active = MallManager.Instance.isMarlPlatForm();
        gmBtn.Node.Active = PlatformManager.Instance.CurPlatform is { HasCustomerService: true };
        accountnode.Active = false;
        acciuntLb.Node.Active = false;
    }

    protected override void registEvent()
    {
        clickbg.OnClick(onEnterGame);
        infobgsp.OnClick(onChangeServer);
        accountBtn.Node.OnClick(onClickAccount);
        gmBtn.Node.OnClick(onClickGm);
        noticeBtn.Node.OnClick(onNotice);
        inheritBtn.Node.OnClick(onClickinherit);
        accountnode.OnClick(onCreateAccount);
    }

    protected override void initWnd()
    {
        foreach (var (arrow, side) in (ReadOnlySpan<(Node, int)>)[(leftSp, -1), (rightSp, 1)])
            arrow.LocalPosition = arrow.LocalPosition with { X = side * (entertipLb.Width / 2f + ArrowGap) };
        initUI();
    }

    public void updateCurrentServer(string uniqueServerid)
    {
        (lastSelectServer, lastAccount) = (uniqueServerid, LoginData.Instance.getCurAccount());
        SelectServer(ServerListManager.Instance.getZoneVoByUniqueServerId(uniqueServerid));
    }

    /// <summary>Called after the list was reloaded. The selected server may have closed, opened, moved or disappeared.</summary>
    public void UpdateSelectedServer() => SelectServer(ServerListManager.Instance.getZoneVoByUniqueServerId(curServerVo?.uniqueServerid));

    public void resetAccountName(string name) => acciuntLb.Text = name;

    /// <summary>Selects the account's last server if it becomes known after the window has opened. Only scripts use this.</summary>
    [ForScripts] public void resetLastServerFromServer(string account, string lastServerId)
    {
        if (lastSelectServer is not null || LoginData.Instance.getCurAccountData() is not { } record || record.account != account) return;
        curServerVo = LoginManager.Instance.CurServerVo = ServerListManager.Instance.getZoneVoByUniqueServerId(lastServerId);
        record.last_serverid = lastServerId;
        LoginData.Instance.addAccountToHistoryData(record);
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    public void onClean() { }

    void initUI()
    {
        var record = LoginData.Instance.getCurAccountData();
        var servers = ServerListManager.Instance;
        if (lastSelectServer is not null && LoginData.Instance.getCurAccount() == lastAccount)
            SelectServer(servers.getZoneVoByUniqueServerId(lastSelectServer));
        else SelectServer(record is null or { last_serverid: NoServer } ? servers.getDefaultServer() : servers.getZoneVoByUniqueServerId(record.last_serverid));
        if (record is not null)
        {
            VisitLb.Node.Active = false;
            acciuntLb.Node.Active = true;
            acciuntLb.Text = PlatformManager.Instance.CurPlatform.DisplayName;
        }
        version.ShowVersion(versionLb);
        NoticeManager.Instance.autoOpenNoticeWnd();
    }

    void SelectServer(ServerZoneVO? server)
    {
        curServerVo = LoginManager.Instance.CurServerVo = server;
        servernameLb.Text = server?.DisplayName ?? "";
        GameUtils.SetServerState(stateIcon, (int)(server?.serverState ?? ServerStateDefine.SERVER_STATE_STOP));
    }

    void onEnterGame()
    {
        SoundManager.Instance.playUIEffectSound("enter_game.mp3");
        if (curServerVo is not null) LoginManager.Instance.startEntryGame(curServerVo.uniqueServerid);
    }

    void onChangeServer()
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        ServerListManager.Instance.startLoadServer(Open, Open);

        void Open()
        {
            LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
            UpdateSelectedServer();
            PopWindowManager.Instance.open(WndNameDefine.SERVER_LIST);
        }
    }

    void onNotice() => NoticeManager.Instance.openNoticeWnd(false);

    void onClickAccount() => PlatformManager.Instance.showAccountInfo();

    void onCreateAccount() => PlatformManager.Instance.CurPlatform.showAccoutInfo();

    void onClickGm() => PlatformManager.Instance.showCS();

    void onClickinherit() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.INHERIT_WND_NAME);
}

static class VersionLabel
{
    /// <summary>Shows the version of the game's content. Only some editions show it, for their testers.</summary>
    public static void ShowVersion(this Node version, UILabel label)
    {
        version.Active = PlatformManager.Instance.CurPlatform?.ChannelType is PlatformChannelType.Brindle or PlatformChannelType.Test;
        label.Text = Text("VERSION_SHOW_STR", [VersionManagerV2.Instance.GetCurLocalVersionShow()]);
    }
}
