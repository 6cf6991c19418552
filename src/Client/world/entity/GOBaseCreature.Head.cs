namespace Client;

public sealed partial class GOBaseCreature
{
    BaseCreatureHead? m_head;
    bool m_isCameraShowHead = true;
    bool m_isTeamShowHead;
    bool m_isHeadSelfShow = true;
    bool m_isActorEventSetVisible = true;
    bool m_ishurthpshow;
    int m_showHpTime;

    public void createHead()
    {
        m_head ??= HeadManager.Instance.createCreatureHead(this);
        updateHeadShow();
    }

    [ForScripts] public void RecreateHead()
    {
        disPoseHead();
        createHead();
    }

    public void disPoseHead() => HeadManager.Remove(ref m_head);

    public void updateHeadPos() => m_head?.updatePos();

    public void setTeamHeadShow(bool show) => ShowHead(ref m_isTeamShowHead, show);
    public void setHeadInCameraShow(bool show) => ShowHead(ref m_isCameraShowHead, show);
    public void setActorEventHeadShow(bool show) => ShowHead(ref m_isActorEventSetVisible, show);

    /// <param name="forceHurtShowEnd">Whether to hide the marker above the creature even if it is showing a recent change of health.</param>
    public void setHeadSelfShow(bool show, bool forceHurtShowEnd)
    {
        if (!show && forceHurtShowEnd) (m_ishurthpshow, m_showHpTime) = (false, 0);
        ShowHead(ref m_isHeadSelfShow, show);
    }

    /// <summary>Shows the marker above the creature for a few seconds after a change of health, even if the team's markers are hidden.</summary>
    public void setHureHeadShow()
    {
        m_showHpTime = 0;
        ShowHead(ref m_ishurthpshow, true);
    }

    public void setHeadShow(bool show) => m_head?.setVisible(show);

    public void onBeAddBuff(BattleBuff buff) => m_head?.onBeAddBuff(buff);
    public void onBuffRemoved(BattleBuff buff) => m_head?.onBuffRemoved(buff);
    public void onBuffRoundUpdate(BattleBuff buff) => m_head?.onBuffRoundUpdate(buff);
    public void OnBuffDurationChange(BattleBuff buff) => m_head?.OnBuffDurationChange(buff);
    public void onBuffLevelUpdate(BattleBuff buff) => m_head?.onBuffLevelUpdate(buff);
    public void OnSkillCdUpdate(bool isfirst) => m_head?.OnSkillCdUpdate(isfirst);
    public void SetSkillUsed() => m_head?.SetSkillUsed();
    public void SetIsCastingSkill(bool casting) => m_head?.SetIsCastingSkill(casting);
    public void setInSkillRoundEffect() => m_head?.setInSkillRoundEffect();
    public void setOutSkillRoundEffect() => m_head?.setOutSkillRoundEffect();

    void UpdateHurtShow(int FrameTime)
    {
        if (!m_ishurthpshow) return;
        m_showHpTime += FrameTime;
        if (m_showHpTime <= BattleDefine.HEAD_HURT_SHOW_TIME) return;
        m_showHpTime = 0;
        ShowHead(ref m_ishurthpshow, false);
    }

    void ShowHead(ref bool reason, bool value)
    {
        reason = value;
        updateHeadShow();
    }

    void updateHeadShow()
    {
        var isInSight = m_isselfVisible && !m_isHideInCamera && m_isCameraShowHead && m_isActorEventSetVisible;
        setHeadShow(isInSight && (m_ishurthpshow || (m_isTeamShowHead && m_isHeadSelfShow)));
    }
}
