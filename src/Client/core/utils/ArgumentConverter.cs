namespace Client;

/// <summary>
/// Converts the arguments of windows and events, which are passed as plain objects. Numbers and enumerations of all types convert to each other,
/// because scripts and data have only one type of number.
/// </summary>
public static class ArgumentConverter
{
    /// <summary>Returns null or 0 if the argument is missing.</summary>
    public static T? Maybe<T>(object?[] list, int place) => Find(list, place) is { } value ? Convert<T>(value) : default;

    public static T Or<T>(object?[] list, int place, T usual) => Find(list, place) is { } value ? Convert<T>(value) : usual;

    public static T Need<T>(object?[] list, int place, string name) =>
        Find(list, place) is { } value ? Convert<T>(value) : throw new ArgumentException($"\"{name}\" is missing: number {place + 1}, a {typeof(T).Name}");

    static object? Find(object?[] list, int place) => place < list.Length ? list[place] : null;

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
