using System.Globalization;
using System.Text.RegularExpressions;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Casts every skill of heroes and monsters in a small battle, and compares the result with the skill's text. The test can only check the phrases in
/// the arrays "promises" and "states". New phrases must be added there.
/// </summary>
public class SkillTextTests : BattleFixture
{
    const int Tries = 40;

    static readonly int[] blessings = [101, 103, 107], curses = [102, 104, 109];

    /// <summary>Phrases in the skills' texts, each with the IDs of the buffs that it can mean.</summary>
    static readonly (string Words, int[] States)[] states =
    [
        ("stun", [111, 130]), ("daze", [112]), ("on fire", [117]), ("poison", [121]), ("weaken", [102]), ("lowers the defence", [104]), ("[Ss]hield|cover", [114]),
        ("^Dares|must attack", [116]), ("defence rises", [103]), ("quicker", [105]), ("slows", [106]), ("^Hides", [115]), ("^Strikes back at whoever", [124]),
        ("attack rises", [101]), ("dodges better", [108]), ("critically more often", [107]), ("breaks armour", [119]), ("freezes", [118]), ("one bead more", [123]),
        ("cannot fall", [125]), ("stand up for each other", [129]),
    ];

    static readonly Dictionary<string, int> numbers = new() { ["a"] = 1, ["one"] = 1, ["two"] = 2, ["every"] = curses.Length, ["their"] = blessings.Length };

    /// <summary>Phrases in the skills' texts, each with a check that the skill does what the phrase says.</summary>
    static readonly (string Words, Func<Match, Trial, bool> IsTrue)[] promises =
    [
        (@"(?:^Strikes|down|back|^Answers|one enemy|one hero|hero hard|enemy|very back) for (\d+)%(?! each)(?!, always)", static (text, trial) => trial.Struck(1, ExpectedDamage(text))),
        (@"for (\d+)%, always critically", static (text, trial) => trial.Struck(1, ExpectedDamage(text) * 3 / 2)),
        (@"(?:two enemies|two in front|two heroes|front heroes) for (\d+)%", static (text, trial) => trial.Struck(2, ExpectedDamage(text))),
        (@"all (?:enemies|heroes),? (?:for )?(\d+)%", static (text, trial) => trial.Struck(4, ExpectedDamage(text))),
        (@"(\d+)% together", static (text, trial) => IsNear(trial.Lost.Sum(), ExpectedDamage(text))),
        (@"Four arrows at anyone, (\d+)% each", static (text, trial) => IsNear(trial.Lost.Sum(), 4 * ExpectedDamage(text))),
        (@"Heals one friend for (\d+)%", static (text, trial) => trial.Healed(1, ExpectedDamage(text))),
        (@"Heals two friends for (\d+)%", static (text, trial) => trial.Healed(2, ExpectedDamage(text))),
        (@"Heals the (?:whole )?team for (\d+)%", static (text, trial) => trial.Healed(4, ExpectedDamage(text))),
        (@"quarter of their health", static (_, trial) => trial.Won.SequenceEqual([5000, 5000, 5000, 2000])),
        (@"(?:Mends|Heals|Repairs) whoever needs it most", static (_, trial) => trial.Won[SmallFight.Weakest - 1] > 0 && trial.Won.Count(static won => won > 0) == 1),
        (@"Mends the (?:whole )?team", static (_, trial) => trial.Won.All(static won => won > 0)),
        (@"keeps a third|drains half", static (text, trial) => IsNear(trial.Won[0], trial.Lost.Sum() * (text.Value.EndsWith("half") ? 50 : 33) / 100)),
        (@"strongest enemy", static (_, trial) => trial.Lost[SmallFight.Strongest - 1] > 0),
        (@"very back", static (_, trial) => trial.Lost[^1] > 0),
        (@"in front", static (_, trial) => trial.Lost[0] > 0 && trial.Lost[1] > 0),
        (@"ignores (\d+)% of the defence", static (text, trial) => IsNear(trial.Again((ATTR_DEFENSE, 100)).Lost.Sum(),
            trial.Lost.Sum() * 100 / (200 - long.Parse(text.Groups[1].Value, CultureInfo.InvariantCulture)))),
        (@"past much of the defence", static (_, trial) => trial.Again((ATTR_DEFENSE, 100)).Lost.Sum() > trial.Lost.Sum() * 11 / 20),
        (@"never misses", static (_, trial) => trial.Again((ATTR_DODGE, 1_900_000)).Lost.Sum() == trial.Lost.Sum()),
        (@"below 20% health falls", static (_, trial) => trial.Again((ATTR_HP, 19_000)).Fell && !trial.Again((ATTR_HP, 30_000)).Fell),
        (@"tenth of his own health", static (_, trial) => IsNear(trial.Lost.Sum(), trial.Rate + 1500)),
        (@"(?:takes|steals|ends) (a|two|their) blessings?", static (text, trial) => trial.Laden(blessings, isFoe: true) == numbers[text.Groups[1].Value]),
        (@"lifts (a|two|every) curses?", static (text, trial) => trial.Laden(curses, isFoe: false) == numbers[text.Groups[1].Value]),
        (@"act again after a kill", static (_, trial) => trial.WinsActions((ATTR_HP, 500))),
        (@"act once more|act at once", static (_, trial) => trial.WinsActions()),
    ];

    static long ExpectedDamage(Match text) => long.Parse(text.Groups[1].Value, CultureInfo.InvariantCulture) * SmallFight.Attack / 100;

    /// <summary>
    /// Whether two values are almost equal. Small differences are normal, since the texts leave out tenths of a percent, and the battle rounds
    /// numbers down.
    /// </summary>
    static bool IsNear(long is_, long stated) => Math.Abs(is_ - stated) <= 40;

    /// <summary>A cast of one skill, and its results for both sides.</summary>
    sealed class Trial
    {
        readonly ActiveSkillData skill;
        readonly int seed;
        readonly BattleCore core;

        public Trial(ActiveSkillData skill, int seed = 1, (int, long)[]? others = null, Action<Trial>? before = null)
        {
            (this.skill, this.seed) = (skill, seed);
            core = SmallFight.Begin([skill.m_skillId], IsMonsters, seed, others ?? []);
            before?.Invoke(this);
            var (own, foes) = (HealthOf(OwnIds), HealthOf(EnemyIds));
            SmallFight.Cast(core, OwnIds[0], skill, skill.m_cost_magic, skill.IsNeedAssign ? core.getCreatureById(EnemyIds[1]) : null);
            Won = [.. HealthOf(OwnIds).Zip(own, static (now, then) => now - then)];
            Lost = [.. HealthOf(EnemyIds).Zip(foes, static (now, then) => then - now)];
        }

        bool IsMonsters => skill.m_skillId < 100_000;
        long[] OwnIds => IsMonsters ? [101, 102, 103, 104] : [1, 2, 3, 4];
        long[] EnemyIds => IsMonsters ? [1, 2, 3, 4] : [101, 102, 103, 104];

        public long[] Won { get; }
        public long[] Lost { get; }
        public long Rate => skill.m_damage_rate * SmallFight.Attack / 1000;
        public bool Fell => core.getTeamAllController(core.getCreatureById(OwnIds[0])!.p_enemyTeamIndex).Count < 4;
        public int ActionsWon => -core.getSelfTeamInfo().GetHadRunActionTimes;

        long[] HealthOf(long[] side) => [.. side.Select(id => core.getCreatureById(id)!.p_data.getCurHp())];

        public bool Struck(int count, long each) => Lost.Count(static lost => lost > 0) == count && Lost.All(lost => lost <= 0 || IsNear(lost, each) || lost > each && skill.m_effectlist.Count > 0);
        public bool Healed(int count, long each) => Won.Count(static won => won > 0) == count && Won.Index().All(won => won.Item <= 0 || IsNear(won.Item, each) || won.Index == 3);
        public Trial Again(params (int, long)[] others) => new(skill, seed, others);
        public bool WinsActions(params (int, long)[] others) => Enumerable.Range(1, Tries).Any(turn => new Trial(skill, turn, others).ActionsWon > 0);

        /// <summary>Returns how many of the given buffs the cast has removed from its target.</summary>
        public int Laden(int[] given, bool isFoe)
        {
            long[] side = isFoe ? EnemyIds : OwnIds;
            var trial = new Trial(skill, seed, null, before: trial => Array.ForEach(side, id => SmallFight.Give(trial.core, id, given)));
            return side.Max(id => given.Count(state => !trial.core.getCreatureById(id)!.p_buffMgr.getHadBuff(state)));
        }

        public List<BattleBuff> States() => [.. OwnIds.Concat(EnemyIds).SelectMany(id => core.getCreatureById(id)!.p_buffMgr.getAllBuffs())];
    }

    [Fact]
    public void Skills_match_their_descriptions()
    {
        List<string> broken = [];
        foreach (var row in active_skill_proto.Instance._table.Where(static row => row.Number >= 10_000))
        {
            var skill = ActiveSkillData.Of(row.Number);
            var text = skill.m_skillEffectDesc;
            var trial = new Trial(skill);
            var isKnown = false;
            foreach (var (words, isTrue) in promises)
            {
                if (Regex.Match(text, words) is not { Success: true } match) continue;
                isKnown = true;
                if (!isTrue(match, trial)) Blame(words);
            }
            var expected = states.Where(state => Regex.IsMatch(text, state.Words)).ToArray();
            foreach (var (words, meant) in expected)
            {
                if (GivenState(skill, meant) is not { } state) Blame(words);
                else if (Regex.Match(text, @"for (two|\d) rounds") is { Success: true } rounds && !rounds.Value.Contains($"{(state.p_maxdurationRound == 2 ? "two" : "")}")
                    && !rounds.Value.Contains($"{state.p_maxdurationRound}")) Blame(rounds.Value);
            }
            if (row.buffid != 0 && !expected.Any(state => state.States.Contains(row.buffid))) Blame($"the text does not mention buff {row.buffid}");
            if (!isKnown && expected.Length == 0) Blame("the text has no phrase that the test can check; add one to \"promises\" or \"states\"");

            void Blame(string what) =>
                broken.Add($"{row.id} {skill.m_skillname}, \"{text}\": {what} (health lost by the enemies: {string.Join(' ', trial.Lost)}; gained by the team: {string.Join(' ', trial.Won)})");
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    }

    /// <summary>Returns the buff that a skill gives, or null. Tries several times if the skill does not give the buff every time.</summary>
    static BattleBuff? GivenState(ActiveSkillData skill, int[] meant) =>
        Enumerable.Range(1, skill.m_buff_rate >= 1000 ? 1 : Tries).Select(seed => new Trial(skill, seed).States().Find(state => meant.Contains(state.p_buffid)))
            .FirstOrDefault(static state => state is not null);

    [Fact]
    public void Each_additional_bead_strengthens_a_three_bead_skill()
    {
        List<int> alike = [];
        foreach (var row in active_skill_proto.Instance._table.Where(static row => row is { Number: > 1_000_000, cost_magic: 3 }))
        {
            var steps = Enumerable.Range(0, 4).Select(more => ActiveSkillData.Of(row.Number).WithExtraUnits(more))
                .Select(static skill => (skill.m_damage_rate, skill.m_skillbuffData.m_duration_time)).ToArray();
            if (steps.Distinct().Count() < 4) alike.Add(row.Number);
        }
        Assert.Empty(alike);
    }

    [Theory]
    [InlineData(1, 1000, 1000)]
    [InlineData(2, 1120, 2400)]
    [InlineData(3, 2400, 3000)]
    [InlineData(4, 3000, 3600)]
    [InlineData(5, 3600, 4200)]
    public void Primed_hero_hits_as_if_with_one_more_bead(int beads, int usual, int primed)
    {
        Assert.Equal([usual, primed], new[] { false, true }.Select(isPrimed =>
        {
            var core = SmallFight.Begin(SmallFight.Plain, byMonster: false);
            if (isPrimed) SmallFight.Give(core, 1, 123);
            var foe = core.getCreatureById(102)!;
            var before = foe.p_data.getCurHp();
            SmallFight.Cast(core, 1, core.getCreatureById(1)!.GetRealCastSkillDataByUnitNums(beads, out _)!.p_skillProto, beads, foe);
            Assert.False(core.getCreatureById(1)!.p_buffMgr.getHadBuff(123));
            return (int)(before - foe.p_data.getCurHp());
        }));
    }
}
