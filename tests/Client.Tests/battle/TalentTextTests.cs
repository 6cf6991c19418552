using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using static Shared.AttrKeyDefine;
using static Client.Texts;

namespace Client.Tests.Battle;

/// <summary>Tests that talents, traits, specialities, robots' skills and team skills change a battle by as much as their texts say.</summary>
public class TalentTextTests : BattleFixture
{
    const int FightCount = 12, BurnSkill = 5070102, WeakenSkill = 10302, StunSkill = 10802, ShieldSkill = 11102, FreezeSkill = 15902, NimbleTrait = 1005, MonsterPassivesEnd = 2000;

    static readonly Dictionary<int, string> usualHealthLogs = [];

    /// <summary>Returns all changes in health until one side has won. The battle includes fire, curses, healing, kills and an amulet.</summary>
    static string HealthLogOf(int passive, int seed)
    {
        int[] own = passive is 0 or (> 1000 and < MonsterPassivesEnd) ? [] : [passive], foe = passive is > 1000 and < MonsterPassivesEnd ? [passive] : [];
        hero_bdata One(int position, bool isMonster, int health, int[] skills) =>
            Fighter(position, isMonster, skills, (ATTR_HP, health), (ATTR_HPMAX, health * 5 / 4), (ATTR_ATTACK, isMonster ? 700 : 900), (ATTR_CRITICAL, 200), (ATTR_DODGE, 60));
        // Monsters attack the hero with the least health: first a teammate, then the hero with the tested skill.
        var data = Data(
            [One(1, false, 4500, [5010101, 4020102, 4010102, .. own]), One(2, false, 1200, [5050101, 4110102, 5020103]), One(3, false, 5000, [3010101, 3020102, 3030103])],
            [One(1, true, 30_000, [10201, BurnSkill, .. foe]), One(2, true, 3000, [WeakenSkill, StunSkill]), One(3, true, 4000, [ShieldSkill, FreezeSkill, NimbleTrait]), One(4, true, 2000, [10201])]);
        data.p_attack[0].amulet_skillid = 3003;
        var core = Begin(data);
        BattleRandom.seed(seed, 5 * seed, 9 + seed);
        var story = new StringBuilder();
        core.teamMembersForeach(member => member.p_data.addUpdateListener(ATTR_HP, (_, _, now, _) => story.Append(CultureInfo.InvariantCulture, $"{member.p_id}:{now} ")));
        core.setIsAuto(true);
        for (var step = 0; step < 12_000 && core.WaveWinFaction == BattleCore.AttackStatu.FIGHTING; step++) Step(core);
        return story.ToString();
    }

    static string UsualHealthLogOf(int seed) => usualHealthLogs.TryGetValue(seed, out var story) ? story : usualHealthLogs[seed] = HealthLogOf(0, seed);

    /// <summary>Returns the passive skills to test. If a skill has several levels, only the highest level is tested.</summary>
    static IEnumerable<skill_protoItem> Passives() => passive_skill_proto.Instance._table
        .Where(static row => row.effectid != 0 && row.effecttype is >= SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE and <= SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE_AURA_WITHOUT_CLEAR)
        .Select(static row => skill_proto.Instance.Find(row.id)).OfType<skill_protoItem>().GroupBy(static row => row.name).Select(static rows => rows.MaxBy(static row => row.Number)!);

    [Fact]
    public void Every_talent_affects_battles()
    {
        List<string> idle = [];
        foreach (var row in Passives())
        {
            if (!Enumerable.Range(1, FightCount).Any(seed => HealthLogOf(row.Number, seed) != UsualHealthLogOf(seed)))
                idle.Add($"{row.id} {Text(row.name)}: {Text(row.desc)}");
        }
        Assert.True(idle.Count == 0, string.Join('\n', idle));
    }

    /// <summary>The skill adds 2% damage per point of energy. With 12 points, the amulet can be used, and the bonus starts again from 0.</summary>
    [Theory]
    [InlineData(11, 1220)]
    [InlineData(12, 1000)]
    [InlineData(13, 1020)]
    public void Glow_grows_until_the_amulet_is_full(int energy, int damage)
    {
        const int glow = 5021;
        var core = SmallFight.Begin([.. SmallFight.Plain, glow], byMonster: false);
        var (amulet, foe) = (core.getSelfTeamInfo().p_summoner, core.getCreatureById(102)!);
        amulet.AddEnergyNum(energy - amulet.GetCurEnergyNums());
        var before = foe.p_data.getCurHp();
        SmallFight.Cast(core, 1, core.getCreatureById(1)!.getNormalSkillData(), 0, foe);
        Assert.Equal(damage, before - foe.p_data.getCurHp());
    }

    /// <summary>The text of the tested skill: "Each further attack on the same hero in a round hurts 6% less."</summary>
    [Fact]
    public void Repeated_attacks_on_a_hero_hurt_less_within_a_round()
    {
        const int usedToIt = 5010;
        var core = SmallFight.Begin([.. SmallFight.Plain, usedToIt], byMonster: false);
        var hero = core.getCreatureById(1)!;
        hero.p_data.update(ATTR_HP, (long)SmallFight.HeroHealth);
        Assert.Equal([1000, 940, 880], Enumerable.Range(0, 3).Select(_ =>
        {
            var before = hero.p_data.getCurHp();
            SmallFight.Cast(core, 101, core.getCreatureById(101)!.getNormalSkillData(), 0, hero);
            return before - hero.p_data.getCurHp();
        }));
    }

    [Fact]
    public void Numbers_in_talent_texts_match_their_rows()
    {
        List<string> wrong = [];
        foreach (var row in Passives().Where(static row => !row.name.StartsWith("SPECIALITY")))
        {
            var effect = SkillEffectData.Of(passive_skill_proto.Instance.Find(row.id)!.effectid);
            int[] values = [.. Enumerable.Range(1, 4).SelectMany(pair => effect.args(pair)!).Select(Math.Abs)];
            foreach (Match match in Regex.Matches(Text(row.desc), @"(\d+)%"))
            {
                var number = 10 * int.Parse(match.Groups[1].Value, CultureInfo.InvariantCulture);
                // Texts leave out tenths of a percent. A number can also come from the text of a buff that the effect gives.
                if (!Array.Exists(values, value => Math.Abs(value - number) <= 1) && !Array.Exists(values, value => buff_proto.Instance.FindById(value) is { } state && Text(state.desc).Contains(match.Value)))
                    wrong.Add($"{row.id} {Text(row.name)}, \"{Text(row.desc)}\": the text says {match.Value}, but the row has {string.Join(' ', values)}");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
