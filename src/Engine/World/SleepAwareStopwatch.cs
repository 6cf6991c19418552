namespace Engine;

/// <summary>Seconds that have passed, also while the machine slept: on some systems a stopwatch sleeps, too.</summary>
/// <param name="watch">Seconds of a stopwatch.</param>
/// <param name="date">What the machine's clock shows, which may be set at any time.</param>
public sealed class SleepAwareStopwatch(Func<double> watch, Func<DateTime> date)
{
    /// <summary>Less is no sleep: the two never go quite alike.</summary>
    const double ShortestSleep = 5;

    (double Awake, DateTime Date) last = (watch(), date());
    double slept;

    public double Seconds
    {
        get
        {
            var now = (Awake: watch(), Date: date());
            var missed = (now.Date - last.Date).TotalSeconds - (now.Awake - last.Awake);
            if (missed > ShortestSleep) slept += missed;
            last = now;
            return now.Awake + slept;
        }
    }
}
