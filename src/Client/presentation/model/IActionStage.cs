namespace Client;

/// <summary>The functions of a battle that a creature's animations call. Targets are the fighters that the creature's current skill hits.</summary>
public interface IActionStage
{
    void SetSkillSelfMove(GOBase actor, Vector3 position);
    void SetSkillSelfMoveStop(GOBase actor);
    void setSkillTargetsOffset(GOBase actor, Vector3 offset);
    void setSkillTargetsRotation(GOBase actor, Vector3 angles);
    void setSkillTargetsScale(GOBase actor, Vector3 scale);
    void setSkillTargetsPause(GOBase actor);
    void setSkillTargetsResumePause(GOBase actor);
    /// <param name="speed">The speed of the targets' animations. 1 is normal.</param>
    void SetSkillTargetsSpeed(GOBase actor, float speed);
    void SetSkillTargetsSpeedResume(GOBase actor);
    void setSkill2CameraMove(GOBase actor);
    void setSelfVisible(GOBase actor, bool isVisible);
    void setSelfHeadVisible(GOBase actor, bool isVisible);
    /// <param name="scale">A factor for the speed that the player has chosen for battles.</param>
    void SetBattleTimeScale(float scale);
    void SetBattleTimeScaleResume();
}
