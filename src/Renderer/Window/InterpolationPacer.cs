using System.Diagnostics;
using Engine;

namespace Renderer;

/// <summary>
/// Tells when there is time for a picture between two frames of the game: as often as the screen shows one, as long as the machine
/// keeps up. Without a graphics card there is none.
/// </summary>
sealed class InterpolationPacer(NativeWindow window)
{
    const int LongWait = 10, MaxLate = 20, Late = 4;
    /// <summary>A screen that shows hardly more pictures than the game has frames.</summary>
    const int LowRefreshRate = 35;

    readonly bool hasCard = !DriverMemory.IsDrawnByProcessor;
    TimeSpan rhythm;
    /// <summary>Of the screen in a second.</summary>
    float refreshRate;
    long began, restsSince;
    int late, frames;

    /// <summary>Pictures wait for the screen meanwhile. The player may pull the window to another one.</summary>
    public bool IsOn { get; private set; }

    public void Follow(bool isWatched)
    {
        // Asking the system takes a while.
        if (hasCard && frames++ % Clock.FramesPerSecond == 0) refreshRate = window.RefreshRate;
        var isOn = isWatched && !Rests && refreshRate > LowRefreshRate;
        if (isOn) rhythm = TimeSpan.FromSeconds(1.0 / refreshRate);
        if (isOn == IsOn) return;
        IsOn = isOn;
        window.SetVerticalSync(isOn);
    }

    /// <summary>The next frame comes in a while, and the screen is ready for a picture.</summary>
    public bool HasTime(TimeSpan left) => IsOn && left > rhythm / 2 && Stopwatch.GetElapsedTime(began) > rhythm - TimeSpan.FromMilliseconds(1);

    public void BeginFrame() => began = Stopwatch.GetTimestamp();

    /// <summary>Whoever is late again and again has a rest, and then tries anew.</summary>
    public void EndFrame()
    {
        if (!IsOn) return;
        late = Stopwatch.GetElapsedTime(began) > rhythm * 1.5 ? late + Late : Math.Max(0, late - 1);
        if (late < MaxLate) return;
        (late, restsSince) = (0, Stopwatch.GetTimestamp());
    }

    bool Rests => restsSince != 0 && Stopwatch.GetElapsedTime(restsSince).TotalSeconds < LongWait;
}
