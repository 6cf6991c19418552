namespace Client;

/// <summary>
/// Compares an attribute of the owner with that of the target, or the sums of their teams. The effect's values define whether the owner's value must
/// be higher or lower. If this condition is met, some fighters get a buff, or one of their attributes changes by a share of the difference.
/// </summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_ATTR_INHIBIT)]
public sealed partial class BattleEffectAttrInHibit
{
    const int BeforeSkill = 1, AfterSkill = 2, NextRound = 3, WholeTeams = 2;

    List<SpellResult> m_results = [];

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Arg(0) == BeforeSkill && skill is { p_skillProto.IsDeBuffSkill: true }) triggerEffect(allSpellResults);
    }

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (skill is not { p_skillProto.IsDeBuffSkill: true }) return;
        if (Arg(0) == AfterSkill) triggerEffect(allSpellResults);
        else if (Arg(0) == NextRound) m_results = [.. allSpellResults];
    }

    public override void on_round_update()
    {
        triggerEffect(m_results);
        m_results = [];
    }

    void triggerEffect(List<SpellResult> results)
    {
        if (results.Count == 0) return;
        var own = Arg(1) == WholeTeams ? TeamSumOf(p_creature) : AttributeOf(p_creature);
        var others = TeamSumOf(results[0].p_target);
        foreach (var result in results)
        {
            var other = Arg(1) == WholeTeams ? others : AttributeOf(result.p_target);
            if (!IsConditionMet(own, other)) continue;
            foreach (var receiver in getTargets(result.p_target)) ApplyDifference(receiver, Math.Abs(own - other));
        }
    }

    int AttributeOf(BattleBaseController fighter) => (int)Attribute(fighter, Arg(2));
    int TeamSumOf(BattleBaseController member) => Core.getTeamAllController(member.p_teamIndex).Sum(AttributeOf);

    /// <summary>
    /// Compares the owner's value with the target's value times Arg(3). If Arg(3) is positive, the owner's value must be higher than the product. If
    /// Arg(3) is negative, the multiplication ignores the minus sign, and the owner's value must not be higher than the product.
    /// </summary>
    bool IsConditionMet(int own, int other) => Arg(3) < 1 ? other * Math.Abs(Arg(3)) >= own : other * Arg(3) < own;

    List<BattleBaseController> getTargets(BattleBaseController target) => Arg(4) switch
    {
        1 => [p_creature],
        2 => [target],
        3 => Core.getTeamAllController(p_creature.p_teamIndex),
        4 => Core.getTeamAllController(target.p_teamIndex),
        _ => [],
    };

    /// <summary>
    /// Changes an attribute of the receiver, or gives the receiver a buff. In the effect's values, a negative ID is an attribute, and a positive ID
    /// is a buff.
    /// </summary>
    void ApplyDifference(BattleBaseController receiver, int difference)
    {
        if (Arg(5) < 0) SetAttribute(receiver, -Arg(5), difference * Math.Abs(Arg(6)) / PerMille);
        else GiveBuff(Arg(5), receiver, p_creature, Arg(6));
    }
}
