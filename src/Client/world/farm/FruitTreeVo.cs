namespace Client;

/// <summary>A fruit tree, and since when its fruit ripens.</summary>
public sealed class FruitTreeVo
{
    fruit_tree_protoItem? row;
    int m_start_timestamp;

    public FruitTreeVo(fruit_tree msg) => UpdateData(msg);

    public int p_building_id { get; private set; }
    public int p_type { get; private set; }
    public List<long> p_be_steal_roleids { get; private set; } = [];

    /// <summary>A tree without a row never bears fruit.</summary>
    public bool GetIsRipe() => row is not null && row.time + m_start_timestamp <= ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void UpdateData(fruit_tree msg)
    {
        (p_building_id, p_type, m_start_timestamp, p_be_steal_roleids) = (msg.building_id, msg.type, msg.start_timestamp, [.. msg.be_steal_roleids]);
        row = fruit_tree_proto.Instance.FindById(p_type);
    }
}
