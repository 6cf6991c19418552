namespace Client;

/// <summary>A button that selects a server. It shows how busy the server is, whether it is new, and whether the account has a role there.</summary>
[Template("ServerList/ServerCell")]
public sealed partial class ServerZoneCell : NewQorBaseCell<ServerZoneVO>
{
    static readonly Color chosenOutlineColor = new(55, 15, 15);

    [Node("normalbgSp")] Node m_checkBtn;
    [Node("normalbgSp/servernameLb")] UILabel m_serverNameLb;
    [Node("normalbgSp/serverstatesp")] UISprite m_stateSp;
    [Node("normalbgSp/newTag")] Node m_newTag;
    [Node("normalbgSp/ChooseGo")] Node m_chooseGo;
    [Node("normalbgSp/accountsp")] Node? m_accountGo;

    bool m_isinit;

    protected override void initCell()
    {
        if (!m_isinit) Init();
        if (m_data is not null) updateUI(m_data);
    }

    public ServerZoneVO? getData() => m_data;

    public override object? GetDataId() => m_data?.uniqueServerid;

    public void setHasRole() => m_accountGo?.Active = true;

    public void onClickItem()
    {
        if (m_data is not { } server) return;
        m_chooseGo.Active = true;
        m_serverNameLb.OutlineColor = chosenOutlineColor;
        if (server.serverState is not (ServerStateDefine.SERVER_STATE_STOP or ServerStateDefine.SERVER_STATE_MAINTAINED)) select();
        else DialogManager.Instance.showDialog(server.ClosedText, static _ => PopWindowManager.Instance.hide(WndNameDefine.COMMON_DIALOG, false), null);
    }

    public void select()
    {
        PopWindowManager.Instance.hide(WndNameDefine.SERVER_LIST, false);
        if (m_data is not null) LoginManager.Instance.updateCurrentServer(m_data.uniqueServerid);
    }

    void Init()
    {
        m_isinit = true;
        m_checkBtn.Add<QorDragScrollView>();
        m_checkBtn.OnClick(onClickItem);
        m_checkBtn.OnPress(pressed => m_chooseGo.Active = pressed || IsCurrent);
        m_chooseGo.Active = false;
    }

    bool IsCurrent => m_data is not null && m_data.uniqueServerid == LoginManager.Instance.CurServerVo?.uniqueServerid;

    void updateUI(ServerZoneVO server)
    {
        m_serverNameLb.Text = server.DisplayName;
        m_newTag.Active = server.uniqueServerid == ServerListManager.Instance.getNewServer()?.uniqueServerid;
        m_accountGo?.Active = ServerListManager.Instance.getIshaveAccout(server.serverID);
        ShowCaptain(server.uniqueServerid);
        m_chooseGo.Active = IsCurrent;
        updateState(server.serverState);
    }

    /// <summary>Shows the face of the player's captain on this server. It must be set for each server, because the list reuses its cells.</summary>
    void ShowCaptain(string server)
    {
        if (m_accountGo?.Get<UISprite>() is not { } face) return;
        face.SpriteName = "face_vanguard";
        OwnHero.Show(m_accountGo, "vanguard", OwnHero.SavedProtoOf(server));
    }

    void updateState(uint state) => m_stateSp.SpriteName = state switch
    {
        ServerStateDefine.SERVER_STATE_STOP or ServerStateDefine.SERVER_STATE_MAINTAINED => "weihu_1",
        ServerStateDefine.SERVER_STATE_HOT => "redu_2",
        _ => "redu_1",
    };
}

public static class ServerStateDefine
{
    public const uint SERVER_STATE_STOP = 0;
    public const uint SERVER_STATE_NOR = 1;
    public const uint SERVER_STATE_MAINTAINED = 2;
    public const uint SERVER_STATE_TEST = 3;
    /// <summary>The state of servers that are recommended to new players.</summary>
    public const uint SERVER_STATE_HOT = 4;
}

public sealed class ServerZoneVO : GridVO
{
    public string serverPlatform = "NO_PLATFORM";

    /// <summary>
    /// The server's ID in requests to most web services, such as those for payments and announcements. The login uses <see cref="uniqueServerid"/>.
    /// </summary>
    public string serverID = "s1";

    /// <summary>The server's name, or the key of a text with the name.</summary>
    public string serverName = "";

    public string DisplayName => Text(serverName) is { Length: > 0 } name ? name : serverName;

    /// <summary>The server's number, which is unique among the servers of all areas.</summary>
    public string uniqueServerid = "1";

    public uint serverState = ServerStateDefine.SERVER_STATE_NOR;

    /// <summary>The reason why the server is closed. May be empty.</summary>
    public string maintained_str = "";

    public string serverPort = "8080";

    public readonly List<ServerDomain> domains = [];

    /// <summary>The host name or IP address that is used if the list of domains is empty.</summary>
    public string serverDomain = "127.0.0.1";

    public bool IsOpen => serverState is ServerStateDefine.SERVER_STATE_NOR or ServerStateDefine.SERVER_STATE_HOT;

    /// <summary>The message that players see while the server is closed. Includes the reason if there is one.</summary>
    public string ClosedText => maintained_str.Length == 0
        ? Text("server_maintained_tips1")
        : Text("server_maintained_tips2", [maintained_str]);

    /// <summary>Returns the server's name with its state. Only scripts use this.</summary>
    [ForScripts] public string showServerInfo() => Text($"ServerState_text_1000{serverState}", [DisplayName]);

    public void addDomain(string? doMain)
    {
        if (!string.IsNullOrEmpty(doMain) && !domains.Exists(domain => domain.ip == doMain)) domains.Add(new ServerDomain { ip = doMain });
    }

    public void setDomainConnectTime(string doMain, int time) => domains.SetResponseTime(doMain, time);

    public void setDomainDisconnect(string doMain) => domains.MarkFailed(doMain);

    public string getBestDomain()
    {
        domains.Rank();
        return domains.Count > 0 ? domains[0].ip : serverDomain;
    }

    public List<string> getDomainList() => [.. domains.Select(domain => domain.ip)];

    /// <summary>Logs how ten hosts with random response times are ranked. Only scripts use this.</summary>
    [ForScripts] public static void testSort()
    {
        List<ServerDomain> hosts = [.. Enumerable.Range(0, 10).Select(static number => new ServerDomain { ip = $"{number}" })];
        foreach (var host in hosts) host.setRespTime(Random.Shared.Next(100));
        Show();
        hosts.Rank();
        Show();

        void Show() => hosts.ForEach(static host => LoggerHelper.Debug($"index:{host.ip}  time: {host.resp_time}"));
    }
}
