using Engine;

namespace Client.Tests.Core;

public class SchedulerTests : GameFixture
{
    readonly SchedulerManager scheduler;
    readonly List<string> runs = [];

    public SchedulerTests()
    {
        // Uses a scheduler of its own, so that jobs of the game's managers do not affect the test.
        scheduler = new Node("scheduler").Add<SchedulerManager>();
        World.Step();
    }

    int Job(string name, int interval = 0, bool noPause = false, Action? also = null) =>
        scheduler.register((_, _) => { runs.Add(name); also?.Invoke(); }, interval, noPause);

    [Theory]
    [InlineData(0, 12)]
    [InlineData(34, 12)]
    // A frame takes 34 ms, so a job with an interval of 100 ms runs in every third frame, after 102 ms. The next interval starts at that moment.
    [InlineData(100, 4)]
    [InlineData(103, 3)]
    public void Normal_jobs_run_when_their_interval_has_passed(int interval, int expected)
    {
        Job("job", interval);
        World.Run(12);
        Assert.Equal(expected, runs.Count);
    }

    [Fact]
    public void Pause_only_stops_normal_jobs()
    {
        Job("normal");
        Job("real", noPause: true);
        scheduler.pauseGame();
        World.Run(2);
        Assert.Equal(["real", "real"], runs);
        scheduler.resumeGame();
        World.Step();
        Assert.Equal(["real", "real", "normal", "real"], runs);
    }

    [Theory]
    [InlineData(25, 0)]
    [InlineData(0, 25)]
    public void Jobs_run_after_weeks(int daysBefore, int daysAsleep)
    {
        var time = TimeSpan.Zero;
        using var world = new World(new Clock(() => time.TotalSeconds));
        time += TimeSpan.FromDays(daysBefore);
        world.Step();
        new Node("later").Add<SchedulerManager>().register((_, _) => runs.Add("real"), 10, true);
        world.Step();
        runs.Clear();
        time += TimeSpan.FromDays(daysAsleep);
        for (var frame = 0; frame < 3; frame++)
        {
            time += TimeSpan.FromSeconds(Clock.SecondsPerFrame);
            world.Step();
        }
        World.Enter();
        Assert.Equal(["real", "real", "real"], runs);
    }

    /// <summary>If a wrong date is corrected during play, the game's clock counts the difference, which can be decades.</summary>
    [Fact]
    public void Town_time_still_counts_each_second_after_decades()
    {
        var time = 0.0;
        using var world = new World(new Clock(() => time));
        time += TimeSpan.FromDays(27 * 365).TotalSeconds;
        world.Step();
        var town = new ServerDataTimeManager();
        town.recv_server_day_init_s2c(new server_day_init_s2c { timestamp = 1000 });
        int[] seconds = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            time++;
            world.Step();
            return town.getCurrentTimeStamp();
        })];
        World.Enter();
        Assert.Equal([1001, 1002, 1003], seconds);
    }

    [Fact]
    public void Game_is_paused_until_every_pause_has_ended()
    {
        scheduler.pauseGame("a question");
        scheduler.pauseGame("a page");
        scheduler.resumeGame("a page");
        scheduler.resumeGame();
        Assert.True(scheduler.GetIsPause());
        Assert.Equal(0, World.Clock.TimeScale);
        scheduler.resumeGame("a question");
        Assert.Equal((false, 1), (scheduler.GetIsPause(), World.Clock.TimeScale));
    }

    [Fact]
    public void Removed_job_still_runs_in_the_current_pass_and_an_added_one_waits()
    {
        var later = 0;
        Job("first", also: () =>
        {
            if (runs.Count > 1) return;
            scheduler.unregister(later);
            Job("added");
            scheduler.unregister(Job("added and removed"));
        });
        later = Job("removed");
        World.Step();
        Assert.Equal(["first", "removed"], runs);
        runs.Clear();
        World.Step();
        Assert.Equal(["first", "added"], runs);
    }

    [Fact]
    public void Failing_job_ends_the_pass_and_is_repeated()
    {
        var fails = true;
        Job("failing", 100, also: () => { if (fails) throw new InvalidOperationException("broken job"); });
        Job("after");
        World.Run(3);
        Assert.Equal(["after", "after", "failing"], runs);
        Assert.Contains(Errors, e => e.Contains("broken job"));
        fails = false;
        World.Step();
        Assert.Equal(["after", "after", "failing", "failing", "after"], runs);
    }

    [Fact]
    public void Job_handles_wrap_around_and_skip_active_ones()
    {
        var first = Job("kept");
        for (var i = first; i < SchedulerManager.MAX_HANDLER_INDEX; i++) scheduler.unregister(Job("passing"));
        var wrapped = Job("wrapped");
        Assert.Equal(first + 1, wrapped);
        Assert.Equal(1, first);
    }

    [Fact]
    public void Time_scales_are_multiplied_and_applied_after_a_pause()
    {
        scheduler.setGameScale(0.05f, true);
        Assert.Equal(0.1f, World.Clock.TimeScale);
        scheduler.setGameScale(1.5f, true);
        scheduler.setGameScale(2f, false);
        Assert.Equal(3f, World.Clock.TimeScale);
        scheduler.pauseGame();
        scheduler.setGameScale(4f, false);
        Assert.Equal(0f, World.Clock.TimeScale);
        scheduler.resumeGame();
        Assert.Equal(1.5f, World.Clock.TimeScale);
        scheduler.resumeScale();
        Assert.Equal(1f, World.Clock.TimeScale);
    }
}
