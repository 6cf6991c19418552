namespace StandIn;

/// <summary>
/// A feature that goes on for a season. Each time begins and ends once for a role, when its player is next seen: a new time never
/// starts before the last one has ended.
/// </summary>
public interface IAct
{
    /// <summary>One of the <see cref="Almanac"/>.</summary>
    Season Season { get; }

    /// <summary>Whoever reaches this level later joins in then.</summary>
    int FirstLevel => 1;

    void Begin(Role role) { }

    /// <summary>
    /// The time to pay what nobody has claimed, by <see cref="Role.Receive"/>. <see cref="Role.During{T}"/> is still that of the time that ends here,
    /// however long ago that was.
    /// </summary>
    void End(Role role) { }
}
