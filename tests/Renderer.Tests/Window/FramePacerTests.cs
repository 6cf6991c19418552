namespace Renderer.Tests;

public sealed class FramePacerTests
{
    /// <param name="picture">The time to draw a frame, in milliseconds.</param>
    /// <param name="seen">The minimum number of frames that are drawn in ten seconds.</param>
    [Theory]
    [InlineData(10, 299)]
    [InlineData(100, 80)]
    [InlineData(200, 35)]
    public void Slow_rendering_does_not_slow_down_the_game(int picture, int seen)
    {
        var (frames, pictures) = Play(_ => picture);
        Assert.InRange(frames, 285, 305);
        Assert.InRange(pictures, seen, 305);
    }

    [Fact]
    public void Single_slow_frame_causes_no_other_to_be_skipped()
    {
        var (frames, pictures) = Play(static frame => frame % 50 == 0 ? 200 : 10);
        Assert.Equal(frames, pictures);
    }

    [Fact]
    public void Very_slow_computer_still_draws_frames()
    {
        var (_, pictures) = Play(static _ => 300, frame: 60);
        Assert.InRange(pictures, 12, 34);
    }

    /// <summary>Simulates ten seconds on a machine that always continues immediately if the next frame is due.</summary>
    static (int Frames, int Pictures) Play(Func<int, int> picture, int frame = 4)
    {
        var (pace, now, frames, pictures) = (new FramePacer(), TimeSpan.Zero, 0, 0);
        while (now < TimeSpan.FromSeconds(10))
        {
            var isLeftOut = pace.Begin(now);
            now += TimeSpan.FromMilliseconds(frame + (isLeftOut ? 0 : picture(frames)));
            pace.End(now, !isLeftOut);
            if (pace.Due > now) now = pace.Due;
            frames++;
            if (!isLeftOut) pictures++;
        }
        return (frames, pictures);
    }
}
