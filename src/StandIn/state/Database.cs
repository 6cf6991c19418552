using System.Data;
using System.Diagnostics;
using Engine;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace StandIn;

/// <summary>
/// The SQLite database with all saved documents, and its backup. Only one process can open it at a time. Errors are the same as those of
/// <see cref="SafeFile"/>, since players get a message for each.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>The first part of the names of all files that belong to the database.</summary>
    public const string Name = "game.";

    const string FileName = Name + "db", BackupName = Name + "backup.db";

    /// <summary>The time in seconds for which to wait if another program has locked the file, for example a virus scanner.</summary>
    const int LockTimeout = 3;

    static readonly TimeSpan backupInterval = TimeSpan.FromMinutes(10);

    readonly string path, backupPath;
    readonly SqliteCommand read, write, delete;
    readonly Stopwatch sinceBackup = Stopwatch.StartNew();

    /// <summary>Opens the database in a folder. Creates it if necessary. If it is damaged, replaces it by its backup.</summary>
    /// <param name="survivesPowerCuts">See <see cref="Store"/>.</param>
    public Database(string folder, bool survivesPowerCuts)
    {
        (path, backupPath) = (Path.Combine(folder, FileName), Path.Combine(folder, BackupName));
        // The link may lead to a disk that will be connected again. A new game must not take the place of the one on that disk.
        if (PathConflicts.IsBrokenLink(path)) throw new IOException($"{path} leads to a file that does not exist");
        PathConflicts.UnblockFilePath(path);
        var isIntact = IsIntact(path);
        // An empty database is replaced, too, since virus scanners remove files, and power cuts empty them.
        WasRestored = isIntact != true && IsIntact(backupPath) == true;
        if (WasRestored || isIntact == false) MoveAside();
        if (WasRestored) SafeFile.Write(path, file => file.Write(File.ReadAllBytes(backupPath)), survivesPowerCuts: true);
        // With "NORMAL", a power cut undoes the latest changes, but does not damage the file. Only macOS knows "fullfsync", and needs it for "FULL".
        Connection = Open(path, $"""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = {(survivesPowerCuts ? "FULL" : "NORMAL")};
            PRAGMA fullfsync = {survivesPowerCuts};
            CREATE TABLE IF NOT EXISTS documents (name TEXT PRIMARY KEY, text TEXT NOT NULL) WITHOUT ROWID;
            """);
        read = Prepare("SELECT text FROM documents WHERE name = $name");
        write = Prepare("REPLACE INTO documents VALUES ($name, CAST($text AS TEXT))");
        write.Parameters.Add("$text", SqliteType.Blob);
        delete = Prepare("DELETE FROM documents WHERE name = $name");
    }

    /// <summary>Whether the file was damaged or missing, and its backup has replaced it.</summary>
    public bool WasRestored { get; }

    internal SqliteConnection Connection { get; }

    public byte[]? Read(string name) => Try(() =>
    {
        read.Parameters[0].Value = name;
        using var row = read.ExecuteReader();
        return row.Read() ? row.GetFieldValue<byte[]>(0) : null;
    });

    /// <param name="start">The first part of the names, such as "roles/". Empty for all documents.</param>
    public string[] FindNames(string start) => Try(() =>
    {
        using var query = Connection.CreateCommand();
        query.CommandText = "SELECT name FROM documents WHERE substr(name, 1, length($start)) = $start";
        query.Parameters.AddWithValue("$start", start);
        using var row = query.ExecuteReader();
        List<string> names = [];
        while (row.Read()) names.Add(row.GetString(0));
        return names.ToArray();
    });

    /// <summary>Saves documents, all of them or none. Deletes those whose text is null.</summary>
    public void Write(IEnumerable<(string Name, byte[]? Text)> documents)
    {
        Try(() =>
        {
            using var change = Connection.BeginTransaction();
            foreach (var (name, text) in documents)
            {
                var command = text is null ? delete : write;
                (command.Transaction, command.Parameters[0].Value) = (change, name);
                if (text is not null) command.Parameters[1].Value = text;
                command.ExecuteNonQuery();
            }
            change.Commit();
            return true;
        });
        if (sinceBackup.Elapsed > backupInterval) BackUp();
    }

    public void Dispose()
    {
        if (Connection.State == ConnectionState.Closed) return;
        BackUp();
        // Empties the file with the latest changes. If a cloud service has replaced the database meanwhile, SQLite would keep this file, and the next
        // start would apply its changes to the wrong database.
        Attempt(() => Execute("PRAGMA wal_checkpoint(TRUNCATE)"));
        Connection.Dispose();
    }

    /// <summary>
    /// Copies the database, which takes a few milliseconds. If this fails, for example because the disk is full, the previous backup stays.
    /// </summary>
    public void BackUp()
    {
        sinceBackup.Restart();
        var copy = backupPath + ".new";
        Attempt(() =>
        {
            SafeFile.Delete(copy);
            Execute("VACUUM INTO $path", ("$path", copy));
            if (IsIntact(copy) == true) SafeFile.Move(copy, backupPath);
        });
        SafeFile.Attempt(() => File.Delete(copy));
    }

    static SqliteConnection Open(string path, string setup = "") => Try(() =>
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = LockTimeout }.ToString());
        try
        {
            connection.Open();
            using var command = connection.CreateCommand();
            // Without the exclusive lock, the journal mode "WAL" would not work on network shares.
            command.CommandText = "PRAGMA locking_mode = EXCLUSIVE;" + setup;
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    });

    /// <summary>Whether all documents in a database can be read. Null if there are none.</summary>
    static bool? IsIntact(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            using var connection = Open(path);
            using var check = connection.CreateCommand();
            check.CommandText = "SELECT (SELECT quick_check FROM pragma_quick_check) = 'ok' AND (SELECT min(json_valid(text)) FROM documents)";
            return Try(check.ExecuteScalar) is long result ? result == 1 : null;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Keeps the damaged database under another name, together with the file of its latest changes.</summary>
    void MoveAside()
    {
        foreach (var file in (string[])[path, path + "-wal"])
            if (File.Exists(file)) PathConflicts.MoveAside(file);
    }

    void Execute(string statement, params (string Name, object Value)[] values) => Try(() =>
    {
        using var command = Connection.CreateCommand();
        command.CommandText = statement;
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value);
        return command.ExecuteNonQuery();
    });

    SqliteCommand Prepare(string statement)
    {
        var command = Connection.CreateCommand();
        command.CommandText = statement;
        command.Parameters.Add("$name", SqliteType.Text);
        return command;
    }

    /// <summary>Runs an operation that may fail without harm, even if the database is damaged.</summary>
    static void Attempt(Action work)
    {
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
        }
    }

    /// <summary>Runs an operation on the database. Converts its errors to those of other files.</summary>
    static T Try<T>(Func<T> work)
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
                raw.SQLITE_IOERR when e.SqliteExtendedErrorCode == raw.SQLITE_IOERR_READ => new InvalidDataException(e.Message, e),
                raw.SQLITE_FULL => new IOException(e.Message, diskFull),
                raw.SQLITE_BUSY or raw.SQLITE_LOCKED => new IOException(e.Message, inUse),
                // SQLITE_IOERR has many causes. The most frequent one is a faulty disk that the system has made read-only.
                raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_PERM or raw.SQLITE_IOERR => new IOException(e.Message, accessDenied),
                _ => new IOException(e.Message, e),
            };
        }
    }
}
