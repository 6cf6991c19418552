namespace Client;

// Zombie groups that the last attack has left in the player's own town.
public sealed partial class BuildingCityManager
{
    readonly List<ZombieTideGo> m_tidegroups = [];
    readonly List<GroupFigure> m_groupfigures = [];

    /// <summary>
    /// Moves the camera to a zombie group. Prefers living groups to the remains of beaten ones, and dangerous groups to other ones.
    /// </summary>
    /// <param name="id">The ID of the group to show if it exists, or 0 for any group.</param>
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
        // During guard duty, hides the zombies that an earlier attack has left in the town, since the player could mistake them for attackers.
        citySubscriptions.Add(Event.ZOMBIETIDE_REGIST_CHANGE, isOnGuard => m_groupfigures.ForEach(figure => figure.SetShowInCamera(!isOnGuard)));
    }

    void ShowGroups()
    {
        ClearGroups();
        foreach (var group in ZombieTideManager.Instance.GetAllRemainsPoints())
        {
            var position = GetZombiePosToWorldPos(group.p_point);
            m_tidegroups.Add(HeadManager.Instance.createZombieGo(position, group));
            var figure = new GroupFigure(group);
            figure.AddToPlace(position);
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
