namespace Client;

/// <summary>Shows a plot of the guild's territory in the scene, with its floor, its facility and a marker for its guard.</summary>
public sealed class GuildTerritoryCellGo(GuildTerritoryVo data)
{
    GuildTerritoryVo m_data = data;
    GuildTerritoryFacility? m_facility;
    GuildTerritoryGuard? m_guard;
    bool m_ischoosed;

    public bool m_isdestroy { get; private set; }
    public bool IsFinishedLoad => m_facility?.IsFinishedLoad ?? true;

    public GuildTerritoryVo GetData() => m_data;
    public int GetPosition() => m_data.GetPositon();

    /// <param name="endcall">Not used, but scripts that replace the method may need it.</param>
    public void CreateTerritory(Action? endcall)
    {
        UpdateFacility();
        UpdateGuard();
        InitTerritoryState();
    }

    public void OnAddTerritoryData(GuildTerritoryVo data)
    {
        m_data = data;
        CreateTerritory(null);
    }

    public void OnUpdateTerritoryData() => CreateTerritory(null);
    public void OnUpdateGuard() => UpdateGuard();
    public void OnUpdateCanOpen() => InitTerritoryState();

    /// <summary>Updates the facility. Also updates the guard's marker, which is higher on plots with a facility.</summary>
    public void OnUpdateFacility()
    {
        UpdateFacility();
        m_guard?.UpdateGuard();
    }

    public void SetIsChoosed(bool choosed) => m_ischoosed = choosed;

    public void ToDestroy()
    {
        m_isdestroy = true;
        RemoveFacility();
        RemoveGuard();
    }

    void InitTerritoryState() => GuildTerritoryCityManager.Instance.SetFloorState(GetPosition(), m_data.GetState());

    void UpdateFacility()
    {
        if (!m_data.GetIsHadFacility()) RemoveFacility();
        else if (m_facility is not null) m_facility.UpdateFacility();
        else
        {
            m_facility = new GuildTerritoryFacility(m_data.p_facility!);
            m_facility.CreateFacility(null);
        }
    }

    void RemoveFacility()
    {
        m_facility?.ToDestroy();
        m_facility = null;
    }

    void UpdateGuard()
    {
        if (!m_data.GetIsHadGuardRole()) RemoveGuard();
        else if (m_guard is not null) m_guard.UpdateGuard();
        else m_guard = HeadManager.Instance.CreateTerritoryGuardGo(m_data.p_guard!);
    }

    void RemoveGuard() => HeadManager.Remove(ref m_guard);
}
