using static Shared.AttrKeyDefine;
using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client.Tests.Battle;

/// <summary>
/// A client reports the commands of a battle to the server, which replays the battle. If the player did not have the beads for one of these commands,
/// the replay must count as a defeat.
/// </summary>
public class ForgedRecordTests : BattleFixture
{
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Replay_rejects_units_of_another_hero(int forged)
    {
        for (byte seed = 1; seed <= 8; seed++)
        {
            var data = Data([.. Enumerable.Range(1, 3).Select(static position => Hero(position, (ATTR_HP, 90_000), (ATTR_HPMAX, 90_000)))], [Monster(1, (ATTR_HP, 20_000), (ATTR_HPMAX, 20_000))]);
            data.p_random_key[0] = seed;
            Assert.True(BattleRun.Fight(data, BattleType.MAIN_QUEST).IsWon);
            Assert.True(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
            var command = data.p_roundactions[forged];
            command.casterid = command.casterid % 3 + 1;
            Assert.False(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
        }
        Errors.Clear();
    }

    /// <summary>
    /// A record does not say when each command was given. After a death or a new wave, a replay therefore cannot always know which beads the player
    /// could choose from. The replay must still reject a record in which every command uses three beads of the same hero, since no player would
    /// always be that lucky.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Replay_rejects_the_best_units_after_each_death_or_wave(bool isDeath)
    {
        const int max = 4, fallen = 8;
        for (byte seed = 1; seed <= 20; seed++)
        {
            hero_bdata[] team = [isDeath ? Hero(1, (ATTR_HP, 1), (ATTR_HPMAX, 1)) : Lasting(1), Lasting(2), Lasting(3), Lasting(4)];
            hero_bdata[] foes = [.. Enumerable.Range(1, 3).Select(static position => Monster(position, (ATTR_HP, 9000), (ATTR_HPMAX, 9000)))];
            var data = Fought(seed, isDeath ? [foes] : [foes, foes]);
            Assert.True(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
            var honest = isDeath ? Math.Max(fallen, data.p_roundactions.FindLastIndex(static command => command.casterid == 1) + 1) : Fought(seed, [foes]).p_roundactions.Count;
            Assert.InRange(honest, 1, data.p_roundactions.Count - 2 * max);
            foreach (var command in data.p_roundactions.Skip(honest)) (command.casterid, command.fromindex, command.toindex) = (2, 0, 2);
            var outcome = BattleRun.Replay(data, BattleType.MAIN_QUEST);
            Assert.InRange(outcome.Core.ValidCommandCount, honest, honest + max);
            Assert.False(outcome.IsWon);

            BattleData Fought(byte key, hero_bdata[][] waves)
            {
                var battle = Data(team, waves);
                battle.p_random_key[0] = key;
                Assert.True(BattleRun.Fight(battle, BattleType.MAIN_QUEST).IsWon);
                return battle;
            }
        }

        static hero_bdata Lasting(int position) => Hero(position, (ATTR_HP, 90_000), (ATTR_HPMAX, 90_000));
    }

    /// <summary>
    /// A breakthrough costs points and defeats a whole wave. The replay must refuse breakthroughs for which the team has too few points. Otherwise,
    /// a forged record could win any battle. In duels, breakthroughs are never possible.
    /// </summary>
    [Theory]
    [InlineData(BattleType.MAIN_QUEST, 0)]
    [InlineData(BattleType.MIRROR, 8)]
    public void Replay_rejects_breakthroughs_without_points(BattleType type, long rival)
    {
        var data = new BattleData();
        var (own, foes) = (Team(1, 7, [Hero(1, (ATTR_FIGHTFORCE, 5000)), Hero(2, (ATTR_FIGHTFORCE, 5000))]), Team(2, rival, [Monster(1), Monster(2)]));
        data.initBattle(1, [own], rival == 0 ? [foes, Team(2, rival, foes.members)] : [foes], [1, 2, 3]);
        data.addSkillCommandSeqs([.. Enumerable.Range(0, 2).Select(static _ => new command_seq((byte)CommandType.BREAK_THROUGH, BattleDefine.BATTLE_BREAK_SCHEME_MAX_VALUE, 0, 1, 0))], [], []);
        Assert.False(BattleRun.Replay(data, type).IsWon);
        Errors.Clear();
    }

    /// <summary>
    /// Using the amulet's skill needs energy, but does not cost a turn. If the replay accepted the skill without energy, a forged record that only
    /// repeats the skill would win any battle.
    /// </summary>
    [Fact]
    public void Replay_rejects_an_empty_amulet()
    {
        const int skill = 3005;
        var data = Data([Hero(1)], [Monster(1, (ATTR_HP, 90_000), (ATTR_HPMAX, 90_000))]);
        data.p_attack[0].amulet_skillid = skill;
        Assert.False(BattleRun.Fight(data, BattleType.MAIN_QUEST).IsWon);
        data.addSkillCommandSeqs([.. Enumerable.Range(0, 500)
            .Select(static _ => new command_seq { command_type = (byte)CommandType.TEAM_SKILL })], [], []);
        Assert.False(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
        Errors.Clear();
    }
}
