using System.Text.Json;
using Engine;

namespace StandIn;

/// <summary>
/// Everything that the servers save: JSON documents in a database. The changes of a request are saved completely or not at all, even if the process
/// ends in the middle.
/// </summary>
public sealed class Store : IDisposable
{
    internal const string RestoredNotice = "MAIL_MENDED", SecondGameNotice = "MAIL_SECOND_GAME";

    const UnixFileMode OwnerOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    readonly Dictionary<string, Document> documents = [];

    /// <summary>The documents that the current request has read and may have changed.</summary>
    readonly HashSet<Document> used = [];
    readonly HashSet<Document> deferredDocuments = [];

    /// <param name="survivesPowerCuts">Whether to wait until each change is on the disk. If false, changes survive a crash of the servers, but the
    /// latest ones may be lost in a power cut.</param>
    public Store(string folder, bool survivesPowerCuts = true, Action<string>? log = null)
    {
        PathConflicts.UnblockFolderPath(folder);
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, OwnerOnly);
        Database = new Database(folder, survivesPowerCuts, log);
        try
        {
            Notice = SavedFiles.TakeOver(folder, Database, log) ?? (Database.WasRestored ? RestoredNotice : null);
        }
        catch
        {
            Database.Dispose();
            throw;
        }
    }

    /// <summary>The key of the mail that tells the players what happened to their saved game when the servers started. Null if nothing did.</summary>
    public string? Notice { get; }

    /// <summary>Whether an older copy had to replace damaged data when the servers started.</summary>
    public bool WasRestored => Notice == RestoredNotice;

    internal Database Database { get; }

    /// <summary>Whether a document exists. The name may come from a request and be invalid.</summary>
    public bool Has(string name) => Database.Documents.ContainsKey(name);

    /// <param name="start">The first part of the names, such as "roles/". Empty for all documents.</param>
    public string[] FindNames(string start) => [.. Database.Documents.Keys.Where(name => name.StartsWith(start, StringComparison.Ordinal))];

    /// <summary>Returns a document that can be read and changed. Creates it if it does not exist.</summary>
    public T Get<T>(string name) where T : class, new() => Load<T>(name, used);

    /// <summary>Like <see cref="Get{T}"/>, but changes are only saved together with changes of other documents. For data of little value.</summary>
    public T GetDeferred<T>(string name) where T : class, new() => Load<T>(name, deferredDocuments);

    T Load<T>(string name, HashSet<Document> tracked) where T : class, new()
    {
        if (!documents.TryGetValue(name, out var document))
        {
            var text = Database.Documents.GetValueOrDefault(name);
            // Remembers the text of the empty document, so that the new document is only saved once its text is different.
            documents[name] = document = text is null ? new Document(name, new T(), DocumentFormat.Write(new T())) : new Document(name, DocumentFormat.Read<T>(text, name), text);
        }
        tracked.Add(document);
        return (T)document.Value;
    }

    /// <summary>Deletes documents immediately and permanently.</summary>
    public void Erase(IReadOnlyCollection<string> names)
    {
        if (names.Count == 0) return;
        Database.Write(names.ToDictionary(static name => name, static _ => (byte[]?)null));
        Database.EraseRemains();
        foreach (var name in names)
        {
            if (!documents.Remove(name, out var document)) continue;
            used.Remove(document);
            deferredDocuments.Remove(document);
        }
    }

    /// <summary>Saves all changes since the last call.</summary>
    /// <exception cref="IOException">The changes could not be saved and must be undone.</exception>
    public void Save()
    {
        var changed = ChangedDocuments(used);
        if (changed.Count > 0)
        {
            changed.AddRange(ChangedDocuments(deferredDocuments.Except(used)));
            Database.Write(changed.ToDictionary(static change => change.Document.Name, static change => (byte[]?)change.Text));
            foreach (var (document, text) in changed) document.Text = text;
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

    public void Dispose() => Database.Dispose();

    /// <summary>Whether the error comes from a damaged document, not from the game's content.</summary>
    internal static bool IsDamagedData(Exception e) => e is InvalidDataException { InnerException: JsonException };

    /// <summary>Runs an action and ignores damaged data, so that one player's damaged document does not affect others.</summary>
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

    static List<(Document Document, byte[] Text)> ChangedDocuments(IEnumerable<Document> documents) =>
        [.. documents.Select(document => (document, Text: DocumentFormat.Write(document.Value))).Where(change => !change.Text.AsSpan().SequenceEqual(change.document.Text))];

    sealed class Document(string name, object value, byte[] text)
    {
        public string Name => name;
        public object Value => value;
        public byte[] Text { get; set; } = text;
    }
}
