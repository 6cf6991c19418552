using System.IO.Enumeration;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>What a layer of an effect is made of.</summary>
public enum LayerKind { Sprites, Chunks, Ring, Pillar, Dome, Arc, Flash }

public enum ChunkShape { Puff, Shard, Spike }

/// <summary>One layer of an effect. Pairs of numbers are a value at birth and at death, or the bounds of a random one.</summary>
public sealed record EffectLayer
{
    public required LayerKind Layer { get; init; }
    /// <summary>Place on the element's ramp of four colours, 0 core to 3 smoke.</summary>
    public Vector2 Tint { get; set; }
    public float Alpha { get; set; } = 1;
    /// <summary>0 is light that is added to what lies behind, 1 paint that covers it.</summary>
    public float Cover { get; set; }
    /// <summary>Seconds a particle lives; for a surface its start and its end.</summary>
    public Vector2 Life { get; set; }

    public string Sprite { get; set; } = "dot";
    public ChunkShape Shape { get; set; }
    [JsonPropertyName("n")] public int Count { get; set; } = 1;
    /// <summary>Seconds between which particles are born.</summary>
    public Vector2 Window { get; set; }
    public Vector2 Speed { get; set; }
    /// <summary>0.4 is a flat burst, above 5 straight up, below -5 straight down; without it all ways are open.</summary>
    public float? Up { get; set; }
    /// <summary>Flies to whoever caused the effect.</summary>
    public bool Homing { get; set; }
    /// <summary>Flies along +z, which is where thrown things go.</summary>
    public bool Ahead { get; set; }
    /// <summary>Distance from the middle at birth; the first angle of an arc.</summary>
    public float From { get; set; }
    /// <summary>Radius of the ring on which particles are born.</summary>
    public float Ring { get; set; }
    /// <summary>Size of the box in which particles are born.</summary>
    public Vector3 Box { get; set; }
    public float Y { get; set; }
    /// <summary>Turns a second round the middle.</summary>
    public float Orbit { get; set; }
    /// <summary>The same in every pass of a loop, and without an end: for what stays, and moves along, while the effect lasts.</summary>
    public bool Still { get; set; }
    public float Drag { get; set; }
    public float Gravity { get; set; }
    public Vector2 Size { get; set; }
    /// <summary>Seconds to full size.</summary>
    public float Grow { get; set; }
    /// <summary>Turns a second of a sprite that is not stretched.</summary>
    public float Spin { get; set; }
    /// <summary>Stretched along the flight.</summary>
    public bool Along { get; set; }
    /// <summary>Chunks: 0 is lit, 1 shows the plain colour.</summary>
    public float Glow { get; set; } = 0.35f;

    public Vector2 Radius { get; set; }
    public Vector2 Width { get; set; }
    /// <summary>Of a pillar; of a dome that is higher than wide.</summary>
    public Vector2 Height { get; set; }
    /// <summary>A pillar along +z.</summary>
    public bool Lie { get; set; }
    public float Sweep { get; set; }
    public Vector3 Tilt { get; set; }

    /// <summary>Four colours in place of the element's.</summary>
    public Color[]? Ramp { get; set; }

    /// <summary>The same, played in so many seconds in place of one.</summary>
    public EffectLayer Within(float seconds) => this with
    {
        Life = Life * seconds, Window = Window * seconds, Grow = Grow * seconds,
        Speed = Speed / seconds, Drag = Drag / seconds, Gravity = Gravity / (seconds * seconds), Orbit = Orbit / seconds, Spin = Spin / seconds,
    };
}

public sealed record EffectRecipe
{
    public float Length { get; set; }
    public bool Loop { get; set; }
    /// <summary>Particles stay where the effect was when they were born.</summary>
    public bool Trail { get; set; }
    /// <summary>Width of the ribbon behind an effect with a trail.</summary>
    public float Ribbon { get; set; } = 0.4f;
    /// <summary>How far towards the eye it is drawn, so that whom it hits does not hide it. What lies on the ground stays there.</summary>
    public float Front { get; set; }
    /// <summary>Adds what its element is known by: how large, and how high above its place.</summary>
    public Vector2 Marks { get; set; }
    /// <summary>How high it stands above the feet when others are shown with it; alone it is at the middle of a body.</summary>
    public float High { get; set; }
    public required EffectLayer[] Layers { get; init; }
}

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    UseStringEnumConverter = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    Converters = [typeof(Vector2Json), typeof(Vector3Json), typeof(ColorJson)])]
[JsonSerializable(typeof(EffectRecipe))]
[JsonSerializable(typeof(EffectLayer[]))]
[JsonSerializable(typeof(Color[]))]
[JsonSerializable(typeof(string))]
sealed partial class EffectJson : JsonSerializerContext;

/// <summary>The kinds of effects and the elements that colour them, from content/art/effects.json.</summary>
public static class EffectRecipes
{
    const string File = "effects.json";
    static readonly JsonElement file = ArtRecipes.Read(File);

    public static IReadOnlyDictionary<string, EffectRecipe> Kinds { get; } = ReadAll("effects", EffectJson.Default.EffectRecipe);

    /// <summary>Four colours each: core, bright, full, smoke.</summary>
    public static IReadOnlyDictionary<string, Color[]> Elements { get; } = ReadAll("elements", EffectJson.Default.ColorArray);

    static readonly Dictionary<string, EffectLayer[]> marks = ReadAll("marks", EffectJson.Default.EffectLayerArray);

    /// <summary>Layers by which one knows an element whatever its colour. They take a second.</summary>
    public static EffectLayer[] MarksOf(string element) => marks.GetValueOrDefault(element, []);

    static readonly Dictionary<string, string> kindNames = ReadAll("names", EffectJson.Default.String);
    static readonly Dictionary<string, string> elementNames = ReadAll("colors", EffectJson.Default.String);

    /// <summary>All kinds that a name is made of, such as "strike_bell_light".</summary>
    public static string[] KindsIn(string name) => [.. name.Split('_').Where(Kinds.ContainsKey)];

    /// <summary>What an effect of some name looks like: a word that is a kind, or else the first pattern that fits.</summary>
    public static string KindOf(string name) => Guess(name, Kinds.Keys, kindNames);
    public static string ElementOf(string name) => Guess(name, Elements.Keys, elementNames);

    static string Guess(string name, IEnumerable<string> words, Dictionary<string, string> patterns) =>
        words.FirstOrDefault(name.Split('_').Contains)
        ?? words.FirstOrDefault(w => name.Contains(w, StringComparison.OrdinalIgnoreCase))
        ?? patterns.First(p => FileSystemName.MatchesSimpleExpression(p.Key, name)).Value;

    public static EffectRecipe Kind(string name) =>
        Kinds.GetValueOrDefault(name) ?? throw new ArtException($"content/art/{File}: there is no effect \"{name}\"");

    public static Color[] Element(string name) =>
        Elements.GetValueOrDefault(name) ?? throw new ArtException($"content/art/{File}: there is no element \"{name}\"");

    static Dictionary<string, T> ReadAll<T>(string part, System.Text.Json.Serialization.Metadata.JsonTypeInfo<T> type) =>
        file.GetProperty(part).EnumerateObject().ToDictionary(e => e.Name, e => ArtRecipes.As(e.Value, $"content/art/{File}: {e.Name}", type));
}
