namespace Client;

/// <summary>
/// Plays an animated scene. This includes the animation of its node, and the events that the animation has at certain frames. Subclasses can pause
/// the scene, for example while assets are loading.
/// </summary>
public abstract class BaseDirector : WoxComponent
{
    readonly List<DirectedState.ActionEvent> m_applyActors = [];
    CutSceneSounds? sounds;
    bool m_isInit;
    float m_curTime;

    protected Animator? m_animator { get; private set; }

    protected abstract bool IsPaused { get; }

    protected bool IsDone => m_isInit && !IsPaused && m_applyActors.Count == 0;

    protected abstract void procOnEventStart(DirectedState.ActionEvent due);

    /// <typeparam name="T">The type of the animator's state behaviours that contain the events.</typeparam>
    protected void Begin<T>() where T : DirectedState
    {
        m_animator = Node.Get<Animator>();
        // Disables the animator, since OnUpdate advances it instead.
        m_animator?.Enabled = false;
        sounds = new CutSceneSounds(Node);
        m_curTime = 0;
        m_applyActors.AddRange(m_animator?.Behaviours<T>().SelectMany(static actor => actor.p_event) ?? []);
        m_isInit = true;
    }

    protected void PlaySound(string sound) => sounds?.Play(sound);

    protected override void OnUpdate()
    {
        if (!m_isInit || IsPaused) return;
        foreach (var due in m_applyActors.FindAll(each => each.trigger_frame / DirectedState.FramesPerSecond <= m_curTime))
        {
            m_applyActors.Remove(due);
            procOnEventStart(due);
        }
        m_animator?.Step(World.Clock.Delta);
        m_curTime += World.Clock.Delta;
    }
}
