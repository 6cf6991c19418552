using System.Diagnostics;
using Engine;

namespace Renderer;

/// <summary>
/// Decides when there is time to draw another picture between two frames of the game. As many are drawn as the screen can show, as long as the
/// machine keeps up. Without a graphics card there are none.
/// </summary>
sealed class InterpolationPacer(NativeWindow window)
{
    const int LongWait = 10, MaxLate = 20, Late = 4;
    /// <summary>The refresh rate, in Hz, up to which a screen hardly shows more pictures than the game has frames.</summary>
    const int LowRefreshRate = 35;

    readonly bool hasCard = !DriverMemory.IsDrawnByProcessor;
    TimeSpan rhythm;
    /// <summary>The refresh rate of the screen in Hz.</summary>
    float refreshRate;
    long began, restsSince;
    int late, frames;

    /// <summary>
    /// Whether pictures are drawn between frames, in time with the screen. This can change when the player moves the window to another screen.
    /// </summary>
    public bool IsOn { get; private set; }

    public void Follow(bool isWatched)
    {
        // Only once a second, because asking the system takes a while.
        if (hasCard && frames++ % Clock.FramesPerSecond == 0) refreshRate = window.RefreshRate;
        var isOn = isWatched && !Rests && refreshRate > LowRefreshRate;
        if (isOn) rhythm = TimeSpan.FromSeconds(1.0 / refreshRate);
        if (isOn == IsOn) return;
        IsOn = isOn;
        window.SetVerticalSync(isOn);
    }

    /// <summary>Whether the next frame is far enough away, and the screen is ready for another picture.</summary>
    public bool HasTime(TimeSpan left) => IsOn && left > rhythm / 2 && Stopwatch.GetElapsedTime(began) > rhythm - TimeSpan.FromMilliseconds(1);

    public void BeginFrame() => began = Stopwatch.GetTimestamp();

    /// <summary>After several late pictures, there are no more between frames for a while.</summary>
    public void EndFrame()
    {
        if (!IsOn) return;
        late = Stopwatch.GetElapsedTime(began) > rhythm * 1.5 ? late + Late : Math.Max(0, late - 1);
        if (late < MaxLate) return;
        (late, restsSince) = (0, Stopwatch.GetTimestamp());
    }

    bool Rests => restsSince != 0 && Stopwatch.GetElapsedTime(restsSince).TotalSeconds < LongWait;
}
