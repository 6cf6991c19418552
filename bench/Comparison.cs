namespace Bench;

/// <summary>
/// Marks a benchmark class that measures one task with its method Ours. The class can also have a baseline method, which does the same task with a
/// peer library, for comparison.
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
