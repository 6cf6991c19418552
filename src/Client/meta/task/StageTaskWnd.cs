using static Client.Event;
using static Shared.TASK_TYPE;

namespace Client;

/// <summary>The task window: the current stage of the story, side tasks, daily and weekly tasks, heroes' requests and event tasks.</summary>
public sealed partial class StageTaskWnd : BaseWnd
{
    const float GuideWait = 2;

    /// <summary>The type of tasks to show first. The default type has no tab, so the window opens its first tab.</summary>
    [Argument] TASK_TYPE firsttab = MAIN_TASK;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_TASK_CELL_PATH)] Template taskCell;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node] Node NormalBg;
    [Node] Node RightNode;
    [Node] Node TaskContent;
    [Node] Node HeroContent;
    [Node] Node BranchNode;
    [Node("BranchNode/Content")] Node branchContent;
    [Node] Node ActiveTaskNode;
    [Node] Node NoTaskNode;

    readonly Dictionary<TASK_TYPE, TaskList> lists = [];
    TaskTab[] m_listtab = [];
    BaseIconTab? m_iconTab;
    int m_currentTab = -1;

    static TaskManager Tasks => TaskManager.Instance;

    TASK_TYPE ShownType => m_listtab.ElementAtOrDefault(m_currentTab)?.Type ?? 0;

    /// <summary>Scrolls to a stage task and returns the area of its button, at which the tutorial points.</summary>
    public UIWidget? GetGuideArea(int protoId)
    {
        m_stagegrid.Reveal(Tasks.getAllStageTask().FindIndex(task => task.p_protoid == protoId));
        return (m_stagegrid.GetCellById(protoId) as TaskRowCell)?.GetGuideArea();
    }

    public UIWidget? GetBranchGuideArea(int protoId) => lists.GetValueOrDefault(BRANCH)?.GetGuideArea(protoId);

    public UIWidget? GetTagArea(int number) => number > 0 && number <= m_listtab.Length ? m_iconTab?.GetTagArea(number - 1) : null;

    protected override void OnArguments() => m_stage = Tasks.getStage();

    protected override void init() => AddTitleBar(titlePlace, "STAGETASK_TITLE_STR");

    protected override void onInitLoadCompleted()
    {
        m_stagegrid.InitWith<StageTaskCell>();
        lists[DAY_TASK] = lists[WEEK_TASK] = MakeList(TaskContent, static row => row.Add<TaskCell>());
        lists[HEROTASK] = MakeList(HeroContent, static row => row.Add<HeroTaskCell>());
        lists[BRANCH] = MakeList(branchContent, static row =>
        {
            var cell = row.Add<TaskCell>();
            cell.p_taskFunc = Tasks.send_step_quest_recv_c2s;
            return cell;
        });
        lists[ACTIVITY] = HandleEmptyList(ActiveTaskNode.Add<ActiveTaskPanel>().MakeList(itemCell));
    }

    TaskList MakeList(Node content, Func<Node, TaskListCell> makeRow)
    {
        var list = content.Add<TaskList>();
        list.init(makeRow);
        return HandleEmptyList(list);
    }

    TaskList HandleEmptyList(TaskList list)
    {
        list.OnChanged = () => NoTaskNode.Active = lists.GetValueOrDefault(ShownType)?.IsEmpty == true;
        return list;
    }

    protected override void registEvent()
    {
        SubscribeToStage();
        Subscribe(UpdateList, TASK_UPDATE, TASK_ADD, TASK_DELETE, HEROTASK_UPDATE, HEROTASK_ADD, HEROTASK_DELETE, STAGE_TASK_UPDATE, BRANCHTASK_ADD, BRANCHTASK_DELETE, UPDATEBRANCH);
        Subscribe(UpdateTabs, STATETASK_SUCCESS, ACTIVETASK_UPDATE, ACTIVETASK_END);
        AtEnd(MainCharManager.Instance.Follow(AttrKeyDefine.ATTR_LEVEL, AddNormalTask));
    }

    protected override void initWnd()
    {
        m_baseWndTitle!.setResType(ResourceTypeDefine.GOLD);
        UpdateTabs();
        m_currentTab = -1;
        m_iconTab!.UpdateTab(Math.Max(0, IndexOf(firsttab)));
    }

    /// <summary>
    /// The current tab, or null for the story's tab. The tutorial receives this value together with the window's name. This window's lessons only
    /// start if the value is null, so they only start on the story's tab.
    /// </summary>
    protected override object? Subject => ShownType == STAGE ? null : ShownType;

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        GuideManager.Instance.HideCurGuideShow();
        // Uses the game's DelayCall. The window's own DelayCall would be cancelled if the player closed the window before the delay is over.
        GameStart.Instance.DelayCall(GuideWait, GuideManager.ShowIfPlaying);
    }

    public override void Refresh()
    {
        if (m_iconTab is null) return;
        UpdateTabs();
        UpdateStageTask();
        UpdateList();
    }

    protected override void realCloseWndSelfAll() => GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);

    /// <summary>Updates the tabs, which depend on the available tasks. The current tab stays selected if it still exists.</summary>
    void UpdateTabs()
    {
        var tabs = VisibleTabs();
        if (!tabs.SequenceEqual(m_listtab))
        {
            var shown = ShownType;
            m_listtab = tabs;
            m_iconTab?.Node.Destroy();
            m_iconTab = TaskTab.Show(tabs, leftTabs, Node, setChooseTab);
            m_currentTab = IndexOf(shown);
            m_iconTab.UpdateTab(Math.Max(0, m_currentTab));
        }
        UpdateTips();
    }

    static TaskTab[] VisibleTabs()
    {
        var hasStage = Tasks.StageTaskHaveData();
        var hasDuties = !hasStage || FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK);
        return [.. hasStage ? [TaskTab.Stage] : (TaskTab[])[], .. hasDuties ? TaskTab.RegularTabs : [], TaskTab.Branch, .. Tasks.haveActivityTask() ? [TaskTab.Activity] : (TaskTab[])[]];
    }

    int IndexOf(TASK_TYPE type) => Array.FindIndex(m_listtab, tab => tab.Type == type);

    void setChooseTab(int index)
    {
        if (index == m_currentTab) return;
        var isFirst = m_currentTab < 0;
        m_currentTab = index;
        Arguments = [ShownType];
        ShowTab();
        if (!isFirst && ShownType == STAGE) NotifyTutorial();
        GuideManager.Instance.OnDestinationFound(GuideDefine.GuideAreaType.STAGE_TASK_TAG, index + 1);
        NormalBg.Active = ShownType is not (STAGE or ACTIVITY);
    }

    void ShowTab()
    {
        NoTaskNode.Active = false;
        RightNode.Active = ShownType == STAGE;
        TaskContent.Active = ShownType is DAY_TASK or WEEK_TASK;
        HeroContent.Active = ShownType == HEROTASK;
        BranchNode.Active = ShownType == BRANCH;
        ActiveTaskNode.Active = ShownType == ACTIVITY;
        if (ShownType == STAGE) ShowStage();
        else lists[ShownType].Show(ShownType);
        MarkBranchesSeen();
        UpdateTips();
    }

    void UpdateList()
    {
        if (lists.TryGetValue(ShownType, out var list)) list.Refresh();
        MarkBranchesSeen();
        UpdateTips();
    }

    void MarkBranchesSeen()
    {
        if (ShownType == BRANCH) Tasks.LookBranchData();
    }

    void UpdateTips()
    {
        foreach (var (i, tab) in m_listtab.Index()) m_iconTab!.UpdateTips(i, tab.HasBadge, tab.IsNew);
        ShowClaimAllButton(() =>
        [
            .. TaskManager.ClaimsOf([.. Tasks.getAllStageTask(), .. Tasks.getBranchTask()], Tasks.send_step_quest_recv_c2s),
            .. TaskManager.ClaimsOf([.. RegularTasks(DAY_TASK), .. RegularTasks(WEEK_TASK)], Tasks.send_quest_recv_rewards_c2s),
            .. TaskManager.ClaimsOf(Tasks.getActivityTask(), Tasks.send_special_action_recv_c2s),
            .. CanClaimStage ? [ClaimStage] : (Action[])[],
        ]);
    }

    /// <summary>
    /// Returns the daily or weekly tasks. Returns none while their tab is locked, so that the player cannot claim rewards without seeing them.
    /// </summary>
    IEnumerable<TaskVo> RegularTasks(TASK_TYPE type) => IndexOf(type) < 0 ? [] : Tasks.getDataByType(type);

    /// <summary>Adds the daily and weekly tasks once the player's level unlocks them.</summary>
    void AddNormalTask()
    {
        if (m_iconTab is not null) UpdateTabs();
    }
}
