namespace Proto;

/// <summary>Converts lists to and from text such as [1,2] or [[1,2],[3]]. Strings in the lists have no quotation marks.</summary>
public static class ListFieldHelper
{
    static readonly char[] marks = ['[', ']', ','];

    public static string FromIntList(List<int>? list) => From(list, number => number.ToString(CultureInfo.InvariantCulture));
    public static string FromFloatList(List<float>? list) => From(list, number => number.ToString(CultureInfo.InvariantCulture));
    public static string FromStringList(List<string>? list) => From(list, text => text);
    public static string FromIntListList(List<IntegerList>? list) => From(list, inner => FromIntList(inner.list));
    [ForScripts] public static string FromStringListList(List<StringList>? list) => From(list, inner => FromStringList(inner.list));

    public static List<int> ToIntList(string text) => [.. Pieces(text).Select(piece => int.Parse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture))];
    public static List<float> ToFloatList(string text) => [.. Pieces(text).Select(piece => float.Parse(piece, NumberStyles.Float, CultureInfo.InvariantCulture))];
    public static List<string> ToStringList(string text) => [.. Pieces(text)];
    public static List<IntegerList> ToIntListList(string text) => ToNestedList(text, inner => IntegerList.WrapIntegerList(ToIntList(inner)));
    public static List<StringList> ToStringListList(string text) => ToNestedList(text, inner => StringList.WrapStringList(ToStringList(inner)));

    public static List<string> SplitStringList(string Input, string token) => [.. Input.Split(token)];

    static string From<T>(List<T>? list, Func<T, string> write) => "[" + string.Join(",", (list ?? []).Select(write)) + "]";

    static string[] Pieces(string text) => text.Split(marks, StringSplitOptions.RemoveEmptyEntries);

    static List<T> ToNestedList<T>(string text, Func<string, T> read) =>
        text == "[]" ? [] : [.. SplitStringList(text, "],[").Select(read)];
}
