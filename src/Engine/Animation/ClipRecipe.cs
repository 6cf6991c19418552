using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A figure's animation in content/art/clips.json: whole poses at given times.</summary>
public sealed record ClipRecipe
{
    public required float Length { get; init; }
    public bool Loop { get; set; }
    /// <summary>
    /// The time, in seconds, to which a looping clip jumps back after its end. Only needed if the clip begins with an intro that is not repeated.
    /// </summary>
    public float? LoopFrom { get; set; }
    /// <summary>If true, bones that are missing from a keyframe stay in the pose in which the figure holds its weapon.</summary>
    public bool Hold { get; set; }
    public required PoseKey[] Keys { get; init; }

    public sealed record PoseKey
    {
        [JsonPropertyName("t")] public required float Time { get; init; }
        public Ease Ease { get; set; }
        /// <summary>Like <see cref="Hold"/>, but for this key only.</summary>
        public bool Stance { get; set; }
        /// <summary>
        /// The rotation of each bone, as angles. Other keys are "BONE.move" for an offset, "BONE.size" for a scale, and "air" for the figure's height
        /// above the ground.
        /// </summary>
        public required Dictionary<string, Vector3> Pose { get; init; }
        public string? Note { get; set; }
    }

    /// <summary>Creates the clip for one weapon stance, with a track for each property of each bone.</summary>
    /// <param name="root">The bone whose track contains the figure's height above the ground.</param>
    /// <param name="air">The height above the ground for keys that do not set it.</param>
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
    /// <summary>The attack clip for each weapon stance.</summary>
    public required Dictionary<string, string> Attacks { get; init; }
}

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    UseStringEnumConverter = true,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    Converters = [typeof(Vector3Json)])]
[JsonSerializable(typeof(ClipRecipes))]
sealed partial class ClipJson : JsonSerializerContext;
