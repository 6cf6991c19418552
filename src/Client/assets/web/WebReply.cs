using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>What the game's web services answer: a JSON object whose "result" says whether it went well.</summary>
static class WebReply
{
    /// <summary>The answer, or none when it is no such object or when its result is not "ok".</summary>
    public static JsonObject? Ok(string text) => Read(text) is { } reply && $"{reply["result"]}" == "ok" ? reply : null;

    /// <summary>The service itself has answered, if only to refuse.</summary>
    public static bool IsOne(string text) => Read(text) is not null;

    static JsonObject? Read(string text)
    {
        try
        {
            // Says at once whether a member stands there twice.
            return JsonNode.Parse(text) is JsonObject reply && reply["result"] is not null ? reply : null;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            // No JSON, or a member that stands there twice.
            return null;
        }
    }
}
