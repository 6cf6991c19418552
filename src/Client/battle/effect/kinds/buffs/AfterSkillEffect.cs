namespace Client;

/// <summary>Acts after its owner has cast a skill that had a target.</summary>
[EffectKind]
public abstract partial class AfterSkillEffect
{
    public sealed override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not null && allSpellResults.Count > 0) AfterSkill(allSpellResults, skill);
    }

    protected abstract void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill);

    protected static BattleBaseController CasterOf(List<SpellResult> results) => (BattleBaseController)results[0].p_caster;

    /// <summary>Returns the targets in the order of the results, once for each result.</summary>
    protected static List<BattleBaseController> TargetsOf(List<SpellResult> results) => [.. results.Select(result => result.p_target)];

    /// <summary>Returns the targets without those that were missed.</summary>
    protected static List<BattleBaseController> HitBy(List<SpellResult> results) => TargetsOf(results.FindAll(static result => !result.getIsMiss));

    /// <summary>Returns how many beads beyond three the skill has used.</summary>
    protected static int ExtraUnits(BattleHeroActiveSkillData skill) => skill.p_skillProto.IsThirdSkill ? Math.Max(0, skill.p_costunitnums - SkillDefine.SKILL_MAX_UNITS) : 0;

    /// <summary>Returns the damage that exceeded the health of the killed targets.</summary>
    protected static long Overkill(List<SpellResult> results) =>
        results.Where(result => result.IsResultKill).Sum(result => Math.Max(0, result.p_causetotaldamage - result.p_applyedHpChange));
}
