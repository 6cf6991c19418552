namespace Client;

// Converts between tiles and world positions. The map has 140 × 140 tiles. A tile's coordinate is a single number: x * 1000 + y.
public sealed partial class BuildingCityManager
{
    public const float GRID_SIZE = 1;
    public const int MAP_WIDTH = 140;
    public const int MAP_HEIGHT = 140;
    public const int COORDINATE_CHANGE_VALUE = 1000;

    const float Half = 0.5f;

    /// <summary>The world position of the map's corner, which is the outer corner of tile (1, 1).</summary>
    Vector3 Origin => m_buildingposfrom?.Position ?? Vector3.Zero;

    public static int GetTitleVectorToCoordinatePos(Vector2Int tile) => tile.x * COORDINATE_CHANGE_VALUE + tile.y;
    public static Vector2Int GetTitleCoordinateToVectorPos(int coordinate) => new(coordinate / COORDINATE_CHANGE_VALUE, coordinate % COORDINATE_CHANGE_VALUE);
    public static bool IsOnMap(Vector2Int tile) => tile is { x: >= 1 and <= MAP_WIDTH, y: >= 1 and <= MAP_HEIGHT };

    /// <summary>Returns the world position of a tile's corner, at the height of the ground there.</summary>
    public Vector3 GetTilePosToWorldPos(Vector2Int tile) => (Origin + new Vector3(tile.x - 1, 0, tile.y - 1) * GRID_SIZE) with { Y = GetTileWorldHeight(tile) };
    public Vector3 GetTilePosToWorldPos(int coordinate) => GetTilePosToWorldPos(GetTitleCoordinateToVectorPos(coordinate));

    /// <summary>Returns the world position of the centre of a rectangle of tiles.</summary>
    public Vector3 GetBuildingTilePosToWorldPos(Vector2Int tile, Vector2Int size) => GetTilePosToWorldPos(tile) + HalfOf(size);
    public Vector3 GetBuildingWorldPos(BuildingVo building) => GetBuildingTilePosToWorldPos(GetTitleCoordinateToVectorPos(building.p_start_coordinate), building.P_size);
    public Vector3 GetZombiePosToWorldPos(int pos) => GetTilePosToWorldPos(pos) + HalfOf(new(1, 1));

    /// <summary>Returns the tile at a world position, or the nearest tile for positions outside the map.</summary>
    public Vector2Int GetWorldPosToTitlePos(Vector3 worldPos) => new(TileOf(worldPos.X - Origin.X, MAP_WIDTH), TileOf(worldPos.Z - Origin.Z, MAP_HEIGHT));

    /// <summary>Returns the corner tile (with the lowest x and y) of a building whose centre is at the given world position.</summary>
    public Vector2Int GetBuildingWorldToTitlePos(Vector3 worldPos, Vector2Int titlesize) => GetWorldPosToTitlePos(worldPos - HalfOf(titlesize));

    /// <summary>Returns all tiles of a rectangle, ordered by x and then by y.</summary>
    public static List<int> GetTiles(Vector2Int start, Vector2Int size)
    {
        var tiles = new List<int>(Math.Max(0, size.x * size.y));
        for (var x = 0; x < size.x; x++)
        {
            for (var y = 0; y < size.y; y++) tiles.Add(GetTitleVectorToCoordinatePos(start + new Vector2Int(x, y)));
        }
        return tiles;
    }

    /// <summary>Returns the tiles around a rectangle, except tiles outside the map.</summary>
    public static List<int> GetBuildingRoundArea(Vector2Int start, Vector2Int size, int rim) =>
        TilesAround(start, size, rim, static (besideX, besideY) => besideX || besideY);

    /// <summary>Returns the tiles around a rectangle, except the tiles at its corners.</summary>
    public static List<int> GetBuildingRoundEdgeArea(Vector2Int start, Vector2Int size, int rim) =>
        TilesAround(start, size, rim, static (besideX, besideY) => besideX != besideY);

    static List<int> TilesAround(Vector2Int start, Vector2Int size, int rim, Func<bool, bool, bool> belongs)
    {
        var tiles = new List<int>();
        for (var x = start.x - rim; x < start.x + size.x + rim; x++)
        {
            for (var y = start.y - rim; y < start.y + size.y + rim; y++)
            {
                var (besideX, besideY) = (x < start.x || x >= start.x + size.x, y < start.y || y >= start.y + size.y);
                if (belongs(besideX, besideY) && IsOnMap(new(x, y))) tiles.Add(GetTitleVectorToCoordinatePos(new(x, y)));
            }
        }
        return tiles;
    }

    static Vector3 HalfOf(Vector2Int size) => new Vector3(size.x, 0, size.y) * Half * GRID_SIZE;
    static int TileOf(float distance, int max) => Math.Clamp((int)MathF.Ceiling(distance / GRID_SIZE), 1, max);

    public float GetTileWorldHeight(Vector2Int tile) => m_areaheights.ElementAtOrDefault(GetTileHeightType(tile) - 1);

    /// <summary>
    /// Returns the height level of a tile's ground, counted from 1. If the table has no row for the tile, determines the level from the scene.
    /// </summary>
    public int GetTileHeightType(Vector2Int tile) =>
        RowOf(tile)?.own_area_height ?? GetTileHeightTypeByHeight(Origin + new Vector3(tile.x - 1, 0, tile.y - 1) * GRID_SIZE);

    public int GetTileHeightTypeByHeight(Vector3 point) => LevelUnder(new Ray(point, view.m_cameraTagDir)) + 1;

    /// <summary>Returns the plane of the ground that a ray hits. If the ray hits no ground, returns the plane of the lowest level.</summary>
    public Plane GetPlane(Ray ray) => m_buildingPlanes.Count > 0 ? m_buildingPlanes[LevelUnder(ray)] : new Plane(Vector3.UnitY, 0);

    int LevelUnder(Ray ray)
    {
        if (m_planeGos.Count < 2 || CameraManager.Instance.GetWorldCamera() is not { } camera) return 0;
        var hit = World.Current.Service<Colliders>().First(ray with { Direction = Vector3.Normalize(ray.Direction) }, camera.Far - camera.Near, Layers.Mask(Layer.Gound));
        return Math.Max(0, m_planeGos.IndexOf(hit?.Node!));
    }
}
