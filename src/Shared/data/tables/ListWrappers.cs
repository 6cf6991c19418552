namespace Proto;

/// <summary>An inner list in a table field that is a list of lists.</summary>
public sealed class IntegerList
{
    public List<int> list = [];

    /// <summary>Wraps the given list itself, not a copy.</summary>
    public static IntegerList WrapIntegerList(List<int> intList) => new() { list = intList };
}

/// <summary>An inner list of strings, in a table field that is a list of lists.</summary>
public sealed class StringList
{
    public List<string> list = [];

    /// <summary>Wraps the given list itself, not a copy.</summary>
    public static StringList WrapStringList(List<string> strList) => new() { list = strList };
}
