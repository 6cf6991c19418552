namespace Renderer;

/// <summary>
/// Decides when the next frame is due. If drawing takes longer than a frame may, some frames are not drawn, so that the game keeps its speed.
/// </summary>
sealed class FramePacer
{
    static readonly TimeSpan step = TimeSpan.FromSeconds(Clock.Step), maxBehind = TimeSpan.FromSeconds(0.25);

    /// <summary>The time that the last drawn frames took. A single long one, such as during loading, says nothing about the machine.</summary>
    readonly TimeSpan[] frames = new TimeSpan[3];
    int count;
    TimeSpan began;
    /// <summary>The time that the frames since the last drawn one took.</summary>
    TimeSpan unseen;

    public TimeSpan Due { get; private set; }

    bool IsSlow => frames.Min() > step;

    public void Start(TimeSpan now) => Due = now;

    /// <returns>Whether the frame that begins now should not be drawn. The player never waits for a frame for more than twice the time that it takes.</returns>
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
        // After a long frame, the game does not hurry to make up for all the lost time.
        if (now > Due + maxBehind) Due = IsSlow ? now - maxBehind : now;
    }
}
