namespace Client;

/// <summary>A part of a cut-scene that changes the speed of the game along a curve. It starts some seconds after its node becomes visible.</summary>
public sealed class TimePlayableAsset : WoxComponent
{
    /// <summary>The speed of the game over time. On the curve's time axis, 0 is the start of this part of the cut-scene, and 1 is its end.</summary>
    [Authored] public Curve mCurve = new(new CurveKey(0, 1, 0, 0));
    [Authored] public float start, duration = 1;

    PlayableTime? playing;
    float elapsed;

    /// <summary>
    /// Starts and ends the change of speed. Time is measured in real time: if the game's speed is 0, game time would never reach the end.
    /// </summary>
    protected override void OnUpdate()
    {
        var before = elapsed;
        elapsed += World.Clock.UnscaledDelta;
        if (before <= start && elapsed > start) playing = new PlayableTime(mCurve, duration);
        if (elapsed > start + duration) Stop();
        else playing?.PrepareFrame(World.Clock);
    }

    protected override void onDisabled()
    {
        Stop();
        elapsed = 0;
    }

    void Stop()
    {
        if (playing is not null) World.Clock.TimeScale = 1;
        playing = null;
    }
}

/// <summary>Changes the speed of the game over time, as defined by a curve.</summary>
/// <param name="maxTime">The length of the curve in seconds.</param>
public sealed class PlayableTime(Curve mCurve, float maxTime)
{
    float curTime;

    public void PrepareFrame(Clock clock)
    {
        curTime += clock.UnscaledDelta;
        clock.TimeScale = mCurve.At(curTime / maxTime);
    }
}
