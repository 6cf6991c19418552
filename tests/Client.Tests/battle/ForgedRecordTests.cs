using static Client.AttrKeyDefine;
using BattleType = Client.BattleManager.BattleType;

namespace Client.Tests.Battle;

/// <summary>Whoever reports commands that his board did not allow has lost.</summary>
public class ForgedRecordTests : BattleFixture
{
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Nobody_uses_the_units_of_somebody_else(int forged)
    {
        for (byte seed = 1; seed <= 8; seed++)
        {
            var data = Data([.. Enumerable.Range(1, 3).Select(static place => Hero(place, (ATTR_HP, 90_000), (ATTR_HPMAX, 90_000)))], [Monster(1, (ATTR_HP, 20_000), (ATTR_HPMAX, 20_000))]);
            data.p_random_key[0] = seed;
            Assert.True(BattleRun.Fight(data, BattleType.MAIN_QUEST).IsWon);
            Assert.True(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
            var command = data.p_roundactions[forged];
            command.casterid = command.casterid % 3 + 1;
            Assert.False(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
        }
        Errors.Clear();
    }

    /// <summary>Its skill takes no turn: a record of nothing else would win any battle.</summary>
    [Fact]
    public void Nobody_uses_an_amulet_that_is_empty()
    {
        const int skill = 3005;
        var data = Data([Hero(1)], [Monster(1, (ATTR_HP, 90_000), (ATTR_HPMAX, 90_000))]);
        data.p_attack[0].amulet_skillid = skill;
        Assert.False(BattleRun.Fight(data, BattleType.MAIN_QUEST).IsWon);
        data.addSkillCommandSeqs([.. Enumerable.Range(0, 500)
            .Select(static _ => new command_seq { command_type = (byte)BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType.TEAM_SKILL })], [], []);
        Assert.False(BattleRun.Replay(data, BattleType.MAIN_QUEST).IsWon);
        Errors.Clear();
    }
}
