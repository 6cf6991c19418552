using static Shared.GuideDefine;

namespace Client;

// Ends the steps of a lesson, and chooses what follows.
public sealed partial class GuideManager
{
    /// <summary>The completed lessons that the server has saved.</summary>
    readonly List<int> m_hadGuideIds = [];

    /// <summary>
    /// Ends the current step, and starts the lesson's next step if there is one. All other methods end steps by calling this method.
    /// </summary>
    public void End(GuideStepEnd how)
    {
        if (!m_isGuideIng) return;
        var step = Current;
        if (step is { isneed_record: RecordFlag } && ShouldSave(step, how)) AddRecordGuide(NumberOf(step));
        var next = how switch
        {
            GuideStepEnd.Done => step?.next_show,
            GuideStepEnd.TargetMissing when step is { isoptional: not 0 } => step.next_show,
            GuideStepEnd.TargetMissing => step?.fail_next_show,
            _ => null,
        };
        if (next is { } id and not NoStep && getGuideCondition(id)) execute(id);
        else stopGroupGuide();
    }

    /// <summary>Whether the lesson counts as completed if its last step ends in this way. If not, the player sees the lesson again.</summary>
    bool ShouldSave(guide_show_configItem step, GuideStepEnd how) => how switch
    {
        GuideStepEnd.Done => true,
        // The target does not exist, so there is nothing that the lesson could explain.
        GuideStepEnd.TargetMissing => true,
        // The player has done something else. The lesson still counts as completed if the step only pointed out the next task, or if the player has
        // seen the step's target. However, a step that asks for an action in battle only counts after this action.
        GuideStepEnd.Left => IsHintStep(step) || m_showMgr.WasTargetSeen && !NeedsBattleAction,
        _ => false,
    };

    /// <summary>The number under which the server saves the step: its lesson number or, if this is 0, the step's own ID.</summary>
    static int NumberOf(guide_show_configItem step) => step.lesson == 0 ? step.Number : step.lesson;

    /// <summary>
    /// For scripts: ends the current step. It ends as <see cref="GuideStepEnd.Done"/> if the argument is true, or else as
    /// <see cref="GuideStepEnd.TargetMissing"/>.
    /// </summary>
    public void execuitNextGuide(bool isnormal) => execuitNextGuide_Internal(null, isnormal);

    /// <summary>
    /// Handles a window that has opened. The current step ends if it leads to this window, or if it does not ask the player to do anything. All other
    /// steps stay active, since the window may have opened automatically.
    /// </summary>
    internal void OnWindowOpened(string name)
    {
        if (Current is { } step && (NeedsNoAction(step) || step.wnd_name == name || NextWindowOf(step) == name)) End(GuideStepEnd.Done);
    }

    /// <summary>
    /// Handles a window that the player has closed. If the current step's target is in this window, the step ends. It counts as done if the player
    /// has clicked the target, or if the step asked the player to close the window. Otherwise, an optional step ends as
    /// <see cref="GuideStepEnd.TargetMissing"/>, and any other step as <see cref="GuideStepEnd.Left"/>.
    /// </summary>
    internal void OnWindowClosed(string name)
    {
        if (Current is not { } step) return;
        if (NeedsNoAction(step)) End(GuideStepEnd.Done);
        else if (GuideTarget.WindowOf(step) == name)
            End(m_showMgr.ClosesWindow || m_showMgr.IsTargetClicked ? GuideStepEnd.Done : step.isoptional != 0 ? GuideStepEnd.TargetMissing : GuideStepEnd.Left);
    }

    static bool NeedsNoAction(guide_show_configItem step) => (GuideShowType)step.type switch
    {
        GuideShowType.TouchArea => step is { pos_type: (int)GuideAreaType.UNAREA, trigger_event: (int)GuideTriggerEvent.NONE or (int)GuideTriggerEvent.WITH_ACTION },
        var type => !Enum.IsDefined(type),
    };

    /// <summary>The window that the next step needs. Empty if the next step continues in the current window.</summary>
    static string NextWindowOf(guide_show_configItem step) =>
        guide_show_config.Instance.FindById(step.next_show) is { } next && GuideTarget.WindowOf(next) is var window && window != GuideTarget.WindowOf(step) ? window : "";

    /// <summary>
    /// Handles a click on the step's target. If the next step needs another window, the current step only ends once that window is open.
    /// </summary>
    internal void OnTouched()
    {
        if (Current is { } step && !NeedsBattleAction && (NextWindowOf(step) is not { Length: > 0 } window || PopWindowManager.Instance.IsFullyOpen(window)))
            End(GuideStepEnd.Done);
    }

    /// <summary>Whether only an action in the battle ends the current step.</summary>
    bool NeedsBattleAction => Current is { } step && GuideTarget.NeedsBattleAction(step);

    internal void OnEnemyChosen()
    {
        if (Current is { pos_type: (int)GuideAreaType.BATTLE_TARGET_POS }) End(GuideStepEnd.Done);
    }

    /// <summary>Handles the use of beads, which ends the current step.</summary>
    /// <param name="isAsTaught">Whether the player has used the beads in the way that the step showed. If not, the step does not count as done.</param>
    internal void OnBeadsUsed(bool isAsTaught)
    {
        // A step that started during the team's attack may not have been shown yet. Such a step stays active until the player has seen it, unless its
        // target has disappeared.
        if (NeedsBattleAction || m_showMgr.WasTargetSeen || Current is { } step && GuideTarget.IsOutOfSight(step))
            End(isAsTaught && GetIsInFixUnitGuide() ? GuideStepEnd.Done : GuideStepEnd.Left);
    }

    /// <summary>Handles a click on a building. Ends the current step if it points at a building of this type.</summary>
    internal void OnBuildingChosen(int type)
    {
        if (Current is { pos_type: (int)GuideAreaType.BUILDING_POS } step && step.widgit_path == type.ToString(CultureInfo.InvariantCulture))
            End(GuideStepEnd.Done);
    }

    /// <summary>Marks the lessons that lead to a place as completed. Called when the player has found the place without a lesson.</summary>
    internal void OnDestinationFound(GuideAreaType kind, int number)
    {
        var path = number.ToString(CultureInfo.InvariantCulture);
        var steps = guide_show_config.Instance._table.Where(step => step.pos_type == (int)kind && step.widgit_path == path);
        int[] lessons = [.. steps.Select(static step => step.Number / LessonRows.StepIdsPerLesson).Distinct()];
        foreach (var lesson in lessons.Where(lesson => lesson != CurrentStep / LessonRows.StepIdsPerLesson && !GetIsHadGuideId(lesson))) AddRecordGuide(lesson);
    }

    /// <summary>
    /// For scripts: reports events. Ends the current step if the step waits for one of these events. The last step of a lesson always ends.
    /// </summary>
    public void ExecuteNextGuideWithParams(string[] paramsArr) => execuitNextGuide_Internal(paramsArr, true);

    /// <param name="paramsArr">The names of the events that have happened. The step ends if it waits for one of them. If null, the step always ends.</param>
    void execuitNextGuide_Internal(string[]? paramsArr, bool isnormal)
    {
        if (paramsArr is null || !isnormal)
        {
            End(isnormal ? GuideStepEnd.Done : GuideStepEnd.TargetMissing);
            return;
        }
        if (Current is not { } step) return;
        var isMeant = paramsArr is [] || string.IsNullOrEmpty(step.trigger_wnd_name) || paramsArr.Contains(step.trigger_wnd_name);
        if (step.next_show == NoStep || isMeant && (WaitsForEvent(step) || getGuideCondition(step.next_show))) End(GuideStepEnd.Done);
        else if (step.isneed_record == RecordFlag) AddRecordGuide(NumberOf(step));
    }

    /// <summary>
    /// Reports an event that a step may be waiting for. For example, "BC_" followed by a building type reports the end of work on such a building.
    /// </summary>
    public void ExecuteNextWaitActionGuide(string param)
    {
        if (Current is { } step && WaitsForEvent(step)) ExecuteNextGuideWithParams([param]);
    }

    /// <summary>
    /// Whether the step waits for an event, such as the end of work on a building. The event must always end the step, since the event happens only
    /// once.
    /// </summary>
    static bool WaitsForEvent(guide_show_configItem step) => step.trigger_event == (int)GuideTriggerEvent.WITH_ACTION_DONOTHING;

    /// <summary>
    /// Handles the end of work on a building, and ends a step that was waiting for it. For a new building, also starts a lesson, since the player
    /// must click the building to complete it.
    /// </summary>
    internal void OnWorkDone(BuildingVo building)
    {
        if (building.p_level == 0) TriggerEvent(GuideTriggerType.BuingingLevelUp, building.p_type, building.p_level);
        ExecuteNextWaitActionGuide(GUIDE_WAIT_ACTION_BC + building.p_type.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Ends the current step if the step waits for work on a building, but no such work is in progress.</summary>
    internal void EndIdleWait()
    {
        if (Current is not { } step || !WaitsForEvent(step) || step.trigger_wnd_name?.StartsWith(GUIDE_WAIT_ACTION_BC, StringComparison.Ordinal) != true)
            return;
        var type = step.trigger_wnd_name[GUIDE_WAIT_ACTION_BC.Length..];
        var buildings = BuildingManager.Instance.GetAllBuildings().FindAll(building => building.p_type.ToString(CultureInfo.InvariantCulture) == type);
        if (buildings.Exists(static building => building.GetIsCountTime() && building.GetLeftTime() > 0)) return;
        if (buildings.Find(static building => building.GetIsCanSentAcceptance()) is { } finished) OnWorkDone(finished);
        else ExecuteNextWaitActionGuide(step.trigger_wnd_name);
    }

    public bool GetIsHadGuideId(int guideId) => m_hadGuideIds.Contains(guideId);

    public void recv_role_guide_init_s2c(role_guide_init_s2c msg) => m_hadGuideIds.Refill(msg.list);

    public void AddRecordGuide(int guideId)
    {
        m_hadGuideIds.Add(guideId);
        send_role_guide_add_c2s(guideId);
    }

    /// <summary>Only the current step has a state, so other IDs are ignored.</summary>
    public void SetStepComplete(int currentGuideID, GuideStepState state)
    {
        if (currentGuideID == m_currentGuideId) m_currentGuideState = state;
    }

    public void SetStepComplete(string currentGuideID, GuideStepState state) => SetStepComplete(int.Parse(currentGuideID, CultureInfo.InvariantCulture), state);

    /// <summary>Ends a step whose action has finished. Does nothing if another step is running by then.</summary>
    internal void EndStep(guide_show_configItem step, GuideStepState state)
    {
        if (Current != step) return;
        SetStepComplete(step.id, state);
        End(GuideStepEnd.Done);
    }

    /// <summary>
    /// Whether the next step can start. False while the tutorial points at a visible widget, since the player must first do what the current step
    /// asks for.
    /// </summary>
    public bool IsCanExecuteNextStep() =>
        m_currentGuideId <= 0 || m_currentGuideState != GuideStepState.Running || m_showMgr.IsFocusWidgetActive() != GuideWnd.FocusInView;

    // Hints that point out the next task. These hints appear when the player is in the city and nothing else is happening.

    /// <summary>The lesson that last led the player to something unaffordable. Null if there is none.</summary>
    int? unaffordableLesson;

    /// <summary>
    /// Stops the current lesson if it has led the player to something unaffordable. Until the scene changes, the lesson can only show the way to its
    /// quest's reward. Otherwise, the finger would point at the unaffordable thing again and again.
    /// </summary>
    internal void OnUnaffordable()
    {
        var lesson = m_currentGuideId / LessonRows.StepIdsPerLesson;
        if (!guide_show_config.Instance._table.Exists(step => step.Number / LessonRows.StepIdsPerLesson == lesson && PopWindowManager.Instance.isOpen(GuideTarget.WindowOf(step))))
            return;
        unaffordableLesson = lesson;
        stopGuide();
    }

    bool IsAffordable(int step) => step / LessonRows.StepIdsPerLesson != unaffordableLesson || step % LessonRows.StepIdsPerLesson > LessonRows.Reward;

    /// <summary>Starts a step that points out the next task. Returns false if there is none.</summary>
    internal bool StartHint()
    {
        var hintStep = Candidates(GuideTriggerType.JoinScene, [SceneDefine.SCENE_ID_MAINCITY]).FirstOrDefault(static step => IsHintStep(guide_show_config.Instance.FindById(step)));
        if (hintStep != NoStep) execuitGuide(hintStep);
        return hintStep != NoStep;
    }

    /// <summary>Skips the lesson. The next hint only comes after the player has done something else.</summary>
    internal void Skip()
    {
        End(GuideStepEnd.Skipped);
        HomeNewsManager.Instance.PauseHints();
    }
}
