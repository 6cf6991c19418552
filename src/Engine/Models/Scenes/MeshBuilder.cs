using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Builds one mesh from points and triangles, or from whole meshes.</summary>
public sealed class MeshBuilder
{
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];

    /// <summary>The glow of the vertices that are added next: how much of their colour remains visible regardless of the lighting.</summary>
    public byte Glow { get; set; }
    /// <summary>The shininess of the points that are added next. Shadows are weaker on shiny ground, such as water.</summary>
    public byte Shine { get; set; }

    public static Mesh Merge(string name, List<(Mesh Mesh, Matrix4x4 Place)> things)
    {
        // Allocates the arrays in their final size. Lists that grow would create several times as much garbage.
        var vertices = new Vertex[things.Sum(static thing => thing.Mesh.Vertices.Length)];
        var indices = new int[things.Sum(static thing => thing.Mesh.Indices.Length / 3 * 3)];
        var (first, start) = (0, 0);
        foreach (var (mesh, transform) in things)
        {
            Put(mesh, transform, first, vertices.AsSpan(first, mesh.Vertices.Length), indices.AsSpan(start, mesh.Indices.Length / 3 * 3));
            first += mesh.Vertices.Length;
            start += mesh.Indices.Length / 3 * 3;
        }
        return new Mesh(name, vertices, indices);
    }

    /// <summary>
    /// Compiled with full optimisation from the first call. This method builds most of the scenery, but usually runs too briefly for the runtime to
    /// optimise it by itself.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Put(Mesh mesh, in Matrix4x4 transform, int first, Span<Vertex> placed, Span<int> corners)
    {
        mesh.Vertices.CopyTo(placed);
        foreach (ref var vertex in placed)
        {
            vertex.Position = Vector3.Transform(vertex.Position, transform);
            // Transforms normals without an inverse matrix, since scenery is scaled uniformly.
            vertex.Normal = Turn(vertex.Normal, transform);
            vertex.OutlineNormal = Turn(vertex.OutlineNormal, transform);
        }
        // Swaps two corners if the transform mirrors the mesh, since that turns faces inside out.
        var (second, third) = transform.GetDeterminant() < 0 ? (2, 1) : (1, 2);
        for (var i = 0; i < corners.Length; i += 3)
            (corners[i], corners[i + 1], corners[i + 2]) = (first + mesh.Indices[i], first + mesh.Indices[i + second], first + mesh.Indices[i + third]);
    }

    static Vector3 Turn(Vector3 direction, in Matrix4x4 transform)
    {
        direction = Vector3.TransformNormal(direction, transform);
        return direction.LengthSquared() > 1e-12f ? Vector3.Normalize(direction) : direction;
    }

    public int AddPoint(Vector3 position, Color color)
    {
        vertices.Add(new Vertex { Position = position, Normal = Vector3.UnitY, OutlineNormal = Vector3.UnitY, Color = color, Weight = 255, Glow = Glow, Shine = Shine });
        return vertices.Count - 1;
    }

    /// <summary>Adds a flat, convex piece of ground. The corners must be in clockwise order, as seen from above.</summary>
    public void AddPolygon(float height, Color color, params ReadOnlySpan<Vector2> corners)
    {
        var first = vertices.Count;
        foreach (var corner in corners) AddPoint(new Vector3(corner.X, height, corner.Y), color);
        for (var i = 2; i < corners.Length; i++) AddTriangle(first, first + i - 1, first + i);
    }

    /// <summary>Adds a flat piece of ground whose whole outline is visible from its centre.</summary>
    public void AddFan(float height, Color color, Vector2 middle, ReadOnlySpan<Vector2> outline)
    {
        var center = AddPoint(new Vector3(middle.X, height, middle.Y), color);
        foreach (var corner in outline) AddPoint(new Vector3(corner.X, height, corner.Y), color);
        for (var i = 0; i < outline.Length; i++) AddTriangle(center, center + 1 + i, center + 1 + (i + 1) % outline.Length);
    }

    public void AddTriangle(int a, int b, int c)
    {
        indices.Add(a);
        indices.Add(b);
        indices.Add(c);
    }

    /// <summary>Triangles at the same height keep their order. All triangles must be horizontal.</summary>
    public void SortHighestFirst()
    {
        int[] triangles = [.. Enumerable.Range(0, indices.Count / 3).OrderByDescending(i => vertices[indices[3 * i]].Position.Y)];
        int[] before = [.. indices];
        indices.Clear();
        foreach (var i in triangles) indices.AddRange(before.AsSpan(3 * i, 3));
    }

    public Mesh ToMesh(string name) => new(name, [.. vertices], [.. indices]);
}
