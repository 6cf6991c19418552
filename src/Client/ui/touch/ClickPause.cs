namespace Client;

/// <summary>
/// A pause in which a button ignores clicks because its action has just changed. Otherwise, players who click quickly would pay for the new action by
/// mistake.
/// </summary>
sealed class ClickPause
{
    const double Seconds = 1;

    double end;

    public bool IsRunning => World.Current.Clock.Time < end;

    public void Start() => end = World.Current.Clock.Time + Seconds;
}
