namespace Client;

/// <summary>A neighbour: the own side that faces it, its place, and its side that faces back.</summary>
public sealed record MapPoint(int myindex, int targetindex, int value);

/// <summary>A place of the board with its plate.</summary>
public sealed class MapPointData
{
    public const int LINECOUNT = 6;

    public int index { get; }
    /// <summary>The kind of plate; 0 for none.</summary>
    public int id { get; }
    /// <summary>It begins as it belongs.</summary>
    public bool isnormal { get; }
    /// <summary>1 where the plate has an end, by its own sides.</summary>
    public int[] m_allPoint { get; } = new int[LINECOUNT];
    public List<MapPoint> m_allConect { get; }
    /// <summary>Sixths of a turn.</summary>
    public int roateindex { get; set; }

    public MapPointData(int point, int id, bool isnormal)
    {
        (index, this.id, this.isnormal) = (point, id, isnormal);
        m_allConect = unionmappoint_proto.Instance.FindById(point)!.concern.ConvertAll(static way => new MapPoint(way.list[0], way.list[1], way.list[2]));
        unionmaptype_proto.Instance.FindById(id)!.points.CopyTo(m_allPoint);
    }

    public void UpdateRotate() => roateindex = (roateindex + 1) % LINECOUNT;

    /// <summary>The plate's own side that lies on a side of the board.</summary>
    public int getMyIndex(int side) => (side + roateindex) % LINECOUNT;

    public bool IsConnect(int side) => m_allPoint[getMyIndex(side)] == 1;
}
