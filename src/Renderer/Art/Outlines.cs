using SkiaSharp;

namespace Renderer;

static class Outlines
{
    extension(SKRect box)
    {
        public SKPoint Center => new(box.MidX, box.MidY);
        public float ShortSide => Math.Min(box.Width, box.Height);
    }

    /// <summary>
    /// Returns a box with scooped corners, which are cut out in arcs. An inset moves the whole outline inwards by the same distance.
    /// </summary>
    public static SKPath ScoopedBox(SKRect box, float scoop, float inset = 0)
    {
        var radius = scoop + inset;
        var along = MathF.Sqrt(MathF.Max(0, radius * radius - inset * inset));
        var tilt = MathF.Asin(Math.Clamp(inset / radius, -1, 1)) * 180 / MathF.PI;
        var sweep = 2 * tilt - 90;
        var inner = SKRect.Inflate(box, -inset, -inset);
        using var path = new SKPathBuilder();
        path.MoveTo(box.Left + along, inner.Top);
        path.LineTo(box.Right - along, inner.Top);
        path.ArcTo(SquareAround(box.Right, box.Top, radius), 180 - tilt, sweep, false);
        path.LineTo(inner.Right, box.Bottom - along);
        path.ArcTo(SquareAround(box.Right, box.Bottom, radius), 270 - tilt, sweep, false);
        path.LineTo(box.Left + along, inner.Bottom);
        path.ArcTo(SquareAround(box.Left, box.Bottom, radius), 360 - tilt, sweep, false);
        path.LineTo(inner.Left, box.Top + along);
        path.ArcTo(SquareAround(box.Left, box.Top, radius), 90 - tilt, sweep, false);
        path.Close();
        return path.Detach();
    }

    public static SKPath RoundedBox(SKRect box, float radius)
    {
        using var path = new SKPathBuilder();
        path.AddRoundRect(box, radius, radius);
        return path.Detach();
    }

    public static SKPath Pill(SKRect box) => RoundedBox(box, box.ShortSide / 2);

    public static SKPath Circle(SKPoint center, float radius)
    {
        using var path = new SKPathBuilder();
        path.AddCircle(center.X, center.Y, radius);
        return path.Detach();
    }

    public static SKPath Oval(SKRect box)
    {
        using var path = new SKPathBuilder();
        path.AddOval(box);
        return path.Detach();
    }

    /// <summary>Returns an arc of a circle. Angles are in degrees, clockwise from three o'clock.</summary>
    public static SKPath Arc(SKPoint center, float radius, float from, float to)
    {
        using var path = new SKPathBuilder();
        path.AddArc(SquareAround(center.X, center.Y, radius), from, to - from);
        return path.Detach();
    }

    public static SKPath Polygon(params ReadOnlySpan<SKPoint> points)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(points, true);
        return path.Detach();
    }

    public static SKPath Star(SKPoint center, int points, float outer, float inner)
    {
        Span<SKPoint> corners = stackalloc SKPoint[points * 2];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / points);
            var radius = i % 2 == 0 ? outer : inner;
            corners[i] = new SKPoint(center.X + sin * radius, center.Y - cos * radius);
        }
        return Polygon(corners);
    }

    public static SKPath Box(SKRect box) => RoundedBox(box, 0);

    /// <summary>Returns a band from the top of a box to its bottom that leans to the right.</summary>
    /// <param name="left">The left edge at half height.</param>
    /// <param name="lean">The horizontal distance between the band's foot and its top.</param>
    public static SKPath SlantedBand(SKRect box, float left, float width, float lean) => Polygon(
        new SKPoint(left + lean / 2, box.Top), new SKPoint(left + lean / 2 + width, box.Top),
        new SKPoint(left - lean / 2 + width, box.Bottom), new SKPoint(left - lean / 2, box.Bottom));

    public static SKPath Combine(SKPath a, SKPath b, SKPathOp how) => a.Op(b, how) ?? new SKPath();

    /// <summary>Returns wedges around a point, like rays of light.</summary>
    public static SKPath Rays(SKPoint center, float radius, int count)
    {
        using var path = new SKPathBuilder();
        for (var i = 0; i < count; i++)
        {
            var (from, to) = (i * MathF.Tau / count, (i + 0.5f) * MathF.Tau / count);
            path.MoveTo(center);
            path.LineTo(center.X + radius * MathF.Cos(from), center.Y + radius * MathF.Sin(from));
            path.LineTo(center.X + radius * MathF.Cos(to), center.Y + radius * MathF.Sin(to));
            path.Close();
        }
        return path.Detach();
    }

    static SKRect SquareAround(float x, float y, float radius) => new(x - radius, y - radius, x + radius, y + radius);
}
