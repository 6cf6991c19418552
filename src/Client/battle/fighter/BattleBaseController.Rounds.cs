/*
 * Runs a fighter's turn as a small state machine in m_roundStatu, advanced by onUpdate. setInRound
 * stores the command, roundUpdate hands it over as m_skillSetCommand, and ActionUpdate casts it,
 * works off follow-up skills and ends the turn when nothing is left to do. After a short wait
 * p_core.onRoundOver is called, and procRoundOver returns the state to NULL. The rest tells
 * whether the fighter can act, stops skills, and rolls the ailments that heroes pick up from
 * monsters.
 */
using static Shared.BattleDefine;

namespace Client;

public enum ROUND_STATU { NULL = 0, ROUND_IN = 1, ROUND_ACTION_CHOOSE = 2, ROUND_ACTION = 3, ROUND_OUT = 4 }

// The fighter's turns. The battle provides a command, and the fighter carries it out and ends the turn.
public sealed partial class BattleBaseController
{
    ROUND_STATU m_roundStatu;
    int m_roundStepTime;
    /// <summary>True if the team or the monster itself chose the command. False if an effect inserted the command.</summary>
    bool m_isRoundChoose;
    BattleBaseControllerCommand? m_roundcommand;
    int m_action_times;
    readonly List<byte> m_unusualIds = [];
    readonly level_protoItem? m_protodata;

    public bool p_isInRound => m_roundStatu != ROUND_STATU.NULL;
    /// <summary>Whether the fighter did nothing in this turn.</summary>
    public bool m_actionRoundJumped { get; private set; }
    /// <summary>The wounds that the hero takes home after the battle.</summary>
    public IReadOnlyList<byte> p_unusualIds => m_unusualIds;

    public void onUpdate(int FrameTime)
    {
        creatureUpdate(FrameTime);
        roundUpdate(FrameTime);
        ActionUpdate(FrameTime);
    }

    public void creatureUpdate(int FrameTime)
    {
        if (p_creature is { isDesTroyed: false }) p_creature.onUpdate(FrameTime);
        creatureDeadActionUpdate(FrameTime);
    }

    public void setInRound(BattleBaseControllerCommand command, bool isRoundChoose)
    {
        p_core.p_screen?.onHeroRoundIn(p_id);
        p_core.closeSkillRoundActionEffect(this);
        if (Figure is { } figure) p_core.playActionEffect(figure);
        (m_roundcommand, m_isRoundChoose) = (doChangeRoundComnand(command), isRoundChoose);
        // An inserted command starts one state later. It thus skips the round-in effects and the
        // check for a jumped turn, and setRoundOut later runs no round-out effects and counts no
        // action for it.
        m_roundStatu = isRoundChoose ? ROUND_STATU.ROUND_IN : ROUND_STATU.ROUND_ACTION_CHOOSE;
        if (isRoundChoose)
        {
            p_battleEffectMgr.apply_on_round_in();
            OnInSelfRound();
        }
        m_roundStepTime = 0;
        m_actionRoundJumped = false;
    }

    void roundUpdate(int FrameTime)
    {
        // Makes at most one change of state per step. ROUND_ACTION has no case here because
        // ActionUpdate ends it.
        switch (m_roundStatu)
        {
            case ROUND_STATU.ROUND_IN:
                var reason = getAttackStatuWhenInRound(m_roundcommand);
                m_actionRoundJumped = reason != 0;
                if (m_actionRoundJumped) setJumpRoundOut(reason);
                else m_roundStatu = ROUND_STATU.ROUND_ACTION_CHOOSE;
                break;
            case ROUND_STATU.ROUND_ACTION_CHOOSE:
                skillChooseUpdate();
                m_actionRoundJumped = m_skillSetCommand is null;
                if (m_actionRoundJumped) setRoundOut();
                else m_roundStatu = ROUND_STATU.ROUND_ACTION;
                break;
            case ROUND_STATU.ROUND_OUT:
                m_roundStepTime += FrameTime;
                if (m_roundStepTime > ROUND_IN_WAIT_TIME_MS) onRoundOver();
                break;
        }
    }

    void skillChooseUpdate()
    {
        if (m_skillSetCommand is not null || m_roundcommand is null) return;
        setSkillSetCommand(m_roundcommand);
        m_roundcommand = null;
    }

    void ActionUpdate(int FrameTime)
    {
        if (isDeadHp) updateDeadStatu();
        else p_battleEffectMgr.onUpdate();
        p_buffMgr.updateDeleteBuffs();
        moveUpdate(FrameTime);
        if (isDead) return;
        // The branches are in order of priority: a running skill, a command already set, then the
        // waiting follow-ups. The turn ends only when none of these is left, so a new kind of
        // pending action needs its own branch before the last one.
        if (Statu.getStatu() == BattleStatu.STATU_SKILL)
        {
            skillUpdate(FrameTime);
        }
        else if (m_skillSetCommand is not null)
        {
            if (!isMoving) procCastSetSkill(false);
        }
        else if (m_seriserskillSetCommands.Count > 0)
        {
            if (isMoving || p_core.GetHasDynamicController) return;
            var command = m_seriserskillSetCommands[0];
            m_seriserskillSetCommands.RemoveAt(0);
            setSkillSetCommand(command);
        }
        else if (m_roundStatu == ROUND_STATU.ROUND_ACTION && !getIsMovingBackWithOutMonster())
        {
            setRoundOut();
        }
    }

    void skillUpdate(int FrameTime)
    {
        if (m_skill is null) return;
        // No else follows, so if this call leads to CASTING, the cast is updated within the same
        // step.
        if (m_skillStep == SKILL_STEP.MOVE && !isMoving) runSkillStep(SKILL_STEP.PLAY);
        if (m_skillStep == SKILL_STEP.CASTING) skillingUpdate(FrameTime);
    }

    /// <summary>Whether the battle waits for the fighter to walk back. True only for the player's heroes in battles against monsters.</summary>
    public bool getIsMovingBackWithOutMonster() => p_core.getIsPVEBattle && !p_core.IsInEnemyAction && isMoving;

    /// <summary>
    /// checkDeadEnd affects only the last condition, since &amp;&amp; binds tighter than ||. If it
    /// is true, a dead fighter still counts as busy until p_isDeadEnd is set.
    /// </summary>
    public bool getIsInAction(bool checkDeadEnd) =>
        getIsMovingBackWithOutMonster() || Statu.getStatu() == BattleStatu.STATU_SKILL || m_skillSetCommand is not null || m_reflectList.Count > 0
        || checkDeadEnd && isDead && !p_isDeadEnd;

    /// <summary>Returns 0 if the fighter can act, or else an error code.</summary>
    public int GetCanDoAttackStatu(int skillId)
    {
        // Only asks and leaves these buffs as they are, unlike CheckAndDoWhenRunCommand. With
        // several hindrances, the first in this order gives the code.
        if (getAttackStatu(skillId) is not 0 and var reason) return reason;
        if (p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_PARALYSIS)) return ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_STUN;
        if (p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_COMA)) return ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_COMA;
        return p_battleEffectMgr.hasEffect(SpellEffectDefine.SPELL_EFFECT_HOCUS) ? ErrorMsgDefine.ERROR_SKILL_CAST_ERROR_HOCUS : 0;
    }

    public bool canBeTarget(BattleBaseController? creature, ActiveSkillData skillData) =>
        creature is { isDeadHp: false } && getIsCanbeTargetByCondition(creature, skillData);

    void setJumpRoundOut(int jumpreson)
    {
        setRoundOut();
        if (jumpreson == ErrorMsgDefine.ERROR_SKILL_CAST_JUMP_ROUND && !P_IsPlayer) PreSetSkillData(true);
    }

    void setRoundOut()
    {
        // Call this method once per turn. The guard stops calls outside a turn, but a call in
        // ROUND_OUT would run the round-out effects and count the action again.
        if (m_roundStatu == ROUND_STATU.NULL) return;
        if (m_isRoundChoose)
        {
            p_battleEffectMgr.apply_on_round_out();
            p_core.teamMembersForeach(member =>
            {
                if (!member.isDead) member.p_battleEffectMgr.apply_on_some_one_round_out(this);
            });
            AddActionTimes();
        }
        (m_roundStatu, m_roundStepTime) = (ROUND_STATU.ROUND_OUT, 0);
    }

    void onRoundOver()
    {
        if (m_roundStatu != ROUND_STATU.NULL) p_core.onRoundOver();
    }

    public void procRoundOver()
    {
        // The guard keeps a second call from reporting the end to the screen again.
        // m_actionRoundJumped is cleared below, so it must be read before this point.
        if (m_roundStatu == ROUND_STATU.NULL) return;
        p_core.closeActionEffect();
        m_roundStatu = ROUND_STATU.NULL;
        m_roundcommand = null;
        m_actionRoundJumped = false;
        p_core.p_screen?.OnBattleCommandRunEnd(p_teamIndex);
    }

    public void interrupt_skill()
    {
        if (m_skill is not null) procSkillStop(isInterrupt: true, isbyattack: false);
    }

    public void interrupt_move() => clearMoveData();

    public void procSkillStop(bool isInterrupt, bool isbyattack)
    {
        // The results are collected and shown to the effects before the status changes, even if
        // the skill was interrupted. The caster's effects go first, then those of each target that
        // still has health, then those of everyone living. skill is null if m_skill is of another
        // class.
        var results = GetAllDamageResult();
        var skill = m_skill as BattleHeroActiveSkillData;
        if (results.Count > 0)
        {
            p_battleEffectMgr.apply_after_skill_use(results, skill);
            foreach (var result in results)
            {
                if (!result.p_target.isDeadHp) result.p_target.p_battleEffectMgr.apply_on_after_be_skill_use(result, skill);
            }
            foreach (var member in p_core.Living) member.p_battleEffectMgr.apply_on_any_after_skill_use(results, skill);
        }
        Statu.proc(new SkillFinOrder(isInterrupt, isbyattack));
    }

    // The wounds that the player's heroes take home after battles against monsters

    void OnInSelfRound()
    {
        if (P_IsPlayer && m_protodata is not null) RollAilments(m_protodata.unusual_range, m_protodata.unusual_rate);
    }

    public void OnBeAttackByOther(BattleBaseController enemy)
    {
        if (!P_IsPlayer || enemy.P_IsPlayer) return;
        // Here the attacking monster's list and rate count, not the hero's own.
        if (creature_proto.Instance.FindById(enemy.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID)) is { } monster)
            RollAilments(monster.unusual_range, monster.unusual_rate);
    }

    void RollAilments(List<int> range, int rate)
    {
        // The test for a complete list comes before the roll and is also true for an empty range,
        // so left has at least one entry below.
        if (!p_core.getIsPVEBattle || GetIsHadAllList(range, m_unusualIds) || BattleRandom.uniformunusual(1000) >= rate) return;
        List<int> left = [.. range.Where(id => !m_unusualIds.Contains((byte)id))];
        // The roll counts from 1, hence the subtraction. With a range of 1, 2, 3 and 2 already
        // held, left is 1, 3, and a roll of 2 gives 3.
        AddUnUsualId((byte)left[BattleRandom.uniformunusual(left.Count) - 1]);
    }

    public void AddUnUsualId(byte id)
    {
        if (p_battleEffectMgr.getEffect(SpellEffectDefine.SPELL_EFFECT_IGNORE_SPECIAL_UNUSUAL) is BattleEffectIgnoreSpecialUnUsual immune && !immune.GetCanAddUnualId(id))
            return;
        m_unusualIds.Add(id);
    }

    static bool GetIsHadAllList(List<int> alllist, List<byte> hadlist) => alllist.TrueForAll(id => hadlist.Contains((byte)id));
}
