using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace StandIn;

/// <summary>Converts saved documents to JSON and back.</summary>
static class DocumentFormat
{
    static readonly JsonSerializerOptions options = new() { IncludeFields = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepUnknown } } };

    /// <summary>For each document, the fields that this version of the game does not know.</summary>
    static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> unknownFields = [];

    public static byte[] Write(object document) => JsonSerializer.SerializeToUtf8Bytes(document, document.GetType(), options);

    /// <param name="name">The document's name for the error message.</param>
    /// <exception cref="InvalidDataException">The text is damaged.</exception>
    public static T Read<T>(byte[] text, string name)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, options) ?? throw new JsonException("The document is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{name} cannot be read: {e.Message}", e);
        }
    }

    /// <summary>Does not check the object's fields, since the type of the document is unknown.</summary>
    public static bool IsCompleteJson(byte[] text)
    {
        try
        {
            using var content = JsonDocument.Parse(text);
            return content.RootElement.ValueKind == JsonValueKind.Object;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>
    /// Removes a field that only earlier versions of the game use, and returns its value. Null if the document does not contain the field.
    /// </summary>
    public static JsonElement? TakeFormerField(object document, string name) =>
        unknownFields.TryGetValue(document, out var fields) && fields.Remove(name, out var value) ? value : null;

    /// <summary>
    /// Keeps fields that this version of the game does not know, and saves them again. The player may return to a newer version that needs them.
    /// </summary>
    static void KeepUnknown(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsValueType) return;
        var rest = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), "(unknown)");
        rest.IsExtensionData = true;
        rest.Get = static owner => unknownFields.TryGetValue(owner, out var found) ? found : null;
        rest.Set = static (owner, found) => unknownFields.AddOrUpdate(owner, (Dictionary<string, JsonElement>)found!);
        type.Properties.Add(rest);
    }
}
