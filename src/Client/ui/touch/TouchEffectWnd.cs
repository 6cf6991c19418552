namespace Client;

/// <summary>Shows a mark wherever the player taps, and optionally a trail behind the finger.</summary>
[Template("UI/TouchEffect")]
public sealed partial class TouchEffectWnd : WoxComponent
{
    /// <summary>The maximum movement of a tap, in pixels. A longer movement counts as a drag.</summary>
    const float m_touchDis = 2;
    const int m_maxclicleffectnum = 3;

    [Node] UISprite moveEffectSp;
    [Node] Node clickEffectSp;

    readonly List<Node> m_clickEffectPos = [];
    Vector2 m_beginPos;
    Vector2 m_lastPos;
    int m_moveEffect;
    int m_curshowclickefffectnum;
    bool m_stopTouch;
    /// <summary>Whether touch marks were enabled when the current touch began.</summary>
    bool showsMarks;

    /// <summary>Stops showing marks where the player touches the screen, starting with the next touch.</summary>
    public void StopTouch() => m_stopTouch = true;

    public void StartTouch() => m_stopTouch = false;

    protected override void onFirstFrame()
    {
        m_clickEffectPos.Add(clickEffectSp);
        while (m_clickEffectPos.Count < m_maxclicleffectnum) m_clickEffectPos.Add(clickEffectSp.Clone());
        foreach (var mark in m_clickEffectPos) mark.Active = false;
        HideMoveEffect();
    }

    protected override void OnUpdate()
    {
        if (World.Clock.TimeScale < 1) clearEffect();
        if (World.Ui.Input.Touches is not [var touch, ..]) return;
        switch (touch.Phase)
        {
            case TouchPhase.Began:
                showsMarks = !m_stopTouch;
                if (showsMarks) m_beginPos = m_lastPos = touch.Position;
                break;
            case TouchPhase.Moved:
                FollowTouch(touch.Position);
                break;
            case TouchPhase.Ended:
                FollowTouch(touch.Position);
                HideMoveEffect();
                if (showsMarks && m_lastPos == m_beginPos) ShowClickEffect();
                showsMarks = false;
                break;
        }
    }

    void FollowTouch(Vector2 position)
    {
        if (Vector2.Distance(position, m_lastPos) < m_touchDis) return;
        m_lastPos = position;
        moveEffectSp.Node.Position = ToInterface(position);
    }

    Vector3 ToInterface(Vector2 pixel) => new(World.Ui.View.ToUi(pixel), 0);

    public void OnClick(Node node) => ShowClickEffect();

    /// <summary>Shows a mark for a tap. Uses a few marks in turn, so that the oldest one moves to the new position.</summary>
    public void ShowClickEffect()
    {
        var mark = m_clickEffectPos[m_curshowclickefffectnum++ % m_maxclicleffectnum];
        mark.Active = false;
        mark.Position = ToInterface(m_lastPos);
        mark.Active = true;
    }

    [ForScripts] public void ShowMoveEffect()
    {
        moveEffectSp.Node.Active = true;
        var effects = UIParticleEffectManager.Instance;
        if (m_moveEffect != 0 && effects.getFXByKey(m_moveEffect) is not null) return;
        m_moveEffect = effects.addUIParticleFX("MainUI", "", "UI_dianji", moveEffectSp.Node, 0, 0, 0, 0, true, null, null, 1, 1, false, false);
    }

    public void HideMoveEffect() => moveEffectSp.Node.Active = false;

    void clearEffect()
    {
        HideMoveEffect();
        if (m_moveEffect != 0) UIParticleEffectManager.Instance.removeFXByKey(m_moveEffect);
        m_moveEffect = 0;
    }

    protected override void onDestroyed() => clearEffect();
}
