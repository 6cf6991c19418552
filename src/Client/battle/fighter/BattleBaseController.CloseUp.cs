namespace Client;

// Close-ups of fighters who are casting a skill. During a close-up, all fighters who are not involved are hidden.
public sealed partial class BattleBaseController
{
    /// <summary>The number in a skill's data that selects the camera in the fighter's own model.</summary>
    const int OwnCamera = 0;
    const float CameraMoveSeconds = 0.2f;

    readonly List<int> m_hasusedskillId = [];
    bool m_isshowskillcloseup;

    /// <summary>
    /// Decides whether the cast gets a close-up. The first cast of each skill always does. Later casts get one at random, and more often with
    /// critical hits. The battle's own random numbers are not used, since they must not depend on close-ups.
    /// </summary>
    void SetIsNeedSkillCloseUp()
    {
        m_isshowskillcloseup = false;
        var skill = m_skill!.p_skillProto;
        if (!GetIsNeedSkillCloseUp()) return;
        if (!m_hasusedskillId.Contains(skill.m_skillId))
        {
            m_hasusedskillId.Add(skill.m_skillId);
            m_isshowskillcloseup = true;
            return;
        }
        getResultCritAndTotalNum(out var critical, out var all);
        m_isshowskillcloseup = skill.IsAttackSkill && critical > 0 && GameUtils.getRandom(Units.PerMille) < critical * Units.PerMille / all
            || GameUtils.getRandom(Units.PerMille) < BattleManager.Instance.P_SkillCloseUpRate;
    }

    /// <summary>Starts the close-up of a skill. The caster, the targets and their guards stay visible.</summary>
    void showSkillCamera(ActiveSkillData skill)
    {
        if (!m_isshowskillcloseup || skill.m_cast_camers.Count == 0 || P_IsPlayer && !p_teaminfo.GetIsSelfTeam()) return;
        if (skill.m_cast_camers[0] == OwnCamera && Figure?.p_Model?.p_cameraController is null) return;
        var isAtTeam = skill.IsAllAttack || skill.getIsRomdomChoose();
        var first = m_curSkillTargets[0].OrigionTarget;
        List<BattleBaseController> shown = [this, .. m_curSkillTargets.SelectMany(static slot => new[] { slot.OrigionTarget, slot.RealTarget })];
        ShowOnFigure(figure =>
        {
            p_core.teamMembersForeach(member =>
            {
                if (member == this || !shown.Contains(member)) member.Figure?.setHeadInCameraShow(false);
                if (!skill.getIsRomdomChoose() && !shown.Contains(member)) member.Figure?.setHideInCamera(true);
            });
            p_core.SetIsInSkillCamera(true);
            if (skill.m_cast_camers[0] == OwnCamera)
            {
                FollowOwnCamera(figure, skill.m_camerafov);
                return;
            }
            var focus = BattleCamera.FocusOn(isAtTeam ? BattleFormation.CenterOf(first.p_teamIndex) : first.m_location, isAtTeam ? null : first.p_creature);
            CameraManager.Instance.setMoveBySkill(skill.m_cast_camers, figure.p_Model?.p_ModelNode, focus, _ => skillCameraShowClose());
        });
    }

    /// <summary>Uses the camera in the fighter's model, which shows the fighter from the front.</summary>
    void FollowOwnCamera(GOBaseCreature figure, int fov)
    {
        if (figure is { p_Model.p_cameraController: { } eye, p_actionController: { } actions })
            CameraManager.Instance.setMoveByCreatureController(eye, actions, figure.getCurSetAction(), fov, _ => skillCameraShowClose(), needback: true);
    }

    /// <summary>Restores the normal view after a cast, however it ended.</summary>
    public void SetSkillCloseUpEnd()
    {
        if (!m_isshowskillcloseup) return;
        SetSkillCameraBackToNormal();
        m_isshowskillcloseup = false;
        CameraManager.Instance.stopByType(BaseCameraEffect.EffectType.SKILLCONTROLL, true);
        CameraManager.Instance.stopByType(BaseCameraEffect.EffectType.CREATURE_CONTROLL, true);
        skillCameraShowClose();
    }

    // Moves the camera towards the targets when one of the player's heroes casts their second skill

    bool IsOwnSecondSkill => m_isshowskillcloseup && P_IsPlayer && p_teaminfo.GetIsSelfTeam() && m_skill is { p_skillProto.IsSecondSkill: true };

    public void SetSkillCameraMoveToTarget()
    {
        if (IsOwnSecondSkill) BattleCamera.MoveTo(m_skill!.p_skillProto.IsDeBuffSkill ? BattleCamera.Enemies : BattleCamera.Friends, CameraMoveSeconds);
    }

    void SetSkillCameraBackToNormal()
    {
        if (IsOwnSecondSkill) BattleCamera.MoveTo(BattleCamera.Fight, CameraMoveSeconds);
    }

    void skillCameraShowClose()
    {
        p_core.SetIsInSkillCamera(false);
        CameraManager.Instance.StopKillSkill();
        p_core.teamMembersForeach(static member =>
        {
            member.Figure?.setHideInCamera(false);
            member.Figure?.setHeadInCameraShow(true);
        });
    }
}
