namespace StandIn;

/// <summary>Names that are taken, and by whom.</summary>
public sealed class Registry
{
    public const string Name = "registry";

    /// <summary>Account names with the accounts' ids.</summary>
    public Dictionary<string, string> Accounts = [];

    /// <summary>Role names with the roles' ids. Names that differ only in case would confuse players.</summary>
    public Dictionary<string, long> Roles = [];

    public long LastRole = 10_000;

    /// <summary>Lower ones belong to what lies about in every town.</summary>
    public int LastBuilding = 1_000;
}

static class NameOwners
{
    /// <summary>Gives somebody a name, in place of those that he had.</summary>
    public static void Take<T>(this IDictionary<string, T> names, string name, T owner)
    {
        names.Free(owner);
        names[name.ToLowerInvariant()] = owner;
    }

    /// <summary>Goes by the owner: what he was once called may be somebody else's name by now.</summary>
    public static void Free<T>(this IDictionary<string, T> names, T owner)
    {
        foreach (var name in names.Where(entry => Equals(entry.Value, owner)).Select(static entry => entry.Key).ToArray()) names.Remove(name);
    }
}
