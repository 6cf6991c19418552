namespace StandIn;

/// <summary>A feature with an item that does something else than turn into other things when the player uses it.</summary>
public interface IUsesItem
{
    /// <summary>The item, which a row allows to be used.</summary>
    int Item { get; }

    /// <summary>The items are gone by now.</summary>
    void Use(Role role, int count);
}
