namespace Client;

/// <summary>A request for a black screen. Times are in milliseconds.</summary>
/// <param name="type">A <see cref="CameraBlackEffect.BlackType"/>.</param>
sealed record BlackScreenEffect(int type, int durationtime, int animId, Action? callback)
{
    public long gotime;

    public bool IsOver => durationtime < gotime;
}
