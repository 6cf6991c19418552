using static Client.SpellEffectDefine;

namespace Client;

// Effects that change attributes during the battle. If the same buff or skill changes an attribute again, the new change replaces the old one. The
// last change stays until the end of the battle.

/// <summary>Changes an attribute of the rearmost team member.</summary>
[EffectKind(SPELL_EFFECT_ATTR_ADD_TO_MAXLOCATION)]
public sealed partial class BattleEffectAttrAddToMaxLocation
{
    public override void on_start_battle()
    {
        var last = Core.getTeamAllController(p_creature.p_teamIndex).Where(member => member.p_locationIndex > 0).MaxBy(member => member.p_locationIndex);
        if (last is not null) SetAttribute(last, Arg(0), Arg(1));
    }
}

/// <summary>
/// Changes an attribute of each team member. The effect's values define one attribute for members in odd positions, and one for members in even
/// positions.
/// </summary>
[EffectKind(SPELL_EFFECT_ATTR_ADD_TO_ODDEVEN)]
public sealed partial class BattleEffectAttrAddToOddEven
{
    public override void on_start_battle()
    {
        foreach (var member in Core.getTeamAllController(p_creature.p_teamIndex))
        {
            var first = member.p_locationIndex % 2 == 1 ? 0 : 2;
            SetAttribute(member, Arg(first), Arg(first + 1));
        }
    }
}

/// <summary>
/// Changes an attribute by an amount that grows with each round. From a certain round on, the amount stays the same. Heroes who are revived after this
/// round get the whole amount.
/// </summary>
[EffectKind(SPELL_EFFECT_ATTR_ADD_BY_ROUNDADD)]
public sealed partial class BattleEffectAttrAddByRoundAdd
{
    const int Owner = 1, Others = 2;

    public override void apply_effected(bool isMainTarget) => addEffect();

    public override void on_round_update()
    {
        if (Core.p_roundNum <= Arg(2)) addEffect();
    }

    public int getAttrChangeValue() => Arg(4) * (Math.Min(Arg(2), Core.p_roundNum) - Arg(3));

    void addEffect()
    {
        if (Arg(0) == Owner) SetAttribute(p_creature, Arg(1), getAttrChangeValue());
        if (Arg(0) != Others) return;
        foreach (var member in p_creature.p_teaminfo.getMembers())
        {
            if (member != p_creature) SetAttribute(member, Arg(1), getAttrChangeValue());
        }
    }
}

/// <summary>Changes an attribute in odd rounds only, or in even rounds only.</summary>
[EffectKind(SPELL_EFFECT_ATTR_CHANGE_BY_ODDEVENROUND)]
public sealed partial class BattleEffectAttrChangeByOddEvenRound
{
    public override void apply_effected(bool isMainTarget) => SetAttribute(p_creature, Arg(1), getAttrChangeValue());
    public override void on_round_update() => SetAttribute(p_creature, Arg(1), getAttrChangeValue());

    public int getAttrChangeValue() => Core.p_roundNum % 2 == Arg(0) ? Arg(2) : 0;
}

/// <summary>Changes an attribute for each percent of health that the owner has or, depending on the effect's values, has lost.</summary>
[EffectKind(SPELL_EFFECT_ATTR_CHANGE_BY_HP_PERCENT)]
public sealed partial class BattleEffectAttrChangeByHpPercent
{
    public override void apply_effected(bool isMainTarget) => ChangeAttr();
    public override void apply_on_hp_change(BattleBaseController becurecontroller, BaseCaster? caster, long changeHp) => ChangeAttr();

    public long getAttrChangeValue() => (long)Arg(1) * PercentOfHealth(Self, Arg(2)) / PerMille;

    void ChangeAttr() => SetAttribute(Self, Arg(0), getAttrChangeValue());
}

[EffectKind(SPELL_EFFECT_ATTRCHANGE_BY_SELFTEAMNUM)]
public sealed partial class BattleEffectAttrChangeBySelfTeamNum
{
    public override void apply_effected(bool isMainTarget) => ChangeAttr();
    public override void on_team_member_joined() => ChangeAttr();

    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller.p_teamIndex == Self.p_teamIndex) ChangeAttr();
    }

    public long getAttrChangeValue() => (long)Core.getTeamAliveNum(Self.p_teamIndex) * Arg(1);

    void ChangeAttr() => SetAttribute(p_creature, Arg(0), getAttrChangeValue());
}

[EffectKind(SPELL_EFFECT_ATTRCHANGE_BY_BUFF_CAPACITY)]
public sealed partial class BattleEffectAttrChangeByBuffCapacity
{
    public override void apply_effected(bool isMainTarget) => SetAttribute(p_creature, Arg(0), getAttrChangeValue());
    public override void apply_when_buff_duration_change() => SetAttribute(p_creature, Arg(0), getAttrChangeValue());

    public long getAttrChangeValue() => RemainingValue;
}
