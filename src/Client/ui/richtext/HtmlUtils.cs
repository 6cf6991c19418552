using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

public static partial class HtmlUtils
{
    const string PlainColor = "F5EFFFFF";
    const string LinkColor = "ffffff";

    /// <summary>Splits a text into links and the plain text between them, and adds both to the <see cref="RichLine"/>.</summary>
    public static void getRichlineContent(string content, RichLine richline, string textColor)
    {
        foreach (var piece in Split(content, eventstart))
        {
            var parts = Split(piece, evnetend);
            var link = parts[0].Split(evnetparamend, 2);
            if (parts.Length == 1 || link.Length == 1)
            {
                richline.addLineItem(ChatInfoType.TEXT, parts[0], PlainColor, null, false, 0);
                continue;
            }
            var parameter = JsonNode.Parse(link[0]) as JsonObject ?? throw new JsonException($"{link[0]} is not a JSON object");
            richline.addLineItem(ChatInfoType.LINK_TEXT, link[1], LinkColor, parameter, false, 0);
            richline.addLineItem(ChatInfoType.TEXT, parts[1], textColor, null, false, 0);
        }
    }
}
