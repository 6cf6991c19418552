namespace StandIn;

/// <summary>A feature that handles the use of an item. Items that only give other items or resources need no handler.</summary>
public interface IItemHandler
{
    /// <summary>Whether this feature handles the use of the item. The caller has already checked that players can use the item.</summary>
    bool HandlesItem(int item);

    /// <summary>Called after the items were taken from the bag.</summary>
    void Use(Role role, int item, int count);
}
