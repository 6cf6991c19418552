namespace Renderer;

enum ImageEffect { None, UpsideDown, Grey, HorizontalBlur, VerticalBlur }

sealed class PostEffects(SceneProgram bright, SceneProgram blur, SceneProgram final, SceneProgram copy, FramebufferPool surfaces) : IDisposable
{
    readonly uint page = Gl.MakeVertexArray();
    readonly Dictionary<(bool Smooth, bool Graded), SceneProgram> finalPrograms = new() { [(false, false)] = final };

    public static PostEffects? Load(FramebufferPool surfaces)
    {
        if (SceneProgram.Load("page", "bright") is not { } bright) return null;
        if (SceneProgram.Load("page", "blur") is not { } blur) return null;
        if (SceneProgram.Load("page", "final") is not { } final) return null;
        if (SceneProgram.Load("page", "copy") is not { } copy) return null;
        return new PostEffects(bright, blur, final, copy, surfaces);
    }

    /// <param name="reach">The distance, in pixels, between the samples of a blur.</param>
    public void Copy(uint from, Framebuffer to, ImageEffect effect, float reach)
    {
        Begin();
        to.Use();
        var program = effect is ImageEffect.HorizontalBlur or ImageEffect.VerticalBlur ? blur : copy;
        program.Use();
        program.SetParameters(effect switch
        {
            ImageEffect.UpsideDown => new Vector4(0, 0, 1, 0),
            ImageEffect.Grey => new Vector4(0, 0, 0, 1),
            ImageEffect.HorizontalBlur => new Vector4(reach / to.Width, 0, 0, 0),
            ImageEffect.VerticalBlur => new Vector4(0, reach / to.Height, 0, 0),
            _ => Vector4.Zero,
        });
        DrawFullScreen(from);
        End();
    }

    /// <summary>
    /// Makes a software driver free large framebuffers. The driver keeps the framebuffers of the last few images. This method draws several small
    /// images, so that the driver keeps small framebuffers instead of large ones.
    /// </summary>
    public void ReleaseDriverFramebuffers(long frame)
    {
        const int pictures = 6, large = 256, small = 16;
        if (surfaces.Get("any 1", large, large, frame) is not { } first) return;
        if (surfaces.Get("any 2", small, small, frame) is not { } second || surfaces.Get("any 3", small, small, frame) is not { } third) return;
        Copy(Textures.White, first, ImageEffect.HorizontalBlur, 1);
        for (var i = 0; i < pictures; i++) Copy(Textures.White, i % 2 == 0 ? second : third, ImageEffect.None, 0);
    }

    public void DrawOver(uint picture, Framebuffer to, float alpha)
    {
        Begin();
        Gl.EnableBlending();
        Gl.SetBlending(Blending.Premultiplied);
        to.Use();
        copy.Use();
        copy.SetParameters(new Vector4(1 - alpha, 0, 0, 0));
        DrawFullScreen(picture);
        End();
    }

    /// <param name="graded">Whether to grade the colours. True for the scene around the player, false for models in windows.</param>
    public void Draw(Framebuffer scene, Framebuffer to, ref SceneUniforms uniforms, SceneQuality quality, Atmosphere mood, int view, long frame, bool graded = false)
    {
        Begin();
        var glow = quality.Bloom ? DrawBloom(scene, ref uniforms, quality, mood, view, frame) : null;
        uniforms.Bloom = new Vector4(0, glow is null ? 0 : mood.Bloom.Gain, 0, to.Frame == 0 ? 0 : 1);
        uniforms.Screen = new Vector4(scene.Width, scene.Height, 0, 0);
        to.Use();
        Gl.BindTexture(1, glow?.Texture ?? scene.Texture);
        GetFinalProgram(quality.AntiAliasing && quality.Supersampling == 1, graded).Use(uniforms, view);
        DrawFullScreen(scene.Texture);
        End();
    }

    /// <summary>Blurs an image slightly, in place.</summary>
    public void Soften(Framebuffer picture, long frame)
    {
        if (surfaces.Get("softened", picture.Width, picture.Height, frame) is not { } aside) return;
        Begin();
        blur.Use();
        Blur(picture, aside, new Vector4(1f / picture.Width, 0, 0, 0));
        Blur(aside, picture, new Vector4(0, 1f / picture.Height, 0, 0));
        End();
    }

    SceneProgram GetFinalProgram(bool smooth, bool graded)
    {
        if (finalPrograms.TryGetValue((smooth, graded), out var program)) return program;
        var defines = (smooth ? "#define SMOOTH\n" : "") + (graded ? "#define GRADED\n" : "");
        return finalPrograms[(smooth, graded)] = SceneProgram.Load("page", "final", defines) ?? final;
    }

    public static void Begin()
    {
        Gl.DisableDepthTest();
        Gl.DisableBlending();
        Gl.DisableCulling();
    }

    public static void End()
    {
        Gl.EnableCulling();
        Gl.EnableBlending();
    }

    Framebuffer? DrawBloom(Framebuffer scene, ref SceneUniforms uniforms, SceneQuality quality, Atmosphere mood, int view, long frame)
    {
        var divisor = 4 * quality.Supersampling;
        var (width, height) = (scene.Width / divisor, scene.Height / divisor);
        var one = surfaces.Get("bloom 1", width, height, frame);
        var two = surfaces.Get("bloom 2", width, height, frame);
        if (one is null || two is null) return null;
        uniforms.Bloom = new Vector4(mood.Bloom.Threshold, 0, 0, 0);
        one.Use();
        bright.Use(uniforms, view);
        DrawFullScreen(scene.Texture);
        blur.Use(uniforms, view);
        for (var pass = 1; pass <= quality.BloomPasses; pass++)
        {
            Blur(one, two, new Vector4(1.5f * pass / width, 0, 0, 0));
            Blur(two, one, new Vector4(0, 1.5f * pass / height, 0, 0));
        }
        return one;
    }

    void Blur(Framebuffer from, Framebuffer to, Vector4 step)
    {
        to.Use();
        blur.SetParameters(step);
        DrawFullScreen(from.Texture);
    }

    public static void DrawFullScreen(uint array, uint texture)
    {
        Gl.BindTexture(0, texture);
        Gl.BindVertexArray(array);
        Gl.DrawTriangles(3);
    }

    void DrawFullScreen(uint texture) => DrawFullScreen(page, texture);

    public void Dispose()
    {
        Gl.DeleteVertexArray(page);
        bright.Dispose();
        blur.Dispose();
        foreach (var program in finalPrograms.Values.Distinct()) program.Dispose();
        copy.Dispose();
    }
}
