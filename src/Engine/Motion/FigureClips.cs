using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>How figures of one rig move with one kind of weapon. Made from the recipes on first use and shared.</summary>
public sealed class FigureClips : ClipBook
{
    const string File = "content/art/clips.json";

    static readonly ConcurrentDictionary<(string, string, float), FigureClips> cache = new();
    static readonly JsonElement recipes = ArtRecipes.Read("clips.json");
    static readonly JsonElement stances = ArtRecipes.Read("stances.json");
    static readonly JsonElement rigs = ArtRecipes.Read("rigs.json");

    /// <summary>What rigs without a motion of their own do instead.</summary>
    static readonly Dictionary<string, string> substitutes = new()
    {
        ["cast"] = "attack", ["slash"] = "attack", ["ready"] = "attack", ["walk"] = "run", ["run"] = "idle", ["win"] = "idle", ["hurt"] = "flinch",
    };

    readonly ConcurrentDictionary<string, Clip?> clips = new();
    readonly string rig;
    readonly string stance;
    readonly float air;

    FigureClips(string rig, string stance, float air)
    {
        (this.rig, this.stance, this.air) = (rig, stance, air);
        if (!rigs.TryGetProperty(rig, out var recipe)) throw new ArtException($"content/art/rigs.json: there is no rig \"{rig}\"");
        if (stance.Length > 0 && !stances.TryGetProperty(stance, out _))
            throw new ArtException($"content/art/stances.json: there is no stance \"{stance}\"");
        Footing = new Footing(recipe.GetProperty("root").GetString()!, ReadContacts(recipe));
    }

    public override Footing Footing { get; }

    /// <param name="stance">How the weapon is held; nothing for beasts.</param>
    /// <param name="air">Height of fliers.</param>
    public static FigureClips Get(string rig, string stance = "", float air = 0) =>
        cache.GetOrAdd((rig, stance, air), static k => new FigureClips(k.Item1, k.Item2, k.Item3));

    public override Clip? Find(string motion) => clips.GetOrAdd(motion, Make);

    Clip? Make(string motion)
    {
        if (motion == "-") return null;
        if (motion == "attack") motion = AttackOf(stance) ?? motion;
        if (motion == "ready" && rig == "human") motion = "win";
        if (rig != "human" && recipes.GetProperty("clips").TryGetProperty($"{rig}.{motion}", out var own))
            return Read($"{rig}.{motion}", own, 0);
        if (rig != "human" && substitutes.TryGetValue(motion, out var other)) return Find(other);
        if (recipes.GetProperty("clips").TryGetProperty(motion, out var shared)) return Read(motion, shared, air);
        Log.ErrorOnce($"{File} has no clip \"{motion}\" for the rig {rig}");
        return null;
    }

    static string? AttackOf(string stance) =>
        recipes.GetProperty("attacks").TryGetProperty(stance, out var attack) ? attack.GetString() : null;

    static Contact[] ReadContacts(JsonElement recipe) => !recipe.TryGetProperty("contacts", out var contacts) ? [] :
        [.. contacts.EnumerateArray().Select(c => new Contact(c[0].GetString()!, ReadVector(c[1]), c[2].GetSingle()))];

    Clip Read(string name, JsonElement recipe, float height)
    {
        try
        {
            return new ClipMaker(recipe, Stance, Footing.Root, height).Make(name);
        }
        catch (Exception e) when (e is InvalidOperationException or KeyNotFoundException or FormatException)
        {
            throw new ArtException($"{File}: clip \"{name}\": {e.Message}", e);
        }
    }

    JsonElement? Stance => stance.Length == 0 ? null : stances.GetProperty(stance);

    internal static Vector3 ReadVector(JsonElement array) => new(array[0].GetSingle(), array[1].GetSingle(), array[2].GetSingle());
}

/// <summary>Turns the poses of a clip, given key by key, into tracks, one for each value of each bone.</summary>
/// <param name="root">The bone that carries the height above the ground.</param>
sealed class ClipMaker(JsonElement clip, JsonElement? stance, string root, float air)
{
    readonly JsonElement[] keys = [.. clip.GetProperty("keys").EnumerateArray()];

    public Clip Make(string name)
    {
        var loopFrom = clip.TryGetProperty("loopFrom", out var from) ? from.GetSingle() : -1;
        return new Clip(name, clip.GetProperty("length").GetSingle(), [.. Names().Select(Track)])
        {
            Loop = loopFrom >= 0 || clip.TryGetProperty("loop", out var loop) && loop.GetBoolean(),
            LoopFrom = Math.Max(loopFrom, 0),
        };
    }

    /// <summary>All that any key or the stance poses, such as "Bip001 Head" or "Bip001.move".</summary>
    IEnumerable<string> Names() => keys.Select(PoseOf)
        .Concat(stance is { } held && keys.Any(Holds) ? [held] : [])
        .SelectMany(p => p.EnumerateObject().Select(v => v.Name))
        .Append("air").Distinct();

    Track Track(string name)
    {
        var (target, channel, missing) = Split(name);
        return new Track(target, channel, [.. keys.Select(Key)]);

        ClipKey Key(JsonElement key)
        {
            var value = PoseOf(key).TryGetProperty(name, out var posed) ? Value(channel, posed)
                : Holds(key) && stance!.Value.TryGetProperty(name, out var held) ? Value(channel, held) : missing;
            return new ClipKey(key.GetProperty("t").GetSingle(), EaseOf(key), value);
        }
    }

    (string Target, Channel Channel, Vector4 Missing) Split(string name)
    {
        if (name == "air") return (root, Channel.Air, new Vector4(air));
        if (name.EndsWith(".move", StringComparison.Ordinal)) return (name[..^5], Channel.Move, Vector4.Zero);
        if (name.EndsWith(".size", StringComparison.Ordinal)) return (name[..^5], Channel.Size, Vector4.One);
        return (name, Channel.Turn, Quaternion.Identity.AsVector4());
    }

    static Vector4 Value(Channel channel, JsonElement value) => channel switch
    {
        Channel.Air => new Vector4(value.GetSingle()),
        Channel.Turn => Angles.ToRotation(FigureClips.ReadVector(value)).AsVector4(),
        _ => new Vector4(FigureClips.ReadVector(value), 0),
    };

    bool Holds(JsonElement key) => stance is not null && (IsSet(clip, "hold") || IsSet(key, "stance"));

    static bool IsSet(JsonElement element, string name) => element.TryGetProperty(name, out var flag) && flag.GetBoolean();

    static JsonElement PoseOf(JsonElement key) => key.GetProperty("pose");

    static Ease EaseOf(JsonElement key)
    {
        if (!key.TryGetProperty("ease", out var name)) return Ease.Line;
        return Enum.TryParse<Ease>(name.GetString(), ignoreCase: true, out var ease) ? ease
            : throw new FormatException($"there is no ease \"{name.GetString()}\"");
    }
}
