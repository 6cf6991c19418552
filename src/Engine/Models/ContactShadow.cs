using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The soft contact shadow on the ground around a building. Without it, the building seems to float where no other shadow falls.</summary>
static class ContactShadow
{
    /// <summary>Vertices below this height belong to the building's footprint.</summary>
    const float FootprintHeight = 0.3f;
    /// <summary>The height of the shadow, just above floors that players place.</summary>
    const float Height = 0.05f;

    /// <summary>
    /// The rings of vertices that form the shadow, from the inside to the outside. Each has a distance from the building's outline (negative is
    /// inside) and an opacity.
    /// </summary>
    static readonly (float Out, float Alpha)[] rings = [(-0.12f, 0.42f), (0.04f, 0.42f), (0.24f, 0.17f), (0.62f, 0)];
    static readonly Color shade = new(0x22, 0x22, 0x44);
    static readonly ConditionalWeakTable<Mesh, Mesh> cache = [];

    public static Material Material { get; } = new("Wox/scene/foot_shade");

    /// <summary>Returns the shadow's mesh, or null if the building hardly touches the ground.</summary>
    public static Mesh? Around(Mesh building)
    {
        var mesh = cache.GetValue(building, Build);
        return mesh.Indices.Length > 0 ? mesh : null;
    }

    static Mesh Build(Mesh building)
    {
        var outline = Outline([.. building.Vertices.Where(v => v.Position.Y < FootprintHeight).Select(v => new Vector2(v.Position.X, v.Position.Z)).Distinct()]);
        if (outline.Length < 3) return new Mesh();
        var builder = new MeshBuilder { Glow = byte.MaxValue };
        foreach (var (distance, alpha) in rings)
        {
            foreach (var at in Polygon.Inset(outline, -distance)) builder.AddPoint(new Vector3(at.X, Height, at.Y), shade.WithAlpha(alpha));
        }
        for (var ring = 0; ring + 1 < rings.Length; ring++)
        {
            for (var i = 0; i < outline.Length; i++)
            {
                var (near, next) = (ring * outline.Length + i, ring * outline.Length + (i + 1) % outline.Length);
                var (far, farNext) = (near + outline.Length, next + outline.Length);
                builder.AddTriangle(near, farNext, far);
                builder.AddTriangle(near, next, farNext);
            }
        }
        return builder.ToMesh(building.Name + " shade");
    }

    /// <summary>Returns the convex hull of the points, counter-clockwise.</summary>
    static Vector2[] Outline(Vector2[] points)
    {
        Array.Sort(points, static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        return [.. Half(points), .. Half(points.Reverse())];
    }

    static IEnumerable<Vector2> Half(IEnumerable<Vector2> points)
    {
        var half = new List<Vector2>();
        foreach (var point in points)
        {
            while (half.Count > 1 && Turn(half[^2], half[^1], point) <= 1e-3f) half.RemoveAt(half.Count - 1);
            half.Add(point);
        }
        // Omits the last point, which is also the first point of the other half.
        return half.SkipLast(1);
    }

    static float Turn(Vector2 a, Vector2 b, Vector2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
