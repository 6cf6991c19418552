using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests the special abilities of bosses and rare monsters. The tested monster ("it") and two teammates ("friends") fight against three heroes. Each
/// case has the monster's kind and an event that must happen. For example, "it#114" means that the monster gets buff 114, "it:15203" that it uses
/// skill 15203, "it+" that it regains health, "friend returns" that a teammate is revived, and "it grows" that its attack increases.
/// </summary>
public class BossTests : BattleFixture
{
    const int Level = 30, Shambler = 101, FirstBoss = 151;
    const int SelfBuffSkill = 3_090_110, HealingSkill = 3_050_103;

    [Theory]
    [InlineData(141, "it takes less")]
    [InlineData(142, "friend#105")]
    [InlineData(143, "hero#117")]
    [InlineData(144, "friend#101")]
    [InlineData(145, "friend#105")]
    [InlineData(146, "it:14602")]
    [InlineData(151, "friend returns")]
    [InlineData(152, "it:15203")]
    [InlineData(153, "it grows")]
    [InlineData(154, "it deals more")]
    [InlineData(155, "heroes heal less")]
    [InlineData(156, "it:15602")]
    [InlineData(157, "hero#130")]
    [InlineData(158, "it#114")]
    [InlineData(159, "it deals more")]
    [InlineData(160, "it+")]
    public void Every_boss_has_a_special_ability(int kind, string seen)
    {
        var row = Row(kind);
        var notes = new Diary(row, row.skills, row.passiveskills);
        // Repeats the fight with the same monster, but without its traits, and compares the results. If the monster's special ability is a skill,
        // also replaces its skills with plain ones.
        var plain = new Diary(row, kind is 142 or 145 or 157 ? Row(Shambler).skills : row.skills, []);
        if (notes.StrongestHitOnHero > plain.StrongestHitOnHero) notes.Add("it deals more");
        if (notes.StrongestHitOnBoss < plain.StrongestHitOnBoss) notes.Add("it takes less");
        if (notes.LargestHealingOfHero < plain.LargestHealingOfHero) notes.Add("heroes heal less");
        Assert.Contains(seen, notes);
        Assert.DoesNotContain(seen, plain);
        Assert.Empty(Errors);
    }

    static creature_protoItem Row(int kind) => creature_proto.Instance.Find($"{kind * 1000 + Level}")!;

    sealed class Diary : SortedSet<string>
    {
        const int MaxSteps = 60_000;

        readonly Dictionary<long, long> health = [];
        readonly int attack;
        readonly long it;

        public long StrongestHitOnHero, StrongestHitOnBoss, LargestHealingOfHero;

        public Diary(creature_protoItem row, List<int> skills, List<int> traits)
        {
            // Some abilities need a death: that of the rare monster itself, or that of a boss's teammate. Rare monsters therefore fight in front with
            // little health, and bosses fight behind teammates with little health.
            var isBoss = row.Number / 1000 >= FirstBoss;
            var position = isBoss ? 3 : 1;
            (it, attack) = (100 + position, row.power);
            hero_bdata[] pack = [.. new[] { 1, 2, 3 }.Select(each =>
                each == position ? CreateMonster(each, row, [.. skills, .. traits], isBoss ? 40_000 : 3_000) : CreateMonster(each, Row(Shambler), [10101], isBoss ? 900 : 20_000))];
            var core = Begin(Data([.. Enumerable.Range(1, 3).Select(Companion)], pack));
            core.setIsAuto(true);
            for (var step = 0; step < MaxSteps && core.p_statu != BattleCore.BattleStatu.END; step++)
            {
                Step(core);
                core.teamMembersForeach(RecordHealth);
            }
        }

        void RecordHealth(BattleBaseController fighter)
        {
            var (id, now) = (fighter.p_id, fighter.p_data.getCurHp());
            var name = id == it ? "it" : id < 100 ? "hero" : "friend";
            var change = now - health.GetValueOrDefault(id, now);
            health[id] = now;
            if (change > 0) Add(now == change ? $"{name} returns" : $"{name}+");
            if (name == "hero") (StrongestHitOnHero, LargestHealingOfHero) = (Math.Max(StrongestHitOnHero, -change), Math.Max(LargestHealingOfHero, change));
            if (name == "it") StrongestHitOnBoss = Math.Max(StrongestHitOnBoss, -change);
            if (name == "it" && fighter.getPower() > attack) Add("it grows");
            UnionWith(fighter.p_buffMgr.getAllBuffs().Select(state => $"{name}#{state.p_buffid}"));
            UnionWith(fighter.GetAllDamageResult().Select(blow => $"{name}:{blow.p_skillData.p_skillProto.m_skillId}"));
        }

        static hero_bdata Companion(int position) =>
            Fighter(position, false, position switch { 1 => [AttackSkill, SelfBuffSkill], 3 => [HealingSkill], _ => [AttackSkill] }, (ATTR_ATTACK, 400), (ATTR_HP, 60_000), (ATTR_HPMAX, 90_000), (ATTR_LEVEL, Level));

        static hero_bdata CreateMonster(int position, creature_protoItem row, int[] skills, long health) => Fighter(position, true, skills,
            (ATTR_PROTOID, row.Number), (ATTR_TYPE, row.type), (ATTR_LEVEL, Level), (ATTR_ATTACK, row.power), (ATTR_DEFENSE, row.defence), (ATTR_HP, health), (ATTR_HPMAX, health));
    }
}
