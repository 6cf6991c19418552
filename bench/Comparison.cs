namespace Bench;

/// <summary>
/// Marks a benchmark class that measures one task. Its method Ours is compared with its baseline method, which uses a peer library, if there is one.
/// </summary>
/// <param name="aim">The highest acceptable time, as a share of the peer's time. 0 without a peer.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ComparisonAttribute(string work, string peer = "-", double aim = 0, bool needsDisplay = false) : Attribute
{
    public string Work => work;
    public string Peer => peer;
    public double Aim => aim;
    /// <summary>Whether the benchmark is skipped, with a message, if there is no display.</summary>
    public bool NeedsDisplay => needsDisplay;
}
