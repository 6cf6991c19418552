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

    /// <summary>The group's rewards. If the only reward is a box, the contents of the box.</summary>
    public List<IntegerList> Prize
    {
        get
        {
            var rewards = zombie_tide_group_proto.Instance.FindById(p_groupid)?.rewards ?? [];
            return rewards is [var only] && item_proto.Instance.FindById(only.list[0]) is { type: (int)ItemDefine.ItemType.CHOOSEBOX } luggage ? luggage.use_param : rewards;
        }
    }

    public bool GetIsDeaded() => p_alive_dead == 0;
}
