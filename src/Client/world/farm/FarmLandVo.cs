namespace Client;

/// <summary>The fields of one farm building.</summary>
public sealed class FarmLandVo(farmland msg)
{
    public int p_building_id { get; } = msg.building_id;
    public List<FarmLandGridVo> p_grids { get; } = [.. msg.grids.Select(grid => new FarmLandGridVo(grid))];

    /// <summary>Only fields that are there already can change.</summary>
    public void UpdateGrids(farmland msg)
    {
        foreach (var grid in msg.grids) p_grids.Find(each => each.p_index == grid.index)?.UpdateGridData(grid);
    }
}

/// <summary>A field, and what grows on it.</summary>
public sealed class FarmLandGridVo
{
    public FarmLandGridVo(farmland_grid msg) => UpdateGridData(msg);

    public byte p_index { get; private set; }
    /// <summary>0 for nothing.</summary>
    public int p_type { get; private set; }
    public int p_start_timestamp { get; private set; }
    public List<byte> p_nega_state_list { get; private set; } = [];
    public List<long> p_be_steal_roleids { get; private set; } = [];

    public void UpdateGridData(farmland_grid msg)
    {
        (p_index, p_type, p_start_timestamp) = (msg.index, msg.type, msg.start_timestamp);
        (p_nega_state_list, p_be_steal_roleids) = ([.. msg.nega_state_list], [.. msg.be_steal_roleids]);
    }
}
