using System.Reflection;

namespace Client;

/// <summary>
/// A method of the game, and the static field that can contain its replacement. The build adds such a field for every method, and the method checks
/// the field on each call.
/// </summary>
public readonly record struct MethodSlot(MethodInfo Method, FieldInfo Field)
{
    /// <summary>Replaces the method, or restores it if the body is null.</summary>
    public void Fill(PatchBody? body) => Field.SetValue(null, body);
}

[NotForScripts]
public static class MethodSlots
{
    const BindingFlags OwnMembers = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static readonly Lazy<Dictionary<string, FieldInfo>> patchFields = new(() => GameAssemblies.Types
        .Where(t => t.Name.StartsWith("PatchSlots", StringComparison.Ordinal))
        .SelectMany(t => t.GetFields())
        .ToDictionary(f => f.Name));

    /// <summary>
    /// Returns the slots of all methods with this name that the type itself declares. Throws if there are none, even if a base type has such a
    /// method.
    /// </summary>
    public static List<MethodSlot> Of(Type type, string name)
    {
        if (type.IsConstructedGenericType) type = type.GetGenericTypeDefinition();
        var methods = type.GetMethods(OwnMembers).Where(m => m.Name == name).OrderBy(m => m.MetadataToken).ToArray();
        var found = new List<MethodSlot>();
        for (var i = 0; i < methods.Length; i++)
        {
            if (patchFields.Value.TryGetValue($"{type.FullName!.Replace('+', '/')}::{name}::{i}", out var field))
                found.Add(new MethodSlot(methods[i], field));
        }
        return found.Count > 0 ? found : throw new MissingMethodException($"{type.Name} does not declare a method {name} that can be replaced");
    }
}
