namespace Client;

/// <summary>The player's own record.</summary>
public sealed class MainCharManager : BaseManager<MainCharManager>
{
    /// <summary>The values by their keys; 1000001 is the role's id.</summary>
    public Dictionary<int, object> Attributes { get; } = [];

    public object? getAttrValue(int key) => Attributes.GetValueOrDefault(key);
}
