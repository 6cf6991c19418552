namespace Client;

/// <summary>Shows the floors of all plots as a single mesh. The texture has four quarters, one for each state of a plot.</summary>
public sealed class GuildTerritoryFloor : WoxComponent
{
    const int TextureSize = 512;
    const float Half = 0.5f;

    readonly Dictionary<int, List<int>> m_mapping = [];
    Vector2[] origionUVs = [];
    Mesh? mesh;

    /// <summary>Finds out which triangles of the mesh belong to each plot.</summary>
    public void InitFloor()
    {
        if (mesh is not null) return;
        var view = Node.Get<MeshView>()!;
        view.Material = view.Material!.Copy();
        view.Material.SetTexture("_MainTex", new Picture("territoryfloor", TextureSize, TextureSize));
        view.CastsShadow = false;
        mesh = view.Mesh = new Mesh(Node.Name) { Vertices = [.. view.Mesh!.Vertices], Indices = view.Mesh.Indices };
        origionUVs = Array.ConvertAll(mesh.Vertices, static vertex => vertex.Uv);
        foreach (var (plot, triangle) in GridMeshUVData.TilesOf(mesh, position => GetVerticeIndex(ChangeToWorldPos(position))))
        {
            if (!m_mapping.TryGetValue(plot, out var vertices)) m_mapping[plot] = vertices = [];
            vertices.AddRange(triangle);
        }
    }

    public void SetFloorState(int index, int state)
    {
        if (mesh is null || !m_mapping.TryGetValue(index, out var vertices)) return;
        foreach (var vertex in vertices) mesh.Vertices[vertex].Uv = GetUVByState(state, origionUVs[vertex]);
        mesh.Changed();
    }

    /// <summary>Returns the texture coordinates for the state of a plot. Each state uses one quarter of the texture.</summary>
    public static Vector2 GetUVByState(int state, Vector2 uv) => new((uv.X + state % 2) * Half, state / 2 * Half + (1 - uv.Y) * Half);

    public Vector3 ChangeToWorldPos(Vector3 local) => Node.ToWorld(local);

    static int GetVerticeIndex(Vector3 worldPos) =>
        GuildTerritoryCityManager.GetTitleVectorToCoordinatePos(GuildTerritoryCityManager.Instance.GetWorldPosToTitlePos(worldPos));
}

public sealed class GuildTerritoryFloorChoose : WoxComponent
{
    public void Init() => Node.Active = false;

    public void SetChoosed(int index, bool choosed)
    {
        Node.Active = choosed;
        if (choosed) Node.Position = GuildTerritoryCityManager.Instance.GetTilePosToWorldPos(index);
    }
}
