/*
 * Receives the events of animation clips through IActionStage and passes them to the fighter whose
 * figure plays the clip. RunForFighter finds this fighter by the actor's id, and the fighter then
 * applies the change to itself, its head display or the targets of its skill. The time scale
 * belongs to no single fighter and goes to BattleManager instead.
 */
namespace Client;

// Handles the events in the animation clips of the battle's fighters.
public sealed partial class BattleCore : IActionStage
{
    void RunForFighter(GOBase actor, Action<BattleBaseController> action)
    {
        // An actor without a matching fighter in this battle is ignored, so a clip may send events
        // for other figures without causing an error.
        if (getCreatureById(actor.Id) is { } fighter) action(fighter);
    }

    public void SetSkillSelfMove(GOBase actor, Vector3 position) => RunForFighter(actor, fighter => fighter.setSkillMovePos(position));
    public void SetSkillSelfMoveStop(GOBase actor) { }
    public void setSkillTargetsOffset(GOBase actor, Vector3 offset) => RunForFighter(actor, fighter => fighter.setAllTargetsPosOffset(offset));
    public void setSkillTargetsRotation(GOBase actor, Vector3 angles) => RunForFighter(actor, fighter => fighter.setSkillTargetsRotation(angles));
    public void setSkillTargetsScale(GOBase actor, Vector3 scale) => RunForFighter(actor, fighter => fighter.setAllTargetsScale(scale));
    public void setSkillTargetsPause(GOBase actor) => RunForFighter(actor, static fighter => fighter.setAllTargetsPause());
    public void setSkillTargetsResumePause(GOBase actor) => RunForFighter(actor, static fighter => fighter.ResumeAllTargetsPause());
    public void SetSkillTargetsSpeed(GOBase actor, float speed) => RunForFighter(actor, fighter => fighter.SetSkillTargetsSpeed(speed));
    /// <summary>
    /// Sets the speed to 1 instead of restoring an earlier value: after 0.5 and then 2, one resume
    /// gives 1.
    /// </summary>
    public void SetSkillTargetsSpeedResume(GOBase actor) => SetSkillTargetsSpeed(actor, 1);
    public void setSkill2CameraMove(GOBase actor) => RunForFighter(actor, static fighter => fighter.SetSkillCameraMoveToTarget());
    public void setSelfVisible(GOBase actor, bool isVisible) => RunForFighter(actor, fighter => fighter.setSelfVisible(isVisible));
    public void setSelfHeadVisible(GOBase actor, bool isVisible) => RunForFighter(actor, fighter => fighter.p_creature?.setActorEventHeadShow(isVisible));
    /// <summary>
    /// Has no actor, since it changes the speed for the battle as a whole.
    /// </summary>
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
