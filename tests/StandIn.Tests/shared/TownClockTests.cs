namespace StandIn.Tests;

public sealed class TownClockTests : RoleFixture
{
    const int Hour = 3600;

    static readonly TimeZoneInfo tokyo = CreateTimeZone("Tokyo", 9), losAngeles = CreateTimeZone("Los Angeles", -8), delhi = CreateTimeZone("Delhi", 5.5);

    int Days => WithRole(static role => role.State<RoleRecord>().LoginDays);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Clock_set_back_over_midnight_counts_no_day_twice(bool startAnew)
    {
        await AdvanceClock(TimeSpan.FromHours(12) + TimeSpan.FromSeconds(2));
        Assert.Equal(2, Days);
        var (before, now) = (WithRole(static role => role.Count(ResourceTypeDefine.GOLD)), WithRole(static role => role.Game.Now));
        await AdvanceClock(TimeSpan.FromSeconds(-4));
        if (startAnew) await Servers.Restart();
        await AdvanceClock(TimeSpan.FromSeconds(4));
        await AdvanceClock(TimeSpan.FromHours(2));
        Assert.Equal(2, Days);
        Assert.Equal(before, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        Assert.InRange(WithRole(static role => role.Game.Now) - now, 2 * Hour, 2 * Hour + 10);
    }

    /// <summary>
    /// The clock was set a year ahead and then back. Each evening must still bring a new day, even if less than 24 hours have passed since the
    /// previous evening.
    /// </summary>
    [Fact]
    public async Task Clock_set_a_year_ahead_and_back_loses_no_rewards()
    {
        WithRole(static role => role.Write(Mail.NoRoom, [new rw(ResourceTypeDefine.GOLD, 7, 0)]));
        await RestartAfter(TimeSpan.FromDays(365));
        await RestartAfter(TimeSpan.FromDays(-365) + TimeSpan.FromHours(1));
        var days = Days;
        for (var evening = 1; evening <= 5; evening++)
        {
            await RestartAfter(TimeSpan.FromHours(23));
            Assert.Equal(days + evening, Days);
        }
        Assert.Contains(WithRole(static role => role.State<Mailbox>().Letters), static letter => letter.Items is [{ count: 7 }]);
        // The game's date is still ahead of the real one. While the player is away, the difference becomes smaller.
        var ahead = WithRole(static role => role.Game.Now) - Servers.Clock.GetUtcNow().ToUnixTimeSeconds();
        await RestartAfter(TimeSpan.FromDays(30));
        Assert.InRange(ahead - (WithRole(static role => role.Game.Now) - Servers.Clock.GetUtcNow().ToUnixTimeSeconds()), 28 * Season.Day, 30 * Season.Day);
    }

    /// <summary>A new player begins with an impossible date. The right one must not end the events of the first days.</summary>
    [Theory]
    [InlineData(1970, true)]
    [InlineData(2019, true)]
    [InlineData(2019, false)]
    [InlineData(2099, true)]
    public async Task Wrong_system_clock_costs_a_new_player_nothing(int year, bool startAnew)
    {
        await using var servers = await Servers.Start();
        var right = servers.Clock.Ahead;
        await servers.WhileDown(() =>
        {
            Directory.Delete(Path.Combine(servers.Folder, "state"), recursive: true);
            servers.Clock.Ahead = new DateTimeOffset(year, 1, 1, 0, 0, 5, default) - DateTimeOffset.UtcNow;
        });
        var player = await Player.CreateInGame(servers, "Early");
        servers.Host.Server.Run(game => game.Role(player.RoleId)[RoleKey.Stamina] = 0);
        servers.Clock.Ahead = right;
        if (startAnew) await servers.Restart();
        else await player.Ask(new client_back_home_c2s());
        await player.LogIn();
        Assert.NotEmpty((await player.Enter(player.RoleId)).OfType<init_role_finish_s2c>());
        Assert.Equal((1, false), servers.Host.Server.Run(game => (game.Role(player.RoleId).DaysSinceCreation, game.Role(player.RoleId).State<CarnivalProgress>().IsOver)));
        Assert.Equal(servers.Clock.GetUtcNow().ToUnixTimeSeconds(), servers.Host.Server.Run(static game => game.Now), 5.0);
        Assert.DoesNotContain(servers.Lines, static line => line.Contains("FAILED"));
    }

    /// <summary>A computer without a clock battery starts with an old date, and gets the right one during play. This must not move the town ahead.</summary>
    [Theory]
    [InlineData(-5 * 365)]
    [InlineData(-2)]
    [InlineData(-0.1)]
    public async Task Town_keeps_its_date_if_the_system_clock_is_corrected_during_play(double wrongBy)
    {
        var before = WithRole(static role => role.Game.Now);
        await RestartAfter(TimeSpan.FromDays(wrongBy));
        Servers.Clock.Ahead += TimeSpan.FromDays(-wrongBy) + TimeSpan.FromMinutes(1);
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<server_day_init_s2c>());
        Assert.InRange(WithRole(static role => role.Game.Now) - before, 0, Season.Day);
        await RestartAfter(TimeSpan.FromDays(2));
        Assert.InRange(WithRole(static role => role.Game.Now) - before, 2 * Season.Day, 2 * Season.Day + Hour);
    }

    /// <summary>
    /// The game's date is two days ahead, because the system clock once was. If the computer is off or asleep for more than a day, this must not count
    /// as a correction of its clock.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Town_that_is_two_days_ahead_gets_a_new_day_after_a_night(bool startAnew)
    {
        await RestartAfter(TimeSpan.FromDays(2));
        await RestartAfter(TimeSpan.FromDays(-2) + TimeSpan.FromHours(1));
        var (days, night) = (Days, TimeSpan.FromHours(26));
        await (startAnew ? RestartAfter(night) : AdvanceClock(night));
        Assert.Equal(days + 1, Days);
    }

    /// <summary>
    /// One of the two players owns a lot, so the test covers everything that grows with time, such as the town, the heroes and the guild.
    /// </summary>
    [Fact]
    public async Task Player_can_return_after_ten_years()
    {
        var rich = Servers.Host.Server.Run(static game => SampleLogin.PlayerOf(game, "rich", "Rich"));
        Servers.Host.Server.Run(game =>
        {
            game.Role(Player.RoleId).UpgradeTown(8);
            game.Store.Get<Account>(Account.DocumentOf(game.Role(rich).Account.Uid)).Roles.Remove(rich);
            var account = game.Role(Player.RoleId).Account;
            game.Role(rich).State<RoleRecord>().Account = account.Uid;
            account.Roles.Add(rich);
        });
        foreach (var role in (long[])[rich, Player.RoleId])
        {
            await Player.LogIn();
            await Player.Enter(role);
            Servers.Host.Server.Run(game => game.Role(role)[RoleKey.Stamina] = 1);
        }
        Servers.Clock.Ahead += TimeSpan.FromDays(3400);
        foreach (var role in (long[])[rich, Player.RoleId])
        {
            await Player.LogIn();
            Assert.NotEmpty((await Player.Enter(role)).OfType<init_role_finish_s2c>());
            Assert.InRange(Servers.Host.Server.Run(game => game.Role(role)[RoleKey.Stamina]), 50, 10_000);
        }
        Assert.DoesNotContain(Servers.Lines, static line => line.Contains("FAILED"));
    }

    /// <summary>
    /// The game uses the time zone of the player's machine. If a player travels west, the clock goes back, but a day that is over must not begin
    /// again.
    /// </summary>
    [Fact]
    public async Task Hours_and_days_follow_the_players_time_zone()
    {
        var created = WithRole(static role => role.State<RoleRecord>().CreationTime);
        // It is noon in Greenwich, and 21:00 in Tokyo.
        await SetTimeZone(tokyo);
        Assert.Equal((21, 9, 1), (WithRole(static role => role.Game.Date.Hour), (await LogInAndGetDay()).timezone, Days));
        await AdvanceClock(TimeSpan.FromHours(4));
        Assert.Equal((1, 2), (WithRole(static role => role.Game.Date.Hour), Days));
        await SetTimeZone(losAngeles);
        Assert.Equal((1, 2), (WithRole(static role => role.Game.Date.Hour), Days));
        await AdvanceClock(TimeSpan.FromHours(16));
        Assert.Equal((0, 2), (WithRole(static role => role.Game.Date.Hour), Days));
        await AdvanceClock(TimeSpan.FromDays(1));
        Assert.Equal(3, Days);
        await SetTimeZone(delhi);
        var greeting = await LogInAndGetDay();
        Assert.Equal(330, greeting.timezone);
        Assert.Equal(created, WithRole(static role => role.State<RoleRecord>().CreationTime));
    }

    /// <summary>The player is created in Tokyo at two in the morning, and then travels to Greenwich, where it is still the previous day.</summary>
    [Fact]
    public async Task Time_zone_change_does_not_shorten_the_first_days()
    {
        await SetTimeZone(tokyo);
        await AdvanceClock(TimeSpan.FromHours(5));
        var traveller = await Player.CreateInGame(Servers, "Traveller");
        Servers.Clock.Zone = TimeZoneInfo.Utc;
        await AdvanceClock(TimeSpan.FromHours(24 + 8));
        Assert.Equal((1, 2), Servers.Host.Server.Run(game => (game.Date.Hour, game.Role(traveller.RoleId).DaysSinceCreation)));
    }

    /// <summary>For players who travel west as fast as the sun, it is noon all day.</summary>
    [Fact]
    public async Task Travelling_west_gives_only_one_noon_meal()
    {
        UnlockFeature(FunctionOpenDefine.FUNC_GAINPHYSICAL);
        await AdvanceClock(TimeSpan.FromMinutes(5));
        WithRole(static role => role.State<Meals.MealState>().ReadyMeals.Clear());
        for (var west = 1; west <= 6; west++)
        {
            Servers.Clock.Zone = CreateTimeZone($"{west} hours", -west);
            await AdvanceClock(TimeSpan.FromHours(1));
        }
        Assert.Empty(WithRole(static role => role.State<Meals.MealState>().ReadyMeals));
    }

    [Fact]
    public async Task Client_is_told_about_daylight_saving_time()
    {
        Servers.Clock.Zone = SummerTimeZone(0, 60);
        Assert.Equal(1, (await Ask<server_day_init_s2c>(new client_back_home_c2s())).timezone);
        Assert.Empty((await Player.Ask(new client_back_home_c2s())).OfType<server_day_init_s2c>());
        Servers.Clock.Ahead += TimeSpan.FromHours(2);
        Assert.Equal(2, (await Ask<server_day_init_s2c>(new client_back_home_c2s())).timezone);
    }

    /// <summary>
    /// The end of an event must not move when daylight saving time begins or ends, because players who are in the game have already received the
    /// remaining time.
    /// </summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(-60, 1)]
    public void Event_ends_at_midnight_despite_daylight_saving_time(int begins, int ends)
    {
        Servers.Clock.Zone = SummerTimeZone(begins, ends);
        var (zone, end) = WithRole(static role => (role.Game.Zone, EventCalendar.Pass.Span(role.Game).End));
        Servers.Clock.Ahead += TimeSpan.FromDays(2);
        Assert.NotEqual(zone, WithRole(static role => role.Game.Zone));
        Assert.Equal((end, TimeSpan.Zero), WithRole(static role => EventCalendar.Pass.Span(role.Game).End is var newEnd ? (newEnd, role.Game.DateOf(newEnd).TimeOfDay) : default));
    }

    /// <summary>A new player logs in before daylight saving time begins or ends. The countdowns must allow for this change.</summary>
    [Theory]
    [InlineData(1, 60)]
    [InlineData(-60, 1)]
    public async Task Countdowns_end_at_midnight_despite_daylight_saving_time(int begins, int ends)
    {
        Servers.Clock.Zone = SummerTimeZone(begins, ends);
        await Player.LogIn();
        var messages = await Player.Enter(Player.RoleId);
        int[] countdowns = [messages.OfType<novice_init_s2c>().Single().left_sec + 2, .. messages.OfType<group_purchase_init_s2c>().Single().list.Select(static pack => pack.left_sec).Where(static left => left > 0)];
        var now = WithRole(static role => role.Game.Now);
        Assert.All(countdowns, left => Assert.Equal(TimeSpan.Zero, TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(now + left), Servers.Clock.Zone).TimeOfDay));
    }

    /// <summary>The check-in event runs from Friday to Tuesday. Daylight saving time ends on the Sunday between them.</summary>
    [Fact]
    public async Task Dates_of_an_event_do_not_move_when_daylight_saving_time_ends()
    {
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.CheckIn.UntilNext(role.Game))) + TimeSpan.FromHours(12);
        var friday = Servers.Clock.GetUtcNow().Date;
        Servers.Clock.Zone = SummerTimeZone(-60, 2);
        for (var day = 0; day < 4; day++)
        {
            await Player.LogIn();
            var shown = (await Player.Enter(Player.RoleId)).OfType<three_checkin_init_s2c>().Single();
            Assert.Equal((friday.Day, friday.AddDays(4).Day), (shown.start_date.day, shown.end_date.day));
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
        }
    }

    /// <summary>A time zone whose summer time begins and ends at two in the afternoon.</summary>
    /// <param name="begins">The start of summer time, in days from now.</param>
    /// <param name="ends">The end of summer time, in days from now.</param>
    TimeZoneInfo SummerTimeZone(int begins, int ends)
    {
        var today = Servers.Clock.GetUtcNow().Date;
        return TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromHours(1), "Here", "Here", "Here in summer",
            [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(today.AddYears(-1), today.AddYears(1), TimeSpan.FromHours(1), On(today.AddDays(begins)), On(today.AddDays(ends)))]);

        static TimeZoneInfo.TransitionTime On(DateTime day) =>
            TimeZoneInfo.TransitionTime.CreateFixedDateRule(new DateTime(1, 1, 1, 14, 0, 0), day.Month, day.Day);
    }

    static TimeZoneInfo CreateTimeZone(string name, double hours) => TimeZoneInfo.CreateCustomTimeZone(name, TimeSpan.FromHours(hours), name, name);

    async Task SetTimeZone(TimeZoneInfo zone)
    {
        Servers.Clock.Zone = zone;
        await Player.Ask(new client_back_home_c2s());
    }

    async Task<server_day_init_s2c> LogInAndGetDay()
    {
        await Player.LogIn();
        return (await Player.Enter(Player.RoleId)).OfType<server_day_init_s2c>().Last();
    }

    async Task AdvanceClock(TimeSpan time)
    {
        Servers.Clock.Ahead += time;
        await Player.Ask(new client_back_home_c2s());
    }

    async Task RestartAfter(TimeSpan time)
    {
        Servers.Clock.Ahead += time;
        await Servers.Restart();
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        await Player.Ask(new client_back_home_c2s());
    }
}
