using System.Text;

namespace Proto;

/// <summary>A JSON value, stored as its position in a text whose syntax is already checked.</summary>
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

    /// <summary>Parses a text that must consist of a single valid JSON value.</summary>
    public static JsonSlice Parse(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        var json = new JsonCursor(bytes);
        json.SkipWhitespace();
        var from = json.At;
        json.Skip();
        json.SkipWhitespace();
        if (json.At < bytes.Length) throw json.SyntaxError("the end of the text is expected");
        return new JsonSlice(bytes, from);
    }
}
