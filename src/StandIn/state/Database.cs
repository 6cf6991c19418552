using System.Buffers.Binary;
using System.Data;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace StandIn;

/// <summary>
/// The SQLite database with all saved documents, and its backup. Only one process can open it at a time. All documents are also in memory, so only
/// changes access the file. Errors are the same as those of <see cref="SafeFile"/>, since players get a message for each.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>The first part of the names of all files that belong to the database.</summary>
    public const string Name = "game.";

    const string FileName = Name + "db", BackupName = Name + "backup.db", JournalSuffix = "-journal";

    /// <summary>The time in seconds for which to wait if another program has locked the file, for example a virus scanner.</summary>
    const int LockTimeout = 3;

    static readonly TimeSpan backupInterval = TimeSpan.FromMinutes(10);

    readonly string path, journalPath, backupPath;
    readonly Action<string>? log;
    readonly Dictionary<string, byte[]> documents;

    /// <summary>
    /// The restored documents until the first change, which also saves them. If the process ends before that, the next process restores them again,
    /// and can tell the players.
    /// </summary>
    IReadOnlyDictionary<string, byte[]?> unsaved = new Dictionary<string, byte[]?>();

    /// <summary>
    /// The checksum of all documents. The database stores it as its "user_version". Without it, damaged documents could go unnoticed until they are
    /// needed, and lock a player out.
    /// </summary>
    int checksum;

    /// <summary>
    /// The time of the next backup, in milliseconds since the system started. The first change causes a backup, because the old one belongs to another
    /// game if the player has replaced the database.
    /// </summary>
    long nextBackupTime;

    /// <summary>Opens the database in a folder. Creates it if necessary. If it is damaged, replaces it by its backup.</summary>
    /// <param name="survivesPowerCuts">See <see cref="Store"/>.</param>
    public Database(string folder, bool survivesPowerCuts, Action<string>? log = null)
    {
        this.log = log;
        (path, backupPath) = (Path.Combine(folder, FileName), Path.Combine(folder, BackupName));
        // The link may lead to a disk that will be connected again. A new game must not take the place of the one on that disk.
        if (PathConflicts.IsBrokenLink(path)) throw new IOException($"{path} leads to a file that does not exist");
        // If the file is a link, SQLite keeps the journal next to its target.
        journalPath = (new FileInfo(path) is { LinkTarget: not null } link ? link.ResolveLinkTarget(returnFinalTarget: true)!.FullName : path) + JournalSuffix;
        foreach (var file in (string[])[path, journalPath]) PathConflicts.UnblockFilePath(file);
        // Deletes the journal of an interrupted change if the database is complete without it. The journal may belong to a game that the player has
        // replaced with this one, and would bring back parts of the replaced game.
        var found = Read(path, ignoresJournal: true);
        if (found is not { Count: > 0 }) found = Read(path);
        else if (HasInterruptedChange(path)) SafeFile.Delete(journalPath);
        // An empty database is replaced, too, since virus scanners remove files, and power cuts empty them.
        var backup = found is { Count: > 0 } ? null : Read(backupPath);
        WasRestored = backup is { Count: > 0 };
        documents = (WasRestored ? backup : found) ?? [];
        if (WasRestored) unsaved = documents!;
        checksum = ChecksumOf(documents);
        var isLost = found is null && !WasRestored && Array.Exists([path, backupPath], static file => new FileInfo(file) is { Exists: true, Length: > 0 });
        if (found is null) MoveAside();
        // Only the first start fails. The player can still copy another backup into the folder before a new game begins.
        if (isLost) throw new SavedGameLostException($"{path} and its backup are damaged");
        if (WasRestored) log?.Invoke($"THE BACKUP IS USED, since {path} is damaged or missing");
        Connection = Create(path, survivesPowerCuts);
    }

    /// <summary>Whether the file was damaged or missing, and its backup has replaced it.</summary>
    public bool WasRestored { get; }

    /// <summary>The texts of all saved documents, by name.</summary>
    public IReadOnlyDictionary<string, byte[]> Documents => documents;

    internal SqliteConnection Connection { get; }

    /// <summary>Saves documents, all of them or none.</summary>
    /// <param name="changes">The texts by name. Null deletes a document.</param>
    public void Write(IReadOnlyDictionary<string, byte[]?> changes)
    {
        var next = checksum;
        foreach (var (name, text) in changes) next ^= ChecksumOf(name, documents.GetValueOrDefault(name)) ^ ChecksumOf(name, text);
        Write(Connection, [.. unsaved, .. changes], next);
        unsaved = new Dictionary<string, byte[]?>();
        foreach (var (name, text) in changes)
        {
            if (text is null) documents.Remove(name);
            else documents[name] = text;
        }
        checksum = next;
        // If the file has been deleted while it is open, changes would be lost in a crash. From then on, each change is saved in the backup.
        if (Environment.TickCount64 >= nextBackupTime || !File.Exists(path)) BackUp();
    }

    /// <summary>
    /// Removes what is left of deleted documents. SQLite only marks their place in the file as free, and keeps a copy in the journal. Fails without harm
    /// on a full disk.
    /// </summary>
    public void EraseRemains() =>
        SafeFile.Attempt(() => Try(Connection, () => Execute(Connection, "PRAGMA journal_size_limit = 0; VACUUM; PRAGMA journal_size_limit = -1")));

    public void Dispose()
    {
        if (Connection.State == ConnectionState.Closed) return;
        BackUp();
        Connection.Dispose();
    }

    /// <summary>
    /// Replaces the backup, which takes a few milliseconds. If this fails, for example because the disk is full, logs the reason and keeps the previous
    /// backup. Writes the documents from memory, since the file may have been damaged while the servers were running.
    /// </summary>
    void BackUp()
    {
        nextBackupTime = Environment.TickCount64 + (long)backupInterval.TotalMilliseconds;
        var copy = backupPath + ".new";
        try
        {
            SafeFile.Delete(copy);
            using (var connection = Create(copy, survivesPowerCuts: false)) Write(connection, documents!, checksum);
            SafeFile.Move(copy, backupPath);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            log?.Invoke($"THE BACKUP CANNOT BE SAVED in {backupPath}: {e.Message}");
        }
        foreach (var rest in (string[])[copy, copy + JournalSuffix]) SafeFile.Attempt(() => File.Delete(rest));
    }

    /// <summary>Returns all documents in a database, or null if it is missing or damaged.</summary>
    /// <param name="ignoresJournal">Whether to read the file as it is. Otherwise, an interrupted change is first undone.</param>
    static Dictionary<string, byte[]>? Read(string path, bool ignoresJournal = false)
    {
        if (!File.Exists(path)) return null;
        try
        {
            using var connection = Open(ignoresJournal ? $"file:{Uri.EscapeDataString(path)}?immutable=1" : path);
            return Try(connection, () =>
            {
                if (Execute(connection, "PRAGMA quick_check") is not "ok") return null;
                using var query = connection.CreateCommand();
                query.CommandText = "SELECT name, text FROM documents";
                using var row = query.ExecuteReader();
                Dictionary<string, byte[]> found = [];
                while (row.Read()) found[row.GetString(0)] = row.GetFieldValue<byte[]>(1);
                // The checksum is 0 if somebody has changed the documents by hand.
                return Execute(connection, "PRAGMA user_version") is long and not 0 and var expected && expected != ChecksumOf(found) ? null : found;
            });
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>
    /// Whether the journal contains a change that was interrupted and that the next process would undo. False if another process is making this change
    /// at the moment.
    /// </summary>
    static bool HasInterruptedChange(string path)
    {
        using var connection = new SqliteConnection(ConnectionText(path, SqliteOpenMode.ReadOnly));
        return Try(connection, () =>
        {
            try
            {
                connection.Open();
                Execute(connection, "PRAGMA schema_version");
                return false;
            }
            // SQLite only reports this error if no other process has locked the file for a change.
            catch (SqliteException e) when (e.SqliteExtendedErrorCode == raw.SQLITE_READONLY_ROLLBACK)
            {
                return true;
            }
        });
    }

    /// <summary>Opens a database for changes. Creates it if necessary.</summary>
    static SqliteConnection Create(string path, bool survivesPowerCuts) => Open(path, $"""
        -- Unlike "WAL", "PERSIST" keeps all changes in one file, so that players can copy or replace a saved game even after a crash.
        PRAGMA journal_mode = PERSIST;
        PRAGMA synchronous = {(survivesPowerCuts ? "FULL" : "OFF")};
        -- Only macOS knows this setting, and needs it for "FULL".
        PRAGMA fullfsync = {survivesPowerCuts};
        -- Keeps other processes out from now on.
        BEGIN EXCLUSIVE;
        CREATE TABLE IF NOT EXISTS documents (name TEXT PRIMARY KEY, text TEXT NOT NULL) WITHOUT ROWID;
        COMMIT;
        """);

    static SqliteConnection Open(string path, string setup = "")
    {
        var connection = new SqliteConnection(ConnectionText(path, SqliteOpenMode.ReadWriteCreate));
        try
        {
            return Try(connection, () =>
            {
                connection.Open();
                Execute(connection, "PRAGMA locking_mode = EXCLUSIVE;" + setup);
                return connection;
            });
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    static string ConnectionText(string path, SqliteOpenMode mode) =>
        new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = LockTimeout }.ToString();

    static void Write(SqliteConnection connection, IEnumerable<KeyValuePair<string, byte[]?>> changes, int checksum) => Try(connection, () =>
    {
        using var transaction = connection.BeginTransaction();
        using SqliteCommand write = connection.CreateCommand(), delete = connection.CreateCommand();
        write.CommandText = "REPLACE INTO documents (name, text) VALUES ($name, CAST($text AS TEXT))";
        delete.CommandText = "DELETE FROM documents WHERE name = $name";
        foreach (var (name, text) in changes)
        {
            var command = text is null ? delete : write;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$name", name);
            if (text is not null) command.Parameters.AddWithValue("$text", text);
            command.ExecuteNonQuery();
        }
        Execute(connection, $"PRAGMA user_version = {checksum}");
        transaction.Commit();
        return true;
    });

    /// <summary>Runs statements, and returns the first result.</summary>
    static object? Execute(SqliteConnection connection, string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        using var results = command.ExecuteReader();
        var first = results.Read() ? results.GetValue(0) : null;
        // Without this loop, errors of later statements would be ignored.
        while (results.NextResult()) { }
        return first;
    }

    static int ChecksumOf(Dictionary<string, byte[]> documents) =>
        documents.Aggregate(0, static (sum, document) => sum ^ ChecksumOf(document.Key, document.Value));

    static int ChecksumOf(string name, byte[]? text) =>
        text is null ? 0 : BinaryPrimitives.ReadInt32LittleEndian(SHA256.HashData([.. Encoding.UTF8.GetBytes(name), .. text]));

    /// <summary>
    /// Keeps the damaged database under another name, together with the file that can undo an interrupted change. If the backup is damaged, too, also
    /// keeps the backup.
    /// </summary>
    void MoveAside()
    {
        foreach (var file in (string[])[path, journalPath, .. WasRestored ? (string[])[] : [backupPath]])
            if (File.Exists(file)) PathConflicts.MoveAside(file);
    }

    /// <summary>Runs an operation on a database. Converts its errors to those of other files.</summary>
    static T Try<T>(SqliteConnection connection, Func<T> work)
    {
        const int diskFull = unchecked((int)0x80070070), accessDenied = unchecked((int)0x80070005), inUse = unchecked((int)0x80070020);
        try
        {
            return work();
        }
        catch (SqliteException e)
        {
            throw e.SqliteErrorCode switch
            {
                // SQLITE_ERROR means that the table is missing.
                raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB or raw.SQLITE_ERROR => new InvalidDataException(e.Message, e),
                raw.SQLITE_IOERR when e.SqliteExtendedErrorCode is raw.SQLITE_IOERR_READ or raw.SQLITE_IOERR_SHORT_READ => new InvalidDataException(e.Message, e),
                raw.SQLITE_CANTOPEN when IsTooLong(connection.DataSource) => new PathTooLongException($"The path {connection.DataSource} is too long"),
                raw.SQLITE_FULL => new IOException(e.Message, diskFull),
                raw.SQLITE_IOERR or raw.SQLITE_CANTOPEN when SystemErrorOf(connection, e) is var cause && SafeFile.IsDiskFull(cause) => cause,
                raw.SQLITE_BUSY or raw.SQLITE_LOCKED => new IOException(e.Message, inUse),
                // SQLITE_IOERR has many causes. The most frequent one is a faulty disk that the system has made read-only.
                raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM or raw.SQLITE_IOERR => new IOException(e.Message, accessDenied),
                _ => new IOException(e.Message, e),
            };
        }
    }

    /// <summary>Whether a path exceeds the limits of SQLite, which are lower than those of most systems. The path of the journal must fit, too.</summary>
    static bool IsTooLong(string path) =>
        OperatingSystem.IsWindows() ? path.Length + JournalSuffix.Length >= 260 : Encoding.UTF8.GetByteCount(path + JournalSuffix) > 512;

    /// <summary>Returns the system's error. SQLite itself does not distinguish a used-up disk quota from a faulty disk.</summary>
    static IOException SystemErrorOf(SqliteConnection connection, SqliteException e) =>
        new(e.Message, connection.Handle is { } database ? sqlite3_system_errno(database) : 0);

    [DllImport("e_sqlite3")]
    static extern int sqlite3_system_errno(sqlite3 database);
}
