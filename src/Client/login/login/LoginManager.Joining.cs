using System.Globalization;

namespace Client;

// From the touch on "enter" until the server accepts a role.
public sealed partial class LoginManager
{
    /// <summary>Devices that know no newer graphics cannot show the game.</summary>
    const string TooOldGraphics = "OpenGL ES 2";

    /// <summary>What the servers say to somebody whom they do not know.</summary>
    const int UnknownAccount = 7;

    /// <summary>The player wants to enter a server.</summary>
    public void startEntryGame(string serverid)
    {
        if (SystemInfo.GraphicsType.StartsWith(TooOldGraphics, StringComparison.Ordinal))
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("NOTSUPPORT_OPENGLES2");
            return;
        }
        if (ServerListManager.Instance.getZoneVoByUniqueServerId(serverid) is not { } zone) return;
        if (zone.IsOpen)
        {
            enterGame(GameStart.Instance);
            return;
        }
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = zone.ClosedText,
            showBtnType = DialogShowBtnType.ONE,
            isAutoClose = false,
            btnMidstr = Text("Common_notice_text_0001"),
            btnMidFunc = _ =>
            {
                PopWindowManager.Instance.hide(WndNameDefine.COMMON_DIALOG, false);
                // It may have opened meanwhile, which its lamp then shows.
                ServerListManager.Instance.startLoadServer(() => m_loginWnd?.FollowList(), null);
            },
        });
    }

    /// <summary>Looks for a host of the chosen server and logs in there.</summary>
    public void enterGame(WoxComponent component)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        // The list may have been read anew, with other addresses.
        CurServerVo = CurServerVo is null ? ServerListManager.Instance.getDefaultServer() : ServerListManager.Instance.getZoneVoByUniqueServerId(CurServerVo.uniqueServerid);
        checkServerConnectedOneByOne(_ =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
            loginToServer(false);
        });
    }

    /// <summary>The queue's window asks again whether there is room.</summary>
    public void RetrayLoginToServer() => loginToServer(true);

    /// <summary>Tells the game server who plays.</summary>
    public void loginToServer(bool isretray)
    {
        if (LoginData.Instance.getCurAccountData() is not { } record || CurServerVo is not { } server) return;
        record.lasttime = TimeUtils.GetTime();
        record.last_serverid = server.uniqueServerid;
        LoginData.Instance.addAccountToHistoryData(record);
        sendLastServerToServer(record.account, server.uniqueServerid);
        LoginData.Instance.uid = record.uid;
        LoginData.Instance.setCurAccount(record.account);
        var platform = PlatformManager.Instance.CurPlatform;
        var serverId = platform.ChannelType == PlatformChannelType.Test ? default_serber_id : server.uniqueServerid;
        if (isretray) send_user_auth_c2s(record.uid, serverId, platform.LoginTime, platform.LoginSign, "0");
        else startLogin(record.uid, platform.LoginTime, platform.LoginSign, serverId, "0");
    }

    public void startLogin(string uid, string time, string sign, string serverid, string isVisit)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        NoticeManager.Instance.startReqNotice();
        send_user_auth_c2s(uid, serverid, time, sign, isVisit);
    }

    public void joinGame(long roleid)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.JOIN_GAME);
        LoginData.Instance.roleId = roleid;
        Global.httpClietnMgr.SetServerInfo(LoginData.Instance.serverID, roleid.ToString(CultureInfo.InvariantCulture));
        send_role_join_game_c2s(roleid);
    }

    public void onAuthFailed(user_auth_fail_s2c msg)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        FlyWordManager.Instance.showSystemError(msg.reasonid, true);
        // Only another login gets in, as when the game has come to another machine without what its servers keep.
        if (msg.reasonid == UnknownAccount) PlatformManager.Instance.CurPlatform.Refused();
    }

    public void onAuthSuccess(user_auth_succese_s2c msg)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        Global.httpClietnMgr.SetSession(msg.session);
    }

    /// <summary>Takes the first role, or lets the player make one.</summary>
    public void onReceivePlayerList(player_role_list_s2c msg)
    {
        if (msg.roles.Length > 0) joinGame(msg.roles[0].roleid);
        else CreateRoleManager.Instance.showCreateRoleScene(CreateRoleManager.FirstOpenClass, "");
    }

    public void onJoinGameFailed(role_join_game_failed_s2c msg) => onJoinRefused(msg.errno);

    public void onJoinGameSuccess() => WorldManager.Instance.sendInitModule();

    /// <summary>The server does not let the role in: the player may try again.</summary>
    public void onJoinRefused(int errno)
    {
        LoadingManager.Instance.HideLoading(LoadingType.JOIN_GAME);
        FlyWordManager.Instance.showSystemError(errno, true);
        // After the creation of a role no window of the login is open.
        PopWindowManager.Instance.hide(WndNameDefine.CREATE_ROLE, false);
        if (m_loginWnd is null) PopWindowManager.Instance.open(WndNameDefine.LOGINBG);
    }

    public void recv_user_auth_fail_s2c(user_auth_fail_s2c msg) => onAuthFailed(msg);

    public void recv_user_auth_succese_s2c(user_auth_succese_s2c msg) => onAuthSuccess(msg);

    public void recv_player_role_list_s2c(player_role_list_s2c msg) => onReceivePlayerList(msg);

    public void recv_role_join_game_failed_s2c(role_join_game_failed_s2c msg) => onJoinGameFailed(msg);

    public void recv_role_join_game_success_s2c(role_join_game_success_s2c msg)
    {
        onJoinGameSuccess();
        PopWindowManager.Instance.hide(WndNameDefine.ENTERGAMEQUEUEWND, false);
    }

    /// <summary>There is no room yet.</summary>
    public void recv_join_game_wait_queue_s2c(join_game_wait_queue_s2c msg)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        PopWindowManager.Instance.open(WndNameDefine.ENTERGAMEQUEUEWND, [msg.index]);
    }

    public void recv_block_s2c(block_s2c msg) => FlyWordManager.Instance.showSystemTipsWithLanguageKey("USER_CHEAT_TIP");
}
