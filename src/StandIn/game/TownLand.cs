namespace StandIn;

/// <summary>Finds free positions for buildings in a town. The number of a tile is x * 1000 + y.</summary>
static class TownLand
{
    /// <summary>The number of a tile is x * Row + y.</summary>
    public const int Row = 1000;

    public static IEnumerable<int> Tiles(building_protoItem row, int at, byte direction)
    {
        var (width, depth) = direction is 1 or 3 ? (row.size[0], row.size[1]) : (row.size[1], row.size[0]);
        for (var x = 0; x < width; x++)
        {
            for (var y = 0; y < depth; y++) yield return at + x * Row + y;
        }
    }

    /// <summary>
    /// Whether a building fits in a position. All tiles that it needs must be free, and on the same type of land. The building must be allowed on
    /// this type.
    /// </summary>
    /// <param name="without">Buildings whose tiles count as free.</param>
    public static bool Fits(Role role, Town town, building_protoItem row, int at, byte direction, params TownBuilding[] without)
    {
        var taken = town.Buildings.Except(without).SelectMany(other => Tiles(role.TypeRow(other.Type), other.Tile, other.Direction)).Concat(town.BoxTiles).ToHashSet();
        var land = role.Game.Table<topographic_grid_proto>();
        var areas = new HashSet<int>();
        foreach (var tile in Tiles(row, at, direction))
        {
            if (taken.Contains(tile) || land.FindById(tile) is not { valid: 1 } ground || !row.ownarea.Contains(ground.own_area)) return false;
            areas.Add(ground.own_area);
        }
        return areas.Count == 1;
    }

    public static ((int X, int Y) From, (int X, int Y) To) Bounds(Game game)
    {
        int[] tiles = [.. game.Table<topographic_grid_proto>()._table.Select(static row => row.Number)];
        return ((tiles.Min(static tile => tile / Row), tiles.Min(static tile => tile % Row)), (tiles.Max(static tile => tile / Row), tiles.Max(static tile => tile % Row)));
    }

    /// <summary>Returns the nearest free position for a building. Throws an exception if there is none.</summary>
    /// <param name="near">Null for the initial position of the building's type.</param>
    public static int FindFreePosition(Role role, Town town, building_protoItem row, int? near = null) =>
        TryFindFreePosition(role, town, row, near ?? row.init_pos) ?? throw new InvalidDataException($"there is no room for the building {row.id}");

    /// <summary>Returns the nearest free position for a building, or null if there is none.</summary>
    public static int? TryFindFreePosition(Role role, Town town, building_protoItem row, int near)
    {
        var (x, y) = Math.DivRem(near, Row);
        return role.Game.Table<topographic_grid_proto>()._table.Select(static tile => tile.Number)
            .OrderBy(tile => Math.Max(Math.Abs(tile / Row - x), Math.Abs(tile % Row - y))).ThenBy(static tile => tile)
            .Where(tile => Fits(role, town, row, tile, 1)).Select(static tile => (int?)tile).FirstOrDefault();
    }
}
