using System.Reflection;

namespace Client;

/// <summary>
/// Copies an object and all objects to which its fields refer. If two fields refer to the same object, the copies of these fields refer to the same
/// copy.
/// </summary>
sealed class DeepCopier
{
    const BindingFlags DeclaredFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly Dictionary<object, object> copies = new(ReferenceEqualityComparer.Instance);

    public object? Copy(object? source)
    {
        if (source is null or string || source.GetType().IsValueType) return source;
        if (copies.TryGetValue(source, out var known)) return known;
        if (source is Array array) return CopyArray(array);
        var copy = copies[source] = Activator.CreateInstance(source.GetType())!;
        for (var type = source.GetType(); type is not null; type = type.BaseType)
        {
            foreach (var field in type.GetFields(DeclaredFields)) CopyField(field, source, copy);
        }
        return copy;
    }

    Array CopyArray(Array source)
    {
        var copy = (Array)source.Clone();
        copies[source] = copy;
        if (copy.Rank > 1 || source.GetType().GetElementType()!.IsValueType) return copy;
        for (var i = 0; i < copy.Length; i++) copy.SetValue(Copy(source.GetValue(i)), i);
        return copy;
    }

    void CopyField(FieldInfo field, object source, object copy)
    {
        try
        {
            field.SetValue(copy, Copy(field.GetValue(source)));
        }
        catch (Exception e) when (e is MissingMethodException or TargetInvocationException or FieldAccessException)
        {
            LoggerHelper.Debug($"{field.DeclaringType!.Name}.{field.Name} is not copied: {e.Message}");
        }
    }
}
