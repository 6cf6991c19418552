using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Adds ambient occlusion to the vertex colours of a building: darkens places that little skylight reaches, such as under eaves. First marks the
/// building's triangles in a grid. Then casts rays from each vertex through this grid.
/// </summary>
sealed class AmbientOcclusion
{
    const float Cell = 0.1f;
    const int Steps = 7, Rays = 44;
    const float Max = 0.62f;
    /// <summary>Vertices that glow more than this, on a scale from 0 to 255, are not darkened.</summary>
    const byte MaxGlow = 100;

    static readonly Vector4 dark = new(0.5f, 0.44f, 0.66f, 1);
    static readonly Vector3[] directions = [.. Enumerable.Range(0, Rays).Select(Direction)];

    readonly Vector3 origin;
    readonly int width, height, depth;
    readonly bool[] filled;

    AmbientOcclusion(Mesh mesh)
    {
        var size = mesh.Bounds.Size / Cell;
        origin = mesh.Bounds.Min;
        (width, height, depth) = ((int)size.X + 1, (int)size.Y + 1, (int)size.Z + 1);
        filled = new bool[width * height * depth];
    }

    public static void Apply(Mesh mesh)
    {
        var grid = new AmbientOcclusion(mesh);
        for (var i = 0; i < mesh.Indices.Length; i += 3)
            grid.Fill(mesh.Vertices[mesh.Indices[i]].Position, mesh.Vertices[mesh.Indices[i + 1]].Position, mesh.Vertices[mesh.Indices[i + 2]].Position);
        foreach (ref var vertex in mesh.Vertices.AsSpan())
        {
            if (vertex.Glow > MaxGlow) continue;
            var color = vertex.Color.ToVector();
            vertex.Color = Color.From(Vector4.Lerp(color, color * dark, Max * grid.OcclusionAt(vertex.Position, vertex.Normal)));
        }
        mesh.Changed();
    }

    /// <summary>Returns the direction of a ray. The directions of all rays are evenly distributed over a sphere.</summary>
    static Vector3 Direction(int i)
    {
        var y = 1 - (2 * i + 1f) / Rays;
        var (sin, cos) = MathF.SinCos(i * 2.39996f);
        var radius = MathF.Sqrt(1 - y * y);
        return new Vector3(cos * radius, y, sin * radius);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    void Fill(Vector3 a, Vector3 b, Vector3 c)
    {
        var longest = MathF.Max(Vector3.Distance(a, b), MathF.Max(Vector3.Distance(b, c), Vector3.Distance(c, a)));
        var steps = (int)(longest / (Cell * 0.8f)) + 1;
        var (along, aside) = ((b - a) / steps, (c - a) / steps);
        for (var i = 0; i <= steps; i++)
        {
            for (var j = 0; i + j <= steps; j++)
            {
                var index = IndexOf(a + along * i + aside * j);
                if (index >= 0) filled[index] = true;
            }
        }
    }

    /// <summary>Returns how much of the skylight does not reach a vertex, from 0 (none is blocked) to 1 (all is blocked).</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    float OcclusionAt(Vector3 corner, Vector3 normal)
    {
        var start = corner + normal * (Cell * 1.8f);
        var (blocked, all) = (0f, 0f);
        foreach (var direction in directions)
        {
            var weight = Vector3.Dot(direction, normal);
            if (weight < 0.1f) continue;
            all += weight;
            for (var step = 0; step < Steps; step++)
            {
                var at = start + direction * (Cell * step);
                if (at.Y >= 0 && (IndexOf(at) is var index && (index < 0 || !filled[index]))) continue;
                blocked += weight * (1 - step / (float)Steps);
                break;
            }
        }
        return all > 0 ? blocked / all : 0;
    }

    int IndexOf(Vector3 point)
    {
        var at = (point - origin) / Cell;
        if (at.X < 0 || at.Y < 0 || at.Z < 0 || at.X >= width || at.Y >= height || at.Z >= depth) return -1;
        return ((int)at.Y * depth + (int)at.Z) * width + (int)at.X;
    }
}
