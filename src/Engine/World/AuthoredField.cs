using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>A field or property with an <see cref="AuthoredAttribute"/>, and compiled functions that read and set it.</summary>
public sealed class AuthoredField
{
    static readonly ConcurrentDictionary<Type, AuthoredField[]> cache = new();

    public string Name { get; }
    public Type Type { get; }
    public Func<Component, object?> Get { get; }
    public Action<Component, object?> Set { get; }

    AuthoredField(MemberInfo member, Type type)
    {
        Name = member.Name;
        Type = type;
        var component = Expression.Parameter(typeof(Component));
        var value = Expression.Parameter(typeof(object));
        var access = Expression.MakeMemberAccess(Expression.Convert(component, member.DeclaringType!), member);
        Get = Expression.Lambda<Func<Component, object?>>(Expression.Convert(access, typeof(object)), component).Compile();
        Set = Expression.Lambda<Action<Component, object?>>(
            Expression.Assign(access, Expression.Convert(value, type)), component, value).Compile();
    }

    /// <summary>
    /// Returns the members of a component type that have an <see cref="AuthoredAttribute"/>, starting with those of its base classes.
    /// </summary>
    public static AuthoredField[] Of(Type component) => cache.GetOrAdd(component, Collect);

    public static AuthoredField? Find(Type component, string name) =>
        Array.Find(Of(component), f => f.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Returns the authored fields of a component type. Reuses the accessors of the base classes, since compiling accessors is slow.
    /// </summary>
    static AuthoredField[] Collect(Type component)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var fields = component.GetMembers(flags)
            .Where(m => m.IsDefined(typeof(AuthoredAttribute)))
            .OrderBy(m => m.MetadataToken)
            .Select(m => new AuthoredField(m, m is FieldInfo f ? f.FieldType : ((PropertyInfo)m).PropertyType));
        return component.BaseType is { } parent && parent != typeof(object) ? [.. Of(parent), .. fields] : [.. fields];
    }
}
