using static Client.SpellEffectDefine;

namespace Client;

// States that come when somebody falls.

/// <summary>A share of the fallen friend's health.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_SELF_TEAM_DEAD)]
public sealed partial class BattleEffectAddBuffWhenSelfTeamDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller != Self && deadcontroller.p_teamIndex == Self.p_teamIndex) Grant(Arg(0), Self, Self, value: MaxHp(deadcontroller) * Arg(1) / Whole);
    }
}

/// <summary>A share of an attribute of whom he has killed at once, not by damage.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_KILLDEAD)]
public sealed partial class BattleEffectAddBuffWhenKillDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (caster == Self && changetype == BattleDefine.HP_EFFECT_TYPE_KILL && deadcontroller != Self) Grant(Arg(0), Self, Self, value: Attribute(deadcontroller, Arg(1)) * Arg(2) / Whole);
    }
}

[EffectKind(SPELL_ADDBUFF_AFTER_ENEMY_DEAD)]
public sealed partial class BattleEffectAddBuffAfterEnemyDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller.p_teamIndex != Self.p_teamIndex) Grant(Arg(0), Self, Self);
    }
}

/// <summary>For those whom he leaves behind.</summary>
[EffectKind(SPELL_ADDBUFF_AFTER_SELF_DEAD)]
public sealed partial class BattleEffectAddBuffAfterSelfDead
{
    public override void on_someone_dead(BattleBaseController deadcontroller, BaseCaster? caster, int changetype)
    {
        if (deadcontroller != Self) return;
        foreach (var friend in Friends) Grant(Arg(0), friend, Self);
    }
}

/// <summary>Whoever put its state on him gets another one, with the value that is left if the row says so.</summary>
[EffectKind(SPELL_EFFECT_ADDBUFF_WHEN_DEAD)]
public sealed partial class BattleEffectAddBuffWhenDead
{
    const int WithValue = 1;

    public override void on_self_dead()
    {
        if (Buff is not { p_caster: BattleBaseController giver }) return;
        if (Arg(1) != WithValue) Grant(Arg(0), giver, Self);
        else if (LeftValue > 0) Grant(Arg(0), giver, Self, value: LeftValue);
    }
}
