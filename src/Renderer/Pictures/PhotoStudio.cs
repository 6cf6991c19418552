using SkiaSharp;

namespace Renderer;

/// <summary>
/// The part of a figure that a photograph shows. Hat is the same as Head, with more space for a hat, and HalfWithHat the same as Half. Act leaves
/// space for the movements of a figure in action.
/// </summary>
enum Portrait { Head, Hat, Half, HalfWithHat, Whole, Stand, Act }

/// <summary>The size of a photograph in the interface, and the number of pixels in an interface unit.</summary>
readonly record struct PhotoSize(int Width, int Height, float Scale)
{
    public int PixelWidth => (int)MathF.Round(Width * Scale);
    public int PixelHeight => (int)MathF.Round(Height * Scale);

    public static PhotoSize Of(SKRect box, float scale) => new((int)box.Width, (int)box.Height, scale);
}

/// <summary>
/// Renders images of figures, things and places for the interface. The images have premultiplied alpha. Figures and things have a transparent
/// background.
/// </summary>
sealed class PhotoStudio(SceneRenderer renderer, PhotoQueue darkroom)
{
    /// <summary>
    /// The section that a photograph shows, for each part of a figure: the height of the section, and the distance of its centre above the head's
    /// joint. Both are for a figure of normal size.
    /// </summary>
    static readonly Dictionary<Portrait, (float Height, float Middle)> frames = new()
    {
        [Portrait.Head] = (0.84f, 0.29f),
        [Portrait.Hat] = (1.05f, 0.227f),
        [Portrait.Half] = (1.55f, 0.05f),
        [Portrait.HalfWithHat] = (1.85f, 0.2f),
    };

    /// <summary>
    /// The height of the visible area in photographs of standing figures, and the part of this height that is below the feet. Both are the same for
    /// all figures, so that a giant looks larger than an ordinary figure.
    /// </summary>
    const float StandingFrameHeight = 2.5f, StandingFrameMargin = 0.2f;
    const float Distance = 8;
    /// <summary>
    /// The angle of figures, in degrees, in pictures that show more than the head. At 180 degrees, a figure would face the camera. Turned slightly
    /// away, the figure looks livelier.
    /// </summary>
    const float FigureAngle = 192;
    const string HeadBone = "Bip001 Head", DefaultMood = "stage";

    static readonly Vector3 actCameraPosition = new(-0.25f, 1.26f, -2.1f), actCameraTarget = new(0.02f, 1.14f, 0);
    const float ActFieldOfView = 41;

    /// <param name="reach">The margin around the chosen part of the figure, in interface units. The margin is included in the size.</param>
    /// <param name="mood">The atmosphere whose light falls on the figure, or null for the studio's own light.</param>
    public SKBitmap Take(FigureModel model, Portrait portrait, FigurePose? pose, PhotoSize size, int reach = 0, string? mood = null)
    {
        var photo = TakeFigure(model, portrait, pose, size, reach, mood);
        if (portrait == Portrait.Hat) RemoveGlow(photo);
        return photo;
    }

    /// <summary>Removes glow from transparent pixels, so that the photograph has no visible edge when it is cut out.</summary>
    static void RemoveGlow(SKBitmap photo)
    {
        var pixels = photo.GetPixelSpan();
        for (var i = 0; i < pixels.Length; i += 4)
        {
            for (var channel = 0; channel < 3; channel++) pixels[i + channel] = Math.Min(pixels[i + channel], pixels[i + 3]);
        }
    }

    SKBitmap TakeFigure(FigureModel model, Portrait portrait, FigurePose? pose, PhotoSize size, int reach, string? mood) => TakeInNewWorld(Atmospheres.Get(mood ?? DefaultMood), world =>
    {
        var yaw = (portrait is Portrait.Head or Portrait.Hat ? 180 : FigureAngle) + (pose?.Turn ?? 0);
        var figure = Figure.Build(new Node("sitter", world: world) { LocalAngles = new Vector3(0, yaw, 0) }, model);
        pose?.Hold(figure);
        if (portrait == Portrait.Act) return WithClearBackground(AddCamera(world, actCameraPosition, actCameraTarget, ActFieldOfView));
        var (tall, middle) = SectionOf(figure, model, portrait);
        tall *= size.Height / (size.Height - 2f * reach);
        return WithClearBackground(AddCamera(world, middle + new Vector3(0, 0, -Distance), middle, FieldOfViewFor(tall, Distance)));
    }, size);

    public SKBitmap Take(string kit, Engine.Color main, PhotoSize size) =>
        TakeInNewWorld(Atmospheres.Get(DefaultMood) with { Bloom = default }, world => PropPhoto.SetUp(world, kit, main, (float)size.Width / size.Height), size);

    /// <summary>Takes a photograph of a scene from its own camera and in its own light.</summary>
    /// <param name="withSky">False leaves the sky transparent.</param>
    /// <param name="quality">A level of <see cref="SceneQuality.Of"/>.</param>
    public SKBitmap Take(string scene, PhotoSize size, bool withSky = true, bool withFolk = true, int quality = 3) => TakeInNewWorld(null, world =>
    {
        var land = new Node("land", world: world);
        Scenery.Build(land, scene, 0);
        var view = land.Find("view") ?? throw new ArtException($"content/art/scenes.json: {scene} has no view");
        view.Active = true;
        if (!withFolk) land.Find("folk")?.Active = false;
        var camera = view.Get<Camera>()!;
        var renderScene = world.Service<RenderScene>();
        (renderScene.DefaultAtmosphere, renderScene.Quality) = (Atmospheres.Get(camera.Mood), SceneQuality.Of(quality));
        if (size is { Width: UiView.DesignWidth, Height: > UiView.DesignHeight })
            camera.FieldOfView = TallerFieldOfView(camera.FieldOfView, (float)size.Height / UiView.DesignHeight);
        return withSky ? camera : WithClearBackground(camera);
    }, size);

    /// <summary>
    /// Returns a larger vertical field of view for a tall backdrop. With the scene's own field of view, the sides of the scene would be cut off.
    /// </summary>
    static float TallerFieldOfView(float fieldOfView, float times) => 2 * MathF.Atan(MathF.Tan(fieldOfView * Angles.ToRadians / 2) * times) * Angles.ToDegrees;

    static Camera WithClearBackground(Camera camera)
    {
        (camera.Clear, camera.Background) = (ClearKind.Color, Engine.Color.Clear);
        return camera;
    }

    /// <summary>Returns the field of view, in degrees, into which an object of the given height just fits at the given distance.</summary>
    internal static float FieldOfViewFor(float height, float distance) => 2 * MathF.Atan(height / 2 / distance) * Angles.ToDegrees;

    static (float, Vector3) SectionOf(Figure figure, FigureModel model, Portrait portrait)
    {
        if (portrait == Portrait.Stand) return (StandingFrameHeight, new Vector3(0, StandingFrameHeight / 2 - StandingFrameMargin, 0));
        var isHero = model.Recipe.Kind == "hero";
        // Shows the whole body of a ghost, since its face is part of the body and not attached to the head bone.
        var hasHead = model.Recipe.Kind != "ghost";
        if (portrait == Portrait.Whole || !isHero) return SectionAround(figure.Body!, hasHead && portrait is (Portrait.Head or Portrait.Hat) ? HeadBone : null);
        var (height, above) = frames[portrait];
        var head = figure.Body!.Bones[model.Rig.IndexOf(HeadBone)];
        return (height * model.Recipe.Size, head.Position + new Vector3(0, above * model.Recipe.Size, 0));
    }

    static (float, Vector3) SectionAround(SkinView body, string? bone)
    {
        var bounds = Bounds.Empty;
        foreach (ref readonly var vertex in body.Mesh!.Vertices.AsSpan())
        {
            if (bone is not null && body.Bones[vertex.Bone].Name != bone) continue;
            var inBone = Vector3.Transform(vertex.Position, body.BindPoses[vertex.Bone]);
            bounds = bounds.Union(body.Bones[vertex.Bone].ToWorld(inBone));
        }
        if (bounds == Bounds.Empty) return SectionAround(body, null);
        return (MathF.Max(bounds.Size.X, bounds.Size.Y) * 1.15f, bounds.Center);
    }

    internal static Camera AddCamera(World world, Vector3 from, Vector3 to, float fieldOfView)
    {
        var node = new Node("camera", world: world) { LocalPosition = from };
        node.LookAt(to);
        return node.Add(new Camera { FieldOfView = fieldOfView });
    }

    SKBitmap TakeInNewWorld(Atmosphere? mood, Func<World, Camera> build, PhotoSize size) =>
        darkroom.RequestPhoto(() => Take(mood, build, size), size.PixelWidth * size.PixelHeight);

    Func<SKBitmap> Take(Atmosphere? mood, Func<World, Camera> build, PhotoSize size)
    {
        var before = World.Current;
        using var world = new World();
        try
        {
            var scene = world.Service<RenderScene>();
            scene.Quality = SceneQuality.Of(3);
            if (mood is not null) scene.DefaultAtmosphere = mood;
            return renderer.Photograph(build(world), new RenderTarget(size.PixelWidth, size.PixelHeight), Read);
        }
        finally
        {
            before.Enter();
        }
    }

    static unsafe SKBitmap Read(RenderTarget target)
    {
        var bitmap = new SKBitmap(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        Gl.ReadTexture(Textures.Of(target), (void*)bitmap.GetPixels());
        return bitmap;
    }
}
