using SkiaSharp;

namespace Renderer;

/// <summary>A way to paint a sprite at any size.</summary>
/// <param name="Margin">How far the painting reaches beyond the widget.</param>
/// <param name="Paint">Paints into the widget's box.</param>
/// <param name="Caps">Returns the size of the ends that must not be stretched: x for the left and right end, y for the top and bottom. If a size is
/// 0, the sprite is painted at its exact size in that direction, and not stretched.</param>
sealed record Shape(float Margin, Action<Easel, SpriteStyle, SKRect> Paint, Func<SpriteStyle, Tokens, float, Vector2>? Caps = null)
{
    /// <summary>
    /// The maximum length of a side, in pixels, at which the shape is painted. For larger widgets, the painted image is enlarged. The limit is only
    /// low for soft light and short flashes, where players do not notice this.
    /// </summary>
    public float LongestSide { get; init; } = Atlas.MaxImageSize;
    public bool NeedsIcon { get; init; }
    /// <summary>Whether the shape contains a photograph. Since taking the photograph needs some time, the sprite is first drawn without it.</summary>
    public bool IsPhoto { get; init; }
    /// <summary>
    /// Only matters if the shape is painted into a texture of its own, not into the atlas. If true, the texture gets a margin for the parts that
    /// reach beyond the widget. If false, the shape is shrunk to fit into the widget.
    /// </summary>
    public bool Overflows { get; init; }
    /// <summary>Returns the scene that a photograph shows, or null. Only set for photographs of places.</summary>
    public Func<SpriteStyle, string?>? FindScene { get; init; }
    /// <summary>The sprite's upper surface moves down, and the sprite's content moves with it.</summary>
    public bool SinksWhenPressed { get; init; }
}

static class Shapes
{
    const float MaxGlowSide = 400, MaxFlashSide = 900;

    static readonly Dictionary<string, Shape> all = new()
    {
        ["plate"] = new(22, Plates.Plate, static (style, tokens, _) => Plates.Caps(style, tokens)),
        ["sign"] = new(12, Plates.Sign) { SinksWhenPressed = true },
        ["tab"] = new(12, Plates.Tab) { SinksWhenPressed = true },
        ["band"] = new(0, Plates.Band, static (_, _, height) => new Vector2(height * 1.5f, 0)),
        ["fade"] = new(0, Plates.Fade, static (_, _, _) => new Vector2(4, 0)),
        ["solid"] = new(0, Plates.Solid, static (_, _, _) => new Vector2(4)),
        ["wall"] = new(0, Plates.Wall),
        ["line"] = new(0, Plates.Line, static (_, _, _) => new Vector2(40, 0)),
        ["bubble"] = new(14, Plates.Bubble),
        ["bead"] = new(12, Beads.Bead, Ends) { SinksWhenPressed = true },
        ["rivet"] = new(6, Beads.Rivet),
        ["badge"] = new(6, Beads.Badge, static (s, t, height) => s.Text == "" ? Ends(s, t, height) : default),
        ["switch"] = new(10, Beads.Switch),
        ["well"] = new(3, Wells.Well, Corners),
        ["field"] = new(4, Wells.Field, Corners),
        ["bar"] = new(3, Wells.Bar, Ends),
        ["fill"] = new(1, Wells.Fill, Ends),
        ["check"] = new(4, Wells.Check),
        ["tile"] = new(14, Tiles.Tile),
        ["card"] = new(14, Tiles.Card),
        ["vacant"] = new(3, Tiles.Vacant),
        ["shade"] = new(0, Tiles.Shade),
        ["chosen"] = new(20, Tiles.Chosen, static (_, _, _) => new Vector2(40)),
        ["frame"] = new(6, Tiles.Frame, static (_, _, _) => new Vector2(28)),
        ["veil"] = new(3, Tiles.Veil, static (_, _, _) => new Vector2(24)),
        ["ring"] = new(8, Marks.Ring),
        ["icon"] = new(4, Marks.Icon) { NeedsIcon = true },
        ["glyph"] = new(1, Marks.Glyph) { NeedsIcon = true },
        ["rails"] = new(10, Board.Rails, static (_, _, _) => new Vector2(30, 0)),
        ["run"] = new(20, Board.Run, Ends),
        ["abacus"] = new(26, Board.Abacus, static (_, _, height) => new Vector2(height * 0.6f, 0)),
        ["chain"] = new(20, Board.Chain, Ends),
        ["link"] = new(4, Board.Link),
        ["cell"] = new(0, Board.Cell),
        ["buff"] = new(3, Board.Buff) { NeedsIcon = true },
        ["lamp"] = new(2, Board.Lamp),
        ["figure"] = new(0, Faces.Figure) { IsPhoto = true },
        ["standing"] = new(Faces.Reach, Faces.Standing) { IsPhoto = true, Overflows = true },
        ["giant"] = new(40, Faces.Giant) { IsPhoto = true },
        ["medal"] = new(10, Faces.Medal) { IsPhoto = true },
        ["unit"] = new(16, Faces.Unit) { IsPhoto = true },
        ["thing"] = new(4, Things.Thing) { IsPhoto = true },
        ["model"] = new(0, Things.Model) { IsPhoto = true },
        ["view"] = new(0, Views.View) { IsPhoto = true, FindScene = Views.SceneOf },
        ["place"] = new(0, Views.Place) { IsPhoto = true, FindScene = Views.SceneOf },
        ["night"] = new(0, Views.Night) { IsPhoto = true, FindScene = Views.SceneOf },
        ["poster"] = new(0, Views.Poster),
        ["nameplate"] = new(0, Nameplates.Nameplate),
        ["tray"] = new(3, Trays.Tray, static (_, _, _) => new Vector2(30)),
        ["mount"] = new(3, Trays.Mount, static (_, _, _) => new Vector2(24)),
        ["dais"] = new(24, Stages.Dais),
        ["beam"] = new(0, Stages.Beam) { LongestSide = MaxGlowSide },
        ["radar"] = new(6, Stages.Radar),
        ["trail"] = new(2, Ways.Trail),
        ["way"] = new(1, Ways.Way),
        ["arc"] = new(24, Ways.Arc),
        ["floors"] = new(0, Floors.Atlas),
        ["floorchoice"] = new(0, Floors.Choice),
        ["plots"] = new(0, Plots.Floors),
        ["speech"] = new(22, Speeches.Speech, static (_, _, _) => new Vector2(30)),
        ["tail"] = new(4, Speeches.Tail),
        ["note"] = new(22, Papers.Note),
        ["paper"] = new(12, Papers.Paper),
        ["letter"] = new(12, Papers.Letter),
        ["board"] = new(22, Planks.Board),
        ["plank"] = new(12, Planks.Plank),
        ["plan"] = new(22, Plans.Plan),
        ["plug"] = new(4, Plans.Plug),
        ["cloth"] = new(24, Cloths.Cloth),
        ["crest"] = new(16, Cloths.Crest) { NeedsIcon = true },
        ["glass"] = new(10, Mirrors.Glass),
        ["cracks"] = new(0, Mirrors.Cracks),
        ["sparks"] = new(20, Festive.Sparks) { LongestSide = MaxFlashSide },
        ["awning"] = new(16, Festive.Awning),
        ["spot"] = new(0, Festive.Spot, static (style, _, _) => style.Has("plain") ? new Vector2(60) : default),
        ["rush"] = new(30, Strikes.Rush) { LongestSide = MaxFlashSide },
        ["burst"] = new(24, Strikes.Burst) { LongestSide = MaxFlashSide },
        ["shards"] = new(40, Strikes.Shards) { LongestSide = MaxFlashSide },
        ["star"] = new(4, Marks.Star),
        ["pin"] = new(8, Marks.Pin) { NeedsIcon = true },
        ["beadicon"] = new(12, Marks.BeadIcon) { SinksWhenPressed = true, NeedsIcon = true },
        ["text"] = new(8, Marks.Text),
        ["rays"] = new(0, Marks.Rays) { LongestSide = MaxGlowSide },
        ["glow"] = new(0, Marks.Glow) { LongestSide = MaxGlowSide },
        ["flash"] = new(0, Marks.Flash) { LongestSide = MaxGlowSide },
        ["orbit"] = new(4, Marks.Orbit),
        [Theme.Stranger] = new(4, Marks.Stranger),
    };

    public static bool Exists(string name) => all.ContainsKey(name);
    public static Shape Get(string name) => all[name];

    /// <summary>
    /// Returns the width of a bead's ends, which must not be stretched. Each end consists of half a circle and the small highlight next to it.
    /// </summary>
    static Vector2 Ends(SpriteStyle style, Tokens tokens, float height) => new(height * 0.56f + 3, 0);
    static Vector2 Corners(SpriteStyle style, Tokens tokens, float height) => new(MathF.Min(height / 2, 20) + 2, 0);
}
