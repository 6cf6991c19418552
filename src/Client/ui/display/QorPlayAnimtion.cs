namespace Client;

/// <summary>
/// Plays a named animation of its node once, and then runs an action. If the animation is missing, logs an error and runs the action immediately. On
/// a hidden node, the animation starts when the node is shown.
/// </summary>
public sealed class QorPlayAnimtion : WoxComponent
{
    /// <summary>The time, in seconds, by which the animation advances in each frame if playInFixTime is set.</summary>
    const float FixedStep = 0.0666f;

    Animator? m_animator;
    Action? m_finCall;
    Action<float>? m_progressCall;
    string m_stateName = "";
    float m_playingTime;
    bool m_isPlaying;
    bool m_isLastFinish;
    bool m_isneedableplay;
    bool m_playInFixTime;
    bool m_endenable;
    bool m_lockScreen;

    public bool getIsPlaying() => m_isPlaying;

    /// <summary>Plays an animation. If another one is running, its finish action is never called.</summary>
    /// <param name="stateName">The name of the animation state. If it is empty, the animator continues with its current state.</param>
    /// <param name="canReset">Whether an animation that is already playing starts again.</param>
    /// <param name="playInFixTime">Whether each frame advances the animation by the same step, however long the frame takes.</param>
    /// <param name="endenable">Whether the animator stays enabled after the end.</param>
    /// <param name="lockScreen">Whether the player's input is blocked during the animation.</param>
    public void Play(string stateName, Action? finCall = null, Action<float>? progressCall = null,
        AnimatorMode updateMode = AnimatorMode.Unscaled, bool canReset = false, bool playInFixTime = false,
        bool playInReverse = false, bool endenable = true, bool lockScreen = false)
    {
        Init();
        if (!canReset && stateName.Length > 0 && stateName == m_stateName) return;
        m_isLastFinish = false;
        m_finCall = finCall;
        m_progressCall = progressCall;
        m_stateName = stateName;
        m_endenable = endenable;
        m_lockScreen = lockScreen;
        if (m_animator?.States is null)
        {
            if (!Node.IsBeingDestroyed) Log.Error($"{Node.Path} cannot play \"{stateName}\": give it +Animator(set=interface)");
            m_isPlaying = true;
            Finish();
            return;
        }
        m_animator.Enabled = true;
        if (stateName.Length > 0)
        {
            (m_playingTime, m_playInFixTime) = (0, playInFixTime);
            (m_animator.Speed, m_animator.Mode) = (playInReverse ? -1 : 1, updateMode);
            m_isneedableplay = !Node.ActiveInHierarchy;
            if (!m_isneedableplay) Begin();
        }
        m_isPlaying = true;
        UpdateScreenLock();
        OnUpdate();
    }

    /// <summary>Plays an animation from its start, regardless of the game's speed.</summary>
    public void PlayAndReset(string stateName, Action? finCall = null) => Play(stateName, finCall, canReset: true);

    /// <summary>
    /// Plays an animation from its start. Each frame advances the animation by the same amount of time, regardless of the frame rate.
    /// </summary>
    public void PlayAndResetFixtime(string stateName, Action? finCall = null) =>
        Play(stateName, finCall, canReset: true, playInFixTime: true);

    /// <summary>Ends the animation immediately and calls its finish action. Does nothing if the node is inactive.</summary>
    /// <param name="forceenablefalse">Disables the animator even if it should stay enabled.</param>
    public void Stop(bool forceenablefalse = false)
    {
        if (!Node.Active) return;
        if (m_animator.Exists() && (forceenablefalse || !m_endenable)) m_animator.Enabled = false;
        Finish();
    }

    /// <summary>
    /// Sets the action that runs when the node's current animation has ended. Used for animations that start automatically, without a call to Play.
    /// </summary>
    public void SetDefaultFinCall(Action? finCall)
    {
        Init();
        m_finCall = finCall;
        m_isPlaying = true;
    }

    public void setAnimatorEnable(bool enable)
    {
        Init();
        if (m_animator.Exists()) m_animator.Enabled = enable;
    }

    protected override void onEnabled()
    {
        if (m_isneedableplay && m_isPlaying) Begin();
        m_isneedableplay = false;
        UpdateScreenLock();
    }

    protected override void OnUpdate()
    {
        if (!m_isPlaying || !Node.ActiveInHierarchy || m_animator?.States is null) return;
        if (m_playInFixTime)
        {
            m_playingTime += FixedStep;
            m_animator.PlayAt(m_stateName, m_playingTime);
        }
        var progress = m_animator.Current.NormalizedTime;
        if (progress == 0) return;
        m_progressCall?.Invoke(progress);
        if (progress < 1) return;
        // Runs the finish action one frame later, so that the last frame of the animation is visible first.
        if (m_isLastFinish) Stop();
        m_isLastFinish = true;
    }

    protected override void onDisabled()
    {
        // Hiding the node resets its animator, so the animation starts again when the node is shown. Otherwise, it would never end.
        m_isneedableplay |= m_isPlaying && m_stateName.Length > 0 && !Node.ActiveInHierarchy;
        UpdateScreenLock();
    }

    void Init() => m_animator ??= Node.Get<Animator>();

    void Begin()
    {
        m_animator!.Play(m_stateName);
        m_animator.Step(0);
    }

    void Finish()
    {
        m_isPlaying = m_isneedableplay = m_isLastFinish = m_playInFixTime = false;
        m_stateName = "";
        UpdateScreenLock();
        CallOnce(ref m_finCall);
    }

    /// <summary>Blocks the player's input, but only while the animation is visible.</summary>
    void UpdateScreenLock() => World.Service<ActionLock>().Set(this, m_lockScreen && m_isPlaying && IsLive);
}
