using static Client.SpellEffectDefine;

namespace Client;

// Effects on the board of beads, on the team's number of actions, and on items that the player has brought into the battle. All of them act
// immediately.

/// <summary>
/// Each bead that the owner uses has a chance of returning to the board. The returned bead belongs to the hero of an adjacent bead.
/// </summary>
[EffectKind(SPELL_EFFECT_UNITS_RENEWUNITS)]
public sealed partial class BattleEffectUnitsReNewUnits
{
    public bool GetIsCanTrigger() => Self.p_teaminfo.p_battlerandom.uniformunit(PerMille) <= Arg(0);
}

/// <summary>When the owner gets a new bead, has a chance of giving it to a random other member of the team instead.</summary>
[EffectKind(SPELL_EFFECT_CHANGE_CREATEUNITS)]
public sealed partial class BattleEffectChangeCreateUnits
{
    public bool GetIsCanTrigger() => Self.p_teaminfo.p_battlerandom.uniformunit(PerMille) <= Arg(0);

    public BattleBaseController GetChangeToController()
    {
        var others = Friends.FindAll(friend => friend != Self);
        return others.Count == 0 ? Self : others[Self.p_teaminfo.p_battlerandom.uniformunit(others.Count) - 1];
    }
}

/// <summary>Removes all beads of the targeted heroes from the board, and fills it up with new ones.</summary>
[EffectKind(SPELL_EFFECT_DESTROY_TARGET_UNITS)]
public sealed partial class BattleEffectDestroyTargetUnits : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        foreach (var target in TargetsOf(results))
        {
            if (target.P_IsPlayer) target.p_teaminfo.RemoveAndCreatepercentUnitsByCreature(target);
        }
    }
}

/// <summary>
/// Removes the first beads from the board of the owner's team, and adds new beads. Arg(0) is the number of beads to remove. If the owner is a
/// monster, changes the board of the attacked hero's team instead.
/// </summary>
[EffectKind(SPELL_EFFECT_UNITS_CLEAR_FIX_UNITS)]
public sealed partial class BattleEffectUnitsClearFixUnits : AfterSkillEffect
{
    public override void apply_effected(bool isMainTarget)
    {
        if (Self.P_IsPlayer) Self.p_teaminfo.RemoveAndCreateFixUnits(Arg(0));
    }

    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (!Self.P_IsPlayer && results[0].p_target is { P_IsPlayer: true } hero) hero.p_teaminfo.RemoveAndCreateFixUnits(Arg(0));
    }
}

[EffectKind(SPELL_EFFECT_UNITS_REORDER)]
public sealed partial class BattleEffectUnitsReorder : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (results[0].p_target is { P_IsPlayer: true } hero) hero.p_teaminfo.ReorderUnits();
    }
}

/// <summary>After a skill that uses a certain number of beads, has a chance of giving the team back the action that the skill has used up.</summary>
[EffectKind(SPELL_EFFECT_RECOVER_ACTIONTIMES_BY_CASTSKILL)]
public sealed partial class BattleEffectRecoverActionTimesByCastSkill : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_skillProto.m_cost_magic == Arg(0) && Roll() <= Arg(1)) Self.p_teaminfo.RecoverHadRunActionTimes(1);
    }
}

[EffectKind(SPELL_EFFECT_KILL_RECOVER_ACTIONTIMES)]
public sealed partial class BattleEffectKillRecoverActionTimes : AfterSkillEffect
{
    protected override void AfterSkill(List<SpellResult> results, BattleHeroActiveSkillData skill)
    {
        if (skill.p_skillProto.IsDeBuffSkill && results.Exists(result => result.IsResultKill) && Roll() <= Arg(0))
            CasterOf(results).p_teaminfo.RecoverHadRunActionTimes(1);
    }
}

[EffectKind(SPELL_EFFECT_CHANGE_ENERGY_FIRST_ROUND)]
public sealed partial class BattleEffectChangeEnergyFirstRound
{
    public override void on_big_round_in(bool ismaintarget)
    {
        if (ismaintarget && Core.p_currentWaveroundNum == 1) p_creature.p_teaminfo.p_summoner.AddEnergyNum(Arg(0));
    }
}

/// <summary>
/// Adds points to an item that the player has brought into the battle, or takes points away. Does nothing if the result would be outside certain
/// limits.
/// </summary>
[EffectKind(SPELL_EFFECT_CHANGE_STUFF_POIINT)]
public sealed partial class BattleEffectChangeStuffPoint
{
    public override void apply_effected(bool isMainTarget)
    {
        if (!isMainTarget || !Self.p_teaminfo.GetIsSelfTeam() || Core.p_battledata.GetStuff(Arg(0)) is not { } stuff) return;
        var left = stuff.points + Arg(1);
        if (left >= Arg(2) && left <= Arg(3)) Core.ChangeStuffPoint(Arg(0), (short)Arg(1), true);
    }
}
