using SkiaSharp;

namespace Renderer;

/// <summary>
/// Pictures of 3D figures. The option who=NAME selects the figure, and view=head|hat|half|halfWithHat|whole|stand|act the visible part. The option
/// pose=STATE@SECOND@TURN sets the animation, the time in the animation, and the figure's rotation in degrees. The option pose.STANCE=… replaces this
/// pose for figures with that stance. Without a window, the figures cannot be rendered, and the sprites stay empty.
/// </summary>
static class FigurePainter
{
    /// <summary>The space for raised arms and weapons.</summary>
    public const int FigureMargin = 130;

    public static void PaintFigure(Easel easel, SpriteStyle style, SKRect box) => PaintFigure(easel, style, box, 0);

    /// <summary>Paints a whole standing figure at the size of the box. Its weapon may reach beyond the box.</summary>
    public static void PaintStandingFigure(Easel easel, SpriteStyle style, SKRect box) =>
        PaintFigure(easel, style, SKRect.Inflate(box, FigureMargin, FigureMargin), FigureMargin);

    static void PaintFigure(Easel easel, SpriteStyle style, SKRect box, int reach)
    {
        if (easel.Studio is null) return;
        using var photo = TakePhoto(easel.Studio, style, PhotoSize.Of(box, easel.Scale), reach);
        var inked = style.Is("view", "act") ? MakeOutline(4, sharp: true) : null;
        PhotoPainter.Draw(easel, photo, box, easel.Tokens.Ink, inked);
    }

    static SKBitmap TakePhoto(PhotoStudio studio, SpriteStyle style, PhotoSize size, int reach)
    {
        var model = FigureFactory.Find(style.Options["who"]);
        var pose = style.Options.GetValueOrDefault($"pose.{model.Recipe.Stance}") ?? style.Options.GetValueOrDefault("pose");
        var view = Enum.Parse<Portrait>(style.Options.GetValueOrDefault("view", "head"), true);
        return studio.Take(model, view, pose is null ? null : FigurePose.Parse(pose), size, reach, style.Options.GetValueOrDefault("mood"));
    }

    static PhotoOutline MakeOutline(float width, bool sharp) => new(width, null, sharp);

    /// <summary>Paints a figure that is slightly larger than its box. It extends beyond the top and both sides.</summary>
    public static void PaintLargeFigure(Easel easel, SpriteStyle style, SKRect box) =>
        PaintFigure(easel, style, new SKRect(box.Left - 34, box.Top - 40, box.Right + 34, box.Bottom));

    /// <summary>Paints a head in a round frame.</summary>
    public static void PaintMedal(Easel easel, SpriteStyle style, SKRect box)
    {
        var side = box.ShortSide;
        var square = SKRect.Create(box.MidX - side / 2, box.MidY - side / 2, side, side);
        var inside = SKRect.Inflate(square, -side * 0.05f, -side * 0.05f);
        using var circle = Outlines.Pill(inside);
        easel.Shadow(circle, easel.Tokens.Sprite.Bead.Shadow);
        // Heads with the tone tomato, which marks enemies, get a red background. All other heads get a petrol background.
        var ground = style.Tone == easel.Tokens.Tones["tomato"] ? style.Tone : easel.Tokens.Tones["petrol"];
        easel.Fill(circle, inside, (ground.Lip, 0), (ground.Edge, 1));
        easel.PaintClipped(circle, () => PaintFigure(easel, style, inside));
        easel.Line(circle, easel.Tokens.Ink, side * 0.12f);
        easel.Line(circle, style.Tone.Face, side * 0.065f);
    }

    /// <summary>Paints a figure's head inside a bead. The upper part of the head, including the hat, extends beyond the bead.</summary>
    public static void PaintUnit(Easel easel, SpriteStyle style, SKRect box)
    {
        var side = box.ShortSide;
        var (center, radius) = (new SKPoint(box.MidX, box.MidY - side * 0.03f), side * 0.395f);
        using var circle = Outlines.Circle(center, radius);
        using var wide = Outlines.Circle(center, radius * 1.42f);
        using var above = Outlines.Box(new SKRect(center.X - side, center.Y - side, center.X + side, center.Y));
        using var hat = Outlines.Combine(wide, above, SKPathOp.Intersect);
        using var room = Outlines.Combine(circle, hat, SKPathOp.Union);
        var photo = SKRect.Create(box.MidX - side * 0.625f, box.MidY - side * 0.625f, side * 1.25f, side * 1.25f);
        easel.PaintClipped(room, () => PaintFigure(easel, style, photo));
        easel.PaintClipped(circle, () =>
        {
            using var rim = Outlines.Circle(new SKPoint(center.X, center.Y - radius * 0.12f), radius * 1.02f);
            using var low = Outlines.Combine(circle, rim, SKPathOp.Difference);
            easel.Fill(low, easel.Tokens.Ink.Alpha(0.5f));
        });
        var white = SKColors.White.Alpha(0.88f);
        using var glint = Outlines.Arc(box.Center, side * 0.44f, 198, 226);
        easel.Line(glint, white, side * 0.04f);
        using var dot = Outlines.Arc(box.Center, side * 0.44f, 239, 240);
        easel.Line(dot, white, side * 0.04f);
    }
}
