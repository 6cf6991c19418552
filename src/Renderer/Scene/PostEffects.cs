using System.Numerics;
using Engine;
using Raylib_cs;

namespace Renderer;

/// <summary>Bloom and smooth edges: from the drawn scene to the picture that is shown.</summary>
sealed class PostEffects(SceneProgram bright, SceneProgram blur, SceneProgram final, Surfaces surfaces) : IDisposable
{
    readonly uint page = Rlgl.LoadVertexArray();

    public static PostEffects? Load(Surfaces surfaces)
    {
        if (SceneProgram.Load("page", "bright") is not { } bright) return null;
        if (SceneProgram.Load("page", "blur") is not { } blur) return null;
        if (SceneProgram.Load("page", "final") is not { } final) return null;
        return new PostEffects(bright, blur, final, surfaces);
    }

    public void Draw(Surface scene, Surface to, ref SceneUniforms uniforms, SceneQuality quality, Mood mood, int view, long frame)
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableColorBlend();
        Rlgl.DisableBackfaceCulling();
        var glow = quality.Bloom ? Bloom(scene, ref uniforms, quality, mood, view, frame) : null;
        uniforms.Bloom = new Vector4(0, glow is null ? 0 : mood.BloomGain, quality.AntiAliasing && quality.Oversize == 1 ? 1 : 0, to.Frame == 0 ? 0 : 1);
        uniforms.Screen = new Vector4(scene.Width, scene.Height, 0, 0);
        to.Use();
        Bind(1, glow?.Texture ?? scene.Texture);
        final.Use(uniforms, view);
        Page(scene.Texture);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
    }

    Surface? Bloom(Surface scene, ref SceneUniforms uniforms, SceneQuality quality, Mood mood, int view, long frame)
    {
        var part = 4 * quality.Oversize;
        var (width, height) = (scene.Width / part, scene.Height / part);
        var one = surfaces.Get("bloom 1", width, height, frame);
        var two = surfaces.Get("bloom 2", width, height, frame);
        if (one is null || two is null) return null;
        uniforms.Bloom = new Vector4(mood.BloomFrom, 0, 0, 0);
        one.Use();
        bright.Use(uniforms, view);
        Page(scene.Texture);
        blur.Use(uniforms, view);
        for (var pass = 1; pass <= quality.BloomPasses; pass++)
        {
            Blur(one, two, new Vector4(1.5f * pass / width, 0, 0, 0));
            Blur(two, one, new Vector4(0, 1.5f * pass / height, 0, 0));
        }
        return one;
    }

    void Blur(Surface from, Surface to, Vector4 step)
    {
        to.Use();
        blur.SetStride(step);
        Page(from.Texture);
    }

    /// <summary>Covers the picture with the current program.</summary>
    public static void Page(uint array, uint texture)
    {
        Bind(0, texture);
        Rlgl.EnableVertexArray(array);
        Rlgl.DrawVertexArray(0, 3);
    }

    void Page(uint texture) => Page(page, texture);

    public static void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(page);
        bright.Dispose();
        blur.Dispose();
        final.Dispose();
    }
}
