using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>What the game's web services answer: a JSON object whose "result" says whether it went well.</summary>
static class WebReply
{
    /// <summary>The answer, or none when it is no such object or when its result is not "ok".</summary>
    public static JsonObject? Ok(string text)
    {
        try
        {
            return JsonNode.Parse(text) is JsonObject reply && $"{reply["result"]}" == "ok" ? reply : null;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            // No JSON, or a member that stands there twice.
            return null;
        }
    }
}
