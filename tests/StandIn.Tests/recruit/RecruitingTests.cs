namespace StandIn.Tests;

public sealed class RecruitingTests : RoleFixture
{
    const int Ticket = 3101, Gold = 2, Tokens = 19;

    static int StarOf(int hero) => hero / 10_000;

    /// <summary>Moves the clock to the start of the next period in which the tavern sells goods for tokens.</summary>
    void GoToTokenSale()
    {
        var game = WithRole(role => role.Game);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(new Season(4 * Season.Week, Season.Week).UntilNext(game) + 1);
    }

    void SetTicketsAndGold(int tickets, int gold) => WithRole(role =>
    {
        role.Pay(Gold, (int)role.Count(Gold));
        role.Give([new rw(Ticket, tickets, 0), new rw(Gold, gold, 0)]);
        role.UpgradeTown(15);
    });

    [Theory]
    [InlineData(10, 9, 1350, true, 9, 0)]
    [InlineData(10, 9, 1349, false, 9, 1349)]
    [InlineData(10, 10, 0, true, 0, 0)]
    [InlineData(1, 1, 150, true, 0, 150)]
    [InlineData(1, 0, 150, true, 0, 0)]
    [InlineData(1, 0, 149, false, 0, 149)]
    // The client only requests 1 or 10 guests. The server must refuse all other numbers.
    [InlineData(5, 10, 5000, false, 10, 5000)]
    [InlineData(0, 10, 5000, false, 10, 5000)]
    public async Task Recruits_are_paid_entirely_with_tickets_or_entirely_with_gold(byte times, int tickets, int gold, bool come, int ticketsLeft, int goldLeft)
    {
        SetTicketsAndGold(tickets, gold);
        var heroes = WithRole(role => role.Company.Heroes.Count);
        if (come) Assert.Equal(times, (await Ask<bar_draw_success_s2c>(new bar_draw_c2s(times, 0))).hero_protoids.Length);
        else await AssertRefused<bar_error_s2c>(new bar_draw_c2s(times, 0));
        Assert.Equal((ticketsLeft, goldLeft, heroes + (come ? times : 0)), WithRole(role => ((int)role.Count(Ticket), (int)role.Count(Gold), role.Company.Heroes.Count)));
    }

    [Fact]
    public async Task Recruits_join_before_the_response_names_them_and_marks_new_ones()
    {
        SetTicketsAndGold(10, 0);
        var known = WithRole(role => role.Handbook.Heroes.ToHashSet());
        base_message[] answer = [.. (await Player.Ask(new bar_draw_c2s(10, 0))).Where(static message => message is hero_add_s2c or bar_draw_times_update_s2c or bar_draw_success_s2c)];
        var guests = Assert.IsType<bar_draw_success_s2c>(answer[^1]);
        Assert.Equal(10, Assert.IsType<bar_draw_times_update_s2c>(answer[^2]).draw_times);
        Assert.Equal(12, answer.Length);
        Assert.Equal(guests.hero_protoids.Distinct().Except(known).Order(), guests.new_hero_protoids.Order());
        Assert.Contains(guests.hero_protoids, hero => StarOf(hero) >= 4);
    }

    [Fact]
    public async Task Repeated_request_after_a_lost_response_gives_the_same_recruits_at_one_price()
    {
        SetTicketsAndGold(10, 0);
        await Player.Ask(new bar_draw_c2s(10, 0));
        var first = Player.LastAnswer;
        await Player.Post(Player.LastBatch);
        Assert.Equal(first, Player.LastAnswer);
        Assert.Equal((0, 10), WithRole(role => ((int)role.Count(Ticket), role.State<Tavern>().GuestCount)));
    }

    /// <summary>The player asks for heroes who were featured until a moment ago, so the server refuses the request.</summary>
    [Fact]
    public async Task Recruiting_during_a_change_of_featured_heroes_costs_nothing()
    {
        SetTicketsAndGold(0, 1350);
        Servers.Clock.Ahead += TimeSpan.FromSeconds(WithRole(static role => EventCalendar.SpecialGuests.At(role.Game).Left));
        await AssertRefused<bar_error_s2c>(new bar_draw_c2s(10, 0));
        Assert.Equal(1350, WithRole(static role => role.Count(Gold)));
        await Ask<bar_draw_success_s2c>(new bar_draw_c2s(10, 0));
    }

    [Fact]
    public async Task Recruiting_without_enough_room_is_refused_and_costs_nothing()
    {
        SetTicketsAndGold(10, 0);
        WithRole(role =>
        {
            while (role.Company.Heroes.Count < role.HeroCapacity - 9) role.Join(30101);
        });
        await AssertRefused<bar_error_s2c>(new bar_draw_c2s(10, 0));
        Assert.Equal(10, WithRole(role => (int)role.Count(Ticket)));
        await Ask<bar_draw_success_s2c>(new bar_draw_c2s(1, 0));
    }

    [Fact]
    public async Task Token_shop_has_limits_that_restart_with_the_next_event()
    {
        GoToTokenSale();
        SetTicketsAndGold(11, 0);
        await Player.LogIn();
        await Player.Enter(Player.RoleId);
        Assert.Equal(100, (await Ask<bar_draw_success_s2c>(new bar_draw_c2s(10, 0))).add_bar_score);
        await AssertRefused<bar_error_s2c>(new bar_score_mall_buy_c2s(3, 1));
        WithRole(role => role.Give(Tokens, 5_000));

        Assert.Equal(1, (await Ask<bar_score_mall_add_bought_s2c>(new bar_score_mall_buy_c2s(3, 1))).data.bought_times);
        Assert.Equal((10, 5_100 - 1_500), ((await Ask<bar_score_mall_update_bought_s2c>(new bar_score_mall_buy_c2s(3, 9))).data.bought_times, WithRole(role => (int)role.Count(Tokens))));
        await AssertRefused<bar_error_s2c>(new bar_score_mall_buy_c2s(3, 1));
        await AssertRefused<bar_error_s2c>(new bar_score_mall_buy_c2s(8, -1));
        await AssertRefused<bar_error_s2c>(new bar_score_mall_buy_c2s(8, int.MaxValue));

        Servers.Clock.Ahead += TimeSpan.FromDays(15);
        await AssertRefused<bar_error_s2c>(new bar_score_mall_buy_c2s(8, 1));
        Assert.Equal(0, (await Ask<bar_draw_success_s2c>(new bar_draw_c2s(1, 0))).add_bar_score);
        GoToTokenSale();
        var messages = await Player.Ask(new bar_score_mall_buy_c2s(3, 10));
        Assert.Equal((1, 0), (messages.OfType<bar_reinit_s2c>().Single().bar_score_act_tag, messages.OfType<bar_reinit_s2c>().Single().bought_list.Length));
        Assert.Single(messages.OfType<bar_score_mall_buy_success_s2c>());
    }

    [Fact]
    public void Million_recruits_match_the_displayed_chances()
    {
        const int recruits = 1_000_000;
        var guests = WithRole(role => new HeroDraw(role.Game, role.Game.Table<bar_card_pool_proto>().Find("1")!));
        var tavern = new Tavern();
        var counts = new Dictionary<int, int>();
        var (since, longest, plain) = (0, 0, 0);
        for (var i = 0; i < recruits; i++)
        {
            var hero = guests.Draw(tavern);
            counts[hero] = counts.GetValueOrDefault(hero) + 1;
            since = StarOf(hero) == 5 ? 0 : since + 1;
            longest = Math.Max(longest, since);
            Assert.InRange(plain = StarOf(hero) >= 4 ? 0 : plain + 1, 0, 9);
        }
        Assert.Equal(HeroDraw.MaxDrawsToFiveStars - 1, longest);
        double Share(int star) => counts.Where(count => StarOf(count.Key) == star).Sum(static count => count.Value) / (double)recruits;
        Assert.InRange(Share(5), 0.0275, 0.0295);
        Assert.InRange(Share(4), 0.1535, 0.1585);
        // Guests who are shown on the tavern's stage come three times as often as others with the same number of stars.
        foreach (var onStage in (int[])[50301, 40101, 30301])
        {
            var others = counts.Where(count => StarOf(count.Key) == StarOf(onStage) && count.Key != onStage).Average(static count => count.Value);
            Assert.InRange(counts[onStage] / others, 2.85, 3.15);
        }
    }

    [Fact]
    public async Task Every_five_star_hero_is_featured_within_three_months()
    {
        var stars = new HashSet<int>();
        for (var week = 0; week < 14; week++)
        {
            Servers.Clock.Ahead += TimeSpan.FromDays(7);
            var messages = await Player.Ask(null);
            Assert.Single(messages.OfType<bar_time_limt_act_update_s2c>());
            stars.UnionWith(WithRole(static role => role.Game.Table<bar_card_pool_proto>().FindById(role.Game.Get<Recruiting>().CurrentPoolId)!.show_diff.Select(static shown => shown.list[0])
                .Where(static hero => StarOf(hero) == 5)));
            if (messages.OfType<bar_special_card_pool_update_s2c>().SingleOrDefault() is { } update)
                Assert.Equal(WithRole(static role => role.State<Tavern>().SentPool), update.special_card_pool);
        }
        Assert.Equal(8, stars.Count);
    }

    [Fact]
    public void Each_of_fourteen_weeks_offers_new_heroes_or_another_rarity()
    {
        var known = new HashSet<string>();
        for (var week = 0; week < 14; week++)
        {
            var (stage, rarity) = WithRole(static role => (role.Game.Get<Recruiting>().CurrentPoolId, role.Game.Get<Mall>().CurrentRareItem?.id));
            Assert.True(known.Add($"stage {stage}") | (rarity is not null && known.Add($"rarity {rarity}")), $"nothing is new in week {week + 1}");
            Servers.Clock.Ahead += TimeSpan.FromDays(7);
        }
    }

    /// <summary>The tavern names the next five-star hero while the switch is on, whether that hero comes by luck or after the longest wait.</summary>
    [Fact]
    public void Next_five_star_hero_is_the_featured_one_while_the_switch_is_on()
    {
        var guests = WithRole(role => new HeroDraw(role.Game, role.Game.Table<bar_card_pool_proto>().Find("2")!));
        (int Wait, int Hero)[] Next(bool isOn) => [.. Enumerable.Range(0, 200).Select(_ =>
        {
            var tavern = new Tavern { PrefersFeaturedHeroes = isOn };
            return Enumerable.Range(1, HeroDraw.MaxDrawsToFiveStars).Select(wait => (wait, guests.Draw(tavern))).First(static guest => StarOf(guest.Item2) == 5);
        })];
        var promised = Next(isOn: true);
        Assert.All(promised, static guest => Assert.Equal(50601, guest.Hero));
        Assert.Contains(promised, static guest => guest.Wait < HeroDraw.MaxDrawsToFiveStars);
        Assert.Contains(promised, static guest => guest.Wait == HeroDraw.MaxDrawsToFiveStars);
        Assert.Equal(8, Next(isOn: false).Select(static guest => guest.Hero).Distinct().Count());
    }

    [Fact]
    public async Task First_recruit_completes_a_story_task()
    {
        SetTicketsAndGold(1, 0);
        WithRole(role => (role.State<Story>().Stage, role.State<Story>().Tasks) = (2, [new TaskRecord { Id = 600201 }]));
        await AssertRefused<step_quest_error_s2c>(new step_quest_recv_c2s(600201));
        Assert.Equal((int)TASK_STATE.UNRECEIVED, (await Ask<step_quest_update_s2c>(new bar_draw_c2s(1, 0))).list[0].state);
        await Ask<step_quest_recv_s2c>(new step_quest_recv_c2s(600201));
    }
}
