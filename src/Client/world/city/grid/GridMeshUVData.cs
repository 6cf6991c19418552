namespace Client;

/// <summary>Assigns the triangles of the town's floor to tiles. Also works for a mesh that is no regular grid.</summary>
public sealed class GridMeshUVData : Component
{
    public Vector2[] origionUVs { get; private set; } = [];
    public Vector2[] newUVs { get; private set; } = [];
    public List<MapingTile> p_mapping { get; } = [];

    /// <param name="p_index">The tile's coordinate.</param>
    /// <param name="p_trangles">The vertex indices of its triangles, three for each.</param>
    public readonly record struct MapingTile(int p_index, List<int> p_trangles);

    readonly Dictionary<int, MapingTile> byIndex = [];

    public MapingTile GetMapingByIndex(int coordinate)
    {
        if (byIndex.TryGetValue(coordinate, out var known)) return known;
        p_mapping.Add(byIndex[coordinate] = new MapingTile(coordinate, []));
        return p_mapping[^1];
    }

    /// <summary>Assigns the triangles to tiles. A triangle that shares a vertex with the previous one belongs to the same tile.</summary>
    public void SaveMeshUVmap()
    {
        if (Node.Get<MeshView>()?.Mesh is not { } mesh) return;
        origionUVs = [.. mesh.Vertices.Select(vertex => vertex.Uv)];
        newUVs = [.. origionUVs];
        p_mapping.Clear();
        byIndex.Clear();
        var tile = default(MapingTile);
        ReadOnlySpan<int> last = [];
        for (var i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            var triangle = mesh.Indices.AsSpan(i, 3);
            if (!triangle.ContainsAny(last))
            {
                var (a, b, c) = (mesh.Vertices[triangle[0]].Position, mesh.Vertices[triangle[1]].Position, mesh.Vertices[triangle[2]].Position);
                tile = GetMapingByIndex(GetVerticeIndex(Node.ToWorld(((a + b) / 2 + c) / 2)));
            }
            tile.p_trangles.AddRange(triangle);
            last = triangle;
        }
    }

    static int GetVerticeIndex(Vector3 worldPos) => BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(worldPos));
}
