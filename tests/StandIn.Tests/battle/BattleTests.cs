using Client;

namespace StandIn.Tests;

/// <summary>Tests how the server starts battles, replays them to check the result, and gives the rewards.</summary>
public sealed class BattleTests : RoleFixture
{
    const int Shambler = 101_001;

    /// <summary>
    /// The server runs the client's battle code, but must not use the client's managers. Closes the client's session, so that creating one of these
    /// managers fails.
    /// </summary>
    public BattleTests() => Global.isSessionOpen = false;

    static Stage Stage(params int[] wave) => new() { Type = (int)BattleType.TESTBATTLE, Waves = [wave] };

    void OfferBattle(Stage stage) => Servers.Host.Server.Run(game => game.Get<Battles>().Offer(game.Role(Player.RoleId), stage));

    battle_location[] Team() =>
        [.. WithRole(role => role.Company.Heroes.Select(hero => hero.Id).ToArray()).Select((id, i) => new battle_location((byte)(i + 1), id))];

    [Fact]
    public async Task Recorded_battle_decides_the_result_once()
    {
        OfferBattle(Stage(Shambler, Shambler));
        Assert.Empty((await Player.Ask(new battle_start_c2s([new battle_location(1, 4711)], 0))).OfType<battle_data_init_s2c>());
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s(Team(), 0));
        Servers.Host.Server.Run(game => game.ShareTables());
        var report = Fighter.Report(battle);

        var result = (await Ask<battle_result_common_s2c>(report)).result;
        Assert.Equal((1, 3), (result.result, result.hero_infos_after_battle.Length));
        await AssertRefused<battle_error_s2c>(report);
    }

    [Fact]
    public async Task Only_a_valid_team_can_start_and_each_offer_allows_one_battle()
    {
        Servers.Host.Server.Run(static game => game.Features.Insert(0, new TestBattleMode { Price = 6 }));
        OfferBattle(Stage(Shambler));
        var team = Team();
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([], 0));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([team[0], new(3, team[1].heroid)], 0));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s([team[0], new(2, team[0].heroid)], 0));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 4711));
        var health = WithRole(role => role.Company.Heroes[1].LostHealth = 1_000_000);
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
        WithRole(role => role.Company.Heroes[1].LostHealth = 0);
        var stamina = WithRole(role => role[RoleKey.Stamina] = 5);
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
        WithRole(role => role[RoleKey.Stamina] = 7);
        await Ask<battle_data_init_s2c>(new battle_start_c2s(team, 0));
        Assert.Equal(1, WithRole(role => role[RoleKey.Stamina]));
        await AssertRefused<battle_error_s2c>(new battle_start_c2s(team, 0));
    }

    [Fact]
    public async Task Battle_can_be_restarted_until_it_is_reported_and_then_its_monsters_are_known()
    {
        OfferBattle(Stage(102_001));
        await AssertRefused<battle_error_s2c>(new battle_retry_c2s(0));
        var first = await Player.Ask(new battle_start_c2s(Team(), 0));
        var again = await Ask<battle_data_init_s2c>(new battle_retry_c2s(1));
        var battle = first.OfType<battle_data_init_s2c>().Single();
        Assert.Equal(Health(battle), Health(again));
        Assert.Empty(first.OfType<add_met_monster_features_s2c>());
        var end = await Player.Ask(new battle_result_c2s([], [], [], [], [], [], []));
        Assert.Equal([1002], end.OfType<add_met_monster_features_s2c>().Single().features);
        Assert.IsType<battle_result_common_s2c>(end.Last(message => message.msgid is battle_result_common_s2c.MSG_ID or add_met_monster_features_s2c.MSG_ID));
        await AssertRefused<battle_error_s2c>(new battle_retry_c2s(1));

        static string Health(battle_data_init_s2c battle) =>
            string.Join(' ', battle.attack[0].members.SelectMany(static member => member.hero_info.attrs).Where(static attr => attr.key == AttrKeyDefine.ATTR_HP).Select(static attr => attr.value));
    }

    [Fact]
    public async Task Battle_report_without_actions_is_a_defeat()
    {
        OfferBattle(Stage(Shambler));
        await Ask<battle_data_init_s2c>(new battle_start_c2s(Team(), 0));
        Assert.Equal(2, (await Ask<battle_result_common_s2c>(new battle_result_c2s([], [], [], [], [], [], []))).result.result);
    }
}
