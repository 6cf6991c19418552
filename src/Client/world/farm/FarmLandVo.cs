namespace Client;

public sealed class FarmLandVo(farmland msg)
{
    public int p_building_id { get; } = msg.building_id;
    public List<FarmLandGridVo> p_grids { get; } = [.. msg.grids.Select(static grid => new FarmLandGridVo(grid))];

    public void UpdateGrids(farmland msg)
    {
        foreach (var grid in msg.grids) p_grids.Find(each => each.p_index == grid.index)?.UpdateGridData(grid);
    }
}

/// <summary>A plot of a field, with its crop. The server sends no message when the crop becomes ripe, so the client calculates this itself.</summary>
public sealed class FarmLandGridVo
{
    public FarmLandGridVo(farmland_grid msg)
    {
        p_index = msg.index;
        UpdateGridData(msg);
    }

    /// <summary>The number of the plot in its field, counted from 1.</summary>
    public byte p_index { get; }
    /// <summary>The type of the crop, as the ID of a row in farmland_proto. 0 if the plot is empty.</summary>
    public int p_type { get; private set; }
    public int m_start_timestamp { get; private set; }
    public List<byte> p_nega_state { get; private set; } = [];
    /// <summary>The IDs of other players who have taken some of the crop.</summary>
    public List<long> p_be_steal_roleids { get; private set; } = [];
    public farmland_protoItem? p_protodata { get; private set; }

    public void UpdateGridData(farmland_grid msg)
    {
        (p_type, m_start_timestamp) = (msg.type, msg.start_timestamp);
        (p_nega_state, p_be_steal_roleids) = ([.. msg.nega_state_list], [.. msg.be_steal_roleids]);
        p_protodata = GetIsEmpty() ? null : farmland_proto.Instance.FindById(p_type);
    }

    public bool GetIsEmpty() => p_type == 0;

    /// <summary>Returns the time in seconds until the crop is ripe. A crop without a table row never becomes ripe.</summary>
    public int GetRipeLeftTime() =>
        p_protodata is null ? int.MaxValue : Math.Max(0, p_protodata.time + m_start_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());

    public bool GetIsRipe() => GetRipeLeftTime() == 0;

    public int GetModelResId() => p_protodata is null ? 0 : GetIsRipe() ? p_protodata.ripe_modelId : p_protodata.unripe_modelId;

    /// <summary>Whether the crop has pests. They disappear when it becomes ripe.</summary>
    public bool GetIsHadPest() => !GetIsRipe() && p_nega_state.Contains((byte)FarmLandDefine.NEGA_STATE.PEST);

    public bool GetIsCanBeSteal(long roleId) =>
        GetIsRipe() && !p_be_steal_roleids.Contains(roleId) && p_be_steal_roleids.Count < (farmland_common_proto.Instance.Find(FarmLandDefine.COMMOM_VALUE_CANBE_STEAL_TIMES)?.value ?? 0);
}
