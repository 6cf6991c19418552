using System.Numerics;

namespace Client;

/// <summary>
/// What the actions of a creature ask of the battle in which it fights. They name the creature; "targets" are those
/// that its current skill hits.
/// </summary>
public interface IActionStage
{
    void SetSkillSelfMove(GOBase actor, Vector3 position);
    void SetSkillSelfMoveStop(GOBase actor);
    void setSkillTargetsOffset(GOBase actor, Vector3 offset);
    void setSkillTargetsRotation(GOBase actor, Vector3 angles);
    void setSkillTargetsScale(GOBase actor, Vector3 scale);
    void setSkillTargetsPause(GOBase actor);
    void setSkillTargetsResumePause(GOBase actor);
    /// <param name="speed">1 is as usual.</param>
    void SetSkillTargetsSpeed(GOBase actor, float speed);
    void SetSkillTargetsSpeedResume(GOBase actor);
    void setSkill2CameraMove(GOBase actor);
    void setSelfVisible(GOBase actor, bool isVisible);
    void setSelfHeadVisible(GOBase actor, bool isVisible);
    /// <param name="scale">A share of the battle's own pace.</param>
    void SetBattleTimeScale(float scale);
    void SetBattleTimeScaleResume();
}
