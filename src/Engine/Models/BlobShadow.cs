namespace Engine;

/// <summary>The soft round shadow under a figure, for quality settings without real shadows.</summary>
static class BlobShadow
{
    const int Seg = 16;
    const float Core = 0.55f;
    const int Max = 50;

    /// <summary>A cache with limited size, since nearly every figure needs its own mesh.</summary>
    static readonly RecentCache<float, Mesh> made = new(Max);
    static readonly Color shade = new(0x2C, 0x1B, 0x38);

    public static Mesh Of(float radius) => made.Get(radius, () => Build(radius));

    static Mesh Build(float radius)
    {
        var vertices = new Vertex[1 + 2 * Seg];
        var indices = new List<int>();
        vertices[0] = Point(0, 0, 0.45f);
        for (var i = 0; i < Seg; i++)
        {
            var next = (i + 1) % Seg;
            vertices[1 + i] = Point(i, radius * Core, 0.38f);
            vertices[1 + Seg + i] = Point(i, radius, 0);
            indices.AddRange(0, 1 + i, 1 + next);
            indices.AddRange(1 + i, 1 + Seg + i, 1 + Seg + next, 1 + i, 1 + Seg + next, 1 + next);
        }
        var mesh = new Mesh("shadow") { Vertices = vertices, Indices = [.. indices] };
        mesh.Changed();
        return mesh;
    }

    static Vertex Point(int i, float radius, float alpha)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * i / Seg);
        return new Vertex
        {
            Position = new Vector3(sin * radius, 0, cos * radius),
            Normal = Vector3.UnitY,
            Hull = Vector3.UnitY,
            Color = shade.WithAlpha(alpha),
            Glow = 255,
            Weight = 255,
        };
    }
}
