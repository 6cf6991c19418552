using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

public sealed partial class ServerListManager : BaseManager<ServerListManager>
{
    const float TimeLimit = 10;

    ServerListData m_data = ServerListData.None;
    Action? m_onSuccess;
    Action? m_onError;
    List<string> m_haveroleserverdata = [];

    // The addresses of the latest requests for the server list and for the account's servers. Empty after a successful request. After a failed one,
    // the next attempt uses a different host of the same service.
    string mLastUrl = "";
    string mLastAccountUrl = "";

    public ServerListManager() => regist<ServerListWnd>(WndNameDefine.SERVER_LIST);

    public void startLoadServer(Action? onSuccess, Action? onError)
    {
        (m_onSuccess, m_onError) = (onSuccess, onError);
        startLoadLoop();
    }

    /// <summary>Requests the server list. If the request fails, the old list stays, and the next request goes to a different host.</summary>
    public void startLoadLoop()
    {
        var url = mLastUrl.Length > 0
            ? HostUtilInternal.switchUrl(mLastUrl)
            : $"{Setting(AppConfig.CONFIG_OF_SERVER_LIST_DOWNLOAD_ADDR)}&type=&build={App.Version}";
        mLastUrl = url;
        WebLoader.Instance.loadText(url, GameStart.Instance.InThisSession<WebCall>(answer => OnListLoaded(url, answer.Text)),
            GameStart.Instance.InThisSession<string?>(_ => m_onError?.Invoke()), TimeLimit);
    }

    public ServerListVo[] getAllServerList() => [.. m_data.m_serverList];

    [ForScripts] public ServerListVo getDefaultServerList() => m_data.m_serverList[0];

    public ServerZoneVO? getNewServer() => m_data.m_newServer;

    public ServerZoneVO? getDefaultServer() => m_data.getDefaultServer();

    /// <summary>Returns the server with this ID, or the newest server if the list does not contain it.</summary>
    public ServerZoneVO? getZoneVoByUniqueServerId(string? uniqueServerid) => m_data.Find(zone => zone.uniqueServerid == uniqueServerid) ?? getNewServer();

    public ServerZoneVO? getZoneVoByName(string? name) => m_data.Find(zone => zone.serverName == name) ?? getNewServer();

    public bool getIshaveAccout(string serverid) => m_haveroleserverdata.Contains(serverid);

    /// <summary>
    /// Whether the last request for the account's servers has found no role on any server. Such a request calls its error callback, although it has
    /// not failed.
    /// </summary>
    internal bool IsNewcomer { get; private set; }

    public void loadServerListWithRole(string account, Action<List<string>>? onSuccess, Action? onError = null)
    {
        var url = mLastAccountUrl.Length > 0
            ? HostUtilInternal.switchUrl(mLastAccountUrl)
            : Setting(AppConfig.CONFIG_OF_GET_SERVER_LIST_WITH_ROLE_URL);
        mLastAccountUrl = url;
        IsNewcomer = false;
        WebLoader.Instance.loadText($"{url}&account={Uri.EscapeDataString(account)}", answer =>
        {
            mLastAccountUrl = "";
            IsNewcomer = answer.Text == "[]";
            if (ServersOf(answer.Text) is { } servers) onSuccess?.Invoke(m_haveroleserverdata = servers);
            else onError?.Invoke();
        }, _ => onError?.Invoke(), TimeLimit);
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    [ForScripts] public void AddTestServer() { }

    public void setZoneList(ServerListVo vo) => (PopWindowManager.Instance.getWndByname(WndNameDefine.SERVER_LIST) as ServerListWnd)?.setZoneList(vo);

    void OnListLoaded(string url, string text)
    {
        try
        {
            m_data = ServerListData.Parse(text);
            mLastUrl = "";
        }
        catch (FormatException e)
        {
            LoggerHelper.Error($"{url}: {e.Message}");
            m_onError?.Invoke();
            return;
        }
        m_onSuccess?.Invoke();
    }

    /// <summary>Returns the servers on which the account has roles. Null if there are none or the response cannot be read.</summary>
    static List<string>? ServersOf(string text)
    {
        try
        {
            return JsonNode.Parse(text) is JsonArray { Count: > 0 } roles ? [.. roles.Select(role => $"{role!["server_id"]}")] : null;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or NullReferenceException)
        {
            LoggerHelper.Error($"The list of servers with roles cannot be read: {e.Message}");
            return null;
        }
    }
}
