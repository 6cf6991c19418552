namespace Client;

/// <summary>The resources that the player's own record counts.</summary>
public static class ResourceTypeDefine
{
    public const int GOLD = 2;

    /// <summary>By resource, from 1 on; 0 where the record has none.</summary>
    static readonly int[] attributes =
    [
        0, 4001, 3003, 3007, 3011, 3013, 3015, 3017, 3019, 3023, 3027, 3029, 3031, 3033, 3035, 0, 3037, 3039, 3041, 3045, 3047, 3049, 3051,
    ];

    /// <summary>The key of the player's attribute that holds the amount of a resource, or 0.</summary>
    public static int getTabType(int resourceId) => resourceId == 51 ? 3005 : attributes.ElementAtOrDefault(resourceId);
}
