using System.Text.Json;
using System.Text.Json.Nodes;

namespace Engine;

/// <summary>
/// Small values that outlive the program, by name. Changes reach the disk with <see cref="Save"/> and when the program
/// quits; the file is replaced in one step, so a crash leaves the old or the new values, never half of them. It is the
/// player's alone, since it names their accounts.
/// </summary>
public static class Preferences
{
    const string FileName = "preferences.json";

    /// <summary>Far more than any small value has.</summary>
    const int LongestText = 1 << 20;

    static JsonObject values = [];
    static string? folder;
    static bool isChanged;

    static JsonObject Values
    {
        get
        {
            if (folder != App.DataFolder) Load();
            return values;
        }
    }

    static string Path => System.IO.Path.Combine(App.DataFolder, FileName);

    /// <summary>The values before the latest: a guest has no other way back to what is his.</summary>
    static string FormerPath => Path + ".former";

    const string AsideEnding = ".broken";

    /// <summary>Files that could neither be read nor moved, since somebody holds them. Nothing takes their place before they have another one.</summary>
    static readonly Queue<string> held = [];

    /// <summary>How much is kept, in letters.</summary>
    public static long Size { get; private set; }

    public static bool Has(string key) => Values.ContainsKey(key);

    /// <summary>A value of another kind counts as missing.</summary>
    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);
    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);
    public static string GetString(string key, string fallback = "") => Get(key, fallback);

    public static void SetInt(string key, int value) => Set(key, value);
    public static void SetFloat(string key, float value) => Set(key, value);
    public static void SetString(string key, string value) => Set(key, value);

    /// <summary>Written at once; null deletes.</summary>
    public static void Store(string key, string? text)
    {
        if (text is null) Delete(key);
        else SetString(key, text);
        Save();
    }

    public static void Delete(string key)
    {
        Forget(key);
        isChanged |= Values.Remove(key);
    }

    public static void DeleteAll()
    {
        Values.Clear();
        Size = 0;
        isChanged = true;
    }

    /// <summary>Writes all values. Returns false, and says why in the log, when the disk refuses.</summary>
    public static bool Save()
    {
        if (!isChanged) return true;
        var temporary = Path + ".new";
        try
        {
            Disk.CreateFolder(App.DataFolder);
            for (; held.TryPeek(out var path); held.Dequeue()) MoveAside(path);
            using (var file = Disk.WriteOwn(temporary))
            {
                using (var writer = new Utf8JsonWriter(file, new JsonWriterOptions { Indented = true })) Values.WriteTo(writer);
                file.Flush(flushToDisk: true);
            }
            Disk.Replace(temporary, Path, FormerPath);
            isChanged = false;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{Path} cannot be saved: {e.Message}");
            return false;
        }
    }

    static T Get<T>(string key, T fallback) =>
        Values[key] is JsonValue value && value.TryGetValue<T>(out var found) ? found : fallback;

    static void Set<T>(string key, T value)
    {
        if (value is string { Length: > LongestText })
        {
            Log.Error($"The text for \"{key}\" is too long to be kept");
            return;
        }
        Forget(key);
        Values[key] = JsonValue.Create(value);
        Size += SizeOf(key);
        isChanged = true;
    }

    static void Forget(string key)
    {
        // Which may load the values, and count them.
        var size = SizeOf(key);
        Size -= size;
    }

    static int SizeOf(string key) =>
        Values[key] is JsonValue value ? key.Length + (value.TryGetValue<string>(out var text) ? text.Length : sizeof(int)) : 0;

    static void Load()
    {
        folder = App.DataFolder;
        isChanged = false;
        values = [];
        held.Clear();
        Size = 0;
        App.Quitting -= SaveOnQuit;
        App.Quitting += SaveOnQuit;
        // A folder may have taken its place.
        if (System.IO.Path.Exists(Path) && !Read(Path)) isChanged = Read(FormerPath);
        TakeBack(Path + AsideEnding);
        TakeBack(FormerPath + AsideEnding);
        Size = values.Sum(static value => SizeOf(value.Key));
    }

    /// <summary>A disk or a cloud gives out again what it did not at an earlier start. What has been set since stays.</summary>
    static void TakeBack(string aside)
    {
        try
        {
            if (!File.Exists(aside) || JsonNode.Parse(File.ReadAllText(aside)) is not JsonObject earlier) return;
            foreach (var (key, value) in earlier)
                if (!values.ContainsKey(key)) values[key] = value?.DeepClone();
            isChanged = true;
            if (Save()) Disk.Delete(aside);
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            // It stays for whoever can mend it.
            return;
        }
    }

    static bool Read(string path)
    {
        if (!File.Exists(path)) return false;
        try
        {
            var text = "";
            HeldFiles.Await(() => text = File.ReadAllText(path));
            values = JsonNode.Parse(text) as JsonObject ?? throw new JsonException("not an object");
            return true;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            SetAside(path);
            Log.Error($"{path} cannot be read, starting without it: {e.Message}");
            return false;
        }
    }

    /// <summary>Someone may mend it. One that belongs to another user could not be replaced, and nothing would be kept any more.</summary>
    static void SetAside(string path)
    {
        try
        {
            MoveAside(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            held.Enqueue(path);
            Log.Error($"{path} stays where it is: {e.Message}");
        }
    }

    static void MoveAside(string path)
    {
        if (File.Exists(path)) Disk.Move(path, path + AsideEnding);
    }

    static void SaveOnQuit() => Save();
}
