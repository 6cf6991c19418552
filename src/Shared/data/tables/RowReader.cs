using System.Diagnostics.CodeAnalysis;

namespace Proto;

/// <summary>
/// Reads the fields of a row by name. This is fastest if the fields are requested in the order of the text, which is normal for tables. Otherwise,
/// the reader makes an index of the fields.
/// </summary>
public ref struct RowReader
{
    readonly JsonCursor start;
    JsonCursor json;
    bool hasStarted;
    Dictionary<string, int>? members;
    string? field;

    internal RowReader(JsonSlice row, bool inOrder)
    {
        start = json = row.Open();
        if (json.Here != '{') throw json.SyntaxError("\"{\" is expected");
        if (!inOrder) members = IndexMembers(start);
    }

    internal readonly bool IsInOrder => members is null;

    /// <summary>
    /// Whether the row has fields that have not been read yet. If so, the caller must read the row again by name, because an unread field may repeat
    /// an earlier one, and the last value counts.
    /// </summary>
    internal bool HasMore() => members is null && MoveNext();

    internal readonly FormatException WithFieldName(FormatException fault) =>
        field is null ? fault : new FormatException($"field \"{field}\": {fault.Message}", fault);

    public int Int(string name) => JsonValueHelper.ToInt(ref Find(name));
    public long Int64(string name) => JsonValueHelper.ToInt64(ref Find(name));
    public float Float(string name) => JsonValueHelper.ToFloat(ref Find(name));
    public string String(string name) => JsonValueHelper.ToString(ref Find(name));
    public List<int> IntList(string name) => JsonValueHelper.ToIntList(ref Find(name));
    public List<float> FloatList(string name) => JsonValueHelper.ToFloatList(ref Find(name));
    public List<string> StringList(string name) => JsonValueHelper.ToStringList(ref Find(name));
    public List<IntegerList> IntListList(string name) => JsonValueHelper.ToIntListList(ref Find(name));
    public List<StringList> StringListList(string name) => JsonValueHelper.ToStringListList(ref Find(name));

    [UnscopedRef]
    ref JsonCursor Find(string name)
    {
        if (members is null && MoveNext() && json.TrySkipName(name)) return ref json;

        members ??= IndexMembers(start);
        field = null;
        json = start;
        json.At = members.TryGetValue(name, out var at) ? at : throw start.SyntaxError($"field \"{name}\" is missing from the row");
        field = name;
        return ref json;
    }

    bool MoveNext()
    {
        if (hasStarted) return json.Next('}');
        hasStarted = true;
        return json.Enter('}');
    }

    static Dictionary<string, int> IndexMembers(JsonCursor json)
    {
        var members = new Dictionary<string, int>();
        for (var more = json.Enter('}'); more; more = json.Next('}'))
        {
            members[json.Name()] = json.At;
            json.Skip();
        }
        return members;
    }
}
