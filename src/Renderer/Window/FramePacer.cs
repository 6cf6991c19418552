namespace Renderer;

/// <summary>Decides when the next frame is due. If drawing is too slow, leaves out images, so that the game keeps its speed.</summary>
sealed class FramePacer
{
    static readonly TimeSpan step = TimeSpan.FromSeconds(Clock.Step), maxBehind = TimeSpan.FromSeconds(0.25);

    /// <summary>The durations of the last drawn frames. The machine only counts as slow if all of them were too long.</summary>
    readonly TimeSpan[] frames = new TimeSpan[3];
    int count;
    TimeSpan began;
    /// <summary>The total duration of the frames that were skipped since the last drawn one.</summary>
    TimeSpan unseen;

    public TimeSpan Due { get; private set; }

    bool IsSlow => frames.Min() > step;

    public void Start(TimeSpan now) => Due = now;

    /// <returns>Whether to skip drawing the frame. The player never waits for a new image for more than twice the time that drawing takes.</returns>
    public bool Begin(TimeSpan now)
    {
        began = now;
        return IsSlow && now - Due > step && unseen < frames.Min();
    }

    public void End(TimeSpan now, bool isSeen)
    {
        if (isSeen) (frames[count++ % frames.Length], unseen) = (now - began, TimeSpan.Zero);
        else unseen += now - began;
        Due += step;
        // Gives up most of the lost time after a long frame. Otherwise, the game would run too fast while it catches up.
        if (now > Due + maxBehind) Due = IsSlow ? now - maxBehind : now;
    }
}
