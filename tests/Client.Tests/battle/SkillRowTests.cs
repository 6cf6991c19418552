using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

public class SkillRowTests : BattleFixture
{
    const int TalentOffset = 10;

    [Fact]
    public void Heroes_using_all_their_skills_give_equal_replays()
    {
        int[] robots = SkillIdsFrom(FirstRobotSkill), road = SkillIdsFrom(FirstTeamSkill);
        foreach (var (turn, team) in servant_hero_proto.Instance._table.Select(hero => hero.Number).Where(hero => skill_proto.Instance.Find($"{hero}01") is not null).Chunk(4).Index())
        {
            hero_bdata[] heroes = [.. team.Index().Select(hero => Fighter(hero.Index + 1, false, [.. SkillsOf(hero.Item), robots[(4 * turn + hero.Index) % robots.Length]],
                (ATTR_PROTOID, hero.Item), (ATTR_HP, 4000), (ATTR_HPMAX, 5000)))];
            hero_bdata[] Wave(int strength) =>
                [.. Enumerable.Range(1, 3).Select(position => Fighter(position, true, [AttackSkill, 5070102], (ATTR_HP, strength), (ATTR_HPMAX, strength), (ATTR_ATTACK, 700)))];
            var data = Data(heroes, Wave(4000), Wave(6000));
            data.p_attack[0].team_skillids = [.. road.Skip(3 * turn % road.Length).Take(3)];

            var fought = BattleRun.Fight(data, BattleType.MAIN_QUEST);
            var replayed = BattleRun.Replay(data, BattleType.MAIN_QUEST);

            Assert.Equal((turn, fought.winner, fought.rounds, fought.checksum), (turn, replayed.winner, replayed.rounds, replayed.checksum));
            Assert.Empty(Errors);
        }
    }

    static int[] SkillsOf(int hero) => [.. new[] { 1, 2, 3, TalentOffset }.Select(offset => hero * 100 + offset)];
}
