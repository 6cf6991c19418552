using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// Small named values that are kept between sessions. They are written by <see cref="Save"/> and when the program quits. The file is replaced in one
/// step, so a crash cannot leave half of it. Only this user can read it, since it names the player's accounts.
/// </summary>
public static class Preferences
{
    const string FileName = "preferences.json";

    /// <summary>Far above the length of any real text.</summary>
    const int MaxTextLength = 1 << 20;

    static JsonObject values = [];
    static bool isChanged;
    static long? size;

    static string Path => System.IO.Path.Combine(App.DataFolder, FileName);

    /// <summary>The previous version of the file. If the file is damaged, a guest account can only be recovered from this version.</summary>
    static string PreviousPath => Path + SafeFile.PreviousSuffix;

    const string UnreadableSuffix = ".broken";

    /// <summary>
    /// Files that could not be read. <see cref="Save"/> renames them before it writes a new file, so that they are not lost. A damaged file can then
    /// still be repaired by hand, and a file that was only locked is read at the next start.
    /// </summary>
    static readonly Queue<string> unreadableFiles = [];

    /// <summary>The total length of all keys and values, in characters.</summary>
    public static long Size => size ??= values.Sum(static value => value.Key.Length + LengthOf(value.Value));

    /// <summary>Reads the values from the data folder. Changes that are not saved yet are lost.</summary>
    public static void Load()
    {
        isChanged = false;
        values = [];
        size = null;
        unreadableFiles.Clear();
        // Also reads the previous version if the file is missing, since virus scanners remove files.
        if (!Read(Path)) isChanged = Read(PreviousPath) || unreadableFiles.Count > 0;
        if (unreadableFiles.Count > 0) return;
        Restore(Path + UnreadableSuffix);
        Restore(PreviousPath + UnreadableSuffix);
    }

    public static bool Has(string key) => values.ContainsKey(key);

    /// <summary>Returns the fallback if the key is missing or its value has another type.</summary>
    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);
    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);
    public static string GetString(string key, string fallback = "") => Get(key, fallback);

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetString(string key, string value) => Set(key, value);

    public static void Store(string key, int value)
    {
        SetInt(key, value);
        Save();
    }

    public static void Store(string key, string? text)
    {
        if (text is null) Delete(key);
        else SetString(key, text);
        Save();
    }

    public static void Delete(string key)
    {
        if (values.Remove(key)) MarkChanged();
    }

    /// <summary>Writes all values. Logs the reason and returns false if that fails.</summary>
    public static bool Save()
    {
        if (!isChanged) return true;
        try
        {
            for (; unreadableFiles.TryPeek(out var path); unreadableFiles.Dequeue())
                if (File.Exists(path)) Disk.Move(path, path + UnreadableSuffix);
            Disk.Replace(Path, Write, keepsPrevious: true, isPrivate: true, survivesPowerCuts: true);
            isChanged = false;
            return true;
        }
        catch (IOException e)
        {
            Log.Error($"{Path} cannot be saved: {e.Message}");
            return false;
        }
    }

    static void Write(Stream file)
    {
        using var writer = new Utf8JsonWriter(file, new JsonWriterOptions { Indented = true });
        values.WriteTo(writer);
    }

    static T Get<T>(string key, T fallback) =>
        values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : fallback;

    static void Set<T>(string key, T value)
    {
        if (value is string { Length: > MaxTextLength })
        {
            Log.Error($"The text for \"{key}\" is too long to be saved");
            return;
        }
        values[key] = JsonValue.Create(value);
        MarkChanged();
    }

    static void MarkChanged()
    {
        isChanged = true;
        size = null;
    }

    static int LengthOf(JsonNode? value) => value is JsonValue text && text.TryGetValue<string>(out var found) ? found.Length : sizeof(int);

    /// <summary>
    /// Adds the values of a file that could not be read at an earlier start, if it can be read now. Keys that already have a value keep it.
    /// </summary>
    static void Restore(string aside)
    {
        if (!File.Exists(aside) || Parse(aside, out _) is not { } earlier) return;
        foreach (var (key, value) in earlier)
            if (!values.ContainsKey(key)) values[key] = value?.DeepClone();
        MarkChanged();
        if (Save()) SafeFile.Attempt(() => Disk.Delete(aside));
    }

    static bool Read(string path)
    {
        if (!File.Exists(path)) return false;
        if (Parse(path, out var fault) is { } found)
        {
            values = found;
            return true;
        }
        unreadableFiles.Enqueue(path);
        Log.Error($"{path} cannot be read, starting without it: {fault}");
        return false;
    }

    static JsonObject? Parse(string path, out string fault)
    {
        try
        {
            fault = "not an object";
            return JsonNode.Parse(new MemoryStream(SafeFile.Read(path))) as JsonObject;
        }
        catch (Exception e) when (e is JsonException or IOException)
        {
            fault = e.Message;
            return null;
        }
    }
}
