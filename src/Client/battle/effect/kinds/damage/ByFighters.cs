using static Client.SpellEffectDefine;

namespace Client;

// Effects that change damage depending on the fighters: on their attributes, positions, traits and number

/// <summary>Changes damage to targets whose value of a certain attribute is lower than the owner's.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_COMPARE_ATTR)]
public sealed partial class BattleEffectDamageChangeByCompareAttr : DamageChangeEffect
{
    protected override int PairStart => 2;

    protected override int Times(SpellResult hit) => Once(Arg(1) == 1 && Attribute(hit.p_skilltarget.RealTarget, Arg(0)) < Attribute(p_creature, Arg(0)));
}

/// <summary>Changes damage to the skill's foremost target or, depending on the effect's values, to its rearmost one.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_LOCATION)]
public sealed partial class BattleEffectDamageChangeByLocation : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit)
    {
        var position = hit.p_target.p_locationIndex;
        return LevelIf(OtherTargetsOf(hit).All(other => Arg(0) switch
        {
            1 => other.p_locationIndex >= position,
            2 => other.p_locationIndex <= position,
            _ => true,
        }));
    }
}

/// <summary>
/// Changes damage while a team has fewer than a certain number of members with one of the listed traits. If the list contains 0, all members count.
/// The effect's values define which team is counted.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SPECIALTEXING_NUM)]
public sealed partial class BattleEffectDamageChangeBySpecialTexingNum : DamageChangeEffect
{
    const int OwnTeam = 1;

    protected override int PairStart => AfterListFrom(1) + 1;

    protected override int Times(SpellResult hit)
    {
        var traits = ListFrom(1);
        var count = (Arg(0) == OwnTeam ? Friends : Enemies).Count(member => traits.Contains(0) || member.p_battleDeActiveSkillManager.GetHaveTeXingSkillData(traits));
        return LevelIf(count < Arg(AfterListFrom(1)));
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_SPECIALTEXING)]
public sealed partial class BattleEffectDamageChangeBySpecialTexing : DamageChangeEffect
{
    protected override int PairStart => AfterListFrom(0);

    protected override int Times(SpellResult hit)
    {
        var traits = ListFrom(0);
        return Level * Friends.Count(member => member.p_battleDeActiveSkillManager.GetHaveTeXingSkillData(traits));
    }
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BY_ALLNUM)]
public sealed partial class BattleEffectDamageChangeByAllNum : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Core.getTeamAliveNum(BattleCore.TEAM_INDEX_NULL);
}

/// <summary>Changes damage from attacks by one type of creature.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BEATTACK_SPECIAL_MONSTER)]
public sealed partial class BattleEffectDamageChangeBeAttackSpecialMonster : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => Once((hit.p_caster as BattleBaseController)?.GetCreatureType() == Arg(0));
}

/// <summary>Changes damage from attacks on one type of creature.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_ATTACK_SPECIAL_MONSTER)]
public sealed partial class BattleEffectDamageChangeAttackSpecialMonster : DamageChangeEffect
{
    protected override int PairStart => 1;

    protected override int Times(SpellResult hit) => Once(hit.p_target.GetCreatureType() == Arg(0));
}

/// <summary>Changes damage if the owner's team has more living fighters than the enemy's. The change is multiplied by the difference.</summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_BYTEAMNUM)]
public sealed partial class BattleEffectDamageChangeByTeamNum : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => Math.Max(0, Core.getTeamAliveNum(Self.p_teamIndex) - Core.getTeamAliveNum(Self.p_enemyTeamIndex)) * Level;
}

[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TO_ATTACK_MAX)]
public sealed partial class BattleEffectDamageChangeToAttackMax : DamageChangeEffect
{
    protected override int Times(SpellResult hit) => LevelIf(OtherTargetsOf(hit).All(other => other.getPower() <= hit.p_target.getPower()));
}
