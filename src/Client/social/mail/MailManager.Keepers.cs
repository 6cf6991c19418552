using System.Text;

namespace Client;

// Sends messages from players to the game masters.
public sealed partial class MailManager
{
    const float GmMailTimeout = 10;
    const string EscapedCharacters = "@&;:<>=?\"'/\\!#%+$,{}|^[]`";

    /// <summary>
    /// Sends a message from the player to the game masters. The URL identifies the player, so the connection must be encrypted, and the URL must
    /// never be logged.
    /// </summary>
    public void sendToGm(string content, Action? onSuccess, Action? onFaild)
    {
        var (id, name) = (MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID), MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_NAME));
        var url = getGmMailUrl(LoginData.Instance.uid, id, $"{name}", content);
        if (!ServerGateMgr.IsSecure(url))
        {
            Fail("the address does not use HTTPS");
            return;
        }
        LoadingManager.Instance.ShowLoading(LoadingType.MSG);
        WebLoader.Instance.loadText(url, GameStart.Instance.InThisSession<WebCall>(_ =>
        {
            WebLoader.Instance.dispose(url);
            LoadingManager.Instance.HideLoading(LoadingType.MSG);
            onSuccess?.Invoke();
        }), GameStart.Instance.InThisSession<string?>(error =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.MSG);
            Fail(error);
        }), GmMailTimeout);

        void Fail(string? error)
        {
            LoggerHelper.Error($"send to gm error:{error}");
            onFaild?.Invoke();
        }
    }

    public string getGmMailUrl(string account, long roleid, string rolename, string content) =>
        ConfigValues.Setting(AppConfig.CONFIG_OF_GM_MAIL_SERVER) + $"&serverid={LoginManager.Instance.CurServerVo?.serverID}"
        + $"&account={Escape(account)}&roleid={roleid.ToString(CultureInfo.InvariantCulture)}&rolename={Escape(rolename)}&content={Escape(content)}";

    static string Escape(string text) => string.Concat(Encoding.UTF8.GetBytes(text).Select(static letter =>
        letter == ' ' ? "+" : letter is < 0x20 or > 0x7E || EscapedCharacters.Contains((char)letter) ? $"%{letter:x2}" : $"{(char)letter}"));
}
