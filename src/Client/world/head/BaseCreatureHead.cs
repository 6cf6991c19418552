namespace Client;

/// <summary>
/// The marker above a fighter, which shows the fighter's health and buffs. A hero's marker also shows the hero's position in the team. A monster's
/// marker also shows the number of rounds until the monster can use its skill.
/// </summary>
public sealed class BaseCreatureHead : BaseHead
{
    /// <summary>The distance in pixels that the fighter's head must move before the marker follows. Smaller movements come from breathing.</summary>
    const float MinHeadMovement = 8;

    GOBaseCreature? m_creature;
    BaseData? observedData;
    BaseCreatureHeadUI? m_headUI;

    public BaseCreatureHead() => m_path = PathManager.Instance.getUITemplatePath("Battle/BattleHead");

    public void AddToParent(GOBaseCreature creature)
    {
        m_creature = creature;
        Load(() => UIManager.Instance.mainUILayer, Fill);
    }

    internal BaseCreatureHeadUI? VisibleUI => p_isVisible ? m_headUI : null;

    public override void updatePos()
    {
        if (Anchor is { } position) m_head!.Position = position;
    }

    Vector3? Anchor => m_head.Exists() && m_creature?.getBillBord() is { } billboard ? GameUtils.ChangePosFormWorldToUI(billboard.Position) : null;

    /// <summary>
    /// Moves the marker along with the fighter's head, for example during a jump. Ignores small movements, which come from breathing.
    /// </summary>
    internal void Follow()
    {
        if (p_isVisible && Anchor is { } position && Vector3.Distance(position, m_head!.Position) > MinHeadMovement) m_head.Position = position;
    }

    public override void dispose()
    {
        if (p_isdispose) return;
        base.dispose();
        observedData?.removeUpdateListener(AttrKeyDefine.ATTR_HP, onHpChange);
        m_creature = null;
        m_headUI = null;
        observedData = null;
    }

    public void setInSkillRoundEffect() => m_headUI?.setInSkillRoundEffect();
    public void setOutSkillRoundEffect() => m_headUI?.setOutSkillRoundEffect();
    public void onBeAddBuff(BattleBuff buff) => m_headUI?.onBeAddBuff(buff);
    public void onBuffRemoved(BattleBuff buff) => m_headUI?.onBuffRemoved(buff);
    public void onBuffRoundUpdate(BattleBuff buff) => m_headUI?.onBuffRoundUpdate(buff);
    public void OnBuffDurationChange(BattleBuff buff) => m_headUI?.OnBuffDurationChange(buff);
    public void onBuffLevelUpdate(BattleBuff buff) => m_headUI?.onBuffLevelUpdate(buff);
    public void OnSkillCdUpdate(bool isfirst) => m_headUI?.UpdateSkillCd(isfirst);
    public void SetSkillUsed() => m_headUI?.SetSkillUsed();
    public void SetIsCastingSkill(bool casting) => m_headUI?.SetIsCastingSkill(casting);

    void Fill()
    {
        m_headUI = m_head!.Add<BaseCreatureHeadUI>();
        observedData = m_creature!.p_Data;
        observedData.addUpdateListener(AttrKeyDefine.ATTR_HP, onHpChange);
        m_headUI.setData(observedData);
        updatePos();
        onLoadFin();
    }

    void onHpChange(int key, object? oldValue, object? newValue, object?[] args)
    {
        m_headUI?.onHpChange(key, oldValue, newValue, args);
        m_creature?.setHureHeadShow();
    }
}
