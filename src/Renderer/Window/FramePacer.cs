namespace Renderer;

/// <summary>Decides when the next frame is due. If drawing takes too long, some frames are not drawn, so that the game keeps its speed.</summary>
sealed class FramePacer
{
    static readonly TimeSpan step = TimeSpan.FromSeconds(Clock.SecondsPerFrame), maxDelay = TimeSpan.FromSeconds(0.25);

    /// <summary>The durations of the last drawn frames. The machine only counts as slow if all of them were too long.</summary>
    readonly TimeSpan[] frames = new TimeSpan[3];
    int count;
    TimeSpan beganAt;
    /// <summary>The total duration of the frames that were skipped since the last drawn one.</summary>
    TimeSpan skippedTime;

    public TimeSpan Due { get; private set; }

    bool IsSlow => frames.Min() > step;

    public void Start(TimeSpan now) => Due = now;

    /// <returns>Whether to skip drawing this frame because the machine is too slow. About half of the time is still spent on drawing, so that the
    /// player sees new images.</returns>
    public bool Begin(TimeSpan now)
    {
        beganAt = now;
        return IsSlow && now - Due > step && skippedTime < frames.Min();
    }

    public void End(TimeSpan now, bool isSeen)
    {
        if (isSeen) (frames[count++ % frames.Length], skippedTime) = (now - beganAt, TimeSpan.Zero);
        else skippedTime += now - beganAt;
        Due += step;
        // After a long delay, does not make up for most of the lost time. Otherwise, the game would run too fast for a while.
        if (now > Due + maxDelay) Due = IsSlow ? now - maxDelay : now;
    }
}
