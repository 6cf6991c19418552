/*
 * Converts text into a boxed value of a requested type. Read tries a registered reader first, then
 * the inner type of a nullable, an enum, a list and finally a static Parse method, and calls
 * itself for inner types and list items. The built-in readers report bad text with a
 * FormatException, which TemplateCompiler catches and reports at the word. Colours are looked up
 * by name at the time of reading, so they must be in Colors before a text that uses them is read.
 */
using System.Globalization;
using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Converts the texts of node files into values. Numbers, vectors, colours, enums and lists are built in. Any other type must be registered, or have
/// a static method Parse.
/// </summary>
public sealed class ValueReader
{
    /// <summary>
    /// Keyed by the exact type. Registering a type again replaces its reader, including a built-in
    /// one.
    /// </summary>
    readonly Dictionary<Type, Func<string, object>> readers = [];

    public ValueReader()
    {
        Register(text => text);
        Register(text => text switch { "true" or "1" or "yes" => true, "false" or "0" or "no" => false, _ => throw ExpectedError("true or false") });
        Register(text => int.TryParse(text, CultureInfo.InvariantCulture, out var n) ? n : throw ExpectedError("a whole number"));
        Register(text => long.TryParse(text, CultureInfo.InvariantCulture, out var n) ? n : throw ExpectedError("a whole number"));
        Register(text => (double)Number(text));
        Register(Number);
        // This is the reader for uint, so a field of that type is read as a layer mask and not as
        // a plain number only.
        Register(ReadMask);
        Register(ReadColor);
        Register(text => new Vector2(ReadNumbers(text, 2)));
        Register(ReadVector3);
        Register(text => new Vector4(ReadNumbers(text, 4)));
        Register(text => Angles.ToRotation(ReadVector3(text)));
    }

    public Dictionary<string, Color> Colors { get; } = [];

    /// <summary>
    /// Reads the theme's colours. Those in the sections "color" and "named" have plain names. All others are named by their path in the file, such as
    /// text.soft.
    /// </summary>
    public void ReadColors(string json)
    {
        using var theme = JsonDocument.Parse(json);
        foreach (var property in theme.RootElement.EnumerateObject())
            ReadColors(property.Value, property.Name is "color" or "named" ? "" : property.Name + ".");
    }

    void ReadColors(JsonElement element, string prefix)
    {
        // Ends the recursion at numbers, arrays and other values that cannot hold named colours.
        // Strings that are not colours are also skipped without an error, so the theme can hold
        // other settings.
        if (element.ValueKind != JsonValueKind.Object) return;
        foreach (var item in element.EnumerateObject())
        {
            if (item.Value.ValueKind != JsonValueKind.String) ReadColors(item.Value, prefix + item.Name + ".");
            else if (Color.TryParse(item.Value.GetString(), out var color)) Colors[prefix + item.Name] = color;
        }
    }

    /// <summary>Adds a reader for a type. The reader must throw a <see cref="FormatException"/> that says what it expected.</summary>
    public void Register<T>(Func<string, T> read) where T : notnull => readers[typeof(T)] = text => read(text);

    public object Read(Type type, string text)
    {
        // Comes first so that a registered reader takes precedence over the general rules below,
        // for example for one particular enum.
        if (readers.TryGetValue(type, out var read)) return read(text);
        if (Nullable.GetUnderlyingType(type) is { } inner) return Read(inner, text);
        if (type.IsEnum) return ReadEnum(type, text);
        if (ItemType(type) is { } item) return ReadList(type, item, text);
        if (ParseMethodOf(type) is { } parse) return parse(text);
        throw new FormatException($"values of type {type.Name} cannot be written in a file");
    }

    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>
    /// A semicolon anywhere makes it the only separator: "a,b;c" gives "a,b" and "c", while "a,b"
    /// gives "a" and "b". Empty entries are dropped, so an empty text gives no items.
    /// </summary>
    public static string[] Items(string text) =>
        text.Split(text.Contains(';') ? ';' : ',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public static System.Collections.IList MakeList(Type type, Type item, IReadOnlyList<object?> values)
    {
        var array = Array.CreateInstance(item, values.Count);
        for (var i = 0; i < values.Count; i++) array.SetValue(values[i], i);
        return type.IsArray ? array : (System.Collections.IList)Activator.CreateInstance(type, array)!;
    }

    /// <summary>
    /// Limited to classes because the delegate returns object: a method that returns a reference
    /// type can be bound to it, but one that returns a struct cannot.
    /// </summary>
    static Func<string, object>? ParseMethodOf(Type type) =>
        type.IsClass && type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse && parse.ReturnType == type
            ? parse.CreateDelegate<Func<string, object>>()
            : null;

    object ReadList(Type type, Type item, string text)
    {
        // Vectors contain commas themselves, so only semicolons separate them. "1,2" is one
        // Vector2 here, where Items would cut it into two texts.
        var isVector = item == typeof(Vector2) || item == typeof(Vector3) || item == typeof(Vector4);
        var items = isVector ? text.Split(';', StringSplitOptions.RemoveEmptyEntries) : Items(text);
        return MakeList(type, item, [.. items.Select(i => Read(item, i))]);
    }

    static object ReadEnum(Type type, string text)
    {
        // Enum.TryParse combines names that are separated by commas, so "A|B" is passed on as
        // "A,B".
        if (Enum.TryParse(type, text.Replace('|', ','), ignoreCase: true, out var value)) return value;
        throw ExpectedError(string.Join(", ", Enum.GetNames(type)));
    }

    /// <summary>Reads a layer mask: layer names such as UI|Default, or a number.</summary>
    static uint ReadMask(string text)
    {
        // Must come before the names, since ReadEnum also accepts digits. "5" is thus the mask
        // with bits 0 and 2, not the layer with number 5.
        if (uint.TryParse(text, CultureInfo.InvariantCulture, out var number)) return number;
        var layers = text.Split('|').Select(name => (Layer)ReadEnum(typeof(Layer), name)).ToArray();
        return Layers.Mask(layers);
    }

    Color ReadColor(string text)
    {
        if (Colors.TryGetValue(text, out var named) || Color.TryParse(text, out named)) return named;
        throw ExpectedError("a colour as RRGGBB, RRGGBBAA or by name." + Spelling.Hint(text, Colors.Keys));
    }

    /// <summary>
    /// One comma means x and y with z as 0, so "10,-20" gives (10, -20, 0). Any other text must
    /// have exactly three numbers.
    /// </summary>
    public static Vector3 ReadVector3(string text) =>
        text.Count(c => c == ',') == 1 ? new Vector3(new Vector2(ReadNumbers(text, 2)), 0) : new Vector3(ReadNumbers(text, 3));

    static float[] ReadNumbers(string text, int count)
    {
        var parts = text.Split(',');
        if (parts.Length != count) throw ExpectedError($"{count} numbers with commas between them");
        return [.. parts.Select(Number)];
    }

    public static float Number(string text) => NodeToken.TryParseNumber(text, out var number) ? number : throw ExpectedError("a number");

    static FormatException ExpectedError(string what) => new($"expected {what}");
}
