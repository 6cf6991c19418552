using Color = Engine.Color;

namespace Renderer;

/// <summary>Draws one view of the world into a framebuffer: what a camera sees, or the models in the interface.</summary>
sealed unsafe class ViewPainter : IDisposable
{
    readonly FramebufferPool surfaces;
    readonly PostEffects? post;
    readonly SceneGatherer gatherer = new();
    readonly EffectPainter effects = new();
    readonly ScenePasses passes;
    readonly Backdrop backdrop;
    readonly Func<MeshView, MaterialState, bool> backdropFilter, foregroundFilter;
    readonly Dictionary<string, Atmosphere> moods = [];
    /// <summary>The atmosphere of models in the interface. It has no fog, since fog is only for distant land.</summary>
    readonly Atmosphere interfaceMood = Atmospheres.Get("stage") with { Fog = new Vector3(1, 2, 0) };
    readonly uint blackTexture;
    SceneUniforms uniforms;

    public ViewPainter(FramebufferPool surfaces, PostEffects? post)
    {
        (this.surfaces, this.post) = (surfaces, post);
        passes = new ScenePasses(gatherer, effects);
        backdrop = new Backdrop(surfaces);
        (backdropFilter, foregroundFilter) = (backdrop.TryAdd, backdrop.MustDraw);
        // This texture replaces the shadow mask in views without shadows. Drivers compile separate shader programs for textures whose size is a power
        // of two, such as 1 × 1, so this texture has 3 × 3 pixels.
        var pixels = stackalloc uint[9];
        new Span<uint>(pixels, 9).Fill(0xFF000000);
        blackTexture = Gl.LoadTexture(3, 3, pixels);
    }

    public int DrawCalls => passes.Calls;
    public int View => passes.View;
    public ref SceneUniforms Uniforms => ref uniforms;

    public void BeginFrame() => passes.BeginFrame();

    /// <summary>Draws a single image, and then frees the meshes that were only loaded for it.</summary>
    public void ForOne(Action draw) => gatherer.ForOne(draw);

    public void Sweep(long olderThan) => gatherer.Sweep(olderThan);

    /// <param name="isFirst">Whether the framebuffer's old content can be discarded.</param>
    /// <param name="hasBackdrop">Whether motionless objects may be copied from a stored image, the backdrop. This only saves time for the scene in
    /// the window, whose camera often does not move.</param>
    /// <returns>The atmosphere of the image.</returns>
    public Atmosphere Draw(RenderScene scene, Camera camera, Framebuffer to, bool isFirst, long frame, bool hasBackdrop = false)
    {
        var mood = MoodOf(scene, camera);
        var sight = new VisibilityFilter(camera.CullingMask);
        uniforms.Set(mood, LightOf(scene, sight));
        uniforms.Wind = scene.Wind == default ? default : scene.Wind - Vector4.UnitW * camera.World.Clock.Lag;
        var view = new CameraView(camera, to.Width, to.Height);
        Begin(scene, view, sight, camera.Node.Rotation, mood, to);
        passes.PerVertexLighting = scene.Quality.PerVertexLighting;
        var isLaid = hasBackdrop && isFirst && CanUseBackdrop(scene.Quality) && DrawBackdrop(scene, camera, view, sight, to, frame);
        gatherer.Gather(scene, sight, view, Key, scene.Quality.Shadows && passes.CanDrawShadows, frame, isLaid ? foregroundFilter : null);
        if (gatherer.Seen.HasGround && gatherer.DrawsShadows) passes.ShadowMask = DrawShadows(to, frame);
        to.Use();
        DrawGathered(scene.Quality.Ink, hasSky: !isLaid && Clear(camera, isFirst));
        return mood;
    }

    /// <summary>Draws the 3D models and effects of an interface node and its child nodes.</summary>
    public void DrawInterfaceModels(RenderScene scene, Node under, Vector2 units, Framebuffer to, long frame)
    {
        uniforms.Set(interfaceMood, null);
        uniforms.Wind = default;
        var view = CameraView.Flat(units, new Vector2(to.Width, to.Height));
        var sight = new VisibilityFilter(Layers.All, under);
        Begin(scene, view, sight, Quaternion.Identity, interfaceMood, to);
        gatherer.Gather(scene, sight, view, Key, shadows: false, frame);
        if (gatherer.Seen.IsEmpty && !effects.HasSolid && !effects.HasSparks) return;
        to.Use();
        passes.PerVertexLighting = false;
        if (gatherer.Seen.IsEmpty && !effects.HasSolid)
        {
            // Turns the depth test off. Otherwise, the depth would have to be cleared first, which takes 3 ms for a whole window. The test is not
            // needed, since sparks do not hide each other.
            Gl.DisableDepthTest();
            passes.DrawTransparent(uniforms);
            return;
        }
        ClearDepth();
        DrawGathered(scene.Quality.Ink, hasSky: false);
    }

    /// <summary>
    /// Whether the next frame must be drawn into a separate framebuffer. This is necessary if the frame starts with a copy of the backdrop, a stored
    /// image of motionless objects. The backdrop cannot be copied into the window.
    /// </summary>
    public bool HasBackdrop(SceneQuality quality) => CanUseBackdrop(quality) && backdrop.IsAtRest;

    static bool CanUseBackdrop(SceneQuality quality) => quality is { PerVertexLighting: true, Shadows: false, Ink: false };

    bool DrawBackdrop(RenderScene scene, Camera camera, in CameraView view, in VisibilityFilter sight, Framebuffer to, long frame)
    {
        if (backdrop.Find(scene, uniforms, camera, gatherer.Lamps, view, to, frame, out var isOld) is not { } resting) return false;
        if (isOld)
        {
            UseView(backdrop.View);
            gatherer.Gather(scene, sight, backdrop.View, Key, shadows: false, frame, backdropFilter);
            uniforms.Heights = backdrop.Heights;
            resting.Use();
            passes.DrawBackdrop(uniforms, Clear(camera, isFirst: true, isLow: uniforms.Heights.Y > 0));
            var canBeShown = backdrop.End();
            uniforms.Heights = default;
            UseView(view);
            if (!canBeShown) return false;
        }
        backdrop.Show(to, view, frame);
        return true;
    }

    void UseView(in CameraView view)
    {
        passes.View++;
        uniforms.Set(view);
    }

    Vector3 Key => new(uniforms.KeyDirection.X, uniforms.KeyDirection.Y, uniforms.KeyDirection.Z);

    void Begin(RenderScene scene, in CameraView view, in VisibilityFilter sight, Quaternion turn, Atmosphere mood, Framebuffer to)
    {
        UseView(view);
        passes.IsMirrored = view.ViewProjection.GetDeterminant() < 0;
        effects.Gather(scene, sight, view.Eye, turn, view.ViewProjection is { M14: 0, M24: 0, M34: 0 });
        uniforms.Set(effects.Batch.Flash, view.Eye);
        passes.HasFlash = uniforms.FlashColor.W > 0;
        uniforms.Screen = new Vector4(to.Width, to.Height, mood.Ink, 0);
        passes.ShadowMask = blackTexture;
        gatherer.Lamps = mood.Lamps;
    }

    void DrawGathered(bool ink, bool hasSky)
    {
        Gl.EnableDepthTest();
        Gl.EnableDepthMask();
        passes.DrawBodies(uniforms);
        if (ink && uniforms.Screen.Z > 0) passes.DrawOutlines(uniforms);
        if (hasSky) passes.DrawSky(uniforms);
        passes.DrawTransparent(uniforms);
    }

    uint DrawShadows(Framebuffer view, long frame)
    {
        if (surfaces.Get("shadows", view.Width / 2, view.Height / 2, frame) is not { } mask) return blackTexture;
        mask.Use();
        Gl.Clear(0, 0, 0, 255);
        passes.DrawShadows(uniforms);
        post?.Soften(mask, frame);
        return mask.Texture;
    }

    /// <param name="isLow">Whether the alpha channel stores heights. If so, the channel is cleared to 0, the lowest height.</param>
    /// <returns>Whether the sky must still be drawn.</returns>
    static bool Clear(Camera camera, bool isFirst, bool isLow = false)
    {
        if (!isFirst && camera.Clear == ClearKind.Nothing) return false;
        if (!isFirst && camera.Clear == ClearKind.Depth)
        {
            ClearDepth();
            return false;
        }
        var color = camera.Clear == ClearKind.Color ? camera.Background : Color.Clear;
        Gl.Clear(Premultiply(color.R, color.A), Premultiply(color.G, color.A), Premultiply(color.B, color.A), isLow ? (byte)0 : color.A);
        return camera.Clear == ClearKind.Sky;
    }

    public static void ClearDepth()
    {
        Gl.SetColorMask(false, false);
        Gl.Clear();
        Gl.SetColorMask(true, true);
    }

    static byte Premultiply(byte value, byte alpha) => (byte)(value * alpha / 255);

    Atmosphere MoodOf(RenderScene scene, Camera camera)
    {
        if (camera.Mood.Length == 0) return scene.DefaultAtmosphere;
        if (!moods.TryGetValue(camera.Mood, out var mood)) moods[camera.Mood] = mood = Atmospheres.Get(camera.Mood);
        return mood;
    }

    static Light? LightOf(RenderScene scene, in VisibilityFilter sight)
    {
        foreach (var light in scene.Lights)
        {
            if (sight.Includes(light.Node)) return light;
        }
        return null;
    }

    public void Dispose()
    {
        backdrop.Dispose();
        passes.Dispose();
        effects.Dispose();
        gatherer.Dispose();
        Gl.DeleteTexture(blackTexture);
    }
}
