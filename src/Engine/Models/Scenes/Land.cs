namespace Engine;

/// <summary>
/// The meshes of a scene. Those of the last few are kept: from a battle one mostly goes back to where one came from, and what
/// was made beside the game is at hand when it is needed.
/// </summary>
sealed record Land(Mesh Ground, (string Name, Mesh Mesh)[] Props, Mesh? Glow)
{
    const int Max = 5;

    static readonly RecentCache<(string Name, int Seed), Land> kept = new(Max);

    public static Land Get(string name, int seed, Func<Land> make) => kept.Get((name, seed), make);

    public static bool Has(string name, int seed) => kept.Has((name, seed));
}
