using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public class MonsterTests : BattleFixture
{
    /// <summary>Lets each type of monster fight with all its skills and traits. The battle must end within 60 rounds.</summary>
    [Fact]
    public void Every_kind_of_monster_can_be_fought()
    {
        foreach (var monster in creature_proto.Instance._table.Where(row => row.level == 30).ToArray())
        {
            hero_bdata[] pack = [.. Enumerable.Range(1, 3).Select(position => Fighter(position, true, [.. monster.skills, .. monster.passiveskills],
                (ATTR_PROTOID, monster.Number), (ATTR_TYPE, monster.type), (ATTR_LEVEL, 30), (ATTR_ATTACK, monster.power), (ATTR_DEFENSE, monster.defence),
                (ATTR_HP, monster.hpmax), (ATTR_HPMAX, monster.hpmax)))];
            var outcome = BattleRun.Fight(Data([Hero(1), Hero(2), Hero(3)], pack), BattleType.MAIN_QUEST);
            Assert.InRange(outcome.rounds, 1, 60);
        }
        Assert.Empty(Errors);
    }
}
