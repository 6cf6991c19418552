namespace Renderer;

/// <summary>
/// Draws what the cameras of a world see into their render targets and the window, in the order of their depth. Needs an open window. Anything that
/// the driver does not support is left out and logged once.
/// </summary>
public sealed class SceneRenderer : IDisposable
{
    const int SweepIntervalFrames = 600;
    /// <summary>Unused framebuffers are freed often, since they use tens of megabytes.</summary>
    const int SurfaceSweepIntervalFrames = 30;
    const string Scene = "scene";

    readonly FramebufferPool surfaces = new();
    readonly ViewPainter painter;
    readonly PostEffects? post;
    readonly List<Camera> cameras = [];
    Framebuffer window = Framebuffer.Window(0, 0);
    /// <summary>The render target into which the interface is being drawn. Null if it is drawn into the window.</summary>
    Framebuffer? still;
    /// <summary>The framebuffer with the scene as it was last drawn. It is shown again in frames in which the scene is not drawn.</summary>
    Framebuffer? last;
    long frame;

    public SceneRenderer()
    {
        post = PostEffects.Load(surfaces);
        painter = new ViewPainter(surfaces, post);
    }

    public int DrawCalls => painter.DrawCalls;

    /// <summary>
    /// Draws the interface over a camera's image. The argument is the height of the interface, in interface units. The height is negative if the
    /// image is stored with its top row first.
    /// </summary>
    public Action<float>? DrawInterface { get; set; }

    public void Draw(World world, int width, int height)
    {
        frame++;
        Textures.BeginFrame();
        UseWindow(width, height);
        var scene = world.Service<RenderScene>();
        painter.BeginFrame();
        Sort(scene.Cameras);
        RemoveIdleCameras(scene);
        foreach (var camera in cameras)
        {
            if (camera.Target is { } target) DrawTarget(scene, camera, target);
        }
        DrawWindow(scene);
        RestoreState();
        if (frame % SurfaceSweepIntervalFrames == 0)
        {
            surfaces.Sweep(frame - SurfaceSweepIntervalFrames);
            Textures.SweepUnused();
        }
        if (frame % SweepIntervalFrames == 0) Sweep();
    }

    /// <summary>
    /// Draws the 3D objects and effects of an interface component and its child nodes, clipped to a rectangle (left, bottom, right, top).
    /// </summary>
    public void DrawComponent(Component drawing, Vector4 clip, float alpha, UiView view)
    {
        UseWindow(view.PixelWidth, view.PixelHeight);
        // Flips the height for render targets, since they start with their top row.
        var units = new Vector2(view.IsMirrored ? -view.Width : view.Width, still is null ? view.Height : -view.Height);
        var (one, other) = (ToPixels(new Vector2(clip.X, clip.Y), units), ToPixels(new Vector2(clip.Z, clip.W), units));
        var (corner, size) = (Vector2.Min(one, other), Vector2.Abs(other - one));
        Gl.EnableScissor((int)corner.X, (int)corner.Y, (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        DrawInterfaceModels(drawing, units, alpha);
        Gl.DisableScissor();
        RestoreState();
    }

    /// <summary>
    /// Draws 3D objects and effects of the interface. Two kinds are first drawn into a separate framebuffer: fading objects, so that their parts do
    /// not show through each other, and objects in render targets, which have no depth buffer.
    /// </summary>
    void DrawInterfaceModels(Component drawing, Vector2 units, float alpha)
    {
        var scene = drawing.World.Service<RenderScene>();
        var aside = (alpha < 1 || still is not null) && post is not null ? surfaces.Get("faded", InterfaceTarget.Width, InterfaceTarget.Height, frame, withDepth: true) : null;
        if (aside is null)
        {
            painter.DrawInterfaceModels(scene, drawing.Node, units, InterfaceTarget, frame);
            return;
        }
        aside.Use();
        Gl.Clear(0, 0, 0, 0);
        painter.DrawInterfaceModels(scene, drawing.Node, units, aside, frame);
        post!.DrawOver(aside.Texture, InterfaceTarget, alpha);
    }

    Framebuffer InterfaceTarget => still ?? window;

    /// <summary>Draws a camera into its target immediately, together with the interface if the camera sees it.</summary>
    internal void Render(Camera camera)
    {
        if (camera.Target is not { } target) return;
        DrawTarget(camera.World.Service<RenderScene>(), camera, target);
        if (camera.CullingMask.Contains(Layer.UI) && target.Handle is Framebuffer shown && DrawInterface is { } draw)
        {
            still = shown;
            shown.Use();
            draw(-camera.World.Ui.View.Height);
            still = null;
        }
        RestoreState();
    }

    /// <summary>Renders a single image. Frees temporary framebuffers immediately, and the target after its pixels have been read.</summary>
    /// <returns>A function that reads the pixels. The function waits for the graphics card if the image is not finished yet.</returns>
    internal Func<T> Photograph<T>(Camera camera, RenderTarget target, Func<RenderTarget, T> read)
    {
        camera.Target = target;
        surfaces.ForOne(() => painter.ForOne(() => Render(camera)));
        return () =>
        {
            try
            {
                return read(target);
            }
            finally
            {
                Textures.Drop(target);
                if (target.Width * target.Height > PhotoQueue.LargePixelCount) ReleaseFramebuffers();
            }
        };
    }

    /// <summary>Without this call, a software driver would keep tens of megabytes until it draws into other framebuffers.</summary>
    void ReleaseFramebuffers()
    {
        if (!Gl.IsSoftware) return;
        post?.ReleaseDriverFramebuffers(frame);
        RestoreState();
        MemoryTrimmer.TrimAfterPhotograph();
    }

    internal void Copy(uint from, RenderTarget to, ImageEffect effect, float reach)
    {
        if (post is null || Textures.SurfaceOf(to) is not { } shown) return;
        post.Copy(from, shown, effect, reach);
        RestoreState();
    }

    /// <summary>Frees a target that is no longer shown. Also frees the framebuffer of its scene, which takes even more memory.</summary>
    internal void Drop(RenderTarget target)
    {
        Textures.Drop(target);
        // Keeps framebuffers of the window's size, since the window uses them, too.
        if ((target.Width, target.Height) != (window.Width, window.Height)) surfaces.Drop(Scene, target.Width, target.Height);
    }

    void DrawTarget(RenderScene scene, Camera camera, RenderTarget target)
    {
        if (post is null || Textures.SurfaceOf(target) is not { } shown) return;
        if (SceneSurface(scene.Quality, target.Width, target.Height) is not { } surface) return;
        var keeps = camera.Clear is ClearKind.Depth or ClearKind.Nothing;
        if (keeps)
        {
            post.Copy(shown.Texture, surface, ImageEffect.UpsideDown, 0);
            ViewPainter.ClearDepth();
        }
        var mood = painter.Draw(scene, camera, surface, !keeps, frame);
        // Turns bloom off if the camera draws over an existing image, which already has its bloom.
        var quality = keeps ? scene.Quality with { Bloom = false } : scene.Quality;
        post.Draw(surface, shown, ref painter.Uniforms, quality, mood, painter.View, frame);
    }

    /// <summary>Draws the scene into the game's window. While an interface window dims the scene, it is only drawn every few frames.</summary>
    void DrawWindow(RenderScene scene)
    {
        if (!cameras.Exists(static camera => camera.Target is null))
        {
            ClearWindow();
            return;
        }
        var kept = scene.FrameInterval > 1 && post is not null
            ? surfaces.Get("kept", window.Width, window.Height, frame, withDepth: true) : null;
        if (kept is null)
        {
            DrawScene(scene, window);
            last = null;
            return;
        }
        if (last != kept || frame % scene.FrameInterval == 0) DrawScene(scene, kept);
        last = kept;
        post!.Copy(kept.Texture, window, IsFinished(scene.Quality) ? ImageEffect.UpsideDown : ImageEffect.None, 0);
    }

    /// <summary>
    /// Clears the window's colours if there is no scene to cover them. The depth buffer is not cleared, since nothing uses it in that case.
    /// </summary>
    void ClearWindow()
    {
        last = null;
        window.Use();
        Gl.DisableDepthMask();
        Gl.Clear(0, 0, 0, 255);
        Gl.EnableDepthMask();
    }

    void DrawScene(RenderScene scene, Framebuffer to)
    {
        var quality = scene.Quality;
        // Reduces the resolution of the scene if the quality level limits it. The interface always has the window's resolution.
        var scale = quality.MaxHeight > 0 && post is not null ? Math.Min(1, (float)quality.MaxHeight / to.Height) : 1;
        var surface = IsFinished(quality) || scale < 1 || painter.HasBackdrop(quality) ? SceneSurface(quality, (int)MathF.Round(to.Width * scale), (int)MathF.Round(to.Height * scale)) ?? to : to;
        Atmosphere? mood = null;
        foreach (var camera in cameras)
        {
            if (camera.Target is null) mood = painter.Draw(scene, camera, surface, mood is null, frame, hasBackdrop: true);
        }
        if (mood is null || surface == to) return;
        if (IsFinished(quality)) post!.Draw(surface, to, ref painter.Uniforms, quality, mood, painter.View, frame, graded: true);
        else if (scale < 1) post!.Copy(surface.Texture, to, ImageEffect.None, 0);
        else surface.CopyTo(to);
    }

    /// <summary>Whether the scene needs post effects. If so, it is first drawn into a separate framebuffer.</summary>
    bool IsFinished(SceneQuality quality) => post is not null && (quality.AntiAliasing || quality.Bloom);

    Framebuffer? SceneSurface(SceneQuality quality, int width, int height) =>
        surfaces.Get(Scene, width * quality.Supersampling, height * quality.Supersampling, frame, withDepth: true);

    /// <summary>Removes cameras that see nothing. However, a camera is kept if it clears the image of an earlier camera.</summary>
    void RemoveIdleCameras(RenderScene scene)
    {
        var isFirst = true;
        for (var i = 0; i < cameras.Count; i++)
        {
            var camera = cameras[i];
            if (camera.Target is not null) continue;
            if ((isFirst || camera.Clear is ClearKind.Depth or ClearKind.Nothing) && scene.SeesNothing(camera)) cameras.RemoveAt(i--);
            else isFirst = false;
        }
    }

    /// <summary>Sorts the cameras by depth, without allocating memory in each frame.</summary>
    void Sort(List<Camera> from)
    {
        cameras.Clear();
        foreach (var camera in from)
        {
            var index = cameras.Count;
            while (index > 0 && cameras[index - 1].Depth > camera.Depth) index--;
            cameras.Insert(index, camera);
        }
    }

    void UseWindow(int width, int height)
    {
        if (window.Width != width || window.Height != height) window = Framebuffer.Window(width, height);
    }

    Vector2 ToPixels(Vector2 point, Vector2 units)
    {
        var size = new Vector2(InterfaceTarget.Width, InterfaceTarget.Height);
        return Vector2.Clamp((point / units + new Vector2(0.5f)) * size, Vector2.Zero, size);
    }

    void RestoreState()
    {
        Gl.BindVertexArray(0);
        Gl.BindVertices(0);
        GlProgram.UseNone();
        Gl.BindTexture(1, 0);
        Gl.BindTexture(0, 0);
        Gl.CullBack();
        Gl.EnableCulling();
        Gl.EnableBlending();
        Gl.DisableDepthTest();
        InterfaceTarget.Use();
    }

    internal void CleanUp()
    {
        painter.Sweep(frame);
        surfaces.Sweep(frame);
        Textures.Sweep(1);
    }

    void Sweep()
    {
        painter.Sweep(frame - SweepIntervalFrames);
        Textures.Sweep(SweepIntervalFrames);
    }

    public void Dispose()
    {
        painter.Dispose();
        post?.Dispose();
        surfaces.Dispose();
        Textures.Sweep(0);
    }
}
