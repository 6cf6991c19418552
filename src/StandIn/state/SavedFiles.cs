using System.Security.Cryptography;
using Engine;

namespace StandIn;

/// <summary>
/// Takes over the saved game of an earlier version of the servers, which saved each document in a JSON file. This happens only once. The files are
/// then moved to a folder of their own.
/// </summary>
static class SavedFiles
{
    const string ArchiveName = "old-files", FileExtension = ".json";

    /// <summary>The file with the new texts of all documents of a save. It only exists if a crash has interrupted this save.</summary>
    const string Journal = "journal";

    /// <summary>
    /// The journal's key for the digests of the documents from before the save. The digests show whether a document has changed since the journal was
    /// written.
    /// </summary>
    const string ReplacedDigestsKey = "journal-replaced";

    /// <summary>The document that exists after the player has been told about a second game in the folder.</summary>
    const string ReportName = "second-game";

    /// <summary>Takes over the files, unless the database already has a player.</summary>
    /// <returns>See <see cref="Store.Notice"/>.</returns>
    public static string? TakeOver(string folder, Database database, Action<string>? log)
    {
        if (!Directory.EnumerateFiles(folder, $"*{FileExtension}").Any())
        {
            // The player has removed the second game. If there is another one later, the player must be able to choose again.
            if (database.Documents.ContainsKey(ReportName)) database.Write(new Dictionary<string, byte[]?> { [ReportName] = null });
            return null;
        }
        if (database.Documents.Keys.Any(static name => name.StartsWith("roles/", StringComparison.Ordinal))) return KeepDatabase(folder, database, log);
        // Parts of the saved game may be on another disk. Without this check, they would be lost if the disk is not connected at the moment.
        if (PathConflicts.HasBrokenLink(folder)) throw new IOException($"{folder} leads to a disk that is not connected");
        var files = Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(folder, file).Replace('\\', '/'));
        var names = files.Where(static file => !file.StartsWith(ArchiveName, StringComparison.Ordinal)).Select(static file => file.Replace(SafeFile.PreviousSuffix, ""))
            .Where(static file => file.EndsWith(FileExtension, StringComparison.Ordinal)).Select(static file => file[..^FileExtension.Length]).Distinct().ToArray();
        var documents = ReadJournal(folder);
        var hasDamage = false;
        foreach (var name in names.Except([Journal, .. documents.Keys]))
        {
            var text = Read(PathOf(folder, name));
            hasDamage |= text is null;
            if ((text ?? Read(PathOf(folder, name) + SafeFile.PreviousSuffix)) is { } intact) documents[name] = intact;
        }
        // Also deletes what the servers have saved before the player copied the files from another computer.
        database.Write(database.Documents.Keys.Union(documents.Keys).ToDictionary(static name => name, documents.GetValueOrDefault));
        Archive(folder);
        return hasDamage ? Store.RestoredNotice : null;
    }

    /// <summary>
    /// Keeps the current game. If the files belong to another game, the player has either copied it here or used an earlier version again. The first
    /// start then fails, so that the player can choose between the two games.
    /// </summary>
    static string? KeepDatabase(string folder, Database database, Action<string>? log)
    {
        var accounts = Path.Combine(folder, Account.DocumentOf(""));
        if (!Directory.Exists(accounts)) return null;
        var names = Directory.EnumerateFiles(accounts, $"*{FileExtension}").Select(static file => Account.DocumentOf(Path.GetFileNameWithoutExtension(file)));
        if (names.All(database.Documents.ContainsKey)) return null;
        var isReported = database.Documents.ContainsKey(ReportName);
        database.Write(new Dictionary<string, byte[]?> { [ReportName] = isReported ? null : "{}"u8.ToArray() });
        if (!isReported)
            throw new SecondGameException($"{folder} has two saved games: a newer one in {Database.Name}db, and an older one in {FileExtension} files");
        Archive(folder);
        log?.Invoke($"THE OLDER GAME WAS NOT USED: {folder} already had a newer one. The files of the older one are now in {ArchiveName}.");
        return Store.SecondGameNotice;
    }

    /// <summary>Moves everything except the database to a folder of its own.</summary>
    static void Archive(string folder)
    {
        var archive = Path.Combine(folder, ArchiveName);
        if (Path.Exists(archive)) PathConflicts.MoveAside(archive);
        Directory.CreateDirectory(archive);
        foreach (var name in Directory.GetFileSystemEntries(folder).Select(static entry => Path.GetFileName(entry)))
        {
            if (name.StartsWith(ArchiveName, StringComparison.Ordinal) || name.StartsWith(Database.Name, StringComparison.Ordinal)) continue;
            SafeFile.Attempt(() => Directory.Move(Path.Combine(folder, name), Path.Combine(archive, name)));
        }
    }

    static string PathOf(string folder, string name) => Path.Combine(folder, name + FileExtension);

    /// <summary>Returns the text of a file, or null if the file is missing or damaged.</summary>
    static byte[]? Read(string path)
    {
        try
        {
            return File.Exists(path) && SafeFile.Read(path) is var text && DocumentFormat.IsCompleteJson(text) ? text : null;
        }
        catch (IOException e) when (!SafeFile.IsInUse(e) && !SafeFile.IsAccessDenied(e))
        {
            return null;
        }
    }

    /// <summary>
    /// Returns the documents of an interrupted save. Ignores the journal if one of the documents has changed since, because backups and cloud services
    /// can bring back an old journal.
    /// </summary>
    static Dictionary<string, byte[]> ReadJournal(string folder)
    {
        if (Read(PathOf(folder, Journal)) is not { } text) return [];
        var texts = DocumentFormat.Read<Dictionary<string, byte[]>>(text, Journal);
        var replaced = texts.Remove(ReplacedDigestsKey, out var digests) ? DocumentFormat.Read<Dictionary<string, byte[]>>(digests, Journal) : [];
        return texts.Any(each => replaced.TryGetValue(each.Key, out var digest) && HasChanged(each.Key, digest, each.Value)) ? [] : texts;

        bool HasChanged(string name, byte[] before, byte[] after) =>
            Read(PathOf(folder, name)) is { } now && !now.AsSpan().SequenceEqual(after) && !SHA256.HashData(now).AsSpan().SequenceEqual(before);
    }
}
