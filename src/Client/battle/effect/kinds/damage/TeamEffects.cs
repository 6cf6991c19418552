using static Client.SpellEffectDefine;

namespace Client;

/// <summary>Steps in front of those who are worse off than he, by chance. Its pairs change what he takes for them.</summary>
[EffectKind(SPELL_EFFECT_GUARD)]
public sealed partial class BattleEffectGuard : DamageChangeEffect
{
    protected override int PairStart => 1;

    /// <summary>Draws only for whoever has less health.</summary>
    public bool getGuarder(BattleBaseController beguarder) =>
        beguarder.p_data.getCurHp() < Self.p_data.getCurHp() && Roll() < Arg(0) && Self.GetCanDoAttackStatu(0) == 0;

    protected override int Times(SpellResult hit) => Once(hit.p_skilltarget.getIsHaveGuardTarget() && hit.p_skilltarget.RealTarget == Self);
}

/// <summary>For the whole team: some pairs for each level of a state while he has it, others, behind a -1, without.</summary>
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
