namespace Client;

/// <summary>Finds the triangles of the town's floor that belong to each tile. Also works if the mesh is not a regular grid.</summary>
public sealed class GridMeshUVData : Component
{
    public Vector2[] origionUVs { get; private set; } = [];
    public Vector2[] newUVs { get; private set; } = [];
    public List<MapingTile> p_mapping { get; } = [];

    /// <param name="p_index">The tile's position in the grid, with x and y combined in one number.</param>
    /// <param name="p_trangles">The vertex indices of the tile's triangles, three for each triangle.</param>
    public readonly record struct MapingTile(int p_index, List<int> p_trangles);

    readonly Dictionary<int, MapingTile> tilesByIndex = [];

    public MapingTile GetMapingByIndex(int coordinate)
    {
        if (tilesByIndex.TryGetValue(coordinate, out var known)) return known;
        p_mapping.Add(tilesByIndex[coordinate] = new MapingTile(coordinate, []));
        return p_mapping[^1];
    }

    /// <summary>
    /// Returns each triangle of a mesh and the tile to which it belongs. A triangle that shares a vertex with the previous one belongs to the same
    /// tile.
    /// </summary>
    /// <param name="tileAt">Returns the tile at a position of the mesh.</param>
    internal static IEnumerable<(int Tile, int[] Triangle)> TilesOf(Mesh mesh, Func<Vector3, int> tileAt)
    {
        var (tile, previous) = (0, Array.Empty<int>());
        foreach (var triangle in mesh.Indices.Chunk(3))
        {
            if (!Array.Exists(triangle, previous.Contains))
            {
                var (a, b, c) = (mesh.Vertices[triangle[0]].Position, mesh.Vertices[triangle[1]].Position, mesh.Vertices[triangle[2]].Position);
                tile = tileAt(((a + b) / 2 + c) / 2);
            }
            yield return (tile, triangle);
            previous = triangle;
        }
    }

    public void SaveMeshUVmap()
    {
        if (Node.Get<MeshView>()?.Mesh is not { } mesh) return;
        origionUVs = [.. mesh.Vertices.Select(vertex => vertex.Uv)];
        newUVs = [.. origionUVs];
        p_mapping.Clear();
        tilesByIndex.Clear();
        foreach (var (tile, triangle) in TilesOf(mesh, position => GetVerticeIndex(Node.ToWorld(position)))) GetMapingByIndex(tile).p_trangles.AddRange(triangle);
    }

    static int GetVerticeIndex(Vector3 worldPos) =>
        BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(worldPos));
}
