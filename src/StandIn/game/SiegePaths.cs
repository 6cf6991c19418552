namespace StandIn;

/// <summary>The ways through a town to the nearest building that can be hammered at.</summary>
sealed class SiegePaths
{
    static readonly int[] steps = [TownLand.Row, -TownLand.Row, 1, -1];

    readonly Dictionary<int, (int Distance, int Building)> ways = [];

    /// <param name="targets">The buildings they are after.</param>
    public SiegePaths(Role role, IEnumerable<TownBuilding> targets)
    {
        var land = role.Game.Table<topographic_grid_proto>();
        var taken = role.Town.Buildings.SelectMany(building => TilesOf(role, building)).ToHashSet();
        var next = new Queue<int>();
        foreach (var target in targets)
        {
            foreach (var tile in TilesOf(role, target)) Reach(tile, 0, target.Id);
        }
        while (next.TryDequeue(out var tile)) Reach(tile, ways[tile].Distance + 1, ways[tile].Building);

        void Reach(int from, int distance, int building)
        {
            foreach (var tile in steps.Select(step => from + step))
            {
                if (taken.Contains(tile) || land.FindById(tile) is not { valid: 1 } || !ways.TryAdd(tile, (distance, building))) continue;
                next.Enqueue(tile);
            }
        }
    }

    /// <summary>Tiles from which it takes so many steps or more to any building, up to a limit; the farthest ones when the town is small.</summary>
    public int[] Far(int distance, int limit = int.MaxValue)
    {
        if (ways.Count == 0) return [];
        var min = Math.Min(distance, ways.Values.Max(static way => way.Distance));
        return [.. ways.Where(way => way.Value.Distance >= min && way.Value.Distance <= limit).Select(static way => way.Key)];
    }

    /// <summary>The building that can be reached from a tile, if it is the next thing there.</summary>
    public int? At(int tile) => ways.TryGetValue(tile, out var way) && way.Distance == 0 ? way.Building : null;

    /// <summary>A step nearer to a building; none when others stand in the way.</summary>
    public int? Next(int tile, IReadOnlySet<int> occupied)
    {
        if (!ways.TryGetValue(tile, out var here)) return null;
        foreach (var next in steps.Select(step => tile + step))
            if (ways.TryGetValue(next, out var way) && way.Distance < here.Distance && !occupied.Contains(next)) return next;
        return null;
    }

    static IEnumerable<int> TilesOf(Role role, TownBuilding building) => TownLand.Tiles(role.TypeRow(building.Type), building.At, building.Direction);
}
