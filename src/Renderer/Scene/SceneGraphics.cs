using SkiaSharp;

namespace Renderer;

/// <summary>Renders images on request, in addition to the normal frames. Only used if the game has a window.</summary>
public sealed class SceneGraphics(SceneRenderer renderer) : Graphics
{
    const int MaxPictureSize = 4096;

    public override void Render(Camera camera) => renderer.Render(camera);

    public override void Copy(object from, RenderTarget to, Engine.Material? through = null, int pass = 0)
    {
        var reach = through is not null && through.Has("_Parameter") ? through.GetFloat("_Parameter") : 1;
        renderer.Copy(Textures.Of(from), to, EffectOf(through?.Shader, pass), reach);
    }

    public override void Drop(RenderTarget target) => renderer.Drop(target);

    public override void CleanUp()
    {
        renderer.CleanUp();
        MemoryTrimmer.TrimCollected();
    }

    public override bool HasWindow => true;

    public override Picture? Decode(string name, byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is null || Math.Max(codec.Info.Width, codec.Info.Height) > MaxPictureSize) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using var bitmap = SKBitmap.Decode(codec, info);
        return bitmap is null ? null : new Picture(name, info.Width, info.Height) { Pixels = bitmap.Bytes };
    }

    static ImageEffect EffectOf(string? shader, int pass) => (shader, pass) switch
    {
        ("Wox/ui/Blur", 1) => ImageEffect.VerticalBlur,
        ("Wox/ui/Blur", 2) => ImageEffect.HorizontalBlur,
        ("Wox/Unlit/Transparent GrayColored", _) => ImageEffect.Grey,
        _ => ImageEffect.None,
    };
}
