namespace Client;

// Two requests that contain more data than their callers pass.
public sealed partial class LoginManager
{
    public void send_role_join_game_c2s(long roleid) =>
        NetWorkManager.Instance.SendMsg(new role_join_game_c2s(roleid, UtilsGame.DeviceId()), true, true);

    /// <param name="visit">Not used.</param>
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
