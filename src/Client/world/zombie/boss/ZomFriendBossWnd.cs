namespace Client;

/// <summary>Lists the bosses outside the walls of other players' towns.</summary>
public sealed partial class ZomFriendBossWnd : BaseWnd
{
    const int HelpRequestTag = 3;
    const double Pause = 3;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("NormalNode")] Node normalNode;
    [Node("NormalNode/ContentNode/Node")] QorGridList m_grid;
    [Node("NormalNode/BottomNode/chooseBtn")] Node chooseBtn;
    [Node("NormalNode/BottomNode/chooseBtn/tagsp")] Node tagsp;
    [Node("NormalNode/BottomNode/UpdateBtn")] Node updateBtn;
    [Node("NoneNode")] Node noneNode;

    zombie_friend_boss[] m_data = [];
    bool isRequested;
    /// <summary>
    /// The real time, in seconds, at which the list was last requested or received. After a pause, the player can request it again, even if there was
    /// no answer, since the server may have refused the request.
    /// </summary>
    double lastUpdateTime;

    bool canclick => !isRequested || World.Clock.RealTime - lastUpdateTime >= Pause;

    static bool ShowsHelpRequestsOnly
    {
        get => Preferences.GetInt(SettingDefine.ZOMBIEFRIEND) != 0;
        set => Preferences.SetInt(SettingDefine.ZOMBIEFRIEND, value ? 1 : 0);
    }

    protected override void InitData(object?[] list)
    {
        m_data = [.. list.OfType<zombie_friend_boss>()];
        lastUpdateTime = World.Clock.RealTime;
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "ZOMBIETIDE_BOSS_TITLE_STR").setResType(ResourceTypeDefine.GOLD);
        m_grid.OnCreateCell += static node => node.GetOrAdd<FriendBossCell>();
        m_grid.init();
    }

    protected override void registEvent()
    {
        chooseBtn.OnClick(() =>
        {
            ShowsHelpRequestsOnly = !ShowsHelpRequestsOnly;
            ShowRows();
        });
        updateBtn.OnClick(OnUpdateList);
    }

    protected override void initWnd()
    {
        (noneNode.Active, normalNode.Active) = (m_data.Length == 0, m_data.Length > 0);
        if (m_data.Length > 0) ShowRows();
    }

    void ShowRows()
    {
        tagsp.Active = ShowsHelpRequestsOnly;
        m_grid.SetData([.. m_data.Where(static boss => !ShowsHelpRequestsOnly || boss.friend_tag == HelpRequestTag)]);
    }

    void OnUpdateList()
    {
        if (!canclick) return;
        (isRequested, lastUpdateTime) = (true, World.Clock.RealTime);
        ZombieBossManager.Instance.send_zombie_boss_refresh_friend_list_c2s();
    }
}
