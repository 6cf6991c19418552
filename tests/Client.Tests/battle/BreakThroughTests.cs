using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>Tests the breakthrough, an attack of the whole team.</summary>
public class BreakThroughTests : BattleFixture
{
    static BattleCore BeginWithBreakThroughs(BattleData data) => Begin(data, new BattleCore(data, BattleType.MAIN_QUEST) { p_isBreakSchemeOpen = true });

    static hero_bdata StrongHero(int position) => Hero(position, (ATTR_FIGHTFORCE, 5000));
    static hero_bdata Enemy(int position, long health) => Monster(position, (ATTR_HP, health), (ATTR_HPMAX, health));

    [Fact]
    public void Breakthrough_damage_is_divided_among_the_enemies()
    {
        var core = BeginWithBreakThroughs(Data([StrongHero(1), StrongHero(2)], [Enemy(1, 9000), Enemy(2, 9000)]));
        core.CastTeamBreakThrough(1, new BattleTeamInfoActionCommand(BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.BREAK_THROUGH, 3, null));
        Step(core);
        Assert.Equal([5000, 5000], core.getTeamAllController(2).Select(enemy => enemy.p_data.getCurHp()));
        Assert.True(core.GetIsCastingBreakThrough);
        Step(core, 31);
        Assert.False(core.GetIsCastingBreakThrough);
    }

    /// <summary>
    /// Players collect points for a breakthrough, an attack by the whole team. With five points, automatic play starts a breakthrough (command type
    /// 2), which kills the first wave. With four points, automatic play gives a normal command (type 1).
    /// </summary>
    [Theory]
    [InlineData(4, 1, 1)]
    [InlineData(5, 2, 2)]
    public void Five_points_allow_a_breakthrough_that_replays_correctly(int points, byte type, int wave)
    {
        var data = Data([StrongHero(1), StrongHero(2)], [Enemy(1, 4000), Enemy(2, 4000)], [Enemy(1, 2000)]);
        var core = BeginWithBreakThroughs(data);
        core.OnNextWave = () => NextWave(core);
        core.getSelfTeamInfo().AddBreakSchemePoint(points, 0, 0);
        core.setIsAuto(true);
        while (data.p_roundactions.Count == 0) Step(core);
        Assert.Equal(type, data.p_roundactions[0].command_type);
        Step(core, 150);
        Assert.Equal(wave, data.p_currentdefendwave);
        for (var step = 0; step < 100_000 && core.p_statu != BattleCore.BattleStatu.END; step++) Step(core);

        data.p_currentdefendwave = 1;
        var again = BeginAuto(data, new BattleCore(data, BattleType.MAIN_QUEST, BattleManager.ReplayType.SINGLE_REPLAY) { p_isBreakSchemeOpen = true });
        again.getSelfTeamInfo().AddBreakSchemePoint(points, 0, 0);
        for (var step = 0; step < 100_000 && again.p_statu != BattleCore.BattleStatu.END; step++) Step(again);
        Assert.Equal((core.WinFaction, core.p_roundNum, core.Checksum), (again.WinFaction, again.p_roundNum, again.Checksum));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The records contain invalid commands: a breakthrough with too many points, a command of an enemy, and a command with too many units.
    /// </summary>
    [Theory]
    [InlineData(2, 21, 0)]
    [InlineData(1, 101, 0)]
    [InlineData(1, 1, 9)]
    public void Player_loses_if_the_breakthrough_record_is_impossible(byte type, long caster, ushort last)
    {
        var data = Data([StrongHero(1)], [Enemy(1, 4000)]);
        data.addSkillCommandSeqs([new command_seq(type, caster, 0, last, 0)], [], []);
        Assert.Equal(BattleCore.AttackStatu.FACTION_DEFENCE, BattleRun.Replay(data, BattleType.MAIN_QUEST).winner);
    }
}
