using System.Reflection;

namespace Client.Tests.Assets;

/// <summary>
/// Stands on a static method beside a feature's own tests that makes what one of its windows cannot open without:
/// <c>[Opens("TranslateTip")] static object?[] Tip() => […];</c>
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OpensAttribute(string window) : Attribute
{
    static readonly Dictionary<string, MethodInfo> all = typeof(OpensAttribute).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(method => method.IsDefined(typeof(OpensAttribute)))
        .ToDictionary(method => method.GetCustomAttribute<OpensAttribute>()!.Window);

    public string Window => window;

    /// <summary>The arguments of a window; none for one that needs none.</summary>
    public static object?[]? For(string window) => all.GetValueOrDefault(window)?.Invoke(null, null) as object?[];
}
