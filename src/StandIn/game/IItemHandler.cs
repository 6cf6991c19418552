namespace StandIn;

/// <summary>A feature with an item that does something else than turn into other things when the player uses it.</summary>
public interface IItemHandler
{
    /// <summary>Whether an item, whose row allows it to be used, is the feature's.</summary>
    bool Uses(int item);

    /// <summary>The items are gone by now.</summary>
    void Use(Role role, int item, int count);
}
