namespace Engine;

/// <summary>The curves of tweens. Scripts use these numbers.</summary>
public enum TweenMethod { Linear = 0, EaseIn = 1, EaseOut = 2, EaseInOut = 3, BounceIn = 4, BounceOut = 5 }

public enum TweenStyle { Once = 0, Loop = 1, PingPong = 2 }

/// <summary>
/// Changes one value of its node gradually. The value is not written during the tween's delay or after its end. The tween has already stopped when
/// its finish handlers run, so they can start it again.
/// </summary>
public abstract class UITween : Component
{
    [Authored] public float Delay { get; set; }
    [Authored] public float Duration { get; set; } = 1f;
    [Authored] public TweenMethod Method { get; set; }
    [Authored] public TweenStyle Style { get; set; }
    /// <summary>Whether to use real time, which game speed and pause do not affect.</summary>
    [Authored] public bool IgnoreTimeScale { get; set; }
    /// <summary>Whether to start automatically in the node's first frame, and whenever the node is enabled again.</summary>
    [Authored] public bool PlayAtStart { get; set; }

    float elapsed;
    bool hasStarted;

    public bool IsPlaying { get; private set; }

    public List<Action> Finished { get; } = [];

    public void SetFinished(Action? handler)
    {
        Finished.Clear();
        if (handler is not null) Finished.Add(handler);
    }

    /// <summary>Sets the node to the start value immediately.</summary>
    public void Reset()
    {
        elapsed = 0;
        Write(Curve(0));
    }

    /// <summary>Plays the tween to its end. A tween that has already ended starts again.</summary>
    public void PlayForward()
    {
        if (!IsPlaying && elapsed >= Delay + Duration) elapsed = 0;
        IsPlaying = true;
        Enabled = true;
    }

    public void Restart()
    {
        Reset();
        PlayForward();
    }

    public void Stop() => IsPlaying = false;

    /// <summary>Jumps to the end without calling the finish handlers.</summary>
    public void Complete()
    {
        IsPlaying = false;
        elapsed = Delay + Duration;
        Write(Curve(1));
    }

    /// <summary>Writes the value at a position from 0 (start) to 1 (end).</summary>
    protected abstract void Write(float progress);

    protected internal override void OnStart()
    {
        hasStarted = true;
        if (PlayAtStart && !IsPlaying) Restart();
    }

    protected internal override void OnEnable()
    {
        if (PlayAtStart && hasStarted && !IsPlaying) Restart();
    }

    protected internal override void OnDisable()
    {
        if (PlayAtStart) Stop();
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;
        elapsed += IgnoreTimeScale ? World.Clock.UnscaledDelta : World.Clock.Delta;
        var running = elapsed - Delay;
        if (running < 0) return;
        var progress = Duration <= 0 ? 1 : running / Duration;
        if (Style == TweenStyle.Once && progress >= 1)
        {
            Finish();
            return;
        }
        var turn = (int)progress;
        progress -= turn;
        if (Style == TweenStyle.PingPong && turn % 2 == 1) progress = 1 - progress;
        Write(Curve(progress));
    }

    void Finish()
    {
        Complete();
        foreach (var handler in Finished.ToArray()) handler();
    }

    float Curve(float t) => Method switch
    {
        TweenMethod.EaseIn => 1 - MathF.Cos(t * MathF.PI / 2),
        TweenMethod.EaseOut => MathF.Sin(t * MathF.PI / 2),
        TweenMethod.EaseInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
        TweenMethod.BounceIn => 1 - Bounce(1 - t),
        TweenMethod.BounceOut => Bounce(t),
        _ => t,
    };

    /// <summary>Returns the position of a ball that falls to 1 and comes to rest after three bounces.</summary>
    static float Bounce(float t)
    {
        const float strength = 7.5625f;
        const float beat = 1 / 2.75f;
        if (t < beat) return strength * t * t;
        var (middle, floor) = t < 2 * beat ? (1.5f, 0.75f) : t < 2.5f * beat ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        t -= middle * beat;
        return strength * t * t + floor;
    }
}
