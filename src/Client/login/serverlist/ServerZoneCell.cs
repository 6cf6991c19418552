namespace Client;

/// <summary>The button of a server. It shows how busy the server is, whether it is new, and whether the account has a role there.</summary>
[Template("ServerList/ServerCell")]
public sealed partial class ServerZoneCell : NewQorBaseCell<ServerZoneVO>
{
    static readonly Color chosenEdge = new(55, 15, 15);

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
        m_serverNameLb.OutlineColor = chosenEdge;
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
        m_serverNameLb.Text = server.ShownName;
        m_newTag.Active = server.uniqueServerid == ServerListManager.Instance.getNewServer()?.uniqueServerid;
        m_accountGo?.Active = ServerListManager.Instance.getIshaveAccout(server.serverID);
        ShowCaptain(server.serverID);
        m_chooseGo.Active = IsCurrent;
        updateState(server.serverState);
    }

    /// <summary>Sets the face again for each server, because the list reuses its cells.</summary>
    void ShowCaptain(string server)
    {
        if (m_accountGo?.Get<UISprite>() is not { } face) return;
        face.SpriteName = "face_vanguard";
        OwnHero.Show(m_accountGo, "vanguard", OwnHero.In(server));
    }

    void updateState(uint state) => m_stateSp.SpriteName = state switch
    {
        ServerStateDefine.SERVER_STATE_STOP or ServerStateDefine.SERVER_STATE_MAINTAINED => "weihu_1",
        ServerStateDefine.SERVER_STATE_HOT => "redu_2",
        _ => "redu_1",
    };
}
