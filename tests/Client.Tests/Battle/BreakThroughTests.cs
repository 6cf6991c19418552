using static Client.AttrKeyDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client.Tests.Battle;

public class BreakThroughTests : BattleFixture
{
    static BattleCore Struck(int foeHp, int points = 3)
    {
        var core = Begin(Data([Hero(1, (ATTR_FIGHTFORCE, 10000))], [Monster(1, (ATTR_HP, foeHp), (ATTR_HPMAX, foeHp)), Monster(2, (ATTR_HP, foeHp), (ATTR_HPMAX, foeHp))]));
        core.CastTeamBreakThrough(1, new BattleTeamInfoActionCommand(CommandType.BREAK_THROUGH, points, null));
        Step(core);
        return core;
    }

    [Fact]
    public void Each_opponent_takes_his_part_and_the_round_is_spent()
    {
        var core = Struck(foeHp: 5000);
        Assert.Equal([1000, 1000], core.getTeamAllController(2).Select(foe => foe.p_data.getCurHp()));
        Assert.True(core.GetIsCastingBreakThrough);
        Step(core, 31);
        Assert.False(core.GetIsCastingBreakThrough);
        Assert.True(core.GetTeamIsFinAction(1));
    }

    [Fact]
    public void Whoever_does_not_withstand_it_loses_the_wave()
    {
        var core = Struck(foeHp: 4000);
        Assert.Equal(BattleCore.AttackStatu.FACTION_ATTACK, core.WaveWinFaction);
        Step(core, 100);
        Assert.Equal((BattleCore.BattleStatu.END, BattleCore.AttackStatu.FACTION_ATTACK), (core.p_statu, core.WinFaction));
    }

    /// <summary>A record may have been made up.</summary>
    [Theory]
    [InlineData(BattleCore.AttackStatu.FACTION_ATTACK, 20)]
    [InlineData(BattleCore.AttackStatu.FACTION_DEFENCE, 4)]
    [InlineData(BattleCore.AttackStatu.FACTION_DEFENCE, 21)]
    [InlineData(BattleCore.AttackStatu.FACTION_DEFENCE, 5, 5)]
    public void Replay_believes_no_more_points_than_there_can_be_and_one_blow_a_wave(BattleCore.AttackStatu winner, params int[] points)
    {
        var data = Data([Hero(1, (ATTR_FIGHTFORCE, 10000), (ATTR_HP, 90000), (ATTR_HPMAX, 90000))], [Monster(1, (ATTR_HP, 20000), (ATTR_HPMAX, 20000))]);
        data.addSkillCommandSeqs([.. points.Select(cost => new command_seq((byte)CommandType.BREAK_THROUGH, cost, 0, 6, 0))], [], []);
        Assert.Equal(winner, BattleRun.Replay(data, BattleManager.BattleType.MAIN_QUEST).winner);
    }
}
