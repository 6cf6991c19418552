using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Gives the owner a chance to take an attack in place of a team member with less health. The effect's values can change the damage of such attacks.
/// </summary>
[EffectKind(SPELL_EFFECT_GUARD)]
public sealed partial class BattleEffectGuard : DamageChangeEffect
{
    protected override int PairStart => 1;

    /// <summary>
    /// Whether the owner takes an attack in place of a team member. The order of the conditions matters: the random number is only generated if the
    /// member has less health than the owner. An additional random number would change the rest of the battle.
    /// </summary>
    public bool getGuarder(BattleBaseController beguarder) =>
        beguarder.p_data.getCurHp() < Self.p_data.getCurHp() && Roll() < Arg(0) && Self.GetCanDoAttackStatu(0) == 0;

    protected override int Times(SpellResult hit) => Once(hit.p_skilltarget.getIsHaveGuardTarget() && hit.p_skilltarget.RealTarget == Self);
}

/// <summary>
/// Changes damage for the team. The effect's values contain two lists of changes, separated by -1. The first list applies while the owner has a
/// certain buff, and is multiplied by the buff's level. The second list applies while the owner does not have this buff.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TEAM_EFFECT)]
public sealed partial class BattleEffectDamageChangeTeamEffect
{
    public override int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale)
    {
        var end = p_values.LastIndexOf(EndOfList);
        if (!Self.p_buffMgr.getHadBuff(Arg(0))) return end < 1 ? 0 : ValueForKey(end + 1, damageadjusttype) * Level;
        for (var i = 1; i + 1 < (end < 1 ? p_values.Count : end); i += 2)
        {
            if (p_values[i] == damageadjusttype) return p_values[i + 1] * Self.p_buffMgr.getBuffLevelByBuffId(Arg(0)) * Level;
        }
        return 0;
    }
}
