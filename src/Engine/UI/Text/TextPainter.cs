using System.Runtime.InteropServices;

namespace Engine;

readonly record struct Ink(float Outline, Color OutlineColor, Color Top, Color Bottom)
{
    public bool HasGradient => Top != Color.White || Bottom != Color.White;
}

/// <summary>Creates the quads that show the characters of a text. All outlines come first, so that none covers another character.</summary>
sealed class TextPainter
{
    /// <param name="Pen">The character's position. Its X is rounded down to whole interface units.</param>
    /// <param name="Quarters">The remaining distance to the right, in quarters of an interface unit.</param>
    readonly record struct Character(Glyph Glyph, Vector2 Pen, int Quarters, float? MirrorAxis);

    [ThreadStatic] static TextPainter? shared;

    readonly QuadList characters = new();
    readonly QuadList lines = new();
    readonly List<Character> placedCharacters = [];
    readonly List<int> textIndices = [];
    IUiArt art = null!;
    TextStyle style;
    Ink ink;
    float ascent;

    public static TextPainter Start(IUiArt art, TextStyle style, Ink ink)
    {
        var painter = shared ??= new TextPainter();
        painter.art = art;
        painter.style = style;
        painter.ink = ink;
        painter.ascent = MathF.Round(art.Ascent(style.Weight, style.Size));
        painter.MirrorAxis = null;
        painter.characters.Clear();
        painter.lines.Clear();
        painter.placedCharacters.Clear();
        painter.textIndices.Clear();
        return painter;
    }

    public Span<UiVertex> Characters => characters.Vertices;

    /// <summary>The position of each character in the text.</summary>
    public ReadOnlySpan<int> TextIndices => CollectionsMarshal.AsSpan(textIndices);

    /// <summary>
    /// The x position around which a line of text is mirrored again on a mirrored screen, so that the text stays readable. Null if the screen is not
    /// mirrored.
    /// </summary>
    public float? MirrorAxis { get; set; }

    /// <param name="textIndex">The character's position in the text.</param>
    /// <param name="corner">The upper left corner of the line.</param>
    public void Add(in Glyph glyph, int textIndex, Vector2 corner, Color color)
    {
        textIndices.Add(textIndex);
        var quarterPixels = (int)MathF.Round((corner.X + glyph.X) * 4);
        var quarters = quarterPixels & 3;
        var pen = new Vector2((quarterPixels - quarters) / 4, corner.Y - ascent + MathF.Round(glyph.Y));
        var letter = new Character(glyph, pen, quarters, MirrorAxis);
        placedCharacters.Add(letter);
        var quad = characters.Add();
        Set(quad, FindRegion(letter, 0), letter, color);
        if (!ink.HasGradient) return;
        foreach (ref var vertex in quad)
        {
            var height = Math.Clamp(1 - (corner.Y - vertex.Position.Y) / style.Size, 0, 1);
            vertex.Color = Color.From(color.ToVector() * Vector4.Lerp(ink.Bottom.ToVector(), ink.Top.ToVector(), height));
        }
    }

    public void Underline(in Glyph glyph, Vector2 corner, Color color)
    {
        var thickness = MathF.Max(1, MathF.Round(style.Size / 14));
        var top = corner.Y - ascent - thickness;
        var left = MirrorAxis is { } axis ? 2 * axis - corner.X - glyph.X - glyph.Advance : corner.X + glyph.X;
        var solid = art.WhiteRegion;
        var middle = new Vector2(solid.Uv.X + solid.Uv.Z, solid.Uv.Y + solid.Uv.W) / 2;
        lines.Add(new UiRectangle(left, top - thickness, left + glyph.Advance, top),
            new Vector4(middle, middle.X, middle.Y), new QuadPaint(color, solid.Page));
    }

    public void Finish(QuadList quads)
    {
        if (ink.Outline > 0) AddOutlines(quads);
        Copy(lines, quads);
        Copy(characters, quads);
    }

    void AddOutlines(QuadList quads)
    {
        for (var i = 0; i < placedCharacters.Count; i++)
        {
            var alpha = characters.Vertices[i * 4].Color.A;
            if (alpha == 0) continue;
            if (FindRegion(placedCharacters[i], ink.Outline) is not { } region) continue;
            var color = ink.OutlineColor with { A = (byte)(ink.OutlineColor.A * alpha / 255) };
            Set(quads.Add(), region, placedCharacters[i], color);
        }
    }

    Region? FindRegion(in Character letter, float outline) =>
        art.GlyphRegion(letter.Glyph.Font, letter.Glyph.Id, style.Size, outline, letter.Quarters);

    /// <summary>Sets the quad of a character. An invisible character gets a quad without a size, so that each character has a quad.</summary>
    static void Set(Span<UiVertex> quad, Region? region, in Character letter, Color color)
    {
        var paint = new QuadPaint(color, region?.Page ?? 0);
        var reach = region?.Outset ?? default;
        var uv = region?.Uv ?? default;
        var pen = letter.Pen;
        quad[0] = paint.At(pen + new Vector2(-reach.X, reach.Y), new Vector2(uv.X, uv.Y));
        quad[1] = paint.At(pen + new Vector2(reach.Z, reach.Y), new Vector2(uv.Z, uv.Y));
        quad[2] = paint.At(pen + new Vector2(reach.Z, -reach.W), new Vector2(uv.Z, uv.W));
        quad[3] = paint.At(pen + new Vector2(-reach.X, -reach.W), new Vector2(uv.X, uv.W));
        if (letter.MirrorAxis is not { } middle) return;
        foreach (ref var vertex in quad) vertex.Position.X = 2 * middle - vertex.Position.X;
    }

    static void Copy(QuadList from, QuadList to)
    {
        for (var i = 0; i < from.Count; i += 4) from.Vertices.Slice(i, 4).CopyTo(to.Add());
    }
}
