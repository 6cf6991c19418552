namespace Client;

/// <summary>A mesh for the ground, on which each tile shows a different part of the same texture.</summary>
sealed class FloorTiles
{
    readonly Mesh mesh;
    readonly Vector2[] origionUVs;
    readonly Dictionary<int, List<int>> m_mapping;
    readonly HashSet<int> holes = [];

    public FloorTiles(Node node, Picture picture)
    {
        var view = node.Get<MeshView>()!;
        view.Material = view.Material!.Copy();
        view.Material.SetTexture("_MainTex", picture);
        mesh = view.Mesh = new Mesh(node.Name) { Vertices = [.. view.Mesh!.Vertices], Indices = view.Mesh.Indices };
        origionUVs = Array.ConvertAll(mesh.Vertices, static vertex => vertex.Uv);
        var known = node.GetOrAdd<GridMeshUVData>();
        if (known.p_mapping.Count == 0) known.SaveMeshUVmap();
        m_mapping = known.p_mapping.ToDictionary(tile => tile.p_index, tile => tile.p_trangles);
    }

    public IEnumerable<int> All => m_mapping.Keys;

    /// <summary>Changes the part of the texture that a tile shows.</summary>
    /// <param name="convert">Converts a vertex's original texture coordinate to the new one.</param>
    public void Paint(int tile, Func<Vector2, Vector2> convert)
    {
        foreach (var corner in m_mapping.GetValueOrDefault(tile, [])) mesh.Vertices[corner].Uv = convert(origionUVs[corner]);
    }

    /// <summary>Removes a tile from the mesh or adds it again. The grass below is visible through removed tiles.</summary>
    public void SetHole(int tile, bool isHole)
    {
        if (isHole) holes.Add(tile);
        else holes.Remove(tile);
    }

    public void Show()
    {
        mesh.Indices = [.. m_mapping.Where(tile => !holes.Contains(tile.Key)).SelectMany(static tile => tile.Value)];
        mesh.Changed();
    }
}
