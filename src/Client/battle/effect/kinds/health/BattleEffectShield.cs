using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// Absorbs damage until the shield is used up. The shield's remaining amount is the value of the buff that has this effect. If a skill has given the
/// shield without a buff, the effect itself keeps the amount. The effect's values define who is protected, and how large the shield is and can
/// become.
/// </summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_SHIELD)]
public sealed partial class BattleEffectShield
{
    const int Owner = 1, Team = 2;
    const int OwnHealth = 1, ValueOfBuff = 2, HealthOfCaster = 3, HealthOfTeam = 4;

    long m_shieldvalue;

    long Max => MaxHp(Self) * Arg(3) / PerMille;
    BattleBuff? Pool => GetIsSelfShield() || Buff is { IsTeamBuff: true } ? Buff : null;

    public bool GetIsSelfShield() => Arg(0) == Owner;

    public override void apply_effected(bool isMainTarget) => DoApplyEffect(isMainTarget);

    /// <summary>
    /// Called if the fighter already has the buff. The existing shield then grows by the new one, so the new one must not bring it above the maximum.
    /// </summary>
    public override void apply_effect_when_duration_add(bool isMainTarget)
    {
        DoApplyEffect(isMainTarget);
        if (!isMainTarget || Arg(1) == HealthOfTeam || Buff is not { } added || added.p_carrier.p_buffMgr.getBuffById(added.p_buffid) is not { } existing)
            return;
        added.setDurationValue(Math.Clamp(Max - existing.getDecDurationValue(), 0, added.getDecDurationValue()));
    }

    public override void suffer_damage_effect(SpellFrameResult result)
    {
        if (!result.p_skillData.IsDeBuffSkill || result.p_damage < 1) return;
        if (result.p_caster is BattleBaseController attacker && attacker.p_battleEffectMgr.hasEffectWithSelf(SpellEffectDefine.SPELL_EFFECT_SHIELD_IGNORE, result.p_ownSpellResult.p_effects))
            return;
        var absorbed = ResumeShieldvalue(result.p_damage);
        result.updateDamage(result.p_damage - absorbed);
        result.p_damageType = HP_EFFECT_TYPE_SHIELD;
        onEffect(absorbed);
    }

    [ForScripts] public long GetCurShieldValue() => Pool?.getDecDurationValue() ?? m_shieldvalue;

    void DoApplyEffect(bool isMainTarget)
    {
        if (GetIsSelfShield()) Fill();
        else if (Arg(0) == Team && isMainTarget && Buff is { IsTeamBuff: true } shared)
            shared.setDurationValue(Arg(1) == HealthOfTeam ? ShieldAmount : Math.Min(ShieldAmount, Max));
    }

    long ShieldAmount => Arg(2) * Arg(1) switch
    {
        OwnHealth => MaxHp(Self),
        ValueOfBuff => RemainingValue,
        HealthOfCaster => p_caster is BattleBaseController caster ? MaxHp(caster) : 0,
        HealthOfTeam => Self.p_teaminfo.getTotalHpMax(),
        _ => 0,
    } / PerMille;

    /// <summary>
    /// Increases the shield, normally up to its maximum. Some buffs already contain the strength of the shield as their value. For these buffs, only
    /// lowers the value if it is above the maximum.
    /// </summary>
    void Fill()
    {
        if (Arg(1) == ValueOfBuff)
        {
            if (Buff is { } own && RemainingValue > Max) own.setDurationValue(Max);
            return;
        }
        var isUnlimited = Arg(1) == HealthOfTeam;
        if (Buff is not { } buff) m_shieldvalue = isUnlimited ? m_shieldvalue + ShieldAmount : Math.Min(Max, m_shieldvalue + ShieldAmount);
        else buff.setDurationAddValue(isUnlimited ? ShieldAmount : Math.Max(0, Math.Min(ShieldAmount, Max - buff.getDecDurationValue())));
    }

    long ResumeShieldvalue(long damage)
    {
        if (Pool is { } pool) return pool.resumeDurationValue(damage);
        var taken = Math.Min(damage, m_shieldvalue);
        m_shieldvalue -= taken;
        return taken;
    }

    void onEffect(long realcostvalue)
    {
        if (realcostvalue < 1) return;
        Self.ShowWord(FlyBattleWordCellData.NewBattleFlyType.EFFECT, EffectType, 3);
        Self.ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, HP_EFFECT_TYPE_SHIELD_SUCK, realcostvalue);
        if (Self.p_enemyTeamIndex == BATTLE_TEAM_ATTACK_INDEX) Core.p_screen?.OnBattleAddDamage(-realcostvalue);
    }
}
