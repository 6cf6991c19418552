using System.Numerics;

namespace Client;

/// <summary>Says which triangles of the city's floor belong to which tile, for floors whose mesh is no plain grid.</summary>
public sealed class GridMeshUVData : Component
{
    public Vector2[] origionUVs { get; private set; } = [];
    public Vector2[] newUVs { get; private set; } = [];
    public List<MapingTile> p_mapping { get; } = [];

    /// <param name="p_index">The tile's coordinate.</param>
    /// <param name="p_trangles">Vertices of its triangles, three by three.</param>
    public readonly record struct MapingTile(int p_index, List<int> p_trangles);

    public MapingTile GetMapingByIndex(int coordinate)
    {
        var known = p_mapping.FindIndex(tile => tile.p_index == coordinate);
        if (known >= 0) return p_mapping[known];
        p_mapping.Add(new MapingTile(coordinate, []));
        return p_mapping[^1];
    }

    /// <summary>Triangles that hang together count as one tile, that of the first.</summary>
    public void SaveMeshUVmap()
    {
        if (Node.Get<MeshView>()?.Mesh is not { } mesh) return;
        origionUVs = [.. mesh.Vertices.Select(vertex => vertex.Uv)];
        newUVs = [.. origionUVs];
        p_mapping.Clear();
        var (tile, last) = (default(MapingTile), Array.Empty<int>());
        foreach (var triangle in mesh.Indices.Chunk(3))
        {
            if (!triangle.Intersect(last).Any())
            {
                Vector3[] at = [.. triangle.Select(index => mesh.Vertices[index].Position)];
                tile = GetMapingByIndex(GetVerticeIndex(Node.ToWorld(((at[0] + at[1]) / 2 + at[2]) / 2)));
            }
            tile.p_trangles.AddRange(triangle);
            last = triangle;
        }
    }

    static int GetVerticeIndex(Vector3 worldPos) => BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(worldPos));
}
