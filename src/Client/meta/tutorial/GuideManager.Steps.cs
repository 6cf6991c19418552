using System.Globalization;
using static Client.GuideDefine;

namespace Client;

// How a step ends, and what comes after it.
public sealed partial class GuideManager
{
    /// <summary>The lessons that the servers know of, as they came.</summary>
    readonly List<int> m_hadGuideIds = [];

    /// <summary>The one way in which steps end.</summary>
    public void End(GuideStepEnd how)
    {
        if (!m_isGuideIng) return;
        var step = Current;
        if (step is { isneed_record: Recorded } && Saves(step, how)) AddRecordGuide(NumberOf(step));
        var next = how switch
        {
            GuideStepEnd.Done => step?.next_show,
            GuideStepEnd.Lost when step is { isoptional: not 0 } => step.next_show,
            GuideStepEnd.Lost => step?.fail_next_show,
            _ => null,
        };
        if (next is { } id and not NoStep && getGuideCondition(id)) execute(id);
        else stopGroupGuide();
    }

    /// <summary>Whether a lesson is learnt when its last step ends like this. What is not learnt comes again.</summary>
    bool Saves(guide_show_configItem step, GuideStepEnd how) => how switch
    {
        GuideStepEnd.Done => true,
        // The player has found it by himself.
        GuideStepEnd.Lost => true,
        // Whoever has only to be led out knows all there was to know, and so does who has seen the last thing, unless he was to do it.
        GuideStepEnd.Left => LeadsOn(step) || m_showMgr.HasPointed && !IsLearntByDoing,
        _ => false,
    };

    /// <summary>Under which number the servers know it.</summary>
    static int NumberOf(guide_show_configItem step) => step.lesson == 0 ? step.Number : step.lesson;

    /// <summary>For scripts: the player has done what the current step asked for, or has failed.</summary>
    public void execuitNextGuide(bool isnormal) => execuitNextGuide_Internal(null, isnormal);

    /// <summary>A window has opened. It ends a step that leads into it, and one that asks for nothing else: windows that come by themselves end no other.</summary>
    internal void OnWindow(string name)
    {
        if (Current is { } step && (AsksForNothing(step) || step.wnd_name == name || LeadsInto(step) == name)) End(GuideStepEnd.Done);
    }

    /// <summary>The player has closed a window: as the step wanted, or in the midst of a lesson.</summary>
    internal void OnClosed(string name)
    {
        if (Current is not { } step) return;
        if (AsksForNothing(step)) End(GuideStepEnd.Done);
        else if (GuideTarget.WindowOf(step) == name) End(m_showMgr.LeadsOut || m_showMgr.IsTouched ? GuideStepEnd.Done : step.isoptional != 0 ? GuideStepEnd.Lost : GuideStepEnd.Left);
    }

    static bool AsksForNothing(guide_show_configItem step) => (GuideShowType)step.type switch
    {
        GuideShowType.TouchArea => step is { pos_type: (int)GuideAreaType.UNAREA, trigger_event: (int)GuideTriggerEvent.NONE or (int)GuideTriggerEvent.WITH_ACTION },
        var type => !Enum.IsDefined(type),
    };

    /// <summary>The window in which the lesson goes on; empty when it stays where it is.</summary>
    static string LeadsInto(guide_show_configItem step) =>
        guide_show_config.Instance.FindById(step.next_show) is { } next && GuideTarget.WindowOf(next) is var window && window != GuideTarget.WindowOf(step) ? window : "";

    /// <summary>The player has touched what the step points at, and can go on where that leads.</summary>
    internal void OnTouched()
    {
        if (Current is { } step && !IsLearntByDoing && (LeadsInto(step) is not { Length: > 0 } window || PopWindowManager.Instance.IsFullyOpen(window))) End(GuideStepEnd.Done);
    }

    /// <summary>The step asks for beads or for a foe, and ends with nothing else.</summary>
    bool IsLearntByDoing => Current is { pos_type: (int)GuideAreaType.BATTLE_UI or (int)GuideAreaType.BATTLE_TARGET_POS };

    /// <summary>The player has chosen a foe.</summary>
    internal void OnFoeChosen()
    {
        if (Current is { pos_type: (int)GuideAreaType.BATTLE_TARGET_POS }) End(GuideStepEnd.Done);
    }

    /// <summary>The team has done what its beads said. A step that wanted another thing comes again with its next key.</summary>
    /// <param name="isAsTaught">They were the beads that the step wanted, used as it showed.</param>
    internal void OnBeadsUsed(bool isAsTaught)
    {
        // What has begun with these beads is explained once the team can go on, if it is still there.
        if (IsLearntByDoing || m_showMgr.HasPointed || Current is { } step && GuideTarget.IsOutOfSight(step)) End(isAsTaught && GetIsInFixUnitGuide() ? GuideStepEnd.Done : GuideStepEnd.Left);
    }

    /// <summary>The player has chosen a building, whichever part of it he has touched.</summary>
    internal void OnBuildingChosen(int type)
    {
        if (Current is { pos_type: (int)GuideAreaType.BUILDING_POS } step && step.widgit_path == type.ToString(CultureInfo.InvariantCulture)) End(GuideStepEnd.Done);
    }

    /// <summary>The player has gone by himself where a lesson would have led him: he need not be told any more.</summary>
    internal void OnFound(GuideAreaType kind, int number)
    {
        var path = number.ToString(CultureInfo.InvariantCulture);
        var steps = guide_show_config.Instance._table.Where(step => step.pos_type == (int)kind && step.widgit_path == path);
        int[] lessons = [.. steps.Select(static step => step.Number / LessonRows.StepsOfLesson).Distinct()];
        foreach (var lesson in lessons.Where(lesson => lesson != CurrentStep / LessonRows.StepsOfLesson && !GetIsHadGuideId(lesson))) AddRecordGuide(lesson);
    }

    /// <summary>For scripts: something has happened that has these names. A step that waits for another name stays.</summary>
    public void ExecuteNextGuideWithParams(string[] paramsArr) => execuitNextGuide_Internal(paramsArr, true);

    /// <param name="paramsArr">The names; none where only the step counts.</param>
    void execuitNextGuide_Internal(string[]? paramsArr, bool isnormal)
    {
        if (paramsArr is null || !isnormal)
        {
            End(isnormal ? GuideStepEnd.Done : GuideStepEnd.Lost);
            return;
        }
        if (Current is not { } step) return;
        var isMeant = paramsArr is [] || string.IsNullOrEmpty(step.trigger_wnd_name) || paramsArr.Contains(step.trigger_wnd_name);
        if (step.next_show == NoStep || isMeant && (IsWait(step) || getGuideCondition(step.next_show))) End(GuideStepEnd.Done);
        else if (step.isneed_record == Recorded) AddRecordGuide(NumberOf(step));
    }

    /// <summary>Something has ended that a step may wait for, such as "BC_" with the type of a building.</summary>
    public void ExecuteNextWaitActionGuide(string param)
    {
        if (Current is { } step && IsWait(step)) ExecuteNextGuideWithParams([param]);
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
        End(GuideStepEnd.Done);
    }

    /// <summary>False while the player can still do what the step asks.</summary>
    public bool IsCanExecuteNextStep() => m_currentGuideId <= 0 || m_currentGuideState != GuideStepState.Running || m_showMgr.IsFocusWidgetActive() != GuideWnd.FocusInView;
}
