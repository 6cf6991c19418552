using System.Numerics;

namespace Client;

/// <summary>A ground mesh whose tiles take their parts of one picture, each on its own.</summary>
sealed class FloorTiles
{
    readonly Mesh mesh;
    readonly Vector2[] origionUVs;
    readonly Dictionary<int, List<int>> m_mapping = [];

    public FloorTiles(Node node, Picture picture)
    {
        var view = node.Get<MeshView>()!;
        view.Material = view.Material!.Copy();
        view.Material.SetTexture("_MainTex", picture);
        mesh = view.Mesh = new Mesh(node.Name) { Vertices = [.. view.Mesh!.Vertices], Indices = view.Mesh.Indices };
        origionUVs = Array.ConvertAll(mesh.Vertices, static vertex => vertex.Uv);
        Map(node);
    }

    /// <summary>Their coordinates.</summary>
    public IEnumerable<int> All => m_mapping.Keys;

    /// <param name="place">Where in the picture a corner lies, by where the mesh has it.</param>
    public void Paint(int tile, Func<Vector2, Vector2> place)
    {
        foreach (var corner in m_mapping.GetValueOrDefault(tile, [])) mesh.Vertices[corner].Uv = place(origionUVs[corner]);
    }

    public void Show() => mesh.Changed();

    /// <summary>Triangles that share a corner with the one before belong to its tile.</summary>
    void Map(Node node)
    {
        int[] last = [];
        List<int> corners = [];
        foreach (var triangle in mesh.Indices.Chunk(3))
        {
            if (!triangle.Intersect(last).Any())
            {
                var (a, b, c) = (mesh.Vertices[triangle[0]].Position, mesh.Vertices[triangle[1]].Position, mesh.Vertices[triangle[2]].Position);
                var place = Vector3.Transform(((a + b) / 2 + c) / 2, node.Matrix);
                var tile = BuildingCityManager.GetTitleVectorToCoordinatePos(BuildingCityManager.Instance.GetWorldPosToTitlePos(place));
                if (!m_mapping.TryGetValue(tile, out corners!)) m_mapping[tile] = corners = [];
            }
            corners.AddRange(triangle);
            last = triangle;
        }
    }
}
