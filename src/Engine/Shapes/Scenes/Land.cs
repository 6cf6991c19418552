namespace Engine;

/// <summary>
/// The meshes of a scene. Those of the last few are kept: from a battle one mostly goes back to where one came from, and what
/// was made beside the game is at hand when it is needed.
/// </summary>
sealed record Land(Mesh Ground, (string Name, Mesh Mesh)[] Props, Mesh? Glow)
{
    const int Most = 5;

    static readonly List<(string Name, int Seed, Lazy<Land> Land)> kept = [];

    public static Land Get(string name, int seed, Func<Land> make)
    {
        Lazy<Land> land;
        lock (kept)
        {
            var known = kept.FindIndex(k => k.Name == name && k.Seed == seed);
            // Whoever comes while it is being made waits for it.
            land = known < 0 ? new Lazy<Land>(make) : kept[known].Land;
            if (known >= 0) kept.RemoveAt(known);
            else if (kept.Count == Most) kept.RemoveAt(0);
            kept.Add((name, seed, land));
        }
        return land.Value;
    }

    public static bool Has(string name, int seed)
    {
        lock (kept) return kept.Exists(k => k.Name == name && k.Seed == seed && k.Land.IsValueCreated);
    }
}
