namespace Engine;

/// <summary>The property that a track changes.</summary>
public enum Channel : byte
{
    /// <summary>A rotation that is added to the node's own rotation.</summary>
    Turn,
    /// <summary>An offset that is added to the node's position.</summary>
    Move,
    /// <summary>Multiplies the node's scale.</summary>
    Size,
    /// <summary>Multiplies the node's alpha.</summary>
    Alpha,
    /// <summary>A figure's height above the ground, measured at its lowest contact point.</summary>
    Air,
}

/// <summary>The value of a property at a certain time, in seconds. Rotations are quaternions.</summary>
public readonly record struct ClipKey(float Time, Ease Ease, Vector4 Value);

/// <summary>One property of a node over time.</summary>
/// <param name="Target">The name of a node at any depth below the animator, a path, or empty for the animator's own node.</param>
public sealed record Track(string Target, Channel Channel, ClipKey[] Keys)
{
    public Vector4 At(float time)
    {
        var next = 0;
        while (next < Keys.Length && Keys[next].Time <= time) next++;
        if (next == 0) return Keys[0].Value;
        if (next == Keys.Length) return Keys[^1].Value;
        ref readonly var from = ref Keys[next - 1];
        ref readonly var to = ref Keys[next];
        var share = to.Ease.At((time - from.Time) / (to.Time - from.Time));
        return Channel == Channel.Turn ? Slerp(from.Value, to.Value, share) : Vector4.Lerp(from.Value, to.Value, share);
    }

    static Vector4 Slerp(Vector4 from, Vector4 to, float share) =>
        Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), share).AsVector4();
}

public sealed record Clip(string Name, float Length, Track[] Tracks)
{
    public bool Loop { get; init; }
    /// <summary>The time, in seconds, to which a looping clip jumps back after its end.</summary>
    public float LoopFrom { get; init; }

    /// <summary>Converts the total playing time to a time within the clip, both in seconds.</summary>
    public float Wrap(double seconds)
    {
        if (seconds < Length) return (float)Math.Max(seconds, 0);
        return Loop ? (float)(LoopFrom + (seconds - LoopFrom) % (Length - LoopFrom)) : Length;
    }
}
