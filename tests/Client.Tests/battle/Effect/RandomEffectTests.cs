/*
 * Fights many seeded battles with random effects and checks that a replay of each gives the same
 * result. The constructor loads rows for each kind of effect found in the test cases. FightAll
 * passes seeds to ErrorOf, which draws a battle, plays it, replays it and returns any error. For a
 * seed that fails, Explain runs the battle again with effects left out and names those that
 * remain. Everything random comes from one Random per run, so the order of the draws must stay the
 * same for a seed to describe the same battle.
 */
using static Shared.AttrKeyDefine;
using static Client.SpellEffectDefine;
using static Client.Tests.Battle.RandomPlayer;

namespace Client.Tests.Battle;

/// <summary>
/// Random battles between fighters with one to three types of effects each. Every battle must end, and its replay must give the same result.
/// </summary>
public class RandomEffectTests : BattleEffectCases
{
    /// <summary>
    /// Count is for the explicit test, ReducedCount for the one in normal runs. Health is the
    /// maximum health of a fighter and the exclusive upper limit of its starting health.
    /// </summary>
    const int Count = 10_000, ReducedCount = 40, Health = 10_000;
    const int TeamSkillOffset = 10_000;
    /// <summary>
    /// A skill ID is offset + 10 * effect ID + units. Effect 1003 with 2 units gives 110032 as a
    /// strike, 210032 as a buff for foes and 310032 as a buff for friends. Name reverses this, so
    /// effect IDs must stay below 10,000 and units below 10.
    /// </summary>
    const int EffectSkillOffset = 100_000, EnemyBuffOffset = 200_000, FriendBuffOffset = 300_000, IdsPerEffect = 10;

    /// <summary>The ID of the first random effect. The types and values of these effects are taken from the test cases.</summary>
    const int First = 1000;

    /// <summary>
    /// Keeps the cases that start with a number and a string, and drops duplicates. Sorting makes
    /// the index of a kind independent of the order of the cases. A new kind still shifts the
    /// indexes after it, which changes what a seed draws.
    /// </summary>
    static readonly (int Type, string Args)[] kinds = [.. All.Where(static line => line is [int, string, ..]).Select(static line => ((int)line[0]!, (string)line[1]!))
        .Distinct().OrderBy(static kind => kind)];

    /// <summary>
    /// Indexes into kinds that Draw and Member may choose from. A test can narrow them without
    /// affecting others, since xUnit creates a new instance for each test case.
    /// </summary>
    int[] drawnKinds = [.. Enumerable.Range(0, kinds.Length)];

    public RandomEffectTests() => LoadAll([.. BasicRows([]), .. kinds.Index().SelectMany(static kind => RowsOf(First + kind.Index, kind.Item))]);

    static IEnumerable<TableRow> RowsOf(int id, (int Type, string Args) kind)
    {
        // The effect, its buff and its passive skill share one ID. The buff's settings are
        // computed from that ID and not drawn, so they are the same in each run.
        yield return RowOf(id, kind.Type, kind.Args);
        yield return State(id, 1 + id % 2, 1 + id % 6, id, 3, 1 + id / 6 % 4);
        foreach (var row in PassiveSkill(id)) yield return row;
        yield return new skill_protoItem { id = $"{TeamSkillOffset + id}", type = 2 };
        // The remainder spreads the effects over three kinds of team skills: ID 1003 leaves 1 when
        // divided by 3, which gives DEACTIVE_SKILL_TYPE_BATTLE + 2.
        yield return new passive_skill_protoItem { id = $"{TeamSkillOffset + id}", type = 1, effecttype = SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE + 1 + id % 3, effectid = id };
        for (var units = 1; units <= SkillDefine.SKILL_MAX_UNITS; units++)
        {
            foreach (var offset in new[] { EffectSkillOffset, EnemyBuffOffset, FriendBuffOffset })
            {
                // A strike carries the effect itself. The other two families get an empty effect
                // list and bring the effect through the buff that is set below.
                var skill = Skill(offset + IdsPerEffect * id + units, units, offset == EffectSkillOffset ? [id] : []);
                (skill.choose_type, skill.target_effect_num) = (1 + id % 3, units);
                if (offset != EffectSkillOffset) (skill.buffid, skill.bufflevel, skill.buff_rate, skill.buff_effect_frame) = (id, 1, 700, skill.frame_list);
                if (offset == FriendBuffOffset)
                    (skill.type, skill.effect_type, skill.target_type) = (SkillDefine.SKILL_TYPE_BUFFSKILL, SkillDefine.SKILL_EFFECT_TYPE_BUFF, [1]);
                foreach (var row in ActiveSkill(skill)) yield return row;
            }
        }
    }

    /// <summary>
    /// Explicit tests run only on request, because this one fights 10,000 battles for each battle
    /// type.
    /// </summary>
    [Theory(Explicit = true)]
    [InlineData(BattleType.MAIN_QUEST)]
    [InlineData(BattleType.MIRROR)]
    public void Replays_of_random_effects_have_the_same_outcome(BattleType type) => FightAll(Count, type);

    /// <summary>The effects in these cases can trigger themselves or each other, or remove beads from the board.</summary>
    [Theory]
    [InlineData(SPELL_EFFECT_DRAW_HP, SPELL_EFFECT_REACT_ONLY_DAMAGE)]
    [InlineData(SPELL_EFFECT_SERISE_ATTACK, SPELL_EFFECT_INHIBIT)]
    [InlineData(SPELL_EFFECT_UNITS_RECOVERHP_BY_COSTUNITS_LASTROUND_UNDO)]
    [InlineData(SPELL_EFFECT_ADDBUFF_LEVEL_AND_SERISE_ATTACK, SPELL_EFFECT_ADDBUFF_AND_RECORD_COSTHP, SPELL_EFFECT_DODGE_CHANGE_WHEN_BETARGETS)]
    public void Replays_have_the_same_outcome_if_all_fighters_share_effects(params int[] types)
    {
        // A type can occur with several argument strings, and all of them stay. With so few kinds
        // left, fighters often draw the same ones.
        drawnKinds = [.. drawnKinds.Where(kind => types.Contains(kinds[kind].Type))];
        FightAll(ReducedCount, BattleType.MAIN_QUEST);
    }

    void FightAll(int count, BattleType type)
    {
        // Collects the failures of all seeds before the assertion, so that one run reports them
        // together.
        var faults = Enumerable.Range(1, count).Where(seed => ErrorOf(seed, type, []) is not null).Select(seed => Explain(seed, type)).ToArray();
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    /// <summary>
    /// Runs a battle and its replay. Returns a description of what went wrong, or null. If the seed is even, a simulated player makes the choices.
    /// Otherwise, the battle runs automatically.
    /// </summary>
    /// <param name="without">Skills that are replaced by plain attacks: the fighter's index in the battle, and the index among the fighter's skills.</param>
    string? ErrorOf(int seed, BattleType type, List<(int, int)> without)
    {
        // Draw uses these dice first, and the simulated player continues with them. The seed
        // therefore fixes both the fighters and the choices.
        var dice = new Random(seed);
        var data = Draw(dice, type);
        // Skills are replaced after drawing and keep their place in the list. Neither the dice nor
        // the indexes of the other skills change, so the rest of the battle setup stays the same.
        foreach (var (fighter, skill) in without) AllFighters(data)[fighter].skillids[skill] = 1 + skill % SkillDefine.SKILL_MAX_UNITS;
        try
        {
            var result = seed % 2 == 0 ? ResultOf(Play(data, type, dice)) : ResultOf(BattleRun.Fight(data, type));
            var again = ResultOf(BattleRun.Replay(data, type));
            return result != again ? $"the battle ended with {result}, but its replay with {again}" : Errors.Count > 0 ? string.Join('\n', Errors) : null;
        }
        catch (Exception fault)
        {
            return $"{fault}";
        }
        finally
        {
            // The returned text is built before this runs. Without clearing, errors of this battle
            // would be blamed on the next seed.
            Errors.Clear();
        }
    }

    /// <summary>Describes an error with as few effects as possible: leaves out every effect without which the error still occurs.</summary>
    string Explain(int seed, BattleType type)
    {
        List<(int Who, int Skill)> without = [];
        var all = AllFighters(Draw(new Random(seed), type));
        foreach (var (fighter, member) in all.Index())
        {
            foreach (var (skill, id) in member.skillids.Index())
            {
                // A skill stays out if an error of whatever kind still occurs without it and those
                // left out earlier. IDs below First are plain attacks and need no test.
                if (id >= First && ErrorOf(seed, type, [.. without, (fighter, skill)]) is not null) without.Add((fighter, skill));
            }
        }
        // The amulet and the team skill are never left out, so the message names them in each
        // case.
        var team = Draw(new Random(seed), type).p_attack[0];
        var left = all.Index().SelectMany(member => member.Item.skillids.Index().Where(skill => skill.Item >= First && !without.Contains((member.Index, skill.Index)))
            .Select(skill => $"{member.Item.hero_info.objectid} {Name(skill.Item)}"));
        return $"{type} with seed {seed}: amulet {Name(team.amulet_skillid)}, team {Name(team.team_skillids[0] - TeamSkillOffset)}, {string.Join(", ", left)}: {ErrorOf(seed, type, without)}";
    }

    /// <summary>
    /// Attackers come first, then the defenders wave by wave. ErrorOf and Explain both use this
    /// order, so an index means the same fighter in both.
    /// </summary>
    static hero_bdata[] AllFighters(BattleData data) => [.. data.p_attack.Concat(data.p_defense).SelectMany(static team => team.members)];

    static string Name(int id)
    {
        // For 210032, the remainder 10032 divided by 10 is 1003, which is index 3 in kinds. IDs
        // below EffectSkillOffset are effect IDs already.
        var kind = kinds[(id < EffectSkillOffset ? id : id % EffectSkillOffset / IdsPerEffect) - First];
        return $"{(id < EffectSkillOffset ? "has" : id < EnemyBuffOffset ? "strikes with" : id < FriendBuffOffset ? "gives foes" : "gives friends")} {kind.Type} ({kind.Args})";
    }

    BattleData Draw(Random dice, BattleType type)
    {
        var isDuel = type == BattleType.MIRROR;
        var data = new BattleData();
        // A duel has one wave of heroes, other battles have one to three waves of monsters. Object
        // IDs start at 101, 201 and 301 for the waves, and at 1 for the attackers.
        team_bdata[] waves = [.. Enumerable.Range(1, isDuel ? 1 : dice.Next(1, 4)).Select(wave => Team(2, isDuel ? 9 : 0, Members(dice, !isDuel, 100 * wave)))];
        var team = Team(1, 7, Members(dice, false, 0));
        team.amulet_skillid = EffectSkillOffset * dice.Next(1, 4) + IdsPerEffect * (First + drawnKinds[dice.Next(drawnKinds.Length)]) + 1;
        team.team_skillids = [TeamSkillOffset + First + drawnKinds[dice.Next(drawnKinds.Length)]];
        data.initBattle(1, [team], waves, [(byte)dice.Next(256), (byte)dice.Next(256), (byte)dice.Next(256)]);
        return data;
    }

    hero_bdata[] Members(Random dice, bool areMonsters, int more) =>
        [.. Enumerable.Range(1, dice.Next(1, 5)).Select(position => Member(dice, position, areMonsters, more))];

    hero_bdata Member(Random dice, int position, bool isMonster, int more)
    {
        int[] skills = [1, 2, 3];
        List<int> passive = [];
        for (var left = dice.Next(1, 4); left > 0; left--)
        {
            // The slot is drawn even if the effect becomes passive. A later draw can overwrite a
            // slot, so a fighter may end up with fewer effects than were drawn.
            var (id, at) = (First + drawnKinds[dice.Next(drawnKinds.Length)], dice.Next(3));
            // The skill in slot 0 uses one unit, in slot 1 two and in slot 2 three, like the plain
            // attacks 1, 2 and 3 that they replace.
            if (dice.Next(2) == 0) passive.Add(id);
            else skills[at] = EffectSkillOffset * dice.Next(1, 4) + IdsPerEffect * id + at + 1;
        }
        var fighter = Fighter(position, isMonster, [.. skills, .. passive], (ATTR_HP, dice.Next(1, Health)), (ATTR_HPMAX, Health), (ATTR_HIT, 900), (ATTR_DODGE, 100), (ATTR_CRITICAL, 200));
        fighter.hero_info.objectid = position + more;
        return fighter;
    }
}
