namespace Client;

/// <summary>
/// Collects new content before it is moved to the save folder. Checked files wait in a separate folder, with their hash in the name. When all of them
/// are there, they are moved together with the list that names them. A crash at any moment leaves either the old content or the new one, and files
/// that were already downloaded are not downloaded again.
/// </summary>
[NotForScripts]
public static class StagedContent
{
    const string ListFile = VersionManagerV2.m_cfgVersionDetailFileName;

    public static string Folder => FileUtils.getSDCardPath() + "Staged/";

    static string SaveFolder => FileUtils.getSaveFilePath();

    public static bool Has(string path, VersionFile file) => Disk.Exists(StagedPathOf(path, file));

    /// <summary>
    /// Saves the data of a new file in <see cref="Folder"/>. The caller must check the data's hash first. If the data is an archive, saves its first
    /// entry.
    /// </summary>
    public static bool Add(string path, VersionFile file, byte[] datas, byte[] buffer) =>
        StagedPathOf(path, file) is { } stagedPath && FileUtils.DecompressAndSave(datas, stagedPath, buffer);

    /// <summary>Moves a single file to the save folder.</summary>
    public static bool Place(string path, VersionFile file) => FileUtils.Try(() => Move(path, file));

    /// <summary>
    /// Makes the save folder match a list: moves new files there, and deletes files that are not in the list. Entries without a file are removed from
    /// the list. This takes a while with many files, and may run on any thread.
    /// </summary>
    public static bool Commit(FileJsonParser list)
    {
        var saved = SavedList();
        foreach (var (path, file) in list.fileInfoDict.ToArray())
        {
            if (saved.getValue(path)?.version != file.version && !Has(path, file)) list.fileInfoDict.Remove(path);
        }
        return FileUtils.Try(() => Disk.Replace(Folder + ListFile, file => file.Write(list.Write()), survivesPowerCuts: true)) && Finish(list, saved);
    }

    /// <summary>
    /// Completes a move that a crash has interrupted. If <see cref="Folder"/> contains no list, no move was interrupted, and the existing content is
    /// still valid.
    /// </summary>
    public static bool Recover()
    {
        if (!FileUtils.Exists(Folder + ListFile)) return true;
        var list = new FileJsonParser();
        if (FileUtils.Try(() => list.parseFile(Folder + ListFile))) return Finish(list, SavedList());
        // Deletes the list: the crash happened before it was completely written, and therefore before any file was moved.
        return FileUtils.Try(() => Disk.Delete(Folder + ListFile));
    }

    /// <summary>
    /// Removes entries from the list if their files are damaged or missing, or can only be reached through a link. These files are then downloaded
    /// again.
    /// </summary>
    /// <returns>Whether any entry was removed.</returns>
    public static bool RemoveDamaged(FileJsonParser list)
    {
        var lost = list.fileInfoDict.AsParallel().Where(static file => !IsIntact(file.Key, file.Value)).Select(static file => file.Key).ToArray();
        foreach (var path in lost)
        {
            LoggerHelper.Error($"{path} is damaged or missing and is downloaded again");
            FileUtils.Try(() => FileUtils.delFile(PreparePath(path)));
            list.fileInfoDict.Remove(path);
        }
        return lost.Length > 0;
    }

    static bool IsIntact(string path, VersionFile file) =>
        FileUtils.Under(SaveFolder, path) is { } stagedPath && FileUtils.isGenuineFile(stagedPath, file.version);

    // Moves the new files first and their list last, so that every step can be repeated after a crash.
    static bool Finish(FileJsonParser list, FileJsonParser saved) => FileUtils.Try(() =>
    {
        Disk.CreateFolder(SaveFolder);
        foreach (var (path, file) in list.fileInfoDict) Move(path, file);
        foreach (var path in saved.fileInfoDict.Keys.Where(path => list.getValue(path) is null)) DeleteFile(path);
        Disk.Move(Folder + ListFile, SaveFolder + ListFile);
        FileUtils.deleteDirectory(Folder);
    });

    static FileJsonParser SavedList()
    {
        var list = new FileJsonParser();
        if (FileUtils.Exists(SaveFolder + ListFile)) FileUtils.Try(() => list.parseFile(SaveFolder + ListFile));
        return list;
    }

    static void Move(string path, VersionFile file)
    {
        if (StagedPathOf(path, file) is not { } staged || !Disk.Exists(staged)) return;
        Disk.Move(staged, PreparePath(path));
    }

    /// <summary>Returns the path of a file in the save folder, and creates its folders. Links and files that are in the way are deleted.</summary>
    static string PreparePath(string path)
    {
        if (!FileUtils.isSafeRelativePath(path)) throw new IOException($"{path} is outside the save folder");
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(SaveFolder));
        var steps = path.Split('/');
        foreach (var step in steps[..^1])
        {
            folder = Path.Combine(folder, step);
            if (new FileInfo(folder).LinkTarget is not null && Directory.Exists(folder)) Disk.DeleteFolder(folder);
            else if (!Directory.Exists(folder)) Disk.Delete(folder);
            Disk.CreateFolder(folder);
        }
        return Path.Combine(folder, steps[^1]);
    }

    static void DeleteFile(string path)
    {
        if (FileUtils.Under(SaveFolder, path) is { } file) Disk.Delete(file);
    }

    static string? StagedPathOf(string path, VersionFile file) => FileUtils.Under(Folder, ZipHelper.StagedName(path, file.version));
}
