namespace Client;

// The battle's clock. It advances in steps of 33 ms, regardless of the frame rate. It can be paused, slowed down and sped up.
public sealed partial class BattleManager
{
    public const int BattleFrameTime = BattleDefine.FRAME_TIME;
    const float SlowMotion = 0.1f;

    int m_schedulerHandle, m_lastLoopTime, m_lastruntime;
    BattleMgrStatu m_pauselaststatu;
    float m_battlespeed = 1;

    /// <summary>The duration of a pause, in milliseconds.</summary>
    int m_battlepausetime;
    /// <summary>The delay before a pause, in milliseconds.</summary>
    int m_battlepausedelaytime;
    /// <summary>The duration of slow motion, in milliseconds.</summary>
    int m_battleslowtime;
    /// <summary>The delay before slow motion, in milliseconds.</summary>
    int m_battleslowdelaytime;
    bool m_battleispausedelay, m_battleisslow, m_battleisslowdelay;

    void startTimer()
    {
        if (m_schedulerHandle == 0) m_schedulerHandle = Global.schedulerMgr.register(onBattleUpdate, 0, true);
        CameraManager.Instance.startEffects(0);
    }

    void stopTimer()
    {
        if (m_schedulerHandle != 0) Global.schedulerMgr.unregister(m_schedulerHandle);
        m_schedulerHandle = 0;
    }

    void onBattleUpdate(int duration, int time)
    {
        if (p_statu == BattleMgrStatu.BATTLE_PAUSE)
        {
            WaitForPauseEnd();
            return;
        }
        if (Global.schedulerMgr.GetIsPause() || IsRestartPending()) return;
        var passed = (int)MathF.Round(World.Current.Clock.Delta * 1000, MidpointRounding.ToEven);
        m_lastruntime += passed;
        while (m_lastruntime >= BattleFrameTime)
        {
            onUpdate(BattleFrameTime);
            m_lastruntime -= BattleFrameTime;
        }
        if (m_battleispausedelay && (m_battlepausedelaytime -= passed) < 1) pauseBattle(m_battlepausetime / BattleFrameTime);
        if (m_battleisslowdelay)
        {
            if ((m_battleslowdelaytime -= passed) < 1) DoBattleSlow(m_battleslowtime / BattleFrameTime);
        }
        else if (m_battleisslow && (m_battleslowtime -= passed) < 1) setBattleResumeTimeScale();
    }

    void WaitForPauseEnd()
    {
        var now = (int)TimeUtils.GetTimeStampMS(true);
        m_lastruntime += (int)MathF.Ceiling(m_battlespeed * (now - m_lastLoopTime));
        m_lastLoopTime = now;
        if (m_lastruntime < m_battlepausetime) return;
        m_lastruntime = 0;
        setBattleResume();
    }

    bool isStepping;

    internal void onUpdate(int FrameTime)
    {
        isStepping = true;
        try
        {
            Step(FrameTime);
        }
        finally
        {
            // Lets the player leave even if the battle has thrown an exception.
            isStepping = false;
            if (isLeaving) Leave();
        }
    }

    void Step(int FrameTime)
    {
        p_ScenarioMgr?.onUpdate(FrameTime);
        switch (p_statu)
        {
            case BattleMgrStatu.CREATING: updateBattleLoading(); break;
            case BattleMgrStatu.PRE_FIGHTING or BattleMgrStatu.PRE_NEXTFIGHT: UpdateStartShow(FrameTime); break;
            case BattleMgrStatu.FIGHTING: p_BattleCore!.onUpdate(FrameTime); break;
            case BattleMgrStatu.ENDSHOW:
                p_BattleCore!.onUpdate((int)MathF.Ceiling(World.Current.Clock.TimeScale * FrameTime));
                p_endshowHandle?.onUpdate(FrameTime);
                break;
            case BattleMgrStatu.CHANGENEXT_WAVE: updateBattleNextLoading(); break;
        }
    }

    [ForScripts] public void setBattlePause(int pausetime, int delaytime)
    {
        if (p_statu == BattleMgrStatu.BATTLE_PAUSE) m_battlepausetime += pausetime * BattleFrameTime;
        else if (delaytime == 0) pauseBattle(pausetime);
        else
        {
            m_battlepausetime = pausetime * BattleFrameTime;
            m_battlepausedelaytime = delaytime * BattleFrameTime;
            m_battleispausedelay = true;
        }
    }

    public void pauseBattle(int pausetime)
    {
        m_battleispausedelay = false;
        (m_pauselaststatu, p_statu) = (p_statu, BattleMgrStatu.BATTLE_PAUSE);
        (m_battlepausetime, m_lastLoopTime) = (pausetime * BattleFrameTime, (int)TimeUtils.GetTimeStampMS(true));
        Global.schedulerMgr.pauseGame(this);
    }

    public void setBattleResume()
    {
        if (p_statu != BattleMgrStatu.BATTLE_PAUSE) return;
        p_statu = m_pauselaststatu;
        Global.schedulerMgr.resumeGame(this);
    }

    public void setBattleSlow(int slowframe, int delayframe)
    {
        if (m_battleisslow) m_battleslowtime += slowframe * BattleFrameTime;
        else if (delayframe == 0) DoBattleSlow(slowframe);
        else
        {
            m_battleslowtime = slowframe * BattleFrameTime;
            m_battleslowdelaytime = delayframe * BattleFrameTime;
            m_battleisslowdelay = true;
        }
    }

    public void DoBattleSlow(int slowframe)
    {
        (m_battleisslowdelay, m_battleisslow) = (false, true);
        Global.schedulerMgr.setGameScale(SlowMotion, false);
        m_battleslowtime = slowframe * BattleFrameTime;
    }

    public void setBattleResumeTimeScale()
    {
        m_battleisslow = false;
        Global.schedulerMgr.resumeGameScale();
    }

    /// <summary>Sets the speed that the player has chosen for battles.</summary>
    public void setBattleScale(float truespeed)
    {
        m_battlespeed = truespeed;
        Global.schedulerMgr.setGameScale(truespeed, true);
    }

    /// <summary>Changes the speed temporarily, except during slow motion.</summary>
    public void SetBattleTimeScale(float timescale)
    {
        if (!m_battleisslow) Global.schedulerMgr.setGameScale(timescale, false);
    }

    public void SetBattleTimeScaleResume()
    {
        if (!m_battleisslow) Global.schedulerMgr.resumeGameScale();
    }
}
