namespace Engine.Tests;

public class SleepAwareStopwatchTests
{
    [Fact]
    public void Sleep_counts_but_setting_back_the_clock_does_not()
    {
        var (awake, date) = (0.0, new DateTime(2026, 3, 1, 22, 0, 0));
        var watch = new SleepAwareStopwatch(() => awake, () => date);
        Pass(10, 10.4);
        Assert.Equal(10, watch.Seconds);
        // The computer sleeps for eight hours, which must count as well.
        Pass(1, 28_801);
        Assert.Equal(28_811, watch.Seconds);
        Pass(5, -3595);
        Assert.Equal(28_816, watch.Seconds);

        void Pass(double seconds, double shown) => (awake, date) = (awake + seconds, date.AddSeconds(shown));
    }
}
