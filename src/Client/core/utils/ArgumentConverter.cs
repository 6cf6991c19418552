namespace Client;

/// <summary>
/// Converts the arguments of windows and events, which are passed as plain objects. Scripts and data files have only one type of number, so all types
/// of numbers and enumerations can be converted to each other.
/// </summary>
public static class ArgumentConverter
{
    /// <summary>
    /// Returns the argument as type T. If it is missing, returns the default value of the type, such as null or 0. If T is a callback, it can be a
    /// script's function, and any other argument counts as missing.
    /// </summary>
    public static T? Optional<T>(object?[] arguments, int index)
    {
        var value = Find(arguments, index);
        if (value is not T && typeof(T).IsSubclassOf(typeof(Delegate)))
            return value is LuaFunction function ? (T)(object)LuaDelegates.Make(function, typeof(T)) : default;
        return value is null ? default : Convert<T>(value);
    }

    public static T OrDefault<T>(object?[] arguments, int index, T fallback) => Find(arguments, index) is { } value ? Convert<T>(value) : fallback;

    public static T Required<T>(object?[] arguments, int index, string name) =>
        Find(arguments, index) is { } value ? Convert<T>(value) : throw new ArgumentException($"\"{name}\" is missing: argument {index + 1}, {typeof(T).Name}");

    static object? Find(object?[] arguments, int index) => index < arguments.Length ? arguments[index] : null;

    static T Convert<T>(object value)
    {
        if (value is T fits) return fits;
        var type = Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T);
        if (!IsNumber(value.GetType()) || !IsNumber(type)) throw new InvalidCastException($"a {type.Name} is expected, not a {value.GetType().Name}");
        return type.IsEnum
            ? (T)Enum.ToObject(type, System.Convert.ToInt64(value, CultureInfo.InvariantCulture))
            : (T)System.Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
    }

    static bool IsNumber(Type type) => type.IsEnum || type == typeof(decimal) || type.IsPrimitive && type != typeof(bool) && type != typeof(char);
}
