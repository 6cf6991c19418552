using Mono.Cecil;

namespace Weaver;

sealed class ReferenceResolver(string[] references) : BaseAssemblyResolver
{
    readonly Dictionary<string, string> files = references
        .GroupBy(file => Path.GetFileNameWithoutExtension(file))
        .ToDictionary(group => group.Key, group => group.First());
    readonly Dictionary<string, AssemblyDefinition> cache = [];

    public override AssemblyDefinition Resolve(AssemblyNameReference name)
    {
        if (cache.TryGetValue(name.Name, out var found)) return found;
        if (!files.TryGetValue(name.Name, out var file)) throw new AssemblyResolutionException(name);
        return cache[name.Name] = AssemblyDefinition.ReadAssembly(file, new ReaderParameters { AssemblyResolver = this });
    }

    protected override void Dispose(bool disposing)
    {
        foreach (var assembly in cache.Values) assembly.Dispose();
        base.Dispose(disposing);
    }
}
