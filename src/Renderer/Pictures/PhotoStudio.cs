using System.Numerics;
using Engine;
using Raylib_cs;
using SkiaSharp;

namespace Renderer;

/// <summary>How much of a figure a picture shows.</summary>
enum Portrait { Head, Half, Whole }

/// <summary>A place to look at: the scene, its light, where the camera stands and what it looks at.</summary>
readonly record struct Viewpoint(string Scene, string Mood, Vector3 From, Vector3 To, float FieldOfView);

/// <summary>
/// Takes pictures of figures and places for the interface, in a world of its own. Colours come multiplied by their
/// alpha; behind figures the picture is clear.
/// </summary>
sealed class PhotoStudio(SceneRenderer renderer)
{
    /// <summary>Height of the picture and of its middle above the head's joint, for a figure of usual size.</summary>
    static readonly Dictionary<Portrait, (float Height, float Middle)> frames = new()
    {
        [Portrait.Head] = (0.84f, 0.29f),
        [Portrait.Half] = (1.55f, 0.05f),
    };

    const float Distance = 8;
    /// <summary>Bodies look livelier when they do not face the camera squarely.</summary>
    const float HalfTurned = 192;
    const string Head = "Bip001 Head";

    public SKBitmap Take(FigureModel model, Portrait portrait, int width, int height) => InWorld("stage", world =>
    {
        var node = new Node("sitter", world: world) { LocalAngles = new Vector3(0, portrait == Portrait.Head ? 180 : HalfTurned, 0) };
        var figure = Figure.Build(node, model);
        var (tall, middle) = Frame(figure, model, portrait);
        var camera = Look(world, middle + new Vector3(0, 0, -Distance), middle, 2 * MathF.Atan(tall / 2 / Distance) * Angles.ToDegrees);
        (camera.Clear, camera.Background) = (ClearKind.Color, Engine.Color.Clear);
        return camera;
    }, width, height);

    /// <param name="people">Puts figures into the scene.</param>
    /// <param name="withSky">Off leaves the sky clear.</param>
    public SKBitmap Take(Viewpoint view, int width, int height, Action<World>? people = null, bool withSky = true) =>
        InWorld(view.Mood, world =>
        {
            Scenery.Build(new Node("land", world: world), view.Scene, 0);
            people?.Invoke(world);
            var camera = Look(world, view.From, view.To, view.FieldOfView);
            if (!withSky) (camera.Clear, camera.Background) = (ClearKind.Color, Engine.Color.Clear);
            return camera;
        }, width, height);

    /// <summary>Height and middle of what the picture shows.</summary>
    static (float, Vector3) Frame(Figure figure, FigureModel model, Portrait portrait)
    {
        var isHero = !ArtBook.Shared.Monsters.ContainsKey(model.Name.Split(' ')[0]);
        if (portrait == Portrait.Whole || !isHero) return Around(figure.Body!, portrait == Portrait.Head ? Head : null);
        var (height, above) = frames[portrait];
        var head = figure.Body!.Bones[model.Rig.IndexOf(Head)];
        return (height * model.Recipe.Size, head.Position + new Vector3(0, above * model.Recipe.Size, 0));
    }

    /// <summary>Around the vertices of a bone, or of the whole body.</summary>
    static (float, Vector3) Around(SkinView body, string? bone)
    {
        var bounds = Bounds.Empty;
        foreach (ref readonly var vertex in body.Mesh!.Vertices.AsSpan())
        {
            if (bone is not null && body.Bones[vertex.Bone].Name != bone) continue;
            var inBone = Vector3.Transform(vertex.Position, body.BindPoses[vertex.Bone]);
            bounds = bounds.Including(body.Bones[vertex.Bone].ToWorld(inBone));
        }
        if (bounds == Bounds.Empty) return Around(body, null);
        return (MathF.Max(bounds.Size.X, bounds.Size.Y) * 1.15f, bounds.Center);
    }

    static Camera Look(World world, Vector3 from, Vector3 to, float fieldOfView)
    {
        var node = new Node("camera", world: world) { LocalPosition = from };
        node.LookAt(to);
        return node.Add(new Camera { FieldOfView = fieldOfView });
    }

    SKBitmap InWorld(string mood, Func<World, Camera> build, int width, int height)
    {
        var before = World.Current;
        using var world = new World();
        try
        {
            var around = world.Service<Surroundings>();
            (around.Mood, around.Quality) = (Moods.Get(mood), SceneQuality.Of(3));
            var target = new RenderTarget(width, height);
            var camera = build(world);
            camera.Target = target;
            renderer.Render(camera);
            return Read(target);
        }
        finally
        {
            before.Enter();
        }
    }

    static unsafe SKBitmap Read(RenderTarget target)
    {
        var bitmap = new SKBitmap(new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pixels = Rlgl.ReadTexturePixels(Textures.Of(target), target.Width, target.Height, PixelFormat.UncompressedR8G8B8A8);
        new ReadOnlySpan<byte>(pixels, target.Width * target.Height * 4).CopyTo(bitmap.GetPixelSpan());
        Raylib.MemFree(pixels);
        return bitmap;
    }
}
