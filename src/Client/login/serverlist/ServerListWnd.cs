namespace Client;

/// <summary>
/// Lets the player choose a server. The server of the last login is at the top, the server areas are on the left, and the servers of the selected
/// area are next to them.
/// </summary>
[Template("ServerList/NewServerList")]
public sealed partial class ServerListWnd : BaseWnd
{
    const string NoServer = "-1";
    /// <summary>If there are at most this many areas and servers, the window has enough space for an image.</summary>
    const int FewAreas = 2, FewServers = 4;

    [Node("con")] Node m_con;
    [Node("con/top/laststrLb")] UILabel m_lastserverLb;
    [Node("con/top/pos")] Node m_lastposform;
    [Node("con/serverCon/serverview/content")] Node m_serverwd;
    [Node("con/serverCon/serverview/content")] QorGridList m_servergrid;
    [Node("con/leftCon/leftview/content")] Node m_leftwd;
    [Node("con/leftCon/leftview/content")] QorGridList m_leftgrid;
    [Node("con/viewSp")] Node m_view;
    [Node("ServerCell")] Node m_serverCellGo;
    [Node("ServerAreaCell")] Node m_serverLeftCellGo;

    readonly List<ServerZoneCell> m_lastcells = [];
    Node m_BaseWndBagMiddleNode = null!;

    public override void SetFrame(Template template) => m_BaseWndBagMiddleNode = template.Create(Node);

    public override void onOpenEffectStart() => m_con.Active = false;
    public override void onOpenEffectEnd() => m_con.Active = true;
    public override void onCloseEffectStart() => onOpenEffectStart();

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    public void setZoneList(ServerListVo vo) { }

    protected override void init()
    {
        m_closeBtn = m_BaseWndBagMiddleNode.Child("shownode/closeBtn");
        m_serverCellGo.Active = m_serverLeftCellGo.Active = false;
        m_leftgrid.InitWith<ServerLeftAreaCell>(cell =>
        {
            cell.setUIType(0);
            cell.p_chooseFunc = onChooseLeftArea;
        });
        m_servergrid.InitWith<ServerZoneCell>();
    }

    protected override void initFixLb() =>
        m_BaseWndBagMiddleNode.Child("shownode/titlenode/titleLb").Get<UILabel>()!.Text = Text("SERVER_LIST_CHANGE_WND_TITLE_STR");

    protected override void initWnd()
    {
        var record = LoginData.Instance.getCurAccountData();
        var last = record is null or { last_serverid: NoServer } ? null : ServerListManager.Instance.getZoneVoByUniqueServerId(record.last_serverid);
        ShowLastServer(last ?? ServerListManager.Instance.getDefaultServer());
        initLeftArea();
        // Even new accounts have a stored server, although they have never logged in to it. If the game does not know yet whether the account has a
        // role there, the heading stays empty until the response arrives.
        if (last is null || ServerListManager.Instance.getIshaveAccout(last.serverID)) ShowLastServerCaption(last is not null);
        else m_lastserverLb.Text = "";
        if (record is not null) ServerListManager.Instance.loadServerListWithRole(record.uid, loadServerListSuccess,
            () => ShowLastServerCaption(last is not null && !ServerListManager.Instance.IsNewcomer));
    }

    void ShowLastServer(ServerZoneVO? server)
    {
        foreach (var old in m_lastcells) old.Node.Destroy();
        m_lastcells.Clear();
        if (server is null) return;
        var node = m_serverCellGo.Clone(m_lastposform);
        node.LocalPosition = Vector3.One;
        node.Active = true;
        var cell = node.GetOrAdd<ServerZoneCell>();
        cell.SetData(server);
        m_lastcells.Add(cell);
    }

    void initLeftArea()
    {
        var areas = ServerListManager.Instance.getAllServerList().OrderByDescending(area => area.groupID).ToArray();
        m_leftgrid.SetData(areas);
        if (areas.Length > 0) onChooseLeftArea(areas[0]);
    }

    void onChooseLeftArea(ServerListVo area)
    {
        foreach (var cell in Cells<ServerLeftAreaCell>(m_leftwd)) cell.setSelected(cell.GetDataId() is int id && id == area.groupID);
        var servers = area.getZoneVoArr();
        m_servergrid.SetData(servers);
        m_view.Active = servers.Length <= FewServers && ServerListManager.Instance.getAllServerList().Length <= FewAreas;
    }

    void ShowLastServerCaption(bool hasPlayed)
    {
        if (!IsDestroyed) m_lastserverLb.Text = Text(hasPlayed ? "Last_Login_Server" : "SERVER_STATE_RECOMENT_STR");
    }

    void loadServerListSuccess(List<string> ids)
    {
        if (IsDestroyed) return;
        ShowLastServerCaption(m_lastcells.Exists(cell => cell.getData() is { } last && ids.Contains(last.serverID)));
        foreach (var cell in Cells<ServerZoneCell>(m_serverwd).Concat(m_lastcells))
            if (cell.getData() is { } server && ids.Contains(server.serverID)) cell.setHasRole();
    }

    static IEnumerable<T> Cells<T>(Node list) where T : Component => list.GetAll<T>(true);
}

[Template("ServerList/ServerAreaCell")]
public sealed partial class ServerLeftAreaCell : QorBaseCell
{
    [Node("tag")] UISprite m_checkBtn;
    [Node("tag/servelLb")] UILabel m_serverNameLb;

    ServerListVo? m_data;
    bool m_isinit;

    public Action<ServerListVo>? p_chooseFunc;

    public override void SetData(object data)
    {
        setUIType(0);
        m_data = data as ServerListVo;
        m_serverNameLb.Text = m_data?.groupName ?? "";
    }

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.groupID;

    public void setSelected(bool isSelected) => m_checkBtn.SpriteName = isSelected ? "fenye_anniu1" : "fenye_anniu";

    public void setOnchoose()
    {
        if (m_data is not null) p_chooseFunc?.Invoke(m_data);
    }

    public void setUIType(int index)
    {
        if (m_isinit) return;
        m_isinit = true;
        m_checkBtn.Node.Add<QorDragScrollView>();
        m_checkBtn.Node.OnClick(setOnchoose);
    }
}

/// <summary>A list cell for a group of servers. Only templates from scripts use this class.</summary>
public sealed class ServerListCell : GridCell
{
    ServerListVo? m_data;

    protected override void OnCreate() => Node.OnClick(() =>
    {
        if (m_data is not null) ServerListManager.Instance.setZoneList(m_data);
    });

    public override void setData(GridVO record)
    {
        base.setData(record);
        m_data = record as ServerListVo;
        Node.Child("Label").Get<UILabel>()!.Text = m_data is null ? "" : $"{m_data.groupName}{m_data.groupID}";
    }
}

public sealed class ServerListVo : GridVO
{
    public string groupName = "";

    /// <summary>The area's ID. Areas with higher IDs are newer.</summary>
    public int groupID = 1;

    readonly List<ServerZoneVO> zoneVoList = [];

    public void addZoneVo(ServerZoneVO vo) => zoneVoList.Add(vo);

    public ServerZoneVO[] getZoneVoArr() => [.. zoneVoList.OrderByDescending(zone => zone.index)];
}
