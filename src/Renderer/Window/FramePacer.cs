using Engine;

namespace Renderer;

/// <summary>
/// Tells when the next frame is due. Where each picture takes longer than a frame may, some frames go without one:
/// the game runs as fast as elsewhere, and only its pictures are fewer.
/// </summary>
sealed class FramePacer
{
    static readonly TimeSpan step = TimeSpan.FromSeconds(Clock.Step), maxBehind = TimeSpan.FromSeconds(0.25);

    /// <summary>How long the last ones took: a single long one, as while something loads, says nothing about the machine.</summary>
    readonly TimeSpan[] frames = new TimeSpan[3];
    int count;
    TimeSpan began;
    /// <summary>How long the frames since the last picture took.</summary>
    TimeSpan unseen;

    public TimeSpan Due { get; private set; }

    bool IsSlow => frames.Min() > step;

    public void Start(TimeSpan now) => Due = now;

    /// <returns>Whether the frame that begins now needs no picture. The player never waits for one more than twice as long as it takes.</returns>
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
        // After a long frame the game goes on from now instead of hurrying.
        if (now > Due + maxBehind) Due = IsSlow ? now - maxBehind : now;
    }
}
