using System.Diagnostics;

namespace Renderer;

// Avoids a conflict with the icon package's namespace Material.
using Material = Engine.Material;

/// <summary>
/// Makes the driver compile shader programs in advance, by drawing tiny hidden images in quiet frames. Without this, a program would only be compiled
/// when an object first needs it. On machines without a graphics card, this takes as long as a whole frame, and a new place, spell or quality level
/// needs several programs.
/// </summary>
sealed class ShaderWarmUp : IDisposable
{
    [Flags]
    enum Features { None, Body = 1, Ground = 2, Figure = 4, ContactShadow = 8, Glow = 16, Sparks = 32, Chips = 64, Flash = 128, TransparentBody = 256, TransparentFigure = 512 }

    enum Target { Window, Offscreen, Picture, Square, Land }

    readonly record struct Step(Features Features, SceneQuality Quality, Target Target);

    /// <summary>
    /// The sizes of the hidden images. SquareSize is a power of two, like the size of many portraits, because drivers compile separate programs for
    /// such sizes.
    /// </summary>
    const int Width = 76, Height = 44, SquareSize = 64;
    /// <summary>
    /// The number of frames to draw in a row, since motionless objects are only added to the backdrop (a stored image) after a few frames.
    /// </summary>
    const int BackdropFrames = 5;
    /// <summary>The camera moves by this distance in each frame, because some shaders are only used while the camera moves.</summary>
    const float CameraStep = 0.001f;
    /// <summary>
    /// The time within which an image can be drawn if the driver still has the shader program from an earlier run of the game. Compiling a program
    /// takes much longer.
    /// </summary>
    static readonly TimeSpan compileThreshold = TimeSpan.FromMilliseconds(8);

    readonly World world;
    readonly Camera camera;
    readonly Dictionary<Features, Node> featureNodes = [];
    readonly Queue<Step> steps = new(Steps());

    public ShaderWarmUp()
    {
        var before = World.Current;
        world = new World();
        try
        {
            var node = new Node("camera", world: world) { LocalPosition = new Vector3(0, 2, -2) };
            node.LookAt(Vector3.Zero);
            camera = node.Add(new Camera());
            featureNodes[Features.Body] = CreateHiddenMesh(new MeshView(), "Wox/character/common");
            featureNodes[Features.Ground] = CreateHiddenMesh(new MeshView { CastsShadow = false }, "Wox/scene/ground");
            featureNodes[Features.ContactShadow] = CreateHiddenMesh(new MeshView { CastsShadow = false }, "Wox/scene/foot_shade");
            featureNodes[Features.Figure] = CreateHiddenMesh(new SkinView { BindPoses = [Matrix4x4.Identity] }, "Wox/character/common");
            featureNodes[Features.Glow] = CreateHiddenMesh(new MeshView { CastsShadow = false }, "Wox/Particles/Additive");
            featureNodes[Features.TransparentBody] = CreateHiddenMesh(new MeshView(), "Wox/character/fade");
            featureNodes[Features.TransparentFigure] = CreateHiddenMesh(new SkinView { BindPoses = [Matrix4x4.Identity] }, "Wox/character/fade");
            featureNodes[Features.Chips] = CreateHiddenNode(new Chip());
            featureNodes[Features.Sparks] = CreateHiddenNode(new Spark());
            featureNodes[Features.Flash] = CreateHiddenNode(new Lightning());
        }
        finally
        {
            before.Enter();
        }
    }

    public bool IsDone => steps.Count == 0;

    /// <summary>Draws hidden images until one takes so long that the driver must have compiled a program for it.</summary>
    public void Next(SceneRenderer renderer)
    {
        var started = Stopwatch.GetTimestamp();
        do Draw(renderer, steps.Dequeue());
        while (!IsDone && Stopwatch.GetElapsedTime(started) < compileThreshold);
    }

    void Draw(SceneRenderer renderer, Step step)
    {
        foreach (var (thing, node) in featureNodes) node.Active = step.Features.HasFlag(thing);
        world.Service<RenderScene>().Quality = step.Quality with { MaxHeight = step.Target == Target.Offscreen ? Height - 1 : 0 };
        if (step.Target is Target.Picture or Target.Square)
        {
            camera.Target = step.Target == Target.Square ? new RenderTarget(SquareSize, SquareSize) : new RenderTarget(Width, Height);
            renderer.Render(camera);
            camera.Target = null;
            return;
        }
        var frames = step is { Quality.PerVertexLighting: true, Target: Target.Window or Target.Land } ? BackdropFrames : 1;
        for (var i = 0; i < frames; i++)
        {
            if (step.Target == Target.Land) camera.Node.LocalPosition += new Vector3(CameraStep, 0, 0);
            renderer.Draw(world, Width, Height);
        }
    }

    /// <summary>
    /// Returns the images that make the driver compile the shader programs. In this order, each image needs only one program that is not compiled
    /// yet.
    /// </summary>
    static IEnumerable<Step> Steps()
    {
        var bare = new SceneQuality();
        var shadows = new SceneQuality { Shadows = true };
        var bloom = new SceneQuality { Bloom = true };
        var light = SceneQuality.Of(1);
        Features[] bodies = [Features.Body, Features.Ground, Features.Figure];
        Features[] others = [Features.ContactShadow, Features.Glow, Features.Sparks, Features.Chips, Features.TransparentBody, Features.TransparentFigure];
        yield return new(Features.None, bare, Target.Offscreen);
        foreach (var thing in (Features[])[.. bodies, .. others]) yield return new(thing, bare, Target.Offscreen);
        foreach (var caster in (Features[])[Features.Body, Features.Figure]) yield return new(Features.Ground | caster, shadows, Target.Offscreen);
        foreach (var drawn in (Features[])[Features.Body, Features.Figure]) yield return new(drawn, new SceneQuality { Ink = true }, Target.Offscreen);
        foreach (var target in (Target[])[Target.Window, Target.Picture, Target.Square])
        {
            yield return new(Features.None, bare, target);
            yield return new(Features.None, bloom, target);
            yield return new(Features.None, bloom with { AntiAliasing = true }, target);
            yield return new(Features.None, bloom with { Supersampling = 2 }, target);
        }
        foreach (var thing in bodies) yield return new(thing | Features.Flash, bare, Target.Offscreen);
        foreach (var target in (Target[])[Target.Offscreen, Target.Window])
        {
            foreach (var thing in (Features[])[Features.None, .. bodies, .. others]) yield return new(thing, light, target);
            foreach (var thing in bodies) yield return new(thing | Features.Flash, light, target);
        }
        foreach (var thing in (Features[])[Features.None, Features.Body, Features.Ground, Features.ContactShadow]) yield return new(thing, light, Target.Land);
    }

    Node CreateHiddenMesh(MeshView view, string shader)
    {
        (view.Mesh, view.Material) = (TriangleMesh(), new Material(shader));
        var node = CreateHiddenNode(view);
        if (view is SkinView skin) skin.Bones = [node];
        return node;
    }

    Node CreateHiddenNode(Component component)
    {
        var node = new Node("sitter", world: world) { Active = false };
        node.Add(component);
        return node;
    }

    static Mesh TriangleMesh()
    {
        Vector3[] corners = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1)];
        return new Mesh("leaf",
            [.. corners.Select(static at => new Vertex { Position = at, Normal = Vector3.UnitY, OutlineNormal = Vector3.UnitY, Color = Engine.Color.White, Ink = 255, Weight = 255 })],
            [0, 1, 2]);
    }

    public void Dispose() => world.Dispose();

    sealed class Chip : EffectView
    {
        public override void Draw(EffectBatch batch)
        {
            var first = batch.Solid.Reserve(3, 3);
            TriangleMesh().Vertices.CopyTo(batch.Solid.Vertices, first);
            batch.Solid.AddTriangle(first, first + 1, first + 2);
        }
    }

    sealed class Spark : EffectView
    {
        public override void Draw(EffectBatch batch)
        {
            var first = batch.Sparks.Reserve(3, 3);
            for (var i = 0; i < 3; i++) batch.Sparks.Vertices[first + i] = new SparkVertex { Position = new Vector3(i, 0, i * i) };
            batch.Sparks.AddTriangle(first, first + 1, first + 2);
        }
    }

    sealed class Lightning : EffectView
    {
        public override void Draw(EffectBatch batch) => batch.Add(new Flash(Vector3.UnitY, 1, Vector3.One));
    }
}
