using System.Reflection;

namespace Client;

/// <summary>The assemblies with the game's classes: the client's own, and the one that it shares with the servers.</summary>
[NotForScripts]
public static class GameAssemblies
{
    public static readonly Assembly[] All = [typeof(GameAssemblies).Assembly, typeof(TableRow).Assembly];

    public static IEnumerable<Type> Types => All.SelectMany(static assembly => assembly.GetTypes());

    public static Type? Find(string fullName) => All.Select(assembly => assembly.GetType(fullName)).FirstOrDefault(static type => type is not null);
}
