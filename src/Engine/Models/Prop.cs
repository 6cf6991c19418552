namespace Engine;

/// <summary>Builds objects on the ground, such as buildings, trees, stones and gates.</summary>
public static class Prop
{
    static readonly string[] plants = ["tree.", "pine.", "grass", "flower", "bush", "wheat"];
    /// <summary>The width above which objects get ambient occlusion and a contact shadow.</summary>
    const float MinLargeWidth = 1.6f;
    /// <summary>The number of cached meshes, enough for the town and a few other scenes.</summary>
    const int Max = 250;

    static readonly RecentCache<string, Mesh> cache = new(Max);

    /// <summary>The material that all scenery shares, so that the objects can be drawn together.</summary>
    public static Material Material { get; } = new("Wox/scene/common");

    /// <summary>Returns the mesh of a 3D model, optionally with other colours. The origin is the centre of the footprint.</summary>
    public static Mesh Mesh(string kit, params ReadOnlySpan<(string Slot, Color Color)> colors)
    {
        var key = kit;
        var changed = new Dictionary<string, Color>();
        foreach (var (slot, color) in colors)
        {
            key += $" {slot}={color}";
            changed[slot] = color;
        }
        return cache.Get(key, () =>
        {
            var book = ArtBook.Shared;
            var rig = book.Rigs["prop"];
            var mesh = new PartMeshBuilder(book, rig, rig.Rest(), changed, "world").Build(kit, [kit]);
            if (Array.Exists(plants, kit.StartsWith)) SetWindWeights(mesh);
            else if (IsLarge(mesh)) AmbientOcclusion.Apply(mesh);
            return mesh;
        });
    }

    static bool IsLarge(Mesh mesh) => MathF.Max(mesh.Bounds.Size.X, mesh.Bounds.Size.Z) > MinLargeWidth;

    /// <summary>Sets how far the wind bends each part of a plant: not at all at its foot, and the most at its tip.</summary>
    static void SetWindWeights(Mesh mesh)
    {
        foreach (ref var vertex in mesh.Vertices.AsSpan())
        {
            var height = Math.Clamp(vertex.Position.Y / mesh.Bounds.Max.Y, 0, 1);
            vertex.Bone2 = (byte)(height * height * byte.MaxValue);
        }
        mesh.Changed();
    }

    /// <summary>
    /// Adds a building to a node, with a collider for taps. Animation clips move the building's child "root". Only houses use the seed. It decides
    /// their size and orientation and, if no colours are given, the colour of the roof.
    /// </summary>
    /// <param name="yaw">The rotation of the building relative to its node, in degrees.</param>
    /// <param name="colors">Colours that replace those of the 3D model, by slot.</param>
    public static void BuildBuilding(Node node, string kit, int seed, float yaw = 0, ReadOnlySpan<(string Slot, Color Color)> colors = default)
    {
        var size = 1f;
        if (kit == "house" && seed != 0)
        {
            var dice = new Dice(seed);
            var seeds = ArtBook.Shared.Seeds.House;
            var roof = dice.Pick(seeds.Roof);
            (size, yaw) = (dice.Within(seeds.Size), yaw + dice.Pick(seeds.Yaw));
            if (colors.IsEmpty) colors = new[] { ("roof3", roof) };
        }
        var mesh = Mesh(kit, colors);
        var root = new Node("root", node) { LocalScale = new Vector3(size), LocalAngles = new Vector3(0, yaw, 0) };
        root.Add(new MeshView { Mesh = mesh, Material = Material });
        if (IsLarge(mesh) && ContactShadow.Around(mesh) is { } shade)
            new Node("shade", root).Add(new MeshView { Mesh = shade, Material = ContactShadow.Material, CastsShadow = false });
        if (LampGlow.Around(mesh) is { } glow) new Node("glow", root).Add(new MeshView { Mesh = glow, Material = LampGlow.Material, CastsShadow = false });
        foreach (var point in ArtBook.Shared.Points(kit))
        {
            var child = new Node(point.Point, root) { LocalPosition = point.At, LocalAngles = new Vector3(0, point.Yaw, 0) };
            if (point.Kit is { } thing) child.Add(new MeshView { Mesh = Mesh(thing), Material = Material });
        }
        AddBox(node, mesh.Bounds, size, yaw);
        node.Add(new Animator { Set = "building" });
        new Node("HeadPos", node).LocalPosition = new Vector3(0, mesh.Bounds.Max.Y * size, 0);
        new Node("DmgPos", node).LocalPosition = new Vector3(0, mesh.Bounds.Max.Y * size / 2, 0);
    }

    /// <summary>
    /// Adds an obstacle, which keeps players from building at its position. To mark the obstacle, the game shows its child "frame".
    /// </summary>
    public static void BuildObstacle(Node node, string kit, int seed)
    {
        BuildBuilding(node, kit, seed);
        var size = node.Get<BoxCollider>()!.Size;
        var frame = new Node("frame", node) { Active = false, LocalScale = new Vector3(MathF.Ceiling(size.X), 1, MathF.Ceiling(size.Z)) };
        frame.Add(new MeshView { Mesh = Mesh("frame"), Material = Material, CastsShadow = false });
    }

    static void AddBox(Node node, Bounds bounds, float size, float yaw)
    {
        var extent = bounds.Size * size;
        node.Add(new BoxCollider
        {
            Center = Vector3.Transform(bounds.Center * size, Angles.ToRotation(new Vector3(0, yaw, 0))),
            // Swaps width and depth if the building is turned sideways. Buildings are aligned with the tiles, so all angles are multiples of 90
            // degrees.
            Size = yaw % 180 == 0 ? extent : new Vector3(extent.Z, extent.Y, extent.X),
        });
    }
}
