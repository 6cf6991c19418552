namespace Client;

/// <summary>What has happened on the guild's land lately: all of it, its wars, or what was built.</summary>
public sealed partial class GuildTerritoryBattleLogWnd : BaseWnd
{
    const int Wars = 1, Buildings = 2;

    /// <summary>From here on the guild's log tells of its land.</summary>
    const int FirstOfLand = 101, OpenedPlot = 101, Built = 102, BeganWar = 104;

    [Node("TitleNode/view/Node")] QorGridList m_titlegrid;
    [Node("Tab")] WoxIconTab m_tab;
    [Node("Tab/{0..2}")] UISprite[] m_tabSps;
    [Node("Tab/{0..2}/Label")] UILabel[] m_tabLbs;
    [Node("InfoNode/emptyLb")] UILabel m_emptyLb;

    g_log[] news = [];
    int m_currentTab;

    public void SetNormalBg(Template frame) => AddFrame(frame, "GUILD_TERRITORY_RECORD_STR").SiblingIndex = 0;

    protected override void init()
    {
        m_tab.InitIconTab(null);
        foreach (var (i, sprite) in m_tabSps.Index())
        {
            m_tabLbs[i].Text = Text($"GUILD_TERRITORY_LOG_{i}");
            m_tab.addBtn(new(new(sprite.Node) { p_tabsp = [sprite], p_chosestr = ["fenye_anniu1"], p_unchosestr = ["fenye_anniu"] }));
        }
        m_tab.OnTabChange += OnTab;
        m_titlegrid.OnCreateCell += static node => node.GetOrAdd<GuildResultTitleCell>();
        m_titlegrid.init();
        base.init();
    }

    protected override void initFixLb() => m_emptyLb.Text = Text("GUILD_TERRITORY_LOG_EMPTY");

    protected override void registEvent()
    {
        base.registEvent();
        Listen(EventCenterType.GUILD_LOGS, args =>
        {
            news = [.. args.OfType<g_log>().Where(static each => each.type >= FirstOfLand)];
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
        if (index == m_currentTab) return;
        m_currentTab = index;
        m_tab.OnSetSelected(index, false);
        Show();
    }

    void Show()
    {
        object[] shown = [.. news.Where(each => m_currentTab switch
        {
            Wars => each.type == BeganWar,
            Buildings => each.type is OpenedPlot or Built,
            _ => true,
        })];
        m_titlegrid.SetData(shown);
        m_emptyLb.Node.Active = shown.Length == 0;
    }
}

/// <summary>Something that has happened there.</summary>
public sealed partial class GuildResultTitleCell : QorBaseCell
{
    [Node("bgsp/IconNode")] UISprite iconSp;
    [Node("bgsp/CodeLb")] UILabel m_guildCodeLb;
    [Node("bgsp/timeLb")] UILabel m_guildStartTimeLb;

    g_log? data;

    public override object? GetData() => data;

    public override void SetData(object item)
    {
        data = (g_log)item;
        iconSp.SpriteName = $"log_{data.type}";
        m_guildCodeLb.Text = Text($"GUILD_JOURNAL_{data.type}", [.. data.args]);
        m_guildStartTimeLb.Text = ServerDataTimeManager.Instance.getDateTimeStrExcetyToday(data.timestamp);
    }
}
