using static Client.SpellEffectDefine;

namespace Client;

// Effects that change which buffs the owner gets, which skills and targets the owner chooses, and how the team gains energy

/// <summary>
/// The chance that the owner resists a buff. The effect's values define which buffs this applies to: all debuffs, the buffs in a list, or both.
/// </summary>
[EffectKind(SPELL_EFFECT_RESISTANT_DEBUFF_RATE)]
public sealed partial class BattleEffectResistantDeBuffRate
{
    public override int get_value(object?[] args) =>
        args[0] is BuffDefine.BUFF_TYPE_DEBUFF && Arg(1) == 1 || ListFrom(2).Contains((int)args[1]!) ? Arg(0) : 0;
}

/// <summary>The number of times that a skill is replaced by its next stronger version.</summary>
[EffectKind(SPELL_EFFECT_SKILL_STRENGTHEN)]
public sealed partial class BattleEffectSkillStrengthen
{
    public override int get_value(object?[] args) => Buff is null || Level >= Arg(1) ? Arg(0) : 0;
}

[EffectKind(SPELL_EFFECT_SKILL_CD_CHANGE_AFTER_CHOOSE_SKILL)]
public sealed partial class BattleEffectSkillCDChangeAfterChooseSkill
{
    public override int get_value(object?[] args) => Arg(0);
}

/// <summary>
/// Higher levels of a buff normally increase its changes to attributes. With this effect, they do not. Depending on the effect's values, the same
/// applies to the buff's other effects.
/// </summary>
[EffectKind(SPELL_EFFECT_DEACTIVE_ATTR_IGNORE_LEVEL)]
public sealed partial class BattleEffectDeactiveAttrIgnoreLevel
{
    const int OtherEffectsToo = 2;

    public bool GetIsIgnoreEffect() => Arg(0) == OtherEffectsToo;
}

[EffectKind(SPELL_EFFECT_CHANGE_BUFFROUND_WHEN_BEADD)]
public sealed partial class BattleEffectChangeBuffRoundWhenBeAdd
{
    public override int get_value(object?[] args) => args[0] is int id && id == Arg(0) ? Arg(1) : 0;
}

/// <summary>Protects the owner from a certain kind of wound.</summary>
[EffectKind(SPELL_EFFECT_IGNORE_SPECIAL_UNUSUAL)]
public sealed partial class BattleEffectIgnoreSpecialUnUsual
{
    public bool GetCanAddUnualId(int usualId) => usualId != Arg(0);
}

[EffectKind(SPELL_EFFECT_ADD_SERISEATTACK_RATE)]
public sealed partial class BattleEffectAddSeriseAttackRate
{
    public override int get_value(object?[] args) => Arg(0);
}

[EffectKind(SPELL_EFFECT_CHANGE_SKILL_TARGET_NUM)]
public sealed partial class BattleEffectChangeSkillTargetNum
{
    public int GetTargetNumChange(BattleBaseController target) => target.p_buffMgr.getHadBuff(Arg(0)) ? Arg(1) : 0;
}

[EffectKind(SPELL_EFFECT_CHANGE_BUFF_MAXLEVEL)]
public sealed partial class BattleEffectChangeBuffMaxLevel
{
    public int GetAddMaxLevel(int bufffId) => bufffId == Arg(0) ? Arg(1) : 0;
}

[EffectKind(SPELL_EFFECT_TEAM_CHANGE_ENERGY_VALUE)]
public sealed partial class BattleEffectTeamChangeEnergyValue
{
    public int GetDeadAddValue() => Arg(0);
    public int GetMaxAddValue() => Arg(1);
}
