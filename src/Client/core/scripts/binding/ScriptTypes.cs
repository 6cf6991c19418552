using System.Collections.Concurrent;
using System.Reflection;

namespace Client;

/// <summary>The types that scripts may use: the game's own types, and a few others that the game's methods and properties use.</summary>
static class ScriptTypes
{
    static readonly Assembly engine = typeof(Node).Assembly;
    static readonly string[] namespaces = [nameof(Client), nameof(Shared), nameof(kt_net), nameof(KtNetLib), nameof(Proto)];
    static readonly Type[] values = [typeof(Vector2), typeof(Vector3), typeof(Vector4), typeof(Quaternion), typeof(DateTime), typeof(TimeSpan)];
    // Nested types by their simple names, so that scripts can use an enumeration in a "…Define" class without naming the class.
    static readonly Lazy<Dictionary<string, Type>> nestedTypes = new(() =>
        GameAssemblies.All.SelectMany(static assembly => assembly.GetExportedTypes()).Where(t => t.IsNested).DistinctBy(t => t.Name).ToDictionary(t => t.Name));
    static readonly Lazy<ILookup<string, Type>> parts = new(() =>
        GameAssemblies.Types.Where(static type => type.IsDefined(typeof(PartOfAttribute))).ToLookup(static type => type.GetCustomAttribute<PartOfAttribute>()!.Type));
    static readonly ConcurrentDictionary<string, Type?> typesByName = new();
    static readonly ConcurrentDictionary<Type, Type?> allowedTypes = new();

    /// <summary>Finds a type by its name without a namespace, as scripts write it. Null if there is none.</summary>
    public static Type? Find(string name) => typesByName.GetOrAdd(name, static name =>
    {
        var type = namespaces.Select(space => GameAssemblies.Find($"{space}.{name}")).FirstOrDefault(found => found is not null)
            ?? engine.GetType($"{nameof(Engine)}.{name}")
            ?? nestedTypes.Value.GetValueOrDefault(name)
            ?? Array.Find(values, v => v.Name == name);
        return type is not null && IsAllowed(type) ? type : null;
    });

    /// <summary>Returns the types whose static members are also members of the given class. See <see cref="PartOfAttribute"/>.</summary>
    public static IEnumerable<Type> PartsOf(Type type) => parts.Value[type.Name];

    /// <summary>Whether scripts may name the type, create objects of it and call its static methods.</summary>
    public static bool IsAllowed(Type type)
    {
        if (!type.IsVisible || type.IsDefined(typeof(NotForScriptsAttribute))) return false;
        if (GameAssemblies.All.Contains(type.Assembly)) return true;
        // Opens only the engine's nodes, components and value types to scripts, but not files, devices and services.
        if (type.Assembly == engine) return type.IsValueType || type == typeof(Node) || typeof(Component).IsAssignableFrom(type);
        return values.Contains(type);
    }

    /// <summary>
    /// Returns the type itself if scripts may use its members, or else the nearest base type whose members they may use. Null if there is none.
    /// </summary>
    public static Type? AllowedType(Type type) => allowedTypes.GetOrAdd(type, FindAllowedType);

    static Type? FindAllowedType(Type type)
    {
        if (typeof(Delegate).IsAssignableFrom(type) || typeof(MemberInfo).IsAssignableFrom(type)) return null;
        if (type.IsArray || type.IsGenericType && type.Namespace is "System.Collections.Generic" or "System.Collections.ObjectModel") return type;
        for (var surface = type; surface is not null && surface != typeof(object); surface = surface.BaseType)
        {
            var isOurs = GameAssemblies.All.Contains(surface.Assembly) || surface.Assembly == engine || values.Contains(surface);
            if (isOurs && surface.IsVisible && !surface.IsDefined(typeof(NotForScriptsAttribute))) return surface;
        }
        return null;
    }

    public static bool IsAllowed(MemberInfo member) =>
        member.DeclaringType != typeof(object) && !member.IsDefined(typeof(NotForScriptsAttribute)) ||
        member.Name is nameof(ToString) or nameof(Equals) or nameof(GetHashCode);
}

/// <summary>A type as scripts see it: calling it creates an object, and its members are the type's static members.</summary>
sealed class ScriptClass
{
    static readonly ConcurrentDictionary<Type, ScriptClass> all = new();

    ScriptClass(Type type) => Type = type;

    public Type Type { get; }

    public static ScriptClass Of(Type type) => all.GetOrAdd(type, static t => new ScriptClass(t));

    public override string ToString() => Type.Name;
}
