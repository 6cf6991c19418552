namespace Client;

/// <summary>Changes the speed of the game along a curve, as a clip of a cut-scene. Starts some seconds after its node is shown.</summary>
public sealed class TimePlayableAsset : WoxComponent
{
    /// <summary>The speed of the game, from the clip's start at 0 to its end at 1.</summary>
    [Authored] public Curve mCurve = new(new CurveKey(0, 1, 0, 0));
    [Authored] public float start, duration = 1;

    PlayableTime? playing;
    float waited;

    /// <summary>Starts and ends the clip. Counts unscaled time, because a clip that slows the game down to 0 would otherwise never end.</summary>
    protected override void OnUpdate()
    {
        var before = waited;
        waited += World.Clock.UnscaledDelta;
        if (before <= start && waited > start) playing = new PlayableTime(mCurve, duration);
        if (waited > start + duration) Stop();
        else playing?.PrepareFrame(World.Clock);
    }

    protected override void onDisabled()
    {
        Stop();
        waited = 0;
    }

    void Stop()
    {
        if (playing is not null) World.Clock.TimeScale = 1;
        playing = null;
    }
}

/// <summary>The state of a clip that changes the game's speed.</summary>
/// <param name="maxTime">The clip's length in seconds.</param>
public sealed class PlayableTime(Curve mCurve, float maxTime)
{
    float curTime;

    public void PrepareFrame(Clock clock)
    {
        curTime += clock.UnscaledDelta;
        clock.TimeScale = mCurve.At(curTime / maxTime);
    }
}
