using static Client.DamageAdjustDefine;

namespace Client;

// Adds up the values of all effects. The sums are never cached, and the order of the effects is fixed, since an effect may generate random numbers.
public sealed partial class BattleEffectManager
{
    const int PerMille = 1000;

    public int getEffectsAccValue(int effect, params object?[] args) => getEffectsAccValue(effect, m_effectList, args);

    public static int getEffectsAccValue(int effect, IReadOnlyList<BattleBaseEffect> effectList, object?[] args)
    {
        var sum = 0;
        for (var i = 0; i < effectList.Count; i++)
        {
            if (effectList[i].EffectType == effect) sum += effectList[i].get_value(args);
        }
        return sum;
    }

    public int getEffectsAccValueWithSelf(int effect, IReadOnlyList<BattleBaseEffect> effectList, params object?[] args) =>
        getEffectsAccValue(effect, effectList, args) + getEffectsAccValue(effect, m_effectList, args);

    public int getDamageAdjustSkillPercentValue(SpellResult result) => Sum(DAMAGE_ADJUST_SKILL_PERCENT, result);
    public int getDamageAdjustSkillAddValue(SpellResult result) => Sum(DAMAGE_ADJUST_SKILL_ADD, result);

    // Factors for attack, healing and damage, in thousandths

    public int getDamageAdjustAttackAddValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_ATTACK_ADD_A);
    public int getDamageAdjustAttackReduceValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_ATTACK_REDUCE_A);
    public int getDamageAdjustCuleAddValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_CULE_ADD_A);
    public int getDamageAdjustCuleReduceValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_CULE_REDUCE_A);
    public int getDamageAdjustBeDamageAddValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_BEDAMAGE_ADD_A);
    public int getDamageAdjustBeDamageReduceValue(SpellResult result) => getDamageAdjustFinalValue(result, DAMAGE_ADJUST_BEDAMAGE_REDUCE_A);

    /// <summary>
    /// Returns the product of all factors from four adjustment types, in thousandths. For the first type, each value is a factor. For each of the
    /// other three types, the sum of all values is a factor.
    /// </summary>
    /// <param name="first">The first of the four types.</param>
    int getDamageAdjustFinalValue(SpellResult result, int first)
    {
        var product = PerMille;
        var b = 0;
        var c = 0;
        var d = 0;
        foreach (var valueOf in Adjustments([.. m_effectList, .. result.p_effects], result))
        {
            product = product * (valueOf(first) + PerMille) / PerMille;
            b += valueOf(first + 1);
            c += valueOf(first + 2);
            d += valueOf(first + 3);
        }
        return product * (b + PerMille) / PerMille * (c + PerMille) / PerMille * (d + PerMille) / PerMille;
    }

    int Sum(int kind, SpellResult result) => Adjustments([.. result.p_effects, .. m_effectList], result).Sum(valueOf => valueOf(kind));

    /// <summary>
    /// Returns one function for each effect that can adjust the damage. The function returns the effect's value for an adjustment type.
    /// </summary>
    IEnumerable<Func<int, int>> Adjustments(List<BattleBaseEffect> effects, SpellResult result) =>
        effects.Select<BattleBaseEffect, Func<int, int>>(effect => kind => effect.get_damage_adjust_value(kind, result, true))
            .Concat(creature.p_teaminfo.Living.SelectMany(static member => member.p_battleEffectMgr.m_effectList)
                .Select<BattleBaseEffect, Func<int, int>>(effect => kind => effect.get_team_damage_adjust_value(kind, result, true)));
}
