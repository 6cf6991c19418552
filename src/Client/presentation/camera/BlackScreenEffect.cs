namespace Client;

/// <summary>Somebody's wish for a black screen. Times are milliseconds.</summary>
/// <param name="type">A <see cref="CameraBlackEffect.BlackType"/>.</param>
sealed record BlackScreenEffect(int type, int durationtime, int animId, Action? callback)
{
    public long gotime;

    public bool IsOver => durationtime < gotime;
}
