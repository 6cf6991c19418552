namespace StandIn;

/// <summary>The shortest ways through a town to the nearest building that can be attacked.</summary>
sealed class SiegePaths
{
    static readonly int[] neighbourOffsets = [TownLand.Row, -TownLand.Row, 1, -1];

    readonly Dictionary<int, (int Distance, int Building)> paths = [];

    public SiegePaths(Role role, IEnumerable<TownBuilding> targets)
    {
        var land = role.Game.Table<topographic_grid_proto>();
        var taken = role.Town.Buildings.SelectMany(building => TilesOf(role, building)).ToHashSet();
        var next = new Queue<int>();
        foreach (var target in targets)
        {
            foreach (var tile in TilesOf(role, target)) Reach(tile, 0, target.Id);
        }
        while (next.TryDequeue(out var tile)) Reach(tile, paths[tile].Distance + 1, paths[tile].Building);

        void Reach(int from, int distance, int building)
        {
            foreach (var tile in neighbourOffsets.Select(step => from + step))
            {
                if (taken.Contains(tile) || land.FindById(tile) is not { valid: 1 } || !paths.TryAdd(tile, (distance, building))) continue;
                next.Enqueue(tile);
            }
        }
    }

    /// <summary>
    /// Returns the tiles whose distance to the nearest target is at least the given number of steps. If there are none, returns the farthest tiles.
    /// </summary>
    /// <param name="limit">The maximum distance.</param>
    public int[] Far(int distance, int limit = int.MaxValue)
    {
        if (paths.Count == 0) return [];
        var min = Math.Min(distance, paths.Values.Max(static path => path.Distance));
        return [.. paths.Where(path => path.Value.Distance >= min && path.Value.Distance <= limit).Select(static path => path.Key)];
    }

    /// <summary>Returns the ID of the target next to a tile, or null.</summary>
    public int? At(int tile) => paths.TryGetValue(tile, out var path) && path.Distance == 0 ? path.Building : null;

    /// <summary>Returns the next tile on the way to a target. Null if other zombies block the way.</summary>
    public int? Next(int tile, IReadOnlySet<int> occupied)
    {
        if (!paths.TryGetValue(tile, out var here)) return null;
        foreach (var next in neighbourOffsets.Select(step => tile + step))
            if (paths.TryGetValue(next, out var path) && path.Distance < here.Distance && !occupied.Contains(next)) return next;
        return null;
    }

    static IEnumerable<int> TilesOf(Role role, TownBuilding building) => TownLand.Tiles(role.TypeRow(building.Type), building.Tile, building.Direction);
}
