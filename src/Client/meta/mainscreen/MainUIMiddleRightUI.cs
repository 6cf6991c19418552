/*
 * Runs a column of shortcut buttons and the marker that glides to the clicked one. InitUI binds
 * the buttons and must run first, since it also creates the animation player and stores the
 * marker's resting place. A click calls GlideTo, which resets the shared timer and flags, and
 * OnUpdate then moves the marker, opens the window once and puts the marker back.
 */
namespace Client;

public enum MainUIMiddleRightUIAction { BAR = 1, AUTOBENEFIT = 2, ROBOT = 3, HEROLIST = 4 }

/// <summary>A column of shortcuts. A marker slides to the clicked one before its window opens.</summary>
[Template("MainUI/MainShortcuts")]
public sealed partial class MainUIMiddleRightUI : WoxComponent
{
    /// <summary>The animation advances by this time, in seconds, in each frame, however long the frame takes.</summary>
    const float TimeStep = 0.0666f;
    /// <summary>
    /// With steps of 0.0666, the third frame reaches 0.1998: this is past OpenDelay, so the window
    /// opens, and still below GlideSeconds, so the marker is almost at the button. The fourth
    /// frame, at 0.2664, ends the glide.
    /// </summary>
    const float OpenDelay = 0.17f, GlideSeconds = 0.2f;

    [Node("choosenode")] Node marker;
    [Node("choosenode/choosestate")] Node markerState;

    QorPlayAnimtion? motion;
    Vector3 m_origionPos;
    Vector3 m_playendpos;
    float m_goingtime;
    bool m_isplaying;
    bool m_haddoaction;
    MainUIMiddleRightUIAction m_chooIndex;

    public void InitUI()
    {
        // A second call must not bind the clicks again or store a position from the middle of a
        // glide as the resting place.
        if (motion is not null) return;
        motion = markerState.Add<QorPlayAnimtion>();
        m_origionPos = marker.LocalPosition;
        Bind("explore", static () => ExploreManager.Instance.OnGotoChallenge(1, 0));
        Bind("bar", MainUIMiddleRightUIAction.BAR);
        Bind("autobenefit", MainUIMiddleRightUIAction.AUTOBENEFIT);
        Bind("robot", MainUIMiddleRightUIAction.ROBOT);
        Bind("renzaoren", () =>
        {
            FlyWordManager.Instance.showNotOpen();
            GlideTo("renzaoren", MainUIMiddleRightUIAction.HEROLIST);
        });
    }

    protected override void OnUpdate()
    {
        if (!m_isplaying) return;
        m_goingtime += TimeStep;
        if (m_goingtime > OpenDelay && !m_haddoaction)
        {
            m_haddoaction = true;
            Open();
        }
        if (m_goingtime < GlideSeconds)
        {
            marker.LocalPosition = Vector3.Lerp(m_origionPos, m_playendpos, m_goingtime / GlideSeconds);
            return;
        }
        m_isplaying = false;
        motion!.Play("mainUI_choosestate");
        marker.LocalPosition = m_origionPos;
    }

    void Bind(string name, MainUIMiddleRightUIAction action) => Bind(name, () => GlideTo(name, action));

    /// <summary>
    /// The name is both the child node's name and part of the text key, so "bar" needs a node "bar"
    /// and a text "MainUI_bar_STR".
    /// </summary>
    void Bind(string name, Action click)
    {
        var button = Node.Child(name);
        button.Child("zidisp/btnLb").Get<UILabel>()!.Text = Text($"MainUI_{name}_STR");
        button.OnClick(click);
    }

    /// <summary>
    /// A click during a glide starts again from the resting place. If the earlier window has not
    /// opened yet, only the later one does.
    /// </summary>
    void GlideTo(string name, MainUIMiddleRightUIAction action)
    {
        (m_playendpos, m_chooIndex) = (Node.Child(name).LocalPosition, action);
        m_goingtime = 0;
        m_isplaying = true;
        m_haddoaction = false;
        motion!.Play("mainUI_choosestatebianxiao");
    }

    /// <summary>Opens the window of the clicked shortcut. The robots' shortcut has no window.</summary>
    void Open()
    {
        switch (m_chooIndex)
        {
            case MainUIMiddleRightUIAction.AUTOBENEFIT: AutoBenefitManager.Instance.OpenRiverWindow(); break;
            case MainUIMiddleRightUIAction.BAR: PopWindowManager.Instance.OpenOrNotify(WndNameDefine.BAR_UI_WND); break;
            case MainUIMiddleRightUIAction.HEROLIST: PopWindowManager.Instance.OpenOrNotify(WndNameDefine.HEROLIST_WND); break;
        }
    }
}
