using static Client.SpellEffectDefine;

namespace Client;

// Effects that give or change buffs, depending on other buffs

/// <summary>
/// Acts when the buff that has this effect expires. If the owner has lost health since getting it, the owner gets a new buff. Otherwise, the buff's
/// caster gets one.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEM_BUFFREMOVE)]
public sealed partial class BattleEffectAddbuffWhenBuffRemove
{
    long m_addcurHp;

    protected override void OnAdded() => m_addcurHp = Self.p_data.getCurHp();

    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser)
    {
        if (!is_timeout) return;
        var isHurt = Self.p_data.getCurHp() < m_addcurHp;
        var states = isHurt ? ListFrom(0) : p_values.Skip(AfterListFrom(0)).Where(id => id != EndOfList).ToList();
        if (PickOne(states) is not 0 and var state && (isHurt ? Self : p_caster) is { } receiver) GiveBuff(state, receiver, Self);
    }
}

/// <summary>Gives a buff when the buff that has this effect expires, when it is removed before that, or in both cases.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_TO_CARRIER_WHEM_BUFFREMOVE)]
public sealed partial class BattleEffectAddBuffToCarrierWhenBuffRemove
{
    const int Expired = 1, Removed = 2, Either = 3;

    public override void apply_on_buff_remove(bool is_timeout, BattleBaseController? disperser)
    {
        if (Arg(0) != Either && Arg(0) != (is_timeout ? Expired : Removed)) return;
        if (PickOne(ListFrom(1)) is not 0 and var state) GiveBuff(state, Self, Self);
    }
}

/// <summary>Gives a buff when the buff that has this effect reaches a certain level.</summary>
[EffectKind(SPELL_ADDBUFF_WHEN_BUFF_ARRIVE_LEVEL)]
public sealed partial class BattleEffectAddBuffWhenBuffArriveLevel : LevelReachedEffect
{
    public override void apply_on_buff_level_change(BattleBuff buff, int changelevel)
    {
        if (buff == Buff) Look(buff, Arg(0), Arg(1));
    }
}

/// <summary>Gives the owner a new buff when the owner's buff with the ID Arg(0) reaches a certain level.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_BUFF_ARRIVE_LEVEL_DE)]
public sealed partial class BattleEffectAddBuffWhenBuffArriveLevelDe : LevelReachedEffect
{
    public override void apply_on_buff_level_change(BattleBuff buff, int changelevel)
    {
        if (buff.p_buffid == Arg(0)) Look(buff, Arg(1), Arg(2));
    }
}

/// <summary>Base class for effects that give the owner a new buff each time an existing buff reaches a certain level.</summary>
[EffectKind]
public abstract partial class LevelReachedEffect
{
    bool m_hadtrigger;

    protected void Look(BattleBuff buff, int levels, int state)
    {
        var isReached = buff.p_reallevel >= levels;
        if (isReached && !m_hadtrigger) GiveBuff(state, Self, Self);
        m_hadtrigger = isReached;
    }
}

[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_ENEMY_BUFFEFFECT)]
public sealed partial class BattleEffectAddBuffWhenEnemyBuffEffect
{
    public override void apply_when_anyone_buff_effect(BattleBuff effectbuff)
    {
        if (effectbuff.p_buffid == Arg(0) && effectbuff.p_carrier.p_teamIndex == Self.p_enemyTeamIndex) GiveBuff(Arg(1), Self, Self);
    }
}

/// <summary>
/// Absorbs a share of each heal that the owner receives, until the buff with this effect is used up. For each absorbed amount, the fighter who cast
/// this buff gets a different buff with this amount as its value.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_BECURE)]
public sealed partial class BattleEffectAddBuffWhenBeCure
{
    /// <returns>The part of the heal that is not absorbed.</returns>
    public long ChangeBeDamageValue(long curevalue)
    {
        if (Buff is not { } buff) return curevalue;
        var swallowed = Math.Min(curevalue * Arg(0) / PerMille, RemainingValue);
        buff.setDurationAddValue(-swallowed);
        if (IsFighter(buff.p_caster)) GiveBuff(Arg(1), buff.p_caster, Self, value: swallowed);
        return curevalue - swallowed;
    }
}

/// <summary>Reduces the value of the buff that has this effect by the health that the owner loses.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_BUFF_CAPACITY_WHEN_HPLOSE)]
public sealed partial class BattleEffectChangeBuffCapacityWhenHpLose
{
    public override void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp)
    {
        if (changeHp < 0) Buff?.setDurationAddValue(changeHp);
    }
}

/// <summary>The owner has one of two buffs. Each time another team member casts a skill, the owner switches to the other buff.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_BUFF_AFTER_SKILL)]
public sealed partial class BattleEffectChangeBuffAfterSkill
{
    public override void apply_on_any_after_skill_use(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (allSpellResults is not [{ p_caster: var caster }, ..] || caster == Self || caster.p_teamIndex != Self.p_teamIndex) return;
        if (Self.p_buffMgr.getHadBuff(Arg(0))) Swap(Arg(0), Arg(1));
        else if (Self.p_buffMgr.getHadBuff(Arg(1))) Swap(Arg(1), Arg(0));
    }

    void Swap(int old, int now)
    {
        RemoveBuff(old, Self, Self);
        GiveBuff(now, Self, Self);
    }
}

/// <summary>
/// Changes the level of a buff. If this effect belongs to a skill, it changes a buff of the skill's caster. If this effect belongs to a buff, it acts
/// after each skill that the buff's owner casts, and changes a buff of the owner or of the skill's targets.
/// </summary>
[EffectKind(SPELL_EFFECT_ADD_BUFF_LEVEL)]
public sealed partial class BattleEffectAddBuffLevel
{
    const int Owner = 1;

    public override void apply_effected(bool isMainTarget)
    {
        if (Buff is null && Arg(2) == Owner && IsFighter(p_BattleControllerCarrier)) DoEffect(Self);
    }

    public override void after_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        if (Buff is null) return;
        foreach (var receiver in Arg(2) == Owner ? [Self] : allSpellResults.Select(result => result.p_target)) DoEffect(receiver);
    }

    void DoEffect(BattleBaseController controller) => GiveBuff(Arg(0), controller, Self, Arg(1));
}

/// <summary>
/// If the targets have certain buffs, raises the remaining rounds or the levels of these buffs to a minimum. The effect has three values for each
/// buff: its ID, 1 for rounds or 2 for levels, and the minimum.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_BUFF_BY_BUFF_STATE)]
public sealed partial class BattleEffectChangeBuffByBuffState
{
    const int Rounds = 1, Levels = 2;

    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        foreach (var result in allSpellResults)
        {
            for (var i = 0; i + 2 < p_values.Count; i += 3)
            {
                if (result.p_target.p_buffMgr.getBuffById(p_values[i]) is { } buff) Raise(result.p_target, buff, p_values[i + 1], p_values[i + 2]);
            }
        }
    }

    void Raise(BattleBaseController target, BattleBuff buff, int kind, int min)
    {
        if (kind == Rounds && buff.getLeftRound() < min) buff.addBuffDuration(min - buff.getLeftRound(), 0);
        else if (kind == Levels && buff.p_reallevel < min) GiveBuff(buff.p_buffid, target, Self, min - buff.p_reallevel);
    }
}

/// <summary>If the targets have certain buffs, resets these buffs to their original duration. The effect's values are the buffs' IDs.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_BUFF_TO_ORIGION)]
public sealed partial class BattleEffectChangeBuffToOrigion
{
    public override void before_skill_use_deactive(List<SpellResult> allSpellResults, BattleHeroActiveSkillData? skill)
    {
        foreach (var buff in allSpellResults.SelectMany(result => p_values.Select(result.p_target.p_buffMgr.getBuffById)).OfType<BattleBuff>())
            buff.addBuffDuration(buff.p_origionProtoRound - buff.getLeftRound(), 0);
    }
}
