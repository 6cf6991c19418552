namespace Client;

// The enemy whom the player has chosen.
public sealed partial class BattleCore
{
    BattleBaseController? p_chooseTarget;

    public BattleBaseController? GetChooseTarget() => p_chooseTarget;

    public void SetTargetChooseController(BattleBaseController target) => p_chooseTarget = target;

    /// <summary>The first living enemy by place.</summary>
    public void DoAotuChooseTarget()
    {
        if (!GetIsHadActionCommandBattle) p_chooseTarget = getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX).MinBy(enemy => enemy.p_locationIndex);
    }

    public void UpdateChooseTargetWhenSomeOneDead(BattleBaseController dead)
    {
        if (p_chooseTarget is null or { isDeadHp: true }) DoAotuChooseTarget();
    }
}
