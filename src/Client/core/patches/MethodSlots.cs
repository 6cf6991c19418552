using System.Reflection;

namespace Client;

/// <summary>
/// The static field that can contain a replacement for a method. The build adds such a field for every method of the game, and the method checks it
/// on each call.
/// </summary>
public readonly record struct MethodSlot(MethodInfo Method, FieldInfo Field)
{
    /// <summary>Replaces the method, or restores it if the body is null.</summary>
    public void Fill(PatchBody? body) => Field.SetValue(null, body);
}

[NotForScripts]
public static class MethodSlots
{
    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static readonly Lazy<Dictionary<string, FieldInfo>> places = new(() => typeof(MethodSlots).Assembly.GetTypes()
        .Where(t => t.Name.StartsWith("PatchSlots", StringComparison.Ordinal))
        .SelectMany(t => t.GetFields())
        .ToDictionary(f => f.Name));

    /// <summary>
    /// Returns the slots of all methods with this name in the type itself, but not those of inherited methods. Throws if there are none.
    /// </summary>
    public static List<MethodSlot> Of(Type type, string name)
    {
        if (type.IsConstructedGenericType) type = type.GetGenericTypeDefinition();
        var methods = type.GetMethods(Own).Where(m => m.Name == name).OrderBy(m => m.MetadataToken).ToArray();
        var found = new List<MethodSlot>();
        for (var i = 0; i < methods.Length; i++)
        {
            if (places.Value.TryGetValue($"{type.FullName!.Replace('+', '/')}::{name}::{i}", out var place))
                found.Add(new MethodSlot(methods[i], place));
        }
        return found.Count > 0 ? found : throw new MissingMethodException($"{type.Name} itself has no method {name} that can be replaced");
    }
}
