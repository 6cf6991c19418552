namespace Client;

/// <summary>The state of the pipe game: a board of seven plates. The player turns them to connect their pipes.</summary>
public sealed class UnionMapData
{
    public const int MAXPOINT = PipeRows.Positions;

    readonly int[] m_rootPoint = new int[MAXPOINT];
    PlayCountdown? left;

    public List<MapPointData> m_allPoint { get; } = [];
    /// <summary>Contains 1 for each pair of positions that a pipe connects, and 0 for all other pairs.</summary>
    public int[,] maps { get; } = new int[MAXPOINT, MAXPOINT];
    public int m_allgameTime { get; } = MiniGameDefance.Row(MINIGFAMETYPE.UNIONMAP).alltime;
    public bool IsStarted => left is not null;

    /// <param name="randomcount">The number of plates that are rotated at the start.</param>
    public UnionMapData(List<int> allpointtype, int randomcount)
    {
        var straight = Enumerable.Range(0, MAXPOINT).ToList();
        for (var i = 0; i < randomcount; i++) straight.RemoveAt(GameUtils.getRandom(0, straight.Count));
        for (var index = 0; index < MAXPOINT; index++) m_allPoint.Add(new MapPointData(index, allpointtype[index], straight.Contains(index)));
    }

    public void GameStart() => left = new PlayCountdown(m_allgameTime);
    public float getLeftTime() => left.GetValueOrDefault().Value;

    public bool PointIsConnect(int position, MapPoint relation) =>
        m_allPoint[position].IsConnect(relation.myindex) && m_allPoint[relation.targetindex].IsConnect(relation.value);

    public void UpdateConnect(int position)
    {
        foreach (var relation in m_allPoint[position].m_allConect)
            maps[position, relation.targetindex] = maps[relation.targetindex, position] = PointIsConnect(position, relation) ? 1 : 0;
    }

    public void init()
    {
        for (var i = 0; i < MAXPOINT; i++) m_rootPoint[i] = i;
    }

    public int findunion(int i) => m_rootPoint[i] == i ? i : m_rootPoint[i] = findunion(m_rootPoint[i]);

    public void union(int x, int y) => m_rootPoint[findunion(x)] = findunion(y);

    /// <summary>
    /// Always returns true, despite the method's name: it only checks that at least one group of positions exists, which is always the case. Only
    /// scripts call it.
    /// </summary>
    [ForScripts] public bool IsConnectAll()
    {
        init();
        for (var j = 0; j < MAXPOINT - 1; j++)
        {
            for (var k = j + 1; k < MAXPOINT; k++)
            {
                if (maps[j, k] == 1) union(j, k);
            }
        }
        return m_rootPoint.Index().Any(static point => point.Index == point.Item);
    }

    /// <summary>The number of places where the pipes of two plates meet.</summary>
    public int getGrade() => m_allPoint.Sum(point => point.m_allConect.Count(relation => PointIsConnect(point.index, relation))) / 2;

    /// <summary>Whether every pipe end that faces a neighbouring plate meets another pipe. Ends at the edge of the board do not count.</summary>
    public bool TestAllLineConnect() => m_allPoint.TrueForAll(point =>
        point.m_allConect.TrueForAll(relation => !point.IsConnect(relation.myindex) || m_allPoint[relation.targetindex].IsConnect(relation.value)));
}
