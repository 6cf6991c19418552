namespace Client;

/// <summary>The player's bag.</summary>
public sealed class ItemManager : BaseManager<ItemManager>
{
    /// <summary>How many items of each kind the bag holds.</summary>
    public Dictionary<int, int> Amounts { get; } = [];

    public int getItemNumByProto(int protoId) => Amounts.GetValueOrDefault(protoId);
}
