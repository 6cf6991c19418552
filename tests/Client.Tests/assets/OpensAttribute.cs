using System.Reflection;

namespace Client.Tests.Assets;

/// <summary>
/// Marks a static method in a feature's tests that returns the arguments without which a window cannot open: <c>[Opens("TranslateTip")] static
/// object?[] Tip() => […];</c>
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OpensAttribute(string window) : Attribute
{
    static readonly Dictionary<string, MethodInfo> all = typeof(OpensAttribute).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
        .Where(method => method.IsDefined(typeof(OpensAttribute)))
        .ToDictionary(method => method.GetCustomAttribute<OpensAttribute>()!.Window);

    public string Window => window;

    /// <summary>Returns the arguments of a window, or null if it needs none.</summary>
    public static object?[]? For(string window) => all.GetValueOrDefault(window)?.Invoke(null, null) as object?[];
}
