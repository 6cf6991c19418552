using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex of an effect, drawn without lighting or fog.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct SparkVertex
{
    public Vector3 Position;
    /// <summary>Texture coordinates in <see cref="EffectSprites.Atlas"/>.</summary>
    public Vector2 Uv;
    /// <summary>The colour, already multiplied by the intensity. Alpha is how much of the background the effect covers.</summary>
    public Color Color;
}

/// <summary>A point light with which an effect lights up the scene.</summary>
public readonly record struct Flash(Vector3 Position, float Reach, Vector3 Color);

/// <summary>A triangle list that keeps its arrays, so that it stops allocating once they are large enough.</summary>
public sealed class TriangleList<T> where T : unmanaged
{
    public T[] Vertices = new T[256];
    public int VertexCount;
    public int[] Indices = new int[384];
    public int IndexCount;

    public void Clear() => VertexCount = IndexCount = 0;

    /// <summary>Returns the index of the first new vertex.</summary>
    public int Reserve(int vertices, int indices)
    {
        var first = VertexCount;
        VertexCount += vertices;
        if (VertexCount > Vertices.Length) Array.Resize(ref Vertices, Math.Max(VertexCount, Vertices.Length * 2));
        if (IndexCount + indices > Indices.Length) Array.Resize(ref Indices, Math.Max(IndexCount + indices, Indices.Length * 2));
        return first;
    }

    public void AddTriangle(int a, int b, int c)
    {
        Indices[IndexCount++] = a;
        Indices[IndexCount++] = b;
        Indices[IndexCount++] = c;
    }
}

/// <summary>
/// All effects of one view. The renderer passes the camera to <see cref="Begin"/>, and lets every <see cref="EffectView"/> add its triangles.
/// Afterwards, the renderer draws <see cref="Solid"/> at the same time as the scene's solid objects, and <see cref="Sparks"/> after all solid
/// objects. Sparks are blended, visible from both sides, and tested against the depth buffer but not written to it.
/// </summary>
public sealed class EffectBatch
{
    bool isOrthographic;

    /// <summary>The triangles of solid objects, which are lit like other meshes. Seen from the front, their corners are in clockwise order.</summary>
    public TriangleList<Vertex> Solid { get; } = new();
    public TriangleList<SparkVertex> Sparks { get; } = new();
    /// <summary>The strongest light that an effect in this view casts. If no effect casts light, the reach of this light is 0.</summary>
    public Flash Flash { get; private set; }

    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }
    public Vector3 Forward { get; private set; }

    /// <param name="parallel">Whether the view has no perspective, as in the interface.</param>
    public void Begin(Vector3 position, Quaternion rotation, bool parallel = false)
    {
        Solid.Clear();
        Sparks.Clear();
        Flash = default;
        Eye = position;
        isOrthographic = parallel;
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    /// <summary>Returns the direction from the camera to a point. The vector is not normalized.</summary>
    public Vector3 ViewDirectionTo(Vector3 point) => isOrthographic ? Forward : point - Eye;

    public void Add(Flash flash)
    {
        if (flash.Reach * flash.Color.Length() > Flash.Reach * Flash.Color.Length()) Flash = flash;
    }
}
