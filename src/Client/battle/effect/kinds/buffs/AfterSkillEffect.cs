namespace Client;

/// <summary>Acts when its fighter has cast a skill that reached somebody.</summary>
[EffectKind]
public abstract partial class AfterSkillEffect
{
    public sealed override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not null && allSpellResults.Count > 0) AfterSkill(allSpellResults, skill);
    }

    protected abstract void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill);

    protected static BattleBaseController CasterOf(List<SpellResult> results) => (BattleBaseController)results[0].p_caster;

    /// <summary>In the order of the results, and as often as they were hit.</summary>
    protected static List<BattleBaseController> TargetsOf(List<SpellResult> results) => [.. results.Select(result => result.p_target)];

    /// <summary>Without those whom the blow has missed.</summary>
    protected static List<BattleBaseController> HitBy(List<SpellResult> results) => TargetsOf(results.FindAll(static result => !result.getIsMiss));

    /// <summary>Units of the board beyond three.</summary>
    protected static int ExtraUnits(BattleHeroActiveSkillData skill) => skill.p_skillProto.IsThirdSkill ? Math.Max(0, skill.p_costunitnums - SkillDefine.SKILL_MAX_UNITS) : 0;

    /// <summary>Damage that the killed had no health for.</summary>
    protected static long Overkill(List<SpellResult> results) =>
        results.Where(result => result.IsResultKill).Sum(result => Math.Max(0, result.p_causetotaldamage - result.p_applyedHpChange));
}
