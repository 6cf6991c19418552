using System.Globalization;
using static Client.GuideDefine;

namespace Client;

// How a step ends, and what comes after it.
public sealed partial class GuideManager
{
    /// <summary>The steps that the servers know of, as they came.</summary>
    readonly List<int> m_hadGuideIds = [];

    /// <summary>The player has done what the current step asked for, or has failed.</summary>
    public void execuitNextGuide(bool isnormal)
    {
        // What else the player does meanwhile teaches nothing.
        if (isnormal && IsLearntByDoing) return;
        // He has gone another way before the lesson came to its end. It is not learnt, and comes again.
        if (isnormal && Current is { isneed_record: Recorded } && !IsLeadingOn && m_showMgr.IsUnread)
        {
            stopGuide();
            return;
        }
        // The player may look into some window while he waits.
        if (Current is not { } step || !IsWait(step) || string.IsNullOrEmpty(step.trigger_wnd_name)) execuitNextGuide_Internal(null, isnormal);
    }

    /// <summary>The step asks for beads or for a foe, and ends with nothing else.</summary>
    bool IsLearntByDoing => Current is { trigger_event: (int)GuideTriggerEvent.WITH_ACTION, pos_type: (int)GuideAreaType.BATTLE_UI or (int)GuideAreaType.BATTLE_TARGET_POS };

    /// <summary>The player has chosen a foe.</summary>
    internal void OnFoeChosen()
    {
        if (Current is { pos_type: (int)GuideAreaType.BATTLE_TARGET_POS }) execuitNextGuide_Internal(null, true);
        else execuitNextGuide(true);
    }

    /// <summary>The team has done what its beads said. A step that wanted another thing comes again with its next key.</summary>
    /// <param name="isAsTaught">They were the beads that the step wanted, used as it showed.</param>
    internal void OnBeadsUsed(bool isAsTaught)
    {
        if (!IsLearntByDoing) execuitNextGuide(true);
        else if (isAsTaught && GetIsInFixUnitGuide()) execuitNextGuide_Internal(null, true);
        else stopGuide();
    }

    /// <summary>Something has been done that a step may have asked for. It is not the way to where another one leads.</summary>
    internal void OnDeed()
    {
        if (!IsLeadingOn) execuitNextGuide(true);
    }

    [ForScripts] public void ExecuteNextGuideWithParams(string[] paramsArr) => execuitNextGuide_Internal(paramsArr, true);

    /// <summary>Something has ended that a step may wait for, such as "BC_" with the type of a building.</summary>
    public void ExecuteNextWaitActionGuide(string param)
    {
        if (Current is { trigger_event: (int)GuideTriggerEvent.WITH_ACTION_DONOTHING }) execuitNextGuide_Internal([param], true);
    }

    void execuitNextGuide_Internal(string[]? paramsArr, bool isnormal)
    {
        if (!m_isGuideIng) return;
        var (id, step) = (m_currentGuideId, Current);
        if (step?.isneed_record == Recorded) AddRecordGuide(id);
        var isMeant = paramsArr is null or [] || string.IsNullOrEmpty(step?.trigger_wnd_name) || paramsArr.Contains(step.trigger_wnd_name);
        if (isnormal && step is { next_show: not NoStep } && getGuideCondition(step.next_show))
        {
            if (isMeant) execute(step.next_show);
        }
        else if (!isnormal && step is { fail_next_show: not NoStep } && getGuideCondition(step.fail_next_show)) execute(step.fail_next_show);
        else if (paramsArr is null || step is null or { next_show: NoStep } || (isMeant && IsWait(step))) stopGroupGuide();
    }

    /// <summary>What it waits for comes once, so that it must not stay.</summary>
    static bool IsWait(guide_show_configItem step) => step.trigger_event == (int)GuideTriggerEvent.WITH_ACTION_DONOTHING;

    /// <summary>The work on a building is over. The first level comes with a tap, which also whoever has not waited for it must learn.</summary>
    internal void OnWorkDone(BuildingVo building)
    {
        if (building.p_level == 0) TriggerEvent(GuideTriggerType.BuingingLevelUp, building.p_type, building.p_level);
        ExecuteNextWaitActionGuide(GUIDE_WAIT_ACTION_BC + building.p_type.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Ends the wait for a building that does not work any more, or never did. The one whose time is up may not have told it yet.</summary>
    internal void EndIdleWait()
    {
        if (Current is not { } step || !IsWait(step) || step.trigger_wnd_name?.StartsWith(GUIDE_WAIT_ACTION_BC, StringComparison.Ordinal) != true) return;
        var type = step.trigger_wnd_name[GUIDE_WAIT_ACTION_BC.Length..];
        var buildings = BuildingManager.Instance.GetAllBuildings().FindAll(building => building.p_type.ToString(CultureInfo.InvariantCulture) == type);
        if (buildings.Exists(static building => building.GetIsCountTime() && building.GetLeftTime() > 0)) return;
        if (buildings.Find(static building => building.GetIsCanSentAcceptance()) is { } finished) OnWorkDone(finished);
        else ExecuteNextWaitActionGuide(step.trigger_wnd_name);
    }

    public bool GetIsHadGuideId(int guideId) => m_hadGuideIds.Contains(guideId);

    public void recv_role_guide_init_s2c(role_guide_init_s2c msg)
    {
        m_hadGuideIds.Clear();
        m_hadGuideIds.AddRange(msg.list);
    }

    public void AddRecordGuide(int guideId)
    {
        m_hadGuideIds.Add(guideId);
        send_role_guide_add_c2s(guideId);
    }

    /// <summary>Only the step that runs has a state.</summary>
    public void SetStepComplete(int currentGuideID, GuideStepState state)
    {
        if (currentGuideID == m_currentGuideId) m_currentGuideState = state;
    }

    public void SetStepComplete(string currentGuideID, GuideStepState state) => SetStepComplete(int.Parse(currentGuideID, CultureInfo.InvariantCulture), state);

    /// <summary>The end of something that a step had begun. By then another one may run.</summary>
    internal void EndStep(guide_show_configItem step, GuideStepState state)
    {
        if (Current != step) return;
        SetStepComplete(step.id, state);
        execuitNextGuide(true);
    }

    /// <summary>False while the player can still do what the step asks.</summary>
    public bool IsCanExecuteNextStep() => m_currentGuideId <= 0 || m_currentGuideState != GuideStepState.Running || m_showMgr.IsFocusWidgetActive() != GuideWnd.FocusInView;
}
