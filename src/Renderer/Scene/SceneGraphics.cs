using Engine;

namespace Renderer;

/// <summary>Pictures made at once, with a window.</summary>
public sealed class SceneGraphics(SceneRenderer renderer) : Graphics
{
    public override void Render(Camera camera) => renderer.Render(camera);

    public override void Copy(object from, RenderTarget to, Engine.Material? through = null, int pass = 0)
    {
        var reach = through is not null && through.Has("_Parameter") ? through.GetFloat("_Parameter") : 1;
        renderer.Copy(Textures.Of(from), to, EffectOf(through?.Shader, pass), reach);
    }

    static StillEffect EffectOf(string? shader, int pass) => (shader, pass) switch
    {
        ("Wox/ui/Blur", 1) => StillEffect.BlurHeight,
        ("Wox/ui/Blur", 2) => StillEffect.BlurWidth,
        ("Wox/Unlit/Transparent GrayColored", _) => StillEffect.Grey,
        _ => StillEffect.None,
    };
}
