namespace Client;

// Converts between plots and positions. The plots are hexagons with an edge, not a corner, in the north. Every second column is shifted by half a
// plot.
public sealed partial class GuildTerritoryCityManager
{
    public const float CELL_BORDER = 0.9f, GRID_WIDTH = 1.35f, GRID_HEIGHT = 0.7794228f;
    public const float TEMP_1 = 0.6075f, TEMP_2 = 1.215f;
    public const int MAP_WIDTH = 140, MAP_HEIGHT = 140;

    Vector3 Origin => m_facilityposfrom?.Position ?? Vector3.Zero;

    public static Vector2Int GetTitleCoordinateToVectorPos(int position) => BuildingCityManager.GetTitleCoordinateToVectorPos(position);
    public static int GetTitleVectorToCoordinatePos(Vector2Int tile) => BuildingCityManager.GetTitleVectorToCoordinatePos(tile);

    public Vector3 GetTilePosToWorldPos(int position) => GetTilePosToWorldPos(GetTitleCoordinateToVectorPos(position));

    /// <summary>Returns the world position of a plot's centre.</summary>
    public Vector3 GetTilePosToWorldPos(Vector2Int tile)
    {
        var offset = new Vector3(tile.x * GRID_WIDTH, 0, tile.y * GRID_HEIGHT * 2 + (IsOdd(tile.x) ? GRID_HEIGHT : 0));
        return (Origin - offset) with { Y = m_areaheightform?.Position.Y ?? 0 };
    }

    /// <summary>Returns the plot at a world position, or the nearest one for positions outside the grid.</summary>
    public Vector2Int GetWorldPosToTitlePos(Vector3 worldPos)
    {
        var way = Origin - worldPos;
        var (column, half) = ((int)(way.X / GRID_WIDTH), (int)(way.Z / GRID_HEIGHT));
        // The plots are hexagons. So far, column and half only identify a rectangle that contains the position. The border between two plots crosses
        // this rectangle diagonally. If the position is beyond the border, the position belongs to the next column.
        var (x, z) = ((way.X - column * GRID_WIDTH) * GRID_WIDTH, (way.Z - half * GRID_HEIGHT) * GRID_HEIGHT);
        if (IsOdd(column + half) ? x - z > TEMP_1 : x + z > TEMP_2) column++;
        return new(Math.Clamp(column, 1, MAP_WIDTH), Math.Clamp((half + (IsOdd(column) ? 0 : 1)) / 2, 1, MAP_HEIGHT));
    }

    public void SetFloorState(int position, GuildTerritoryDefine.GuildTerritoryState state) => m_territoryfloor?.SetFloorState(position, (int)state);

    static bool IsOdd(int number) => (number & 1) != 0;
}
