namespace Client;

/// <summary>The visits to the player's town that have been loaded so far, and the coins that visitors have left.</summary>
public sealed class BuildingRecordData
{
    /// <summary>Reads a page of visits, and sorts them from oldest to newest.</summary>
    public BuildingRecordData(building_visit_record_s2c msg)
    {
        p_recordDatas = [.. msg.list.Select(visit => new BuildingRecordVo(visit))];
        p_recordDatas.Sort(CompareRecord);
        p_to_be_collected_coin = msg.to_be_collected_coin;
    }

    public List<BuildingRecordVo> p_recordDatas { get; }
    public int p_to_be_collected_coin { get; private set; }

    public void AddNewRecordData(BuildingRecordData data) => p_recordDatas.AddRange(data.p_recordDatas);
    public void UpdateToBeCollectedCoin(int to_be_collected_coin) => p_to_be_collected_coin = to_be_collected_coin;
    public static int CompareRecord(BuildingRecordVo one, BuildingRecordVo two) => one.p_timestamp.CompareTo(two.p_timestamp);
}

/// <summary>Another player's visit to the player's own town.</summary>
public sealed class BuildingRecordVo(building_visit msg)
{
    public int p_timestamp { get; } = msg.timestamp;
    public display_role p_role { get; } = msg.role;
    /// <summary>What the visitor has done, a <see cref="BuildingInfoDefine.BuildingVisitType"/>.</summary>
    public byte p_type { get; } = msg.type;
    /// <summary>The items that the visitor has taken or bought, as pairs of an item's ID and an amount.</summary>
    public List<int> p_args { get; } = [.. msg.args];
    public int p_value { get; } = msg.value;

    /// <summary>Returns a text with the time since the visit.</summary>
    public string GetVisitTimeShow() => ServerDataTimeManager.Instance.getofflineTimeByTimeStamp(p_timestamp);
}
