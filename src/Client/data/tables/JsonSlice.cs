using System.Text;

namespace Proto;

/// <summary>A JSON value, left where it stands in its text. The text has been found sound.</summary>
public readonly struct JsonSlice
{
    readonly byte[] text;
    readonly int at;

    internal JsonSlice(byte[] text, int at)
    {
        this.text = text;
        this.at = at;
    }

    internal JsonCursor Open() => new(text, at);

    /// <summary>Makes sure that a text is one sound value.</summary>
    public static JsonSlice Parse(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var json = new JsonCursor(bytes);
        json.SkipBlank();
        var from = json.At;
        json.Skip();
        json.SkipBlank();
        if (json.At < bytes.Length) throw json.Fault("the end is expected");
        return new JsonSlice(bytes, from);
    }
}
