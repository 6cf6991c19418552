using System.Text.Json;
using System.Text.Json.Nodes;

namespace Client;

/// <summary>Reads the responses of the game's web services, which are JSON objects with a "result".</summary>
static class WebReply
{
    /// <summary>Returns the response, or null if it is not valid or its result is not "ok".</summary>
    public static JsonObject? Ok(string text) => Read(text) is { } reply && $"{reply["result"]}" == "ok" ? reply : null;

    /// <summary>Whether the text is a valid response of the service, even one that refuses the request.</summary>
    public static bool IsReply(string text) => Read(text) is not null;

    static JsonObject? Read(string text)
    {
        try
        {
            // Reads the member inside the try block, since JsonObject throws if a name is repeated.
            return JsonNode.Parse(text) is JsonObject reply && reply["result"] is not null ? reply : null;
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            return null;
        }
    }
}
