namespace StandIn;

/// <summary>A feature that handles the use of an item. Items that only give other items or resources need no handler.</summary>
public interface IItemHandler
{
    /// <summary>Whether the feature handles an item. The item's row must also allow its use.</summary>
    bool Uses(int item);

    /// <summary>Called after the items were taken from the bag.</summary>
    void Use(Role role, int item, int count);
}
