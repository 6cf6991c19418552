namespace Client;

// The enemy whom the player has chosen.
public sealed partial class BattleCore
{
    BattleBaseController? p_chooseTarget;

    public BattleBaseController? GetChooseTarget() => p_chooseTarget;

    /// <summary>The player has tapped him. In a replay nobody chooses.</summary>
    public void SetTargetChooseController(BattleBaseController? target)
    {
        if (GetIsHadActionCommandBattle) return;
        p_chooseTarget = target;
        UpdateChosenMark(true);
    }

    /// <summary>The first living enemy by place.</summary>
    public void DoAotuChooseTarget() => SetTargetChooseController(getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).MinBy(static enemy => enemy.p_locationIndex));

    /// <summary>Who steps in front of somebody who is attacked, one of those who want to. Their own dice fall first.</summary>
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
