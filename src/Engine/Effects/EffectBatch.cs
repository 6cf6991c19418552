using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a picture that is added to what lies behind it, unlit and without fog.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct SparkVertex
{
    public Vector3 Position;
    /// <summary>Place in <see cref="EffectSprites.Atlas"/>.</summary>
    public Vector2 Uv;
    /// <summary>Already multiplied by its strength; the alpha plays no part.</summary>
    public Color Color;
}

/// <summary>The one light of a spell. It brightens the scene and has no body of its own.</summary>
public readonly record struct Flash(Vector3 Position, float Reach, Vector3 Color);

/// <summary>Triangles that grow without new allocations once the lists are large enough.</summary>
public sealed class TriangleList<T> where T : unmanaged
{
    public T[] Vertices = new T[256];
    public int VertexCount;
    public int[] Indices = new int[384];
    public int IndexCount;

    public void Clear() => VertexCount = IndexCount = 0;

    /// <summary>Room for vertices; the result says where the first one lies.</summary>
    public int Grow(int vertices, int indices)
    {
        var first = VertexCount;
        VertexCount += vertices;
        if (VertexCount > Vertices.Length) Array.Resize(ref Vertices, Math.Max(VertexCount, Vertices.Length * 2));
        if (IndexCount + indices > Indices.Length) Array.Resize(ref Indices, Math.Max(IndexCount + indices, Indices.Length * 2));
        return first;
    }

    public void Triangle(int a, int b, int c)
    {
        Indices[IndexCount++] = a;
        Indices[IndexCount++] = b;
        Indices[IndexCount++] = c;
    }
}

/// <summary>
/// All effects of one view. The renderer begins it with the camera's place, lets every <see cref="EffectView"/> draw,
/// and then draws two lists: <see cref="Solid"/> with the other bodies, <see cref="Sparks"/> after everything solid,
/// added, seen from both sides, tested against the depth but not written to it.
/// </summary>
public sealed class EffectBatch
{
    bool isParallel;

    /// <summary>Lit like any body; clockwise seen from the front.</summary>
    public TriangleList<Vertex> Solid { get; } = new();
    public TriangleList<SparkVertex> Sparks { get; } = new();
    /// <summary>The strongest light of the view; a reach of 0 means none.</summary>
    public Flash Flash { get; private set; }

    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    /// <param name="parallel">Whether the view has no perspective, as the interface's has none.</param>
    public void Begin(Vector3 position, Quaternion rotation, bool parallel = false)
    {
        Solid.Clear();
        Sparks.Clear();
        Flash = default;
        Eye = position;
        isParallel = parallel;
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    /// <summary>The way from the eye to a point, of any length.</summary>
    public Vector3 SightTo(Vector3 point) => isParallel ? Forward : point - Eye;

    public void Add(Flash flash)
    {
        if (flash.Reach * flash.Color.Length() > Flash.Reach * Flash.Color.Length()) Flash = flash;
    }
}
