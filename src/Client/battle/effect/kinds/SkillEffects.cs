namespace Client;

/// <summary>Base class for effects that react to single hits that their owner deals or takes.</summary>
[EffectKind]
public abstract partial class HitEffect
{
    protected static bool IsLastHit(SpellFrameResult result) => result is { p_skillData.IsDeBuffSkill: true, IsLastCalDamage: true };

    /// <summary>Whether this is the last hit of an attack by a fighter. Attacks by a team's commander do not count.</summary>
    protected static bool IsLastFighterHit(SpellFrameResult result) => IsFighter(result.p_caster) && IsLastHit(result);

    /// <param name="kind">2 for the effect's owner, 1 for all others in the team.</param>
    protected List<BattleBaseController> OwnerOrOthers(int kind) => kind switch
    {
        1 => Core.getTeamAllController(p_creature.p_teamIndex).FindAll(member => member != p_creature),
        2 => [p_creature],
        _ => [],
    };

    /// <summary>
    /// Gives the owner a buff whose value is a share of an attribute. The effect's values are the attribute, the share and the buff's ID.
    /// </summary>
    protected void GiveAttributeBuff()
    {
        var share = (int)Attribute(Self, Arg(0)) * (long)Arg(1) / PerMille;
        if (share > 0) GiveBuff(Arg(2), Self, Self, value: share);
    }
}

/// <summary>Base class for effects that act after their owner has cast a skill with a target.</summary>
[EffectKind]
public abstract partial class AfterSkillEffect
{
    public sealed override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not null && allSpellResults.Count > 0) AfterSkill(allSpellResults, skill);
    }

    protected abstract void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill);

    protected static BattleBaseController CasterOf(List<SpellResult> results) => (BattleBaseController)results[0].p_caster;

    /// <summary>Returns the target of each result, in the same order. A fighter can appear several times.</summary>
    protected static List<BattleBaseController> TargetsOf(List<SpellResult> results) => [.. results.Select(result => result.p_target)];

    protected static List<BattleBaseController> HitTargetsOf(List<SpellResult> results) => TargetsOf(results.FindAll(static result => !result.getIsMiss));

    protected static int ExtraUnits(BattleHeroActiveSkillData skill) =>
        skill.p_skillProto.IsThirdSkill ? Math.Max(0, skill.p_costunitnums - SkillDefine.SKILL_MAX_UNITS) : 0;

    protected static long Overkill(List<SpellResult> results) =>
        results.Where(result => result.IsResultKill).Sum(result => Math.Max(0, result.p_causetotaldamage - result.p_applyedHpChange));
}
