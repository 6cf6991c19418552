using System.Numerics;

namespace Client;

// What others do to his figure for the sake of the picture, and he to theirs. His place, turn and health never hear of it.
public sealed partial class BattleBaseController
{
    // A clip moves him. The rules have him where he was.

    /// <param name="pos">Where the clip has him now.</param>
    public void setSkillMovePos(Vector3 pos) => Figure?.setPosition(pos, false);

    void PutFigureBack()
    {
        if (Figure is { } figure && figure.getLocation() is var seen && seen with { Y = 0 } != m_location.toVector3()) figure.setPosition(m_location.toVector3() with { Y = seen.Y }, false);
    }

    /// <summary>After a blow he is seen from the front again, though the rules have him look where he looked.</summary>
    void LookHome()
    {
        if (!isMoving && Statu.getStatu() != BattleStatu.STATU_SKILL) Figure?.setRotationY(m_dirBck);
    }

    /// <summary>Who does something for his own side keeps his face to the onlooker, though the rules have him look at his enemies.</summary>
    bool IsHelping => Statu.getStatu() == BattleStatu.STATU_SKILL && m_skill is { p_skillProto.IsDeBuffSkill: false };

    public void setSelfVisible(bool visible)
    {
        Figure?.setVisible(visible);
        SetSelfBuffEffectDisplay(visible);
    }

    void SetSelfBuffEffectDisplay(bool visible) => p_displayEffectMgr.setDisplay(visible);

    // His clip moves those whom he hits. Whoever he misses stands as he is.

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

    /// <summary>The attack is over: nothing of what its clip did to him stays.</summary>
    void ForgetAttack()
    {
        if (Figure is not { } figure) return;
        figure.resetModelFromAction();
        ResumePauseByAttacker();
        figure.SetAnimatorSpeed(1);
    }

    /// <summary>A blow that is only shown.</summary>
    public void ShowStruck()
    {
        FlashHurt();
        if (Figure is { } figure) figure.setAction(ActionNameDefine.ACTION_HURT_NORMAL, ended => Rest(figure, ended));
    }

    // Great moments

    /// <summary>Winners do not leap as one: in seconds.</summary>
    static readonly float[] leaps = [0, 0.12f, 0.25f];

    /// <summary>Each in his own way.</summary>
    /// <param name="place">Where the winners are seen together; none leaves him where he is.</param>
    public void startPlayWin(Vector3? place)
    {
        if (Figure is not { } figure) return;
        EndRing();
        if (place is { } seen) figure.setPosition(seen, false);
        var clip = P_IsBoss ? ActionNameDefine.ACTION_BOSS_WIN : P_IsPlayer && figure.hasAction(ActionNameDefine.ACTION_WIN) ? ActionNameDefine.ACTION_WIN : ActionNameDefine.ACTION_IDLE;
        figure.setRotationY(BattleCamera.ToOnlooker);
        if (clip == ActionNameDefine.ACTION_IDLE && figure.isAction(clip)) return;
        var late = leaps[(int)(Math.Abs(figure.Id - 1) % leaps.Length)];
        if (late > 0) GameStart.Instance.DelayCall(late, Cheer);
        else Cheer();

        void Cheer()
        {
            if (!figure.isDesTroyed) figure.setAction(clip, P_IsBoss ? ended => Rest(figure, ended) : null);
        }
    }

    /// <summary>He comes onto the field.</summary>
    public void procReadyToBattleAction()
    {
        if (Figure is { } figure) figure.setAction(figure.hasAction(ActionNameDefine.ACTION_READY) ? ActionNameDefine.ACTION_READY : ActionNameDefine.ACTION_IDLE, ended => Rest(figure, ended));
    }

    const int PlainLook = 0;
    const string JointKey = "JOINT";

    (bool IsPaused, string Action, float Time) m_joint_before;

    /// <summary>He steps out of the battle for a show, and looks as if nothing were the matter with him.</summary>
    public void procInFromJoint()
    {
        if (Figure is not { } figure) return;
        m_joint_before = (figure.isPause(), figure.getCurSetAction(), figure.getActionTime());
        figure.resumeAction();
        if (figure.GetCurSetMaterialEffectIndex() != PlainLook) figure.SetMaterialEffect(PlainLook, float.PositiveInfinity, null, JointKey, null, null);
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
}
