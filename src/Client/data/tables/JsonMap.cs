using System.Text;

namespace Proto;

/// <summary>
/// The members of a JSON object in the order of the text, their values still text. A name that comes again
/// keeps its first place and takes the last value.
/// </summary>
public sealed class JsonMap : OrderedDictionary<string, JsonSlice>
{
    public static JsonMap Parse(string text) => Parse(Encoding.UTF8.GetBytes(text));

    /// <summary>The map keeps the text, which must not change.</summary>
    public static JsonMap Parse(byte[] text)
    {
        var json = new JsonCursor(text, text.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0);
        json.SkipBlank();
        if (json.Here != '{') throw json.Fault("\"{\" is expected");

        var map = new JsonMap();
        for (var more = json.Enter('}'); more; more = json.Next('}'))
        {
            var name = json.Name();
            map[name] = new JsonSlice(text, json.At);
            json.Skip();
        }
        json.SkipBlank();
        return json.At == text.Length ? map : throw json.Fault("the end is expected");
    }
}
