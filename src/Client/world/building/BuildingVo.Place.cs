using static Client.BuildingDefine;

namespace Client;

// The building's position, size and model.
public sealed partial class BuildingVo
{
    List<int> m_occupypos = [];
    List<int> m_rimpos = [];

    /// <summary>The first tile, as x * 1000 + y.</summary>
    public int p_start_coordinate { get; private set; }
    /// <summary>A <see cref="BuildingDirection"/>.</summary>
    public byte p_direction { get; private set; }
    /// <summary>The width of the border that belongs to the building, in tiles.</summary>
    public int p_rim { get; private set; }

    /// <summary>The size in tiles along x and y, after rotation.</summary>
    public Vector2Int P_size => SizeIn(p_direction);
    public Vector2Int P_WithOutDirectsize => new(p_protodata.size[0], p_protodata.size[1]);
    public Vector2Int P_AreaSize => P_size + new Vector2Int(2 * p_rim, 2 * p_rim);

    public Vector2Int SizeIn(byte direction)
    {
        var size = P_WithOutDirectsize;
        return (BuildingDirection)direction is BuildingDirection.RIGHT or BuildingDirection.LEFT ? size : new(size.y, size.x);
    }

    /// <summary>Returns the tiles under the building, without its border.</summary>
    public List<int> GetOccupyPos() => m_occupypos;
    public List<int> GetRimTilePos() => m_rimpos;
    public Vector3 GetWorldPos() => BuildingCityManager.Instance.GetBuildingWorldPos(this);

    public void UpdatePos(int position) => UpdatePosAndDir(position, p_direction);

    public void UpdatePosAndDir(int position, byte direction)
    {
        (p_start_coordinate, p_direction) = (position, direction);
        var start = BuildingCityManager.GetTitleCoordinateToVectorPos(position);
        m_occupypos = BuildingCityManager.GetTiles(start, P_size);
        m_rimpos = BuildingCityManager.GetBuildingRoundArea(start, P_size, p_rim);
    }

    public int GetModelResId()
    {
        if (GetIsFault() && GetBrokenModelResId() != 0) return GetBrokenModelResId();
        if (GetIsFruitTree()) return fruit_tree_proto.Instance.FindById(p_type)?.ripe_modelId ?? 0;
        return LevelRow(p_level)?.resId ?? 0;
    }

    /// <summary>Returns the ID of the model for the damaged building. 0 if the type shows no damage.</summary>
    public int GetBrokenModelResId() => p_protodata.broken_modelId;
}
