namespace Proto;

/// <summary>
/// The members of a JSON object in the order of the text, their values still text. A name that comes again
/// keeps its first place and takes the last value.
/// </summary>
public sealed class JsonMap : OrderedDictionary<string, JsonSlice>
{
    public static JsonMap Parse(string text)
    {
        var json = new JsonCursor(text);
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
