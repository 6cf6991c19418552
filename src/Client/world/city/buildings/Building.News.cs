namespace Client;

// What happens to its record, and what its state looks like.
public partial class Building
{
    protected BaseEffect? m_upgradingEffect, m_breakdownEffect, m_repairEffect;

    /// <summary>The servers have given it a place: it was only tried out before.</summary>
    public virtual void ResetNewBuildingData(BuildingVo data) => ResetBuildingData(data);

    public virtual void ResetBuildingData(BuildingVo buildingdata)
    {
        m_data = buildingdata;
        updateObstacleCreateHead();
        m_head?.ReSetData(buildingdata);
    }

    /// <summary>Anything may have happened to it while nobody listened.</summary>
    public void CatchUp(BuildingVo buildingdata)
    {
        ResetBuildingData(buildingdata);
        if (!m_data.GetIsUpGrading()) End(ref m_upgradingEffect);
        if (!m_data.GetIsRepairing()) End(ref m_repairEffect);
        if (IsFinishedLoad) ShowFortunes();
    }

    void ShowFortunes()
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
        End(ref m_upgradingEffect);
        PlaySound(LevelUpSound);
        var guide = GuideManager.Instance;
        guide.OnBuildingChosen(m_data.p_type);
        if (!BuildingCityManager.Instance.GetIsInBuildingEditor()) guide.TriggerEvent(GuideTriggerType.BuingingLevelUp, m_data.p_type, m_data.p_level);
    }

    /// <summary>Its clock counts something else now, or other times.</summary>
    public virtual void OnTimeCountDown()
    {
        updateObstacleCreateHead();
        m_head?.OnTimeCountDown();
        if (m_data.GetIsRemoving()) PlaySound(SoundDefine.GetBuildingStartRemovingSound(m_data.p_type));
        if (m_data.GetIsRepairing()) InitRepairEffect();
        else End(ref m_repairEffect);
    }

    public void OnDefaultChange() => InitDefault();
    public void OnStockChange() => m_head?.OnStockChange();
    public void OnLevelUpCostChange() => m_head?.OnLevelUpCostChange();
    public virtual void OnBuildingEnduranceChange() { }
    public virtual void UpdateBuilding() { }
    /// <summary>What it is good for has news.</summary>
    public virtual void OnFuncUpdateChange() { }

    /// <summary>Once a second: what grows there may have become ripe.</summary>
    public virtual void OnRipeRefresh() { }

    // Kinds with a picture of their own make these.
    protected virtual void CreateUpGradingEffect() { }
    protected virtual void CreateRepairEffect() { }
    protected virtual void AddDefalutEffect() { }
    protected virtual void RemoveDefalutEffect() => End(ref m_breakdownEffect);

    /// <summary>Effects on it grow with the ground that it covers.</summary>
    public float GetEffectScale() => Math.Max(m_data.P_size.x, m_data.P_size.y) * 0.5f;

    void InitDefault()
    {
        if (!m_data.GetIsFault())
        {
            RemoveDefalutEffect();
            return;
        }
        AddDefalutEffect();
        End(ref m_upgradingEffect);
        End(ref m_repairEffect);
    }

    void InitUpGradingEffect()
    {
        if (m_data.GetIsUpGrading()) CreateUpGradingEffect();
    }

    void InitRepairEffect()
    {
        if (m_data.GetIsRepairing()) CreateRepairEffect();
    }

    protected static void End(ref BaseEffect? effect)
    {
        effect?.endAndDispose(false);
        effect = null;
    }
}
