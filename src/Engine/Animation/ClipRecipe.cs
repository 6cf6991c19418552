using System.Numerics;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A movement of figures as content/art/clips.json describes it: whole poses at times.</summary>
public sealed record ClipRecipe
{
    public required float Length { get; init; }
    public bool Loop { get; set; }
    /// <summary>The second to return to, for clips that begin with something that is not repeated.</summary>
    public float? LoopFrom { get; set; }
    /// <summary>Joints that a key leaves out keep the stance of the weapon.</summary>
    public bool Hold { get; set; }
    public required PoseKey[] Keys { get; init; }

    public sealed record PoseKey
    {
        [JsonPropertyName("t")] public required float Time { get; init; }
        public Ease Ease { get; set; }
        /// <summary>As <see cref="Hold"/>, for this key.</summary>
        public bool Stance { get; set; }
        /// <summary>Angles by bone; "Bone.move" is added to its place, "Bone.size" scales it, "air" lifts the figure.</summary>
        public required Dictionary<string, Vector3> Pose { get; init; }
        public string? Note { get; set; }
    }

    /// <summary>The clip for one stance: a track for each value of each bone.</summary>
    /// <param name="root">The bone that carries the height above the ground.</param>
    /// <param name="air">The height where the keys tell none.</param>
    public Clip Make(string name, IReadOnlyDictionary<string, Vector3> stance, string root, float air)
    {
        var names = Keys.SelectMany(k => k.Pose.Keys).Append("air");
        if (Hold || Keys.Any(k => k.Stance)) names = names.Concat(stance.Keys);
        return new Clip(name, Length, [.. names.Distinct().Select(MakeTrack)]) { Loop = Loop || LoopFrom is not null, LoopFrom = LoopFrom ?? 0 };

        Track MakeTrack(string value)
        {
            var (target, channel) = Split(value, root);
            return new Track(target, channel, [.. Keys.Select(k => new ClipKey(k.Time, k.Ease, ValueOf(k, value, channel)))]);
        }

        Vector4 ValueOf(PoseKey key, string value, Channel channel)
        {
            if (key.Pose.TryGetValue(value, out var posed) || (Hold || key.Stance) && stance.TryGetValue(value, out posed))
                return channel == Channel.Turn ? Angles.ToRotation(posed).AsVector4() : new Vector4(posed, 0);
            return channel switch
            {
                Channel.Turn => Quaternion.Identity.AsVector4(),
                Channel.Size => Vector4.One,
                Channel.Air => new Vector4(air),
                _ => Vector4.Zero,
            };
        }
    }

    static (string Target, Channel Channel) Split(string value, string root)
    {
        if (value == "air") return (root, Channel.Air);
        if (value.EndsWith(".move", StringComparison.Ordinal)) return (value[..^5], Channel.Move);
        if (value.EndsWith(".size", StringComparison.Ordinal)) return (value[..^5], Channel.Size);
        return (value, Channel.Turn);
    }
}

sealed record ClipRecipes
{
    public required Dictionary<string, ClipRecipe> Clips { get; init; }
    /// <summary>The clip of an attack by the stance of the weapon.</summary>
    public required Dictionary<string, string> Attacks { get; init; }
}

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    UseStringEnumConverter = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    Converters = [typeof(Vector3Json)])]
[JsonSerializable(typeof(ClipRecipes))]
sealed partial class ClipJson : JsonSerializerContext;
