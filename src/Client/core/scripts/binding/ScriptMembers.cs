using System.Reflection;

namespace Client;

sealed record MethodGroup(int Id, string Name, Signature[] Methods);

/// <summary>Finds members by the names that scripts use, and caches them.</summary>
static class ScriptMembers
{
    static readonly Dictionary<(Type, string, bool), object?> cache = [];
    static readonly List<MethodGroup> groups = [];

    /// <summary>
    /// Returns the property, field or nested type with the given name, or a <see cref="MethodGroup"/> for methods. Null if there is none.
    /// </summary>
    public static object? Find(Type type, string name, bool isStatic)
    {
        var key = (type, name, isStatic);
        if (!cache.TryGetValue(key, out var found)) cache[key] = found = FindMember(type, name, isStatic);
        return found;
    }

    public static MethodGroup Group(int id) => groups[id];

    static object? FindMember(Type type, string name, bool isStatic)
    {
        var flags = isStatic ? BindingFlags.Static | BindingFlags.FlattenHierarchy : BindingFlags.Instance;
        var members = Array.FindAll(type.GetMember(name, BindingFlags.Public | flags), ScriptTypes.IsAllowed);
        if (members.Length == 0 && isStatic)
            members = [.. ScriptTypes.PartsOf(type).SelectMany(part => part.Name == name ? [part] : part.GetMember(name)).Where(ScriptTypes.IsAllowed)];
        if (members.Length == 0 && type.IsDefined(typeof(ScriptedAttribute)))
            members = Array.FindAll(type.GetMember(name, BindingFlags.NonPublic | flags), IsForSubclasses);
        if (members.Length == 0) return null;
        var methods = members.OfType<MethodBase>().ToArray();
        if (methods.Length > 0) return Add(name, methods);
        // If a class hides a member of its base class, the search finds both members. Returns the one of the most derived class.
        return members.MaxBy(m => Depth(m.DeclaringType));
    }

    static bool IsForSubclasses(MemberInfo member) => member is FieldInfo { IsFamily: true } or MethodInfo { IsFamily: true } && ScriptTypes.IsAllowed(member);

    public static MethodGroup Constructors(Type type)
    {
        var key = (type, ".ctor", true);
        if (!cache.TryGetValue(key, out var found)) cache[key] = found = Add(type.Name, type.GetConstructors());
        return (MethodGroup)found!;
    }

    static MethodGroup Add(string name, MethodBase[] methods)
    {
        var group = new MethodGroup(groups.Count, name, Array.ConvertAll(methods, m => new Signature(m)));
        groups.Add(group);
        return group;
    }

    static int Depth(Type? type) => type is null ? 0 : 1 + Depth(type.BaseType);
}
