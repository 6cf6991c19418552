using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Builds a scene's ground and the objects on it, merged into a few meshes.</summary>
public sealed class Scenery
{
    /// <summary>
    /// The side length, in tiles, of the squares within which props are merged. Squares that are out of view are not drawn. Plants that move in the
    /// wind are merged separately.
    /// </summary>
    const float SquareSize = 32;
    const int MaxTries = 12;

    readonly Dictionary<(int, int, bool), List<(Mesh, Matrix4x4)>> squares = [];
    readonly List<(Mesh, Matrix4x4)> glow = [];
    readonly List<(Vector2 Place, float Radius)> occupiedCircles = [];
    readonly List<float[]> reservedAreas = [];
    readonly (string, Color)[] colors;
    Dice dice;

    Scenery((string, Color)[] colors, int seed)
    {
        this.colors = colors;
        dice = new Dice(seed, 3);
    }

    /// <summary>
    /// Adds the nodes "ground" and "props", which contain the merged meshes. Depending on the recipe, also adds "folk", "view" (an inactive camera)
    /// and the positions of the fighters, such as "left/1".
    /// </summary>
    public static void Build(Node node, string name, int seed)
    {
        var scenes = InheritanceChain(ArtBook.Shared, name);
        var land = Land.Get(name, seed, () => Make(name, seed, scenes));
        new Node("ground", node).Add(new MeshView { Mesh = land.Ground, Material = Ground.Material, CastsShadow = false });
        var props = new Node("props", node);
        foreach (var (square, mesh) in land.Props) new Node(square, props).Add(new MeshView { Mesh = mesh, Material = Prop.Material });
        if (land.Glow is { } glow) new Node("glow", node).Add(new MeshView { Mesh = glow, Material = LampGlow.Material, CastsShadow = false });
        if (ViewOf(name) is ({ } view, var mood)) AddView(node, view, mood ?? "");
        foreach (var scene in scenes) AddFighterPositions(node, scene);
        AddCharacters(node, scenes.SelectMany(s => s.Folk));
    }

    public static bool IsCached(string name, int seed) => Land.Has(name, seed);

    /// <summary>Builds and caches the meshes of a scene. This is slow, but can run on any thread.</summary>
    public static void Prepare(string name, int seed) => Land.Get(name, seed, () => Make(name, seed, InheritanceChain(ArtBook.Shared, name)));

    static Land Make(string name, int seed, List<SceneRecipe> scenes)
    {
        var colors = scenes.SelectMany(s => s.Colors).Select(c => (c.Key, c.Value)).ToArray();
        var scenery = new Scenery(colors, seed);
        var ground = new Ground(ApplyColors(ArtBook.Shared.Palette("world"), colors), seed);
        scenes.ForEach(ground.AddScene);
        scenes.ForEach(scenery.ReserveSpace);
        scenes.ForEach(scenery.AddProps);
        foreach (var scatter in scenes.SelectMany(s => s.Scatter)) scenery.ScatterProps(scatter);
        return new Land(
            ground.ToMesh(name + " ground"),
            [.. scenery.squares.Select(square => ($"props {square.Key.Item1} {square.Key.Item2}", MeshBuilder.Merge($"{name} {square.Key.Item1} {square.Key.Item2}", square.Value)))],
            scenery.glow.Count == 0 ? null : MeshBuilder.Merge(name + " glow", scenery.glow));
    }

    static void AddCharacters(Node node, IEnumerable<SceneCharacter> folk)
    {
        Node? all = null;
        foreach (var (name, at) in folk.SelectMany(f => f.At, static (f, at) => (f.Who, at)))
        {
            var standing = new Node(name, all ??= new Node("folk", node))
            {
                LocalPosition = new(at[0], 0, at[1]),
                LocalAngles = new(0, at.Length > 2 ? at[2] : 0, 0),
                LocalScale = new(at.Length > 3 ? at[3] : 1),
            };
            Figure.Build(standing, FigureFactory.Find(name));
        }
    }

    public static bool HasView(string name) => ViewOf(name)?.View is not null;

    /// <summary>Returns the camera and the atmosphere for the best view of a scene, or null if there is no such scene.</summary>
    public static (SceneView? View, string? Mood)? ViewOf(string name)
    {
        if (!ArtBook.Shared.Scenes.ContainsKey(name)) return null;
        var layers = InheritanceChain(ArtBook.Shared, name);
        return (layers.FindLast(s => s.View is not null)?.View, layers.FindLast(s => s.Mood is not null)?.Mood);
    }

    static Dictionary<string, Color> ApplyColors(IReadOnlyDictionary<string, Color> palette, (string Slot, Color Color)[] colors)
    {
        var repainted = new Dictionary<string, Color>(palette);
        foreach (var (slot, color) in colors) repainted[slot] = color;
        return repainted;
    }

    static void AddView(Node node, SceneView view, string mood)
    {
        var eye = new Node("view", node, active: false)
        {
            LocalPosition = view.At,
            LocalRotation = Angles.Look(view.Look - view.At, Vector3.UnitY),
        };
        eye.Add(new Camera { FieldOfView = view.Fov, Mood = mood });
    }

    static void AddFighterPositions(Node node, SceneRecipe scene)
    {
        if (scene.Places.Length == 0) return;
        var (left, right) = (new Node("left", node), new Node("right", node));
        for (var i = 0; i < scene.Places.Length; i++)
        {
            var (x, z) = (scene.Places[i].X, scene.Places[i].Y);
            new Node($"{i + 1}", left) { LocalPosition = new(-x, 0, z), LocalAngles = new(0, 90 + scene.Turn, 0) };
            new Node($"{i + 1}", right) { LocalPosition = new(x, 0, z), LocalAngles = new(0, 270 - scene.Turn, 0) };
        }
    }

    /// <summary>Returns the scene and all scenes on which it is based. The most basic one comes first, and the scene itself last.</summary>
    static List<SceneRecipe> InheritanceChain(ArtBook book, string name)
    {
        var layers = new List<SceneRecipe>();
        for (string? next = name; next is not null;)
        {
            var scene = book.Scenes.GetValueOrDefault(next) ?? throw new ArtException($"content/art/scenes.json: there is no scene \"{next}\"");
            if (layers.Contains(scene)) throw new ArtException($"content/art/scenes.json: {next} is based on itself");
            layers.Insert(0, scene);
            next = scene.Use;
        }
        return layers;
    }

    /// <summary>Keeps paths, roads, water, the arena and characters free of scattered objects.</summary>
    void ReserveSpace(SceneRecipe scene)
    {
        foreach (var path in scene.Paths) reservedAreas.Add([path[0], path[1], path[2], path[3]]);
        foreach (var pool in scene.Pools) occupiedCircles.Add((new Vector2(pool[0], pool[1]), MathF.Max(pool[2], pool[3]) * 1.2f));
        if (scene.Plaza is { } plaza) occupiedCircles.Add((plaza, 8));
        foreach (var route in scene.Roads.Concat(scene.Streams))
            occupiedCircles.AddRange(PathStrip.Steps(route).Select(step => (step, route[0] * 1.1f)));
        foreach (var at in scene.Folk.SelectMany(f => f.At)) occupiedCircles.Add((new Vector2(at[0], at[1]), at.Length > 3 ? at[3] : 1));
    }

    void AddProps(SceneRecipe scene)
    {
        foreach (var prop in scene.Props)
        {
            var mesh = Prop.Mesh(prop.Kit, [.. colors, .. prop.Colors.Select(c => (c.Key, c.Value))]);
            foreach (var at in prop.Places()) Place(mesh, new Vector2(at.X, at.Y), prop.Y, at.Z, at.W);
        }
    }

    void ScatterProps(SceneScatter scatter)
    {
        var clumps = scatter.PickClumpCenters(ref dice);
        for (var i = 0; i < scatter.Count; i++)
        {
            var kit = dice.Pick(scatter.Kits);
            var size = dice.Within(scatter.Size);
            (string, Color)[] painted = [.. colors, .. scatter.Colors.Select(c => (c.Key, dice.Pick(c.Value)))];
            if (FindFreePosition(scatter, clumps, size) is { } position)
                Place(Prop.Mesh(kit, painted), position, 0, dice.Next() * 360, size, scatter.Gap * size);
        }
    }

    Vector2? FindFreePosition(SceneScatter scatter, Vector2[] clumps, float size)
    {
        for (var i = 0; i < MaxTries; i++)
        {
            var position = scatter.PickPosition(clumps, ref dice);
            if (scatter.Not.Length == 4 && IsInArea(scatter.Not, position, 0)) continue;
            if (IsFree(position, scatter.Gap * size)) return position;
        }
        return null;
    }

    /// <summary>
    /// Compiled with full optimisation from the first call. Building a scene calls this method thousands of times, but usually ends before the
    /// runtime would optimise the method by itself.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    bool IsFree(Vector2 position, float room)
    {
        foreach (var area in reservedAreas)
            if (IsInArea(area, position, room)) return false;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(occupiedCircles))
            if (Vector2.Distance(other.Place, position) < other.Radius + room) return false;
        return true;
    }

    static bool IsInArea(float[] area, Vector2 position, float edge) =>
        position.X > area[0] - edge && position.X < area[0] + area[2] + edge && position.Y > area[1] - edge && position.Y < area[1] + area[3] + edge;

    void Place(Mesh mesh, Vector2 position, float height, float yaw, float size, float? room = null)
    {
        occupiedCircles.Add((position, room ?? MathF.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) / 2 * size));
        var square = ((int)MathF.Floor(position.X / SquareSize), (int)MathF.Floor(position.Y / SquareSize), mesh.BendsInWind);
        if (!squares.TryGetValue(square, out var pile)) squares[square] = pile = [];
        var at = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(yaw * Angles.ToRadians) * Matrix4x4.CreateTranslation(position.X, height, position.Y);
        pile.Add((mesh, at));
        if (LampGlow.Around(mesh) is { } light) glow.Add((light, at));
    }
}
