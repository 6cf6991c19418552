using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace StandIn;

/// <summary>
/// All that the servers keep: documents, each a JSON file. What one request changes is stored as a whole or not at all,
/// also when the process ends in the middle of it.
/// </summary>
public sealed class Store
{
    /// <summary>Holds the new texts of several documents until each stands in its own file.</summary>
    const string Journal = "journal";

    /// <summary>In the journal: digests of what its texts replace.</summary>
    const string Replaced = "journal-replaced";
    const string Ending = ".json";
    const string UnfinishedEnding = ".new", PreviousEnding = ".former";

    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    static readonly JsonSerializerOptions form = new() { IncludeFields = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepUnknown } } };

    /// <summary>What documents hold that this game does not know.</summary>
    static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> unknown = [];

    readonly string folder;
    readonly bool survivesPowerCuts;
    readonly Dictionary<string, Document> documents = [];

    /// <summary>What the request under way has looked at, and so may have changed.</summary>
    readonly HashSet<Document> used = [];
    readonly HashSet<Document> notes = [];

    /// <summary>The documents whose files were damaged, and that are a little older now.</summary>
    public List<string> Restored { get; } = [];

    /// <summary>Some files are older than the journal. Only a new start brings them up to it.</summary>
    public bool IsUnfinished { get; private set; }

    /// <param name="survivesPowerCuts">Waits until the disk has each change. Without it only the end of the process is survived.</param>
    public Store(string folder, bool survivesPowerCuts = true)
    {
        this.survivesPowerCuts = survivesPowerCuts;
        Engine.PathConflicts.MakeWayForFolder(folder);
        this.folder = (OperatingSystem.IsWindows() ? Directory.CreateDirectory(folder) : Directory.CreateDirectory(folder, OwnerOnly)).FullName;
        if (Read(Journal) is { } journal) Finish(journal);
    }

    /// <summary>Whether a document of the name has been stored. Names from outside may be anything.</summary>
    public bool Has(string name) => FileUtils.isInnerName(name) && PathOf(name) is var path && (File.Exists(path) || File.Exists(path + PreviousEnding));

    /// <summary>The names of all that lies in a folder.</summary>
    public IEnumerable<string> NamesIn(string part)
    {
        var place = Path.Combine(folder, part);
        return !Directory.Exists(place) ? [] : Directory.EnumerateFileSystemEntries(place).Select(static entry => Path.GetFileName(entry).Split('.')[0]).Distinct();
    }

    /// <summary>A document to read and to change; a fresh one when there is none of the name.</summary>
    public T Get<T>(string name) where T : class, new()
    {
        var document = Open<T>(name);
        used.Add(document);
        return (T)document.Value;
    }

    /// <summary>The same for what is made anew when its file is damaged, since little is lost with it.</summary>
    public T GetSpare<T>(string name) where T : class, new()
    {
        var document = Open<T>(name, isSpare: true);
        used.Add(document);
        return (T)document.Value;
    }

    /// <summary>The same for what is worth storing only when something else is stored, too.</summary>
    public T GetNote<T>(string name) where T : class, new()
    {
        var document = Open<T>(name, isSpare: true);
        notes.Add(document);
        return (T)document.Value;
    }

    /// <summary>Deletes what lies in a folder, for good. What cannot be deleted yet is left to the next start.</summary>
    /// <param name="kept">The documents that stay.</param>
    public void Erase(string part, params string[] kept)
    {
        foreach (var document in documents.Values.Where(document => document.Name.StartsWith(part + "/", StringComparison.Ordinal) && !IsKept(document.Name)).ToArray())
        {
            documents.Remove(document.Name);
            used.Remove(document);
            notes.Remove(document);
        }
        foreach (var file in Directory.GetFiles(Path.Combine(folder, part)).Where(file => !IsKept(file)))
        {
            try
            {
                File.Delete(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                continue;
            }
        }

        bool IsKept(string name) => kept.Contains(Path.GetFileName(name).Split('.')[0]);
    }

    /// <summary>
    /// Lets go of what somebody else has stored anew. A cloud may keep the folder in step with that of another machine, on which the player has gone on:
    /// what this one remembers must not take its place.
    /// </summary>
    public void DropStaleDocuments()
    {
        foreach (var document in documents.Values.Where(HasNewerFile).ToArray())
        {
            documents.Remove(document.Name);
            notes.Remove(document);
        }
    }

    /// <summary>An older file, a damaged one or none gives way to what is remembered.</summary>
    bool HasNewerFile(Document document)
    {
        var written = TimeOf(document.Name);
        if (written <= document.Written) return false;
        document.Written = written;
        return Read(document.Name) is { } text && !text.AsSpan().SequenceEqual(document.Text) && IsSound(text);
    }

    DateTime TimeOf(string name)
    {
        try
        {
            return File.GetLastWriteTimeUtc(PathOf(name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return default;
        }
    }

    /// <summary>Stores what has changed since the last time.</summary>
    /// <exception cref="IOException">It could not be stored and is to be taken back.</exception>
    public void Save()
    {
        if (IsUnfinished) throw new IOException("The servers must start anew to finish an earlier change");
        var changed = Changed(used);
        if (changed.Count > 0)
        {
            changed.AddRange(Changed(notes));
            Write(changed);
            foreach (var (document, text) in changed) (document.Text, document.Written) = (text, TimeOf(document.Name));
            notes.Clear();
        }
        used.Clear();
    }

    /// <summary>Takes back what has changed since the last time.</summary>
    /// <param name="withNotes">Also what was only noted: it may tell of things that did not happen.</param>
    public void Undo(bool withNotes = false)
    {
        Forget(used);
        if (withNotes) Forget(notes);
    }

    void Forget(HashSet<Document> those)
    {
        foreach (var document in those) documents.Remove(document.Name);
        those.Clear();
    }

    Document Open<T>(string name, bool isSpare = false) where T : class, new()
    {
        if (documents.TryGetValue(name, out var document)) return document;
        var (text, value) = Read(name) is { } stored ? ParseOrRestore<T>(name, stored, isSpare) : (isSpare ? null : TryFormer<T>(name)) ?? (null, new T());
        // A fresh document is stored once it differs from any other fresh one.
        return documents[name] = new Document(name, value, text ?? TextOf(new T())) { Written = TimeOf(name) };
    }

    /// <summary>What the servers before these have begun. A journal that the disk has damaged must not keep everybody out.</summary>
    void Finish(byte[] journal)
    {
        try
        {
            var texts = Parse<Dictionary<string, byte[]>>(Journal, journal);
            var replaced = texts.Remove(Replaced, out var digests) ? Parse<Dictionary<string, byte[]>>(Journal, digests) : [];
            // Clouds and backups bring back a journal that was finished long ago.
            if (texts.Any(each => replaced.TryGetValue(each.Key, out var digest) && HasGoneOn(each.Key, digest, each.Value))) texts.Clear();
            Distribute(texts);
        }
        catch (InvalidDataException)
        {
            File.Delete(PathOf(Journal));
            Restored.Add(Journal);
        }
    }

    /// <summary>A document holds neither what a journal replaces nor what it brings.</summary>
    bool HasGoneOn(string name, byte[] replaced, byte[] brought) =>
        Read(name) is { } text && IsSound(text) && !text.AsSpan().SequenceEqual(brought) && !SHA256.HashData(text).AsSpan().SequenceEqual(replaced);

    void Write(List<(Document Document, byte[] Text)> changed)
    {
        var texts = changed.ToDictionary(change => change.Document.Name, change => change.Text);
        if (texts.Count == 1)
        {
            Distribute(texts);
            return;
        }
        var replaced = JsonSerializer.SerializeToUtf8Bytes(changed.ToDictionary(change => change.Document.Name, change => SHA256.HashData(change.Document.Text)));
        WriteBeside(Journal, JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, byte[]>(texts) { [Replaced] = replaced }));
        TakePlace(Journal);
        // From here on the change stands, and a new start would finish it.
        IsUnfinished = true;
        Distribute(texts);
        IsUnfinished = false;
    }

    void Distribute(Dictionary<string, byte[]> texts)
    {
        // Whatever looks into each new file does so with all of them at once.
        foreach (var (name, text) in texts) WriteBeside(name, text);
        foreach (var name in texts.Keys) TakePlace(name);
        Engine.FileRetry.Run(() => File.Delete(PathOf(Journal)));
    }

    /// <summary>None when there is no such file. One that the disk does not give out is damaged, not gone: nothing fresh may take its place.</summary>
    byte[]? Read(string name)
    {
        // A folder in its place does not pass, as what holds a file does.
        if (Directory.Exists(PathOf(name))) return [];
        try
        {
            byte[]? text = null;
            Engine.FileRetry.Run(() => text = File.ReadAllBytes(PathOf(name)));
            return text;
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return Engine.PathConflicts.IsBehindDeadLink(PathOf(name), folder) ? [] : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    void WriteBeside(string name, byte[] text)
    {
        var path = PathOf(name);
        CreateFolder(Path.GetDirectoryName(path)!);
        using (var file = File.Create(path + UnfinishedEnding))
        {
            file.Write(text);
            file.Flush(survivesPowerCuts);
        }
    }

    void CreateFolder(string path)
    {
        if (Directory.Exists(path)) return;
        if (path.Length > folder.Length) CreateFolder(Path.GetDirectoryName(path)!);
        Engine.PathConflicts.MakeWayForFolder(path);
        Directory.CreateDirectory(path);
    }

    /// <summary>Whoever looks finds the old text or the new one.</summary>
    void TakePlace(string name)
    {
        var path = PathOf(name);
        Engine.PathConflicts.MakeWayForFile(path);
        Engine.FileRetry.Replace(path + UnfinishedEnding, path, name == Journal ? null : path + PreviousEnding);
        if (name != Journal) KeepFormer(path);
    }

    /// <summary>Much is stored once and never changed again: that has a second file, too.</summary>
    static void KeepFormer(string path)
    {
        if (File.Exists(path + PreviousEnding)) return;
        try
        {
            File.Copy(path, path + PreviousEnding);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The disk is full. What counts is stored, and the next start tries again: half a file would keep it from that.
            File.Delete(path + PreviousEnding);
        }
    }

    /// <summary>No name leads out of the folder. Links may: some players keep a part of it on another disk.</summary>
    string PathOf(string name) => FileUtils.isInnerName(name) ? Path.Combine(folder, name + Ending) : throw new ArgumentException($"\"{name}\" is no name of a document");

    /// <summary>A file has told so, not the content.</summary>
    internal static bool IsDamage(Exception e) => e is InvalidDataException { InnerException: JsonException };

    static bool IsSound(byte[] text)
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

    T Parse<T>(string name, byte[] text)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, form) ?? throw new JsonException("The document is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{PathOf(name)} cannot be read: {e.Message}", e);
        }
    }

    /// <summary>A damaged file gives way to the one before it, as long as that can be read; so does one that has gone, since nothing stored is ever deleted without the one before it.</summary>
    (byte[]? Text, T Value) ParseOrRestore<T>(string name, byte[] text, bool isSpare) where T : class, new()
    {
        try
        {
            var value = Parse<T>(name, text);
            KeepFormer(PathOf(name));
            return (text, value);
        }
        catch (InvalidDataException)
        {
            if (isSpare) return (text, new T());
            if (TryFormer<T>(name) is { } previous) return previous;
            throw;
        }
    }

    (byte[]? Text, T Value)? TryFormer<T>(string name) where T : class, new()
    {
        var previous = PathOf(name) + PreviousEnding;
        if (!File.Exists(previous)) return null;
        try
        {
            var text = File.ReadAllBytes(previous);
            var value = Parse<T>(name, text);
            Engine.PathConflicts.MakeWayForFile(PathOf(name));
            File.Copy(previous, PathOf(name), overwrite: true);
            Restored.Add(name);
            return (text, value);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    static List<(Document Document, byte[] Text)> Changed(HashSet<Document> documents) =>
        [.. documents.Select(document => (document, Text: TextOf(document.Value))).Where(change => !change.Text.AsSpan().SequenceEqual(change.document.Text))];

    /// <summary>Whoever plays an older game for once finds all that is new in the later one again, as it was.</summary>
    static void KeepUnknown(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsValueType) return;
        var rest = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), "(unknown)");
        rest.IsExtensionData = true;
        rest.Get = static owner => unknown.TryGetValue(owner, out var found) ? found : null;
        rest.Set = static (owner, found) => unknown.AddOrUpdate(owner, (Dictionary<string, JsonElement>)found!);
        type.Properties.Add(rest);
    }

    static byte[] TextOf(object value) => JsonSerializer.SerializeToUtf8Bytes(value, value.GetType(), form);

    sealed class Document(string name, object value, byte[] text)
    {
        public string Name => name;
        public object Value => value;
        /// <summary>As it was stored.</summary>
        public byte[] Text { get; set; } = text;
        /// <summary>When its file was, as the disk says.</summary>
        public DateTime Written { get; set; }
    }
}
