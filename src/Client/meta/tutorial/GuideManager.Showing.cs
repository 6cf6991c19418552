using static Shared.GuideDefine;

namespace Client;

// The state and the position of the current step, for other features.
public sealed partial class GuideManager
{
    public bool getIsGuiding() => m_isGuideIng;

    /// <summary>Whether the current step only points out the next task, without teaching anything.</summary>
    public bool IsShowingHint => IsHintStep(Current);

    /// <summary>
    /// Whether the tutorial is teaching something, so that other features must not interrupt it. False if the step only points out the next task, or
    /// if the step's target does not exist because the player has gone elsewhere.
    /// </summary>
    public bool IsTeaching => m_isGuideIng && !IsShowingHint && !m_showMgr.IsTargetMissing;

    static bool IsHintStep(guide_show_configItem? step) =>
        step is { type: (int)GuideShowType.TouchArea, mask_type: (int)GuideMaskType.NULL, pos_type: not (int)GuideAreaType.UNAREA };

    /// <summary>
    /// Whether the current tutorial step lets the player click anywhere, because it does not force a certain click or is not visible.
    /// </summary>
    public bool AllowsClicks => Current is { isforce: 0 } || m_isGuideIng && m_showMgr.IsTargetHidden;

    public UiRectangle? SpeechBubbleArea => m_isGuideIng ? m_showMgr.SpeechBubbleArea : null;

    /// <summary>The area of the tutorial's pointing hand. Null if the hand does not point at a button.</summary>
    public UiRectangle? Hand => m_isGuideIng ? m_showMgr.Hand : null;

    /// <summary>The ID of the tutorial's current step, or 0.</summary>
    public int CurrentStep => m_isGuideIng ? m_currentGuideId : NoStep;

    /// <summary>Whether the player has completed this lesson, or has already seen the target of the lesson's current step.</summary>
    public bool WasShown(int lesson) => GetIsHadGuideId(lesson) || CurrentStep / LessonRows.StepIdsPerLesson == lesson && m_showMgr.WasTargetSeen;

    /// <summary>Whether the current step is a conversation without a target.</summary>
    public bool GetGuideIsOnlyDialog() => Current is { trigger_event: (int)GuideTriggerEvent.WITH_DIALOG };

    /// <summary>Whether the lesson asks the player to use specific adjacent beads.</summary>
    public bool GetIsInFixUnitGuide() => Current is { pos_type: (int)GuideAreaType.BATTLE_UI };

    public int getGuideFixShowType() => Current?.fix_show_type ?? 0;

    [ForScripts] public int getGuideFixShowParams() => Current?.fix_show_params ?? 0;

    /// <summary>Whether the target of the tutorial step is this node or inside it.</summary>
    public bool IsPointingInto(Node container) => m_isGuideIng && m_showMgr.Target?.Node.IsWithin(container) == true;

    /// <summary>
    /// Whether a lesson asks the player to click something in this window other than the given button. In this case, buttons that change a hero
    /// ignore clicks, since the player has probably clicked them by mistake.
    /// </summary>
    public bool WantsOtherButton(Node window, Node button) => IsTeaching && IsPointingInto(window) && !IsPointingInto(button);

    /// <summary>
    /// Whether the player can drag the scene. False while the tutorial teaches something about a target, since dragging could move this target.
    /// </summary>
    public bool getIsCanDrag() => !m_isGuideIng || IsShowingHint || m_showMgr.getIsCanDrag();

    /// <summary>Shows the pointers of the current step again, at the target's current position.</summary>
    public void ShowCurGuideShow(bool onlyadjust)
    {
        if (!m_isGuideIng) return;
        m_showMgr.ShowCurGuideShow();
        adjustPos(onlyadjust);
    }

    /// <summary>Shows the pointers of the current step again. Does nothing if the session has ended, so that delayed calls are safe.</summary>
    internal static void ShowIfPlaying()
    {
        if (Global.isSessionOpen) Instance.ShowCurGuideShow(false);
    }

    /// <summary>Hides the pointers while their target moves.</summary>
    public void HideCurGuideShow()
    {
        if (m_isGuideIng) m_showMgr.HideCurGuideShow();
    }

    public void AdjustOnlyCurGuideShow() => adjustPos(true);

    /// <summary>Moves the pointers to the target's current position.</summary>
    /// <param name="onlyadjust">If false, also restarts the time limit within which a missing target must appear.</param>
    public void adjustPos(bool onlyadjust)
    {
        if (m_isGuideIng) m_showMgr.adjustPos(onlyadjust);
    }

    // Opens conversations, for lessons and for other features.

    /// <summary>Whether a conversation is open that must close when the lesson ends.</summary>
    bool m_hadopentalkwnd;

    /// <summary>
    /// The tutorial's pointers and speech bubble. Only scripts use this property, because they open some of the tutorial's windows under different
    /// names.
    /// </summary>
    public GuideShow Show => m_showMgr;

    /// <param name="finAct">Called when the conversation is over, however it ends.</param>
    public void OpenTalkWnd(int talkId, Action? finAct)
    {
        m_hadopentalkwnd = true;
        OpenUnGuildeTalkWnd(talkId, finAct);
    }

    /// <summary>Opens a conversation that stays open when a lesson ends.</summary>
    public void OpenUnGuildeTalkWnd(int talkId, Action? finAct) => OpenTalk(finAct, talkId);

    /// <summary>Opens a conversation without darkening the scene behind it.</summary>
    internal void OpenTalkWithoutDimming(int talkId, Action? finAct) => OpenTalk(finAct, talkId, GuideDefine.TalkOpenType.NoBlackBg);

    static void OpenTalk(Action? finAct, params object?[] list)
    {
        // If the window does not open, it will never call back, so the callback is called immediately.
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.SCENARIOTALK_WND_NAME, _ => finAct?.Invoke(), list)) finAct?.Invoke();
    }

    /// <summary>Opens the conversation whose lines have this group number in talk_show_config. Starts with the line that has the lowest ID.</summary>
    public void OpenTalkParagraph(int parag, Action? finAct) => OpenTalkWnd(
        talk_show_config.Instance._table.Where(line => int.TryParse(line.group, CultureInfo.InvariantCulture, out var group) && group == parag)
            .Select(static line => line.Number).DefaultIfEmpty(int.MaxValue).Min(), finAct);

    public bool showNextTalk() => m_showMgr.showNextTalk();

    /// <summary>Hides the conversation without ending it, or shows it again.</summary>
    public void setTalkShow(bool isshow) => m_showMgr.setTalkShow(isshow);
}
