namespace Client;

/// <summary>The connection between a position on the board and a neighbouring one.</summary>
/// <param name="myindex">The side of the position that faces the neighbour.</param>
/// <param name="targetindex">The index of the neighbouring position.</param>
/// <param name="value">The side of the neighbour that faces back.</param>
public sealed record MapPoint(int myindex, int targetindex, int value);

/// <summary>A position on the board, and its plate: a piece with pipes that the player can turn.</summary>
public sealed class MapPointData
{
    public const int LINECOUNT = PipeRows.Sides;

    public int index { get; }
    /// <summary>The type of the plate. 0 if the position has no plate.</summary>
    public int id { get; }
    /// <summary>Whether the plate is in the right orientation at the start.</summary>
    public bool isnormal { get; }
    /// <summary>For each side of the unrotated plate, 1 if a pipe ends there, and 0 otherwise.</summary>
    public int[] m_allPoint { get; } = new int[LINECOUNT];
    public List<MapPoint> m_allConect { get; }
    /// <summary>The rotation, in steps of 60 degrees.</summary>
    public int roateindex { get; set; }

    public MapPointData(int point, int id, bool isnormal)
    {
        index = point;
        this.id = id;
        this.isnormal = isnormal;
        m_allConect = unionmappoint_proto.Instance.FindById(point)!.concern.ConvertAll(static connection => new MapPoint(connection.list[0], connection.list[1], connection.list[2]));
        unionmaptype_proto.Instance.FindById(id)!.points.CopyTo(m_allPoint);
    }

    public void UpdateRotate() => roateindex = (roateindex + 1) % LINECOUNT;

    /// <summary>
    /// Returns the plate's side that faces the given direction on the board. Sides and directions have the same numbers if the plate is not rotated.
    /// </summary>
    public int getMyIndex(int side) => (side + roateindex) % LINECOUNT;

    public bool IsConnect(int side) => m_allPoint[getMyIndex(side)] == 1;
}
