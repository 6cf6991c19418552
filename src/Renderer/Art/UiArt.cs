using SkiaSharp;

namespace Renderer;

/// <summary>
/// Paints sprites and glyphs into the atlas when the interface first asks for them. Later requests for the same image allocate no memory.
/// </summary>
public sealed class UiArt : IUiArt, IDisposable
{
    /// <summary>
    /// The maximum number of widget sizes for which a sprite gets an image of the exact size. Further sizes are rounded up, so that widgets of
    /// similar size share an image.
    /// </summary>
    const int MaxSizes = 32;
    const float MaxSubpixelFontSize = 40;

    /// <summary>
    /// If the atlas has more pages than this, images that are no longer shown are removed. This number is enough for several windows and the scene
    /// behind them. With more pages, drawing takes longer on machines without a graphics card.
    /// </summary>
    const int MinPageLimit = 4;

    /// <summary>The maximum factor by which images may be enlarged on the screen. Above it, they are painted at a larger scale.</summary>
    const float MaxEnlargement = 1.1f;

    readonly record struct SpriteKey(string Name, int Width, int Height, SpriteLook Look);
    readonly record struct GlyphKey(int Font, ushort Glyph, float Size, float Outline, int Quarters);

    sealed class KnownSprite(SpriteStyle style, Shape shape)
    {
        public readonly SpriteStyle Style = style;
        public readonly Shape Shape = shape;
        public readonly string Signature = style.Signature;
        public int PaintedSizeCount;
    }

    readonly Theme theme;
    readonly FontBook fonts = new();
    readonly TextShaper shaper;
    readonly Dictionary<string, KnownSprite> sprites = [];
    /// <summary>Names with the same look share an image.</summary>
    readonly Dictionary<string, KnownSprite> spritesByLook = [];
    Dictionary<SpriteKey, Region> fittedRegions = [], previousFittedRegions = [];
    Dictionary<GlyphKey, Region?> glyphs = [], previousGlyphs = [];
    readonly Dictionary<string, bool> neverMirrored = [];
    /// <summary>The scale of the images on the atlas's previous pages.</summary>
    float previousScale = 1;
    /// <summary>The largest possible scale. It decreases if the visible images do not fit into the atlas.</summary>
    float maxScale = 3;

    public UiArt(Theme theme)
    {
        this.theme = theme;
        shaper = new TextShaper(fonts);
    }

    internal Atlas Atlas { get; } = new();

    public Theme Theme => theme;

    /// <summary>Renders pictures of 3D figures, things and places for the interface. Null until there is a window.</summary>
    internal PhotoStudio? Studio { get; set; }
    internal PhotoQueue PhotoQueue { get; } = new();

    /// <summary>The number of pixels in an interface unit.</summary>
    public float PixelsPerUnit { get; set; } = 1;

    /// <summary>The size at which images are painted, as a multiple of their size in the interface.</summary>
    internal float Scale { get; private set; } = 1;

    float NeededScale => Math.Min(maxScale, (PixelsPerUnit / MaxEnlargement) switch { <= 1 => 1, <= 1.5f => 1.5f, <= 2 => 2, _ => 3 });

    /// <summary>Whether the atlas should restart, to free the space of sprites that are no longer shown, or to paint everything at another scale.</summary>
    public bool NeedsRestart => Atlas.Previous.Count == 0 &&
        (Atlas.Pages.Count > Math.Clamp(Atlas.Needed + 1, MinPageLimit, UiProgram.MaxPages) || Scale != NeededScale);

    /// <summary>
    /// Restarts the atlas with empty pages. The interface must then ask for all its sprites again. Sprites that have already been painted are copied
    /// from the previous pages, unless the scale has changed.
    /// </summary>
    public void Restart()
    {
        Atlas.Restart();
        if (Atlas.Needed > UiProgram.MaxPages) maxScale = Math.Max(1, maxScale - 1);
        (previousScale, Scale) = (Scale, NeededScale);
        if (Scale != previousScale) Textures.Repaint();
        (fittedRegions, previousFittedRegions) = (previousFittedRegions, fittedRegions);
        (glyphs, previousGlyphs) = (previousGlyphs, glyphs);
        fittedRegions.Clear();
        glyphs.Clear();
        sprites.Clear();
        spritesByLook.Clear();
        // Gives regions on previous pages a negative page number, to distinguish them from regions on the new pages.
        foreach (var region in previousFittedRegions.Values.Concat(previousGlyphs.Values).OfType<Region>().Distinct()) region.Page = -1 - region.Page;
    }

    /// <summary>
    /// Copies a region to the atlas's current pages if the region is still on a previous page. The page number of such a region is negative. Returns
    /// false if the previous pages are gone or have another scale.
    /// </summary>
    bool TryCarryOver(Region region)
    {
        if (region.Page >= 0) return true;
        if (Atlas.Previous.Count == 0 || Scale != previousScale) return false;
        var spot = Atlas.Take(Atlas.Slot.At(-1 - region.Page, region.Uv));
        (region.Page, region.Uv) = (spot.Page, spot.Uv);
        return true;
    }

    public bool IsNeverMirrored(string name)
    {
        if (!neverMirrored.TryGetValue(name, out var keeps)) neverMirrored[name] = keeps = theme.FindPicture(name, 0, 0).IsNeverMirrored;
        return keeps;
    }

    public int MarginOf(Picture picture) =>
        Shapes.Get(theme.FindPicture(picture.Name, picture.Width, picture.Height).Shape) is { Overflows: true } shape ? (int)shape.Margin : 0;

    public IEnumerable<string> Names(string prefix) => theme.Names(prefix);

    public Region Sprite(string name)
    {
        var style = Find(name).Style;
        return Sprite(name, style.Width, style.Height);
    }

    public Region Sprite(string name, float width, float height, SpriteLook look = SpriteLook.Rest)
    {
        var key = new SpriteKey(name, Math.Max(1, (int)(width + 0.5f)), Math.Max(1, (int)(height + 0.5f)), look);
        if (fittedRegions.TryGetValue(key, out var region)) return region;
        return fittedRegions[key] = Fit(Find(name), key.Width, key.Height, look);
    }

    KnownSprite Find(string name)
    {
        if (sprites.TryGetValue(name, out var sprite)) return sprite;
        var style = theme.Find(name, out var known);
        if (!known) Log.ErrorOnce($"The theme does not define the sprite \"{name}\"; a placeholder is drawn instead");
        if (!spritesByLook.TryGetValue(style.Signature, out sprite)) spritesByLook[style.Signature] = sprite = new KnownSprite(style, Shapes.Get(style.Shape));
        return sprites[name] = sprite;
    }

    Region Fit(KnownSprite sprite, int width, int height, SpriteLook look)
    {
        var caps = sprite.Shape.Caps?.Invoke(sprite.Style, theme.Tokens, height) ?? Vector2.Zero;
        var (madeWidth, slideX) = MeasureSide(width, caps.X);
        var (madeHeight, slideY) = MeasureSide(height, caps.Y);
        var key = new SpriteKey(sprite.Signature, madeWidth, madeHeight, look);
        if (fittedRegions.TryGetValue(key, out var region)) return region;
        if (sprite.PaintedSizeCount++ >= MaxSizes && (RoundUp(width), RoundUp(height)) is var rough && rough != (width, height))
            return Fit(sprite, rough.Item1, rough.Item2, look);
        if (!previousFittedRegions.TryGetValue(key, out region) || !TryCarryOver(region)) region = Paint(sprite, madeWidth, madeHeight, look, region);
        region.Slice = new Vector4(slideX, slideY, slideX, slideY);
        return fittedRegions[key] = region;
    }

    static int RoundUp(int side)
    {
        var step = side < 64 ? 4 : 32;
        return (side + step - 1) / step * step;
    }

    /// <summary>
    /// Called for the width and for the height of a sprite. Returns the size at which to paint the sprite, and the size of the border at each end,
    /// which must not be stretched.
    /// </summary>
    static (int Made, float Slice) MeasureSide(int side, float cap)
    {
        var stretchable = (int)(2 * cap) + 8;
        return cap > 0 && side >= stretchable ? (stretchable, cap) : (side, 0);
    }

    /// <summary>Returns the scale at which to paint an image.</summary>
    /// <param name="side">The length of the image's longer side.</param>
    internal float ScaleOf(Shape shape, float side) => Math.Min(Scale, shape.MaxSideLength / side);

    /// <param name="previous">The same image at another scale, or null.</param>
    Region Paint(KnownSprite sprite, int width, int height, SpriteLook look, Region? previous)
    {
        var margin = sprite.Shape.Margin;
        var scale = ScaleOf(sprite.Shape, Math.Max(width, height) + 2 * margin);
        var (pixelWidth, pixelHeight) = (Pixels(width + 2 * margin), Pixels(height + 2 * margin));
        var land = sprite.Shape.FindScene?.Invoke(sprite.Style);
        var isLarge = pixelWidth * pixelHeight > PhotoQueue.LargePixelCount;
        var mustWait = sprite.Shape.IsPhoto && Studio is not null && !PhotoQueue.HasTimeFor(land, isLarge);
        // Shows the previous image until the photograph is taken.
        var spot = mustWait && previous is { Page: < 0 } && Atlas.Previous.Count > 0
            ? Atlas.Take(Atlas.Slot.At(-1 - previous.Page, previous.Uv), pixelWidth, pixelHeight)
            : Atlas.Paint(pixelWidth, pixelHeight, canvas => PaintOn(canvas, mustWait ? null : Studio), sprite.Style.Has("joins"), isParallel: mustWait || !sprite.Shape.IsPhoto);
        var region = new Region
        {
            Page = spot.Page,
            Uv = spot.Uv,
            Size = new Vector2(sprite.Style.Width, sprite.Style.Height),
            WidgetSize = new Vector2(width, height),
            Outset = new Vector4(margin),
            PressedOffset = look == SpriteLook.Pressed && sprite.Shape.SinksWhenPressed ? theme.Tokens.Sprite.Bead.Pressed.Down : 0,
        };
        if (mustWait) PhotoQueue.Paint(region, land, isLarge, PaintAside, painted => Replace(region, painted));
        return region;

        int Pixels(float side) => (int)MathF.Ceiling(side * scale);

        SKBitmap PaintAside()
        {
            var painted = new SKBitmap(pixelWidth, pixelHeight, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var canvas = new SKCanvas(painted);
            canvas.Clear();
            PaintOn(canvas, Studio);
            return painted;
        }

        void PaintOn(SKCanvas canvas, PhotoStudio? studio)
        {
            // Fills the last row and column of pixels, too, if the exact size has a fraction.
            canvas.Scale(pixelWidth / (width + 2 * margin), pixelHeight / (height + 2 * margin));
            sprite.Shape.Paint(CreateEasel(canvas, studio), sprite.Style.As(look, theme.Tokens), SKRect.Create(margin, margin, width, height));
        }
    }

    /// <summary>Replaces the image at the region's current position, unless the region is no longer in use.</summary>
    void Replace(Region region, SKBitmap painted)
    {
        if (region.Page >= 0) Atlas.Replace(Atlas.Slot.At(region.Page, region.Uv), painted);
        else painted.Dispose();
    }

    internal Easel CreateEasel(SKCanvas canvas, PhotoStudio? studio) => new(canvas, theme.Tokens, fonts[(int)FontWeight.Strong].Typeface, studio);

    public Region? GlyphRegion(int font, ushort glyph, float size, float outline, int quarters)
    {
        // Paints large letters only at whole positions. Versions that are shifted by a fraction of a unit would take a lot of space, and would look
        // the same to players.
        if (size > MaxSubpixelFontSize) quarters = 0;
        var key = new GlyphKey(font, glyph, size, outline, quarters);
        if (glyphs.TryGetValue(key, out var region)) return region;
        if (!previousGlyphs.TryGetValue(key, out region) || region is not null && !TryCarryOver(region))
            region = GlyphPainter.Paint(Atlas, fonts[font], glyph, size, outline, quarters / 4f, Scale);
        return glyphs[key] = region;
    }

    public float Shape(ReadOnlySpan<char> text, FontWeight weight, float size, List<Glyph> glyphs, ReadOnlySpan<char> paragraph = default) =>
        shaper.Shape(text, weight, size, glyphs, paragraph);

    public float Ascent(FontWeight weight, float size) => size * (1 + fonts[(int)weight].CapHeight) / 2;

    public void Dispose()
    {
        PhotoQueue.Dispose();
        Atlas.Dispose();
        shaper.Dispose();
        fonts.Dispose();
    }
}
