namespace StandIn;

/// <summary>The folder of the content server as the build lays it out: a version file, a file list for the version, archives by digest.</summary>
public sealed class Content(string folder)
{
    const string ContentField = "content=";

    public string Folder => folder;

    /// <summary>"version=…;content=…"</summary>
    public string VersionText => File.ReadAllText(Path.Combine(folder, "version.txt")).Trim();

    /// <summary>Later ones sort behind earlier ones.</summary>
    public string Version => VersionText.Split(';').First(part => part.StartsWith(ContentField, StringComparison.Ordinal))[ContentField.Length..];

    /// <summary>The archive of a file, as the current list names it.</summary>
    public Stream Open(string path)
    {
        var list = new FileJsonParser();
        list.parseFile(File.ReadAllBytes(Path.Combine(folder, Version, "files.json")));
        var file = list.getValue(path) ?? throw new FileNotFoundException($"The content lacks {path}");
        return File.OpenRead(Path.Combine(folder, file.version, path));
    }
}

/// <summary>The latest with which anybody has played in a folder.</summary>
public sealed class LatestContent
{
    public string Version = "";
}
