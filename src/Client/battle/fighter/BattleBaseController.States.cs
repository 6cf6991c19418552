using static Client.BattleStatu;

namespace Client;

// The fighter's reactions to hits, misses, guards, paralysis and death. The time of a death is measured by the battle's clock, not by an animation.
public sealed partial class BattleBaseController
{
    const int HURT_MIN_TIME_INTERVAL = 150, DYING_TOTAL_TIME = 1000;
    internal const int DEAD_ACTION_TIME = 990;

    /// <summary>The effects that keep the fighter from moving.</summary>
    readonly List<BattleBaseEffect> m_effectsDisplay = [];
    int m_lastHurtTime;
    int m_timeSinceDeath;
    bool isDying;
    BaseCaster? m_killer;
    (int Effect, int Stuff)? m_reliveshow;

    /// <summary>Whether the fighter has died and the death animation is over.</summary>
    public bool DeadActionEnd => isDead && m_timeSinceDeath >= DEAD_ACTION_TIME;
    public bool p_isDeadEnd { get; private set; }
    public bool isMotionLess => m_effectsDisplay.Count > 0;
    /// <summary>Whether an effect freezes the figure's animation. Effects that only keep the fighter from acting do not count.</summary>
    public bool isHasMotionLessStatu =>
        m_effectsDisplay.Exists(static effect => effect is BattleEffectComa || effect is BattleEffectParalysis bond && bond.GetIsHasMotionLess());

    public void setStatuIdle(int lastStatu)
    {
        if (lastStatu is not (STATU_INIT or STATU_SKILL or STATU_MISS)) setActionIdle();
        if (lastStatu == STATU_SKILL) FaceForward();
    }

    public void procHurtAction(bool ignorestate)
    {
        var statu = Statu.getStatu();
        if (statu == STATU_MISS && !ignorestate) procStatuMissEnd(true);
        FlashHurt();
        if (m_lastHurtTime != 0 && p_core.BattleTime - m_lastHurtTime <= HURT_MIN_TIME_INTERVAL || Statu.getStatu() != STATU_IDLE && !ignorestate) return;
        m_lastHurtTime = p_core.BattleTime;
        setAction(ActionNameDefine.ACTION_HURT_NORMAL);
        PlayHurtSount();
    }

    void procStatuMiss(bool isfirstshow)
    {
        var statu = Statu.getStatu();
        if (statu != STATU_IDLE && !(statu == STATU_MOTIONLESS && isfirstshow)) return;
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.Damage, BattleDefine.HP_EFFECT_TYPE_MISS, 0);
        PlayMissSound();
        if (statu == STATU_IDLE) Statu.proc(new MissOrder());
    }

    public void setMissAction()
    {
        if (GetIsNeedRotate) procMoveToMiss();
    }

    void procStatuMissEnd(bool immediately)
    {
        if (GetIsNeedRotate) procMoveBackMiss(immediately);
        Statu.proc(new MissFinOrder(immediately));
    }

    public void procStatuBeGuard() => Statu.proc(new BeGuardOrder());
    public void setBeGuardAction() => procMoveToBeGuard();

    public void procStatuBeGuardEnd(bool immediately)
    {
        returnToBckPos(immediately, isgoforward: true, isskillend: false);
        Statu.proc(new BeGuardFinOrder(immediately));
    }

    /// <summary>Moves this fighter to the home position of the protected fighter. The protected fighter steps back.</summary>
    public void setToGuardTarget(BattleBaseController target)
    {
        m_ishadmove = true;
        setLogicLocation(target.GetBackPos());
        ShowWord(FlyBattleWordCellData.NewBattleFlyType.Guard);
    }

    /// <summary>Returns a guard to its own position, unless the guard has died while protecting another fighter.</summary>
    public void setBackFromGuard()
    {
        if (!isDeadHp) returnToBckPos(immediately: true, isgoforward: false, isskillend: false);
    }

    public void onBeAttackEnd(BaseCaster caster)
    {
        ResetAfterAttack();
        if (caster.p_teamIndex == p_teamIndex) resumeRotation();
        if (Statu.getStatu() == STATU_MISS) procStatuMissEnd(false);
        FaceForward();
    }

    // Being unable to move. This state lasts until every effect that causes it has ended.

    public void procStatuMotionLess(BattleBaseEffect effect)
    {
        m_effectsDisplay.Add(effect);
        Statu.proc(new MotionLessOrder());
        if (isHasMotionLessStatu) Figure?.pauseAction();
    }

    public void procStatuMotionLessFin(BattleBaseEffect effect)
    {
        m_effectsDisplay.Remove(effect);
        if (!isHasMotionLessStatu) Figure?.resumeAction();
        Statu.proc(new MotionLessFin());
    }

    public void setMotionLess()
    {
        if (GetIsHadMove) returnToBckPos(immediately: true, isgoforward: false, isskillend: false);
    }

    [ForScripts] public BattleBaseEffect? getMotionLessEffect(int effecttype) => m_effectsDisplay.FindLast(effect => effect.EffectType == effecttype);

    /// <summary>Lets the fighter die if no health is left. Waits for the last hit of the attacker's skill.</summary>
    public void updateDeadStatu()
    {
        if (!isDead && p_data.getCurHp() == 0 && (m_killer is null || m_killer.isSkillingStop(this))) procDead(true);
    }

    public void procDead(bool isTriggerCore)
    {
        // Ignores repeated calls: dying ends the current cast, which can call this method again.
        if (isDying) return;
        isDying = true;
        OnSelfDeadForAssistantStatic();
        p_battleEffectMgr.apply_on_self_dead();
        onRoundOver();
        interrupt_skill();
        interrupt_move();
        p_buffMgr.clearAll(false);
        p_battleDeActiveSkillManager.cancelDeActiveSkillsOnDead();
        p_core.UpdateWhenSomeOneDead(this);
        Statu.proc(new DieOrder(false));
        isDead = true;
        p_core.UpdateChooseTargetWhenSomeOneDead(this);
        if (isTriggerCore) p_core.deadTrigger(this, p_teamIndex);
    }

    /// <summary>Remembers which effect or item has revived the fighter, to show it after the body has faded.</summary>
    public void RecoredReliveShow(int effectId, int stuffId) => m_reliveshow = (effectId, stuffId);

    public bool GetIsNeedShowRelive => m_reliveshow is not null;

    void ShowRelive()
    {
        if (m_reliveshow is not { } show) return;
        m_reliveshow = null;
        p_core.PublishStuffChange(show.Stuff);
        if (effect_proto.Instance.FindById(show.Effect) is { stuffId: not 0 } row) p_core.addStuffShow(row.stuffId);
    }

    public void setStatuDead()
    {
        m_curAction = ActionNameDefine.ACTION_DEAD;
        if (Figure is not null) ShowDeath();
    }

    void creatureDeadActionUpdate(int FrameTime)
    {
        if (!isDead || p_isDeadEnd) return;
        m_timeSinceDeath += FrameTime;
        if (m_timeSinceDeath < DEAD_ACTION_TIME + DYING_TOTAL_TIME) return;
        p_isDeadEnd = true;
        ShowRelive();
        ToDestroy();
    }
}
