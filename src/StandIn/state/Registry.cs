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
