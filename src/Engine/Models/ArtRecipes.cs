using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Engine;

/// <summary>An error in a recipe. The message names the file and the place in it.</summary>
public sealed class ArtException(string message, Exception? inner = null) : Exception(message, inner);

/// <summary>The files of content/art, which are embedded in the engine.</summary>
public static class ArtRecipes
{
    const string Folder = "content/art/";

    // Refuses duplicate names. Otherwise the first of two recipes with the same name would be lost silently.
    static readonly JsonDocumentOptions options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, AllowDuplicateProperties = false };

    /// <summary>
    /// Returns the content of a file such as "clips.json". In development, reads the file from the source folder instead of the copy in the program.
    /// </summary>
    public static JsonElement Read(string file)
    {
        var path = Folder + file;
        return Parse(path, App.SourceFolder.Length > 0 ? File.ReadAllText(Path.Combine(App.SourceFolder, path)) : EmbeddedContent.Text(path));
    }

    public static IEnumerable<string> Files(string below) => EmbeddedContent.Below(Folder + below).Select(static path => path[Folder.Length..]);

    public static JsonElement Parse(string file, string text)
    {
        try
        {
            return JsonDocument.Parse(text, options).RootElement;
        }
        catch (JsonException e)
        {
            throw new ArtException($"{file}({e.LineNumber + 1}): {e.Message}", e);
        }
    }

    public static Dictionary<string, T> DeserializeAll<T>(JsonElement members, string file, JsonTypeInfo<T> type) =>
        members.EnumerateObject().ToDictionary(member => member.Name, member => Deserialize(member.Value, $"{Folder}{file}: {member.Name}", type));

    public static T Deserialize<T>(JsonElement element, string location, JsonTypeInfo<T> type)
    {
        try
        {
            return element.Deserialize(type) ?? throw new ArtException($"{location} is empty");
        }
        catch (JsonException e)
        {
            throw new ArtException($"{location}: {e.Message}", e);
        }
    }
}
