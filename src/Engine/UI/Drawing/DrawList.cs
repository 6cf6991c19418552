using System.Runtime.InteropServices;

namespace Engine;

/// <summary>An image's area in the atlas, and how the image stretches. Sizes are in interface units.</summary>
public sealed class Region
{
    public int Page;
    /// <summary>The left, top, right and bottom edges of the area in the atlas page, from 0 to 1. The margin is included.</summary>
    public Vector4 Uv;
    public Vector2 Size;
    /// <summary>The widget size for which the image was painted. Null if this is the same as <see cref="Size"/>.</summary>
    public Vector2? WidgetSize;
    /// <summary>
    /// The sizes of the edges that do not stretch with the image: left, top, right and bottom. If all are 0, the whole image stretches.
    /// </summary>
    public Vector4 Slice;
    /// <summary>How far the image extends beyond the widget on the left, top, right and bottom, for shadows and edges.</summary>
    public Vector4 Outset;
    /// <summary>The distance by which a pressed button has moved down in this image. 0 if the image does not show a pressed button.</summary>
    public float PressedOffset;
}

public readonly record struct Glyph(int Font, ushort Id, int Cluster, float X, float Y, float Advance, bool IsRightToLeft = false);

public enum SpriteLook { Rest, Pressed, Off }

public enum FontWeight { Quiet, Text, Strong }

/// <summary>
/// Provides the sizes of sprites and text, and their positions in the atlas. The renderer's implementation also paints the sprites and the text.
/// Without a window, the game uses <see cref="NullUiArt"/>, which needs no images or fonts.
/// </summary>
public interface IUiArt
{
    /// <summary>Returns the region of a sprite by its name. Unknown names get a visible placeholder.</summary>
    Region Sprite(string name);
    /// <summary>
    /// Returns the region of a sprite for a widget of this size. Use this overload for drawing: edges, round ends and highlights then keep their
    /// shape at any height. <see cref="Region.Size"/> is still the sprite's own size.
    /// </summary>
    /// <param name="look">The state of the button that shows the sprite. If the sprite has no image for this state, its normal image is used.</param>
    Region Sprite(string name, float width, float height, SpriteLook look = SpriteLook.Rest) => Sprite(name);
    /// <summary>Whether the image with this name or path contains text or a tick. A mirrored screen must not mirror it.</summary>
    bool IsNeverMirrored(string name) => false;

    /// <summary>Returns how far an image is painted beyond its nominal bounds, for example because of a shadow.</summary>
    int MarginOf(Picture picture) => 0;
    /// <summary>Returns the names of all known sprites that start with a prefix, for animations that consist of several images.</summary>
    IEnumerable<string> Names(string prefix) => [];
    /// <summary>A plain white image, for lines and marks.</summary>
    Region WhiteRegion => Sprite("white");
    /// <summary>
    /// Returns the atlas region with the image of a glyph, or null if the glyph is invisible. If the outline is wider than 0, the image shows a
    /// thicker glyph, which is drawn in the outline's colour behind the plain glyph. The region's <see cref="Region.Size"/> is zero. Its
    /// <see cref="Region.Outset"/> contains the distance from the pen position on the baseline to each edge of the image. A distance is negative if,
    /// for example, the lower edge is above the baseline.
    /// </summary>
    /// <param name="quarters">How far the glyph is to the right of its pen position, in quarters of a unit. Pen positions are whole units, so this
    /// keeps the distances between characters exact.</param>
    Region? GlyphRegion(int font, ushort glyph, float size, float outline, int quarters);
    /// <summary>Shapes one line of text in one style and adds its glyphs. Returns the width.</summary>
    /// <param name="paragraph">The paragraph that contains the line, since it decides the direction of all its lines. Empty if it is only this line.</param>
    float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs, ReadOnlySpan<char> paragraph = default);
    /// <summary>
    /// Returns the distance from the top of a line to its baseline. The line is as high as the font size, with the capitals in its middle.
    /// </summary>
    float Ascent(FontWeight weight, float size);
}

[StructLayout(LayoutKind.Sequential)]
public struct UiVertex
{
    public Vector2 Position;
    public Vector2 Uv;
    public Color Color;
    /// <summary>The value of the vertex's <see cref="QuadLook"/>.</summary>
    public float Look;
    /// <summary>The atlas page. All pages are bound at the same time, so that sprites and text share a draw call.</summary>
    public float Page;
    /// <summary>Left, bottom, right and top of the visible area.</summary>
    public Vector4 Clip;
}

/// <summary>
/// A step in drawing the interface: either a range of quads that use the atlas or one other texture, or a component that the renderer draws between
/// two such ranges.
/// </summary>
public struct UiCommand
{
    public int FirstVertex;
    public int VertexCount;
    /// <summary>A <see cref="Picture"/>, <see cref="RenderTarget"/> or <see cref="Material"/>. Null for the atlas.</summary>
    public object? Texture;
    /// <summary>A component that the renderer draws separately, such as particles.</summary>
    public Component? CustomDrawing;
    public Vector4 Clip;
    public float Alpha;
}

/// <summary>The interface of one frame, ready to draw. A quad has four vertices: top left, top right, bottom right, bottom left.</summary>
public sealed class DrawList
{
    public UiVertex[] Vertices = new UiVertex[1024];
    public int VertexCount;
    public readonly List<UiCommand> Commands = [];
    /// <summary>Increases with every change, so that an unchanged list is not uploaded again.</summary>
    public int Version;

    public void Reset()
    {
        VertexCount = 0;
        Commands.Clear();
    }
}
