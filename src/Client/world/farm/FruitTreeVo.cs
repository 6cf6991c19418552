namespace Client;

public sealed class FruitTreeVo
{
    public FruitTreeVo(fruit_tree msg) => UpdateData(msg);

    public int p_building_id { get; private set; }
    public int p_type { get; private set; }
    public int m_start_timestamp { get; private set; }
    /// <summary>The IDs of other players who have taken some of the tree's current fruit.</summary>
    public List<long> p_be_steal_roleids { get; private set; } = [];
    public fruit_tree_protoItem? p_protodata { get; private set; }

    /// <summary>Returns the time in seconds until the fruit is ripe. A tree without a table row never has ripe fruit.</summary>
    public int GetRipeLeftTime() =>
        p_protodata is null ? int.MaxValue : Math.Max(0, p_protodata.time + m_start_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());

    public bool GetIsRipe() => GetRipeLeftTime() == 0;

    public bool GetIsCanBeSteal(long roleId) =>
        GetIsRipe() && !p_be_steal_roleids.Contains(roleId) && p_be_steal_roleids.Count < (fruit_tree_common_proto.Instance.Find(FarmLandDefine.COMMOM_VALUE_FRUIT_CANBE_STEAL_TIMES)?.value ?? 0);

    public void UpdateData(fruit_tree msg)
    {
        p_building_id = msg.building_id;
        p_type = msg.type;
        m_start_timestamp = msg.start_timestamp;
        p_be_steal_roleids = [.. msg.be_steal_roleids];
        p_protodata = fruit_tree_proto.Instance.FindById(p_type);
    }
}
