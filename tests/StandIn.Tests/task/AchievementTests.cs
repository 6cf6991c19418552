/*
 * Checks on the server how achievements gain progress, when they can be claimed, and that they pay
 * once. Most tests report actions or write progress straight into the role with WithRole, then
 * send a claim and look at the answer. Claiming one step of a series makes the next one appear,
 * with the progress made so far. Other tests move the clock past midnight, restart the server with
 * fewer task rows, or open a chest that needs a certain amount of glory.
 */
namespace StandIn.Tests;

public sealed class AchievementTests : RoleFixture
{
    const int Guests = 400101, MoreGuests = 400102, Tusk = 402101, ThreeLevels = 401401, FirstChest = 1;

    static quest_recv_rewards_c2s Claim(int achievement) => new(achievement);

    [Fact]
    public async Task Achievement_series_continues_from_earlier_progress()
    {
        // Nothing has been recruited yet, so there is nothing to claim.
        await AssertRefused<quest_error_s2c>(Claim(Guests));
        WithRole(role => role.Report(PlayerAction.RecruitedHero, 12));
        // The achievement's next step is not available until the current one is claimed, and each step pays only once.
        await AssertRefused<quest_error_s2c>(Claim(MoreGuests));
        var (gold, glory) = (WithRole(role => role.Count(ResourceTypeDefine.GOLD)), WithRole(role => role.Count(ResourceTypeDefine.ACHIEVEPOINT)));
        var answer = await Player.Ask(Claim(Guests));
        Assert.Equal((int)TASK_STATE.HISTORY, Assert.Single(answer.OfType<quest_update_s2c>().SelectMany(static message => message.quests), static task => task.protoid == Guests).state);
        // The next step starts with the 12 recruits already reported, not with 0.
        Assert.Equal((MoreGuests, 12), answer.OfType<quest_add_data_s2c>().SelectMany(static message => message.quests).Select(static task => (task.protoid, task.value)).Single());
        await AssertRefused<quest_error_s2c>(Claim(Guests));
        Assert.Equal((gold + 10, glory + 10), (WithRole(role => role.Count(ResourceTypeDefine.GOLD)), WithRole(role => role.Count(ResourceTypeDefine.ACHIEVEPOINT))));

        // Together with the earlier 12 this makes 20 recruits, enough for the second step.
        WithRole(role => role.Report(PlayerAction.RecruitedHero, 8));
        Assert.Equal(MoreGuests, (await Ask<quest_rewards_s2c>(Claim(MoreGuests))).protoid);
    }

    /// <summary>The player temporarily uses an older version of the game, which does not contain the newest tasks.</summary>
    [Fact]
    public async Task Rewards_claimed_in_a_newer_version_are_not_paid_again_after_an_older_one()
    {
        const int side = 700201;
        WithRole(static role =>
        {
            role.Report(PlayerAction.RecruitedHero, 12);
            role.State<Story>().Stage = 2;
            role.State<Story>().SideTasks.Add(new() { Id = side, Value = 1 });
        });
        await Ask<quest_rewards_s2c>(Claim(Guests));
        await Ask<step_quest_recv_s2c>(new step_quest_recv_c2s(side));
        // The first restart leaves out the rows of both claimed tasks, and the second, with an
        // empty list, brings them back.
        foreach (var unknown in (int[][])[[Guests, side], []])
        {
            await Servers.RestartWithoutRows(nameof(quest_proto), unknown);
            await Player.LogIn();
            // Entering the game must work even if the saved role mentions tasks that the table
            // does not contain.
            Assert.Single((await Player.Enter(Player.RoleId)).OfType<init_role_finish_s2c>());
            // Progress also arrives while the rows are missing. After both rounds there are 12 + 8
            // + 8 = 28 recruits.
            WithRole(static role => role.Report(PlayerAction.RecruitedHero, 8));
        }
        await Ask<quest_rewards_s2c>(Claim(MoreGuests));
        // Only the absence of a reward matters here, not how the server turns the claim down.
        Assert.Empty((await Player.Ask(Claim(Guests))).OfType<quest_rewards_s2c>());
        Assert.Empty((await Player.Ask(new step_quest_recv_c2s(side))).OfType<step_quest_recv_s2c>());
    }

    [Fact]
    public async Task Achievements_count_existing_progress()
    {
        WithRole(role =>
        {
            // Three passed levels are written directly, but only one exploration is reported. The
            // claim can succeed only if the stored levels are counted and not the reports.
            for (var level = 1001; level <= 1003; level++) role.Journey.PassCounts[level] = 1;
            role.Report(PlayerAction.FinishedExploration);
        });
        Assert.Single((await Ask<quest_rewards_s2c>(Claim(ThreeLevels))).rewards, static reward => reward.protoid == ResourceTypeDefine.ACHIEVEPOINT);
    }

    [Fact]
    public async Task Boss_achievement_counts_victories_but_not_sweeps()
    {
        WithRole(role =>
        {
            // The role gets an earlier victory and a ticket, so that the level can be swept.
            role.Journey.PassCounts[1003] = 1;
            role.Give(Things.SweepTicket, 1);
        });
        await Ask<explore_sweep_success_s2c>(new explore_sweep_c2s(1003));
        Assert.Empty((await Player.Ask(Claim(Tusk))).OfType<quest_rewards_s2c>());
        // The claim that brought nothing after the sweep succeeds after a single reported victory.
        WithRole(role => role.Report(PlayerAction.BeatBossKind + 154));
        await Ask<quest_rewards_s2c>(Claim(Tusk));
    }

    [Fact]
    public async Task Staying_past_midnight_counts_as_another_login_day()
    {
        const int days = 405001;
        Servers.Clock.Ahead += TimeSpan.FromDays(1);
        // The player stays logged in, so the first day and the passing of midnight must add up to
        // 2.
        Assert.Equal(2, Assert.Single((await Player.Ask(null)).OfType<quest_update_s2c>().SelectMany(static message => message.quests), static task => task.protoid == days).value);
    }

    [Fact]
    public async Task Upgrades_of_other_buildings_do_not_count_for_the_Lamphouse_achievement()
    {
        const int Lamphouse = 404201, Higher = 404202;
        WithRole(role =>
        {
            role.Town.Buildings.Find(static building => building.Type == 101)!.Level = 2;
            // Five reports, as if other buildings had been upgraded. The next step must still show
            // 2, the level of the building set above, and not a sum of reports.
            for (var i = 0; i < 5; i++) role.Report(PlayerAction.BuildingLevel);
        });
        var answer = await Player.Ask(Claim(Lamphouse));
        Assert.Equal((Higher, 2), answer.OfType<quest_add_data_s2c>().SelectMany(static message => message.quests).Select(static task => (task.protoid, task.value)).Single());
    }

    [Fact]
    public async Task Glory_chest_opens_once_and_costs_no_glory()
    {
        // Taken from the game's table, so the test still fits if the threshold changes.
        var needed = WithRole(role => role.Game.Table<achieve_box_proto>().Find($"{FirstChest}")!.needpoint);
        // One point below the threshold must be refused; the single point given afterwards reaches
        // it exactly.
        WithRole(role => role.Give(ResourceTypeDefine.ACHIEVEPOINT, needed - 1));
        await AssertRefused<achieve_box_error_s2c>(new achieve_box_recv_c2s(FirstChest));
        WithRole(role => role.Give(ResourceTypeDefine.ACHIEVEPOINT, 1));
        Assert.NotEmpty((await Ask<achieve_box_recv_success_s2c>(new achieve_box_recv_c2s(FirstChest))).rewards);
        await AssertRefused<achieve_box_error_s2c>(new achieve_box_recv_c2s(FirstChest));
        await AssertRefused<achieve_box_error_s2c>(new achieve_box_recv_c2s(-1));
        // Opening the chest has left the glory untouched. This also relies on the role starting
        // with none.
        Assert.Equal(needed, WithRole(role => role.Count(ResourceTypeDefine.ACHIEVEPOINT)));
    }
}
