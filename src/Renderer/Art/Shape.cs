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
    /// low for soft light, short flashes and the faint pattern of walls, where players do not notice this.
    /// </summary>
    public float MaxSideLength { get; init; } = Atlas.MaxImageSize;
    public bool NeedsIcon { get; init; }
    /// <summary>
    /// Whether the shape contains a rendered picture of a 3D scene. Rendering takes some time, so the sprite is first drawn without this picture.
    /// </summary>
    public bool IsPhoto { get; init; }
    /// <summary>
    /// Only matters if the shape is painted into a texture of its own, not into the atlas. If true, the texture gets a margin for the parts that
    /// reach beyond the widget. If false, the shape is shrunk to fit into the widget.
    /// </summary>
    public bool Overflows { get; init; }
    /// <summary>Whether the shape is a texture of 3D objects, not a part of the interface.</summary>
    public bool IsOnObjects { get; init; }
    /// <summary>Returns the scene that a photograph shows, or null. Only set for photographs of places.</summary>
    public Func<SpriteStyle, string?>? FindScene { get; init; }
    /// <summary>The sprite's upper surface moves down, and the sprite's content moves with it.</summary>
    public bool SinksWhenPressed { get; init; }
}

static class Shapes
{
    const float MaxGlowSide = 400, MaxFlashSide = 900, MaxWallSide = 1800;

    static readonly Dictionary<string, Shape> all = new()
    {
        ["plate"] = new(22, PlatePainter.PaintPlate, static (style, tokens, _) => PlatePainter.Caps(style, tokens)),
        ["sign"] = new(12, PlatePainter.PaintSign) { SinksWhenPressed = true },
        ["tab"] = new(12, PlatePainter.PaintTab) { SinksWhenPressed = true },
        ["band"] = new(0, PlatePainter.PaintBand, static (_, _, height) => new Vector2(height * 1.5f, 0)),
        ["fade"] = new(0, PlatePainter.PaintFade, static (_, _, _) => new Vector2(4, 0)),
        ["solid"] = new(0, PlatePainter.PaintSolid, static (_, _, _) => new Vector2(4)),
        ["wall"] = new(0, PlatePainter.PaintWall) { MaxSideLength = MaxWallSide },
        ["line"] = new(0, PlatePainter.PaintLine, static (_, _, _) => new Vector2(40, 0)),
        ["bubble"] = new(14, PlatePainter.PaintBubble),
        ["bead"] = new(12, BeadPainter.PaintBead, BeadCaps) { SinksWhenPressed = true },
        ["rivet"] = new(6, BeadPainter.PaintRivet),
        ["badge"] = new(6, BeadPainter.PaintBadge, static (s, t, height) => s.Text == "" ? BeadCaps(s, t, height) : default),
        ["switch"] = new(10, BeadPainter.PaintSwitch),
        ["well"] = new(3, WellPainter.PaintWell, CornerCaps),
        ["field"] = new(4, WellPainter.PaintField, CornerCaps),
        ["bar"] = new(3, WellPainter.PaintBar, BeadCaps),
        ["fill"] = new(1, WellPainter.PaintBarFill, BeadCaps),
        ["check"] = new(4, WellPainter.PaintCheckbox),
        ["tile"] = new(14, TilePainter.PaintTile),
        ["card"] = new(14, TilePainter.PaintCard),
        ["vacant"] = new(3, TilePainter.PaintEmptySlot),
        ["shade"] = new(0, TilePainter.PaintShade),
        ["chosen"] = new(20, TilePainter.PaintSelection, static (_, _, _) => new Vector2(40)),
        ["frame"] = new(6, TilePainter.PaintFrame, static (_, _, _) => new Vector2(28)),
        ["veil"] = new(3, TilePainter.PaintVeil, static (_, _, _) => new Vector2(24)),
        ["ring"] = new(8, IconPainter.PaintRing),
        ["icon"] = new(4, IconPainter.PaintIcon) { NeedsIcon = true },
        ["glyph"] = new(1, IconPainter.PaintPlainIcon) { NeedsIcon = true },
        ["rails"] = new(10, AbacusPainter.PaintRails, static (_, _, _) => new Vector2(30, 0)),
        ["run"] = new(20, AbacusPainter.PaintRun, BeadCaps),
        ["abacus"] = new(26, AbacusPainter.PaintAbacus, static (_, _, height) => new Vector2(height * 0.6f, 0)),
        ["chain"] = new(20, AbacusPainter.PaintChain, BeadCaps),
        ["link"] = new(4, AbacusPainter.PaintLink),
        ["cell"] = new(0, AbacusPainter.PaintEnergyCell),
        ["buff"] = new(3, AbacusPainter.PaintBuff) { NeedsIcon = true },
        ["lamp"] = new(2, AbacusPainter.PaintLamp),
        ["figure"] = new(0, FigurePainter.PaintFigure) { IsPhoto = true },
        ["standing"] = new(FigurePainter.FigureMargin, FigurePainter.PaintStandingFigure) { IsPhoto = true, Overflows = true },
        ["giant"] = new(40, FigurePainter.PaintLargeFigure) { IsPhoto = true },
        ["medal"] = new(10, FigurePainter.PaintMedal) { IsPhoto = true },
        ["unit"] = new(16, FigurePainter.PaintUnit) { IsPhoto = true },
        ["thing"] = new(4, ObjectPainter.PaintOutlinedObject) { IsPhoto = true },
        ["model"] = new(0, ObjectPainter.PaintPlainObject) { IsPhoto = true },
        ["view"] = new(0, ScenePainter.PaintScene) { IsPhoto = true, FindScene = ScenePainter.SceneOf },
        ["place"] = new(0, ScenePainter.PaintBlurredScene) { IsPhoto = true, FindScene = ScenePainter.SceneOf },
        ["night"] = new(0, ScenePainter.PaintNightScene) { IsPhoto = true, FindScene = ScenePainter.SceneOf },
        ["poster"] = new(0, ScenePainter.PaintPlaceholder),
        ["nameplate"] = new(0, NameplatePainter.PaintNameplate),
        ["tray"] = new(3, TrayPainter.PaintTray, static (_, _, _) => new Vector2(30)),
        ["mount"] = new(3, TrayPainter.PaintImageFrame, static (_, _, _) => new Vector2(24)),
        ["dais"] = new(24, StagePainter.PaintDais),
        ["beam"] = new(0, StagePainter.PaintBeam) { MaxSideLength = MaxGlowSide },
        ["radar"] = new(6, StagePainter.PaintRadarChart),
        ["trail"] = new(2, RoutePainter.PaintDashedLine),
        ["way"] = new(1, RoutePainter.PaintPath),
        ["arc"] = new(24, RoutePainter.PaintArc),
        ["floors"] = new(0, FloorPainter.PaintAtlas) { IsOnObjects = true },
        ["floorchoice"] = new(0, FloorPainter.PaintSelection) { IsOnObjects = true },
        ["plots"] = new(0, PlotPainter.PaintPlots) { IsOnObjects = true },
        ["speech"] = new(22, SpeechBubblePainter.PaintSpeechBubble, static (_, _, _) => new Vector2(30)),
        ["tail"] = new(4, SpeechBubblePainter.PaintTail),
        ["note"] = new(22, PaperPainter.PaintNote),
        ["paper"] = new(12, PaperPainter.PaintPaper),
        ["letter"] = new(12, PaperPainter.PaintLetter),
        ["board"] = new(22, PlankPainter.PaintBoard),
        ["plank"] = new(12, PlankPainter.PaintPlank),
        ["plan"] = new(22, BlueprintPainter.PaintBlueprint),
        ["plug"] = new(4, BlueprintPainter.PaintPlug),
        ["cloth"] = new(24, BannerPainter.PaintBanner),
        ["crest"] = new(16, BannerPainter.PaintCrest) { NeedsIcon = true },
        ["glass"] = new(10, MirrorPainter.PaintMirror),
        ["cracks"] = new(0, MirrorPainter.PaintCracks),
        ["sparks"] = new(20, DecorationPainter.PaintSparks) { MaxSideLength = MaxFlashSide },
        ["awning"] = new(16, DecorationPainter.PaintAwning),
        ["spot"] = new(0, DecorationPainter.PaintSpotlight, static (style, _, _) => style.Has("plain") ? new Vector2(60) : default),
        ["rush"] = new(30, BattleHighlightPainter.PaintSpeedBand) { MaxSideLength = MaxFlashSide },
        ["burst"] = new(24, BattleHighlightPainter.PaintBurst) { MaxSideLength = MaxFlashSide },
        ["shards"] = new(40, BattleHighlightPainter.PaintShards) { MaxSideLength = MaxFlashSide },
        ["star"] = new(4, IconPainter.PaintStar),
        ["pin"] = new(8, IconPainter.PaintPin) { NeedsIcon = true },
        ["beadicon"] = new(12, IconPainter.PaintBeadWithIcon) { SinksWhenPressed = true, NeedsIcon = true },
        ["text"] = new(8, IconPainter.PaintText),
        ["rays"] = new(0, IconPainter.PaintRays) { MaxSideLength = MaxFlashSide },
        ["glow"] = new(0, IconPainter.PaintGlow) { MaxSideLength = MaxGlowSide },
        ["flash"] = new(0, IconPainter.PaintFlash) { MaxSideLength = MaxGlowSide },
        ["orbit"] = new(4, IconPainter.PaintOrbit),
        [Theme.PlaceholderShape] = new(4, IconPainter.PaintPlaceholder),
    };

    public static bool Exists(string name) => all.ContainsKey(name);
    public static Shape Get(string name) => all[name];

    /// <summary>
    /// Returns the width of a bead's ends, which must not be stretched. Each end consists of half a circle and the small highlight next to it.
    /// </summary>
    static Vector2 BeadCaps(SpriteStyle style, Tokens tokens, float height) => new(height * 0.56f + 3, 0);
    static Vector2 CornerCaps(SpriteStyle style, Tokens tokens, float height) => new(MathF.Min(height / 2, 20) + 2, 0);
}
