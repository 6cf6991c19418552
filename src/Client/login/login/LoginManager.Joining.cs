namespace Client;

// The steps of joining the game, from a tap on "enter" until the server accepts a role.
public sealed partial class LoginManager
{
    /// <summary>The graphics API of devices that are too old to display the game.</summary>
    const string TooOldGraphics = "OpenGL ES 2";

    /// <summary>The servers' error number for an unknown account.</summary>
    const int UnknownAccount = 7;

    /// <summary>Enters a server, or tells the player why that is not possible.</summary>
    public void startEntryGame(string serverid)
    {
        if (SystemInfo.GraphicsType.StartsWith(TooOldGraphics, StringComparison.Ordinal))
        {
            Notify("NOTSUPPORT_OPENGLES2");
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
                // Updates the server's state in the list, since the server may have become available in the meantime.
                ServerListManager.Instance.startLoadServer(() => m_loginWnd?.UpdateSelectedServer(), null);
            },
        });
    }

    public void enterGame(WoxComponent component)
    {
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        // Looks up the server again, since the server list may have been reloaded with new addresses.
        CurServerVo = CurServerVo is null ? ServerListManager.Instance.getDefaultServer() : ServerListManager.Instance.getZoneVoByUniqueServerId(CurServerVo.uniqueServerid);
        checkServerConnectedOneByOne(_ =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
            loginToServer(false);
        });
    }

    /// <summary>Repeats the login for a player in the queue, in case the server now has a free place.</summary>
    public void RetrayLoginToServer() => loginToServer(true);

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
        LoggerHelper.Error($"the game server has refused the login: error {msg.reasonid}, {Text($"Error_{msg.reasonid}")}", false);
        FlyWordManager.Instance.showSystemError(msg.reasonid, true);
        // The server does not know the account, for example because the game was moved to another machine without its servers' data. Only a new login
        // can help.
        if (msg.reasonid == UnknownAccount) PlatformManager.Instance.CurPlatform.OnLoginRejected();
    }

    public void onAuthSuccess(user_auth_succese_s2c msg)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        Global.httpClietnMgr.SetSession(msg.session);
    }

    /// <summary>Joins the game with the account's first role, or lets the player create one.</summary>
    public void onReceivePlayerList(player_role_list_s2c msg)
    {
        if (msg.roles.Length > 0) joinGame(msg.roles[0].roleid);
        else CreateRoleManager.Instance.showCreateRoleScene(CreateRoleManager.FirstOpenClass, "");
    }

    public void onJoinGameFailed(role_join_game_failed_s2c msg) => onJoinRefused(msg.errno);

    public void onJoinGameSuccess() => WorldManager.Instance.sendInitModule();

    /// <summary>Shows the reason why the role could not join the game, and lets the player try again.</summary>
    public void onJoinRefused(int errno)
    {
        LoadingManager.Instance.HideLoading(LoadingType.JOIN_GAME);
        FlyWordManager.Instance.showSystemError(errno, true);
        // Returns to the start screen. If the role was just created, the login windows are already closed, so the start screen is opened again.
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

    public void recv_join_game_wait_queue_s2c(join_game_wait_queue_s2c msg)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        PopWindowManager.Instance.open(WndNameDefine.ENTERGAMEQUEUEWND, [msg.index]);
    }

    public void recv_block_s2c(block_s2c msg) => Notify("USER_CHEAT_TIP");

    public void send_role_join_game_c2s(long roleid) =>
        NetWorkManager.Instance.SendMsg(new role_join_game_c2s(roleid, UtilsGame.DeviceId()), true, true);

    /// <param name="visit">This parameter has no effect.</param>
    public void send_user_auth_c2s(string userName, string serverid, string logintime, string sign, string visit)
    {
        var platform = PlatformManager.Instance.CurPlatform;
        (uint Key, string Value)[] values =
        [
            (LoginDefine.OPENID, userName),
            (LoginDefine.SERVERID, serverid),
            (LoginDefine.MAC, UtilsGame.DeviceId()),
            (LoginDefine.LOGINTIME, logintime),
            (LoginDefine.SIGNATURE, sign),
            (LoginDefine.LAN, ((int)GameLanguageManager.Instance.Lan).ToString(CultureInfo.InvariantCulture)),
            (LoginDefine.PLATFORMNAME, Setting(AppConfig.CONFIG_OF_PLATFORM_NAME)),
            (LoginDefine.CHANNELNAME, Setting(AppConfig.CONFIG_OF_CHANNEL_NAME)),
            (LoginDefine.LOGIN_ACCOUNT_TYPE, platform.LoginType),
            (LoginDefine.PLATFORM_ORI_ACCOUNT, platform.OriAccount),
        ];
        LoginData.Instance.serverID = serverid;
        Global.httpClietnMgr.SetServerInfo(serverid, LoginData.Instance.roleId.ToString(CultureInfo.InvariantCulture));
        NetWorkManager.Instance.SendMsg(new user_auth_c2s([.. values.Select(value => new kvobject { key = value.Key, value = value.Value })]), true, false);
    }
}
