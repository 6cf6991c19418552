using static Shared.GuideDefine;

namespace Client;

/// <summary>
/// The tutorial. Features report events, and guide_trigger_config lists the steps that each event can start. The tutorial starts the first step in
/// this list whose condition is true. A step normally ends when its task is done. Only one step runs at a time.
/// </summary>
public sealed partial class GuideManager : BaseManager<GuideManager>
{
    const int NoStep = 0, RecordFlag = 1, NoPausedStep = -1;

    readonly Guidetrigger m_trigger = new();
    readonly GuideCondition m_condition = new();
    readonly GuideShow m_showMgr;

    Action? m_finAction;
    int m_currentGuideId;
    GuideStepState m_currentGuideState;
    bool m_isGuideIng;
    /// <summary>Whether the scene is changing and the current tutorial step will continue in the new scene.</summary>
    bool m_isbeforesceneGuideIng;
    int m_pauseGuideId = NoPausedStep;
    /// <summary>
    /// The lessons about new game features and buildings that have started in the city during this session. If the player ignores such a lesson, it
    /// does not start again after every battle.
    /// </summary>
    readonly HashSet<int> lessonsShownAtHome = [];

    public GuideManager() => m_showMgr = new GuideShow();

    guide_show_configItem? Current => m_isGuideIng ? guide_show_config.Instance.FindById(m_currentGuideId) : null;

    /// <summary>
    /// Reports an event. Returns whether a lesson starts or continues. A running lesson is only replaced if it just points out the next task, or if
    /// its target has disappeared.
    /// </summary>
    public bool TriggerEvent(GuideTriggerType type, params object?[] param) => TriggerEvent(type, null, param);

    /// <param name="finAct">Called when the lesson has ended, if the event starts one.</param>
    public bool TriggerEvent(GuideTriggerType type, Action? finAct, params object?[] param)
    {
        if (m_isbeforesceneGuideIng || m_isGuideIng && !CanBeReplacedBy(type)) return type == GuideTriggerType.JoinScene && ContinueInScene();
        if (Candidate(type, param) is not (not NoStep and var step) || step == CurrentStep) return false;
        if (getIsNeedCache(type))
        {
            WorldManager.Instance.addSceneChangedFunc(_ => TriggerEvent(type, finAct, param), null, WorldManager.SceneCallPriority.GUIDE_HIGH, null, false);
            return true;
        }
        End(GuideStepEnd.Left);
        if (type == GuideTriggerType.GetNewItem) PopWindowManager.Instance.hideAllWithOutUIWnd();
        m_finAction = finAct;
        if (type == GuideTriggerType.JoinScene && guide_show_config.Instance.FindById(step) is { news: not 0 } row && !IsHintStep(row))
            lessonsShownAtHome.Add(step);
        execuitGuide(step);
        return true;
    }

    /// <summary>Reports that something has appeared, such as a window, so that a lesson about it can start.</summary>
    /// <param name="subject">The current content of the window, such as its tab.</param>
    internal void OnAppeared(string name, object? subject = null) => TriggerEvent(GuideTriggerType.OpenWnd, subject is null ? [name] : [name, subject]);

    /// <summary>
    /// Whether an event of this type may replace the running step. Steps that only point out the next task can always be replaced, since they are
    /// repeated anyway. If the step's target has disappeared, the lesson of a new window can replace the step. If the step waits for a building, the
    /// lesson about that building can replace it.
    /// </summary>
    bool CanBeReplacedBy(GuideTriggerType type) =>
        IsShowingHint || type == GuideTriggerType.OpenWnd && m_showMgr.IsTargetMissing || type == GuideTriggerType.BuingingLevelUp && Current is { } step && WaitsForEvent(step);

    public bool getIsCanTriggerEvent(GuideTriggerType type, params object?[] param) => Candidate(type, param) != NoStep;

    /// <summary>Returns the first step that can start. In the city, hints about the next task come last.</summary>
    int Candidate(GuideTriggerType type, object?[] param) =>
        Candidates(type, param).OrderBy(step => type == GuideTriggerType.JoinScene && IsHintStep(guide_show_config.Instance.FindById(step))).FirstOrDefault();

    IEnumerable<int> Candidates(GuideTriggerType type, object?[] param) =>
        (m_trigger.trigger(type, param)?.show_type ?? []).Where(step => IsAffordable(step) && !getIshadGuide(step) && getGuideCondition(step)
            && guide_show_config.Instance.FindById(step) is { } row && !GuideTarget.IsOutOfSight(row) && !GuideTarget.IsSkippedInAutoBattle(row)
            && (type != GuideTriggerType.JoinScene || IsDueAtHome(step)));

    /// <summary>
    /// Whether a lesson may start when the player arrives in the city. Most lessons always may. A lesson about a new game feature or building starts
    /// there only once per session. A lesson about a feature also has to wait until the feature has been announced.
    /// </summary>
    bool IsDueAtHome(int step) => guide_show_config.Instance.FindById(step) is not { news: not 0 and var news }
        || !lessonsShownAtHome.Contains(step) && (news == LessonRows.BuildingNews || FunctionOpenManager.Instance.getFuncIsopen(news, true));

    /// <summary>
    /// Always false. Scripts can replace this method to skip steps that the player has already seen. Without scripts, the conditions in the tables
    /// prevent such repetitions.
    /// </summary>
    public bool getIshadGuide(int guideId) => false;

    /// <summary>
    /// Whether the lesson must wait until the player is in the city. This only applies to the lesson about a new item, because it closes all windows.
    /// Outside the city, the player may need one of these windows to continue.
    /// </summary>
    public bool getIsNeedCache(GuideTriggerType type) => type == GuideTriggerType.GetNewItem && !SceneManager.Instance.P_IsInMainCity;

    public bool getGuideCondition(int guideId) => guide_show_config.Instance.FindById(guideId) is { } step && getDecide(step.condition);

    public bool getDecide(string? condition) => m_condition.Decide(condition);

    /// <summary>Starts a step, unless one is running.</summary>
    public void execuitGuide(int guideid)
    {
        if (!m_isGuideIng) execute(guideid);
    }

    /// <summary>Starts a step in place of the running one. If the new step's condition is false, only stops the running one.</summary>
    public void execute(int guideid)
    {
        if (!getGuideCondition(guideid))
        {
            stopGroupGuide();
            return;
        }
        m_isGuideIng = true;
        m_currentGuideId = guideid;
        m_currentGuideState = GuideStepState.Running;
        beforeguide(guideid);
        m_showMgr.showGuide(guideid);
    }

    /// <summary>This method is empty, so that scripts can replace it.</summary>
    public void beforeguide(int guideid) { }

    /// <summary>For scripts: starts a step for testing.</summary>
    [ForScripts] public void testExecute() => execute(6501);

    public void stopGuide()
    {
        if (!m_isGuideIng) return;
        m_isGuideIng = m_isbeforesceneGuideIng = false;
        m_currentGuideState = GuideStepState.None;
        var isTalkOurs = m_hadopentalkwnd;
        m_hadopentalkwnd = false;
        m_showMgr.stopGuide(isTalkOurs);
        CallOnce(ref m_finAction);
    }

    public void stopGroupGuide() => stopGuide();

    public void pauseGuide()
    {
        if (!m_isGuideIng) return;
        m_pauseGuideId = m_currentGuideId;
        stopGuide();
    }

    public void resumeGuide()
    {
        var step = m_pauseGuideId;
        m_pauseGuideId = NoPausedStep;
        if (step != NoPausedStep) execuitGuide(step);
    }

    /// <summary>Handles a change of scene. Most lessons end with it.</summary>
    public void onBeforeChangeScene()
    {
        unaffordableLesson = null;
        if (Current is { changescene_goon: (int)GuideChangeSceneType.GOON }) m_isbeforesceneGuideIng = true;
        else stopGuide();
    }

    bool ContinueInScene()
    {
        if (!m_isbeforesceneGuideIng) return false;
        m_isbeforesceneGuideIng = false;
        if (Current is { } step && getGuideCondition(step.next_show))
        {
            End(GuideStepEnd.Done);
            return true;
        }
        stopGuide();
        return false;
    }
}
