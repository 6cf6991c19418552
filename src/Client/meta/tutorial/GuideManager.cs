using static Client.GuideDefine;

namespace Client;

/// <summary>
/// The tutorial. Features tell what happens; a row of guide_trigger_config names the steps that may begin with it, and the first whose
/// condition holds is shown until the player, or the game, has done what it asks. One step runs at a time.
/// </summary>
public sealed partial class GuideManager : BaseManager<GuideManager>
{
    const int NoStep = 0, Recorded = 1, NothingPaused = -1;
    /// <summary>The lesson tells of a new building, not of a function.</summary>
    internal const int OfBuilding = -1;

    readonly GuidePacket m_packet;
    readonly Guidetrigger m_trigger = new();
    readonly GuideCondition m_condition = new();
    readonly GuideShow m_showMgr;

    Action? m_finAction;
    int m_currentGuideId;
    GuideStepState m_currentGuideState;
    bool m_isGuideIng;
    /// <summary>The step waits for the next place.</summary>
    bool m_isbeforesceneGuideIng;
    int m_pauseGuideId = NothingPaused;
    /// <summary>What the city has told of something new in this session. Who does not want to hear of it now is not asked after each fight.</summary>
    readonly HashSet<int> toldAtHome = [];

    public GuideManager()
    {
        m_packet = new GuidePacket(this);
        m_showMgr = new GuideShow();
    }

    guide_show_configItem? Current => m_isGuideIng ? guide_show_config.Instance.FindById(m_currentGuideId) : null;

    /// <summary>Tells what has happened. True when a lesson begins or goes on with it. One that runs stays, unless it only leads on or nobody can see it.</summary>
    public bool TriggerEvent(GuideTriggerType type, params object?[] param) => TriggerEvent(type, null, param);

    /// <param name="finAct">Called once the lesson has ended, if one begins.</param>
    public bool TriggerEvent(GuideTriggerType type, Action? finAct, params object?[] param)
    {
        if (m_isbeforesceneGuideIng || m_isGuideIng && !GivesWayTo(type)) return type == GuideTriggerType.JoinScene && GoOnInScene();
        if (Candidate(type, param) is not (not NoStep and var step) || step == CurrentStep) return false;
        if (getIsNeedCache(type))
        {
            WorldManager.Instance.addSceneChangedFunc(_ => TriggerEvent(type, finAct, param), null, WorldManager.SceneCallPriority.GUIDE_HIGH, null, false);
            return true;
        }
        End(GuideStepEnd.Left);
        if (type == GuideTriggerType.GetNewItem) PopWindowManager.Instance.hideAllWithOutUIWnd();
        m_finAction = finAct;
        if (type == GuideTriggerType.JoinScene && guide_show_config.Instance.FindById(step) is { news: not 0 } row && !LeadsOn(row)) toldAtHome.Add(step);
        execuitGuide(step);
        return true;
    }

    /// <summary>Something has come into view, such as a window.</summary>
    /// <param name="subject">What it is about just now.</param>
    internal void BeginWith(string name, object? subject = null) => TriggerEvent(GuideTriggerType.OpenWnd, subject is null ? [name] : [name, subject]);

    /// <summary>What begins only once must not be lost to a hand that comes back anyway, nor what a window teaches to one that points elsewhere, nor what a building
    /// teaches to the wait for it.</summary>
    bool GivesWayTo(GuideTriggerType type) =>
        IsLeadingOn || type == GuideTriggerType.OpenWnd && m_showMgr.IsLost || type == GuideTriggerType.BuingingLevelUp && Current is { } step && IsWait(step);

    /// <summary>A lesson would begin with it.</summary>
    public bool getIsCanTriggerEvent(GuideTriggerType type, params object?[] param) => Candidate(type, param) != NoStep;

    /// <summary>The first that can begin. To whoever comes home the way to the next task is shown last.</summary>
    int Candidate(GuideTriggerType type, object?[] param) =>
        Candidates(type, param).OrderBy(step => type == GuideTriggerType.JoinScene && LeadsOn(guide_show_config.Instance.FindById(step))).FirstOrDefault();

    IEnumerable<int> Candidates(GuideTriggerType type, object?[] param) =>
        (m_trigger.trigger(type, param)?.show_type ?? []).Where(step => IsAffordable(step) && !getIshadGuide(step) && getGuideCondition(step)
            && guide_show_config.Instance.FindById(step) is { } row && !GuideTarget.IsOutOfSight(row) && !GuideTarget.IsOnlyForPlayersWhoLead(row) && (type != GuideTriggerType.JoinScene || IsDueAtHome(step)));

    /// <summary>What is new comes back to whoever has walked away from it, but not before it has been announced.</summary>
    bool IsDueAtHome(int step) => guide_show_config.Instance.FindById(step) is not { news: not 0 and var news }
        || !toldAtHome.Contains(step) && (news == OfBuilding || FunctionOpenManager.Instance.getFuncIsopen(news, true));

    /// <summary>For scripts, which may leave out steps that the player has seen. Rows ask for that in their conditions.</summary>
    public bool getIshadGuide(int guideId) => false;

    /// <summary>The lesson of a new item clears the screen. Outside the city something may stand there without which the player cannot go on.</summary>
    public bool getIsNeedCache(GuideTriggerType type) => type == GuideTriggerType.GetNewItem && !SceneManager.Instance.P_IsInMainCity;

    public bool getGuideCondition(int guideId) => guide_show_config.Instance.FindById(guideId) is { } step && getDecide(step.condition);

    public bool getDecide(string? condition) => m_condition.Decide(condition);

    /// <summary>Begins a step unless one runs.</summary>
    public void execuitGuide(int guideid)
    {
        if (!m_isGuideIng) execute(guideid);
    }

    /// <summary>Begins a step in place of the one that runs.</summary>
    public void execute(int guideid)
    {
        if (!getGuideCondition(guideid))
        {
            stopGroupGuide();
            return;
        }
        (m_isGuideIng, m_currentGuideId, m_currentGuideState) = (true, guideid, GuideStepState.Running);
        beforeguide(guideid);
        m_showMgr.showGuide(guideid);
    }

    /// <summary>For scripts.</summary>
    public void beforeguide(int guideid) { }

    /// <summary>For scripts: a step to try things out with.</summary>
    [ForScripts] public void testExecute() => execute(6501);

    /// <summary>Ends the lesson, wherever it is.</summary>
    public void stopGuide()
    {
        if (!m_isGuideIng) return;
        (m_isGuideIng, m_isbeforesceneGuideIng, m_currentGuideState) = (false, false, GuideStepState.None);
        var isTalkOurs = m_hadopentalkwnd;
        m_hadopentalkwnd = false;
        m_showMgr.stopGuide(isTalkOurs);
        var finished = m_finAction;
        m_finAction = null;
        finished?.Invoke();
    }

    public void stopGroupGuide() => stopGuide();

    /// <summary>Something else has the word for a while.</summary>
    public void pauseGuide()
    {
        if (!m_isGuideIng) return;
        m_pauseGuideId = m_currentGuideId;
        stopGuide();
    }

    /// <summary>Goes on with the step that was interrupted.</summary>
    public void resumeGuide()
    {
        var step = m_pauseGuideId;
        m_pauseGuideId = NothingPaused;
        if (step != NothingPaused) execuitGuide(step);
    }

    /// <summary>The place changes. Most lessons end with theirs.</summary>
    public void onBeforeChangeScene()
    {
        tooDear = null;
        if (Current is { changescene_goon: (int)GuideChangeSceneType.GOON }) m_isbeforesceneGuideIng = true;
        else stopGuide();
    }

    bool GoOnInScene()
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
