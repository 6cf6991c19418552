namespace StandIn.Tests;

public sealed class GreetingTests : RoleFixture
{
    [Fact]
    public async Task Heroes_greet_the_player_a_few_times_per_period_and_gain_trust()
    {
        long[] heroes = WithRole(role => role.Company.Heroes.Select(hero => hero.Id).Append(role.Join(20301).Id).ToArray());
        // Fetches the task updates for the new hero now, so that the response below does not contain them.
        WithRole(static role => role.Report(default));
        await Player.Ask(null);
        var answer = await Player.Ask(new camp_interactive_do_c2s(heroes[0]));
        Assert.Equal([typeof(camp_interactive_update_today_times_s2c), typeof(camp_interactive_update_times_in_period_s2c), typeof(camp_interactive_update_heroids_in_period_s2c),
            typeof(intimacy_update_intimacy_s2c), typeof(camp_interactive_do_success_s2c)], answer.Select(message => message.GetType()));
        Assert.Equal(WithRole(role => role.Hero(heroes[0]).Trust), answer.OfType<camp_interactive_do_success_s2c>().Single().add_intimacy);
        await AssertRefused<camp_interactive_error_s2c>(new camp_interactive_do_c2s(heroes[0]));
        await AssertRefused<camp_interactive_error_s2c>(new camp_interactive_do_c2s(12345));
        foreach (var hero in heroes[1..3]) await Ask<camp_interactive_do_success_s2c>(new camp_interactive_do_c2s(hero));
        await AssertRefused<camp_interactive_error_s2c>(new camp_interactive_do_c2s(heroes[3]));

        // When a new period starts, the client redraws its speech bubbles. Midnight also starts a period, so the response can contain several
        // messages about new periods. The client uses only the last one.
        Servers.Clock.Ahead += TimeSpan.FromHours(2);
        Assert.Equal((0, 2), (await Player.Ask(null)).OfType<camp_interactive_update_times_in_period_s2c>().Select(update => ((int)update.times_in_period, (int)update.type)).Last());
        await Ask<camp_interactive_do_success_s2c>(new camp_interactive_do_c2s(heroes[0]));
    }
}
