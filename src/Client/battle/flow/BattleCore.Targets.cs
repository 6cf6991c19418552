namespace Client;

// The enemy that the player has chosen as the target.
public sealed partial class BattleCore
{
    BattleBaseController? p_chooseTarget;

    public BattleBaseController? GetChooseTarget() => p_chooseTarget;

    /// <summary>Sets the player's target. Ignored in replays.</summary>
    public void SetTargetChooseController(BattleBaseController? target)
    {
        if (GetIsHadActionCommandBattle) return;
        p_chooseTarget = target;
        UpdateChosenMark(true);
    }

    /// <summary>Chooses the first living enemy by position.</summary>
    public void DoAotuChooseTarget() => SetTargetChooseController(getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).MinBy(static enemy => enemy.p_locationIndex));

    /// <summary>
    /// Returns a random fighter among those who step in front of the target, or null. Generates a random number for each possible guard first.
    /// </summary>
    public BattleBaseController? getGuardControllerByEffect(BattleBaseController target, BaseCaster attacker, List<BaseSkillTarget> targets)
    {
        List<BattleBaseController> guards = [];
        foreach (var member in target.p_teaminfo.getMembers())
        {
            if (member.isDeadHp || member == target || member == attacker || member.GetCanDoAttackStatu(0) != 0 || targets.Exists(slot => slot.ContainsTarget(member))) continue;
            if (member.p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_GUARD) is BattleEffectGuard guard && guard.getGuarder(target)) guards.Add(member);
        }
        return guards.Count == 0 ? null : guards[BattleRandom.uniform(guards.Count) - 1];
    }

    public void UpdateChooseTargetWhenSomeOneDead(BattleBaseController dead)
    {
        if (p_chooseTarget is null or { isDeadHp: true }) DoAotuChooseTarget();
    }
}
