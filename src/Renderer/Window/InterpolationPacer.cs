using System.Diagnostics;

namespace Renderer;

/// <summary>
/// Decides when to draw interpolated images between two frames of the game: as many as the screen can show, or none if the machine is too slow or has
/// no graphics card.
/// </summary>
sealed class InterpolationPacer(NativeWindow window)
{
    /// <summary>Below this refresh rate, in Hz, there is hardly any time for interpolated images between the game's own frames.</summary>
    const int MinRefreshRate = 35;

    /// <summary>
    /// Each late image adds points to a score, and each image that is on time removes one point. Interpolation pauses when the score reaches the
    /// maximum.
    /// </summary>
    const int PointsPerLateImage = 4, MaxPoints = 20;

    const int PauseSeconds = 10;

    readonly bool hasGraphicsCard = !Gl.IsSoftware;
    /// <summary>The time between two refreshes of the screen.</summary>
    TimeSpan interval;
    long beganAt, pausedAt;
    int points;

    /// <summary>
    /// Whether interpolation is on. This can change during the game, for example when the player moves the window to a slower screen.
    /// </summary>
    public bool IsOn { get; private set; }

    public void Update(bool isWatched)
    {
        var refreshRate = hasGraphicsCard ? window.RefreshRate : 0;
        var isOn = isWatched && !IsPaused && refreshRate > MinRefreshRate;
        if (isOn) interval = TimeSpan.FromSeconds(1.0 / refreshRate);
        if (isOn == IsOn) return;
        IsOn = isOn;
        window.SetVerticalSync(isOn);
    }

    /// <summary>Returns how long to wait until the next interpolated image is due, or until the game's next frame if that comes first.</summary>
    /// <param name="left">The time until the game's next frame.</param>
    /// <returns>Zero or less if an interpolated image is due now.</returns>
    public TimeSpan WaitFor(TimeSpan left) => IsOn ? WaitFor(left, interval, Stopwatch.GetElapsedTime(beganAt)) : left;

    /// <param name="interval">The time between two refreshes of the screen.</param>
    /// <param name="elapsed">The time since the last image.</param>
    internal static TimeSpan WaitFor(TimeSpan left, TimeSpan interval, TimeSpan elapsed)
    {
        var wait = interval - TimeSpan.FromMilliseconds(1) - elapsed;
        return left > interval / 2 && wait < left ? wait : left;
    }

    public void BeginImage() => beganAt = Stopwatch.GetTimestamp();

    /// <summary>Checks whether the image was drawn in time. After several late ones, interpolation pauses for a while.</summary>
    public void EndImage()
    {
        if (!IsOn) return;
        points = Stopwatch.GetElapsedTime(beganAt) > interval * 1.5 ? points + PointsPerLateImage : Math.Max(0, points - 1);
        if (points < MaxPoints) return;
        (points, pausedAt) = (0, Stopwatch.GetTimestamp());
    }

    bool IsPaused => pausedAt != 0 && Stopwatch.GetElapsedTime(pausedAt).TotalSeconds < PauseSeconds;
}
