using static Shared.SallyDefine;

namespace StandIn.Tests;

public sealed class ErrandServerTests : RoleFixture
{
    const int Ilse = 30501, Hour = 3600;

    /// <summary>Unlocks errands, adds heroes of level 20, and returns their IDs.</summary>
    async Task<long[]> PrepareErrands(int heroes = 2)
    {
        var team = WithRole(role =>
        {
            role[RoleKey.Level] = 20;
            role.Journey.PassCounts[1002] = 1;
            role.Give(ResourceTypeDefine.PHYSICAL, 100);
            return Enumerable.Range(0, heroes).Select(_ =>
            {
                var hero = role.Join(Ilse);
                hero.Level = 20;
                return hero.Id;
            }).ToArray();
        });
        await Player.Ask(null);
        return team;
    }

    Errand ErrandAt(int slot) => WithRole(role => role.State<ErrandBoard>().Slots[slot]);

    void AdvanceClock(int seconds) => Servers.Clock.Ahead += TimeSpan.FromSeconds(seconds);

    [Fact]
    public async Task Errand_team_returns_and_is_paid_once()
    {
        var team = await PrepareErrands();
        var stamina = WithRole(static role => role.Count(ResourceTypeDefine.PHYSICAL));
        var went = await Player.Ask(new sally_go_c2s(1, [team[0]]));
        Assert.Equal([1456u, 1451u], went.Where(static message => message is sally_status_update_s2c or sally_go_s2c).Select(static message => message.msgid));
        var errand = ErrandAt(1);
        var seconds = WithRole(role => errand.EndTime - role.Game.Now);
        // An errand costs one stamina per hour.
        Assert.Equal(stamina - (seconds + 5) / Hour, WithRole(static role => role.Count(ResourceTypeDefine.PHYSICAL)));
        await AssertRefused<sally_error_s2c>(new sally_check_result_c2s(1));
        AdvanceClock(seconds + 1);
        WithRole(static role => role.State<ErrandBoard>().Slots[1].SuccessChance = 2000);
        Assert.Equal((byte)SallyStatus.Finish, (await Player.Ask(null)).OfType<sally_status_update_s2c>().Single().status);
        var end = await Player.Ask(new sally_check_result_c2s(1));
        Assert.Equal(2, end.OfType<sally_result_s2c>().Single().rewards.Length);
        Assert.Equal((byte)SallyStatus.Idle, end.OfType<sally_update_list_s2c>().Single().list.Single().status);
        await AssertRefused<sally_error_s2c>(new sally_check_result_c2s(1));
    }

    [Fact]
    public void Eight_hour_errands_give_the_best_materials_for_all_classes() => Assert.Equal([Things.StarWhetstone, Things.StarRivet, Things.StarLampBead],
        WithRole(static role => role.Game.Table<sally_data_proto>()._table.Where(static row => row is { Number: > 900, costtime: 8 * Hour })
            .Select(static row => ErrandRows.PrizeOf(9, ErrandRows.KindOf(row.Number), 8)!.Value.Thing).Order().ToArray()));

    [Fact]
    public async Task Heroes_who_are_away_or_in_bed_cannot_go_on_an_errand()
    {
        var team = await PrepareErrands(3);
        await Player.Ask(new sally_go_c2s(1, [team[0]]));
        await AssertRefused<sally_error_s2c>(new sally_go_c2s(2, [team[0]]));
        await AssertRefused<sally_error_s2c>(new sally_go_c2s(2, [team[1], 12345]));
        await AssertRefused<sally_error_s2c>(new sally_go_c2s(2, []));
        WithRole(role => role.State<InfirmaryState>().Beds.Add(new Bed { Hero = team[1], EndTime = role.Game.Now + Hour }));
        await AssertRefused<sally_error_s2c>(new sally_go_c2s(2, [team[1]]));
        // The town can only send one team at a time, so the second errand is refused.
        await AssertRefused<sally_error_s2c>(new sally_go_c2s(2, [team[2]]));
        Assert.True(WithRole(static role => role.State<ErrandBoard>().Slots[2].IsOffered));
        await Ask<sally_abort_s2c>(new sally_abort_c2s(1));
        await Ask<sally_go_s2c>(new sally_go_c2s(2, [team[2]]));
    }

    [Fact]
    public async Task Offers_change_each_hour_or_for_gold()
    {
        await PrepareErrands();
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 100));
        var gold = WithRole(static role => role.Count(ResourceTypeDefine.GOLD));
        AdvanceClock(Hour / 2);
        var renewed = await Player.Ask(new sally_refresh_c2s(1));
        Assert.Equal((byte)SallyUpdateType.Self_Refresh, renewed.OfType<sally_update_list_s2c>().Single().update_type);
        Assert.Equal(gold - 18, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        AdvanceClock(Hour / 2 + 10);
        var update = (await Player.Ask(null)).OfType<sally_update_list_s2c>().Single();
        Assert.Equal(((byte)SallyUpdateType.Server_Time, 2), (update.update_type, update.list.Single().id));
    }

    /// <summary>
    /// Right after the offered errands have changed, the player may still see the old ones. A request for an old errand must not start or replace the
    /// new one.
    /// </summary>
    [Fact]
    public async Task Requests_for_an_outdated_errand_are_refused()
    {
        var team = await PrepareErrands();
        WithRole(static role => role.Give(ResourceTypeDefine.GOLD, 100));
        var gold = WithRole(static role => role.Count(ResourceTypeDefine.GOLD));
        AdvanceClock(Hour + 5);
        var refused = await Player.Ask(new sally_refresh_c2s(1));
        Assert.Equal(Refusal.IsOver, refused.OfType<sally_error_s2c>().Single().errno);
        Assert.Equal(1, refused.OfType<sally_update_list_s2c>().First().list[0].id);
        AdvanceClock(2 * Hour);
        Assert.Equal(Refusal.IsOver, (await Ask<sally_error_s2c>(new sally_go_c2s(2, [team[0]]))).errno);
        Assert.Equal(gold, WithRole(static role => role.Count(ResourceTypeDefine.GOLD)));
        AdvanceClock(5);
        await Ask<sally_go_s2c>(new sally_go_c2s(2, [team[0]]));
    }

    [Fact]
    public async Task Errand_conditions_name_specialities_of_the_players_heroes()
    {
        var team = await PrepareErrands();
        Assert.Empty(ErrandAt(1).Data.infos);
        WithRole(role => role.Hero(team[0]).Specialities[Ilse * 100 + 20] = 1);
        AdvanceClock(Hour + 1);
        await Player.Ask(null);
        Assert.Equal(Ilse * 100 + 20, ErrandAt(1).Data.infos.Single().ids[0]);
    }

    [Fact]
    public async Task Guild_help_shortens_an_errand()
    {
        var team = await PrepareErrands();
        await Player.Ask(new sally_go_c2s(1, [team[0]]));
        await AssertRefused<sally_error_s2c>(new sally_help_c2s(1));
        var before = ErrandAt(1).EndTime;
        WithRole(static role => role.Game.Get<Errands>().Help(role, 1, 1));
        Assert.InRange(before - ErrandAt(1).EndTime, 60, 300);
        Assert.Equal(1, ErrandAt(1).Data.help_times);
    }
}
