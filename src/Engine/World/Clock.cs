namespace Engine;

/// <summary>
/// The two clocks of a world. Each logic frame is one fixed step long, drawn or not, so a run can be repeated.
/// </summary>
public sealed class Clock
{
    public const int FramesPerSecond = 30;
    public const double Step = 1.0 / FramesPerSecond;

    readonly Func<double>? wallClock;
    readonly double start;

    /// <param name="wallClock">Seconds of a running clock for <see cref="RealTime"/>; none counts frames instead.</param>
    public Clock(Func<double>? wallClock = null)
    {
        this.wallClock = wallClock;
        start = wallClock?.Invoke() ?? 0;
    }

    /// <summary>Time counts frames alone, so the same input gives the same run.</summary>
    public bool IsRepeatable => wallClock is null;

    public float TimeScale { get; set; } = 1f;
    public long Frame { get; private set; }

    /// <summary>Frames that went without a picture, since the machine draws slowly.</summary>
    public long LeftOut { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public double RealTime { get; private set; }

    /// <summary>Scaled length of this frame in seconds.</summary>
    public float Delta { get; private set; }

    /// <summary>How far before <see cref="Time"/> the moment lies that is being drawn: not 0 only between two frames.</summary>
    public float Lag { get; internal set; }

    public float UnscaledDelta => (float)Step;

    /// <summary>The next frame gets no picture.</summary>
    public void LeaveOut() => LeftOut++;

    internal void Advance()
    {
        Frame++;
        Delta = (float)(Step * TimeScale);
        Time += Delta;
        RealTime = wallClock is null ? Frame * Step : Math.Max(RealTime, wallClock() - start);
    }
}
