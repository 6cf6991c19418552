namespace Client;

/// <summary>The tutorial.</summary>
public sealed partial class GuideManager : BaseManager<GuideManager>
{
    readonly GuideShow m_showMgr = new();

    /// <summary>Tells what has happened. True when a lesson begins with it.</summary>
    public bool TriggerEvent(GuideTriggerType type, params object?[] args) => false;

    /// <param name="finAct">Called when the lesson has ended.</param>
    public bool TriggerEvent(GuideTriggerType type, Action finAct, params object?[] args) => false;

    /// <summary>A lesson would begin with it.</summary>
    public bool getIsCanTriggerEvent(GuideTriggerType type, params object?[] args) => false;

    public bool IsGuiding { get; set; }

    /// <summary>The current step is a talk and points at nothing.</summary>
    public bool IsOnlyDialog { get; set; }

    /// <summary>The mask, the finger or the talk of the current step is in view.</summary>
    public bool IsShown { get; private set; } = true;

    /// <summary>How often windows and features have moved the tutorial on.</summary>
    public int StepsDone { get; private set; }

    /// <summary>False while a step is shown that forbids to drag.</summary>
    public bool getIsCanDrag() => true;

    public bool getIsGuiding() => IsGuiding;

    /// <summary>The lesson wants one run of units and no other.</summary>
    public bool GetIsInFixUnitGuide() => false;

    /// <summary>What the current step points at may have moved.</summary>
    public void adjustPos(bool isHidden) { }

    public bool GetGuideIsOnlyDialog() => IsGuiding && IsOnlyDialog;

    /// <summary>The player has done what the current step asked for, or has failed.</summary>
    public void execuitNextGuide(bool isnormal)
    {
        if (IsGuiding) StepsDone++;
    }

    /// <summary>What a step last could have waited for.</summary>
    public string LastAction { get; private set; } = "";

    /// <summary>Something has ended that a step may wait for, such as "BC_" with the type of a building.</summary>
    public void ExecuteNextWaitActionGuide(string action) => LastAction = action;

    /// <summary>The place changes: a step that belongs to this one ends.</summary>
    public void onBeforeChangeScene() => stopGuide();

    public void stopGuide() => IsGuiding = false;

    bool isPaused;

    /// <summary>Something else has the word for a while.</summary>
    public void pauseGuide()
    {
        isPaused |= IsGuiding;
        stopGuide();
    }

    /// <summary>Goes on with the step that was interrupted.</summary>
    public void resumeGuide()
    {
        IsGuiding |= isPaused;
        isPaused = false;
    }

    /// <summary>Shows what points at the current step again, where it belongs now.</summary>
    public void ShowCurGuideShow(bool onlyadjust) => IsShown = true;

    /// <summary>Hides it while what it points at moves.</summary>
    public void HideCurGuideShow() => IsShown = !IsGuiding;

    /// <summary>What the step points at may have moved.</summary>
    public void AdjustOnlyCurGuideShow() { }
}
