using static Shared.ResourceTypeDefine;

namespace StandIn.Tests;

public sealed class BargeTests : RoleFixture
{
    const int Garrick = 40501, Brisca = 50701, Minute = 60, Hour = 3600;

    /// <summary>Gives the player a working Barge and the given heroes, and returns the heroes' IDs.</summary>
    async Task<long[]> PrepareBarge(params int[] heroes)
    {
        var crew = WithRole(role =>
        {
            role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.BARGE)!.Level = 1;
            role.Journey.PassCounts[1003] = 1;
            return heroes.Select(hero => role.Join(hero).Id).ToArray();
        });
        await Player.Ask(null);
        return crew;
    }

    static auto_benefit_change_members_c2s CrewRequest(params long[] heroes) =>
        new([.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero))]);

    void AdvanceClock(int seconds) => Servers.Clock.Ahead += TimeSpan.FromSeconds(seconds);

    int StoredAmount(int resource) => WithRole(role => role.State<Boathouse>().UncollectedIncome.GetValueOrDefault(resource));

    int SecondOfHour => WithRole(static role => role.Game.Now % Hour);

    [Fact]
    public async Task Crew_earns_by_strength_every_hour_until_the_boathouse_is_full()
    {
        var crew = await PrepareBarge(Garrick, Brisca);
        var messages = await Player.Ask(CrewRequest(crew));
        Assert.Equal([864u, 858u, 857u], messages.Where(static message => message.msgid is >= 851 and <= 864).Select(static message => message.msgid));
        var force = WithRole(role => crew.Sum(hero => HeroAttributes.ForceOf(role, role.Hero(hero))));
        var speed = (int)MathF.Sqrt(force);
        // Moves the clock to the next full hour, so that the test can measure the income of exactly one hour.
        AdvanceClock(Hour - SecondOfHour);
        await Player.Ask(null);
        var before = StoredAmount(ESSENCE);
        AdvanceClock(Hour);
        var hour = await Player.Ask(null);
        Assert.Equal(speed, StoredAmount(ESSENCE) - before);
        Assert.Equal(4, hour.OfType<auto_benefit_collect_time_nodes_update_s2c>().Single().collect_time_nodes.Length);
        AdvanceClock(3 * 24 * Hour);
        Assert.Empty((await Player.Ask(null)).OfType<auto_benefit_collect_time_nodes_update_s2c>().Last().collect_time_nodes);
        Assert.InRange(StoredAmount(ESSENCE), 4 * speed, 5 * speed);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(345)]
    public async Task Boathouse_is_full_after_the_same_time_in_every_time_zone(int minutes)
    {
        Servers.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Here", TimeSpan.FromMinutes(minutes), "Here", "Here");
        var crew = await PrepareBarge(Garrick, Brisca);
        AdvanceClock(Hour + 1000 - WithRole(static role => role.Game.LocalTime % Hour));
        await Player.Ask(CrewRequest(crew));
        var boats = 0;
        for (var hour = 0; hour < 8; hour++)
        {
            boats += WithRole(static role => role.State<Boathouse>().Boats.Count);
            AdvanceClock(Hour);
            await Player.Ask(null);
        }
        Assert.Equal(5 * 4, boats);
    }

    [Fact]
    public async Task Cargo_is_collected_once_and_the_boats_leave_again()
    {
        await Player.Ask(CrewRequest(await PrepareBarge(Garrick, Brisca)));
        await AssertRefused<auto_benefit_error_s2c>(new auto_benefit_recv_c2s());
        AdvanceClock(2 * 24 * Hour);
        await Player.Ask(null);
        WithRole(static role => role.State<Boathouse>().UncollectedIncome[26] = 3);
        var (waiting, copper) = (StoredAmount(ALPHA), WithRole(static role => role.Count(ALPHA)));
        var answer = await Player.Ask(new auto_benefit_recv_c2s());
        Assert.Equal(copper + waiting, WithRole(static role => role.Count(ALPHA)));
        Assert.DoesNotContain(answer.OfType<auto_benefit_recv_success_s2c>().Single().rewards, static reward => reward.protoid == 26);
        Assert.Contains(answer.OfType<auto_benefit_recv_success_s2c>().Single().rewards, static reward => reward.protoid > RoleKey.LastResource);
        Assert.NotEmpty(answer.OfType<auto_benefit_collect_time_nodes_update_s2c>().Single().collect_time_nodes);
        Assert.Equal(((byte)2, 0), (answer.OfType<auto_benefit_collect_update_s2c>().Single().type, answer.OfType<auto_benefit_collect_update_s2c>().Single().collect.Length));
        await AssertRefused<auto_benefit_error_s2c>(new auto_benefit_recv_c2s());
    }

    [Fact]
    public async Task Boat_is_counted_when_it_lands_and_is_visibly_unloaded()
    {
        var crew = await PrepareBarge(Garrick, Brisca);
        await Player.Ask(CrewRequest(crew));
        // A boat lands at twenty minutes past the hour. The server already counts it two seconds earlier.
        AdvanceClock(Hour - SecondOfHour + 20 * Minute - 30);
        await Player.Ask(null);
        var before = StoredAmount(ALPHA);
        AdvanceClock(28);
        Assert.Equal(1, (await Player.Ask(null)).OfType<auto_benefit_collect_update_s2c>().Single().type);
        Assert.True(StoredAmount(ALPHA) > before);
        AdvanceClock(20 * Minute);
        Assert.Equal(2, (await Player.Ask(null)).OfType<auto_benefit_collect_update_s2c>().Single().type);
        // A boat that lands while a new crew is setting out is counted, but its landing is not shown.
        AdvanceClock(50 * Minute - 30 - SecondOfHour);
        await Player.Ask(CrewRequest(crew[1]));
        AdvanceClock(30);
        Assert.Equal(2, (await Player.Ask(null)).OfType<auto_benefit_collect_update_s2c>().Single().type);
    }

    [Fact]
    public async Task Invalid_crews_are_refused()
    {
        var crew = await PrepareBarge(Garrick, Brisca);
        foreach (var wrong in (auto_benefit_change_members_c2s[])
            [CrewRequest(crew[0], crew[0]), new([new(1, crew[0]), new(1, crew[1])]), CrewRequest(crew[0], 12345), new([new(3, crew[0])]), new([new(0, crew[0])]), new([new(200, crew[0])])])
            await AssertRefused<auto_benefit_error_s2c>(wrong);
        await AssertRefused<auto_benefit_error_s2c>(new auto_benefit_check_band_c2s(4711));
        Assert.Empty(WithRole(static role => role.State<Boathouse>().Crew));
        WithRole(static role => role.Town.Buildings.Find(static building => building.Type == (int)BuildingDefine.BuildingType.BARGE)!.Level = 0);
        await AssertRefused<auto_benefit_error_s2c>(CrewRequest(crew));
    }

    /// <summary>
    /// Players know in advance what the next boats will bring, and can change the crew at any time. This must not allow them to earn more.
    /// </summary>
    [Fact]
    public async Task Changing_the_crew_before_each_boat_earns_no_more()
    {
        const int boats = 24, thousandthsOfBoat = 250, quarter = 15 * Minute;
        var crew = await PrepareBarge(Garrick, Brisca);
        long[][] lines = [[crew[0]], [crew[1]], crew];
        var more = 0;
        for (var boat = 0; boat < boats; boat++)
        {
            var best = (More: int.MinValue, Line: crew);
            foreach (var line in lines) best = await NextOf(line) - Worth(line) is var gain && gain > best.More ? (gain, line) : best;
            await NextOf(best.Line);
            var before = WithRole(static role => role.Count(ESSENCE));
            // Boats land every 15 minutes, beginning at five minutes past the hour.
            AdvanceClock(quarter - (SecondOfHour + 10 * Minute) % quarter);
            await Player.Ask(new auto_benefit_recv_c2s());
            more += 1000 * (int)(WithRole(static role => role.Count(ESSENCE)) - before) - Worth(best.Line);
        }
        Assert.InRange(more, -1000, 0);

        int Worth(long[] line) => thousandthsOfBoat * WithRole(role => (int)MathF.Sqrt(line.Sum(hero => HeroAttributes.ForceOf(role, role.Hero(hero)))));

        async Task<int> NextOf(long[] line) => 1000 * ((await Player.Ask(CrewRequest(line))).OfType<auto_benefit_collect_time_nodes_update_s2c>().Last().collect_time_nodes
            .FirstOrDefault(boat => boat.second > SecondOfHour + 2)?.rewards.Where(static reward => reward.protoid == ESSENCE).Sum(static reward => reward.count) ?? 0);
    }

    [Fact]
    public async Task Extra_hour_can_be_claimed_once_a_day()
    {
        await AssertRefused<auto_benefit_error_s2c>(new auto_benefit_recv_fast_c2s());
        var crew = await PrepareBarge(Garrick, Brisca);
        await Player.Ask(CrewRequest(crew));
        var (essence, speed) = (WithRole(static role => role.Count(ESSENCE)), WithRole(role => (int)MathF.Sqrt(crew.Sum(hero => HeroAttributes.ForceOf(role, role.Hero(hero))))));
        Assert.Equal(0, (await Player.Ask(new auto_benefit_recv_fast_c2s())).OfType<auto_benefit_fast_tag_update_s2c>().Single().fast_tag);
        Assert.Equal(essence + speed, WithRole(static role => role.Count(ESSENCE)));
        await AssertRefused<auto_benefit_error_s2c>(new auto_benefit_recv_fast_c2s());
        AdvanceClock(24 * Hour);
        Assert.Equal(1, (await Player.Ask(null)).OfType<auto_benefit_fast_tag_update_s2c>().Single().fast_tag);
        await Ask<auto_benefit_recv_fast_success_s2c>(new auto_benefit_recv_fast_c2s());
    }

    [Fact]
    public async Task Crew_continues_to_earn_after_a_member_was_dismissed()
    {
        var crew = await PrepareBarge(Garrick, Brisca);
        await Player.Ask(CrewRequest(crew));
        var messages = await Player.Ask(new hero_decompose_c2s([crew[0]]));
        Assert.Equal([858u, 536u], messages.Where(static message => message is auto_benefit_members_update_s2c or hero_delete_s2c).Select(static message => message.msgid));
        AdvanceClock(2 * Hour);
        await Player.Ask(null);
        Assert.True(StoredAmount(ALPHA) > 0);
        Assert.Equal([Brisca], WithRole(static role => role.State<Boathouse>().Boats.Select(static boat => boat.hero_protoid).Distinct().ToArray()));
    }

    [Fact]
    public async Task Shelf_and_river_share_one_storage()
    {
        await Player.Ask(CrewRequest(await PrepareBarge(Garrick, Brisca)));
        AdvanceClock(Hour - SecondOfHour + Hour + 25 * Minute);
        await Player.Ask(null);
        var (all, copper) = (StoredAmount(ALPHA), WithRole(static role => role.Count(ALPHA)));
        var one = await Ask<collect_recv_recent_reward_s2c>(new collect_recv_recent_reward_c2s(300));
        Assert.NotEmpty(one.rewards);
        await AssertRefused<collect_error_s2c>(new collect_recv_recent_reward_c2s(300));
        await Ask<collect_recv_big_rewards_s2c>(new collect_recv_big_rewards_c2s());
        await AssertRefused<collect_error_s2c>(new collect_recv_big_rewards_c2s());
        await Ask<auto_benefit_recv_success_s2c>(new auto_benefit_recv_c2s());
        await AssertRefused<collect_error_s2c>(new collect_recv_all_rewards_c2s());
        Assert.Equal(copper + all, WithRole(static role => role.Count(ALPHA)));
    }

    [Fact]
    public async Task Cargo_of_an_earlier_hour_is_kept_after_a_break()
    {
        var crew = await PrepareBarge(Garrick, Brisca);
        await Player.Ask(CrewRequest(crew));
        AdvanceClock(Hour - SecondOfHour + 6 * Minute);
        await Player.Ask(CrewRequest());
        AdvanceClock(Hour - 4 * Minute);
        await Player.Ask(CrewRequest(crew));
        AdvanceClock(4 * Minute);
        await Player.Ask(null);
        Assert.Equal([300], WithRole(static role => role.State<Boathouse>().IncomeThisHour.Select(static node => node.second).ToArray()));
    }
}
