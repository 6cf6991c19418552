namespace StandIn.Tests;

public sealed class SeasonalEventTests : RoleFixture
{
    sealed class RecordingEvent(Season season) : IFeature, ISeasonalEvent
    {
        public readonly List<(string What, int Hours)> Entries = [];
        public Season Season => season;
        public int MinLevel => 5;
        public UnclaimedRewards Unclaimed(Role role) => UnclaimedRewards.Nothing;
        public void Begin(Role role) => Entries.Add(("begins", role.During<Hours>(season).Count));
        public void End(Role role) => Entries.Add(("ends", role.During<Hours>(season).Count));
    }

    public sealed class Hours
    {
        public int Count;
    }

    public static readonly TheoryData<Season> Seasons = new(EventCalendar.Pass, EventCalendar.CheckIn, EventCalendar.Spending, EventCalendar.Rebates, EventCalendar.LimitedTower, EventCalendar.EventDungeon);

    [Theory]
    [MemberData(nameof(Seasons))]
    public void Each_event_period_starts_and_ends_once_and_ends_before_the_next_one_starts(Season season)
    {
        var vigil = new RecordingEvent(season);
        WithRole(role =>
        {
            role[RoleKey.Level] = vigil.MinLevel;
            // Starts half an hour before an event begins. The test checks once an hour, so no check is close to the start or the end of an event.
            Servers.Clock.Ahead += TimeSpan.FromSeconds(season.UntilNext(role.Game) - 1800);
            for (var hour = 0; hour <= 52 * 7 * 24; hour++) AdvanceClock(role, vigil, TimeSpan.FromHours(1));
        });
        var times = 52 * Season.Week / season.Interval;
        Assert.Equal(2 * times + 1, vigil.Entries.Count);
        for (var i = 0; i < times; i++) Assert.Equal([("begins", 0), ("ends", season.Length / 3600)], vigil.Entries[(2 * i)..(2 * i + 2)]);
    }

    [Fact]
    public void Returning_player_finishes_the_old_event_and_joins_the_next_at_the_required_level()
    {
        var vigil = new RecordingEvent(EventCalendar.Spending);
        WithRole(role =>
        {
            Servers.Clock.Ahead += TimeSpan.FromSeconds(vigil.Season.UntilNext(role.Game));
            AdvanceClock(role, vigil, TimeSpan.FromHours(1));
            Assert.Empty(vigil.Entries);
            role[RoleKey.Level] = vigil.MinLevel;
            for (var i = 0; i < 3; i++) AdvanceClock(role, vigil, TimeSpan.FromHours(1));
            // The player returns after the event has begun again. A different feature has already created the player's counter for the new event.
            Servers.Clock.Ahead += TimeSpan.FromSeconds(2 * vigil.Season.Interval);
            role.During<Hours>(vigil.Season).Count = 0;
            AdvanceClock(role, vigil, TimeSpan.Zero);
        });
        Assert.Equal([("begins", 1), ("ends", 4), ("begins", 0)], vigil.Entries);
    }

    /// <summary>Moves the clock and updates the player's events. If the event is running, adds 1 to the player's counter for this event.</summary>
    void AdvanceClock(Role role, RecordingEvent vigil, TimeSpan time)
    {
        Servers.Clock.Ahead += time;
        role.Game.Features.Add(vigil);
        role.Game.Get<SeasonalEvents>().CatchUp(role);
        role.Game.Features.Remove(vigil);
        if (vigil.Season.At(role.Game).State == Season.Running) role.During<Hours>(vigil.Season).Count++;
    }
}
