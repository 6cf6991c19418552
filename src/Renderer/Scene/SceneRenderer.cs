using System.Numerics;
using Engine;
using Raylib_cs;
using Color = Engine.Color;

namespace Renderer;

/// <summary>
/// Draws what the cameras of a world see, in the order of their depth, into their render targets and the window.
/// Needs an open window. What the machine cannot do is left out, with one line in the log.
/// </summary>
public sealed unsafe class SceneRenderer : IDisposable
{
    const int SweepEvery = 600;

    readonly SceneGatherer gatherer = new();
    readonly EffectPainter effects = new();
    readonly Surfaces surfaces = new();
    readonly PostEffects? post;
    readonly ScenePasses passes;
    readonly List<Camera> cameras = [];
    readonly Dictionary<string, Mood> moods = [];
    readonly uint black;
    Surface window = Surface.Window(0, 0);
    SceneUniforms uniforms;
    long frame;

    public SceneRenderer()
    {
        passes = new ScenePasses(gatherer, effects);
        post = PostEffects.Load(surfaces);
        var pixel = 0xFF000000;
        black = Rlgl.LoadTexture(&pixel, 1, 1, PixelFormat.UncompressedR8G8B8A8, 1);
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => passes.Calls;

    public void Draw(World world) => Draw(world, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    public void Draw(World world, int width, int height)
    {
        frame++;
        var around = world.Service<Surroundings>();
        Rlgl.DrawRenderBatchActive();
        passes.BeginFrame();
        Sort(around.Cameras);
        Rlgl.EnableDepthTest();
        foreach (var camera in cameras)
        {
            if (camera.Target is { } target) DrawTarget(around, camera, target);
        }
        DrawWindow(around, width, height);
        LeaveTidy(width, height);
        if (frame % SweepEvery == 0) Sweep(frame - SweepEvery);
    }

    void DrawTarget(Surroundings around, Camera camera, RenderTarget target)
    {
        if (target.Handle is not Surface shown)
        {
            if (Surface.Make(target.Width, target.Height, withDepth: false) is not { } made) return;
            target.Handle = shown = made;
        }
        if (post is null || SceneSurface(around.Quality, target.Width, target.Height) is not { } scene) return;
        var mood = DrawView(around, camera, scene, isFirst: true);
        post.Draw(scene, shown, ref uniforms, around.Quality, mood, passes.View, frame);
        Rlgl.EnableDepthTest();
    }

    void DrawWindow(Surroundings around, int width, int height)
    {
        if (window.Width != width || window.Height != height) window = Surface.Window(width, height);
        var quality = around.Quality;
        var scene = post is not null && (quality.AntiAliasing || quality.Bloom) ? SceneSurface(quality, width, height) ?? window : window;
        Mood? mood = null;
        foreach (var camera in cameras)
        {
            if (camera.Target is null) mood = DrawView(around, camera, scene, mood is null);
        }
        if (mood is not null && scene != window) post!.Draw(scene, window, ref uniforms, quality, mood, passes.View, frame);
    }

    Surface? SceneSurface(SceneQuality quality, int width, int height) =>
        surfaces.Get("scene", width * quality.Oversize, height * quality.Oversize, frame, withDepth: true);

    Mood DrawView(Surroundings around, Camera camera, Surface to, bool isFirst)
    {
        passes.View++;
        var quality = around.Quality;
        var mood = MoodOf(around, camera);
        var view = new ViewFrame(camera, to.Width, to.Height);
        uniforms.Set(view);
        uniforms.Set(mood, LightOf(around, camera));
        effects.Gather(around, camera);
        uniforms.Set(effects.Batch.Flash, view.Eye);
        uniforms.Screen = new Vector4(to.Width, to.Height, mood.Ink, 0);

        var shadows = quality.Shadows && passes.CanShadow;
        var key = new Vector3(uniforms.KeyDirection.X, uniforms.KeyDirection.Y, uniforms.KeyDirection.Z);
        gatherer.Gather(around, camera.CullingMask, view, key, shadows, frame);
        passes.ShadowMask = shadows && gatherer.Seen.HasGround ? DrawShadows(to) : black;
        to.Use();
        Clear(camera, isFirst);
        passes.Bodies(uniforms);
        if (quality.Ink && mood.Ink > 0) passes.Ink(uniforms);
        passes.SeeThrough(uniforms);
        return mood;
    }

    uint DrawShadows(Surface view)
    {
        if (surfaces.Get("shadows", view.Width / 2, view.Height / 2, frame) is not { } mask) return black;
        mask.Use();
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        passes.Shadows(uniforms);
        return mask.Texture;
    }

    void Clear(Camera camera, bool isFirst)
    {
        if (camera.Clear == ClearKind.Nothing && !isFirst) return;
        var keepsColor = camera.Clear is ClearKind.Depth or ClearKind.Nothing && !isFirst;
        var color = camera.Clear == ClearKind.Color ? camera.Background : Color.Clear;
        Rlgl.ClearColor(Times(color.R, color.A), Times(color.G, color.A), Times(color.B, color.A), color.A);
        if (keepsColor) Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        if (camera.Clear == ClearKind.Sky) passes.Sky(uniforms);
    }

    static byte Times(byte value, byte alpha) => (byte)(value * alpha / 255);

    Mood MoodOf(Surroundings around, Camera camera)
    {
        if (camera.Mood.Length == 0) return around.Mood;
        if (!moods.TryGetValue(camera.Mood, out var mood)) moods[camera.Mood] = mood = Moods.Get(camera.Mood);
        return mood;
    }

    static Light? LightOf(Surroundings around, Camera camera)
    {
        foreach (var light in around.Lights)
        {
            if (camera.CullingMask.Contains(light.Node.Layer)) return light;
        }
        return null;
    }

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

    /// <summary>Leaves the graphics card as the rest of the window's drawing expects it.</summary>
    static void LeaveTidy(int width, int height)
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableShader();
        PostEffects.Bind(1, 0);
        PostEffects.Bind(0, 0);
        Rlgl.SetCullFace(1);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableDepthTest();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
    }

    void Sweep(long olderThan)
    {
        gatherer.Sweep(olderThan);
        surfaces.Sweep(olderThan);
    }

    public void Dispose()
    {
        passes.Dispose();
        post?.Dispose();
        effects.Dispose();
        gatherer.Dispose();
        surfaces.Dispose();
        Rlgl.UnloadTexture(black);
    }
}
