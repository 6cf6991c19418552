using System.Globalization;
using System.Text.RegularExpressions;
using static Shared.AttrKeyDefine;
using static Client.Texts;

namespace Client.Tests.Battle;

/// <summary>
/// Gives a fighter each buff in turn, and checks that the buff does what its text says. A new buff only needs an entry here if its text contains a
/// new phrase.
/// </summary>
public class StateTextTests : BattleFixture
{
    const int Tries = 40, NormalDefence = 1000;
    const long Giver = 2, Owner = 102, Friend = 103;

    static readonly Dictionary<string, int> attributes = new() { ["Attack"] = ATTR_ATTACK, ["Defence"] = ATTR_DEFENSE };

    static readonly (string Words, Func<Match, Trial, bool> IsTrue)[] promises =
    [
        (@"^(Attack|Defence) ([+−]\d+)%", static (text, trial) => trial.Share(attributes[text.Groups[1].Value]) == 100 + int.Parse(text.Groups[2].Value.Replace('−', '-'),
            CultureInfo.InvariantCulture)),
        ("Aims and dodges better", static (_, trial) => trial.Change(ATTR_HIT) > 0 && trial.Change(ATTR_DODGE) > 0),
        ("Aims and dodges worse|hits and dodges badly", static (_, trial) => trial.Change(ATTR_HIT) < 0 && trial.Change(ATTR_DODGE) < 0),
        ("Critical hits come more often", static (_, trial) => trial.Change(ATTR_CRITICAL) > 0),
        ("Dodges more often", static (_, trial) => trial.Change(ATTR_DODGE) > 0),
        ("Hits less often", static (_, trial) => trial.Change(ATTR_HIT) < 0),
        (@"Healing received −(\d+)%", static (text, trial) => trial.Change(ATTR_TREAT_RECOVERY) == -10 * int.Parse(text.Groups[1].Value, CultureInfo.InvariantCulture)),
        ("Cannot act|Shakes it off by trying to act", static (_, trial) => trial.Fighter(Owner).GetCanDoAttackStatu(0) != 0),
        ("Still acts", static (_, trial) => trial.Fighter(Owner).GetCanDoAttackStatu(0) == 0),
        ("Strikes anybody", static (_, trial) => Enumerable.Range(1, Tries).Any(seed => trial.WithSeed(seed).HealthLostBy([101, Friend, 104], static again => again.Strike(Owner, 1)) > 0)),
        ("Absorbs damage", static (_, trial) => trial.HealthLostBy([Owner], static trial => trial.Strike(1, Owner)) == 0),
        (@"max\. (\d+)% of health", static (text, trial) => trial.PercentAfter(repeats: 5) == int.Parse(text.Groups[1].Value, CultureInfo.InvariantCulture)),
        ("Hits harder", static (_, trial) => trial.Change(ATTR_ATTACK) > 0),
        ("only attack the taunting enemy", static (_, trial) => trial.HealthLostBy([Giver], static trial => trial.Strike(Owner, 1)) > 0),
        ("Loses (?:health|a share of health) every round", static (_, trial) => trial.HealthLostBy([Owner], static trial => SmallFight.EndRound(trial.Core)) > 0),
        ("Regains health every round", static (_, trial) => trial.HealthLostBy([Owner], static trial => SmallFight.EndRound(trial.Core)) < 0),
        ("Strikes back when hit", static (_, trial) => trial.HealthLostBy([1], static trial => trial.Strike(1, Owner)) > 0),
        ("Cannot fall this round", static (_, trial) => trial.Survives(blows: 3)),
        ("Shakes off new curses", static (_, trial) => Enumerable.Range(1, Tries).Count(seed => trial.WithSeed(seed).TakesCurse()) < Tries / 2),
        ("The fallen rise with the next round", static (_, trial) => trial.RevivesFriend()),
        ("Steps in front of weaker friends", static (_, trial) => Enumerable.Range(1, Tries).Any(seed => trial.WithSeed(seed).Guards())),
        ("The next skill counts one bead more", static (_, trial) => trial.Fighter(Owner).p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_UNITADD_WHEN_CAST_BY_BUFFLEVEL)),
    ];

    sealed class Trial
    {
        static readonly (int, long)[] plain = [(ATTR_DEFENSE, NormalDefence), (ATTR_HP, SmallFight.EnemyHealth / 2)];

        readonly int state;
        readonly Dictionary<int, int> initialValues;

        public Trial(int state, int seed = 1)
        {
            this.state = state;
            Core = SmallFight.Begin(SmallFight.Plain, byMonster: false, seed, plain);
            initialValues = AttributeValues();
            GiveBuff();
        }

        void GiveBuff()
        {
            Fighter(Owner).addSpellReflectEffect(SpellReflectType.ADD_BUFF, state, Fighter(Giver), 1, null, 30_000L);
            SmallFight.RunUntilIdle(Core);
        }

        /// <summary>Gives the owner the same buff several times. Returns the buff's value, in percent of the owner's health.</summary>
        public long PercentAfter(int repeats)
        {
            for (var i = 0; i < repeats; i++) GiveBuff();
            return 100 * Fighter(Owner).p_buffMgr.getBuffById(state)!.getDecDurationValue() / Fighter(Owner).p_data.getValueInt64(ATTR_HPMAX);
        }

        public BattleCore Core { get; }
        public BattleBaseController Fighter(long id) => Core.getCreatureById(id)!;
        public Trial WithSeed(int seed) => new(state, seed);
        public int Change(int attribute) => AttributeValues()[attribute] - initialValues[attribute];
        public int Share(int attribute) => AttributeValues()[attribute] * 100 / initialValues[attribute];

        Dictionary<int, int> AttributeValues() => new[] { ATTR_ATTACK, ATTR_DEFENSE, ATTR_HIT, ATTR_DODGE, ATTR_CRITICAL, ATTR_TREAT_RECOVERY }.ToDictionary(static key => key,
            key => Fighter(Owner).p_data.getValueInt32(key));

        /// <summary>Makes a fighter use the normal attack. A status effect may prevent the attack.</summary>
        public void Strike(long who, long whom) => SmallFight.Cast(Core, who, Fighter(who).getNormalSkillData(), 1, Fighter(whom));

        public long HealthLostBy(long[] all, Action<Trial> happens)
        {
            long Health() => all.Sum(id => Fighter(id).p_data.getCurHp());
            var then = Health();
            happens(this);
            return then - Health();
        }

        public bool Survives(int blows)
        {
            SetHealth(Owner, 1);
            for (var blow = 0; blow < blows; blow++) Strike(1, Owner);
            return !Fighter(Owner).isDeadHp;
        }

        public bool TakesCurse()
        {
            SmallFight.Cast(Core, 1, ActiveSkillData.Of(4050102), 2, Fighter(Owner));
            return Fighter(Owner).p_buffMgr.getHadBuff(102);
        }

        /// <summary>
        /// Whether the buff's owner takes the damage when a teammate is attacked. Owners only protect teammates who have less health than they do.
        /// </summary>
        public bool Guards()
        {
            SetHealth(Friend, 10_000);
            return HealthLostBy([Owner], static trial => trial.Strike(1, Friend)) > 0;
        }

        void SetHealth(long fighterId, long health) => Fighter(fighterId).ChangeHp(health - Fighter(fighterId).p_data.getCurHp(), true);

        public bool RevivesFriend()
        {
            SetHealth(Friend, 1);
            Strike(1, Friend);
            var fallen = Core.getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).Count;
            SmallFight.EndRound(Core);
            return fallen == 3 && Core.getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).Count == 4;
        }
    }

    [Fact]
    public void States_match_their_descriptions()
    {
        List<string> broken = [];
        foreach (var row in buff_proto.Instance._table.Where(static row => row.desc.Length > 0))
        {
            var text = Text(row.desc);
            var matches = promises.Select(promise => (Text: Regex.Match(text, promise.Words), promise.IsTrue)).Where(static promise => promise.Text.Success).ToArray();
            if (matches.Length == 0)
                broken.Add($"{row.id} {Text(row.name)}, \"{text}\": the text has no phrase that the test can check; add one to \"promises\"");
            broken.AddRange(matches.Where(promise => !promise.IsTrue(promise.Text, new Trial(row.Number))).Select(promise => $"{row.id} {Text(row.name)}, \"{text}\": {promise.Text.Value}"));
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken));
    }
}
