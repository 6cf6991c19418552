namespace Engine;

/// <summary>
/// Flat ground that consists of hexagons around a central one. Each hexagon has its own vertices, so that its texture can change separately.
/// </summary>
static class HexGround
{
    const int Corners = 6;

    /// <param name="rings">The number of rings around the central hexagon.</param>
    /// <param name="edge">The distance from the centre of a hexagon to its corners.</param>
    /// <param name="gap">The distance between two hexagons.</param>
    public static Mesh Build(string name, int rings, float edge, float gap)
    {
        Vector2[] middles = [.. HexagonCenters(rings, edge)];
        var vertices = new Vertex[middles.Length * (Corners + 1)];
        var indices = new int[middles.Length * Corners * 3];
        var reach = edge - gap / MathF.Sqrt(3);
        for (var i = 0; i < middles.Length; i++)
        {
            var first = i * (Corners + 1);
            vertices[first] = At(middles[i], Vector2.Zero);
            for (var corner = 0; corner < Corners; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.Tau / Corners);
                vertices[first + 1 + corner] = At(middles[i], new Vector2(cos, sin));
                // Orders the corners clockwise as seen from above. The triangles of a hexagon must follow each other and share its centre, since this
                // is how the game recognises which triangles form a hexagon.
                ReadOnlySpan<int> triangle = [first + 1 + (corner + 1) % Corners, first + 1 + corner, first];
                triangle.CopyTo(indices.AsSpan((i * Corners + corner) * 3));
            }
        }
        return new Mesh(name, vertices, indices);

        Vertex At(Vector2 middle, Vector2 way) => new()
        {
            Position = new Vector3(middle.X + way.X * reach, 0, middle.Y + way.Y * reach),
            Normal = Vector3.UnitY,
            OutlineNormal = Vector3.UnitY,
            Uv = (way + Vector2.One) / 2,
            Color = Color.White,
            Weight = 255,
        };
    }

    /// <summary>Each column of hexagons is shifted by half a hexagon relative to the neighbouring columns.</summary>
    static IEnumerable<Vector2> HexagonCenters(int rings, float edge)
    {
        for (var column = -rings; column <= rings; column++)
        {
            var count = 2 * rings + 1 - Math.Abs(column);
            for (var row = 0; row < count; row++) yield return new Vector2(column * edge * 1.5f, (row - (count - 1) / 2f) * edge * MathF.Sqrt(3));
        }
    }
}
