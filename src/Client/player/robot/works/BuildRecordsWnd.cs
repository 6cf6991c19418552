using static Client.Event;
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>
/// Shows how much of each material was used to make each robot. There is a tab for the robots of all players, one for the records that the player has
/// saved, and one for the player's own robots.
/// </summary>
public sealed partial class BuildRecordsWnd : BaseWnd
{
    const int All = 0, Collected = 1, Own = 2;

    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template filterMenu;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("CentreNode/Content")] Node m_content;
    [Node("CentreNode/Content/Node")] QorGridList m_grid;
    [Node("CentreNode/NoneGo")] Node m_noneGo;
    [Node("ModalNode/SortNode")] Node m_sortNode;

    List<BuildRecord> m_list = [];
    int m_currentTab, m_sortType;
    bool m_isshow;
    WoxDropMenu m_dropmenu = null!;
    BaseIconTab m_iconTab = null!;

    /// <summary>Shows the records of all players.</summary>
    public void showlist(List<BuildRecord> records)
    {
        // Ignores the records if the player has switched to another tab in the meantime.
        if (m_currentTab == All) Show(records);
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "BUILD_RECORD_STR").setResType(GOLD, PHYSICAL);
        m_noneGo.Active = false;
        m_grid.InitWith<BuildRecordsCell>(cell => cell.registAction(() => m_currentTab == Collected));
    }

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = filterMenu.Create(m_sortNode).Add<WoxDropMenu>();
        m_dropmenu.p_chooseIndexFunc = (index, _) =>
        {
            m_sortType = index;
            if (m_isshow) Show(m_list);
        };
        m_dropmenu.InitUI([.. Enum.GetValues<RecordSlectType>().Select(static kind => Text($"BUILD_RECORDSORT_{(int)kind}"))], m_sortNode.Position);
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab,
            ("BUILD_RECORD_0", "yeqian_icon_quanbujilu"), ("BUILD_RECORD_1", "yeqian_icon_shoucang"), ("BUILD_RECORD_2", "yeqian_icon_gerenjilu"));
        m_dropmenu.SetData(DropMenuType.BUILDRECORD, DropMenuManager.Instance.getDropIndex(DropMenuType.BUILDRECORD));
    }

    protected override void registEvent()
    {
        Subscribe(ADD_RECORD, ReloadIfShowing);
        Subscribe(REMOVE_RECORD, ReloadIfShowing);
    }

    protected override void initWnd() => m_iconTab.UpdateTab(m_currentTab);

    void setChooseTab(int index)
    {
        m_currentTab = index;
        switch (index)
        {
            case All: BuildManager.Instance.send_robot_make_record_check_all_c2s(); break;
            case Collected: Show(BuildManager.Instance.getallcollectDate()); break;
            case Own: Show(BuildManager.Instance.getallMyselfDate()); break;
        }
    }

    void ReloadIfShowing(byte kind)
    {
        if (m_isshow && m_currentTab != All && kind == m_currentTab + 1) setChooseTab(m_currentTab);
    }

    void Show(List<BuildRecord> records)
    {
        (m_isshow, m_list) = (true, records);
        var sorted = BuildManager.Instance.SortRecords(records, m_sortType);
        (m_noneGo.Active, m_content.Active) = (sorted.Length == 0, sorted.Length > 0);
        if (sorted.Length > 0) m_grid.SetData(sorted);
    }
}
