namespace StandIn.Tests;

/// <summary>Tests the weekend fair.</summary>
public sealed class SpecialActionTests : RoleFixture
{
    const int PowerTask = 800002, GuestTask = 800005;

    [Fact]
    public async Task Fair_starts_on_Friday_ends_on_Monday_and_pays_each_task_once()
    {
        WithRole(role => role[RoleKey.Level] = 16);
        await GoToWeekday(DayOfWeek.Thursday);
        await AssertRefused<special_action_error_s2c>(new special_action_recv_c2s(PowerTask));
        await GoToWeekday(DayOfWeek.Friday);
        await AssertRefused<special_action_error_s2c>(new special_action_recv_c2s(PowerTask));

        WithRole(role =>
        {
            role.Report(PlayerAction.SpentPower, 300);
            role.Report(PlayerAction.FinishedDailyTask, 12);
        });
        var rewards = (await Ask<special_action_recv_suc_s2c>(new special_action_recv_c2s(GuestTask))).rewards;
        // Both rewards are paid, although the table has the second one in a separate column.
        Assert.Equal([2, 3101], rewards.Select(static reward => reward.protoid));
        await AssertRefused<special_action_error_s2c>(new special_action_recv_c2s(GuestTask));

        var answer = await GoToWeekday(DayOfWeek.Monday);
        Assert.Single(answer.OfType<special_action_act_end_s2c>());
        await AssertRefused<special_action_error_s2c>(new special_action_recv_c2s(PowerTask));
    }

    async Task<IReadOnlyList<base_message>> GoToWeekday(DayOfWeek day)
    {
        do Servers.Clock.Ahead += TimeSpan.FromDays(1);
        while (WithRole(static role => role.Game.Date.DayOfWeek) != day);
        return [.. await Player.Ask(new hero_time_quest_check_new_c2s())];
    }
}
