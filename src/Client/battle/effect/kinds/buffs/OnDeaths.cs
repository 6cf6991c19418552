using static Client.SpellEffectDefine;

namespace Client;

/// <summary>Gives the owner a buff when another team member dies. The buff's value is a share of the dead member's maximum health.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_SELF_TEAM_DEAD)]
public sealed partial class BattleEffectAddBuffWhenSelfTeamDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller != Self && deadcontroller.p_teamIndex == Self.p_teamIndex)
            GiveBuff(Arg(0), Self, Self, value: MaxHp(deadcontroller) * Arg(1) / PerMille);
    }
}

/// <summary>
/// Gives the owner a buff when the owner has killed a fighter directly with an effect, not through damage. The buff's value is a share of one of the
/// dead fighter's attributes.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_KILLDEAD)]
public sealed partial class BattleEffectAddBuffWhenKillDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (caster == Self && changetype == BattleDefine.HP_EFFECT_TYPE_KILL && deadcontroller != Self)
            GiveBuff(Arg(0), Self, Self, value: Attribute(deadcontroller, Arg(1)) * Arg(2) / PerMille);
    }
}

[EffectKind(SPELL_ADDBUFF_AFTER_ENEMY_DEAD)]
public sealed partial class BattleEffectAddBuffAfterEnemyDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller.p_teamIndex != Self.p_teamIndex) GiveBuff(Arg(0), Self, Self);
    }
}

[EffectKind(SPELL_ADDBUFF_AFTER_SELF_DEAD)]
public sealed partial class BattleEffectAddBuffAfterSelfDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller != Self) return;
        foreach (var friend in Friends) GiveBuff(Arg(0), friend, Self);
    }
}

/// <summary>
/// This effect belongs to a buff that a fighter has cast on the owner. When the owner dies, that fighter gets a new buff. Depending on the effect's
/// values, the new buff takes over the old buff's remaining value, such as the remaining strength of a shield.
/// </summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_DEAD)]
public sealed partial class BattleEffectAddBuffWhenDead
{
    const int WithValue = 1;

    public override void on_self_dead()
    {
        if (Buff is not { p_caster: BattleBaseController giver }) return;
        if (Arg(1) != WithValue) GiveBuff(Arg(0), giver, Self);
        else if (RemainingValue > 0) GiveBuff(Arg(0), giver, Self, value: RemainingValue);
    }
}
