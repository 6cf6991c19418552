/*
 * Shows one leaderboard at a time, with tabs to switch between those of the same group.
 * OnArguments files each received leaderboard in m_list under its type, and the type also decides
 * in registEvent which group of tabs is built. initWnd then selects the matching tab, which leads
 * through onSelectTab to Show. Leaderboards already in m_list are shown from there.
 */
using static Shared.RankDefine;

namespace Client;

/// <summary>Shows leaderboards: either those for achievements and likes, or those for the difficulties of the expedition.</summary>
public sealed partial class PlaceWnd : BaseWnd
{
    static readonly (RankType Type, string Title, string Icon)[] social =
    [
        (RankType.ACHIEVE_POINT, "RANK_TAB_1", "yeqian_icon_phbchengjiu"), (RankType.BE_LIKED_TIMES, "RANK_TAB_2", "yeqian_icon_phbrenqi"),
    ];

    /// <summary>
    /// Runs from the hardest difficulty to the easiest, so tab 0 is type 9 and tab 4 is type 5.
    /// </summary>
    static readonly (RankType Type, string Title, string Icon)[] expedition =
    [
        (RankType.RANK_TYPE_EXPEDITION_DOOMSDAY, "EXPEDDITION_DIFFICULTY_5", "yeqian_icon_mori"), (RankType.RANK_TYPE_EXPEDITION_PURGATORY, "EXPEDDITION_DIFFICULTY_4", "yeqian_icon_lianyu"),
        (RankType.RANK_TYPE_EXPEDITION_HELL, "EXPEDDITION_DIFFICULTY_3", "yeqian_icon_diyu"), (RankType.RANK_TYPE_EXPEDITION_HARD, "EXPEDDITION_DIFFICULTY_2", "yeqian_icon_kunnai"),
        (RankType.RANK_TYPE_EXPEDITION_EASY, "EXPEDDITION_DIFFICULTY_1", "yeqian_icon_putong"),
    ];

    [Argument] RankInfoData m_latest;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template tabTemplate;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("CentreNode")] Node m_centre;
    [Node("CentreNode/Bottom")] Node m_bottom;
    [Node("CentreNode/Content/Node")] QorGridList m_grid;
    [Node("CentreNode/MySelfGo")] Node m_selfGo;
    [Node("CentreNode/TopTitle/{0..3}")] UILabel[] m_titles;
    [Node("NoneGo")] Node m_none;

    readonly Dictionary<int, RankInfoData> m_list = [];
    int m_opentype;
    BaseIconTab m_iconTab = null!;
    PlaceCell m_selfCell = null!;
    (RankType Type, string Title, string Icon)[] tabs = social;

    protected override void OnArguments()
    {
        m_opentype = m_latest.p_type;
        // A newer leaderboard of the same type replaces the older one.
        m_list[m_opentype] = m_latest;
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "RANK_TITLE_STR").setResType();
        m_centre.Active = false;
        m_selfCell = m_selfGo.Add<PlaceCell>();
        m_selfCell.setMySelf(true);
    }

    protected override void registEvent()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<PlaceCell>();
        m_grid.init();
        // Types below 5 get the social tabs, the others the expedition tabs. This has to precede
        // the creation of the tab bar, which takes its titles and icons from the chosen array.
        tabs = m_opentype < (int)RankType.RANK_TYPE_EXPEDITION_EASY ? social : expedition;
        // Compares references, which works because tabs always points to one of the two static
        // arrays.
        m_bottom.Active = tabs == social;
        m_iconTab = BaseIconTab.Create(tabTemplate, Node, onSelectTab, [.. tabs.Select(static tab => (tab.Title, tab.Icon))]);
    }

    protected override void initWnd() => m_iconTab.UpdateTab(getindexWithType(m_opentype));

    /// <summary>
    /// A type without a tab selects the first one. COLLECT_RATE, for example, falls in the social
    /// group but has no tab there, so FindIndex gives -1 and the result is 0.
    /// </summary>
    public int getindexWithType(int type) => Math.Max(0, Array.FindIndex(tabs, tab => (int)tab.Type == type));

    void onSelectTab(int index)
    {
        m_titles[3].Text = Text(tabs == expedition ? "RANK_EXPENDITION_STR" : index == 0 ? "RANK_ACHIEVE_STR" : "RANK_PEOPLE_STR");
        Show((int)tabs[index].Type);
    }

    /// <summary>Shows a leaderboard. If the server has not sent it yet, requests it, and the response opens the window again.</summary>
    void Show(int type)
    {
        if (!m_list.TryGetValue(type, out var ranks))
        {
            RankManager.Instance.send_rank_infos_c2s((byte)type);
            return;
        }
        (m_none.Active, m_centre.Active) = (ranks.p_infos.Count == 0, ranks.p_infos.Count > 0);
        // The grid and the own row keep their old content here, but it is out of sight because
        // m_centre is hidden.
        if (ranks.p_infos.Count == 0) return;
        m_grid.SetData([.. ranks.p_infos]);
        m_selfCell.SetData(new RankVo(ranks.p_self_index, ranks.p_type, ranks.p_self_value));
    }
}
