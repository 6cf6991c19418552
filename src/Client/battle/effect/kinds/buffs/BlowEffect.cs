namespace Client;

/// <summary>Looks at single blows that its fighter deals or takes.</summary>
[EffectKind]
public abstract partial class BlowEffect
{
    protected static bool IsLastAttack(SpellFrameResult result) => result is { p_skillData.IsDeBuffSkill: true, IsLastCalDamage: true };

    /// <summary>The last one of an attack, and not by a commander.</summary>
    protected static bool IsLastBlow(SpellFrameResult result) => IsFighter(result.p_caster) && IsLastAttack(result);

    /// <param name="kind">2 the owner, 1 all others of his team.</param>
    protected List<BattleBaseController> OwnerOrOthers(int kind) => kind switch
    {
        1 => Core.getTeamAllController(p_creature.p_teamIndex).FindAll(member => member != p_creature),
        2 => [p_creature],
        _ => [],
    };

    /// <summary>A state whose value is a share of an attribute: the row has the attribute, the share and the state.</summary>
    protected void GrantShare()
    {
        var share = (int)Attribute(Self, Arg(0)) * (long)Arg(1) / Whole;
        if (share > 0) Grant(Arg(2), Self, Self, value: share);
    }
}
