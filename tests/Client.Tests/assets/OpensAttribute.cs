using System.Reflection;

namespace Client.Tests.Assets;

/// <summary>
/// Marks a static method that returns the arguments of a window that cannot open without them: <c>[Opens("TranslateTip")] static object?[] Tip() =>
/// […];</c> The method is in the tests of the window's feature.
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
