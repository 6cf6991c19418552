using Client;

namespace StandIn.Tests;

public sealed class UnclaimedRewardsTests : RoleFixture
{
    const int Level = 30, MonthCard = 1001, DailyTaskCount = 3;

    /// <summary>For each event, an action that earns the player a reward. Events that are missing here pay immediately.</summary>
    static readonly Dictionary<Type, Action<Role>> rewardActions = new()
    {
        // In these two events, the gift or reward is available from the start, so the player need not do anything.
        [typeof(LanternDays)] = static _ => { },
        [typeof(ThreeDays)] = static _ => { },
        [typeof(Spending)] = static role => role.Pay(ResourceTypeDefine.GOLD, 600),
        [typeof(Rebates)] = static role => role.Deliver(role.Product(MonthCard)!),
        [typeof(KilnTrial)] = static role => role.Give(ResourceTypeDefine.LIMIT_SCORE_SCORE, 300),
        [typeof(LampPass)] = static role => role.Give(ResourceTypeDefine.LINKAGE_SCORE, 1500),
        [typeof(NightMarket)] = static role =>
        {
            role.Give(ResourceTypeDefine.FLEXIBLE_POINT, 200);
            foreach (var target in (int[])[1, 2, 3]) role.During<NightMarket.MarketRecord>(EventCalendar.EventDungeon).TargetProgress[target] = 99;
        },
        [typeof(SpecialActions)] = static role =>
        {
            foreach (var task in role.State<Fair>().Tasks) task.Value = role.Task(task.Id).maxval;
        },
    };

    /// <summary>
    /// For each event, a request to claim a reward. A client may still send it after the end of the event, if it does not know of the end yet.
    /// </summary>
    static readonly Dictionary<Type, Func<Role, base_message>> claimRequests = new()
    {
        [typeof(LanternDays)] = static _ => new christmas_act_recv_c2s(),
        [typeof(ThreeDays)] = static _ => new three_checkin_recv_c2s(),
        [typeof(Spending)] = static _ => new acc_cost_recv_c2s(500),
        [typeof(Rebates)] = static _ => new single_charge_recv_c2s(MonthCard),
        [typeof(KilnTrial)] = static _ => new limit_scloe_recv_c2s(1),
        [typeof(LampPass)] = static _ => new linkage_recv_normal_level_c2s(1),
        [typeof(NightMarket)] = static _ => new flexible_ins_recv_award_c2s(1),
        [typeof(SpecialActions)] = static role => new special_action_recv_c2s(role.State<Fair>().Tasks[0].Id),
    };

    /// <summary>
    /// Moves the clock, sends the claim if there is one, and returns the new mails with the given text. The claim must be refused, since the event is
    /// over by then.
    /// </summary>
    async Task<Letter[]> MailsAfter(TimeSpan time, string text, base_message? claim = null)
    {
        var last = WithRole(static role => role.State<Mailbox>().LastId);
        Servers.Clock.Ahead += time;
        var answer = await Player.Ask(claim);
        if (claim is not null)
        {
            var refusal = answer.Single(static message => message.GetType().GetField("errno") is not null);
            Assert.Equal(Refusal.IsOver, Convert.ToInt32(refusal.GetType().GetField("errno")!.GetValue(refusal)));
        }
        return WithRole(role => role.State<Mailbox>().Letters.Where(letter => letter.Id > last && letter.Text == text).ToArray());
    }

    static IEnumerable<(int, int)> ItemCounts(IEnumerable<rw> things) => things.Select(static thing => (thing.protoid, thing.count));

    /// <summary>Takes the mail's contents and checks that the player has received them.</summary>
    async Task ClaimContents(Letter letter)
    {
        var before = WithRole(role => letter.Items.ToDictionary(static thing => thing.protoid, thing => role.Count(thing.protoid)));
        Assert.Single((await Player.Ask(new mail_obtain_addition_c2s(letter.Id))).OfType<mail_obtain_success_s2c>());
        Assert.All(letter.Items.Where(static thing => thing.protoid != ResourceTypeDefine.EXPRES), thing => Assert.Equal(before[thing.protoid] + thing.count, WithRole(role => role.Count(thing.protoid))));
    }

    [Fact]
    public async Task Unclaimed_rewards_of_each_event_are_sent_once()
    {
        WithRole(static role => role[RoleKey.Level] = Level);
        var acts = WithRole(static role => role.Game.Features.OfType<ISeasonalEvent>().Select(static act => act.GetType()).ToArray());
        Assert.Empty(rewardActions.Keys.Except(acts));
        foreach (var act in acts)
        {
            var season = WithRole(role => Find(role).Season);
            Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(role => season.UntilNext(role.Game)) + 60);
            await Player.Ask(null);
            WithRole(static role => role[RoleKey.Gold] = 1000);
            if (rewardActions.TryGetValue(act, out var earn)) WithRole(earn);
            var (text, things) = WithRole(role => Find(role).Unclaimed(role) is var owed ? (owed.Letter, RewardLists.Together(owed.Rewards)) : default);
            Assert.True(things.Length > 0 == rewardActions.ContainsKey(act), $"{act.Name} owes {things.Length} things");
            if (things.Length == 0) continue;

            var letter = Assert.Single(await MailsAfter(TimeSpan.FromSeconds(season.Length), text, WithRole(claimRequests[act])));
            Assert.Equal(ItemCounts(things), ItemCounts(letter.Items));
            await ClaimContents(letter);
            Assert.Empty(await MailsAfter(TimeSpan.Zero, text));

            ISeasonalEvent Find(Role role) => role.Game.Features.OfType<ISeasonalEvent>().Single(one => one.GetType() == act);
        }
    }

    [Fact]
    public async Task Completed_daily_tasks_are_paid_when_the_day_is_over()
    {
        await Player.Ask(null);
        var pay = WithRole(static role =>
        {
            var done = role.Today<Duties>().Tasks.Take(DailyTaskCount).ToArray();
            foreach (var task in done) task.Value = role.Task(task.Id).maxval;
            return RewardLists.Together(done.SelectMany(task => RewardLists.All(role.Task(task.Id).reward)));
        });
        var letter = Assert.Single(await MailsAfter(TimeSpan.FromDays(1), "MAIL_DUTIES"));
        Assert.Equal(ItemCounts(pay), ItemCounts(letter.Items));
        await ClaimContents(letter);
    }

    [Fact]
    public async Task Calendar_reward_is_sent_by_mail_if_the_player_was_in_the_game_but_did_not_check_in()
    {
        const string calendar = "MAIL_CALENDAR";
        await Player.Ask(null);
        // The player misses the next two days, which bring nothing.
        Assert.Single(Assert.Single(await MailsAfter(TimeSpan.FromDays(3), calendar)).Items);
        await Player.Ask(new month_sign_do_c2s());
        Assert.Empty(await MailsAfter(TimeSpan.FromDays(1), calendar));
    }

    [Fact]
    public async Task Unclaimed_rewards_of_the_month_card_are_sent_by_mail()
    {
        const string eggs = "MAIL_EGGS";
        await Player.Ask(null);
        WithRole(static role => role.Deliver(role.Product(MonthCard)!));
        Assert.Single((await Player.Ask(new card_receive_mcard_c2s())).OfType<card_mcard_rewards_s2c>());
        Assert.Empty(await MailsAfter(TimeSpan.FromDays(1), eggs));
        // The month card brings eggs every day. The first mail contains the eggs of four days. The player then claims today's eggs, and the second
        // mail contains those of all remaining days.
        Assert.Equal(EggsForDays(4), ItemCounts(Assert.Single(await MailsAfter(TimeSpan.FromDays(4), eggs)).Items));
        Assert.Single((await Player.Ask(new card_receive_mcard_c2s())).OfType<card_mcard_rewards_s2c>());
        Assert.Equal(EggsForDays(24), ItemCounts(Assert.Single(await MailsAfter(TimeSpan.FromDays(60), eggs)).Items));
        Assert.Empty(await MailsAfter(TimeSpan.FromDays(1), eggs));
    }

    IEnumerable<(int, int)> EggsForDays(int days) =>
        WithRole(role => RewardLists.All(role.Game.Table<privilege_card_proto>().First()!.rewards).Select(thing => (thing.protoid, days * thing.count)).ToArray());
}
