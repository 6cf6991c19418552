using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Shared;

/// <summary>A list of content files: the "files.json" of the program, of the save folder or of the content server.</summary>
public sealed class FileJsonParser
{
    const string v_key = "v";
    const string u_key = "u";
    const string s_key = "s";
    const string z_key = "z";
    const string p_key = "p";
    const string data_key = "data";

    static readonly JsonWriterOptions indented = new() { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The number of entries that were read, including repeated ones.</summary>
    public uint fileCount { get; private set; }
    public uint fileTotalByte { get; private set; }
    public uint fileSpaceUsageByte { get; private set; }

    /// <summary>The version of the list, or "0" before it is read.</summary>
    public string smallVersion { get; set; } = "0";

    /// <summary>The entries, by the path of the file inside the save folder.</summary>
    public Dictionary<string, VersionFile> fileInfoDict { get; private set; } = [];

    /// <summary>Reads a list. Entries with paths outside the save folder are logged and ignored.</summary>
    /// <exception cref="FormatException">The text is not a valid list. The message gives the reason.</exception>
    public Dictionary<string, VersionFile> parseJson(string jsonData) => parseFile(Encoding.UTF8.GetBytes(jsonData));

    [NotForScripts]
    public Dictionary<string, VersionFile> parseFile(string filePath) => parseFile(Disk.ReadAll(filePath));

    public Dictionary<string, VersionFile> parseFile(byte[] buffer)
    {
        Clear();
        try
        {
            using var json = JsonDocument.Parse(buffer.AsMemory(buffer is [0xEF, 0xBB, 0xBF, ..] ? 3 : 0));
            if (json.RootElement.ValueKind == JsonValueKind.Null) return fileInfoDict;
            var version = Text(json.RootElement, v_key);
            foreach (var entry in json.RootElement.GetProperty(data_key).EnumerateArray()) Add(entry);
            smallVersion = version;
            return fileInfoDict;
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or OverflowException or FormatException)
        {
            Clear();
            throw new FormatException($"the file list cannot be read: {e.Message}", e);
        }
    }

    public void initWithSmallVersion(string smallversion)
    {
        Clear();
        smallVersion = smallversion;
    }

    public FileJsonParser Copy() => new() { smallVersion = smallVersion, fileInfoDict = new(fileInfoDict) };

    public VersionFile? getValue(string key) => fileInfoDict.GetValueOrDefault(key);

    [NotForScripts]
    public bool saveTo(string savePath) => FileUtils.saveFile(savePath, Write());

    /// <summary>
    /// Merges two lists and saves the result, which has the version number of the main list. If both lists contain a file, <c>usePatch</c> decides
    /// which entry is used: the patch's if it is true, or the main list's if it is false.
    /// </summary>
    [NotForScripts]
    public static bool merge(string jsonMain, string jsonPatch, string savePath, bool usePatch)
    {
        var (main, patch) = (new FileJsonParser(), new FileJsonParser());
        main.parseJson(jsonMain);
        patch.parseJson(jsonPatch);
        var (joined, stronger) = usePatch ? (main, patch) : (patch, main);
        foreach (var (path, file) in stronger.fileInfoDict) joined.fileInfoDict[path] = file;
        joined.smallVersion = main.smallVersion;
        return joined.saveTo(savePath);
    }

    /// <summary>Merges two lists like <see cref="merge"/>, and reads them from files. Only uses files in the folder of the downloaded content.</summary>
    public static bool mergeFile(string filePathMain, string filePathPatch, string savePath, bool usePatch) =>
        merge(ReadContent(filePathMain), ReadContent(filePathPatch), ContentPath(savePath), usePatch);

    static string ReadContent(string path) => Encoding.UTF8.GetString(Disk.ReadAll(ContentPath(path)));

    static string ContentPath(string path)
    {
        var folder = FileUtils.getSaveFilePath();
        return path.StartsWith(folder, StringComparison.Ordinal) && FileUtils.Under(folder, path[folder.Length..]) is { } file ? file
            : throw new IOException($"{path} is not in the folder of the downloaded content");
    }

    public override string ToString() => $"[FileXmlParse: fileCount={fileCount}, fileTotalByte={fileTotalByte}, smallVersion={smallVersion}";

    /// <summary>Returns the list as JSON text, in the format that <see cref="parseJson"/> reads.</summary>
    public byte[] Write()
    {
        var memory = new MemoryStream();
        using (var json = new Utf8JsonWriter(memory, indented))
        {
            json.WriteStartObject();
            json.WriteString(v_key, smallVersion);
            json.WriteStartArray(data_key);
            foreach (var (path, file) in fileInfoDict)
            {
                json.WriteStartObject();
                json.WriteString(u_key, path);
                json.WriteString(v_key, file.version);
                json.WriteNumber(s_key, file.spaceSize);
                json.WriteNumber(z_key, file.size);
                json.WriteString(p_key, file.priority ? "1" : "0");
                json.WriteEndObject();
            }
            json.WriteEndArray();
            json.WriteEndObject();
        }
        return memory.ToArray();
    }

    static string Text(JsonElement entry, string key) => entry.GetProperty(key).ToString();

    static uint Number(JsonElement entry, string key) => uint.Parse(Text(entry, key), CultureInfo.InvariantCulture);

    void Clear()
    {
        fileInfoDict = [];
        fileCount = fileTotalByte = fileSpaceUsageByte = 0;
    }

    void Add(JsonElement entry)
    {
        var path = Text(entry, u_key);
        if (!FileUtils.isSafeRelativePath(path))
        {
            LoggerHelper.Error($"the file list contains \"{path}\", which is not a path inside the save folder");
            return;
        }
        var file = new VersionFile
        {
            version = Text(entry, v_key),
            spaceSize = Number(entry, s_key),
            priority = entry.TryGetProperty(p_key, out var priority) && priority.ToString() == "1",
            size = entry.TryGetProperty(z_key, out _) ? Number(entry, z_key) : 0,
        };
        fileInfoDict[path] = file;
        fileCount++;
        fileTotalByte += file.size;
        fileSpaceUsageByte += file.spaceSize;
    }
}
