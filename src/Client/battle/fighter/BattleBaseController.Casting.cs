namespace Client;

// The steps of a cast: the fighter moves or turns to the targets, plays the animation, and applies the skill's results.
public sealed partial class BattleBaseController
{
    enum SKILL_STEP { NULL = 0, PRE_SKILL = 1, MOVE = 2, PLAY = 3, CASTING = 4, CASTING_WAIT = 5 }

    /// <summary>
    /// Suffixes of animation names. "_ward" is for skills that are not attacks, such as shields. "_plain" is for attacks without a leap, which come
    /// from a distance or have several hits.
    /// </summary>
    const string WardSuffix = "_ward", PlainSuffix = "_plain";

    /// <summary>The number of steps that the fighter rests after a cast, unless another command is waiting.</summary>
    const int PauseSteps = 5;

    internal ActiveSkillData? CurrentSkill => m_skill?.p_skillProto;
    internal IReadOnlyList<BaseSkillTarget> CurrentTargets => m_curSkillTargets;

    SKILL_STEP m_skillStep;
    Vector3Ext m_skillTargetPos;
    int m_skillMoveRangeMM;

    public bool setSkillStatu(BattleBaseControllerCommand command)
    {
        m_skill = getCommandSkillBySkillData(command.p_skillData);
        m_skill.p_costunitnums = command.p_costunitnums;
        m_skillChooseTarget = command.p_target;
        m_skillIsfromtype = command.p_skillfromtype;
        m_guardTarget = command.p_beguarder;
        m_skillserisetimes = command.p_serisetimes;
        clearSetSkillId();
        if (!setCastSkillStatu())
        {
            clearSkillStatu(true);
            return false;
        }
        var skill = m_skill.p_skillProto;
        // Aims at the position of the original target, since a guard moves there to take the hit.
        var first = m_curSkillTargets[0].OrigionTarget;
        m_skillTargetPos = !skill.IsSingleAttack || skill.getIsRomdomChoose() ? BattleFormation.CenterOf(first.p_teamIndex) : first.GetPosByRadius();
        m_skillMoveRangeMM = skill.m_moverangle;
        if (m_skillIsfromtype == BattleDefine.DAMAGE_FROM_TYPE.SERISER_ATTACK) ShowFollowUp();
        else if (m_skillIsfromtype == BattleDefine.DAMAGE_FROM_TYPE.REACT && m_guardTarget is null) ShowCounterattack();
        runSkillStep(SKILL_STEP.PRE_SKILL);
        return true;
    }

    void runSkillStep(SKILL_STEP step)
    {
        m_skillStep = step;
        switch (step)
        {
            case SKILL_STEP.PRE_SKILL:
                preSkillPlayGo();
                break;
            case SKILL_STEP.MOVE:
                Approach();
                break;
            case SKILL_STEP.PLAY:
                skillPlayGo();
                runSkillStep(SKILL_STEP.CASTING);
                break;
        }
    }

    void preSkillPlayGo()
    {
        SetIsNeedSkillCloseUp();
        runSkillStep(SKILL_STEP.MOVE);
    }

    void Approach()
    {
        var skill = m_skill!.p_skillProto;
        if (skill.IsDeBuffSkill)
        {
            foreach (var slot in m_curSkillTargets) slot.BeforeAttackerMove(this);
        }
        var facing = skill.IsDeBuffSkill ? m_skillTargetPos : p_core.getTeamInfo(p_enemyTeamIndex)?.location ?? m_skillTargetPos;
        if (skill.m_needmove && !isTargetInRange()) procMoveToTarget(facing, skill.m_movefx);
        else if (GetIsNeedRotate && isNeedTurn(facing)) lookAt(facing, false);
        else runSkillStep(SKILL_STEP.PLAY);
    }

    protected override void skillPlayGo()
    {
        base.skillPlayGo();
        m_skilledDelayTime = PauseSteps * BattleDefine.FRAME_TIME;
        var skill = m_skill!.p_skillProto;
        var index = skill.m_skillindex;
        var aim = caclSkillToPos().toVector3();
        ShowOnFigure(figure => figure.setActionTargetPos(aim));
        setAction(index == 0 ? ActionNameDefine.ACTION_IDLE : ActionNameDefine.ACTION_SKILL_INDEX + index + AnimationSuffix(skill));
        AdjustMovement(skill);
        ShowCast(skill);
        showSkillCamera();
    }

    static string AnimationSuffix(ActiveSkillData skill) => skill switch
    {
        { m_skillindex: not (2 or 3) } => "",
        { IsAttackSkill: false } => WardSuffix,
        { m_needmove: false } or { m_frameTimes.Count: > 1 } => PlainSuffix,
        _ => "",
    };

    protected override void onSpelledSkill(BattleActiveSkillData skill)
    {
        p_battleEffectMgr.apply_before_skill_use(GetAllDamageResult(), skill as BattleHeroActiveSkillData);
        if (!P_IsPlayer && !skill.p_skillProto.IsSpecialSkill) PreSetSkillData(false);
        AddRecordBattleWaveSkills(skill.p_skillProto.m_skillId);
    }

    protected override void beforeCaclSpellResult() => p_battleEffectMgr.apply_before_cacl_spellresult(m_skill!);

    protected override void OnResultsCalculated(List<SpellResult> blows)
    {
        foreach (var result in blows) result.p_target.OnBeAttackByOther(this);
    }

    protected override void afterCaclSpellResult() => OnHitTargetHadBuff(m_skillIntervalResult);

    protected override int ExtraTargetCount(BattleBaseController main) =>
        p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_CHANGE_SKILL_TARGET_NUM) is BattleEffectChangeSkillTargetNum effect ? effect.GetTargetNumChange(main) : 0;

    protected override bool IsInSamePosition(BattleBaseController target) => target.p_locationIndex == p_locationIndex;

    protected override bool IsOnSide(BattleBaseController target, int side) => side switch
    {
        SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_MYSELF => target.p_id == p_id,
        SkillDefine.SKILL_TARGET_EFFECT_EFFECTIVE_SIDE_SELF_EXCEPT_MYSELF => target.p_teamIndex == p_teamIndex && target.p_id != p_id,
        _ => base.IsOnSide(target, side),
    };

    protected override void skillingUpdate(int step)
    {
        base.skillingUpdate(step);
        if (m_skill is null || m_curSkillTime < m_fullSkillTime) return;
        m_skilledDelayTime = Math.Max(m_skilledDelayTime - step, 0);
        if (m_skilledDelayTime != 0 && m_skillSetCommand is null && m_skillserisetimes == 0) return;
        setWannengSeriserSkill();
        procSkillStop(isInterrupt: false, isbyattack: false);
        procCastSetSkill(false);
    }

    public void clearSkillStatu(bool isInterrupt)
    {
        if (p_teaminfo.GetIsSelfTeam()) p_core.p_screen?.OnBattleSkillEnd();
        if (isInterrupt) clearSetSkillId();
        EndCastShow(m_skill?.p_skillProto, isInterrupt);
        SetSkillCloseUpEnd();
        ResetFigurePosition();
        returnToBckPos(immediately: false, isgoforward: false, isskillend: true);
        m_skillStep = SKILL_STEP.NULL;
        if (m_guardTarget is not null && m_skillIsfromtype == BattleDefine.DAMAGE_FROM_TYPE.REACT)
        {
            if (!m_guardTarget.isDeadHp) m_guardTarget.procStatuBeGuardEnd(false);
            setBackFromGuard();
        }
        if (m_curSkillTargets is [var first, ..] && first.RealTarget.p_teamIndex == p_teamIndex) resumeRotation();
        clearBaseSkillStatu();
    }

    // The steps of a cast that the camera follows. Scripts know them by these names.

    void SetIsNeedSkillCloseUp() => p_core.Casts?.OnPrepared(this);
    void showSkillCamera() => p_core.Casts?.OnPlayed(this);
    public void SetSkillCameraMoveToTarget() => p_core.Casts?.OnTurnedToTargets(this);
    public void SetSkillCloseUpEnd() => p_core.Casts?.OnEnded(this);

    public override bool isSkillingStop(BattleBaseController target) => Statu.getStatu() != BattleStatu.STATU_SKILL || base.isSkillingStop(target);
}
