using System.Numerics;
using Engine;

namespace Renderer;

/// <summary>
/// Draws what the cameras of a world see, in the order of their depth, into their render targets and the window.
/// Needs an open window. What the machine cannot do is left out, with one line in the log.
/// </summary>
public sealed class SceneRenderer : IDisposable
{
    const int SweepEvery = 600;
    /// <summary>Surfaces hold tens of megabytes.</summary>
    const int SweepSurfacesEvery = 30;
    const string Scene = "scene";

    readonly FramebufferPool surfaces = new();
    readonly ViewPainter painter;
    readonly PostEffects? post;
    readonly List<Camera> cameras = [];
    Framebuffer window = Framebuffer.Window(0, 0);
    /// <summary>The still that the interface is drawn on at the moment.</summary>
    Framebuffer? still;
    /// <summary>What shows the scene until it is drawn again.</summary>
    Framebuffer? last;
    long frame;

    public SceneRenderer()
    {
        post = PostEffects.Load(surfaces);
        painter = new ViewPainter(surfaces, post);
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => painter.DrawCalls;

    /// <summary>
    /// Draws the interface over a camera's still. Gets the height of the interface, below zero when the picture starts
    /// with its top row.
    /// </summary>
    public Action<float>? DrawInterface { get; set; }

    public void Draw(World world)
    {
        var (width, height) = NativeWindow.CurrentSize;
        Draw(world, width, height);
    }

    public void Draw(World world, int width, int height)
    {
        frame++;
        Textures.BeginFrame();
        UseWindow(width, height);
        var around = world.Service<RenderScene>();
        painter.BeginFrame();
        Sort(around.Cameras);
        LeaveOutIdle(around);
        foreach (var camera in cameras)
        {
            if (camera.Target is { } target) DrawTarget(around, camera, target);
        }
        DrawWindow(around);
        LeaveTidy();
        if (frame % SweepSurfacesEvery == 0)
        {
            surfaces.Sweep(frame - SweepSurfacesEvery);
            Textures.SweepGone();
        }
        if (frame % SweepEvery == 0) Sweep();
    }

    /// <summary>Draws the bodies and effects below a component of the interface, inside a clip (left, bottom, right, top).</summary>
    public void DrawForeign(Component drawing, Vector4 clip, float alpha, UiView view)
    {
        UseWindow(view.PixelWidth, view.PixelHeight);
        // Stills start with their top row.
        var units = new Vector2(view.Mirrored ? -view.Width : view.Width, still is null ? view.Height : -view.Height);
        var (one, other) = (ToPixels(new Vector2(clip.X, clip.Y), units), ToPixels(new Vector2(clip.Z, clip.W), units));
        var (corner, size) = (Vector2.Min(one, other), Vector2.Abs(other - one));
        Gl.EnableScissor((int)corner.X, (int)corner.Y, (int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
        DrawFlat(drawing, units, alpha);
        Gl.DisableScissor();
        LeaveTidy();
    }

    /// <summary>What fades is drawn aside and laid on as a whole, so that nothing shines through itself. Stills have no distances of their own.</summary>
    void DrawFlat(Component drawing, Vector2 units, float alpha)
    {
        var around = drawing.World.Service<RenderScene>();
        var aside = (alpha < 1 || still is not null) && post is not null ? surfaces.Get("faded", Ground.Width, Ground.Height, frame, withDepth: true) : null;
        if (aside is null)
        {
            painter.DrawFlat(around, drawing.Node, units, Ground, frame);
            return;
        }
        aside.Use();
        Gl.Clear(0, 0, 0, 0);
        painter.DrawFlat(around, drawing.Node, units, aside, frame);
        post!.LayOn(aside.Texture, Ground, alpha);
    }

    /// <summary>What the interface is drawn on.</summary>
    Framebuffer Ground => still ?? window;

    /// <summary>Draws a camera into its target now, with the interface if it sees that.</summary>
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
        LeaveTidy();
    }

    /// <summary>Draws a photograph. What it took beside its target is gone at once, the target when its pixels are read.</summary>
    /// <returns>Reads them. That waits for the graphics card, if it has not drawn them meanwhile.</returns>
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
                if (target.Width * target.Height > PhotoQueue.Large) GiveBack();
            }
        };
    }

    /// <summary>Surfaces that are gone take tens of megabytes until the driver forgets them.</summary>
    void GiveBack()
    {
        if (!DriverMemory.IsDrawnByProcessor) return;
        post?.Forget(frame);
        LeaveTidy();
        DriverMemory.GiveBackGaps();
    }

    /// <summary>Copies a texture into a target through one of the effects of stills.</summary>
    internal void Copy(uint from, RenderTarget to, ImageEffect effect, float reach)
    {
        if (post is null || Textures.SurfaceOf(to) is not { } shown) return;
        post.Copy(from, shown, effect, reach);
        LeaveTidy();
    }

    /// <summary>Nobody looks at the target any more. What its scene was drawn on takes more than itself, and goes with it.</summary>
    internal void Drop(RenderTarget target)
    {
        Textures.Drop(target);
        // The window still needs its own.
        if ((target.Width, target.Height) != (window.Width, window.Height)) surfaces.Drop(Scene, target.Width, target.Height);
    }

    void DrawTarget(RenderScene around, Camera camera, RenderTarget target)
    {
        if (post is null || Textures.SurfaceOf(target) is not { } shown) return;
        if (SceneSurface(around.Quality, target.Width, target.Height) is not { } scene) return;
        var keeps = camera.Clear is ClearKind.Depth or ClearKind.Nothing;
        if (keeps)
        {
            post.Copy(shown.Texture, scene, ImageEffect.UpsideDown, 0);
            ViewPainter.ClearDepth();
        }
        var mood = painter.Draw(around, camera, scene, !keeps, frame);
        // What lay there before has had its bloom.
        var quality = keeps ? around.Quality with { Bloom = false } : around.Quality;
        post.Draw(scene, shown, ref painter.Uniforms, quality, mood, painter.View, frame);
    }

    /// <summary>A scene that something lies over is drawn now and then, and in between shown again.</summary>
    void DrawWindow(RenderScene around)
    {
        if (!cameras.Exists(static camera => camera.Target is null))
        {
            ClearWindow();
            return;
        }
        var kept = around.FrameInterval > 1 && post is not null
            ? surfaces.Get("kept", window.Width, window.Height, frame, withDepth: true) : null;
        if (kept is null)
        {
            DrawScene(around, window);
            last = null;
            return;
        }
        if (last != kept || frame % around.FrameInterval == 0) DrawScene(around, kept);
        last = kept;
        post!.Copy(kept.Texture, window, IsFinished(around.Quality) ? ImageEffect.UpsideDown : ImageEffect.None, 0);
    }

    /// <summary>A scene covers all that lay there, and clearing distances, too, would take a tenth of its time. Without one, only colours count.</summary>
    void ClearWindow()
    {
        last = null;
        window.Use();
        Gl.DisableDepthMask();
        Gl.Clear(0, 0, 0, 255);
        Gl.EnableDepthMask();
    }

    void DrawScene(RenderScene around, Framebuffer to)
    {
        var quality = around.Quality;
        // The interface stays as fine as the window is; the scene behind it need not be.
        var part = quality.MaxHeight > 0 && post is not null ? Math.Min(1, (float)quality.MaxHeight / to.Height) : 1;
        var scene = IsFinished(quality) || part < 1 || painter.HasBackdrop(quality) ? SceneSurface(quality, (int)MathF.Round(to.Width * part), (int)MathF.Round(to.Height * part)) ?? to : to;
        Atmosphere? mood = null;
        foreach (var camera in cameras)
        {
            if (camera.Target is null) mood = painter.Draw(around, camera, scene, mood is null, frame, hasBackdrop: true);
        }
        if (mood is null || scene == to) return;
        if (IsFinished(quality)) post!.Draw(scene, to, ref painter.Uniforms, quality, mood, painter.View, frame, graded: true);
        else if (part < 1) post!.Copy(scene.Texture, to, ImageEffect.None, 0);
        else scene.CopyTo(to);
    }

    /// <summary>The scene is drawn aside and goes through the last effects, which turn what is no window upside down.</summary>
    bool IsFinished(SceneQuality quality) => post is not null && (quality.AntiAliasing || quality.Bloom);

    Framebuffer? SceneSurface(SceneQuality quality, int width, int height) =>
        surfaces.Get(Scene, width * quality.Supersampling, height * quality.Supersampling, frame, withDepth: true);

    void Sort(List<Camera> from)
    {
        cameras.Clear();
        foreach (var camera in from)
        {
            var place = cameras.Count;
            while (place > 0 && cameras[place - 1].Depth > camera.Depth) place--;
            cameras.Insert(place, camera);
        }
    }

    /// <summary>One that clears the picture counts as long as another has drawn before it.</summary>
    void LeaveOutIdle(RenderScene around)
    {
        var isFirst = true;
        for (var i = 0; i < cameras.Count; i++)
        {
            var camera = cameras[i];
            if (camera.Target is not null) continue;
            if ((isFirst || camera.Clear is ClearKind.Depth or ClearKind.Nothing) && around.SeesNothing(camera)) cameras.RemoveAt(i--);
            else isFirst = false;
        }
    }

    void UseWindow(int width, int height)
    {
        if (window.Width != width || window.Height != height ) window = Framebuffer.Window(width, height);
    }

    Vector2 ToPixels(Vector2 point, Vector2 units)
    {
        var size = new Vector2(Ground.Width, Ground.Height);
        return Vector2.Clamp((point / units + new Vector2(0.5f)) * size, Vector2.Zero, size);
    }

    /// <summary>Leaves the graphics card as the rest of the window's drawing expects it.</summary>
    void LeaveTidy()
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
        Ground.Use();
    }

    /// <summary>What the next picture does not need is gone already.</summary>
    internal void ClearUp()
    {
        painter.Sweep(frame);
        surfaces.Sweep(frame);
        Textures.Sweep(1);
    }

    void Sweep()
    {
        painter.Sweep(frame - SweepEvery);
        Textures.Sweep(SweepEvery);
    }

    public void Dispose()
    {
        painter.Dispose();
        post?.Dispose();
        surfaces.Dispose();
        Textures.Sweep(0);
    }
}
