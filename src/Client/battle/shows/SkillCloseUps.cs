namespace Client;

/// <summary>Receives the steps of each cast in a battle, so that the camera can follow them. The rules never depend on it.</summary>
public interface ICastListener
{
    /// <summary>Called when a fighter is about to cast a skill. The results are already known.</summary>
    void OnPrepared(BattleBaseController caster);
    /// <summary>Called when the animation of the cast begins.</summary>
    void OnPlayed(BattleBaseController caster);
    /// <summary>Called when the animation reaches the point at which the camera can turn to the targets.</summary>
    void OnTurnedToTargets(BattleBaseController caster);
    /// <summary>Called when the cast is over, however it ended.</summary>
    void OnEnded(BattleBaseController caster);
    /// <summary>Whether the fighter's current cast has a close-up.</summary>
    bool GetIsShowSkillCloseUp(BattleBaseController caster);
}

/// <summary>Shows close-ups of fighters who are casting a skill. During a close-up, all fighters who are not involved are hidden.</summary>
[PartOf(nameof(BattleBaseController))]
sealed class SkillCloseUps : ICastListener
{
    /// <summary>The number in a skill's data that selects the camera in the fighter's own model.</summary>
    const int OwnCamera = 0;
    const float CameraMoveSeconds = 0.2f;

    /// <summary>The skills that each fighter has already cast.</summary>
    readonly HashSet<(BattleBaseController Caster, int Skill)> m_hasusedskillId = [];
    readonly HashSet<BattleBaseController> shown = [];

    public bool GetIsShowSkillCloseUp(BattleBaseController caster) => shown.Contains(caster);

    public void OnPrepared(BattleBaseController caster)
    {
        if (caster.Figure is null) return;
        shown.Remove(caster);
        if (IsNeeded(caster)) shown.Add(caster);
        ShowPortrait(caster);
    }

    /// <summary>
    /// Decides whether the cast gets a close-up. The first cast of each skill always does. Later casts get one at random, and more often with
    /// critical hits. The battle's own random numbers are not used, since they must not depend on close-ups.
    /// </summary>
    bool IsNeeded(BattleBaseController caster)
    {
        var skill = caster.CurrentSkill!;
        if (!caster.GetIsNeedSkillCloseUp()) return false;
        if (m_hasusedskillId.Add((caster, skill.m_skillId))) return true;
        caster.getResultCritAndTotalNum(out var critical, out var all);
        return skill.IsAttackSkill && critical > 0 && GameUtils.getRandom(Units.PerMille) < critical * Units.PerMille / all
            || GameUtils.getRandom(Units.PerMille) < BattleManager.Instance.P_SkillCloseUpRate;
    }

    /// <summary>Shows the hero's portrait and the skill's name before a stronger skill. The battle stops until they have disappeared.</summary>
    void ShowPortrait(BattleBaseController caster)
    {
        var skill = caster.CurrentSkill!;
        if (IsOwnHero(caster) && !skill.IsNormalSkill && (skill.IsSecondSkill || SettingManager.Instance.GetShwoHeroPicOpen()))
            caster.p_core.Show((screen, done) => screen.setSkillCast(skill.m_skillId, caster.p_data, caster.p_teamFaction, done));
    }

    /// <summary>Starts the close-up. The caster, the targets and their guards stay visible.</summary>
    public void OnPlayed(BattleBaseController caster)
    {
        var skill = caster.CurrentSkill!;
        if (!shown.Contains(caster) || skill.m_cast_camers.Count == 0 || caster.P_IsPlayer && !caster.p_teaminfo.GetIsSelfTeam()) return;
        if (skill.m_cast_camers[0] == OwnCamera && caster.Figure?.p_Model?.p_cameraController is null) return;
        var isAtTeam = skill.IsAllAttack || skill.getIsRomdomChoose();
        var first = caster.CurrentTargets[0].OrigionTarget;
        List<BattleBaseController> involved = [caster, .. caster.CurrentTargets.SelectMany(static slot => new[] { slot.OrigionTarget, slot.RealTarget })];
        caster.ShowOnFigure(figure =>
        {
            caster.p_core.teamMembersForeach(member =>
            {
                if (member == caster || !involved.Contains(member)) member.Figure?.setHeadInCameraShow(false);
                if (!skill.getIsRomdomChoose() && !involved.Contains(member)) member.Figure?.setHideInCamera(true);
            });
            caster.p_core.SetIsInSkillCamera(true);
            if (skill.m_cast_camers[0] == OwnCamera)
            {
                FollowOwnCamera(caster, figure, skill.m_camerafov);
                return;
            }
            var focus = BattleCamera.FocusOn(isAtTeam ? BattleFormation.CenterOf(first.p_teamIndex) : first.getLogicLocation(), isAtTeam ? null : first.p_creature);
            CameraManager.Instance.setMoveBySkill(skill.m_cast_camers, figure.p_Model?.p_ModelNode, focus, _ => skillCameraShowClose(caster));
        });
    }

    /// <summary>Uses the camera in the fighter's model, which shows the fighter from the front.</summary>
    static void FollowOwnCamera(BattleBaseController caster, GOBaseCreature figure, int fov)
    {
        if (figure is { p_Model.p_cameraController: { } eye, p_actionController: { } actions })
            CameraManager.Instance.setMoveByCreatureController(eye, actions, figure.getCurSetAction(), fov, _ => skillCameraShowClose(caster), needback: true);
    }

    /// <summary>Moves the camera towards the targets if one of the player's heroes casts their second skill.</summary>
    public void OnTurnedToTargets(BattleBaseController caster)
    {
        if (IsOwnSecondSkill(caster)) BattleCamera.MoveTo(caster.CurrentSkill!.IsDeBuffSkill ? BattleCamera.Enemies : BattleCamera.Friends, CameraMoveSeconds);
    }

    /// <summary>Restores the normal view.</summary>
    public void OnEnded(BattleBaseController caster)
    {
        if (!shown.Contains(caster)) return;
        if (IsOwnSecondSkill(caster)) SetSkillCameraBackToNormal(caster);
        shown.Remove(caster);
        CameraManager.Instance.stopByType(BaseCameraEffect.EffectType.SKILLCONTROLL, true);
        CameraManager.Instance.stopByType(BaseCameraEffect.EffectType.CREATURE_CONTROLL, true);
        skillCameraShowClose(caster);
    }

    bool IsOwnHero(BattleBaseController caster) => shown.Contains(caster) && caster.P_IsPlayer && caster.p_teaminfo.GetIsSelfTeam();

    bool IsOwnSecondSkill(BattleBaseController caster) => IsOwnHero(caster) && caster.CurrentSkill is { IsSecondSkill: true };

    // Scripts know these two as methods of the fighter.

    public static void SetSkillCameraBackToNormal(BattleBaseController _) => BattleCamera.MoveTo(BattleCamera.Fight, CameraMoveSeconds);

    public static void skillCameraShowClose(BattleBaseController caster)
    {
        caster.p_core.SetIsInSkillCamera(false);
        CameraManager.Instance.StopKillSkill();
        caster.p_core.teamMembersForeach(static member =>
        {
            member.Figure?.setHideInCamera(false);
            member.Figure?.setHeadInCameraShow(true);
        });
    }
}
