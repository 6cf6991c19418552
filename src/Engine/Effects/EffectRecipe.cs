using System.IO.Enumeration;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

public enum LayerKind { Sprites, Chunks, Ring, Pillar, Dome, Arc, Flash }

public enum ChunkShape { Puff, Shard, Spike }

/// <summary>
/// One layer of an effect. Size, Radius, Width and Height each contain the values at the start and at the end of a particle's or surface's lifetime.
/// For particles, all further pairs of numbers contain the limits of a random value.
/// </summary>
public sealed record EffectLayer
{
    public required LayerKind Layer { get; init; }
    /// <summary>
    /// The range of colours, as positions in the element's four colours, from 0 (core) to 3 (smoke). Each particle takes a random position between X
    /// and Y. A surface uses X.
    /// </summary>
    public Vector2 Tint { get; set; }
    public float Alpha { get; set; } = 1;
    /// <summary>How the colour is blended. 0 adds it to the background, like light. 1 covers the background, like paint.</summary>
    public float Cover { get; set; }
    /// <summary>The shortest and the longest lifetime of a particle, in seconds. For a surface: its start and end times.</summary>
    public Vector2 Life { get; set; }

    public string Sprite { get; set; } = "dot";
    public ChunkShape Shape { get; set; }
    [JsonPropertyName("n")] public int Count { get; set; } = 1;
    /// <summary>The first and the last moment at which particles are born, in seconds from the start.</summary>
    public Vector2 Window { get; set; }
    public Vector2 Speed { get; set; }
    /// <summary>
    /// How steeply particles fly upwards. 0.4 is a flat burst, values above 5 are straight up, and values below -5 are straight down. If null,
    /// particles fly in all directions.
    /// </summary>
    public float? Up { get; set; }
    /// <summary>Whether the layer flies to the effect's target. The layer is then attached to a node that other code moves to the target.</summary>
    public bool Homing { get; set; }
    /// <summary>Whether particles fly along +z, the direction of thrown objects.</summary>
    public bool Ahead { get; set; }
    /// <summary>
    /// For particles: their distance from the centre when they are created. For a layer of the kind <see cref="LayerKind.Arc"/>: the angle at which
    /// the arc starts, in degrees.
    /// </summary>
    public float From { get; set; }
    /// <summary>The radius of the ring on which particles are born.</summary>
    public float Ring { get; set; }
    /// <summary>The size of the box in which particles are born.</summary>
    public Vector3 Box { get; set; }
    public float Y { get; set; }
    /// <summary>How fast particles circle around the centre, in turns per second.</summary>
    public float Orbit { get; set; }
    /// <summary>
    /// Whether particles stay for as long as the effect lasts. If so, a looping effect shows the same particles in every pass, without fading them.
    /// </summary>
    public bool Still { get; set; }
    public float Drag { get; set; }
    public float Gravity { get; set; }
    public Vector2 Size { get; set; }
    /// <summary>The time in seconds until a particle reaches its full size.</summary>
    public float Grow { get; set; }
    /// <summary>How fast a sprite rotates, in turns per second. Ignored if <see cref="Along"/> is set.</summary>
    public float Spin { get; set; }
    /// <summary>Whether sprites are aligned with the direction of flight.</summary>
    public bool Along { get; set; }
    /// <summary>How much a chunk ignores the lighting: 0 is fully lit, 1 shows the plain colour.</summary>
    public float Glow { get; set; } = 0.35f;

    public Vector2 Radius { get; set; }
    public Vector2 Width { get; set; }
    /// <summary>The height of a pillar or dome, at the start and at the end of its life. A dome with a height of 0 is a hemisphere.</summary>
    public Vector2 Height { get; set; }
    /// <summary>Whether a pillar is horizontal, along +z, instead of vertical.</summary>
    public bool Lie { get; set; }
    public float Sweep { get; set; }
    public Vector3 Tilt { get; set; }

    /// <summary>Four colours that replace those of the effect's element, such as fire or frost.</summary>
    public Color[]? Ramp { get; set; }

    /// <summary>Returns a copy. The layer itself must be designed to last one second.</summary>
    public EffectLayer WithDuration(float seconds) => this with
    {
        Life = Life * seconds, Window = Window * seconds, Grow = Grow * seconds,
        Speed = Speed / seconds, Drag = Drag / seconds, Gravity = Gravity / (seconds * seconds), Orbit = Orbit / seconds, Spin = Spin / seconds,
    };
}

public sealed record EffectRecipe
{
    public float Length { get; set; }
    public bool Loop { get; set; }
    /// <summary>Whether particles stay where they were born when the effect moves.</summary>
    public bool Trail { get; set; }
    /// <summary>The width of the ribbon behind an effect with a trail.</summary>
    public float Ribbon { get; set; } = 0.4f;
    /// <summary>
    /// The distance by which the effect is drawn closer to the camera, so that the target does not hide it. Rings on the ground are not moved.
    /// </summary>
    public float Front { get; set; }
    /// <summary>
    /// X is the size of the extra layers that show the effect's element, such as fire or frost. Y is their height above the effect's origin. If X is
    /// 0, there are no such layers.
    /// </summary>
    public Vector2 Marks { get; set; }
    /// <summary>
    /// The height above the feet at which the effect is placed if several effects are combined. A single effect is placed at the middle of the body
    /// instead.
    /// </summary>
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

public static class EffectRecipes
{
    const string File = "effects.json";
    static readonly JsonElement file = ArtRecipes.Read(File);

    public static IReadOnlyDictionary<string, EffectRecipe> Kinds { get; } = ReadAll("effects", EffectJson.Default.EffectRecipe);

    public static IReadOnlyDictionary<string, Color[]> Elements { get; } = ReadAll("elements", EffectJson.Default.ColorArray);

    static readonly Dictionary<string, EffectLayer[]> marks = ReadAll("marks", EffectJson.Default.EffectLayerArray);

    /// <summary>
    /// Returns the layers that identify an element by a shape instead of a colour, such as flames for fire. The layers last one second.
    /// </summary>
    public static EffectLayer[] MarksOf(string element) => marks.GetValueOrDefault(element, []);

    static readonly Dictionary<string, string> kindNames = ReadAll("names", EffectJson.Default.String);
    static readonly Dictionary<string, string> elementNames = ReadAll("colors", EffectJson.Default.String);

    /// <summary>Returns all effect kinds that a name such as "strike_bell_light" contains.</summary>
    public static string[] KindsIn(string name) => [.. name.Split('_').Where(Kinds.ContainsKey)];

    /// <summary>
    /// Returns the effect kind for an effect's name: a kind that the name contains, or else the kind of the first matching pattern.
    /// </summary>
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

    static Dictionary<string, T> ReadAll<T>(string section, System.Text.Json.Serialization.Metadata.JsonTypeInfo<T> type) =>
        ArtRecipes.DeserializeAll(file.GetProperty(section), File, type);
}
