using System.IO.Compression;
using System.Text;

namespace Packer;

/// <summary>
/// Writes two folders. The first one contains the content that is delivered with the program. The second one contains the files of the content
/// server: each file as an archive, in a folder named after the file's digest, and the list of all files, in a folder named after the content
/// version. Unchanged files are not written again.
/// </summary>
sealed class ContentFolders(string target)
{
    const string FileList = "files.json";
    const string VersionFile = "version.txt";
    const int VersionDigestLength = 6;

    /// <summary>Messages, table columns and templates. The game's code only works with those of its own version.</summary>
    static readonly string[] codeBoundExtensions = [".msg", ".tbl", ".ui", ".node"];

    /// <summary>
    /// Files in this folder are copied to the program's folder unchanged, except for JSON files. The JSON files contain translations, from which the
    /// launcher's texts are generated.
    /// </summary>
    const string VerbatimFolder = "content/package/";

    readonly string package = Path.Combine(target, "package");
    readonly string server = Path.Combine(target, "server");

    public void Write(ContentPack pack, Sources sources)
    {
        var first = sources.Lines("content/first.txt");
        // Uses the game's own parser, so that both understand each setting in the same way.
        var settings = new ConfigFileParser();
        settings.parseWithFileContent(Encoding.UTF8.GetString(sources.Read(VerbatimFolder + AppConfig.CONGIF_OF_FILE_PATH)));
        Entry[] entries = [.. pack.Bundles.Select(bundle => EntryOf(bundle.Name, bundle.Pack())), EntryOf(ContentFiles.Registry, pack.Registry())];
        // Whether all content must be delivered with the program, because the game cannot always download it. This is the case if the game never asks
        // a server for updates, or does not ask while an app store reviews it.
        var needsAll = !IsEnabled(settings, AppConfig.NEED_UPDATE) || ReadSetting(settings, AppConfig.CONFIG_OF_REVIEW_FLAG_URL).Length > 0;
        Entry[] carried = [.. entries.Where(entry => needsAll || entry.Path == ContentFiles.Registry)];
        var version = VersionOf(entries, sources);
        WriteServer(version, entries);
        if (IsEnabled(settings, AppConfig.CONFIG_OF_NEED_PART_DOWNLOAD))
            WritePartArchive(version, [.. entries.Where(entry => !entry.IsNeededAtStart)], carried);
        WritePackage(version, carried, entries.Except(carried));
        WriteFile(package, ContentFiles.StartBundle, pack.Start().Pack());
        foreach (var file in sources.Files.Where(static file => file.StartsWith(VerbatimFolder, StringComparison.Ordinal) && !file.EndsWith(".json", StringComparison.Ordinal)))
            WriteFile(package, file[VerbatimFolder.Length..], sources.Read(file));
        foreach (var (file, text) in pack.LauncherTexts) WriteFile(package, file, text);

        Entry EntryOf(string path, byte[] bytes) => new(path, bytes, first.Any(path.StartsWith));
    }

    void WriteServer(string version, Entry[] entries)
    {
        foreach (var entry in entries) entry.PackedSize = WriteArchive(entry);
        WriteFile(server, $"{version}/{FileList}", CreateFileList(version, entries));
        WriteFile(server, VersionFile, Encoding.UTF8.GetBytes($"version={Engine.App.Version};content={version}"));
        DeleteUnused([version, .. entries.Select(entry => entry.Digest)]);
    }

    void WritePackage(string version, Entry[] carried, IEnumerable<Entry> others)
    {
        foreach (var entry in carried) WriteFile(package, entry.Path, entry.Bytes);
        // Deletes content that is no longer delivered with the program. An earlier build may have included all of it.
        foreach (var folder in others.Select(entry => entry.Path.Split('/')[0]).Distinct()) FileUtils.deleteDirectory(Path.Combine(package, folder));
        WriteFile(package, FileList, CreateFileList(version, carried));
        WriteFile(package, VersionFile, Encoding.UTF8.GetBytes(Engine.App.Version));
    }

    static bool IsEnabled(ConfigFileParser settings, string name) => ReadSetting(settings, name) == "1";

    static string ReadSetting(ConfigFileParser settings, string name) => settings.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, name);

    /// <summary>
    /// Packs all files that can be downloaded later into one archive. Adds a list of all files that the game has once the archive is unpacked.
    /// </summary>
    void WritePartArchive(string version, Entry[] later, Entry[] carried)
    {
        var name = $"{version}_part.zip";
        if (File.Exists(Path.Combine(server, name))) return;
        foreach (var old in Directory.GetFiles(server, "*_part.zip")) File.Delete(old);
        (string, byte[])[] files = [.. later.Select(entry => (entry.Path, entry.Bytes)), (FileList, CreateFileList(version, later.Union(carried)))];
        WriteFile(server, name, CreateArchive(files));
    }

    /// <summary>
    /// Returns the content version. It stays the same if nothing has changed. Otherwise, it is the current time in seconds, so that later versions
    /// are always greater, and a digest of the files that must fit the game's code.
    /// </summary>
    string VersionOf(Entry[] entries, Sources sources)
    {
        var stamp = Path.Combine(server, "content.txt");
        var digest = DigestOf([.. sources.Files.Where(static file => codeBoundExtensions.Contains(Path.GetExtension(file))).SelectMany(sources.Read)])[..VersionDigestLength];
        var now = string.Join('\n', entries.Select(static entry => $"{entry.Path} {entry.Digest} {entry.IsNeededAtStart}").Append(digest));
        var last = 0L;
        if (File.Exists(stamp) && File.ReadAllText(stamp).Split('\n', 2) is [var known, var then])
        {
            if (then == now) return known;
            _ = long.TryParse(known.Split('.')[0], out last);
        }
        var version = $"{Math.Max(DateTimeOffset.UtcNow.ToUnixTimeSeconds(), last + 1)}.{digest}";
        WriteFile(server, "content.txt", Encoding.UTF8.GetBytes($"{version}\n{now}"));
        return version;
    }

    static string DigestOf(byte[] bytes) => FileUtils.Digest(new MemoryStream(bytes));

    long WriteArchive(Entry entry)
    {
        var path = Path.Combine(server, entry.Digest, entry.Path);
        if (!File.Exists(path)) WriteFile(server, $"{entry.Digest}/{entry.Path}", CreateArchive((entry.Path, entry.Bytes)));
        return new FileInfo(path).Length;
    }

    static byte[] CreateArchive(params (string Name, byte[] Bytes)[] files)
    {
        var memory = new MemoryStream();
        using (var archive = new ZipArchive(memory, ZipArchiveMode.Create))
        {
            foreach (var (name, bytes) in files)
            {
                using var packed = archive.CreateEntry(name).Open();
                packed.Write(bytes);
            }
        }
        return memory.ToArray();
    }

    void DeleteUnused(HashSet<string> used)
    {
        foreach (var folder in Directory.GetDirectories(server).Where(folder => !used.Contains(Path.GetFileName(folder))))
            Directory.Delete(folder, recursive: true);
    }

    static byte[] CreateFileList(string version, IEnumerable<Entry> entries)
    {
        var list = new FileJsonParser { smallVersion = version };
        foreach (var entry in entries)
        {
            list.fileInfoDict[entry.Path] = new VersionFile
            {
                version = entry.Digest,
                spaceSize = (uint)entry.Bytes.Length,
                size = (uint)entry.PackedSize,
                priority = entry.IsNeededAtStart,
            };
        }
        return list.Write();
    }

    static void WriteFile(string folder, string name, byte[] bytes)
    {
        var path = Path.Combine(folder, name);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        if (!FileUtils.saveFile(path, bytes)) throw new IOException($"{path} cannot be written");
    }

    sealed class Entry(string path, byte[] bytes, bool isFirst)
    {
        public string Path => path;
        public byte[] Bytes => bytes;
        public string Digest { get; } = DigestOf(bytes);
        /// <summary>Files that are not needed at the start are downloaded while the game runs.</summary>
        public bool IsNeededAtStart => isFirst;
        public long PackedSize { get; set; }
    }
}
