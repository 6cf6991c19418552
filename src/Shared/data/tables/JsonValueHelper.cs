using System.Text;

namespace Proto;

/// <summary>
/// Converts JSON values to the types of table fields. Each converter reads the value at the cursor and moves past it. If the value cannot be
/// converted, it throws a FormatException with the location.
/// </summary>
public static class JsonValueHelper
{
    /// <summary>Every integer with at most this many digits fits into 64 bits.</summary>
    const int SafeDigits = 18;

    /// <summary>A double can store every integer with at most this many digits exactly, and also every power of ten up to this exponent.</summary>
    const int ExactDigits = 15;

    static readonly double[] powersOfTen = [.. Enumerable.Range(0, ExactDigits + 1).Select(power => Math.Pow(10, power))];

    public static int ToInt(JsonSlice intobj) => ConvertSlice(intobj, ToInt);
    public static long ToInt64(JsonSlice intobj) => ConvertSlice(intobj, ToInt64);
    public static float ToFloat(JsonSlice fltobj) => ConvertSlice(fltobj, ToFloat);
    public static string ToString(JsonSlice strobj) => ConvertSlice(strobj, ToString);
    public static List<int> ToIntList(JsonSlice intList) => ConvertSlice(intList, ToIntList);
    public static List<float> ToFloatList(JsonSlice floatList) => ConvertSlice(floatList, ToFloatList);
    public static List<string> ToStringList(JsonSlice strList) => ConvertSlice(strList, ToStringList);
    public static List<IntegerList> ToIntListList(JsonSlice intListList) => ConvertSlice(intListList, ToIntListList);
    public static List<StringList> ToStringListList(JsonSlice strListList) => ConvertSlice(strListList, ToStringListList);

    public static OrderedDictionary<string, JsonSlice> ToObject(string json) => JsonMap.Parse(json).Members;

    /// <summary>Reads a point from an object with x and y. Missing or unreadable coordinates are 0.</summary>
    public static Vector2 ToVector2(JsonSlice pointobj)
    {
        var point = Vector2.Zero;
        var json = pointobj.Open();
        if (json.Here != '{') return point;
        for (var more = json.Enter('}'); more; more = json.Next('}'))
        {
            var name = json.Name();
            if (name == "x") point.X = FloatOrZero(json);
            if (name == "y") point.Y = FloatOrZero(json);
            json.Skip();
        }
        return point;
    }

    delegate T Converter<T>(ref JsonCursor json);

    static T ConvertSlice<T>(JsonSlice slice, Converter<T> convert)
    {
        var json = slice.Open();
        return convert(ref json);
    }

    static float FloatOrZero(JsonCursor json) => TryReadFloat(ref json, out var value) ? value : 0;

    internal static int ToInt(ref JsonCursor json)
    {
        var from = json;
        var value = ToInt64(ref json);
        return value is >= int.MinValue and <= int.MaxValue ? (int)value : throw from.SyntaxError("a 32-bit number is expected");
    }

    internal static long ToInt64(ref JsonCursor json)
    {
        var from = json;
        if (TryReadDigits(ref json, out var digits, out var point) && point == 0) return digits;
        json = from;
        var isText = json.Here == '"';
        if (!isText && !json.IsNumber) throw json.SyntaxError("a whole number is expected");
        var text = Text(ref json);
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)) return value;
        if (!isText && decimal.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && number == decimal.Truncate(number) && number is >= long.MinValue and <= long.MaxValue) return (long)number;
        throw from.SyntaxError("a whole number is expected");
    }

    internal static float ToFloat(ref JsonCursor json)
    {
        var from = json;
        return TryReadFloat(ref json, out var value) ? value : throw from.SyntaxError("a number is expected");
    }

    static bool TryReadFloat(ref JsonCursor json, out float value)
    {
        var from = json;
        if (TryReadDigits(ref json, out var digits, out var point))
        {
            value = (float)(digits / powersOfTen[point]);
            return true;
        }
        json = from;
        value = 0;
        if (json.Here != '"' && !json.IsNumber) return false;
        var text = Text(ref json);
        if (!double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) return false;
        value = (float)number;
        return float.IsFinite(value);
    }

    /// <summary>Returns the content of a string, or a number as it is written.</summary>
    static string Text(ref JsonCursor json) => json.Here == '"' ? json.String() : Encoding.ASCII.GetString(json.Number());

    /// <summary>
    /// Splits a short decimal number into its digits and its number of decimal places: 1.25 becomes 125 and 2. Returns false for all other numbers,
    /// which the caller then parses with the slower standard library.
    /// </summary>
    static bool TryReadDigits(ref JsonCursor json, out long digits, out int point)
    {
        digits = 0;
        point = 0;
        var isNegative = json.Here == '-';
        if (isNegative) json.At++;
        var from = json.At;
        ReadDigits(ref json, ref digits);
        if (json.At == from || json.At - from > SafeDigits) return false;
        if (json.Here == '.')
        {
            var pointAt = ++json.At;
            ReadDigits(ref json, ref digits);
            point = json.At - pointAt;
            if (json.At - from > ExactDigits) return false;
        }
        if (isNegative) digits = -digits;
        return json.Here is not ('e' or 'E');
    }

    static void ReadDigits(ref JsonCursor json, ref long digits)
    {
        for (var digit = json.Here - '0'; (uint)digit <= 9; digit = json.Here - '0')
        {
            digits = unchecked(digits * 10 + digit);
            json.At++;
        }
    }

    internal static string ToString(ref JsonCursor json)
    {
        if (json.Here == '"') return json.String();
        if (json.Here == 'n') throw json.SyntaxError("a string is expected");
        if (json.IsNumber) return NumberText(Text(ref json));
        var literal = json.Here == 't' ? bool.TrueString : json.Here == 'f' ? bool.FalseString : throw json.SyntaxError("a string is expected");
        json.Skip();
        return literal;
    }

    static string NumberText(string number) =>
        long.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole)
            ? whole.ToString(CultureInfo.InvariantCulture)
            : double.Parse(number, CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture);

    internal static List<int> ToIntList(ref JsonCursor json) => ToList(ref json, ToInt, IsInteger(json));

    internal static List<float> ToFloatList(ref JsonCursor json) => ToList(ref json, ToFloat, json.IsNumber && !IsInteger(json));

    internal static List<string> ToStringList(ref JsonCursor json) => ToList(ref json, ToString, json.Here == '"');

    static bool IsInteger(JsonCursor json) => json.IsNumber && json.Number().IndexOfAny(".eE"u8) < 0;

    /// <summary>Reads a list. Null becomes an empty list. A single value becomes a list with one item.</summary>
    static List<T> ToList<T>(ref JsonCursor json, Converter<T> convert, bool isSingle)
    {
        if (isSingle) return [convert(ref json)];
        var list = new List<T>();
        if (json.Here == 'n') json.Skip();
        else if (json.Here != '[') throw json.SyntaxError("a list is expected");
        else for (var more = json.Enter(']'); more; more = json.Next(']')) list.Add(convert(ref json));
        return list;
    }

    internal static List<IntegerList> ToIntListList(ref JsonCursor json) =>
        ToNestedList(ref json, static (ref JsonCursor inner) => inner.Here == '[' ? IntegerList.WrapIntegerList(ToIntList(ref inner)) : null);

    internal static List<StringList> ToStringListList(ref JsonCursor json) =>
        ToNestedList(ref json, static (ref JsonCursor inner) => inner.Here != 'n' ? StringList.WrapStringList(ToStringList(ref inner)) : null);

    /// <summary>
    /// Reads a list of lists. Any other value becomes an empty list. An inner list that is null stays null, although the result's type does not allow
    /// this. Callers do not have to check for null, because valid tables have no such values.
    /// </summary>
    static List<T> ToNestedList<T>(ref JsonCursor json, Converter<T?> convert) where T : class
    {
        var list = new List<T>();
        if (json.Here != '[')
        {
            json.Skip();
            return list;
        }
        for (var more = json.Enter(']'); more; more = json.Next(']'))
        {
            var item = convert(ref json);
            if (item is null) json.Skip();
            list.Add(item!);
        }
        return list;
    }
}
