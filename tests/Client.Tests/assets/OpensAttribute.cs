using System.Reflection;

namespace Client.Tests.Assets;

/// <summary>
/// Marks a static method that returns the arguments for opening a window. Only needed for windows that cannot open without arguments. The method
/// belongs in the tests of the window's feature.
/// </summary>
/// <example><code>[Opens("TranslateTip")] static object?[] Tip() => […];</code></example>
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
