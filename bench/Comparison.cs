namespace Bench;

/// <summary>
/// Marks a benchmark class that measures one task with its method Ours. The class can also have a baseline method, which does the same task with a
/// peer library, for comparison.
/// </summary>
/// <param name="aim">The longest acceptable time, as a multiple of the peer's time. For example, 1.3 allows 30 % more. 0 if there is no peer.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ComparisonAttribute(string work, string peer = "-", double aim = 0, bool needsDisplay = false) : Attribute
{
    public string Work => work;
    public string Peer => peer;
    public double Aim => aim;
    /// <summary>Whether the benchmark is skipped, with a message, if there is no display.</summary>
    public bool NeedsDisplay => needsDisplay;
}
