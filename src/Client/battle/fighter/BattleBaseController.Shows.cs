using static Client.RendererMaterialSetter;

namespace Client;

// Changes that animations make to figures: to the fighter's own figure and to others. They do not affect the position, direction and health that the
// battle's rules use.
public sealed partial class BattleBaseController
{
    public void setSkillMovePos(Vector3 pos) => Figure?.setPosition(pos, false);

    void ResetFigurePosition()
    {
        if (Figure is { } figure && figure.getLocation() is var seen && seen with { Y = 0 } != m_location.toVector3())
            figure.setPosition(m_location.toVector3() with { Y = seen.Y }, false);
    }

    /// <summary>Turns the figure back to the front after an attack. The direction that the battle's rules use stays the same.</summary>
    void FaceForward()
    {
        if (!isMoving && Statu.getStatu() != BattleStatu.STATU_SKILL) Figure?.setRotationY(m_dirBck);
    }

    /// <summary>During such a skill, the figure faces the camera instead of the enemies.</summary>
    bool IsCastingHelpfulSkill => Statu.getStatu() == BattleStatu.STATU_SKILL && m_skill is { p_skillProto.IsDeBuffSkill: false };

    public void setSelfVisible(bool visible)
    {
        Figure?.setVisible(visible);
        SetSelfBuffEffectDisplay(visible);
    }

    void SetSelfBuffEffectDisplay(bool visible) => p_displayEffectMgr.setDisplay(visible);

    // Changes to the figures of the targets that were hit. Targets that were missed stay as they are.

    void Hit(Action<BattleBaseController, GOBaseCreature> show)
    {
        if (m_skill is null) return;
        foreach (var slot in m_curSkillTargets)
        {
            if (slot.RealTarget is { Figure: { } figure } target && !getIsMissToTarget(target.p_id)) show(target, figure);
        }
    }

    public void setAllTargetsPosOffset(Vector3 offset) => Hit((_, figure) => figure.setActionPositionOffset(offset));
    public void setSkillTargetsRotation(Vector3 rotation) => Hit((_, figure) => figure.setSkillTargetsRotation(rotation));
    public void setAllTargetsScale(Vector3 scale) => Hit((_, figure) => figure.addModelScale(GOBaseCreature.MODEL_SCALE_KEY_ACTION_ACTOR, scale));
    public void SetSkillTargetsSpeed(float speed) => Hit((target, figure) =>
    {
        if (!target.isDeadHp) figure.SetAnimatorSpeed(speed);
    });

    public void setAllTargetsPause() => Hit((target, figure) =>
    {
        if (!target.isDeadHp) figure.pauseAction();
    });

    public void ResumeAllTargetsPause() => Hit((target, _) => target.ResumePauseByAttacker());

    void ResumePauseByAttacker()
    {
        if (!isHasMotionLessStatu) Figure?.resumeAction();
    }

    /// <summary>Undoes everything that the attack's animation has done to the figure.</summary>
    void ResetAfterAttack()
    {
        if (Figure is not { } figure) return;
        figure.resetModelFromAction();
        ResumePauseByAttacker();
        figure.SetAnimatorSpeed(1);
    }

    /// <summary>This is only visual, and does not affect the battle.</summary>
    public void ShowHitReaction()
    {
        FlashHurt();
        if (Figure is { } figure) figure.setAction(ActionNameDefine.ACTION_HURT_NORMAL, ended => ReturnToIdle(figure, ended));
    }

    /// <summary>In seconds. The delays differ, so that the winners do not all jump at the same time.</summary>
    static readonly float[] jumpDelays = [0, 0.12f, 0.25f];

    /// <summary>Plays the figure's victory animation.</summary>
    /// <param name="position">The figure's position in the final view, which shows all winners together. Null if the figure does not move.</param>
    public void startPlayWin(Vector3? position)
    {
        if (Figure is not { } figure) return;
        EndRing();
        if (position is { } seen) figure.setPosition(seen, false);
        var clip = P_IsBoss ? ActionNameDefine.ACTION_BOSS_WIN : P_IsPlayer && figure.hasAction(ActionNameDefine.ACTION_WIN) ? ActionNameDefine.ACTION_WIN : ActionNameDefine.ACTION_IDLE;
        figure.setRotationY(BattleCamera.WinnerYaw);
        if (clip == ActionNameDefine.ACTION_IDLE && figure.isAction(clip)) return;
        var late = jumpDelays[(int)(Math.Abs(figure.Id - 1) % jumpDelays.Length)];
        if (late > 0) GameStart.Instance.DelayCall(late, Cheer);
        else Cheer();

        void Cheer()
        {
            if (!figure.isDesTroyed) figure.setAction(clip, P_IsBoss ? ended => ReturnToIdle(figure, ended) : null);
        }
    }

    public void procReadyToBattleAction()
    {
        if (Figure is { } figure)
            figure.setAction(figure.hasAction(ActionNameDefine.ACTION_READY) ? ActionNameDefine.ACTION_READY : ActionNameDefine.ACTION_IDLE, ended => ReturnToIdle(figure, ended));
    }

    const int DefaultMaterial = 0;
    const string JointKey = "JOINT";

    (bool IsPaused, string Action, float Time) m_joint_before;

    /// <summary>
    /// Prepares the figure for the animation of a breakthrough, which is an attack by the whole team. During the animation, the figure's buffs are
    /// hidden.
    /// </summary>
    public void procInFromJoint()
    {
        if (Figure is not { } figure) return;
        m_joint_before = (figure.isPause(), figure.getCurSetAction(), figure.getActionTime());
        figure.resumeAction();
        if (figure.GetCurSetMaterialEffectIndex() != DefaultMaterial)
            figure.SetMaterialEffect(DefaultMaterial, float.PositiveInfinity, null, JointKey, null, null);
        figure.setHeadInCameraShow(false);
        SetSelfBuffEffectDisplay(false);
    }

    public void procBackFromJoint()
    {
        if (Figure is not { } figure) return;
        figure.UnSetMaterialEffect(JointKey);
        figure.setAction(ActionNameDefine.ACTION_IDLE);
        if (m_joint_before.IsPaused)
        {
            figure.SetActionInTime(m_joint_before.Action, m_joint_before.Time);
            figure.pauseAction();
        }
        figure.setPosition(m_location.toVector3(), false);
        figure.setRotationY(m_dirBck);
        figure.setHeadInCameraShow(true);
        SetSelfBuffEffectDisplay(true);
    }

    const float FadeTime = 0.9f;
    const int ReviveEffectId = GameValueDefine.EFFECT_ID_SKILL_CALL_MONSTER;

    /// <summary>The slow motion after a boss's death, in steps of the battle. In slow motion, each step takes ten times as long as usual.</summary>
    const int SlowMotionSteps = 3, SlowMotionDelay = 10;

    int DeathEffectId => EffectRows.IdOf(P_IsBoss ? "passage" : "passing", P_IsPlayer ? "light" : "gloom");

    /// <summary>
    /// The arguments for the fade of a dying figure: 0 to fade out instead of in, and the visibility in percent at which the fade ends.
    /// </summary>
    static readonly int[] fadeOutArguments = [0, 50];

    void ShowDeath()
    {
        m_hideEffect?.endAndDispose();
        m_hideEffect = null;
        p_core.closeSkillRoundActionEffect(this);
        EndRing();
        Figure!.disPoseHead();
        Figure.resumeAction();
        if (P_IsBoss) ShowBossDeath(Figure);
        if (getIsNeesShowDeadWnd()) p_core.addDeadShow(this);
        else setRealDeadAction();
    }

    /// <summary>Whether a window announces the hero's death. Only for the player's most important heroes.</summary>
    bool getIsNeesShowDeadWnd() =>
        P_IsPlayer && p_teaminfo.GetIsSelfTeam() && servant_hero_proto.Instance.FindById(p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID)) is { showbigpic: 1 };

    public void setRealDeadAction()
    {
        if (Figure is { } figure) figure.setAction(ActionNameDefine.ACTION_DEAD, _ => onDeadFinCall(figure));
        else p_core.onRealDeadActionEnd();
    }

    static void ShowBossDeath(GOBaseCreature figure)
    {
        ShowEffect(figure, EffectRows.IdOf("downfall", "gloom"), isScaled: false);
        BattleManager.Instance.setBattleSlow(SlowMotionSteps, SlowMotionDelay);
    }

    void onDeadFinCall(GOBaseCreature figure)
    {
        ShowEffect(figure, DeathEffectId, isScaled: false);
        figure.setShadow(false);
        figure.SetMaterialEffect(MATER_FADE_INDEX, FadeTime, figure.setDeadEnd, "", null, fadeOutArguments);
        p_core.onRealDeadActionEnd();
    }

    internal void ShowArrival(bool isRevived)
    {
        if (Figure is not { } figure) return;
        figure.setVisible(true);
        if (isRevived) figure.RunWhenModelLoaded(() =>
        {
            ShowEffect(figure, ReviveEffectId, isScaled: false);
            figure.playHurtSound("zhaohuan");
        });
    }
}
