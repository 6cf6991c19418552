namespace Client;

/// <summary>Shows how dangerous each tile of the town is, as a coloured grid. Only scripts use it.</summary>
public sealed class BuildingGrid
{
    const int CornersPerCell = 4, TilesPerSide = BuildingCityManager.MAP_WIDTH;

    readonly List<BuildingGridCell> m_grids = [];
    readonly Node m_gridGo;
    readonly MeshView m_meshFilter;

    public BuildingGrid(Node parent)
    {
        m_gridGo = new Node("BuildingGrid", parent);
        m_meshFilter = m_gridGo.Add(new MeshView { Material = new Material("Wox/scene/MapGrid"), CastsShadow = false });
    }

    [ForScripts] public void CreateGridCells()
    {
        m_grids.Clear();
        for (var x = 1; x <= TilesPerSide; x++)
        {
            for (var y = 1; y <= BuildingCityManager.MAP_HEIGHT; y++)
                m_grids.Add(new BuildingGridCell(BuildingCityManager.GetTitleVectorToCoordinatePos(new(x, y))));
        }
        foreach (var cell in m_grids) cell.CreateMesh();
        var count = m_grids.Count * CornersPerCell;
        Vertex[] vertices = [.. m_grids.SelectMany(cell => cell.p_vertices.Zip(cell.p_colors,
            (position, color) => new Vertex { Position = position - m_gridGo.Position, Normal = Vector3.UnitY, Color = color }))];
        m_meshFilter.Mesh = new Mesh("city grid", vertices, GenerateCachedIndexBuffer(count, count / 2 * 3));
    }

    /// <summary>Returns the indices of two triangles for each group of four vertices.</summary>
    public static int[] GenerateCachedIndexBuffer(int vertexCount, int indexCount)
    {
        var indices = new List<int>(indexCount);
        for (var v = 0; v < vertexCount && indices.Count < indexCount; v += CornersPerCell) indices.AddRange([v + 2, v + 1, v, v, v + 3, v + 2]);
        return [.. indices];
    }

    /// <summary>Returns the vertex indices for a grid whose neighbouring tiles share their corners.</summary>
    [ForScripts] public static int[] GetTriangles()
    {
        const int row = TilesPerSide + 1;
        return [.. Enumerable.Range(0, TilesPerSide * BuildingCityManager.MAP_HEIGHT).Select(static tile => tile / TilesPerSide * row + tile % TilesPerSide)
            .SelectMany(static b => (int[])[b, b + row + 1, b + 1, b, b + row, b + row + 1])];
    }
}

/// <param name="p_pos">The tile's coordinate, encoded as one number: x * 1000 + y.</param>
public sealed class BuildingGridCell(int p_pos)
{
    public Vector3[] p_vertices { get; private set; } = [];
    public Color[] p_colors { get; private set; } = [];

    public void CreateMesh()
    {
        var corner = BuildingCityManager.Instance.GetTilePosToWorldPos(p_pos);
        p_vertices = [corner, corner + Vector3.UnitX, corner + new Vector3(1, 0, 1), corner + Vector3.UnitZ];
        var shade = (byte)Math.Clamp(BuildingCityManager.Instance.GetTilePosDangerRate(p_pos), 0, byte.MaxValue);
        p_colors = [.. Enumerable.Repeat(new Color(shade, shade, shade, byte.MaxValue), p_vertices.Length)];
    }
}
