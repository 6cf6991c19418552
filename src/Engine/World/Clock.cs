namespace Engine;

/// <summary>
/// The game time and real time of a world. Game time advances by the same amount in each frame, even if the frame is not drawn. This makes runs
/// repeatable.
/// </summary>
public sealed class Clock
{
    public const int FramesPerSecond = 30;
    public const double SecondsPerFrame = 1.0 / FramesPerSecond;

    readonly Func<double>? wallClock;
    readonly double start;

    /// <param name="wallClock">Returns the seconds of a real clock, for <see cref="RealTime"/>. If null, real time is calculated from the number of frames.</param>
    public Clock(Func<double>? wallClock = null)
    {
        this.wallClock = wallClock;
        start = wallClock?.Invoke() ?? 0;
    }

    /// <summary>Whether time only depends on the number of frames, so that the same input gives the same run.</summary>
    public bool IsRepeatable => wallClock is null;

    public float TimeScale { get; set; } = 1f;
    public long Frame { get; private set; }

    /// <summary>The number of frames that were not drawn because drawing was too slow.</summary>
    public long SkippedFrames { get; private set; }

    /// <summary>Game time since the start, in seconds.</summary>
    public double Time { get; private set; }

    /// <summary>Real time since the start, in seconds. The time scale does not affect it.</summary>
    public double RealTime { get; private set; }

    /// <summary>The length of this frame in game time, in seconds.</summary>
    public float Delta { get; private set; }

    /// <summary>How far the drawn image is behind <see cref="Time"/>, in seconds. 0 except while an interpolated frame is drawn.</summary>
    public float Lag { get; internal set; }

    public float UnscaledDelta => (float)SecondsPerFrame;

    public void CountSkippedFrame() => SkippedFrames++;

    internal void Advance()
    {
        Frame++;
        Delta = (float)(SecondsPerFrame * TimeScale);
        Time += Delta;
        RealTime = wallClock is null ? Frame * SecondsPerFrame : Math.Max(RealTime, wallClock() - start);
    }
}
