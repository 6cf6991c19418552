namespace Client;

/// <summary>A group that a night has left in the town: it stands about, or only its remains lie there.</summary>
public sealed class ZombieTideRemainsPointVo
{
    public ZombieTideRemainsPointVo(zombie_tide_remains_point msg)
    {
        p_id = msg.id;
        UpdateData(msg);
    }

    public int p_id { get; }
    /// <summary>Its tile.</summary>
    public int p_point { get; private set; }
    /// <summary>A row of zombie_tide_group_proto.</summary>
    public int p_groupid { get; private set; }
    public byte p_alive_dead { get; private set; }
    public int p_hp_permillage { get; private set; }

    public void UpdateData(zombie_tide_remains_point msg) => (p_point, p_groupid, p_alive_dead, p_hp_permillage) = (msg.point, msg.groupid, msg.alive_dead, msg.hp_permillage);

    /// <summary>A good team may lose to them.</summary>
    public bool IsDangerous => DangerousFights.Waits(WatchRows.StageOfGroup(p_groupid));

    public bool GetIsDeaded() => p_alive_dead == 0;
}
