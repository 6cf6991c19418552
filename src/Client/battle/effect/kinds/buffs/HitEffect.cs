namespace Client;

/// <summary>Acts on single hits that its owner deals or takes.</summary>
[EffectKind]
public abstract partial class HitEffect
{
    protected static bool IsLastAttack(SpellFrameResult result) => result is { p_skillData.IsDeBuffSkill: true, IsLastCalDamage: true };

    /// <summary>Whether this is the last hit of an attack by a fighter, not by a commander.</summary>
    protected static bool IsLastBlow(SpellFrameResult result) => IsFighter(result.p_caster) && IsLastAttack(result);

    /// <param name="kind">2 for the owner, 1 for all others in the team.</param>
    protected List<BattleBaseController> OwnerOrOthers(int kind) => kind switch
    {
        1 => Core.getTeamAllController(p_creature.p_teamIndex).FindAll(member => member != p_creature),
        2 => [p_creature],
        _ => [],
    };

    /// <summary>Gives a buff whose value is a share of an attribute. Values: the attribute, the share and the buff.</summary>
    protected void GrantShare()
    {
        var share = (int)Attribute(Self, Arg(0)) * (long)Arg(1) / Whole;
        if (share > 0) GiveBuff(Arg(2), Self, Self, value: share);
    }
}
