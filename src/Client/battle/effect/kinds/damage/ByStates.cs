/*
 * Scales damage changes by the buffs and effects that fighters carry. Each class gives its base
 * class PairStart, the index where its own settings end, and Times, the factor for the change. No
 * class here stores anything between hits, so the factor follows the buffs present when Times
 * runs.
 */
using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Changes damage for each buff, or each debuff, of the owner or the target. The effect's values contain a list of buffs. Either only these buffs
/// count, or all except these.
/// </summary>
[EffectKind(SPELL_EFFECT_APPLYDAMAGE_BY_USEFULBUFFNUMS)]
public sealed partial class BattleEffectApplyDamageByUsefulBuffNums : DamageChangeEffect
{
    const int Owner = 1, ListedBuffs = 1;

    /// <summary>
    /// Three settings precede the list, so this index moves with the list's length.
    /// </summary>
    protected override int PairStart => AfterListFrom(3);

    protected override int Times(SpellResult hit) => GetEffectNum(hit);

    int GetEffectNum(SpellResult hit)
    {
        var ids = ListFrom(3);
        var states = (Arg(0) == Owner ? Self : hit.p_target).p_buffMgr;
        // Levels don't matter here. With 5 and 7 listed and matching buffs 5, 8 and 9 present, the
        // first branch gives 1 and the second 2.
        return Arg(2) == ListedBuffs
            ? ids.Count(id => states.getBuffById(id) is { } buff && IsCounted(buff))
            : states.getAllBuffs().Count(buff => !ids.Contains(buff.p_buffid) && IsCounted(buff));
    }

    bool IsCounted(BattleBuff buff) => Arg(1) == (buff.GetIsDeBuff() ? BuffDefine.BUFF_TYPE_DEBUFF : BuffDefine.BUFF_TYPE_BUFF);
}

[EffectKind(SPELL_EFFECT_DAMAGEADD_BY_SPECIAL_BUFFID)]
public sealed partial class BattleEffectDamageAddBySpecialBuffId : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => Once(hit.p_target.p_buffMgr.getHadBuff(Arg(0)));

    /// <summary>
    /// Bypasses Times: the target comes from the first argument, and Arg(1) is returned unscaled.
    /// Missing arguments or another type of target give 0.
    /// </summary>
    public override int get_value(object?[] args) => args is [BattleBaseController target, ..] && target.p_buffMgr.getHadBuff(Arg(0)) ? Arg(1) : 0;
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_WITH_SHIELD)]
public sealed partial class BattleEffectDamageChangeWithShield : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => LevelIf(Self.p_battleEffectMgr.hasEffect(SPELL_EFFECT_SHIELD));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_HAD_BUFFS)]
public sealed partial class BattleEffectDamageChangeByHadBuffs : DamageChangeEffect
{
    protected override int PairStart => AfterListFrom(0);

    /// <summary>
    /// One match is enough; further matches don't raise the factor, and an empty list gives no
    /// change.
    /// </summary>
    protected override int Times(SpellResult hit) => Once(ListFrom(0).Exists(Self.p_buffMgr.getHadBuff));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_ENEMY_BUFFS)]
public sealed partial class BattleEffectDamageChangeByEnemyBuffs : DamageChangeEffect
{
    protected override int PairStart => 1;

    /// <summary>
    /// Counts enemies, not levels: three enemies with the buff give 3.
    /// </summary>
    protected override int Times(SpellResult hit) => Enemies.Count(enemy => enemy.p_buffMgr.getHadBuff(Arg(0)));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_BUFFLEVEL)]
public sealed partial class BattleEffectDamageChangeByBuffLevel : DamageChangeEffect
{
    protected override int PairStart => 1;

    /// <summary>
    /// The lower bound keeps a negative level from reversing the change.
    /// </summary>
    protected override int Times(SpellResult hit) => Math.Max(0, Self.p_buffMgr.getBuffLevelByBuffId(Arg(0)));
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_TARGET_EFFECT)]
public sealed partial class BattleEffectDamageChangeByTargetEffect : DamageChangeEffect
{
    protected override int PairStart => AfterListFrom(0);

    /// <summary>
    /// The list holds effect kinds, not buff ids.
    /// </summary>
    protected override int Times(SpellResult hit) => LevelIf(ListFrom(0).Exists(hit.p_target.p_battleEffectMgr.hasEffect));
}
