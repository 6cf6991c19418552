namespace Client;

// Groups that the last night has left in the player's own city.
public sealed partial class BuildingCityManager
{
    readonly List<ZombieTideGo> m_tidegroups = [];
    readonly List<GroupFigure> m_groupfigures = [];

    /// <summary>Leads the player to a group that still stands, the dangerous one first; else to what one has left.</summary>
    /// <param name="id">One that the player is after; 0 for any.</param>
    public void SetFocusToGroup(int id = 0)
    {
        var first = m_tidegroups.Select(static sign => sign.GetData()).OrderByDescending(group => group.p_id == id)
            .ThenBy(static group => group.GetIsDeaded()).ThenByDescending(static group => group.IsDangerous).FirstOrDefault();
        if (first is not null) SetViewPortToPosition(GetZombiePosToWorldPos(first.p_point), false, null);
    }

    void SubscribeToGroups()
    {
        citySubscriptions.Add(Event.ZOMBIETIDE_COMMING, ShowGroups);
        citySubscriptions.Add(Event.ZOMBIETIDE_UPDATE, id =>
        {
            m_tidegroups.Find(group => group.GetPointId() == id)?.UpdateZombie();
            m_groupfigures.Find(figure => figure.GetPointId() == id)?.ShowState();
        });
        citySubscriptions.Add(Event.ZOMBIETIDE_DELETE, ShowGroups);
        // Whoever stands guard takes them for those who knock.
        citySubscriptions.Add(Event.ZOMBIETIDE_REGIST_CHANGE, isOnGuard => m_groupfigures.ForEach(figure => figure.SetShowInCamera(!isOnGuard)));
    }

    void ShowGroups()
    {
        ClearGroups();
        foreach (var group in ZombieTideManager.Instance.GetAllRemainsPoints())
        {
            var place = GetZombiePosToWorldPos(group.p_point);
            m_tidegroups.Add(HeadManager.Instance.createZombieGo(place, group));
            var figure = new GroupFigure(group);
            figure.AddToPlace(place);
            figure.SetShowInCamera(!m_isinzombieregister && !GetIsInBuildingFloorEditor());
            m_groupfigures.Add(figure);
        }
    }

    void ClearGroups()
    {
        foreach (var group in m_tidegroups) HeadManager.Instance.dispose(group);
        m_tidegroups.Clear();
        foreach (var figure in m_groupfigures) figure.ToDestroy();
        m_groupfigures.Clear();
    }
}
