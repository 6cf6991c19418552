using static Client.SpellEffectDefine;

namespace Client;

/// <summary>
/// Lets the owner take attacks for team members with less health, by chance. The effect's values can change the damage of these attacks.
/// </summary>
[EffectKind(SPELL_EFFECT_GUARD)]
public sealed partial class BattleEffectGuard : DamageChangeEffect
{
    protected override int PairStart => 1;

    /// <summary>Whether the owner takes an attack for a team member. Uses a random number only for members with less health than the owner.</summary>
    public bool getGuarder(BattleBaseController beguarder) =>
        beguarder.p_data.getCurHp() < Self.p_data.getCurHp() && Roll() < Arg(0) && Self.GetCanDoAttackStatu(0) == 0;

    protected override int Times(SpellResult hit) => Once(hit.p_skilltarget.getIsHaveGuardTarget() && hit.p_skilltarget.RealTarget == Self);
}

/// <summary>
/// Changes damage for the team. The effect's values contain two lists of changes, which are separated by -1. While the owner has a certain buff, the
/// first list applies once for each of the buff's levels. Without the buff, the second list applies.
/// </summary>
[EffectKind(SPELL_EFFECT_DAMAGECHANGE_TEAM_EFFECT)]
public sealed partial class BattleEffectDamageChangeTeamEffect
{
    public override int get_team_damage_adjust_value(int damageadjusttype, SpellResult result, bool battlerandomcale)
    {
        var end = p_values.LastIndexOf(EndOfList);
        if (!Self.p_buffMgr.getHadBuff(Arg(0))) return end < 1 ? 0 : PairFrom(end + 1, damageadjusttype) * Level;
        for (var i = 1; i + 1 < (end < 1 ? p_values.Count : end); i += 2)
        {
            if (p_values[i] == damageadjusttype) return p_values[i + 1] * Self.p_buffMgr.getBuffLevelByBuffId(Arg(0)) * Level;
        }
        return 0;
    }
}
