namespace Client;

/// <summary>
/// Plays a named state of its node's animator once and tells when it ends. Where there is nothing to play, the end comes
/// at once, so that nobody waits, and an error tells of it. On a hidden node a play begins when the node is shown.
/// </summary>
public sealed class QorPlayAnimtion : WoxComponent
{
    /// <summary>How far a play in fixed steps goes on with each frame, in seconds of the state.</summary>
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

    /// <summary>Another play that still runs is replaced; its finish action never comes.</summary>
    /// <param name="stateName">Empty goes on with what the animator shows.</param>
    /// <param name="canReset">Without it, asking for the state that plays already changes nothing.</param>
    /// <param name="playInFixTime">Steps of equal length, however long frames take.</param>
    /// <param name="endenable">The animator stays on after the end.</param>
    /// <param name="lockScreen">Keeps the player from touching anything while it runs.</param>
    public void Play(string stateName, Action? finCall = null, Action<float>? progressCall = null,
        AnimatorMode updateMode = AnimatorMode.Unscaled, bool canReset = false, bool playInFixTime = false,
        bool playInReverse = false, bool endenable = true, bool lockScreen = false)
    {
        Init();
        if (!canReset && stateName.Length > 0 && stateName == m_stateName) return;
        m_isLastFinish = false;
        (m_finCall, m_progressCall, m_stateName, m_endenable, m_lockScreen) = (finCall, progressCall, stateName, endenable, lockScreen);
        if (m_animator?.States is null)
        {
            if (!Node.IsGoing) Log.Error($"{Node.Path} cannot play \"{stateName}\": give it +Animator(set=interface)");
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
        HoldScreen();
        OnUpdate();
    }

    /// <summary>From the start, in real time; the animator stays on at the end.</summary>
    public void PlayAndReset(string stateName, Action? finCall = null) => Play(stateName, finCall, canReset: true);

    /// <summary>The same in steps of equal length.</summary>
    public void PlayAndResetFixtime(string stateName, Action? finCall = null) =>
        Play(stateName, finCall, canReset: true, playInFixTime: true);

    /// <summary>Ends the play now, with its finish action. Does nothing on a node that is switched off itself.</summary>
    /// <param name="forceenablefalse">Switches the animator off in any case.</param>
    public void Stop(bool forceenablefalse = false)
    {
        if (!Node.Active) return;
        if (m_animator.Exists() && (forceenablefalse || !m_endenable)) m_animator.Enabled = false;
        Finish();
    }

    /// <summary>Tells of the end of whatever the animator plays by itself.</summary>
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
        base.onEnabled();
        if (m_isneedableplay && m_isPlaying) Begin();
        m_isneedableplay = false;
        HoldScreen();
    }

    protected override void OnUpdate()
    {
        if (!m_isPlaying || !Node.ActiveInHierarchy || m_animator?.States is null) return;
        if (m_playInFixTime)
        {
            m_playingTime += FixedStep;
            m_animator.PlayAt(m_stateName, m_playingTime);
        }
        var part = m_animator.Current.NormalizedTime;
        if (part == 0) return;
        m_progressCall?.Invoke(part);
        if (part < 1) return;
        // The last picture stays for one frame before anybody hears of the end.
        if (m_isLastFinish) Stop();
        m_isLastFinish = true;
    }

    protected override void onDisabled() => HoldScreen();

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
        HoldScreen();
        // It may start the next play.
        var finCall = m_finCall;
        m_finCall = null;
        finCall?.Invoke();
    }

    /// <summary>Only a play that runs before the player's eyes may keep the screen.</summary>
    void HoldScreen() => World.Service<ActionLock>().Set(this, m_lockScreen && m_isPlaying && IsLive);
}
