namespace Client;

/// <summary>
/// New content on its way into the save folder. Checked files gather beside that folder, each with its digest in its
/// name, and take their places together with the list that names them: a crash at any moment leaves the old content or
/// the new one, and what has arrived need not come again.
/// </summary>
[NotForScripts]
public static class StagedContent
{
    const string ListFile = VersionManagerV2.m_cfgVersionDetailFileName;

    public static string Folder => FileUtils.getSDCardPath() + "Staged/";

    static string Saved => FileUtils.getSaveFilePath();

    /// <summary>The file has arrived.</summary>
    public static bool Has(string path, VersionFile file) => Disk.Exists(StagedPathOf(path, file));

    /// <summary>Adds a file that has been checked; of an archive its first entry.</summary>
    public static bool Add(string path, VersionFile file, byte[] datas, byte[] buffer) =>
        StagedPathOf(path, file) is { } place && FileUtils.DecompressAndSave(datas, place, buffer);

    /// <summary>Puts a single file to its place.</summary>
    public static bool Place(string path, VersionFile file) => Try(() => Move(path, file));

    /// <summary>
    /// Makes the save folder hold what a list names: new files come to their places, those that the list lacks go. An
    /// entry whose file is neither here nor there leaves the list. With many files it takes a while; any thread may do it.
    /// </summary>
    public static bool Settle(FileJsonParser list)
    {
        var saved = SavedList();
        foreach (var (path, file) in list.fileInfoDict.ToArray())
        {
            if (saved.getValue(path)?.version != file.version && !Has(path, file)) list.fileInfoDict.Remove(path);
        }
        return FileUtils.saveFile(Folder + ListFile, list.Write()) && Try(() => Flush(Folder + ListFile)) && Finish(list, saved);
    }

    /// <summary>Completes what a crash interrupted. Without a list in the folder the old content still counts.</summary>
    public static bool Recover()
    {
        if (!FileUtils.Exists(Folder + ListFile)) return true;
        var list = new FileJsonParser();
        if (Try(() => list.parseFile(Folder + ListFile))) return Finish(list, SavedList());
        // The machine went down before the list was on the disk, and so before any file took its place.
        return Try(() => Disk.Delete(Folder + ListFile));
    }

    /// <summary>
    /// Forgets what is no longer as the list names it, be it damaged, missing or behind a link, where nothing can be brought up to date: it comes anew.
    /// </summary>
    /// <returns>Whether there was anything like that.</returns>
    public static bool Forget(FileJsonParser list)
    {
        var lost = list.fileInfoDict.AsParallel().Where(static file => !IsWhole(file.Key, file.Value)).Select(static file => file.Key).ToArray();
        foreach (var path in lost)
        {
            LoggerHelper.Error($"{path} is damaged or missing and comes anew");
            Try(() => Clear(MakeWay(path)));
            list.fileInfoDict.Remove(path);
        }
        return lost.Length > 0;
    }

    static bool IsWhole(string path, VersionFile file) => FileUtils.Under(Saved, path) is { } place && FileUtils.isGenuineFile(place, file.version);

    static void Clear(string place)
    {
        if (Directory.Exists(place) && new FileInfo(place).LinkTarget is null) FileUtils.deleteDirectory(place);
        else Disk.Delete(place);
    }

    /// <summary>Waits for the disk: what was written before survives a power failure.</summary>
    static void Flush(string path)
    {
        using var file = File.OpenHandle(path, FileMode.Open, FileAccess.ReadWrite);
        RandomAccess.FlushToDisk(file);
    }

    // The list goes last. Until then each step may be done again.
    static bool Finish(FileJsonParser list, FileJsonParser saved) => Try(() =>
    {
        Disk.CreateFolder(Saved);
        foreach (var (path, file) in list.fileInfoDict) Move(path, file);
        foreach (var path in saved.fileInfoDict.Keys.Where(path => list.getValue(path) is null)) Drop(path);
        Disk.Move(Folder + ListFile, Saved + ListFile);
        FileUtils.deleteDirectory(Folder);
        Flush(Saved + ListFile);
    });

    static FileJsonParser SavedList()
    {
        var list = new FileJsonParser();
        if (FileUtils.Exists(Saved + ListFile)) Try(() => list.parseFile(Saved + ListFile));
        return list;
    }

    static void Move(string path, VersionFile file)
    {
        if (StagedPathOf(path, file) is not { } staged || !Disk.Exists(staged)) return;
        Disk.Move(staged, MakeWay(path));
    }

    /// <summary>Where a file of the save folder belongs. Links and files that stand where a folder has to be give way.</summary>
    static string MakeWay(string path)
    {
        if (!FileUtils.isInnerName(path)) throw new IOException($"{path} leads out of the save folder");
        var place = Path.TrimEndingDirectorySeparator(Path.GetFullPath(Saved));
        var steps = path.Split('/');
        foreach (var step in steps[..^1])
        {
            place = Path.Combine(place, step);
            if (new FileInfo(place).LinkTarget is not null && Directory.Exists(place)) Disk.DeleteFolder(place);
            else if (!Directory.Exists(place)) Disk.Delete(place);
            Disk.CreateFolder(place);
        }
        return Path.Combine(place, steps[^1]);
    }

    static void Drop(string path)
    {
        if (FileUtils.Under(Saved, path) is { } file) Disk.Delete(file);
    }

    static string? StagedPathOf(string path, VersionFile file) => FileUtils.Under(Folder, ZipHelper.CheckedName(path, file.version));

    static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            LoggerHelper.Except(e);
            return false;
        }
    }
}
