namespace Client;

// Groups that the last night has left in the player's own city.
public sealed partial class BuildingCityManager
{
    readonly List<ZombieTideGo> m_tidegroups = [];

    /// <summary>Leads the player to a group that still stands, the dangerous one first; else to what one has left.</summary>
    public void SetFocusToGroup()
    {
        var first = m_tidegroups.Select(static sign => sign.GetData()).OrderBy(static group => group.GetIsDeaded()).ThenByDescending(static group => group.IsDangerous).FirstOrDefault();
        if (first is not null) SetViewPortToPosition(GetZombiePosToWorldPos(first.p_point), false, null);
    }

    void ListenToGroups()
    {
        cityNews.Add(Event.ZOMBIETIDE_COMMING, ShowGroups);
        cityNews.Add(Event.ZOMBIETIDE_UPDATE, id => m_tidegroups.Find(group => group.GetPointId() == id)?.UpdateZombie());
        cityNews.Add(Event.ZOMBIETIDE_DELETE, ShowGroups);
    }

    void ShowGroups()
    {
        ClearGroups();
        foreach (var group in ZombieTideManager.Instance.GetAllRemainsPoints()) m_tidegroups.Add(HeadManager.Instance.createZombieGo(GetZombiePosToWorldPos(group.p_point), group));
    }

    void ClearGroups()
    {
        foreach (var group in m_tidegroups) HeadManager.Instance.dispose(group);
        m_tidegroups.Clear();
    }
}
