using System.Reflection;
using System.Text.RegularExpressions;
using static Shared.AttrKeyDefine;

namespace Client.Tests.Battle;

/// <summary>
/// Tests one effect in a short battle between heroes 1, 2 and 3 and monsters 101, 102 and 103. Each fighter has 10,000 health and 1,000 attack,
/// always hits, and never hits critically.
/// </summary>
/// <remarks>
/// Each case is one line with the type of the effect and four texts, for example "3,500", "1", "1>101", "101-1500". In this example, hero 1 has the
/// effect with the values 3 and 500. Hero 1 hits monster 101, which must lose 1,500 health. The texts can contain:
/// <code>
/// The effect's values (args):
///   3,500           the values 3 and 500
///   3,500;42:1,2    in addition, a second effect of type 42 with the values 1 and 2
/// The fighter who has the effect (owner):
///   1               hero 1, through a passive skill
///   1#              hero 1, through buff 90, which lasts 5 rounds and has the value 1,000
///   1#3             hero 1, through buff 90 at level 3
///   1#>101          monster 101, through buff 90 from hero 1
///   1!              like "1", but hero 1 also attacks in each turn; without "!", fighters do nothing in their turns
///   skill           no single fighter: all active skills have the effect
/// The steps of the battle (play), separated by spaces:
///   1>101           1 hits 101
///   1>101/3         1 hits 101 with a skill that uses three beads
///   1*              1 hits all enemies
///   1~              1 hits random enemies twice
///   1+2             1 restores 1,000 health of 2
///   1x2             1 kills 2
///   1r2             1 revives 2
///   1-500           1 loses 500 health
///   1u              1 acts with one bead from the board: the first one that belongs to 1
///   1@dodge=9       an attribute of 1 changes
///   1^2             1 gets wound 2
///   1#50            1 gets buff 50
///   1#50x3          1 gets three levels of buff 50
///   1#50x0          1 loses buff 50
///   1#50>2          1 gives buff 50 to 2
///   amulet          the team uses the skill of its amulet
///   round           automatic play finishes the round
///   wave            all monsters die, and monsters 201, 202 and 203 appear
///   end             the battle ends
/// The results (expected), separated by spaces:
///   101-1000        101 has lost 1,000 health since the start
///   1#50x2          buff 50 of 1 has level 2; x0 if 1 does not have the buff
///   1#50=300        buff 50 of 1 has the value 300
///   1#50r2          buff 50 of 1 lasts two more rounds
///   1@attack=1200   an attribute of 1
///   1!301           1 has an effect of type 301
///   1!0             always correct: the case only checks that there is no error
///   1:skill=2       the ID of the skill that 1 uses with one bead
///   1:rate=1500     the strength of this skill, in thousandths
///   1:again=300     the additional chance that 1 repeats an attack, in thousandths
///   1:wounds=2      the number of wounds
///   1:shape=2       the number of the model that shows 1
///   1:assistants=3  the number of assistants
///   101:wait=2      the number of rounds until 101 acts
///   101:next=2      the ID of the next skill of 101
///   0:energy=4      the team's energy; 0 is the team's commander, who can also have buffs
///   0:actions=3     the number of actions that the team has left in this round
///   0:board=1223    the beads on the team's board, each as the number of its hero
///   0:stuff=4       the number of pieces of item 7 that are left; the team starts with 5
/// Buffs that exist in all cases:
///   50, 51          a helpful and a harmful buff; getting the buff again adds a level
///   52, 53          a helpful and a harmful buff; getting the buff again adds to its duration and value
///   54              burns
///   55              a shield of 1,000
/// </code>
/// </remarks>
public abstract partial class BattleEffectCases : BattleFixture
{
    const int Effect = 90, Burn = 94, Shield = 95, Health = 10_000, GuaranteedRate = 1_000_000, QuietSteps = 20;
    const int StuffId = 7, MoreAttack = 70, MoreValue = 71;
    const int WaitSkill = 9, AllTargetsSkill = 4, RandomTargetSkill = 5, HealSkill = 6;

    static readonly Dictionary<string, int> attributes = new()
    {
        ["attack"] = ATTR_ATTACK, ["defence"] = ATTR_DEFENSE, ["most"] = ATTR_HPMAX, ["hit"] = ATTR_HIT, ["dodge"] = ATTR_DODGE, ["critical"] = ATTR_CRITICAL,
        ["uncritical"] = ATTR_DECRITICAL, ["reduce"] = ATTR_DAMAGE_REDUCE, ["temporary"] = ATTR_TEMP_HP,
    };

    /// <summary>The cases of all derived classes: effect type, values, owner, actions and expected results.</summary>
    public static IEnumerable<object?[]> All => typeof(BattleEffectCases).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BattleEffectCases)))
        .SelectMany(static type => type.GetMethods()).SelectMany(static method => method.GetCustomAttributes<InlineDataAttribute>()).Select(static line => line.Data);

    readonly Dictionary<long, long> initialHealth = [];

    protected BattleCore Core { get; private set; } = null!;

    protected BattleBaseController Who(long id) => Core.getCreatureById(id) ?? throw new InvalidOperationException($"there is no fighter with the ID {id}");

    protected void Try(int type, string args, string owner, string play, string expected)
    {
        var striker = owner.Contains('!') ? long.Parse(owner[..owner.IndexOf('!')]) : 0;
        owner = owner.Replace("!", "");
        LoadRowsFor(RowOf(Effect, type, args), owner);
        var data = Data([.. Enumerable.Range(1, 3).Select(position => CreateFighter(position, false, owner))],
            [.. new[] { 0, 100 }.Select(more => (hero_bdata[])[.. Enumerable.Range(1, 3).Select(position => CreateFighter(position, true, owner, more))])]);
        foreach (var member in data.p_attack.Concat(data.p_defense).SelectMany(team => team.members).Where(member => member.hero_info.objectid == striker))
            member.skillids[0] = member.skillids[1] = member.skillids[2] = 1;
        data.p_stuffs.Add(new explore_stuff { stuff_id = StuffId, points = 5 });
        Core = Start(data);
        if (owner.Contains('#')) RunCommand(NoLevels().Replace(owner.Replace("#", $"#{Effect}x"), ""));
        foreach (var id in new[] { 1, 2, 3, 101, 102, 103 }) initialHealth[id] = Who(id).p_data.getCurHp();
        BattleRandom.seed(1, 2, 3);
        foreach (var command in play.Split(' ', StringSplitOptions.RemoveEmptyEntries)) RunCommand(command);
        Assert.Equal(expected, string.Join(' ', expected.Split(' ').Select(ReadResult)));
        Assert.Empty(Errors);
    }

    /// <param name="args">The effect's values, in the format of the test cases.</param>
    protected static effect_protoItem RowOf(int id, int type, string args)
    {
        var effects = args.Split(';', ':');
        return new() { id = $"{id}", type_1 = type, args_1 = Numbers(effects[0]), type_2 = effects.Length > 1 ? int.Parse(effects[1]) : 0, args_2 = Numbers(effects[^1]) };
    }

    static List<int> Numbers(string text) => [.. text.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)];

    /// <summary>Starts a battle and advances it until the player can give the first command.</summary>
    BattleCore Start(BattleData data)
    {
        data.p_attack[0].amulet_skillid = HealSkill;
        var core = Begin(data);
        core.OnNextWave = () => BattleRun.NextWave(Core);
        RunUntilIdle(core);
        return core;
    }

    [GeneratedRegex(@"^(\d+)(\D+?)(\d*)(?:/(\d+)|x(\d+))?(?:>(\d+))?$")]
    private static partial Regex ActionPattern();

    [GeneratedRegex(@"x(?!\d)")]
    private static partial Regex NoLevels();

    void RunCommand(string command)
    {
        if (command == "round") Round();
        else if (command == "amulet") UseAmulet();
        else if (command == "wave") Wave();
        else if (command == "end") Core.getSelfTeamInfo().procBattleEnd(true);
        else if (command.Split('@') is [var owner, var change]) SetAttribute(Who(long.Parse(owner)), change.Split('='));
        else RunCommand(ActionPattern().Match(command).Groups);
    }

    void RunCommand(GroupCollection groups)
    {
        var fighter = Who(long.Parse(groups[1].Value));
        var number = groups[3].Value.Length > 0 ? int.Parse(groups[3].Value) : 0;
        var units = groups[4].Success ? int.Parse(groups[4].Value) : 0;
        switch (groups[2].Value)
        {
            case ">": Cast(fighter, Math.Clamp(units, 1, 3), Who(number), units); return;
            case "*": Cast(fighter, AllTargetsSkill, null, units); return;
            case "~": Cast(fighter, RandomTargetSkill, null, units); return;
            case "+": Cast(fighter, HealSkill, Who(number), units); return;
            case "u": UseUnits(fighter); break;
            case "-": fighter.ChangeHp(-number, true); return;
            case "x": Who(number).addSpellReflectEffect(SpellReflectType.KILL_HP, Health, fighter); break;
            case "r": Core.ReviveDynamicController(Who(number).p_teamIndex, Who(number).p_position, Units.PerMille); break;
            case "^": fighter.AddUnUsualId((byte)number); return;
            case "#" when groups[5].Value == "0": fighter.addSpellReflectEffect(SpellReflectType.REMOVE_BUFF, number, fighter); break;
            case "#": (groups[6].Success ? Who(long.Parse(groups[6].Value)) : fighter).addSpellReflectEffect(SpellReflectType.ADD_BUFF, number, fighter, groups[5].Success ? int.Parse(groups[5].Value) : 1); break;
            default: throw new ArgumentException($"there is no step \"{groups[0].Value}\"");
        }
        RunUntilIdle(Core);
    }

    /// <summary>Advances the battle until no fighter has acted for some steps.</summary>
    static void RunUntilIdle(BattleCore core)
    {
        for (int calm = 0, i = 0; calm < QuietSteps && i < 3000; i++)
        {
            Step(core);
            calm = core.isNoActionNow(false) ? calm + 1 : 0;
        }
    }

    void Cast(BattleBaseController fighter, int skill, BattleBaseController? target, int units)
    {
        var command = new BattleBaseControllerCommand(fighter.getSkill(skill).p_skillProto, target, BattleDefine.DAMAGE_FROM_TYPE.DIRECT_SELF, null, 0);
        command.SetCostUnitNums(units);
        Core.pushJoinCommand(new BattleActionCommand(fighter, command));
        RunUntilIdle(Core);
    }

    void UseUnits(BattleBaseController fighter)
    {
        var team = Core.getSelfTeamInfo();
        var first = team.GetAllActionUnits().FindIndex(unit => unit.P_IsControllerUnit(fighter.p_id));
        team.AddCommandByChooseUnit(fighter, fighter.getNormalSkillData(), first, first, null);
    }

    void UseAmulet()
    {
        Assert.True(Core.getSelfTeamInfo().p_summoner.CaseTeamSkill());
        RunUntilIdle(Core);
    }

    void Round()
    {
        var round = Core.p_roundNum;
        Core.setIsAuto(true);
        for (var i = 0; i < 10_000 && Core.p_roundNum == round; i++) Step(Core);
        Core.setIsAuto(false);
        Assert.Equal(round + 1, Core.p_roundNum);
        RunUntilIdle(Core);
    }

    void Wave()
    {
        foreach (var monster in Core.getTeamAllController(2)) monster.addSpellReflectEffect(SpellReflectType.KILL_HP, Health, Who(1));
        for (var i = 0; i < 3000 && Core.p_battledata.p_currentdefendwave == 1; i++) Step(Core);
        Assert.Equal(2, Core.p_battledata.p_currentdefendwave);
        RunUntilIdle(Core);
    }

    static void SetAttribute(BattleBaseController fighter, string[] change) =>
        fighter.p_data.update(attributes[change[0]], attributes[change[0]] == ATTR_HPMAX ? long.Parse(change[1]) : int.Parse(change[1]));

    /// <summary>
    /// Reads the value that an expected result describes, and returns the actual result in the same format. For example, "101-1000" means that
    /// fighter 101 has lost 1,000 health.
    /// </summary>
    string ReadResult(string query)
    {
        var id = long.Parse(Digits().Match(query).Value);
        BaseCaster caster = id == 0 ? Core.getSelfTeamInfo().p_summoner : Who(id);
        var rest = query[$"{id}".Length..];
        var name = rest[1..].Split('=')[0];
        return id + rest[0] switch
        {
            '#' => ReadResult(caster.p_buffMgr.getBuffById(int.Parse(Digits().Match(name).Value)), rest),
            '@' => $"@{name}={Who(id).p_data.getValueInt64(attributes[name])}",
            '!' => $"!{(Who(id).p_battleEffectMgr.hasEffect(int.Parse(name)) ? name : 0)}",
            ':' => $":{name}={Count(name, id)}",
            _ => $"{Who(id).p_data.getCurHp() - initialHealth.GetValueOrDefault(id, Health):+0;-0;+0}",
        };
    }

    static string ReadResult(BattleBuff? buff, string query)
    {
        var sign = query.First(letter => letter is '=' or 'r' or 'x');
        return query[..(query.IndexOf(sign) + 1)] + sign switch { '=' => buff?.getDecDurationValue() ?? 0, 'r' => buff?.getLeftRound() ?? 0, _ => buff?.getLevel() ?? 0 };
    }

    long Count(string name, long id) => name switch
    {
        "next" => Who(id).GetMonsterPreSkillData()!.m_skillId,
        "rate" => Who(id).GetSkillDataByUnitNums(1).p_skillProto.m_damage_rate,
        "shape" => Who(id).GetSelfModel(),
        "assistants" => Who(id).GetAllAssistant().Count,
        "actions" => Core.getSelfTeamInfo().P_LeftRoundActionTimes,
        "board" => long.Parse(string.Concat(Core.getSelfTeamInfo().GetAllActionUnits().Select(unit => unit.p_unit_param))),
        "stuff" => Core.p_battledata.GetStuff(StuffId)!.points,
        "skill" => Who(id).GetSkillDataByUnitNums(1).p_skillProto.m_skillId,
        "again" => Who(id).p_battleEffectMgr.getEffectsAccValue(SpellEffectDefine.SPELL_EFFECT_ADD_SERISEATTACK_RATE),
        "wait" => Who(id).GetMonsterLeftSkillCd(),
        "wounds" => Who(id).p_unusualIds.Count,
        "energy" => Core.getSelfTeamInfo().p_summoner.GetCurEnergyNums(),
        _ => throw new ArgumentException($"there is no value \"{name}\" to check"),
    };

    [GeneratedRegex(@"^\d+")]
    private static partial Regex Digits();

    static hero_bdata CreateFighter(int position, bool isMonster, string owner, int more = 0)
    {
        var id = position + more + (isMonster ? 100 : 0);
        int[] skills = owner == $"{id}" ? [WaitSkill, WaitSkill, WaitSkill, Effect] : [WaitSkill, WaitSkill, WaitSkill];
        var fighter = Fighter(position, isMonster, skills, (ATTR_HP, Health), (ATTR_HPMAX, Health), (ATTR_DEFENSE, 0), (ATTR_HIT, GuaranteedRate), (ATTR_DECRITICAL, GuaranteedRate));
        fighter.hero_info.objectid = id;
        return fighter;
    }

    void LoadRowsFor(effect_protoItem effect, string owner)
    {
        List<int> effects = owner == "skill" ? [Effect] : [];
        LoadAll([.. BasicRows(effects), effect, .. PassiveSkill(Effect), State(Effect, 1, BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD, Effect, 5, BuffDefine.BUFF_DURATION_TYPE_TIME_CONTENT)]);
    }

    protected void LoadAll(IEnumerable<TableRow> rows)
    {
        foreach (var table in rows.GroupBy(static row => row.GetType()))
            LoadRows((Iproto)Activator.CreateInstance(table.Key.Assembly.GetType(table.Key.FullName![..^"Item".Length])!)!, [.. table]);
    }

    /// <param name="effects">The effects of the skills in addition to their damage.</param>
    protected static IEnumerable<TableRow> BasicRows(List<int> effects)
    {
        active_skill_protoItem mend = Skill(HealSkill, 1, effects), wait = Skill(WaitSkill, 1, []);
        mend.type = SkillDefine.SKILL_TYPE_CURESKILL;
        mend.effect_type = SkillDefine.SKILL_EFFECT_TYPE_BUFF;
        mend.target_type = [1];
        wait.type = SkillDefine.SKILL_TYPE_BUFFSKILL;
        wait.effect_type = SkillDefine.SKILL_EFFECT_TYPE_BUFF;
        wait.special_type = 1;
        wait.target_type = [4];
        wait.strength_skill = 1;
        var onAll = Skill(AllTargetsSkill, 1, effects);
        onAll.target_effect_num = 0;
        var byChance = Skill(RandomTargetSkill, 1, effects);
        byChance.choose_type = SkillDefine.SKILL_EFFECT_CHOOSE_TYPE_RANDOM;
        byChance.target_priority = 1;
        byChance.frame_list = [5, 10];
        byChance.frameid_list = [1, 2];
        var third = Skill(3, 3, effects);
        third.skilladdlists = wait.skilladdlists = [MoreAttack];
        return
        [
            new effect_protoItem { id = $"{Burn}", type_1 = SpellEffectDefine.SPELL_EFFECT_MARK_BURN },
            new effect_protoItem { id = $"{Shield}", type_1 = SpellEffectDefine.SPELL_EFFECT_SHIELD, args_1 = [1, 2, 0, 1000] },
            new skilladd_protoItem { id = $"{MoreAttack}", skillid = WaitSkill, damagerate_add = 500 }, new skilladd_protoItem { id = $"{MoreValue}", skillid = Effect, effect_add2 = [1, 100] },
            .. new[] { Skill(1, 1, effects), Skill(2, 2, effects), third, onAll, byChance, mend, wait }.SelectMany(ActiveSkill),
            State(50, 1, BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD), State(51, 2, BuffDefine.BUFF_COMBINTYPE_LEVEL_ADD),
            State(52, 1, BuffDefine.BUFF_COMBINTYPE_DURATIONADD, duration: BuffDefine.BUFF_DURATION_TYPE_CONTENT),
            State(53, 2, BuffDefine.BUFF_COMBINTYPE_DURATIONADD, duration: BuffDefine.BUFF_DURATION_TYPE_CONTENT),
            State(54, 2, BuffDefine.BUFF_COMBINTYPE_REPLACE, Burn), State(55, 1, BuffDefine.BUFF_COMBINTYPE_REPLACE, Shield, duration: BuffDefine.BUFF_DURATION_TYPE_CONTENT),
        ];
    }

    protected static TableRow[] ActiveSkill(active_skill_protoItem skill) =>
    [
        skill, new skill_protoItem { id = skill.id, type = 1 },
        .. skill.frameid_list.Select(frame => new active_skill_frame_protoItem { id = $"{skill.id}_{frame}", damage_type = 2, damage_percent = 100 }),
    ];

    /// <summary>Returns the rows of a passive skill. The skill's effect has the same ID.</summary>
    protected static TableRow[] PassiveSkill(int id) =>
        [new skill_protoItem { id = $"{id}", type = 2 }, new passive_skill_protoItem { id = $"{id}", type = 1, effecttype = SkillDefine.DEACTIVE_SKILL_TYPE_BATTLE, effectid = id }];

    protected static active_skill_protoItem Skill(int id, int cost, List<int> effects) => new()
    {
        id = $"{id}", type = 1, effect_type = 1, cost_magic = cost, choose_type = 1, target_type = [2], target_effect_num = 1, target_priority = 11, damage_rate = 1000, bufftype = 1,
        skilleffects = effects, full_frame = 10, frame_list = [5], frameid_list = [1],
    };

    protected static buff_protoItem State(int id, int type, int combine, int effect = 0, int rounds = 3, int duration = BuffDefine.BUFF_DURATION_TYPE_TIME) => new()
    {
        id = $"{id}", type = type, combintype = combine, duration_type = duration, duration_time = rounds, duration_value = 1000, max_level = 9, effectid = effect, forceclear = 1, canbesteal = 1,
    };
}
