using static Client.SpellEffectDefine;

namespace Client;

// Effects that check a condition before the hits or when the round begins, and give buffs after the skill

/// <summary>
/// Gives a buff for each target whose percentage of health was above or below a limit before the hits. The buff goes to the owner, the owner's team,
/// the target or the target's team.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_HPMORE)]
public sealed partial class BattleEffectAddBuffWhenHpMore : AfterSkillEffect
{
    readonly HashSet<long> m_canaddbuffheroIds = [];

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        m_canaddbuffheroIds.Clear();
        m_canaddbuffheroIds.UnionWith(allSpellResults.Select(result => result.p_target).Where(IsConditionMet).Select(target => target.p_id));
    }

    bool IsConditionMet(BattleBaseController target)
    {
        var share = target.p_data.getCurHpPrecnet();
        return Arg(0) == 1 && share >= Arg(1) || Arg(0) == 2 && share <= Arg(1);
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var receiver in results.Select(result => result.p_target).Where(target => m_canaddbuffheroIds.Contains(target.p_id)).SelectMany(ReceiversFor))
        {
            if (!receiver.isDeadHp) GiveBuff(Arg(2), receiver, CasterOf(results));
        }
    }

    IEnumerable<BattleBaseController> ReceiversFor(BattleBaseController target) => Arg(3) switch
    {
        1 => [Self],
        2 => [target],
        3 => Self.p_teaminfo.getMembers(),
        4 => target.p_teaminfo.getMembers(),
        _ => [],
    };
}

/// <summary>
/// If a skill's target already has a certain buff, a second buff goes to the caster, the target or the target's team. Depending on the effect's
/// values, the first buff stays, loses levels or is removed.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_HAD_BUFF)]
public sealed partial class BattleEffectAddBuffWhenHadBuff : AfterSkillEffect
{
    const int BeforeSkill = 1, AfterCast = 2, RoundStart = 3;
    const int AnyBuff = -1, AnyDebuff = -2, AnyHelpfulBuff = -3;

    readonly HashSet<long> m_canaddbuffheroIds = [];
    int m_origionbuffLevel = 1;

    public override void on_round_in()
    {
        if (Arg(3) == RoundStart) Remember(Core.getTeamAllController(p_creature.p_enemyTeamIndex));
    }

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Arg(3) == BeforeSkill) addTargets(allSpellResults);
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (Arg(3) == AfterCast) addTargets(results);
        foreach (var result in results)
        {
            if (!m_canaddbuffheroIds.Contains(result.p_target.p_id)) continue;
            foreach (var receiver in ReceiversFor(result)) Give(receiver, CasterOf(results));
        }
    }

    void addTargets(List<SpellResult> results) => Remember(results.Select(result => result.p_target).Where(getIsCanAddBuff));

    void Remember(IEnumerable<BattleBaseController> targets)
    {
        m_canaddbuffheroIds.Clear();
        foreach (var target in targets) m_canaddbuffheroIds.Add(target.p_id);
    }

    bool getIsCanAddBuff(BattleBaseController target)
    {
        var states = target.p_buffMgr;
        if (Arg(0) is AnyBuff) return states.getAllBuffs().Count > 0;
        if (Arg(0) is AnyDebuff) return states.getUnUsefulBuffNums() > 0;
        if (Arg(0) is AnyHelpfulBuff) return states.getUsefulBuffNums() > 0;
        if (states.getBuffById(Arg(0)) is not { } buff || buff.p_reallevel < Arg(4)) return false;
        m_origionbuffLevel = buff.p_reallevel;
        return true;
    }

    List<BattleBaseController> ReceiversFor(SpellResult result) => Arg(5) switch
    {
        1 => [(BattleBaseController)result.p_caster],
        2 => [result.p_target],
        3 => Core.getTeamAllController(result.p_target.p_teamIndex),
        _ => [],
    };

    void Give(BattleBaseController receiver, BattleBaseController caster)
    {
        var way = Arg(2);
        if (way is 0 or > 5) return;
        if (way == 3) GiveBuff(Arg(0), receiver, caster, -1);
        else if (way < 0) GiveBuff(Arg(0), receiver, caster, way);
        else if (way > 3) RemoveBuff(Arg(0), receiver, caster);
        GiveBuff(Arg(1), receiver, caster, way is 2 or 5 ? m_origionbuffLevel : way < 0 ? 1 : null);
    }
}

/// <summary>
/// If the owner has a certain buff when casting a skill, gives a different buff with the same level to each target that is hit. The owner's buff is
/// then removed.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFFTO_TARGET_WHEN_SELFHADBUFF)]
public sealed partial class BattleEffectAddBuffToTargetWhenSelfHadBuff : AfterSkillEffect
{
    bool m_iscanadd;
    int m_origionbuffLevel = 1;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        var own = p_creature.p_buffMgr.getBuffById(Arg(0));
        m_iscanadd = own is not null;
        m_origionbuffLevel = own?.p_reallevel ?? m_origionbuffLevel;
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!m_iscanadd) return;
        var caster = CasterOf(results);
        var hits = results.FindAll(result => !result.getIsAddToSelf && !result.getIsMiss);
        foreach (var result in hits) GiveBuff(Arg(1), result.p_target, caster, m_origionbuffLevel);
        if (hits.Count > 0) RemoveBuff(Arg(0), caster, caster);
    }
}
