namespace Engine;

/// <summary>Builds the quads of sprites: stretched, with corners that keep their size, or with a radial fill, like a pie chart.</summary>
static class SpriteShape
{
    /// <summary>A rectangle, with the part of the atlas page that it shows.</summary>
    public readonly record struct Piece(UiRectangle Area, Vector4 Uv);

    /// <summary>Returns the whole image with its margins, stretched as one piece.</summary>
    public static Piece Stretched(in UiRectangle area, Region region, SpriteMirror mirror)
    {
        var made = region.WidgetSize ?? region.Size;
        var outset = region.Outset * new Vector4(
            area.Width / made.X, area.Height / made.Y, area.Width / made.X, area.Height / made.Y);
        var outer = new UiRectangle(
            area.Left - outset.X, area.Bottom - outset.W, area.Right + outset.Z, area.Top + outset.Y);
        return new Piece(outer, ApplyMirror(region.Uv, mirror));
    }

    public static void AddGrid(
        QuadList quads, in UiRectangle area, Region region, SpriteMirror mirror, bool sliced, in QuadPaint paint)
    {
        if (!sliced || region.Slice == Vector4.Zero)
        {
            var piece = Stretched(area, region, mirror);
            quads.Add(piece.Area, piece.Uv, paint);
            return;
        }
        var made = region.WidgetSize ?? region.Size;
        Span<float> x = stackalloc float[4], u = stackalloc float[4], y = stackalloc float[4], v = stackalloc float[4];
        var flipX = mirror.HasFlag(SpriteMirror.Horizontal);
        var flipY = mirror.HasFlag(SpriteMirror.Vertical);
        Divide(x, u, area.Left, area.Right, made.X, region.Slice.X, region.Slice.Z, region.Outset.X, region.Outset.Z, region.Uv.X, region.Uv.Z, flipX);
        // Passes the top before the bottom, since y points down in the atlas but up in the interface.
        Divide(y, v, area.Top, area.Bottom, made.Y, region.Slice.Y, region.Slice.W, region.Outset.Y, region.Outset.W, region.Uv.Y, region.Uv.W, flipY);
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var cell = new UiRectangle(x[column], y[row + 1], x[column + 1], y[row]);
                quads.Add(cell, new Vector4(u[column], v[row], u[column + 1], v[row + 1]), paint);
            }
        }
    }

    /// <summary>
    /// Calculates the four lines that divide a sprite along one axis, so that its corners keep their size. Each line has a position on the screen and
    /// one in the atlas page.
    /// </summary>
    static void Divide(
        Span<float> positions, Span<float> uv, float from, float to, float made,
        float slice0, float slice1, float outset0, float outset1, float uv0, float uv1, bool flip)
    {
        var perUnit = (uv1 - uv0) / (made + outset0 + outset1);
        uv[0] = uv0;
        uv[1] = uv0 + (outset0 + slice0) * perUnit;
        uv[2] = uv1 - (outset1 + slice1) * perUnit;
        uv[3] = uv1;
        if (flip)
        {
            uv.Reverse();
            (slice0, slice1, outset0, outset1) = (slice1, slice0, outset1, outset0);
        }
        // Shrinks the corners if the widget is smaller than they are.
        var length = MathF.Abs(to - from);
        var squeeze = MathF.Min(1, length / MathF.Max(slice0 + slice1, 1e-3f));
        var direction = MathF.Sign(to - from);
        positions[0] = from - direction * outset0;
        positions[1] = from + direction * slice0 * squeeze;
        positions[2] = to - direction * slice1 * squeeze;
        positions[3] = to + direction * outset1;
    }

    /// <summary>Adds a sector of the image around its centre, starting at twelve o'clock.</summary>
    public static void AddFan(QuadList quads, in Piece piece, in QuadPaint paint, float amount, bool reversed)
    {
        // The number of steps in a full turn: one for each corner of a square, and one for the middle of each side.
        const int steps = 8;
        var center = VertexAt(piece, new Vector2(0.5f, 0.5f), paint);
        for (var i = 0; i < steps; i++)
        {
            var start = i / (float)steps;
            if (start >= amount) return;
            var end = MathF.Min((i + 1) / (float)steps, amount);
            var a = VertexAt(piece, SquareEdgePoint(reversed ? 1 - start : start), paint);
            var b = VertexAt(piece, SquareEdgePoint(reversed ? 1 - end : end), paint);
            var quad = quads.Add();
            quad[0] = center;
            quad[1] = reversed ? b : a;
            quad[2] = reversed ? a : b;
            quad[3] = center;
        }
    }

    /// <summary>
    /// Returns the point where a line from the centre crosses the edge of a square from 0 to 1, with y up. The line's angle is given in turns,
    /// clockwise from the top.
    /// </summary>
    static Vector2 SquareEdgePoint(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vector2(0.5f + sin * reach, 0.5f + cos * reach);
    }

    static UiVertex VertexAt(in Piece piece, Vector2 part, in QuadPaint paint) => paint.At(
        new Vector2(
            piece.Area.Left + piece.Area.Width * part.X,
            piece.Area.Bottom + piece.Area.Height * part.Y),
        new Vector2(
            float.Lerp(piece.Uv.X, piece.Uv.Z, part.X),
            float.Lerp(piece.Uv.W, piece.Uv.Y, part.Y)));

    static Vector4 ApplyMirror(Vector4 uv, SpriteMirror mirror)
    {
        if (mirror.HasFlag(SpriteMirror.Horizontal)) uv = new Vector4(uv.Z, uv.Y, uv.X, uv.W);
        return mirror.HasFlag(SpriteMirror.Vertical) ? new Vector4(uv.X, uv.W, uv.Z, uv.Y) : uv;
    }

    /// <summary>Clips axis-aligned quads to a rectangle, including their texture coordinates.</summary>
    public static void Cut(QuadList quads, in UiRectangle visible)
    {
        var vertices = quads.Vertices;
        for (var i = 0; i < vertices.Length; i += 4)
        {
            var upperLeft = vertices[i];
            var lowerRight = vertices[i + 2];
            for (var corner = 0; corner < 4; corner++)
            {
                ref var vertex = ref vertices[i + corner];
                var x = Math.Clamp(vertex.Position.X, visible.Left, visible.Right);
                var y = Math.Clamp(vertex.Position.Y, visible.Bottom, visible.Top);
                vertex.Position = new Vector2(x, y);
                vertex.Uv = new Vector2(
                    Interpolate(x, upperLeft.Position.X, lowerRight.Position.X, upperLeft.Uv.X, lowerRight.Uv.X),
                    Interpolate(y, upperLeft.Position.Y, lowerRight.Position.Y, upperLeft.Uv.Y, lowerRight.Uv.Y));
            }
        }
    }

    static float Interpolate(float at, float from, float to, float uvFrom, float uvTo) =>
        from == to ? uvFrom : uvFrom + (uvTo - uvFrom) * (at - from) / (to - from);
}
