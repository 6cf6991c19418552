namespace StandIn;

/// <summary>Names that are in use, with their owners.</summary>
public sealed class Registry
{
    public const string Name = "registry";

    public Dictionary<string, string> Accounts = [];

    /// <summary>Role IDs by name. Names are in lower case, since names that differ only in case would confuse players.</summary>
    public Dictionary<string, long> Roles = [];

    [JsonPropertyName("LastRole")] public long LastRoleId = 10_000;

    /// <summary>The ID of the newest building. IDs up to 1,000 belong to the obstacles of every town.</summary>
    [JsonPropertyName("LastBuilding")] public int LastBuildingId = 1_000;
}

static class NameOwnerExtensions
{
    /// <summary>Gives a name to an owner. Replaces the owner's earlier names.</summary>
    public static void Take<T>(this IDictionary<string, T> names, string name, T owner)
    {
        names.Free(owner);
        names[name.ToLowerInvariant()] = owner;
    }

    /// <summary>Removes all names of an owner. Finds them by owner and not by name, since an earlier name may belong to another owner now.</summary>
    public static void Free<T>(this IDictionary<string, T> names, T owner)
    {
        foreach (var name in names.Where(entry => Equals(entry.Value, owner)).Select(static entry => entry.Key).ToArray()) names.Remove(name);
    }
}
