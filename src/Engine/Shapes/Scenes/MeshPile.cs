using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Collects quads and whole meshes to be drawn as one.</summary>
public sealed class MeshPile
{
    readonly List<Vertex> vertices = [];
    readonly List<int> indices = [];

    public bool IsEmpty => indices.Count == 0;

    /// <summary>Of the points to come: how much of their colour they keep in any light.</summary>
    public byte Glow { get; set; }
    /// <summary>Of the points to come, when they are ground: how little shadows darken them.</summary>
    public byte Shine { get; set; }

    /// <summary>Moves most of what the player sees, and mostly once: before the compiler sees that it pays.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(Mesh mesh, in Matrix4x4 place)
    {
        var first = vertices.Count;
        CollectionsMarshal.SetCount(vertices, first + mesh.Vertices.Length);
        var placed = CollectionsMarshal.AsSpan(vertices)[first..];
        mesh.Vertices.CopyTo(placed);
        foreach (ref var vertex in placed)
        {
            vertex.Position = Vector3.Transform(vertex.Position, place);
            // Scenery is scaled evenly, so normals need no inverse.
            vertex.Normal = Turn(vertex.Normal, place);
            vertex.Hull = Turn(vertex.Hull, place);
        }
        // A mirrored place turns faces inside out.
        var (second, third) = place.GetDeterminant() < 0 ? (2, 1) : (1, 2);
        var start = indices.Count;
        CollectionsMarshal.SetCount(indices, start + mesh.Indices.Length / 3 * 3);
        var corners = CollectionsMarshal.AsSpan(indices)[start..];
        for (var i = 0; i < corners.Length; i += 3)
            (corners[i], corners[i + 1], corners[i + 2]) = (first + mesh.Indices[i], first + mesh.Indices[i + second], first + mesh.Indices[i + third]);
    }

    static Vector3 Turn(Vector3 direction, in Matrix4x4 place)
    {
        direction = Vector3.TransformNormal(direction, place);
        return direction.LengthSquared() > 1e-12f ? Vector3.Normalize(direction) : direction;
    }

    public int AddPoint(Vector3 position, Color color)
    {
        vertices.Add(new Vertex { Position = position, Normal = Vector3.UnitY, Hull = Vector3.UnitY, Color = color, Weight = 255, Glow = Glow, Shine = Shine });
        return vertices.Count - 1;
    }

    /// <summary>A flat piece of ground; the corners run clockwise as seen from above.</summary>
    public void AddFlat(float height, Color color, params ReadOnlySpan<Vector2> corners)
    {
        var first = vertices.Count;
        foreach (var corner in corners) AddPoint(new Vector3(corner.X, height, corner.Y), color);
        for (var i = 2; i < corners.Length; i++) AddTriangle(first, first + i - 1, first + i);
    }

    /// <summary>A flat piece of ground whose whole outline can be seen from its middle.</summary>
    public void AddStar(float height, Color color, Vector2 middle, ReadOnlySpan<Vector2> outline)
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

    /// <summary>Sorts flat triangles by their height; those that lie equally high keep their order.</summary>
    public void PutHighestFirst()
    {
        int[] triangles = [.. Enumerable.Range(0, indices.Count / 3).OrderByDescending(i => vertices[indices[3 * i]].Position.Y)];
        int[] before = [.. indices];
        indices.Clear();
        foreach (var i in triangles) indices.AddRange(before.AsSpan(3 * i, 3));
    }

    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh(name) { Vertices = [.. vertices], Indices = [.. indices] };
        mesh.Changed();
        return mesh;
    }
}
