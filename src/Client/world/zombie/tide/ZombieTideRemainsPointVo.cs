namespace Client;

/// <summary>A group of zombies, alive or dead, that is still in the town after an attack.</summary>
public sealed class ZombieTideRemainsPointVo
{
    public ZombieTideRemainsPointVo(zombie_tide_remains_point msg)
    {
        p_id = msg.id;
        UpdateData(msg);
    }

    public int p_id { get; }
    public int p_point { get; private set; }
    public int p_groupid { get; private set; }
    public byte p_alive_dead { get; private set; }
    public int p_hp_permillage { get; private set; }

    public void UpdateData(zombie_tide_remains_point msg)
    {
        p_point = msg.point;
        p_groupid = msg.groupid;
        p_alive_dead = msg.alive_dead;
        p_hp_permillage = msg.hp_permillage;
    }

    /// <summary>Whether even a good team can lose against the group.</summary>
    public bool IsDangerous => DangerousFights.Waits(WatchRows.StageOfGroup(p_groupid));

    public bool GetIsDeaded() => p_alive_dead == 0;
}
