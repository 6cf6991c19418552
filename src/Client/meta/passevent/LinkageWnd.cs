using static Client.Event;

namespace Client;

/// <summary>The season pass: its levels, its story as a comic, and the daily tasks. Before the season starts, only the levels are shown.</summary>
public sealed partial class LinkageWnd : BaseWnd
{
    const int RewardTrack = 0, Story = 1, Today = 2;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("LeftNode")] Node m_tabNode;
    [Node("LeftNode/{0..2}")] Node[] m_tabs;
    [Node("LeftNode/{0..2}/Label")] UILabel[] m_tabLbs;
    [Node("LeftNode/{0..2}/lock")] UISprite[] m_plates;
    [Node("LeftNode/{0..2}/iconSp")] UISprite[] m_icons;
    [Node("LeftNode/{0..2}/complete")] Node[] m_completes;
    [Node("LeftNode/chooseSp")] UITweenPosition m_chooseTween;
    [Node("RightNode")] Node m_rightCon;
    [Node("RightNode/NormalPanel")] Node m_normalPanel;

    static readonly string[] icons = ["RoadVariant", "BookOpenVariant", "WeatherSunny"];

    readonly BaseWnd?[] m_panels = new BaseWnd?[icons.Length];
    readonly HashSet<int> m_loading = [];
    WoxIconTab m_tab = null!;
    [Argument] int m_currentTab;

    static LinkageManager Pass => LinkageManager.Instance;

    protected override void init()
    {
        AddTitleBar(titlePlace, "LINKAGE_STR").setResType(ResourceTypeDefine.GOLD);
        initTab();
        m_panels[RewardTrack] = m_normalPanel.Add<LinkInfoPanel>();
    }

    void initTab()
    {
        m_tab = m_tabNode.Add<WoxIconTab>();
        m_tab.InitIconTab(null);
        for (var i = 0; i < m_tabs.Length; i++)
        {
            m_tabLbs[i].Text = Text($"LINKAGE_TITLE_{i}");
            m_tab.addBtn(new WoxIconButton(new IconButtonVo(m_tabs[i])
            {
                p_titleLb = m_tabLbs[i], p_tabsp = [m_plates[i], m_icons[i]], p_unchosestr = ["jiugongge_baidi", $"soft_{icons[i]}"], p_chosestr = ["", $"glyph_{icons[i]}_cream"],
            }));
        }
        m_tab.OnTabChange += onSelectTab;
    }

    protected override void registEvent()
    {
        Subscribe(UpdateTips, LINKAGE_UPDATEDAYTASK, LINKAGE_UPDATEALLTASK, LINKAGE_ADDADVANCE, LINKAGE_ADDNORMAL, LINKAGE_UPDATEONCESTAGE, LINKAGE_UPLEVEL);
        // Updates the window when the season pass starts, since the server sends the tasks of the pass at this moment.
        Subscribe(LINKAGE_ADDSTAGETASK, initWnd);
    }

    protected override void initWnd()
    {
        var isOpen = Pass.getActiveType() == ActivityOpenTag.OPEN;
        m_chooseTween.Node.Active = m_tabs[Story].Active = m_tabs[Today].Active = isOpen;
        setChooseTab(isOpen ? m_currentTab : RewardTrack);
        UpdateTips();
    }

    public void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    public void setChooseTab(int index)
    {
        Arguments = [m_currentTab = index];
        // Before the event starts, there is only one tab, and the marker of the selected tab is hidden. Selects no tab in this case, so that the only
        // tab keeps its normal background.
        m_tab.OnSetSelected(m_chooseTween.Node.Active ? index : -1, true);
        var marker = m_chooseTween.Node.LocalPosition;
        (m_chooseTween.From, m_chooseTween.To) = (marker, new(marker.X, m_tabs[index].LocalPosition.Y, 0));
        m_chooseTween.Restart();
        foreach (var (i, panel) in m_panels.Index()) panel?.Node.Active = i == index;
        if (index == Story) Show<LinkStagePanel>("Linkage/LinkStagePanel");
        else if (index == Today) Show<LinkDayPanel>("Linkage/LinkDayPanel");
        else m_panels[RewardTrack]!.setData([]);
    }

    /// <summary>
    /// Shows the panel of the current tab, and loads it first if necessary. If the player selects a different tab while the panel is loading, the
    /// panel stays hidden.
    /// </summary>
    void Show<T>(string path) where T : BaseWnd, new()
    {
        var index = m_currentTab;
        if (m_panels[index] is { } known) Fill(known);
        else if (m_loading.Add(index)) LoadResource([PathManager.Instance.getUITemplatePath(path)], (loaded, _) =>
        {
            var panel = m_panels[index] = ((Template)loaded[0]!).Create(m_rightCon).Add<T>();
            panel.Node.Active = m_currentTab == index;
            if (panel.Node.Active) Fill(panel);
        });
    }

    void Fill(BaseWnd panel)
    {
        panel.setDepth(Node.Get<UIPanel>()!.Depth + 1);
        panel.setData([]);
    }

    public void UpdateTips()
    {
        m_completes[RewardTrack].Active = Pass.haveReward();
        m_completes[Story].Active = Pass.haveStageTask();
        m_completes[Today].Active = Pass.haveDayTask();
        ShowClaimAllButton(static () => Pass.Claims);
    }
}
