namespace Renderer.Tests;

public sealed class InterpolationPacerTests
{
    [Theory]
    [InlineData(60)]
    [InlineData(120)]
    [InlineData(144)]
    [InlineData(240)]
    public void Screen_shows_a_new_image_at_nearly_every_refresh(int refreshRate)
    {
        var (interval, frame, drawing) = (TimeSpan.FromSeconds(1.0 / refreshRate), TimeSpan.FromSeconds(1.0 / 30), TimeSpan.FromMilliseconds(1));
        var (now, due, beganAt) = (TimeSpan.Zero, TimeSpan.Zero, TimeSpan.Zero);
        var (images, refresh) = (0, 0);
        while (now < TimeSpan.FromSeconds(1))
        {
            var left = due - now;
            var wait = left > TimeSpan.Zero ? InterpolationPacer.WaitFor(left, interval, now - beganAt) : left;
            if (wait > TimeSpan.Zero)
            {
                // A thread sleeps for whole milliseconds, and a little longer than it should.
                now += TimeSpan.FromMilliseconds((int)wait.TotalMilliseconds + 0.1);
                continue;
            }
            if (left <= TimeSpan.Zero) due += frame;
            beganAt = now;
            now += drawing;
            images++;
            // The screen shows one image at each refresh. The driver lets one more wait.
            refresh = Math.Max(refresh + 1, (int)Math.Ceiling(now / interval));
            if (now < (refresh - 1) * interval) now = (refresh - 1) * interval;
        }
        Assert.InRange(images, refreshRate * 0.95, refreshRate + 2);
    }
}
