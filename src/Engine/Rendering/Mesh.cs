using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A vertex of a mesh. In a mesh with bones, it follows up to two of them. Bone and Bone2 are their indices in <see cref="SkinView.Bones"/>.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector3 Position;
    public Vector3 Normal;
    /// <summary>
    /// The direction in which the outline extends from the vertex. All vertices at the same point share it, so that the outline has no gaps.
    /// </summary>
    public Vector3 OutlineNormal;
    public Vector2 Uv;
    public Color Color;
    /// <summary>How much of the colour ignores the lighting: 0 for nothing, 255 for all of it.</summary>
    public byte Glow;
    /// <summary>The strength of the sharp highlight.</summary>
    public byte Shine;
    /// <summary>The width of the outline, relative to its usual width: 0 for no outline, 255 for the full width.</summary>
    public byte Ink;
    public byte Bone;
    /// <summary>In a mesh with bones, the index of the second bone. In other meshes, how strongly the wind bends this vertex.</summary>
    public byte Bone2;
    /// <summary>The weight of the first bone, from 0 to 255. The second bone has the rest.</summary>
    public byte Weight;
}

/// <summary>
/// A mesh of triangles. Seen from the front, their corners are in clockwise order. Call <see cref="Changed"/> after editing, so that the renderer
/// uploads the mesh again.
/// </summary>
public sealed class Mesh(string name = "")
{
    public Mesh(string name, Vertex[] vertices, int[] indices) : this(name)
    {
        (Vertices, Indices) = (vertices, indices);
        Changed();
    }

    public string Name { get; } = name;
    public Vertex[] Vertices { get; set; } = [];
    public int[] Indices { get; set; } = [];
    public Bounds Bounds { get; private set; }
    public int Version { get; private set; }
    /// <summary>Whether the wind bends parts of the mesh. Only relevant for meshes without bones.</summary>
    public bool BendsInWind { get; private set; }

    /// <summary>The renderer's data for this mesh.</summary>
    public object? Handle { get; set; }

    public void Changed()
    {
        Version++;
        var bounds = Bounds.Empty;
        BendsInWind = false;
        foreach (ref readonly var vertex in Vertices.AsSpan())
        {
            bounds = bounds.Union(vertex.Position);
            BendsInWind |= vertex.Bone2 != 0;
        }
        Bounds = Vertices.Length == 0 ? default : bounds;
    }

    /// <summary>
    /// Returns the distance along a world-space ray to the nearest triangle that it hits, on the front or on the back. Null if the ray hits none.
    /// </summary>
    public float? Hit(in Ray ray, in Matrix4x4 matrix)
    {
        if (!Matrix4x4.Invert(matrix, out var toLocal)) return null;
        var local = new Ray(Vector3.Transform(ray.Origin, toLocal), Vector3.TransformNormal(ray.Direction, toLocal));
        float? nearest = null;
        for (var i = 0; i + 2 < Indices.Length; i += 3)
        {
            if (local.DistanceToTriangle(Vertices[Indices[i]].Position, Vertices[Indices[i + 1]].Position, Vertices[Indices[i + 2]].Position) is { } at && !(at >= nearest))
                nearest = at;
        }
        return nearest;
    }
}

public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public static readonly Bounds Empty = new(new Vector3(float.MaxValue), new Vector3(float.MinValue));

    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public bool Overlaps(Bounds other) =>
        Vector3.LessThanOrEqualAll(Min, other.Max) && Vector3.LessThanOrEqualAll(other.Min, Max);
    public Bounds Union(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Bounds Union(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));
}
