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

    /// <returns>Whether a file was damaged, so that an older copy had to be used.</returns>
    public static bool TakeOver(string folder, Database database)
    {
        // Keeps the current game if it has a player. The files then come from an earlier version that was used again, and started a new game.
        if (!Directory.EnumerateFiles(folder, $"*{FileExtension}").Any() || database.Documents.Keys.Any(static name => name.StartsWith("roles/", StringComparison.Ordinal))) return false;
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

        var archive = Directory.CreateDirectory(Path.Combine(folder, ArchiveName)).FullName;
        foreach (var entry in Directory.GetFileSystemEntries(folder).Where(entry => entry != archive && !Path.GetFileName(entry).StartsWith(Database.Name, StringComparison.Ordinal)))
            SafeFile.Attempt(() => Directory.Move(entry, Path.Combine(archive, Path.GetFileName(entry))));
        return hasDamage;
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
