namespace Engine;

/// <summary>A stopwatch that also counts the time for which the machine sleeps. On some systems, a normal stopwatch does not.</summary>
/// <param name="watch">Returns the seconds of a normal stopwatch.</param>
/// <param name="date">Returns the system time, which can be changed at any time.</param>
public sealed class SleepAwareStopwatch(Func<double> watch, Func<DateTime> date)
{
    /// <summary>
    /// The minimum difference between the two clocks that counts as sleep, in seconds. Smaller differences are normal, since the clocks never run at
    /// exactly the same speed.
    /// </summary>
    const double MinSleep = 5;

    (double Awake, DateTime Date) last = (watch(), date());
    double sleptSeconds;

    public double Seconds
    {
        get
        {
            var now = (Awake: watch(), Date: date());
            var missed = (now.Date - last.Date).TotalSeconds - (now.Awake - last.Awake);
            if (missed > MinSleep) sleptSeconds += missed;
            last = now;
            return now.Awake + sleptSeconds;
        }
    }
}
