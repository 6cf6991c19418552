using Client;

namespace StandIn.Tests;

/// <summary>Battles that the servers start, fight again and pay for.</summary>
public sealed class BattleTests : RoleFixture
{
    const int Shambler = 101_001;

    /// <summary>Servers fight without a client's session.</summary>
    public BattleTests() => Global.isSessionOpen = false;

    static Stage Stage(params int[] wave) => new() { Type = (int)BattleManager.BattleType.TESTBATTLE, Waves = [wave] };

    void Offer(Stage stage) => Servers.Host.Server.Run(game => game.Features.OfType<Battles>().Single().Offer(game.Role(Player.RoleId), stage));

    battle_location[] Team() => [.. Own(role => role.Company.Heroes.Select(hero => hero.Id).ToArray()).Select((id, i) => new battle_location((byte)(i + 1), id))];

    static battle_result_c2s Report(battle_data_init_s2c battle)
    {
        var data = new BattleData();
        data.initBattle(battle.instance_protoid, battle.attack, battle.defense, battle.random_key, battle.s_extra_args, null, null, null, 0, 0, null);
        BattleRun.Fight(data, (BattleManager.BattleType)battle.battle_type);
        return new battle_result_c2s([.. data.GetSkillCommandSeqs()], [.. data.GetTeamSkillChooseIndexs()], [.. data.GetCommandExtraArgs()], [], [], [], []);
    }

    [Fact]
    public async Task The_record_decides_once_who_has_won()
    {
        Offer(Stage(Shambler, Shambler));
        Assert.Empty((await Player.Ask(new battle_start_c2s([new battle_location(1, 4711)], 0))).OfType<battle_data_init_s2c>());
        var battle = await Ask<battle_data_init_s2c>(new battle_start_c2s(Team(), 0));
        Servers.Host.Server.Run(game => game.ShareTables());
        var report = Report(battle);

        var result = (await Ask<battle_result_common_s2c>(report)).result;
        Assert.Equal((1, 3), (result.result, result.hero_infos_after_battle.Length));
        await Refused<battle_error_s2c>(report);
    }

    [Fact]
    public async Task A_record_without_deeds_wins_nothing()
    {
        Offer(Stage(Shambler));
        await Ask<battle_data_init_s2c>(new battle_start_c2s(Team(), 0));
        Assert.Equal(2, (await Ask<battle_result_common_s2c>(new battle_result_c2s([], [], [], [], [], [], []))).result.result);
    }
}
