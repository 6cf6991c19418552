using System.Text;

namespace Proto;

/// <summary>
/// The members of a JSON object in the order of the text, their values still text. A name that comes again keeps its
/// first place and takes the last value. Reading makes sure that the text is sound; names are looked at when somebody asks.
/// </summary>
public sealed class JsonMap
{
    readonly byte[] text;
    /// <summary>Where the names stand, until they are looked at.</summary>
    int[] places;
    OrderedDictionary<string, JsonSlice>? members;

    JsonMap(byte[] text, int[] places) => (this.text, this.places) = (text, places);

    public OrderedDictionary<string, JsonSlice> Members => members ??= ReadMembers();

    public static JsonMap Parse(string text) => Parse(Encoding.UTF8.GetBytes(text));

    /// <summary>The map keeps the text, which must not change.</summary>
    public static JsonMap Parse(byte[] text)
    {
        var json = new JsonCursor(text, text.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0);
        json.SkipBlank();
        if (json.Here != '{') throw json.Fault("\"{\" is expected");

        var places = new List<int>();
        for (var more = json.Enter('}'); more; more = json.Next('}'))
        {
            places.Add(json.At);
            json.SkipMember();
        }
        json.SkipBlank();
        return json.At == text.Length ? new JsonMap(text, [.. places]) : throw json.Fault("the end is expected");
    }

    OrderedDictionary<string, JsonSlice> ReadMembers()
    {
        var read = new OrderedDictionary<string, JsonSlice>(places.Length);
        foreach (var place in places)
        {
            var json = new JsonCursor(text, place);
            read[json.Name()] = new JsonSlice(text, json.At);
        }
        places = [];
        return read;
    }
}
