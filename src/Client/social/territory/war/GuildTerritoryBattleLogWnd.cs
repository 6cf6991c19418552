namespace Client;

/// <summary>The log of the guild's territory, with tabs for all events, for wars and their raids, and for facilities.</summary>
public sealed partial class GuildTerritoryBattleLogWnd : BaseWnd
{
    public const int WarsTab = 1, BuildingsTab = 2;

    [Argument] int m_currentTab = 0;

    [Node("Tab")] WoxIconTab m_tab;
    [Node("Tab/{0..2}")] UISprite[] m_tabSps;
    [Node("Tab/{0..2}/Label")] UILabel[] m_tabLbs;
    [Node] Node NewsNode;
    [Node("NewsNode/view/Node")] QorGridList m_newsgrid;
    [Node] Node TitleNode;
    [Node("TitleNode/view/Node")] QorGridList m_titlegrid;
    [Node] Node InfoNode;
    [Node("InfoNode/PandectNode")] Node m_PandectNode;
    [Node("InfoNode/view/Node")] QorGridList m_grid;
    [Node("InfoNode/backBtn")] Node m_backBtn;
    [Node] UILabel emptyLb;

    g_log[] logEntries = [];
    /// <summary>The war whose raids the window shows. Null if it shows the list of wars.</summary>
    PlunderWar? war;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_RECORD_STR").SiblingIndex = 0;

    protected override void init()
    {
        m_tab.InitIconTab(null);
        foreach (var (i, sprite) in m_tabSps.Index())
        {
            m_tabLbs[i].Text = Text($"GUILD_TERRITORY_LOG_{i}");
            m_tab.addBtn(new(new(sprite.Node) { p_tabsp = [sprite], p_chosestr = ["fenye_anniu1"], p_unchosestr = ["fenye_anniu"] }));
        }
        m_tab.OnTabChange += OnTab;
        m_newsgrid.OnCreateCell += static node => node.GetOrAdd<GuildTerritoryNewsCell>();
        m_titlegrid.OnCreateCell += node => node.GetOrAdd<GuildResultTitleCell>().OnChoose = ShowWar;
        m_grid.OnCreateCell += static node => node.GetOrAdd<GuildTerritoryRobRecordCell>();
        foreach (var list in (QorGridList[])[m_newsgrid, m_titlegrid, m_grid]) list.init();
    }

    protected override void registEvent()
    {
        m_backBtn.OnClick(() => ShowWar(null));
        Subscribe(Event.GUILD_LOGS, journal =>
        {
            logEntries = [.. journal.Where(static each => (GuildLogType)each.type >= GuildLogType.OpenedPlot)];
            Show();
        });
    }

    protected override void initWnd()
    {
        GuildManager.Instance.send_guild_query_logs_c2s();
        m_tab.OnSetSelected(m_currentTab, false);
        Show();
    }

    void OnTab(int index)
    {
        if (index == m_currentTab && war is null) return;
        m_currentTab = index;
        m_tab.OnSetSelected(index, false);
        ShowWar(null);
    }

    /// <summary>Shows the raids of a war. If the war is null, shows the list of all wars.</summary>
    public void ShowWar(PlunderWar? chosen)
    {
        war = chosen;
        Show();
    }

    void Show()
    {
        NewsNode.Active = m_currentTab != WarsTab;
        TitleNode.Active = m_currentTab == WarsTab && war is null;
        InfoNode.Active = m_currentTab == WarsTab && war is not null;
        var (list, shown) = war is not null ? (m_grid, Raids(war)) : m_currentTab == WarsTab ? (m_titlegrid, AllWars()) : (m_newsgrid, EntriesOfTab());
        list.SetData(shown);
        emptyLb.Node.Active = shown.Length == 0 && war is null;
        emptyLb.Text = Text(m_currentTab == WarsTab ? "GUILD_TERRITORY_LOG_PEACE" : "GUILD_TERRITORY_LOG_EMPTY");
        if (war is not null) m_PandectNode.GetOrAdd<GuildTerritoryResultPanel>().setData([war]);
    }

    object[] EntriesOfTab() => [.. logEntries.Where(each => m_currentTab == BuildingsTab
        ? (GuildLogType)each.type is GuildLogType.OpenedPlot or GuildLogType.Built or GuildLogType.LostPlot or GuildLogType.Demolished
        : (GuildLogType)each.type < GuildLogType.WonRaid)];

    /// <summary>Returns only the latest log entry of each war, so that a finished war appears once and with its result.</summary>
    object[] AllWars() => [.. logEntries.Where(static each => PlunderWar.Of(each) is not null).DistinctBy(static each => PlunderWar.Of(each)!.Start)];

    object[] Raids(PlunderWar about) => [.. logEntries.Where(each => PlunderRaid.Of(each)?.War == about.Start)];
}

[Template("GuildTerritory/GuildTerritoryNewsCell")]
public sealed partial class GuildTerritoryNewsCell : NewQorBaseCell<g_log>
{
    [Node("bgsp/iconSp")] UISprite iconSp;
    [Node("bgsp/textLb")] UILabel textLb;
    [Node("bgsp/timeLb")] UILabel timeLb;

    protected override void initCell()
    {
        (iconSp.SpriteName, textLb.Text) = ($"log_{m_data.type}", Text($"GUILD_JOURNAL_{m_data.type}", [.. m_data.args]));
        timeLb.Text = ServerDataTimeManager.Instance.getDateTimeStrExcetyToday(m_data.timestamp);
    }
}
