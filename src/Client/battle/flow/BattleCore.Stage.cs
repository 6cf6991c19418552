namespace Client;

// Handles the events in the animation clips of the battle's fighters.
public sealed partial class BattleCore : IActionStage
{
    void For(GOBase actor, Action<BattleBaseController> action)
    {
        if (getCreatureById(actor.Id) is { } fighter) action(fighter);
    }

    public void SetSkillSelfMove(GOBase actor, Vector3 position) => For(actor, fighter => fighter.setSkillMovePos(position));
    public void SetSkillSelfMoveStop(GOBase actor) { }
    public void setSkillTargetsOffset(GOBase actor, Vector3 offset) => For(actor, fighter => fighter.setAllTargetsPosOffset(offset));
    public void setSkillTargetsRotation(GOBase actor, Vector3 angles) => For(actor, fighter => fighter.setSkillTargetsRotation(angles));
    public void setSkillTargetsScale(GOBase actor, Vector3 scale) => For(actor, fighter => fighter.setAllTargetsScale(scale));
    public void setSkillTargetsPause(GOBase actor) => For(actor, static fighter => fighter.setAllTargetsPause());
    public void setSkillTargetsResumePause(GOBase actor) => For(actor, static fighter => fighter.ResumeAllTargetsPause());
    public void SetSkillTargetsSpeed(GOBase actor, float speed) => For(actor, fighter => fighter.SetSkillTargetsSpeed(speed));
    public void SetSkillTargetsSpeedResume(GOBase actor) => SetSkillTargetsSpeed(actor, 1);
    public void setSkill2CameraMove(GOBase actor) => For(actor, static fighter => fighter.SetSkillCameraMoveToTarget());
    public void setSelfVisible(GOBase actor, bool isVisible) => For(actor, fighter => fighter.setSelfVisible(isVisible));
    public void setSelfHeadVisible(GOBase actor, bool isVisible) => For(actor, fighter => fighter.p_creature?.setActorEventHeadShow(isVisible));
    public void SetBattleTimeScale(float scale) => BattleManager.Instance.SetBattleTimeScale(scale);
    public void SetBattleTimeScaleResume() => BattleManager.Instance.SetBattleTimeScaleResume();

    /// <param name="type">What the current cast must contain: 0 for a critical hit, 1 for any hit.</param>
    [ForScripts] public bool GetCanTriggerSkillSlow(GOBase actor, int type) => getCreatureById(actor.Id) is { } fighter && type switch
    {
        0 => fighter.gettResultIsHadCrit(),
        1 => !fighter.getResultIsAllMiss(),
        _ => false,
    };
}
