namespace Client;

// Updates the building when its data changes, and shows effects for its state.
public partial class Building
{
    protected BaseEffect? m_upgradingEffect, m_breakdownEffect, m_repairEffect;

    /// <summary>Replaces the temporary data of a new building when the server has confirmed it.</summary>
    public virtual void ResetNewBuildingData(BuildingVo data) => ResetBuildingData(data);

    public virtual void ResetBuildingData(BuildingVo buildingdata)
    {
        m_data = buildingdata;
        updateObstacleCreateHead();
        m_head?.ReSetData(buildingdata);
    }

    /// <summary>Applies all changes that the building has missed, because the town received no events for a while.</summary>
    public void CatchUp(BuildingVo buildingdata)
    {
        ResetBuildingData(buildingdata);
        if (!m_data.GetIsUpGrading()) BaseEffect.End(ref m_upgradingEffect);
        if (!m_data.GetIsRepairing()) BaseEffect.End(ref m_repairEffect);
        if (IsFinishedLoad) ShowStateEffects();
    }

    void ShowStateEffects()
    {
        InitDefault();
        InitUpGradingEffect();
        InitRepairEffect();
    }

    public void OnStartConstruct()
    {
        updateObstacleCreateHead();
        m_head?.OnStartConstruct();
        OnStartBuilding();
    }

    public void StartUpgradeBuilding()
    {
        m_head?.StartUpgradeBuilding();
        OnStartBuilding();
    }

    public void UpgradeBuildingFin()
    {
        m_head?.OnBuildingLevelUp();
        OnBuildingLevelUp();
    }

    protected virtual void OnStartBuilding()
    {
        InitUpGradingEffect();
        PlaySound(BuildSound);
    }

    protected virtual void OnBuildingLevelUp()
    {
        BaseEffect.End(ref m_upgradingEffect);
        PlaySound(LevelUpSound);
        var guide = GuideManager.Instance;
        guide.OnBuildingChosen(m_data.p_type);
        if (!BuildingCityManager.Instance.GetIsInBuildingEditor()) guide.TriggerEvent(GuideTriggerType.BuingingLevelUp, m_data.p_type, m_data.p_level);
    }

    /// <summary>Called when work on the building has started, or when its remaining time has changed.</summary>
    public virtual void OnTimeCountDown()
    {
        updateObstacleCreateHead();
        m_head?.OnTimeCountDown();
        if (m_data.GetIsRemoving()) PlaySound(SoundDefine.GetBuildingStartRemovingSound(m_data.p_type));
        if (m_data.GetIsRepairing()) InitRepairEffect();
        else BaseEffect.End(ref m_repairEffect);
    }

    public void OnDefaultChange() => InitDefault();
    public void OnStockChange() => m_head?.OnStockChange();
    public void OnLevelUpCostChange() => m_head?.OnLevelUpCostChange();
    public virtual void OnBuildingEnduranceChange() { }
    public virtual void UpdateBuilding() { }
    /// <summary>
    /// Called when the state of the building's main function has changed, for example because the building has started to produce something or to
    /// treat a hero.
    /// </summary>
    public virtual void OnFuncUpdateChange() { }

    /// <summary>Called every second to show ripe crops and fruit.</summary>
    public virtual void OnRipeRefresh() { }

    // Methods for effects. Subclasses implement those that fit the type of building.
    protected virtual void CreateUpGradingEffect() { }
    protected virtual void CreateRepairEffect() { }
    protected virtual void AddDefalutEffect() { }
    protected virtual void RemoveDefalutEffect() => BaseEffect.End(ref m_breakdownEffect);

    public float GetEffectScale() => Math.Max(m_data.P_size.x, m_data.P_size.y) * 0.5f;

    void InitDefault()
    {
        if (!m_data.GetIsFault())
        {
            RemoveDefalutEffect();
            return;
        }
        AddDefalutEffect();
        BaseEffect.End(ref m_upgradingEffect);
        BaseEffect.End(ref m_repairEffect);
    }

    void InitUpGradingEffect()
    {
        if (m_data.GetIsUpGrading()) CreateUpGradingEffect();
    }

    void InitRepairEffect()
    {
        if (m_data.GetIsRepairing()) CreateRepairEffect();
    }
}
