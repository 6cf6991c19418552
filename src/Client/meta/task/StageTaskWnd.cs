using static Client.EventCenterDefine.EventCenterType;
using static Client.TASK_TYPE;

namespace Client;

/// <summary>What to do next: the stage of the story, the duties of the day and the week, and what comes along the way.</summary>
public sealed partial class StageTaskWnd : BaseWnd
{
    sealed record Tab(TASK_TYPE Type, string Title, string Icon);

    static readonly Tab stage = new(STAGE, "STAGETASK_TAB_0", "yeqian_icon_yingdijianshe");
    static readonly Tab branch = new(BRANCH, "STAGETASK_TAB_1", "yeqian_icon_zhixian");

    static readonly Tab[] duties =
    [
        new(DAY_TASK, "TASK_TAB_0", "renwutubiao_meiriweixuanzhong"),
        new(WEEK_TASK, "TASK_TAB_1", "renwutubiao_meizhouweixuanzhong"),
        new(HEROTASK, "TASK_TAB_2", "renwutubiao_xianshi"),
    ];

    const float GuideWait = 2;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node] Node NormalBg;
    [Node] Node RightNode;
    [Node] Node TaskContent;
    [Node] Node HeroContent;
    [Node] Node BranchNode;
    [Node] Node ActiveTaskNode;
    [Node] Node NoTaskNode;
    [Node("NoTaskNode/Label")] UILabel noTaskLb;
    [Node("TaskContent/Node")] QorGridList m_taskgrid;
    [Node("BranchNode/Content/Node")] QorGridList m_branchgrid;

    readonly List<Tab> m_listtab = [];
    BaseIconTab? m_iconTab;
    /// <summary>The first tab of all when the caller names none.</summary>
    TASK_TYPE firsttab;
    int m_currentTab;

    static TaskManager Tasks => TaskManager.Instance;

    static bool HasDuties => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_TASK);

    TASK_TYPE Shown => m_listtab.ElementAtOrDefault(m_currentTab)?.Type ?? 0;

    /// <summary>Steps of the stage, side tasks and tabs, for the tutorial.</summary>
    public UIWidget? GetGuideArea(int protoId) => (m_stagegrid.GetCellById(protoId) as TaskRowCell)?.GetGuideArea();

    public UIWidget? GetBranchGuideArea(int protoId) => (m_branchgrid.GetCellById(protoId) as TaskRowCell)?.GetGuideArea();

    public UIWidget? GetTagArea(int number) => m_iconTab?.GetTagArea(number - 1);

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0)
            m_nsyncnameList.AddRange(((string[])[PathManager.BASE_ITEM_CELL_PATH, PathManager.BASE_TASK_CELL_PATH, PathManager.BASE_LEFTTAB_PATH, PathManager.BASE_HERO_CELL_PATH]).Select(PathManager.Instance.getUITemplatePath));
        base.setData(list);
    }

    /// <param name="list">The kind of task to show first. It may be missing.</param>
    protected override void InitData(object?[] list)
    {
        firsttab = list is [{ } type, ..] ? (TASK_TYPE)(int)type : MAIN_TASK;
        m_stage = Tasks.getStage();
    }

    protected override void init()
    {
        AddTitleBar(titlePlace).setTitle(Text("STAGETASK_TITLE_STR"));
        base.init();
    }

    protected override void initFixLb()
    {
        noTaskLb.Text = Text("TASK_SUC_STR");
        SetStageLabels();
    }

    protected override void onInitLoadCompleted()
    {
        m_stagegrid.OnCreateCell += static cell => cell.GetOrAdd<StageTaskCell>();
        m_taskgrid.OnCreateCell += static cell => cell.GetOrAdd<TaskCell>();
        m_branchgrid.OnCreateCell += static cell => cell.GetOrAdd<TaskCell>().p_taskFunc = Tasks.send_step_quest_recv_c2s;
        foreach (var grid in (QorGridList[])[m_stagegrid, m_taskgrid, m_branchgrid]) grid.init();
        base.onInitLoadCompleted();
    }

    protected override void registEvent()
    {
        base.registEvent();
        ListenToStage();
        Hear(UpdateBranchGrid, BRANCHTASK_ADD, BRANCHTASK_DELETE);
        Hear(UpdateTips, UPDATEBRANCH);
        Hear(UpdateGrid, TASK_UPDATE, HEROTASK_UPDATE, HEROTASK_DELETE, HEROTASK_ADD);
        Listen(TASK_ADD, news => ((List<TaskVo>)news[0]!).FindAll(task => task.p_tasktype == Shown).ForEach(task => m_taskgrid.AddData(task, false)));
        Listen(TASK_DELETE, news => UpdateDel((int[])news[0]!));
        MainCharManager.Instance.registerPropertyFunc(AttrKeyDefine.ATTR_LEVEL, AddNormalTask);

        void Hear(Action act, params EventCenterType[] news) => Array.ForEach(news, each => Listen(each, _ => act()));
    }

    protected override void initWnd()
    {
        m_baseWndTitle!.setResType(ResourceTypeDefine.GOLD, 0, 0, 0);
        MakeTabs();
        ChooseTab(firsttab);
        UpdateTips();
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.OpenWnd, MyWndname);
        GuideManager.Instance.HideCurGuideShow();
        DelayCall(GuideWait, static () => GuideManager.Instance.ShowCurGuideShow(false));
    }

    protected override void realCloseWndSelfAll()
    {
        base.realCloseWndSelfAll();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);
    }

    protected override void onDestroyed()
    {
        Global.mainCharMgr?.unregisterPropertyFunc(AttrKeyDefine.ATTR_LEVEL, AddNormalTask);
        base.onDestroyed();
    }

    void MakeTabs()
    {
        m_iconTab?.Node.Destroy();
        m_listtab.Clear();
        if (Tasks.StageTaskHaveData()) m_listtab.Add(stage);
        if (HasDuties || !Tasks.StageTaskHaveData()) m_listtab.AddRange(duties);
        m_listtab.Add(branch);
        m_currentTab = -1;
        m_iconTab = BaseIconTab.Create((Template)m_nsyncObjList[2]!, Node, setChooseTab, [.. m_listtab.Select(static tab => (tab.Title, tab.Icon))]);
    }

    /// <summary>The first tab stands for one that is not there.</summary>
    void ChooseTab(TASK_TYPE type) => m_iconTab!.UpdateTab(Math.Max(0, IndexOf(type)));

    int IndexOf(TASK_TYPE type) => m_listtab.FindIndex(tab => tab.Type == type);

    void setChooseTab(int index)
    {
        if (index == m_currentTab) return;
        var isFirst = m_currentTab < 0;
        m_currentTab = index;
        UpdateGrid();
        if (!isFirst) GuideManager.Instance.execuitNextGuide(true);
        NormalBg.Active = Shown is not (STAGE or ACTIVITY);
    }

    void UpdateGrid()
    {
        foreach (var content in (Node[])[RightNode, BranchNode, NoTaskNode, HeroContent, TaskContent, ActiveTaskNode]) content.Active = false;
        switch (Shown)
        {
            case STAGE: ShowStage(); break;
            case DAY_TASK or WEEK_TASK: ShowDuties(); break;
            case HEROTASK: (HeroContent.Active, NoTaskNode.Active) = (true, true); break;
            case BRANCH: UpdateBranchGrid(); break;
        }
        UpdateTips();
    }

    void ShowDuties()
    {
        var tasks = Tasks.getDataByType(Shown);
        Tasks.SortTask(tasks);
        TaskContent.Active = true;
        m_taskgrid.SetData([.. tasks]);
        NoTaskNode.Active = tasks.Count == 0;
    }

    void UpdateBranchGrid()
    {
        UpdateTips();
        if (Shown != BRANCH) return;
        Tasks.LookBranchData();
        var tasks = Tasks.getBranchTask();
        (NoTaskNode.Active, BranchNode.Active) = (tasks.Count == 0, tasks.Count > 0);
        if (tasks.Count > 0) m_branchgrid.SetData([.. tasks]);
    }

    void UpdateDel(int[] gone)
    {
        foreach (var task in m_taskgrid.getDatas().Where(task => gone.Contains(((TaskVo)task).p_protoid)).ToArray()) m_taskgrid.RemoveCellByData(task);
        if (Shown is DAY_TASK or WEEK_TASK) NoTaskNode.Active = Tasks.getDataByType(Shown).Count == 0;
        UpdateTips();
    }

    void UpdateTips()
    {
        Mark(STAGE, Tasks.StageTaskReceive());
        Mark(DAY_TASK, Tasks.haveTaskComplete(Tasks.getDataByType(DAY_TASK)));
        Mark(WEEK_TASK, Tasks.haveTaskComplete(Tasks.getDataByType(WEEK_TASK)));
        Mark(HEROTASK, Tasks.haveHeroTaskComplete());
        Mark(BRANCH, Tasks.testBranchData());

        void Mark(TASK_TYPE type, bool state) => m_iconTab?.UpdateTips(IndexOf(type), state);
    }

    /// <summary>The duties join as soon as the player has come far enough.</summary>
    void AddNormalTask(int key, object? before, object? now, object?[] more)
    {
        if (m_iconTab is null || IndexOf(DAY_TASK) >= 0 || !HasDuties) return;
        MakeTabs();
        ChooseTab(MAIN_TASK);
        UpdateTips();
    }

    static string Text(string key) => LanguageManager.Instance.getLanStr(key);
}
