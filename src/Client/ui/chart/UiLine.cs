namespace Client;

/// <summary>Draws triangles and lines as quads, the only shape that the interface can draw.</summary>
static class UiLine
{
    /// <summary>Returns a paint for areas of a single colour, and the texture coordinates of a white area in the atlas.</summary>
    public static (QuadPaint Paint, Vector2 Uv) Plain(IUiArt art, Color color)
    {
        var solid = art.WhiteRegion;
        return (new QuadPaint(color, solid.Page), new Vector2(solid.Uv.X + solid.Uv.Z, solid.Uv.Y + solid.Uv.W) / 2);
    }

    public static void Fill(QuadList quads, IUiArt art, Color color, Vector2 a, Vector2 b, Vector2 c)
    {
        var (paint, uv) = Plain(art, color);
        Add(quads, paint, uv, a, b, c, c);
    }

    /// <summary>Draws a line through all points. Makes each segment slightly longer, which fills the gaps at the corners.</summary>
    public static void Draw(QuadList quads, IUiArt art, Color color, ReadOnlySpan<Vector2> points, float width)
    {
        var (paint, uv) = Plain(art, color);
        for (var i = 1; i < points.Length; i++)
        {
            var way = points[i] - points[i - 1];
            if (way.LengthSquared() < 1e-6f) continue;
            way = Vector2.Normalize(way) * (width / 2);
            var side = new Vector2(-way.Y, way.X);
            Add(quads, paint, uv, points[i - 1] + side, points[i] + side + way / 2, points[i] - side + way / 2, points[i - 1] - side);
        }
    }

    static void Add(QuadList quads, in QuadPaint paint, Vector2 uv, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        var quad = quads.Add();
        quad[0] = paint.At(a, uv);
        quad[1] = paint.At(b, uv);
        quad[2] = paint.At(c, uv);
        quad[3] = paint.At(d, uv);
    }
}
