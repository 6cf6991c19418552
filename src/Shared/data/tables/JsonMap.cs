using System.Text;

namespace Proto;

/// <summary>
/// The members of a JSON object, in the order in which the text contains them. Their values are only converted when they are needed. If several
/// members have the same name, the map keeps the position of the first one and the value of the last one.
/// </summary>
public sealed class JsonMap
{
    readonly byte[] text;
    /// <summary>The positions of the members' names in the text. Only used until the names are read.</summary>
    int[] positions;
    OrderedDictionary<string, JsonSlice>? members;

    JsonMap(byte[] text, int[] positions) => (this.text, this.positions) = (text, positions);

    public OrderedDictionary<string, JsonSlice> Members => members ??= ReadMembers();

    public static JsonMap Parse(string text) => Parse(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Checks the syntax of the whole text, and finds the members. The result keeps the array, so the caller must not change it afterwards.
    /// </summary>
    public static JsonMap Parse(byte[] text)
    {
        var json = new JsonCursor(text, text.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0);
        json.SkipWhitespace();
        if (json.Here != '{') throw json.SyntaxError("\"{\" is expected");

        var positions = new List<int>();
        for (var more = json.Enter('}'); more; more = json.Next('}'))
        {
            positions.Add(json.At);
            json.SkipMember();
        }
        json.SkipWhitespace();
        return json.At == text.Length ? new JsonMap(text, [.. positions]) : throw json.SyntaxError("the end of the text is expected");
    }

    OrderedDictionary<string, JsonSlice> ReadMembers()
    {
        var read = new OrderedDictionary<string, JsonSlice>(positions.Length);
        foreach (var position in positions)
        {
            var json = new JsonCursor(text, position);
            read[json.Name()] = new JsonSlice(text, json.At);
        }
        positions = [];
        return read;
    }
}
