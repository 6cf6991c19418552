using System.Numerics;

namespace Engine;

/// <summary>
/// Fills a node with an effect: <c>gen effect kind=blast element=fire</c>, or <c>gen effect name=UI_baoji_red</c> for a
/// look that follows from the name. What shines at once stands under "play"; what goes on until it is stopped, and then
/// dies out, under "playp".
/// </summary>
public static class EffectGenerator
{
    /// <summary>Units of the interface for one tile.</summary>
    const float InterfaceScale = 90;

    /// <summary>Words in names of effects, with what they mean.</summary>
    static readonly (string Word, string Kind)[] kindWords =
    [
        ("baozha", "blast"), ("boom", "blast"), ("dao", "slash"), ("zhan", "slash"), ("jiaxue", "heal"), ("zhiliao", "heal"),
        ("hudun", "shield"), ("jiguang", "beam"), ("laser", "beam"), ("yan", "smoke"), ("dianji", "hit"), ("xunhuan", "aura"), ("keep", "aura"),
    ];

    static readonly (string Word, string Element)[] elementWords =
    [
        ("huo", "fire"), ("red", "blood"), ("hong", "blood"), ("bing", "frost"), ("blue", "frost"), ("lan", "frost"), ("dian", "storm"),
        ("lei", "storm"), ("green", "leaf"), ("lv", "leaf"), ("gold", "light"), ("huang", "light"), ("zi", "gloom"), ("du", "gloom"),
    ];

    public static void Generate(Node node, GenArgs args)
    {
        var name = args.Text("name");
        var kind = args.Text("kind", name.Length == 0 ? "hit" : Guess(name, kindWords, EffectRecipes.Kinds.Keys, 1));
        var element = args.Text("element", name.Length == 0 ? "light" : Guess(name, elementWords, EffectRecipes.Elements.Keys, 2));
        var flat = name.StartsWith("UI_", StringComparison.Ordinal);
        Build(node, kind, element, args.Whole("seed"), args.Number("scale", flat ? InterfaceScale : 1), flat);
    }

    /// <param name="flat">For the interface, which is seen from the front: what lies on the ground stands upright.</param>
    public static void Build(Node node, string kind, string element, int seed = 0, float scale = 1, bool flat = false)
    {
        var recipe = EffectRecipes.Kind(kind);
        var ramp = EffectRecipes.Element(element);
        var home = new Node(recipe.Loop ? "playp" : "play", node) { LocalScale = new Vector3(scale) };
        var beam = recipe.Layers.FirstOrDefault(l => l.Lie) is { } longest ? AddBeam(home, longest.Height.X, ramp[0]) : null;
        foreach (var layer in recipe.Layers)
        {
            var place = new Node(layer.Layer.ToString(), layer.Lie ? beam : home);
            if (flat && layer.Layer == LayerKind.Ring) place.LocalAngles = new Vector3(-90, 0, 0);
            place.Add(new ParticleSystem { Effect = recipe, Layer = layer, Ramp = ramp, Seed = seed * 31 + home.Children.Count });
        }
        if (recipe.Trail) home.Add(new Trail { Color = ramp[1], StartWidth = 0.3f * scale });
    }

    /// <summary>The core of a beam. Code that knows its target stretches this node, by the depth of its mesh, and moves its end.</summary>
    static Node AddBeam(Node home, float length, Color color)
    {
        var facets = new LathePart { Profile = [new(0.04f, 0), new(0.04f, length)], Seg = 6 }.On(null);
        var mesh = new Mesh("beam")
        {
            Vertices = Array.ConvertAll(facets.Corners, c => new Vertex
            {
                // The lathe stands upright; beams run along +z.
                Position = new Vector3(c.Position.X, -c.Position.Z, c.Position.Y),
                Normal = new Vector3(c.Normal.X, -c.Normal.Z, c.Normal.Y),
                Color = color,
                Glow = 255,
                Weight = 255,
            }),
            Indices = facets.Indices,
        };
        mesh.Changed();
        var beam = new Node("code_tag_laser", home);
        beam.Add(new MeshView { Mesh = mesh, Material = new Material("Wox/Particles/Additive"), CastsShadow = false });
        new Node("code_tag_laser_point", home) { LocalPosition = new Vector3(0, 0, length) };
        return beam;
    }

    static string Guess(string name, (string Word, string Meaning)[] words, IEnumerable<string> all, int salt)
    {
        var plain = name.ToLowerInvariant();
        foreach (var meaning in all)
        {
            if (plain.Contains(meaning, StringComparison.Ordinal)) return meaning;
        }
        foreach (var (word, meaning) in words)
        {
            if (plain.Contains(word, StringComparison.Ordinal)) return meaning;
        }
        return new Dice(State.HashOf(name), salt).Pick([.. all]);
    }
}
