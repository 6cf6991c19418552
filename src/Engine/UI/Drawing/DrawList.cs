using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A picture's place in the atlas, and how it stretches. Sizes are in units of the interface.</summary>
public sealed class Region
{
    /// <summary>The atlas page that holds it.</summary>
    public int Page;
    /// <summary>Left, top, right and bottom in the page, 0..1. Includes the margin.</summary>
    public Vector4 Uv;
    public Vector2 Size;
    /// <summary>The widget size that the picture in the page was made for, where that is not <see cref="Size"/>.</summary>
    public Vector2? MadeFor;
    /// <summary>Left, top, right and bottom parts that keep their size; zero stretches evenly.</summary>
    public Vector4 Slice;
    /// <summary>Left, top, right and bottom drawn beyond the widget: shadows, edges.</summary>
    public Vector4 Outset;
    /// <summary>How far a pressed picture shows itself lower than the resting one, in the same place.</summary>
    public float Sunk;
}

/// <summary>A shaped glyph, placed from the start of its run.</summary>
public readonly record struct Glyph(int Font, ushort Id, int Cluster, float X, float Y, float Advance);

/// <summary>How a sprite that can be pressed looks.</summary>
public enum SpriteLook { Rest, Pressed, Off }

public enum FontWeight { Quiet, Text, Strong }

/// <summary>What the interface needs to know of sprites and type. The renderer paints them; tests use plain numbers.</summary>
public interface IUiArt
{
    /// <summary>The region of a sprite by its bare name; unknown names get a visible stand-in.</summary>
    Region Sprite(string name);
    /// <summary>
    /// The region of a sprite for a widget of this size. Ask for this one when drawing: rims, round ends and glints
    /// keep their form at any height. <see cref="Region.Size"/> stays the sprite's own size.
    /// </summary>
    Region Sprite(string name, float width, float height) => Sprite(name);
    /// <summary>The same for a button's state; a sprite without such a look keeps its resting one.</summary>
    Region Sprite(string name, float width, float height, SpriteLook look) => Sprite(name, width, height);
    /// <summary>The picture of this name, or at this path, holds letters or a tick: a mirrored screen shows it unchanged.</summary>
    bool KeepsSides(string name) => false;

    /// <summary>How far a picture that is painted by its name reaches beyond its size.</summary>
    int MarginOf(Picture picture) => 0;
    /// <summary>The names that begin so, as far as they are written down: pictures that follow one another.</summary>
    IEnumerable<string> Names(string prefix) => [];
    /// <summary>A plain white picture, for lines and marks.</summary>
    Region Solid => Sprite("white");
    /// <summary>
    /// The region of a glyph, null when it has no ink. With an outline it is the thickened glyph alone, in white, to be
    /// drawn in the outline's colour below the plain glyph. Its size is zero and its outset reaches from the pen, which
    /// stands on the base line, so some sides may be negative. Pens stand on whole units.
    /// </summary>
    Region? GlyphRegion(int font, ushort glyph, float size, float outline);
    /// <summary>The same for a glyph that stands some quarters of a unit to the right of its pen: letters keep their distances.</summary>
    Region? GlyphRegion(int font, ushort glyph, float size, float outline, int quarters) => GlyphRegion(font, glyph, size, outline);
    /// <summary>Shapes one line of text in one style and adds its glyphs; returns the width.</summary>
    float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs);
    /// <summary>Distance from the top of a line, as high as the font size, to its base line: capitals stand in the middle.</summary>
    float Ascent(FontWeight weight, float size);
}

[StructLayout(LayoutKind.Sequential)]
public struct UiVertex
{
    public Vector2 Position;
    public Vector2 Uv;
    public Color Color;
    /// <summary>A <see cref="QuadLook"/>.</summary>
    public float Look;
    /// <summary>The atlas page. All pages are bound at once, so that sprites and text share a draw call.</summary>
    public float Page;
    /// <summary>Left, bottom, right and top of what stays visible.</summary>
    public Vector4 Clip;
}

/// <summary>A stretch of quads of the atlas or of one texture, or a foreign drawing between them.</summary>
public struct UiCommand
{
    public int FirstVertex;
    public int VertexCount;
    /// <summary>A <see cref="Picture"/>, <see cref="RenderTarget"/> or <see cref="Material"/>; none draws from the atlas.</summary>
    public object? Texture;
    /// <summary>A component that the renderer draws by itself, such as particles.</summary>
    public Component? Foreign;
    public Vector4 Clip;
    /// <summary>How much of a foreign drawing shows.</summary>
    public float Alpha;
}

/// <summary>The interface of one frame, ready to draw: four vertices a quad (top left, top right, bottom right, bottom left).</summary>
public sealed class DrawList
{
    public UiVertex[] Vertices = new UiVertex[1024];
    public int VertexCount;
    public readonly List<UiCommand> Commands = [];
    /// <summary>Grows with every change, so that an unchanged list need not be uploaded again.</summary>
    public int Version;

    public void Reset()
    {
        VertexCount = 0;
        Commands.Clear();
    }
}
