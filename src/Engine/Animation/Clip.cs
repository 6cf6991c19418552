using System.Numerics;

namespace Engine;

/// <summary>What a track of a clip changes.</summary>
public enum Channel : byte
{
    /// <summary>A rotation on top of the node's own.</summary>
    Turn,
    /// <summary>Added to the node's position.</summary>
    Move,
    /// <summary>Multiplies the node's scale.</summary>
    Size,
    /// <summary>Multiplies the node's alpha.</summary>
    Alpha,
    /// <summary>Height of a figure's lowest contact above the ground.</summary>
    Air,
}

/// <summary>A value at a time in seconds; a rotation holds a quaternion.</summary>
public readonly record struct ClipKey(float Time, Ease Ease, Vector4 Value);

/// <summary>One value of one node over time.</summary>
/// <param name="Target">Name of a node at any depth below the animator, a path of names, or nothing for its own node.</param>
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

/// <summary>A movement that any number of animators share.</summary>
public sealed record Clip(string Name, float Length, Track[] Tracks)
{
    public bool Loop { get; init; }
    /// <summary>The second to return to at the end of a loop.</summary>
    public float LoopFrom { get; init; }

    /// <summary>The place in the clip after some seconds of playing.</summary>
    public float Wrap(double seconds)
    {
        if (seconds < Length) return (float)Math.Max(seconds, 0);
        return Loop ? (float)(LoopFrom + (seconds - LoopFrom) % (Length - LoopFrom)) : Length;
    }
}
