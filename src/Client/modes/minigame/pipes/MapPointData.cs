namespace Client;

/// <summary>A neighbour of a position on the board.</summary>
/// <param name="myindex">The position's side that faces the neighbour.</param>
/// <param name="targetindex">The neighbour's position.</param>
/// <param name="value">The neighbour's side that faces back.</param>
public sealed record MapPoint(int myindex, int targetindex, int value);

/// <summary>A position on the board, with its plate.</summary>
public sealed class MapPointData
{
    public const int LINECOUNT = 6;

    public int index { get; }
    /// <summary>The type of the plate. 0 if the position has no plate.</summary>
    public int id { get; }
    /// <summary>Whether the plate is in the right orientation at the start.</summary>
    public bool isnormal { get; }
    /// <summary>The sides of the plate before its rotation: 1 where a pipe ends, or else 0.</summary>
    public int[] m_allPoint { get; } = new int[LINECOUNT];
    public List<MapPoint> m_allConect { get; }
    /// <summary>The rotation, in steps of 60 degrees.</summary>
    public int roateindex { get; set; }

    public MapPointData(int point, int id, bool isnormal)
    {
        (index, this.id, this.isnormal) = (point, id, isnormal);
        m_allConect = unionmappoint_proto.Instance.FindById(point)!.concern.ConvertAll(static way => new MapPoint(way.list[0], way.list[1], way.list[2]));
        unionmaptype_proto.Instance.FindById(id)!.points.CopyTo(m_allPoint);
    }

    public void UpdateRotate() => roateindex = (roateindex + 1) % LINECOUNT;

    /// <summary>Converts a side of the position into the side of the rotated plate that is there.</summary>
    public int getMyIndex(int side) => (side + roateindex) % LINECOUNT;

    public bool IsConnect(int side) => m_allPoint[getMyIndex(side)] == 1;
}
