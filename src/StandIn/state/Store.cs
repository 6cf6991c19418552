using System.Security.Cryptography;
using System.Text.Json;
using Engine;

namespace StandIn;

/// <summary>
/// Everything that the servers save: documents, each in a JSON file. The changes of a request are saved completely or not at all, even if the process
/// ends in the middle.
/// </summary>
public sealed class Store
{
    /// <summary>
    /// The journal: a file with the new texts of all documents that are being saved. It is deleted once each text is in its document's own file.
    /// </summary>
    const string Journal = "journal";

    /// <summary>
    /// The journal's key for the digests of the documents from before the save. The digests show whether a document has changed since the journal was
    /// written.
    /// </summary>
    const string ReplacedDigestsKey = "journal-replaced";
    const string FileExtension = ".json";

    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly string folder;
    readonly bool isDurable;
    readonly Dictionary<string, Document> documents = [];

    /// <summary>The documents that the current request has read and may have changed.</summary>
    readonly HashSet<Document> used = [];
    readonly HashSet<Document> deferredDocuments = [];

    /// <summary>The names of documents that were restored from a slightly older copy, because their files were damaged.</summary>
    public List<string> RestoredDocuments { get; } = [];

    /// <summary>
    /// Whether a save was interrupted after the journal was written, but before all changed documents were written to their own files. Only a restart
    /// can complete the save.
    /// </summary>
    public bool HasUnfinishedSave { get; private set; }

    /// <param name="survivesPowerCuts">Whether to wait until each change is on the disk. If false, changes survive a crash of the servers, but may be
    /// lost in a power cut.</param>
    public Store(string folder, bool survivesPowerCuts = true)
    {
        this.isDurable = survivesPowerCuts;
        PathConflicts.UnblockFolderPath(folder);
        this.folder = (OperatingSystem.IsWindows() ? Directory.CreateDirectory(folder) : Directory.CreateDirectory(folder, OwnerOnly)).FullName;
        if (Read(Journal) is { } journal) FinishSave(journal);
    }

    /// <summary>Whether a document exists. The name may come from a request and be invalid.</summary>
    public bool Has(string name) => FileUtils.isSafeRelativePath(name) && PathOf(name) is var path && (File.Exists(path) || File.Exists(path + SafeFile.PreviousSuffix));

    public IEnumerable<string> NamesIn(string part)
    {
        var place = Path.Combine(folder, part);
        return !Directory.Exists(place) ? [] : Directory.EnumerateFileSystemEntries(place).Select(static entry => Path.GetFileName(entry).Split('.')[0]).Distinct();
    }

    /// <summary>Returns a document that can be read and changed. Creates it if it does not exist.</summary>
    public T Get<T>(string name) where T : class, new() => Load<T>(name, used);

    /// <summary>Like <see cref="Get{T}"/>, but starts again with an empty document if the file is damaged. For data of little value.</summary>
    public T GetOrReset<T>(string name) where T : class, new() => Load<T>(name, used, canReset: true);

    /// <summary>Like <see cref="GetOrReset{T}"/>, but changes are only saved together with changes of other documents.</summary>
    public T GetDeferred<T>(string name) where T : class, new() => Load<T>(name, deferredDocuments, canReset: true);

    T Load<T>(string name, HashSet<Document> tracked, bool canReset = false) where T : class, new()
    {
        if (!documents.TryGetValue(name, out var document))
        {
            var (text, value) = ReadOrRestore<T>(name, canReset);
            // Remembers the text of the empty document, so that the new document is only saved once its text is different.
            documents[name] = document = new Document(name, value, text ?? DocumentFormat.Write(new T())) { LastWriteTime = WriteTimeOf(name) };
        }
        tracked.Add(document);
        return (T)document.Value;
    }

    /// <summary>Deletes the documents in a folder permanently. Files that cannot be deleted now are deleted at the next start.</summary>
    /// <param name="kept">The documents that are not deleted.</param>
    public void Erase(string part, params string[] kept)
    {
        foreach (var document in documents.Values.Where(document => document.Name.StartsWith(part + "/", StringComparison.Ordinal) && !IsKept(document.Name)).ToArray())
        {
            documents.Remove(document.Name);
            used.Remove(document);
            deferredDocuments.Remove(document);
        }
        foreach (var file in Directory.GetFiles(Path.Combine(folder, part)).Where(file => !IsKept(file))) SafeFile.Attempt(() => File.Delete(file));

        bool IsKept(string name) => kept.Contains(Path.GetFileName(name).Split('.')[0]);
    }

    /// <summary>
    /// Removes documents from memory if their files have become newer. The player may have continued on another machine, from which a cloud service
    /// has copied the files. The old data in memory must not overwrite that progress.
    /// </summary>
    public void DropStaleDocuments()
    {
        foreach (var document in documents.Values.Where(HasNewerFile).ToArray())
        {
            documents.Remove(document.Name);
            deferredDocuments.Remove(document);
        }
    }

    /// <summary>Whether the file of a loaded document has newer content. False if the file is older, damaged or missing.</summary>
    bool HasNewerFile(Document document)
    {
        var written = WriteTimeOf(document.Name);
        if (written <= document.LastWriteTime) return false;
        var newer = Read(document.Name);
        document.LastWriteTime = written;
        return newer is { } text && !text.AsSpan().SequenceEqual(document.Text) && DocumentFormat.IsCompleteJson(text);
    }

    DateTime WriteTimeOf(string name)
    {
        DateTime time = default;
        SafeFile.Attempt(() => time = File.GetLastWriteTimeUtc(PathOf(name)));
        return time;
    }

    /// <summary>Saves all changes since the last call.</summary>
    /// <exception cref="IOException">The changes could not be saved and must be undone.</exception>
    public void Save()
    {
        if (HasUnfinishedSave) throw new IOException("The servers must be restarted to finish an earlier change");
        var changed = ChangedDocuments(used);
        if (changed.Count > 0)
        {
            changed.AddRange(ChangedDocuments(deferredDocuments));
            Write(changed);
            foreach (var (document, text) in changed) (document.Text, document.LastWriteTime) = (text, WriteTimeOf(document.Name));
            deferredDocuments.Clear();
        }
        used.Clear();
    }

    /// <summary>Undoes the changes since the last save.</summary>
    /// <param name="includeDeferred">Whether to also undo changes to documents from <see cref="GetDeferred{T}"/>.</param>
    public void Undo(bool includeDeferred = false)
    {
        Unload(used);
        if (includeDeferred) Unload(deferredDocuments);
    }

    void Unload(HashSet<Document> changed)
    {
        foreach (var document in changed) documents.Remove(document.Name);
        changed.Clear();
    }

    /// <summary>
    /// Completes a save that the previous process has begun. Deletes the journal if it is damaged, since the servers could not start otherwise.
    /// </summary>
    void FinishSave(byte[] journal)
    {
        try
        {
            var texts = DocumentFormat.Read<Dictionary<string, byte[]>>(journal, PathOf(Journal));
            var replaced = texts.Remove(ReplacedDigestsKey, out var digests) ? DocumentFormat.Read<Dictionary<string, byte[]>>(digests, PathOf(Journal)) : [];
            // Ignores the journal if its save was completed long ago. Cloud services and backups can bring back such an old journal.
            if (texts.Any(each => replaced.TryGetValue(each.Key, out var digest) && HasChangedSince(each.Key, digest, each.Value))) texts.Clear();
            WriteFiles(texts);
        }
        catch (InvalidDataException)
        {
            PathConflicts.UnblockFilePath(PathOf(Journal));
            SafeFile.Delete(PathOf(Journal));
            RestoredDocuments.Add(Journal);
        }
    }

    /// <summary>Whether a document has changed since the journal was written: it contains neither the replaced text nor the new one.</summary>
    bool HasChangedSince(string name, byte[] replaced, byte[] brought) =>
        Read(name) is { } text && DocumentFormat.IsCompleteJson(text) && !text.AsSpan().SequenceEqual(brought) && !SHA256.HashData(text).AsSpan().SequenceEqual(replaced);

    void Write(List<(Document Document, byte[] Text)> changed)
    {
        var texts = changed.ToDictionary(change => change.Document.Name, change => change.Text);
        if (texts.Count == 1)
        {
            WriteFiles(texts);
            return;
        }
        var replaced = JsonSerializer.SerializeToUtf8Bytes(changed.ToDictionary(change => change.Document.Name, change => SHA256.HashData(change.Document.Text)));
        Prepare(Journal, JsonSerializer.SerializeToUtf8Bytes(new Dictionary<string, byte[]>(texts) { [ReplacedDigestsKey] = replaced }));
        SafeFile.Complete(PathOf(Journal));
        // Marks the save as unfinished. From here on, the save cannot be undone: if the servers crash before the save is complete, their next start
        // completes the save.
        HasUnfinishedSave = true;
        WriteFiles(texts);
        HasUnfinishedSave = false;
    }

    void WriteFiles(Dictionary<string, byte[]> texts)
    {
        // Writes all new files before replacing the first old one. This way, virus scanners check all new files at the same time, and not one after
        // another.
        foreach (var (name, text) in texts) Prepare(name, text);
        foreach (var name in texts.Keys) SafeFile.Complete(PathOf(name), keepsPrevious: true);
        SafeFile.Delete(PathOf(Journal));
    }

    /// <summary>
    /// Reads a document's file. Returns null if the file does not exist. Returns an empty text if the file cannot be read: an empty text counts as
    /// damaged, so the file is not replaced by a new document.
    /// </summary>
    /// <param name="ending"><see cref="SafeFile.PreviousSuffix"/> for the previous version of the file.</param>
    /// <exception cref="IOException">Another program uses the file. The file may be undamaged, so its previous version must not replace it.</exception>
    byte[]? Read(string name, string ending = "")
    {
        var path = PathOf(name) + ending;
        // Returns immediately if a folder is in the file's place, since retrying would not help.
        if (Directory.Exists(path)) return [];
        try
        {
            return SafeFile.Read(path);
        }
        catch (Exception e) when (e is FileNotFoundException or DirectoryNotFoundException)
        {
            return PathConflicts.IsBelowBrokenLink(path, folder) ? [] : null;
        }
        catch (IOException e) when (!SafeFile.IsInUse(e))
        {
            return [];
        }
    }

    void Prepare(string name, byte[] text)
    {
        MakeWayForFolder(Path.GetDirectoryName(PathOf(name))!);
        SafeFile.Prepare(PathOf(name), file => file.Write(text), survivesPowerCuts: isDurable);
    }

    /// <summary>
    /// If a file exists at the path where the document's folder should be, moves the file out of the way. Does the same for the folders above.
    /// </summary>
    void MakeWayForFolder(string path)
    {
        if (Directory.Exists(path)) return;
        if (path.Length > folder.Length) MakeWayForFolder(Path.GetDirectoryName(path)!);
        PathConflicts.UnblockFolderPath(path);
    }

    /// <summary>
    /// Returns the path of a document's file. A name cannot lead out of the folder. Links can, since players may keep their data on another disk.
    /// </summary>
    string PathOf(string name) => FileUtils.isSafeRelativePath(name) ? Path.Combine(folder, name + FileExtension) : throw new ArgumentException($"\"{name}\" is not a valid document name");

    /// <summary>Whether the error comes from a damaged file of the servers, not from the game's content.</summary>
    internal static bool IsDamagedData(Exception e) => e is InvalidDataException { InnerException: JsonException };

    /// <summary>Runs an action and ignores damaged data, so that one player's damaged file does not affect others.</summary>
    /// <param name="log">Receives the error. Null if the same data is read often, since the log would repeat the error each time.</param>
    internal static void SkipIfDamaged(Action work, Action<string>? log = null)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is InvalidDataException or Refusal)
        {
            log?.Invoke($"Damaged data was skipped: {e}");
        }
    }

    /// <summary>Reads a document. Restores its previous version if the file is damaged or missing.</summary>
    (byte[]? Text, T Value) ReadOrRestore<T>(string name, bool canReset) where T : class, new()
    {
        if (Read(name) is not { } text) return (canReset ? null : TryRestore<T>(name)) ?? (null, new T());
        try
        {
            return (text, DocumentFormat.Read<T>(text, PathOf(name)));
        }
        catch (InvalidDataException)
        {
            if (canReset) return (text, new T());
            if (TryRestore<T>(name) is { } restored) return restored;
            throw;
        }
    }

    (byte[]? Text, T Value)? TryRestore<T>(string name) where T : class, new()
    {
        if (Read(name, SafeFile.PreviousSuffix) is not { } text) return null;
        try
        {
            var value = DocumentFormat.Read<T>(text, PathOf(name));
            SafeFile.Write(PathOf(name), file => file.Write(text));
            RestoredDocuments.Add(name);
            return (text, value);
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    static List<(Document Document, byte[] Text)> ChangedDocuments(HashSet<Document> documents) =>
        [.. documents.Select(document => (document, Text: DocumentFormat.Write(document.Value))).Where(change => !change.Text.AsSpan().SequenceEqual(change.document.Text))];

    sealed class Document(string name, object value, byte[] text)
    {
        public string Name => name;
        public object Value => value;
        public byte[] Text { get; set; } = text;
        public DateTime LastWriteTime { get; set; }
    }
}
