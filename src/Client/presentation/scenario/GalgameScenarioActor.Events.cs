/*
 * Carries out the events of a scenario. procOnEventStart receives each event when its step starts
 * and passes the arguments on to sounds, videos, windows, animations or the word and caption
 * methods. Work that takes time leaves an entry that the step logic checks later: in
 * m_waitFinCallBack for talks, answers, sounds and videos, in m_unFinAnimator for animations, and
 * in m_waitings for templates that are loading. Loaded templates stay in m_loadObjs until stop
 * releases them.
 */
using GalgameEvent = Client.GalgameScenario.GalgameEvent;

namespace Client;

public sealed partial class GalgameScenarioActor
{
    [Node("videonode")] Node m_videoform;
    [Node("videonode/videotex")] UITexture m_videotex;

    /// <summary>
    /// Events whose template is still loading. While there is one, OnUpdate returns before it
    /// checks or advances the step, so loading time does not count towards timed events.
    /// </summary>
    readonly List<GalgameEvent> m_waitings = [];
    readonly List<object?> m_loadObjs = [];
    VideoUtils video = null!;
    VideoPlayerEvent m_videoplayer = null!;

    bool m_isPause => m_waitings.Count > 0;

    void procOnEventStart(GalgameEvent each)
    {
        var sounds = SoundManager.Instance;
        var what = Argument(each);
        switch ((GalgameEventType)each.action)
        {
            case GalgameEventType.LOAD_THINGS: Load(each, what); break;
            case GalgameEventType.PLAY_WORD:
                // Must run before addLine, because it removes the old lines and sets the height at
                // which addLine puts the new one.
                startWord(Number(each, 1));
                addLine(Number(each));
                break;
            case GalgameEventType.PLAY_WORD_ADDTIVE: addLine(Number(each)); break;
            case GalgameEventType.PLAY_TALK: PlayTalk(each); break;
            case GalgameEventType.PLAY_TALK_OPTION: PlayOption(each, what); break;
            case GalgameEventType.PLAY_ANIMATION: PlayAnimation(what, Argument(each, 1)); break;
            case GalgameEventType.PLAY_FX: Node.Find(what)?.Get<UIEffect>()?.play(); break;
            case GalgameEventType.PLAY_SOUND: sounds.playSound(what, false, EndCallbackOf(each)); break;
            case GalgameEventType.PLAY_VIDEO:
                var end = EndCallbackOf(each);
                video.Play(what, _ => end());
                break;
            case GalgameEventType.DISTROY:
                if (what.Length > 0) Node.Find(what)?.Destroy();
                break;
            case GalgameEventType.CLEAR_WORD: clearWord(); break;
            // The hint to tap appears only if this event waits for a tap. onStateUpdate hides it
            // before the next step starts.
            case GalgameEventType.WAIT: m_continue.Active = each.continueType == (int)GalgameContinueType.CLICK; break;
            case GalgameEventType.PLAY_BACK_GROUD_SOUND: sounds.playSceneSound(what, true, false, null); break;
            case GalgameEventType.CLEAR_SOUND: sounds.stopSceneSound(); break;
            case GalgameEventType.PLAY_VIDEO1:
                m_videoform.Active = true;
                // No end callback is registered here, so with the rule "end" this event is over at
                // the next check. Only a time or a tap makes the step wait for the video.
                m_videoplayer.PlayVideo(what, m_videotex, null);
                break;
            case GalgameEventType.PLAY_CAPTION: startCaption(Number(each)); break;
            case GalgameEventType.CLEAR_CAPTION: ClearCaption(); break;
        }
    }

    static string Argument(GalgameEvent each, int index = 0) => each.args.ElementAtOrDefault(index) ?? "";

    static int Number(GalgameEvent each, int index = 0)
    {
        if (int.TryParse(Argument(each, index), CultureInfo.InvariantCulture, out var number)) return number;
        LoggerHelper.Error($"step {each.index} of a scenario: {(GalgameEventType)each.action} needs a number, not \"{Argument(each, index)}\"");
        return 0;
    }

    /// <summary>Returns a callback that ends the event. Until it is called, the scenario waits.</summary>
    Action EndCallbackOf(GalgameEvent each)
    {
        // The event can also leave the set in updateRunNext, when its time is up or the player
        // taps. A callback that comes later then removes nothing.
        m_waitFinCallBack.Add(each);
        return () => m_waitFinCallBack.Remove(each);
    }

    void PlayTalk(GalgameEvent each)
    {
        var mode = (TalkWndMode)Number(each, 1);
        // Mode 1 sets only the first flag, 2 only the second, 3 both and 0 neither.
        Open(each, WndNameDefine.SCENARIOTALK_WND_NAME, Number(each), (int)GuideDefine.TalkOpenType.NoBlackBg,
            mode is TalkWndMode.JUST_FADE_IN or TalkWndMode.FADE_IN_AND_OUT, mode is TalkWndMode.JUST_FADE_OUT or TalkWndMode.FADE_IN_AND_OUT);
    }

    void PlayOption(GalgameEvent each, string key)
    {
        if (talk_show_config.Instance.Find(key) is { } line) Open(each, WndNameDefine.SCENARIO_OPTION_WND, line);
        else LoggerHelper.Error($"optionItem id {key}not exist.");
    }

    /// <summary>Opens a window and ends the event when it closes. If the window cannot open, the event ends immediately.</summary>
    void Open(GalgameEvent each, string window, params object?[] list)
    {
        var end = EndCallbackOf(each);
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(window, _ => end(), list)) end();
    }

    void PlayAnimation(string path, string state)
    {
        if (AnimationPlayerOf(path) is not { } player) return;
        player.Play(state);
        m_unFinAnimator.Add(player);
    }

    /// <summary>
    /// Adds the player on first use and returns the same one afterwards, so IsOver can call this at
    /// every check. The result is null if the path leads to no node or the node has no Animator.
    /// </summary>
    QorPlayAnimtion? AnimationPlayerOf(string path) =>
        Node.Find(path) is { } child && child.Get<Animator>() is not null ? child.GetOrAdd<QorPlayAnimtion>() : null;

    void Load(GalgameEvent each, string name)
    {
        m_waitings.Add(each);
        ModelAssets.Load([name], (template, _) =>
        {
            m_loadObjs.Add(template);
            if (IsDestroyed)
            {
                // onDestroyed has already run stop, so a template that arrives this late needs
                // another call to be released.
                stop();
                return;
            }
            m_waitings.Remove(each);
            if (template is not null) Place(template, name);
            else LoggerHelper.Error($"step {each.index} of a scenario: there is no template {name}");
        });
    }

    /// <summary>
    /// Adds loaded content to the scenario. It is in front of the existing content, but behind the hint that asks the player to tap.
    /// </summary>
    void Place(Template template, string name)
    {
        var made = template.Create(Node);
        // Later events find the content by this name, for example "Room" for "Story/Room.prefab".
        made.Name = Path.GetFileNameWithoutExtension(name);
        // If the scenario's panel has depth 10, two loaded panels get 12 and 13, and the hint gets
        // 14.
        var depth = Node.Get<UIPanel>()!.Depth + 1;
        foreach (var panel in made.GetAll<UIPanel>().Where(static panel => panel.Node.ActiveInHierarchy)) panel.Depth = ++depth;
        m_continue.Get<UIPanel>()?.Depth = depth + 1;
        foreach (var animator in made.GetAll<Animator>().Where(static animator => animator.Node.ActiveInHierarchy))
        {
            var player = animator.Node.Get<QorPlayAnimtion>();
            if (player is null) (player = animator.Node.Add<QorPlayAnimtion>()).SetDefaultFinCall(null);
            m_unFinAnimator.Add(player);
        }
    }

    void stop()
    {
        foreach (var asset in m_loadObjs) GameInterface.sceneAssetMgr?.release(asset);
        // Prevents a second release, since stop can run again after a late load.
        m_loadObjs.Clear();
    }
}
