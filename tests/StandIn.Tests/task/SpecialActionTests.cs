using Client;

namespace StandIn.Tests;

/// <summary>Tests the weekend fair.</summary>
public sealed class SpecialActionTests : RoleFixture
{
    const int Power = 800002, Guests = 800005;

    [Fact]
    public async Task Fair_starts_on_Friday_ends_on_Monday_and_pays_each_task_once()
    {
        Own(role => role[RoleKey.Level] = 16);
        await GoTo(DayOfWeek.Thursday);
        await Refused<special_action_error_s2c>(new special_action_recv_c2s(Power));
        await GoTo(DayOfWeek.Friday);
        await Refused<special_action_error_s2c>(new special_action_recv_c2s(Power));

        Own(role =>
        {
            role.Did(Deed.SpentPower, 300);
            role.Did(Deed.DidDuty, 12);
        });
        var rewards = (await Ask<special_action_recv_suc_s2c>(new special_action_recv_c2s(Guests))).rewards;
        // Both rewards are paid, although the table has the second one in a separate column.
        Assert.Equal([2, 3101], rewards.Select(static reward => reward.protoid));
        await Refused<special_action_error_s2c>(new special_action_recv_c2s(Guests));

        var answer = await GoTo(DayOfWeek.Monday);
        Assert.Single(answer.OfType<special_action_act_end_s2c>());
        await Refused<special_action_error_s2c>(new special_action_recv_c2s(Power));
    }

    async Task<IReadOnlyList<base_message>> GoTo(DayOfWeek day)
    {
        do Servers.Clock.Ahead += TimeSpan.FromDays(1);
        while (Own(static role => role.Game.Date.DayOfWeek) != day);
        return [.. await Player.Ask(new hero_time_quest_check_new_c2s())];
    }
}
