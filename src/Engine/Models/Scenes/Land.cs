namespace Engine;

/// <summary>
/// The meshes of a scene. The last few scenes are cached, since the game mostly returns to the previous scene after a battle. The cache also keeps
/// scenes that were prepared in the background.
/// </summary>
sealed record Land(Mesh Ground, (string Name, Mesh Mesh)[] Props, Mesh? Glow)
{
    const int Max = 5;

    static readonly RecentCache<(string Name, int Seed), Land> cache = new(Max);

    public static Land Get(string name, int seed, Func<Land> make) => cache.Get((name, seed), make);

    public static bool Has(string name, int seed) => cache.Has((name, seed));
}
