namespace Client;

/// <summary>
/// The entrance to a mode in the list of challenges. The mode's manager registers it with <see cref="ExploreManager.SetEntrance"/>. The image, the name
/// and the order come from the mode's row in challenge_type_proto.
/// </summary>
public sealed class ModeEntrance(Action open)
{
    public Action Open => open;
    /// <summary>The ID of the feature that the player must have unlocked to play the mode, or 0 if the mode is never locked.</summary>
    public int Function { get; init; }
    /// <summary>The list only shows modes that are available now.</summary>
    public Func<bool> IsAvailable { get; init; } = static () => true;
    public Func<bool> HasBadge { get; init; } = static () => false;
    /// <summary>Returns the seconds until the mode closes or opens again, together with the key of the text that shows this time.</summary>
    public Func<(string Key, int Seconds)> Time { get; init; } = static () => ("", 0);
    /// <summary>
    /// For modes whose appearance changes: returns the current icon, name and text. Returns null if the values in the mode's row apply.
    /// </summary>
    public Func<(string Icon, string Name, string Text)?> Look { get; init; } = static () => null;
}
