/*
 * Resolves a component's simple class name to its type, scanning loaded assemblies again whenever
 * a name is unknown, so that assemblies loaded later are found too.
 */
namespace Engine;

public static class ComponentTypes
{
    static readonly Lock gate = new();
    static readonly HashSet<string> seenAssemblies = [];
    static readonly Dictionary<string, Type> byName = [];

    public static Type? Find(string name)
    {
        lock (gate)
        {
            if (!byName.ContainsKey(name)) Collect();
            return byName.GetValueOrDefault(name);
        }
    }

    /// <summary>
    /// Holds only what earlier Find calls collected, so it is empty before the first one.
    /// </summary>
    public static IReadOnlyCollection<string> Names
    {
        get { lock (gate) return [.. byName.Keys]; }
    }

    static void Collect()
    {
        var engine = typeof(Component).Assembly.GetName().Name;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
        {
            // Add returns false for an assembly that was already scanned.
            if (assembly.IsDynamic || !seenAssemblies.Add(assembly.FullName!)) continue;
            if (assembly != typeof(Component).Assembly && assembly.GetReferencedAssemblies().All(a => a.Name != engine)) continue;
            foreach (var type in assembly.GetTypes())
            {
                // The first type with a given name wins, even across namespaces.
                if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !type.IsGenericType) byName.TryAdd(type.Name, type);
            }
        }
    }
}
