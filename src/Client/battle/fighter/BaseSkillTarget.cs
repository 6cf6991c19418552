namespace Client;

/// <summary>A target of a cast. A guard may take the target's place.</summary>
public sealed class BaseSkillTarget(BattleBaseController origiontarget)
{
    public BattleBaseController OrigionTarget { get; } = origiontarget;
    public BattleBaseController? GuardTarget { get; private set; }
    public BattleBaseController RealTarget => GuardTarget ?? OrigionTarget;

    public void setGuardTarget(BattleBaseController guard) => GuardTarget = guard;
    public bool getIsHaveGuardTarget() => GuardTarget is not null;
    public bool ContainsTarget(BattleBaseController target) => target == OrigionTarget || target == GuardTarget;

    /// <summary>
    /// Turns the target towards the attacker. If there is a guard, moves the guard to the target's position, and lets the target step back.
    /// </summary>
    public void BeforeAttackerMove(BattleBaseController attacker)
    {
        var position = attacker.getLogicLocation();
        if (OrigionTarget.Statu.getStatu() != BattleStatu.STATU_MOTIONLESS && OrigionTarget.isNeedTurn(position) && OrigionTarget.GetIsNeedRotate)
            OrigionTarget.lookAt(position, false);
        if (GuardTarget is null) return;
        GuardTarget.setToGuardTarget(OrigionTarget);
        if (GuardTarget.GetIsNeedRotate) GuardTarget.lookAt(position, false);
        if (OrigionTarget.GetIsNeedRotate) OrigionTarget.lookAt(position, true);
        OrigionTarget.procStatuBeGuard();
    }

    public void onBeAttackEnd(BaseCaster attacker)
    {
        RealTarget.onBeAttackEnd(attacker);
        if (GuardTarget is null) return;
        OrigionTarget.procStatuBeGuardEnd(false);
        GuardTarget.setBackFromGuard();
    }
}
