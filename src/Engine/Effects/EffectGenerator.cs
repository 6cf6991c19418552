namespace Engine;

/// <summary>
/// Fills a node with an effect. Node files call this with <c>gen effect kind=blast element=fire</c>, or with <c>gen effect name=UI_baoji_red</c> to
/// derive the kind and the element from the name. The effect becomes a child node. Its name is "play" if the effect ends automatically, and "playp"
/// if it loops until it is stopped.
/// </summary>
public static class EffectGenerator
{
    /// <summary>The scale of effects in the interface, whose units are much smaller than those of the 3D world.</summary>
    const float InterfaceScale = 90;
    const float InterfaceTilt = -35;
    /// <summary>The name of the node that other code moves to the effect's target.</summary>
    const string TargetNodeName = "code_tag_laser_point";

    public static void Generate(Node node, GenArgs args)
    {
        var name = args.Text("name");
        var kind = args.Text("kind", name.Length == 0 ? "hit" : EffectRecipes.KindOf(name));
        var element = args.Text("element", name.Length == 0 ? "light" : EffectRecipes.ElementOf(name));
        var flat = name.StartsWith("UI_", StringComparison.Ordinal);
        if (EffectRecipes.KindsIn(name) is [_, _, ..] several)
        {
            foreach (var each in several) Build(node, each, element, State.HashOf(name) % 1000, isJoined: true);
            return;
        }
        Build(node, kind, element, args.Whole("seed", State.HashOf(name) % 1000), args.Number("scale", flat ? InterfaceScale : 1), flat);
    }

    /// <param name="flat">Whether the effect is for the interface. There, effects are seen from the front, so they are tilted towards the camera to
    /// make their rings visible.</param>
    public static void Build(Node node, string kind, string element, int seed = 0, float scale = 1, bool flat = false, bool isJoined = false)
    {
        var recipe = EffectRecipes.Kind(kind);
        var ramp = EffectRecipes.Element(element);
        var home = new Node(recipe.Loop ? "playp" : "play", node) { LocalScale = new Vector3(scale) };
        if (isJoined) home.LocalPosition = new Vector3(0, recipe.High, 0);
        if (flat) home.LocalAngles = new Vector3(InterfaceTilt, 0, 0);
        var beam = recipe.Layers.FirstOrDefault(l => l.Lie) is { } longest ? AddBeam(home, longest.Height.X, ramp[0]) : null;
        Node? flight = null;
        foreach (var layer in recipe.Layers) Add(layer, layer.Lie ? beam! : layer.Homing ? (flight ??= new Node(TargetNodeName, home)) : home);
        if (recipe.Marks.X > 0)
        {
            var marks = new Node("marks", home) { LocalPosition = new Vector3(0, recipe.Marks.Y, 0), LocalScale = new Vector3(recipe.Marks.X) };
            foreach (var layer in EffectRecipes.MarksOf(element)) Add(layer.WithDuration(recipe.Length), marks);
        }
        if (recipe is { Trail: true, Ribbon: > 0 }) home.Add(new Trail { Color = ramp[2], Cover = 0.5f, StartWidth = recipe.Ribbon * scale });

        void Add(EffectLayer layer, Node parent) =>
            new Node(layer.Layer.ToString(), parent).Add(new ParticleSystem { Effect = recipe, Layer = layer, Ramp = layer.Ramp ?? ramp, Seed = seed * 31 + parent.Children.Count });
    }

    /// <summary>
    /// Adds the core of a beam. Other code stretches this node until its mesh reaches the target, and moves the beam's end point there.
    /// </summary>
    static Node AddBeam(Node home, float length, Color color)
    {
        var facets = new LathePart { Profile = [new(0.04f, 0), new(0.04f, length)], Seg = 6 }.On(null);
        var vertices = Array.ConvertAll(facets.Corners, c => new Vertex
        {
            // Swaps y and z, since the lathe builds along y but beams run along z.
            Position = new Vector3(c.Position.X, -c.Position.Z, c.Position.Y),
            Normal = new Vector3(c.Normal.X, -c.Normal.Z, c.Normal.Y),
            Color = color,
            Glow = 255,
            Weight = 255,
        });
        var beam = new Node("code_tag_laser", home);
        beam.Add(new MeshView { Mesh = new Mesh("beam", vertices, facets.Indices), Material = new Material("Wox/Particles/Additive"), CastsShadow = false });
        new Node(TargetNodeName, home) { LocalPosition = new Vector3(0, 0, length) };
        return beam;
    }
}
