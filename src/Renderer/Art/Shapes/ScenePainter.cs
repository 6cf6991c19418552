using SkiaSharp;

namespace Renderer;

/// <summary>
/// Pictures of the game's 3D scenes. The option "who=SCENE" names the scene to show. The option "or=SCENE" names a replacement, in case the first
/// scene does not exist.
/// </summary>
static class ScenePainter
{
    static readonly string[] silhouettes = ["ShieldSword", "Castle", "Sprout", "Compass", "Robot", "ChessKnight", "Campfire", "PineTree", "TreasureChest", "Flask"];

    /// <summary>
    /// Paints a scene with its own camera and light. The option "scoop=small|panel|window" adds a frame with concave corners of this size. The option
    /// "alone=1" leaves out people. The option "quality=1..3" sets the graphics quality.
    /// </summary>
    public static void PaintScene(Easel easel, SpriteStyle style, SKRect box)
    {
        if (!style.Options.TryGetValue("scoop", out var corners))
        {
            PaintScenePhoto(easel, style, box);
            return;
        }
        const float ink = 2.5f;
        var scoop = easel.Tokens.Sprite.Plate.Scoop[corners];
        using var window = Outlines.ScoopedBox(box, scoop, ink);
        easel.FillWidened(window, easel.Tokens.Ink, ink);
        easel.PaintClipped(window, () => PaintScenePhoto(easel, style, box));
        using var line = Outlines.ScoopedBox(box, scoop, 8.5f);
        easel.Line(line, easel.Tokens.Line.Alpha(0.85f), 2.5f);
    }

    static void PaintScenePhoto(Easel easel, SpriteStyle style, SKRect box)
    {
        if (easel.Studio is null) return;
        if (SceneOf(style) is not { } scene)
        {
            PaintPlaceholder(easel, style, box);
            return;
        }
        using var photo = easel.Studio.Take(scene, PhotoSize.Of(box, easel.Scale), withFolk: !style.Options.ContainsKey("alone"), quality: style.Number("quality", 3));
        PhotoPainter.Draw(easel, photo, box, easel.Tokens.Ink);
    }

    public static string? SceneOf(SpriteStyle style) =>
        new[] { "who", "or" }.Select(option => style.Options.GetValueOrDefault(option)).FirstOrDefault(s => s is not null && Scenery.HasView(s));

    /// <summary>
    /// Paints a blurred scene as a backdrop. The option "light=NAME" selects the colours of the light, which are defined in
    /// content/theme/tokens.json.
    /// </summary>
    public static void PaintBlurredScene(Easel easel, SpriteStyle style, SKRect box)
    {
        if (easel.Studio is null || SceneOf(style) is not { } scene) return;
        using var photo = easel.Studio.Take(scene, PhotoSize.Of(box, easel.Scale));
        using var image = PhotoPainter.ImageOf(photo);
        var blur = box.Height / 190;
        using var filter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { ImageFilter = filter };
        easel.Canvas.Save();
        easel.Canvas.ClipRect(box);
        easel.Canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear), paint);
        BlendGradient(easel, box, SKBlendMode.Modulate, easel.Tokens.Light[style.Options.GetValueOrDefault("light", "day")], [0, 0.5f, 1]);
        easel.Canvas.Restore();
    }

    /// <summary>Paints a scene by night: dark, with warm light from below, stars and a moon.</summary>
    public static void PaintNightScene(Easel easel, SpriteStyle style, SKRect box)
    {
        if (easel.Studio is null || SceneOf(style) is not { } scene) return;
        var size = PhotoSize.Of(box, easel.Scale);
        using var picture = easel.Studio.Take(scene, size, withSky: false);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Scale(size.Scale);
            NightSky.Paint(canvas, size.Width, size.Height);
        }
        PhotoPainter.Draw(easel, picture, box, easel.Tokens.Ink);
    }

    /// <summary>The gradient is vertical.</summary>
    static void BlendGradient(Easel easel, SKRect box, SKBlendMode how, SKColor[] colors, float[] at)
    {
        using var shader = SKShader.CreateLinearGradient(new SKPoint(0, box.Top), new SKPoint(0, box.Bottom), colors, at, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, BlendMode = how };
        easel.Canvas.DrawRect(box, paint);
    }

    /// <summary>Paints a placeholder for a name that has no image: a silhouette on a coloured background. Both depend on the name.</summary>
    public static void PaintPlaceholder(Easel easel, SpriteStyle style, SKRect box)
    {
        var (seed, center) = (Seed.Of(style.Options.GetValueOrDefault("who", style.Text)), box.Center);
        var hue = seed % 360;
        using var ground = Outlines.Box(box);
        easel.Fill(ground, box, (SKColor.FromHsl(hue, 35, 42), 0), (SKColor.FromHsl((hue + 25) % 360, 40, 18), 1));
        using var rays = Outlines.Rays(center, box.Width + box.Height, 14);
        using var figure = Icons.Place(silhouettes[seed / 360 % silhouettes.Length], box.ShortSide * 0.6f, center);
        easel.PaintClipped(ground, () =>
        {
            easel.Fill(rays, SKColors.White.Alpha(0.06f));
            easel.Fill(figure, SKColor.FromHsl(hue, 45, 72, 210));
        });
    }
}
