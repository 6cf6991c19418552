namespace Engine;

/// <summary>A rectangle in the interface, with y up.</summary>
public readonly record struct UiRectangle(float Left, float Bottom, float Right, float Top)
{
    public static readonly UiRectangle Everything =
        new(float.NegativeInfinity, float.NegativeInfinity, float.PositiveInfinity, float.PositiveInfinity);

    public float Width => Right - Left;
    public float Height => Top - Bottom;
    public Vector2 Center => new((Left + Right) / 2, (Bottom + Top) / 2);
    public bool IsEmpty => Right <= Left || Top <= Bottom;

    public static UiRectangle Around(Vector2 center, Vector2 size) => new(
        center.X - size.X / 2, center.Y - size.Y / 2, center.X + size.X / 2, center.Y + size.Y / 2);

    public Vector2 At(Pivot pivot) => new Vector2(Left, Bottom) + pivot.Part * new Vector2(Width, Height);

    public bool Contains(Vector2 p) => p.X >= Left && p.X <= Right && p.Y >= Bottom && p.Y <= Top;

    public UiRectangle Intersect(in UiRectangle other) => new(
        MathF.Max(Left, other.Left), MathF.Max(Bottom, other.Bottom),
        MathF.Min(Right, other.Right), MathF.Min(Top, other.Top));

    /// <summary>
    /// Returns the rectangle around all active widgets at or below a node. It is in the space of another node or, by default, of the interface.
    /// </summary>
    public static UiRectangle Around(Node node, Node? space = null)
    {
        var all = new UiRectangle(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        var toSpace = Matrix4x4.Identity;
        if (space is null || Matrix4x4.Invert(space.Matrix, out toSpace)) Include(node, toSpace, ref all);
        return all;
    }

    static void Include(Node node, in Matrix4x4 toSpace, ref UiRectangle all)
    {
        if (!node.ActiveInHierarchy) return;
        if (node.Get<UIWidget>() is { } widget && !widget.Area.IsEmpty)
            all = all.Union(widget.Area.Transform(node.Matrix * toSpace));
        for (var i = 0; i < node.Children.Count; i++) Include(node.Children[i], toSpace, ref all);
    }

    public bool Overlaps(in UiRectangle other) => Left < other.Right && other.Left < Right && Bottom < other.Top && other.Bottom < Top;

    public UiRectangle Offset(Vector2 way) => new(Left + way.X, Bottom + way.Y, Right + way.X, Top + way.Y);

    public UiRectangle Inflate(float by) => new(Left - by, Bottom - by, Right + by, Top + by);

    public UiRectangle Union(in UiRectangle other) => new(
        MathF.Min(Left, other.Left), MathF.Min(Bottom, other.Bottom),
        MathF.Max(Right, other.Right), MathF.Max(Top, other.Top));

    /// <summary>Returns the smallest axis-aligned rectangle that contains this one after a transformation.</summary>
    public UiRectangle Transform(in Matrix4x4 matrix)
    {
        var a = Vector2.Transform(new Vector2(Left, Bottom), matrix);
        var b = Vector2.Transform(new Vector2(Right, Bottom), matrix);
        var c = Vector2.Transform(new Vector2(Right, Top), matrix);
        var d = Vector2.Transform(new Vector2(Left, Top), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new UiRectangle(min.X, min.Y, max.X, max.Y);
    }

    public Vector4 ToVector() => new(Left, Bottom, Right, Top);
}
