using System.Globalization;
using Client;
using Client.Tests.Windows;
using Engine;
using static Shared.ActivityDefine;

namespace StandIn.Tests;

/// <summary>
/// Simulates several weeks, hour by hour. The player does a little every day, and claims every reward that is marked with a red dot. The client must
/// show the events that run on the server, and each red dot must lead to a reward.
/// </summary>
public sealed class YearOfEventsTests : ServedFixture
{
    const int Level = 30, MaxClaims = 30;
    const int MonthCard = 1001;

    readonly Player player;
    readonly SortedDictionary<ActivityId, int> claimCounts = [];

    static ActivityManager Activities => ActivityManager.Instance;

    public YearOfEventsTests()
    {
        PlatformManager.Instance.initPF(new Node(AndroidBridge.NodeName));
        Interface.Build();
        // Starts at a quarter past midnight on a Monday, so that the days of the four-week calendar are easy to count.
        Servers.Clock.Ahead += TimeSpan.FromSeconds(Servers.Host.Server.Run(static game => EventCalendar.Pass.UntilNext(game)) + 900);
        player = Player.CreateInGame(Servers, "Captain").Result;
        WithRole(static role => role[RoleKey.Level] = Level);
        player.LogIn().Wait();
        Receive(player.Enter(player.RoleId).Result);
    }

    T WithRole<T>(Func<Role, T> read) => Servers.Host.Server.Run(game => read(game.Role(player.RoleId)));

    /// <summary>For each activity that is not always available, whether it is available to a player now.</summary>
    static Dictionary<ActivityId, Func<Role, bool>> Open { get; } = new()
    {
        // After players have revealed a group of heroes, they have a day to recruit this group, even if the event has ended.
        [ActivityId.PRE_DRAW] = static role => IsRunning(role, EventCalendar.GuestList(role.Game)) || RecruitManager.Instance.getActiveIsOpen(),
        [ActivityId.BAR_SCORE] = static role => EventCalendar.Counter(role.Game).At(role.Game).State != Season.Ended,
        [ActivityId.LINKAGE] = static role => EventCalendar.Pass.At(role.Game).State != Season.Ended,
        [ActivityId.THREE_CHECKIN] = static role => IsRunning(role, EventCalendar.CheckIn),
        [ActivityId.ACC_COST] = static role => IsRunning(role, EventCalendar.Spending),
        [ActivityId.CHARGEFREEBACK] = static role => IsRunning(role, EventCalendar.Rebates),
        [ActivityId.CHARGEONCEBACK] = static role => IsRunning(role, EventCalendar.Rebates),
        [ActivityId.CARNIVAL] = static role => role.DaysSinceCreation <= 7,
        [ActivityId.SEVEN_CHECKIN] = static role => role.State<SevenDayCheckIn.SevenDayProgress>().ClaimedDays.Count < SEVEN_CHECKIN_DAYS,
    };

    static bool IsRunning(Role role, Season season) => season.At(role.Game).State == Season.Running;

    /// <summary>For each activity, builds the request that claims the reward behind its red dot, from the client's data.</summary>
    static Dictionary<ActivityId, Func<base_message>> ClaimRequests { get; } = new()
    {
        [ActivityId.PRE_DRAW] = static () => Enumerable.Range(0, 3).Select(static tab => RecruitManager.Instance.getRecruitData(tab)!).Where(static tab => tab.HavenotClick())
            .Select(static tab => new pre_recruit_rand_c2s((byte)tab.p_type, tab.p_list.Find(static button => button.status == (int)RecruitState.Random)!.index)).First(),
        [ActivityId.LINKAGE] = ClaimFromPass,
        [ActivityId.GAINPHYSICAL] = static () => new gas_recv_c2s(1),
        [ActivityId.MONTH_SIGN] = static () => new month_sign_do_c2s(),
        [ActivityId.THREE_CHECKIN] = static () => new three_checkin_recv_c2s(),
        [ActivityId.SEVEN_CHECKIN] = static () => new seven_checkin_recv_c2s((byte)Enumerable.Range(1, SEVEN_CHECKIN_DAYS)
            .First(static day => SevenCheckinManager.Instance.GetRewardStateByDay((byte)day) == (int)RewardState.CanAndNotGet)),
        [ActivityId.ACC_COST] = static () => new acc_cost_recv_c2s(AccCostManager.Instance.GetData().p_rewards.First(static tier => tier.cost <= AccCostManager.Instance.GetAccCost()
            && !AccCostManager.Instance.GetHadReward(tier.cost)).cost),
        [ActivityId.CHARGEFREEBACK] = static () =>
            new acc_charge_recv_c2s(ChargeFeedbackManager.Instance.getFeedData().rewards!.First(static tier => tier.score <= ChargeFeedbackManager.Instance.getFeedScore()
            && !ChargeFeedbackManager.Instance.HadReward(tier.score)).score),
        [ActivityId.CHARGEONCEBACK] = static () =>
            new single_charge_recv_c2s(ChargeFeedbackManager.Instance.getsingleFeedData().charged_ids.First(static id => !ChargeFeedbackManager.Instance.HadSingleHistory(id))),
        [ActivityId.CARNIVAL] = static () => new novice_recv_c2s(novice_proto.Instance._table.SelectMany(static row => row.detailtask.Append(row.normaltask))
            .First(static id => CarnivalManager.Instance.getCarnivalTaskById(id)?.p_state == TASK_STATE.UNRECEIVED)),
    };

    static base_message ClaimFromPass()
    {
        var pass = LinkageManager.Instance.getData();
        if (pass.p_dayTask.Find(IsDone) is { } task) return new linkage_recv_day_quest_rewards_c2s(task.index);
        if (pass.p_StageTask.Find(static chapter => chapter.HaveRewardStageTask()) is { } chapter)
            return new linkage_recv_step_quest_rewards_c2s((byte)chapter.p_stage, chapter.p_StageTask.Find(IsDone)!.index);
        return new linkage_recv_normal_level_c2s(Enumerable.Range(1, pass.p_level).First(level => !pass.HistoryNormalReward(level)));

        static bool IsDone(linkage_q task) => task.status == (int)TASK_STATE.UNRECEIVED;
    }

    [Theory]
    [InlineData(5 * 7)]
    [InlineData(366, Explicit = true)]
    public void Client_and_server_agree_on_events_and_every_badge_leads_to_a_reward(int days)
    {
        for (var hour = 0; hour < days * 24; hour++)
        {
            if (hour % 24 == 9) WithRole(PlayDay);
            Receive(Poll());
            CheckBadges();
            Servers.Clock.Ahead += TimeSpan.FromHours(1);
            World.Step();
        }
        Assert.Equal([], Errors);
        Assert.Equal(ClaimRequests.Keys.Order(), claimCounts.Keys);
    }

    /// <summary>The client session is bound to this thread, so the test must not await.</summary>
    base_message[] Poll() => player.Ask(null).Result;

    /// <summary>Plays a little, spends some gold, and sometimes buys a card.</summary>
    static bool PlayDay(Role role)
    {
        foreach (var action in (PlayerAction[])[PlayerAction.CollectedResources, PlayerAction.TrainedHero, PlayerAction.BeganBuilding, PlayerAction.RecruitedHero])
            role.Report(action, 3);
        role.Give(ResourceTypeDefine.GOLD, 500);
        role.Pay(ResourceTypeDefine.GOLD, 200);
        if (IsRunning(role, EventCalendar.Rebates) && role.Game.Weekday == 2) role.Deliver(role.Product(MonthCard)!);
        foreach (var thing in role.Bag.Items.ToArray()) role.Take(thing, thing.Count);
        return true;
    }

    void CheckBadges()
    {
        var expected = WithRole(static role => Open.ToDictionary(static act => act.Key, act => act.Value(role)));
        foreach (var id in activity_proto.Instance._table.Where(static row => row.show_type == (int)ActivityType.NORMAL).Select(static row => (ActivityId)row.Number))
        {
            var isOpen = Activities.GetActivityIsOpen((int)id);
            Assert.True(isOpen == expected.GetValueOrDefault(id, true), $"{id} is {(isOpen ? "open" : "closed")} {DateText}");
            for (var claims = 0; Activities.GetOneActivityTipsShow((int)id); claims++)
            {
                Assert.True(isOpen && claims < MaxClaims, $"{id} should have no badge after {claims} claims {DateText}");
                var answers = player.Ask(ClaimRequests[id]()).Result;
                Assert.True(answers.Any(GivesReward), $"the badge of {id} led to no reward {DateText}: {string.Join(' ', answers.Select(static answer => answer.GetType().Name))}");
                Receive(answers);
                claimCounts[id] = claimCounts.GetValueOrDefault(id) + 1;
            }
        }
    }

    string DateText => WithRole(static role => $"on day {role.DaysSinceCreation}, {role.Game.Date:ddd yyyy-MM-dd HH:mm}");

    static bool GivesReward(base_message answer) =>
        answer is pre_recruit_rand_result_s2c || answer.GetType().GetFields().Any(field => field.GetValue(answer) is rw[] { Length: > 0 });

    /// <summary>Passes the responses to the client's managers, and sets the client's clock to the server's.</summary>
    void Receive(IEnumerable<base_message> answers)
    {
        foreach (var answer in answers.Where(static answer => answer is not init_role_finish_s2c)) MessagePump.Instance.add(answer);
        MessagePump.Instance.add(WithRole(static role => new server_day_init_s2c(role.Game.Now, 0, ISOWeek.GetYear(role.Game.Date), (byte)ISOWeek.GetWeekOfYear(role.Game.Date))));
        MessagePump.Instance.proMsg();
    }
}
