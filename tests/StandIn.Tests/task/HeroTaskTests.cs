/*
 * Follows a request from its choice through accepting, refusing, progress and expiry to its
 * reward. The tests put a request straight into the role's open wishes, send the player's
 * messages, and report victories on the server where needed. A request has to be accepted before
 * progress counts, and has to be closed to pay its reward. The clock is moved to reach the next
 * day or to let a request expire.
 */
namespace StandIn.Tests;

/// <summary>Tests heroes' requests to the player, and their rewards.</summary>
public sealed class HeroTaskTests : RoleFixture
{
    /// <summary>
    /// Longer than a request lasts: after this time it can no longer be accepted, and closing it
    /// pays nothing.
    /// </summary>
    static readonly TimeSpan afterExpiry = TimeSpan.FromHours(13);

    /// <summary>Adds Nell, who asks to be taken along to a level, and returns her ID.</summary>
    long AddNell(int trust = 0) => WithRole(role =>
    {
        var hero = role.Join(20301);
        hero.Trust = trust;
        // Replaces the whole list, so Nell's request is the only open one. Its time runs from the
        // server's present time.
        role.State<Wishes>().OpenWishes = [new Wish { Hero = hero.Id, Task = 520301, Start = role.Game.Now }];
        return hero.Id;
    });

    [Fact]
    public async Task Two_heroes_make_requests_each_day_and_different_ones_the_next_day()
    {
        WithRole(role =>
        {
            role[RoleKey.Level] = 11;
            // Two requests on each of two days, all from different heroes, need at least four
            // heroes.
            foreach (var hero in (int[])[20301, 20401]) role.Join(hero);
        });
        var heroIds = new List<long>();
        for (var day = 0; day < 2; day++)
        {
            // The clock moves before each check, so both rounds fall on a new day.
            Servers.Clock.Ahead += TimeSpan.FromDays(1);
            var answer = await Player.Ask(new hero_time_quest_check_new_c2s());
            heroIds.AddRange(answer.OfType<hero_time_quest_add_s2c>().Select(static message => message.data.heroid));
        }
        // Two requests a day for two days, with no hero asking twice.
        Assert.Equal(4, heroIds.Distinct().Count());
        // Yesterday's requests have expired unanswered.
        Assert.Equal(heroIds[2..], WithRole(role => role.State<Wishes>().OpenWishes.Select(static wish => wish.Hero)));
    }

    [Fact]
    public async Task Task_with_the_hero_is_rewarded_once()
    {
        var nell = AddNell();
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_close_c2s(nell));
        // A victory only counts if the player has already accepted Nell's request, and if Nell was in the team.
        WithRole(role => role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, [nell]));
        // The victory reported before accepting has left no trace.
        Assert.Equal(0, (await Ask<hero_time_quest_update_s2c>(new hero_time_quest_accept_c2s(nell))).data.cur_value);
        // Once accepted, a request can be neither accepted again nor refused.
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_accept_c2s(nell));
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_refuse_c2s(nell));
        // This ID is not Nell's, so the victory is won without her.
        WithRole(role => role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, [nell + 1]));
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_close_c2s(nell));

        WithRole(role => role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, [nell]));
        var answer = await Player.Ask(new hero_time_quest_close_c2s(nell));
        Assert.Equal((2001, 1), answer.OfType<hero_time_quest_close_s2c>().Single().rewards.Select(static reward => (reward.protoid, reward.count)).Single());
        Assert.Single(answer.OfType<hero_time_quest_delete_s2c>());
        // Trust rises from 0 to 20, and the reward is in the player's possession.
        Assert.Equal((20, 1L), WithRole(role => (role.Hero(nell).Trust, role.Count(2001))));
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_close_c2s(nell));
    }

    /// <summary>
    /// The same steps with and without the victory: a completed task yields one reward by letter,
    /// an unfinished one yields none. The request disappears in both cases.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public async Task Completed_task_of_a_dismissed_hero_is_still_rewarded(bool isDone, int pages)
    {
        var nell = AddNell();
        await Player.Ask(new hero_time_quest_accept_c2s(nell));
        if (isDone) WithRole(role => role.Won(HeroCellOpenType.FAVOR_TASK_EXPLORE, [nell]));
        WithRole(role => role.Dismiss([role.Hero(nell)]));
        await Player.Ask(null);
        // Looks through the items of all letters, because the reward is expected in the mailbox
        // here and not in an answer to a claim.
        Assert.Equal(pages, WithRole(static role => role.State<Mailbox>().Letters.SelectMany(static letter => letter.Items).Count(static thing => thing is { protoid: 2001, count: 1 })));
        Assert.Empty(WithRole(static role => role.State<Wishes>().OpenWishes));
    }

    [Fact]
    public async Task Progress_with_another_hero_does_not_count()
    {
        // Wick, one of the heroes, asks for training. Training a different hero must not count.
        var (wick, other) = WithRole(static role =>
        {
            var hero = role.Join(20501);
            // Marked as accepted from the start, so that training counts at once.
            role.State<Wishes>().OpenWishes = [new Wish { Hero = hero.Id, Task = 520502, Start = role.Game.Now, IsAccepted = true }];
            // Pays for both training sessions below.
            role.Give(ResourceTypeDefine.ESSENCE, 10_000);
            role.Town.Buildings.Find(static building => building.Type == 103)!.Level = 5;
            return (hero.Id, role.Company.Heroes[0].Id);
        });
        await Ask<hero_enhance_levelup_s2c>(new hero_enhance_levelup_c2s(other));
        Assert.Equal(0, WithRole(static role => role.State<Wishes>().OpenWishes[0].Value));
        await Ask<hero_enhance_levelup_s2c>(new hero_enhance_levelup_c2s(wick));
        Assert.Equal(1, WithRole(static role => role.State<Wishes>().OpenWishes[0].Value));
    }

    /// <summary>Two levels for Wick cost 61 essence. Wick only asks for them if the player owns at least half of it, 31.</summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(31, true)]
    public void Hero_asks_for_training_only_if_the_player_can_pay_half(int essence, bool asks) => WithRole(role =>
    {
        var wick = role.Join(20501);
        role.Town.Buildings.Find(static building => building.Type == 103)!.Level = 5;
        // Empties the stock first, so that the role owns exactly the amount under test. Half of 61
        // is 30.5, so 30 is too little and 31 is enough.
        role.Pay(ResourceTypeDefine.ESSENCE, (int)role.Count(ResourceTypeDefine.ESSENCE));
        role.Give(ResourceTypeDefine.ESSENCE, essence);
        // Looks at all tasks that the hero could ask for, so the result does not depend on which
        // one is picked.
        Assert.Equal(asks, role.Game.Get<HeroTasks>().TasksOf(role, wick).Contains(520502));
    });

    [Fact]
    public void Hero_asks_only_for_gifts_that_the_player_owns() => WithRole(static role =>
    {
        // Takes the first gift request in the table. Its first parameter names the hero who has to
        // join.
        var wish = role.Game.Table<quest_proto>()._table.First(static row => row.type == (int)TASK_TYPE.HEROTASK && row.desType == (int)PlayerAction.GaveHeroGift);
        var hero = role.Join(wish.param[0]);
        // Picks a favourite gift whose required trust level, the third number, the hero has
        // already reached. First throws if there is none.
        var gift = role.HeroRow(hero.Proto).favorgift.First(gift => gift.list[2] <= hero.TrustLevel).list[0];
        // One gift fewer than the task needs. The single gift added afterwards reaches the number
        // exactly, and only then may the hero ask.
        role.Give([new rw(gift, wish.maxval - 1, 0)]);
        Assert.DoesNotContain(wish.Number, role.Game.Get<HeroTasks>().TasksOf(role, hero));
        role.Give([new rw(gift, 1, 0)]);
        Assert.Contains(wish.Number, role.Game.Get<HeroTasks>().TasksOf(role, hero));
    });

    /// <summary>
    /// An accepted request that expires costs 5 trust: 30 becomes 25, while 3 stops at 0 instead of
    /// falling to -2.
    /// </summary>
    [Theory]
    [InlineData(30, 25)]
    [InlineData(3, 0)]
    public async Task Expired_task_gives_nothing_and_trust_stays_above_zero(int before, int after)
    {
        var nell = AddNell(before);
        await Player.Ask(new hero_time_quest_accept_c2s(nell));
        Servers.Clock.Ahead += afterExpiry;
        var answer = await Player.Ask(new hero_time_quest_close_c2s(nell));
        // Closing an expired request is answered normally, but with an empty list of rewards.
        Assert.Empty(answer.OfType<hero_time_quest_close_s2c>().Single().rewards);
        Assert.Equal(after, WithRole(role => role.Hero(nell).Trust));
    }

    [Fact]
    public async Task Refusing_a_hero_costs_some_trust_and_ignoring_the_request_costs_none()
    {
        var nell = AddNell(10);
        await Player.Ask(new hero_time_quest_refuse_c2s(nell));
        // Refusing costs 5 of the 10 trust.
        Assert.Equal(5, WithRole(role => role.Hero(nell).Trust));
        // A new request is needed, since the first one has been answered.
        WithRole(role => role.State<Wishes>().OpenWishes = [new Wish { Hero = nell, Task = 520301, Start = role.Game.Now }]);
        Servers.Clock.Ahead += afterExpiry;
        await AssertRefused<hero_time_quest_error_s2c>(new hero_time_quest_accept_c2s(nell));
        // The request expired without being accepted, so trust stays at 5. Only accepted requests
        // cost trust when they expire.
        Assert.Equal(5, WithRole(role => role.Hero(nell).Trust));
    }

    [Fact]
    public async Task Hero_who_asks_for_treatment_is_wounded()
    {
        // Pim is healthy at first, and only becomes wounded when the player accepts the request.
        var pim = WithRole(static role =>
        {
            role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.TREATMENT)!.Level = 1;
            // Gold for the faster treatment requested below.
            role.Give(ResourceTypeDefine.GOLD, 100);
            var hero = role.Join(20101);
            role.State<Wishes>().OpenWishes = [new Wish { Hero = hero.Id, Task = 520102, Start = role.Game.Now }];
            return hero.Id;
        });
        await Player.Ask(new hero_time_quest_accept_c2s(pim));
        // Accepting the request has caused the wound that the treatment then heals.
        Assert.True(WithRole(role => role.Hero(pim).LostHealth) > 0);
        await Player.Ask(new cure_speedup_outer_c2s(1, pim));
        // The request is still in the list after the treatment, and is now marked as finished.
        Assert.NotEqual(0, WithRole(role => role.State<Wishes>().OpenWishes[0].Finish));
    }
}
