using System.Runtime.InteropServices;

namespace Engine;

public sealed class QuadList
{
    readonly List<UiVertex> vertices = [];

    public int Count => vertices.Count;
    public Span<UiVertex> Vertices => CollectionsMarshal.AsSpan(vertices);

    public void Clear() => vertices.Clear();

    public Span<UiVertex> Add()
    {
        CollectionsMarshal.SetCount(vertices, Count + 4);
        return Vertices[^4..];
    }

    /// <param name="uv">Left, top, right and bottom in the texture.</param>
    public void Add(in UiRectangle area, Vector4 uv, in QuadPaint paint)
    {
        if (area.IsEmpty) return;
        var quad = Add();
        quad[0] = paint.At(new Vector2(area.Left, area.Top), new Vector2(uv.X, uv.Y));
        quad[1] = paint.At(new Vector2(area.Right, area.Top), new Vector2(uv.Z, uv.Y));
        quad[2] = paint.At(new Vector2(area.Right, area.Bottom), new Vector2(uv.Z, uv.W));
        quad[3] = paint.At(new Vector2(area.Left, area.Bottom), new Vector2(uv.X, uv.W));
    }
}

/// <summary>How a texture is drawn: tinted, in greyscale, or as a silhouette in a single colour.</summary>
public enum QuadLook { Tinted, Grey, Shape }

/// <summary>The values that all vertices of a quad share.</summary>
public readonly record struct QuadPaint(Color Color, int Page = 0, QuadLook Look = QuadLook.Tinted)
{
    /// <summary>
    /// Returns the paint for a tint. Exact black means that the texture is drawn in greys. All other colours, however dark, are normal tints.
    /// </summary>
    public static QuadPaint Of(Color tint, int page = 0) =>
        tint is { R: 0, G: 0, B: 0 } ? new QuadPaint(Color.White, page, QuadLook.Grey) : new QuadPaint(tint, page);

    public UiVertex At(Vector2 position, Vector2 uv) => new()
    {
        Position = position,
        Uv = uv,
        Color = Color,
        Page = Page,
        Look = (float)Look,
    };
}
