using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Changes damage for each percent of health that the target still has. Depending on the effect's values, counts the percentage that the target has
/// lost instead.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_TARGET_HP_DAMAGEADD)]
public sealed partial class BattleEffectTargetHpDamageAdd : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => PercentOfHealth(hit.p_skilltarget.RealTarget, Arg(0));
}

/// <summary>Changes damage to targets whose percentage of health is at least, or at most, a given value.</summary>
[EffectKind(SPELL_EFFECT_DAMAGEADD_BY_TARGET_HP)]
public sealed partial class BattleEffectDamageAddByTargetHp : DamageChangeEffect
{
    protected override int PairStart => 2;

    protected override int Times(SpellResult hit)
    {
        var share = hit.p_target.p_data.getCurHpPrecnet();
        return Once(Arg(0) == 1 && share >= Arg(1) || Arg(0) == 2 && share <= Arg(1));
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TO_HPPERCENT_MIN)]
public sealed partial class BattleEffectDamageChangeToHppercentMin : DamageChangeEffect
{
    protected override int Times(SpellResult hit) =>
        LevelIf(OtherTargetsOf(hit).All(other => other.p_data.getCurHpPrecnet() >= hit.p_target.p_data.getCurHpPrecnet()));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SELF_HP)]
public sealed partial class BattleEffectDamageChangeBySelfHp : DamageChangeEffect
{
    protected override int PairStart => 2;

    protected override int Times(SpellResult hit)
    {
        var share = Self.p_data.getCurHpPrecnet();
        return Once(Arg(1) == 1 && share > Arg(0) || Arg(1) == 2 && share < Arg(0));
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_HP_PERCENT)]
public sealed partial class BattleEffectDamageChangeByHpPercent : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Once(Self.p_data.getCurHpPrecnet() < hit.p_target.p_data.getCurHpPrecnet());
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BEATTACK_BY_HPPERCENT)]
public sealed partial class BattleEffectDamageChangeBeAttackByHpPercent : DamageChangeEffect
{
    protected override int Times(SpellResult hit) =>
        Once(hit.p_caster is BattleBaseController attacker && Self.p_data.getCurHpPrecnet() < attacker.p_data.getCurHpPrecnet());
}

/// <summary>Changes the damage that the owner deals or takes. The change grows with the health that the owner has lost.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SELFLOSEHP)]
public sealed partial class BattleEffectDamageChangeBySelfLoseHP : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit)
    {
        var step = MaxHp(Self) * Arg(0) / PerMille;
        return step == 0 ? 0 : Math.Max(0, (int)((MaxHp(Self) - Self.p_data.getCurHp()) / step));
    }
}
