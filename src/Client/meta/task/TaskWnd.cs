/*
 * Shows one of three tabs, using two lists: daily and weekly tasks share m_tasks, while heroes'
 * requests have m_herotasks with their own kind of row. m_currentTab decides everything else,
 * since ShownType and List are derived from it. setChooseTab changes it, swaps the visible content
 * and loads the list, and task events then refresh that list.
 */
using static Client.Event;

namespace Client;

/// <summary>The daily and weekly tasks and the heroes' requests.</summary>
public sealed partial class TaskWnd : BaseWnd
{
    [Argument] int m_currentTab;
    [Asset(PathManager.BASE_TASK_CELL_PATH)] Template taskCell;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("CentreNode/Content")] Node m_Taskcontent;
    [Node("CentreNode/Content/NoTaskNode")] Node m_noTaskGo;
    [Node("CentreNode/HeroContent")] Node m_herotaskContent;
    [Node("CentreNode/HeroContent/NoTaskNode")] Node m_noheroTaskGo;

    TaskList m_tasks = null!, m_herotasks = null!;
    BaseIconTab m_iconTab = null!;

    TASK_TYPE ShownType => TaskTab.RegularTabs[m_currentTab].Type;

    TaskList List => ShownType == TASK_TYPE.HEROTASK ? m_herotasks : m_tasks;

    /// <summary>
    /// Keeps the index valid for RegularTabs. With three tabs, 5 becomes 2 and -1 becomes 0.
    /// </summary>
    protected override void OnArguments() => m_currentTab = Math.Clamp(m_currentTab, 0, TaskTab.RegularTabs.Length - 1);

    protected override void init() => AddTitleBar(titlePlace, "MainUI_task_STR");

    protected override void onInitLoadCompleted()
    {
        m_herotasks = MakeList(m_herotaskContent, m_noheroTaskGo, static row => row.Add<HeroTaskCell>());
        m_tasks = MakeList(m_Taskcontent, m_noTaskGo, static row => row.Add<TaskCell>());
        m_iconTab = TaskTab.Show(TaskTab.RegularTabs, leftTabs, Node, setChooseTab);
    }

    protected override void registEvent()
    {
        // Only the visible list is refreshed, because setChooseTab loads the other one when its
        // tab is chosen. The badges are updated for all tabs, since a change may concern a hidden
        // one.
        Subscribe(() =>
        {
            List.Refresh();
            UpdateTips();
        }, TASK_ADD, TASK_UPDATE, TASK_DELETE, HEROTASK_ADD, HEROTASK_UPDATE, HEROTASK_DELETE);
    }

    protected override void initWnd()
    {
        m_baseWndTitle!.setResType(ResourceTypeDefine.GOLD);
        m_iconTab.UpdateTab(m_currentTab);
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    static TaskList MakeList(Node content, Node none, Func<Node, TaskListCell> makeRow)
    {
        var list = content.Add<TaskList>();
        list.init(makeRow);
        // Shows the "no tasks" node exactly while the list is empty, checked whenever the list
        // reports a change.
        list.OnChanged = () => none.Active = list.IsEmpty;
        return list;
    }

    public void setChooseTab(int index)
    {
        // Must come first, because List and ShownType below read m_currentTab. Arguments is set
        // too, so that it names the same tab.
        Arguments = [m_currentTab = index];
        (m_Taskcontent.Active, m_herotaskContent.Active) = (List == m_tasks, List == m_herotasks);
        List.Show(ShownType);
        UpdateTips();
    }

    void UpdateTips()
    {
        foreach (var (i, tab) in TaskTab.RegularTabs.Index()) m_iconTab.UpdateTips(i, tab.HasBadge);
    }
}
