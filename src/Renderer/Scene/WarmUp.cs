using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Renderer;

// A package owns a namespace of this name.
using Material = Engine.Material;

/// <summary>
/// A driver makes the machine code of a program when something is first drawn with it. Without a graphics card that takes as
/// long as a frame may, and a new place, spell or level of quality needs several. So quiet frames make them one by one, by
/// drawing next to nothing where nobody sees it.
/// </summary>
sealed class WarmUp : IDisposable
{
    [Flags]
    enum Things { None, Body = 1, Ground = 2, Figure = 4, Shade = 8, Glow = 16, Sparks = 32, Chips = 64, Flash = 128, GhostlyBody = 256, GhostlyFigure = 512 }

    enum Place { Window, Aside, Picture, Square, Land }

    readonly record struct Step(Things Things, SceneQuality Quality, Place Place);

    /// <summary>Drivers tell powers of two apart: parts of a screen are none, many portraits are.</summary>
    const int Width = 76, Height = 44, Side = 64;
    /// <summary>So many frames, and what stands still is drawn into the backdrop, be it that of a camera that moves on.</summary>
    const int Rest = 5;
    const float Pull = 0.001f;
    /// <summary>Code that the driver remembers from an earlier start is there at once.</summary>
    static readonly TimeSpan quick = TimeSpan.FromMilliseconds(8);

    readonly World world;
    readonly Camera camera;
    readonly Dictionary<Things, Node> things = [];
    readonly Queue<Step> steps = new(Steps());

    public WarmUp()
    {
        var before = World.Current;
        world = new World();
        try
        {
            var node = new Node("camera", world: world) { LocalPosition = new Vector3(0, 2, -2) };
            node.LookAt(Vector3.Zero);
            camera = node.Add(new Camera());
            things[Things.Body] = Sitter(new MeshView(), "Wox/character/common");
            things[Things.Ground] = Sitter(new MeshView { CastsShadow = false }, "Wox/scene/ground");
            things[Things.Shade] = Sitter(new MeshView { CastsShadow = false }, "Wox/scene/foot_shade");
            things[Things.Figure] = Sitter(new SkinView { BindPoses = [Matrix4x4.Identity] }, "Wox/character/common");
            things[Things.Glow] = Sitter(new MeshView { CastsShadow = false }, "Wox/Particles/Additive");
            things[Things.GhostlyBody] = Sitter(new MeshView(), "Wox/character/fade");
            things[Things.GhostlyFigure] = Sitter(new SkinView { BindPoses = [Matrix4x4.Identity] }, "Wox/character/fade");
            things[Things.Chips] = Hidden(new Chip());
            things[Things.Sparks] = Hidden(new Spark());
            things[Things.Flash] = Hidden(new Lightning());
        }
        finally
        {
            before.Enter();
        }
    }

    public bool IsDone => steps.Count == 0;

    /// <summary>Makes as many as are there at once, and one that is not.</summary>
    public void Next(SceneRenderer renderer)
    {
        var started = Stopwatch.GetTimestamp();
        do Draw(renderer, steps.Dequeue());
        while (!IsDone && Stopwatch.GetElapsedTime(started) < quick);
    }

    void Draw(SceneRenderer renderer, Step step)
    {
        foreach (var (thing, node) in things) node.Active = step.Things.HasFlag(thing);
        world.Service<RenderScene>().Quality = step.Quality with { MostHeight = step.Place == Place.Aside ? Height - 1 : 0 };
        if (step.Place is Place.Picture or Place.Square)
        {
            camera.Target = step.Place == Place.Square ? new RenderTarget(Side, Side) : new RenderTarget(Width, Height);
            renderer.Render(camera);
            camera.Target = null;
            return;
        }
        var frames = step is { Quality.PerVertexLighting: true, Place: Place.Window or Place.Land } ? Rest : 1;
        for (var i = 0; i < frames; i++)
        {
            if (step.Place == Place.Land) camera.Node.LocalPosition += new Vector3(Pull, 0, 0);
            renderer.Draw(world, Width, Height);
        }
    }

    /// <summary>Each needs one program more than those before it.</summary>
    static IEnumerable<Step> Steps()
    {
        var bare = new SceneQuality();
        var shadows = new SceneQuality { Shadows = true };
        var bloom = new SceneQuality { Bloom = true };
        var light = SceneQuality.Of(1);
        Things[] bodies = [Things.Body, Things.Ground, Things.Figure];
        Things[] others = [Things.Shade, Things.Glow, Things.Sparks, Things.Chips, Things.GhostlyBody, Things.GhostlyFigure];
        yield return new(Things.None, bare, Place.Aside);
        foreach (var thing in (Things[])[.. bodies, .. others]) yield return new(thing, bare, Place.Aside);
        foreach (var caster in (Things[])[Things.Body, Things.Figure]) yield return new(Things.Ground | caster, shadows, Place.Aside);
        foreach (var drawn in (Things[])[Things.Body, Things.Figure]) yield return new(drawn, new SceneQuality { Ink = true }, Place.Aside);
        foreach (var place in (Place[])[Place.Window, Place.Picture, Place.Square])
        {
            yield return new(Things.None, bare, place);
            yield return new(Things.None, bloom, place);
            yield return new(Things.None, bloom with { AntiAliasing = true }, place);
            yield return new(Things.None, bloom with { Supersampling = 2 }, place);
        }
        foreach (var thing in bodies) yield return new(thing | Things.Flash, bare, Place.Aside);
        foreach (var place in (Place[])[Place.Aside, Place.Window])
        {
            foreach (var thing in (Things[])[Things.None, .. bodies, .. others]) yield return new(thing, light, place);
            foreach (var thing in bodies) yield return new(thing | Things.Flash, light, place);
        }
        foreach (var thing in (Things[])[Things.None, Things.Body, Things.Ground, Things.Shade]) yield return new(thing, light, Place.Land);
    }

    Node Sitter(MeshView view, string shader)
    {
        (view.Mesh, view.Material) = (Leaf(), new Material(shader));
        var node = Hidden(view);
        if (view is SkinView skin) skin.Bones = [node];
        return node;
    }

    Node Hidden(Component component)
    {
        var node = new Node("sitter", world: world) { Active = false };
        node.Add(component);
        return node;
    }

    static Mesh Leaf()
    {
        Vector3[] corners = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1)];
        var mesh = new Mesh("leaf")
        {
            Vertices = [.. corners.Select(static at => new Vertex { Position = at, Normal = Vector3.UnitY, Hull = Vector3.UnitY, Color = Engine.Color.White, Ink = 255, Weight = 255 })],
            Indices = [0, 1, 2],
        };
        mesh.Changed();
        return mesh;
    }

    public void Dispose() => world.Dispose();

    sealed class Chip : EffectView
    {
        public override void Draw(EffectBatch batch)
        {
            var first = batch.Solid.Grow(3, 3);
            Leaf().Vertices.CopyTo(batch.Solid.Vertices, first);
            batch.Solid.Triangle(first, first + 1, first + 2);
        }
    }

    sealed class Spark : EffectView
    {
        public override void Draw(EffectBatch batch)
        {
            var first = batch.Sparks.Grow(3, 3);
            for (var i = 0; i < 3; i++) batch.Sparks.Vertices[first + i] = new SparkVertex { Position = new Vector3(i, 0, i * i) };
            batch.Sparks.Triangle(first, first + 1, first + 2);
        }
    }

    sealed class Lightning : EffectView
    {
        public override void Draw(EffectBatch batch) => batch.Add(new Flash(Vector3.UnitY, 1, Vector3.One));
    }
}
