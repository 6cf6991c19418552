namespace Client;

/// <summary>
/// The way into a mode from the list of challenges. The mode's manager hangs it up with <see cref="ExploreManager.SetDoor"/>; picture, name
/// and place in the list are the row of its number in challenge_type_proto.
/// </summary>
public sealed class ModeEntrance(Action open)
{
    public Action Open => open;
    /// <summary>What has to be open for the mode; 0 where it opens by itself.</summary>
    public int Function { get; init; }
    /// <summary>A mode that comes and goes is listed only while it is there.</summary>
    public Func<bool> IsThere { get; init; } = static () => true;
    /// <summary>Something waits for the player: a red dot.</summary>
    public Func<bool> HasBadge { get; init; } = static () => false;
    /// <summary>How long it is still there, or how long it takes to come back: a key of the texts and seconds.</summary>
    public Func<(string Key, int Seconds)> Time { get; init; } = static () => ("", 0);
    /// <summary>What comes and goes may look different each time; none shows the row's own.</summary>
    public Func<(string Icon, string Name, string Text)?> Look { get; init; } = static () => null;
}
