/*
 * Runs a scenario as a queue of events sorted by step. In each frame, OnUpdate passes the time
 * since the step began to onStateUpdate, which lets updateRunNext remove the finished events of
 * the current step. Once none is left, the step of the first remaining event becomes current, the
 * time returns to 0 and procOnEventStart starts all events of that step. When the queue is empty,
 * p_FinCall is called and the updates have no further effect. Loading templates and an open top
 * dialog hold this process up.
 */
using GalgameEvent = Client.GalgameScenario.GalgameEvent;

namespace Client;

/// <summary>Plays the events of a scenario, step by step.</summary>
[Template("StartManhua/StartScenarioWnd")]
public sealed partial class GalgameScenarioActor : WoxComponent
{
    public enum GalgameContinueType
    {
        TIME = 0,
        /// <summary>The event ends when the player taps the background.</summary>
        CLICK = 1,
        /// <summary>The event ends when its animation, sound, video or talk is over.</summary>
        WAIT_ANIMATOR = 2,
    }

    public enum TalkWndMode
    {
        DEFAULT = 0,
        JUST_FADE_IN = 1,
        JUST_FADE_OUT = 2,
        FADE_IN_AND_OUT = 3,
    }

    public enum GalgameEventType
    {
        LOAD_THINGS = 0,
        PLAY_WORD = 1,
        PLAY_WORD_ADDTIVE = 2,
        PLAY_TALK = 3,
        PLAY_TALK_OPTION = 4,
        PLAY_ANIMATION = 5,
        PLAY_FX = 6,
        PLAY_SOUND = 7,
        PLAY_VIDEO = 8,
        DISTROY = 9,
        CLEAR_WORD = 10,
        WAIT = 11,
        PLAY_BACK_GROUD_SOUND = 12,
        CLEAR_SOUND = 13,
        PLAY_VIDEO1 = 14,
        PLAY_CAPTION = 15,
        CLEAR_CAPTION = 16,
    }

    [Node("WaitToTap")] Node m_continue;
    [Node("clickbg")] Node m_clickbg;

    /// <summary>The events that have not ended yet, sorted by step.</summary>
    List<GalgameEvent> m_applyActors = [];
    /// <summary>Events whose talk, sound or video is still playing.</summary>
    readonly HashSet<GalgameEvent> m_waitFinCallBack = [];
    readonly List<QorPlayAnimtion> m_unFinAnimator = [];
    float m_curTime;
    /// <summary>
    /// Before the first step this is -1, so no event may use -1 as its step. Such an event would be
    /// treated as already started.
    /// </summary>
    int m_curRunIndex = -1;
    bool m_clickNextTag;
    bool m_isFininsh;

    public Action? p_FinCall;

    protected override void onCreated()
    {
        video = Node.Add<VideoUtils>();
        start();
    }

    protected override void onDestroyed() => stop();

    void start()
    {
        m_clickbg.OnPress(onClick);
        m_videotex.SetSize(World.Ui.View.PixelWidth, World.Ui.View.PixelHeight);
        m_videoplayer = m_videoform.Child("video").Add<VideoPlayerEvent>();
        // The sort is stable, so events of one step keep their order from the template. Without a
        // GalgameScenario the list stays empty, and the first update ends the scenario.
        if (Node.Get<GalgameScenario>() is { } scenario) m_applyActors = [.. scenario.p_event.OrderBy(static each => each.index)];
    }

    /// <summary>
    /// A press is remembered until the next step starts, so a tap also counts if it comes while an
    /// earlier event of the step is still running.
    /// </summary>
    void onClick(Node node, bool pressed) => m_clickNextTag |= pressed;

    protected override void OnUpdate()
    {
        if (!isPausedForDialog && PopWindowManager.Instance.isOpen(WndNameDefine.TOP_DIALOG)) PauseForDialog();
        if (m_isFininsh || m_isPause) return;
        onStateUpdate(m_curTime);
        m_curTime += World.Clock.Delta;
    }

    void onStateUpdate(float frameTime)
    {
        if (!updateRunNext(frameTime)) return;
        m_continue.Active = m_clickNextTag = false;
        if (m_applyActors.Count == 0)
        {
            m_isFininsh = true;
            CallOnce(ref p_FinCall);
            return;
        }
        (m_curRunIndex, m_curTime) = (m_applyActors[0].index, 0);
        foreach (var each in m_applyActors.Where(each => each.index == m_curRunIndex).ToArray()) procOnEventStart(each);
    }

    /// <summary>
    /// Checks the events of the current step from the front. One that is not over holds back those
    /// behind it, even if their own condition is met.
    /// </summary>
    bool updateRunNext(float curTime)
    {
        while (m_applyActors is [var first, ..] && first.index == m_curRunIndex)
        {
            if (!checkIsFininsh(first, curTime)) return false;
            m_applyActors.RemoveAt(0);
            // A sound that outlasts its set time must not hold up a later WAIT event.
            m_waitFinCallBack.Remove(first);
        }
        return true;
    }

    /// <summary>
    /// The rule "4.5s" is stored as about 136.4 frames, which gives 4.5 seconds again here. An
    /// unknown rule counts as over, so it cannot block the scenario.
    /// </summary>
    bool checkIsFininsh(GalgameEvent each, float curTime) => (GalgameContinueType)each.continueType switch
    {
        GalgameContinueType.TIME => curTime >= each.frame * GalgameScenario.FrameSeconds,
        GalgameContinueType.CLICK => m_clickNextTag,
        GalgameContinueType.WAIT_ANIMATOR => IsOver(each),
        _ => true,
    };

    bool IsOver(GalgameEvent each) => (GalgameEventType)each.action switch
    {
        GalgameEventType.PLAY_TALK or GalgameEventType.PLAY_TALK_OPTION or GalgameEventType.PLAY_SOUND or GalgameEventType.PLAY_VIDEO => !m_waitFinCallBack.Contains(each),
        GalgameEventType.PLAY_ANIMATION => AnimationPlayerOf(Argument(each))?.getIsPlaying() != true,
        GalgameEventType.WAIT => updateAnimatorFin() && m_waitFinCallBack.Count == 0,
        _ => true,
    };

    bool updateAnimatorFin()
    {
        // Finished players stay in the list until none is playing, and destroyed ones count as
        // finished.
        if (m_unFinAnimator.Exists(static player => player.Exists() && player.getIsPlaying())) return false;
        m_unFinAnimator.Clear();
        return true;
    }
}
