namespace StandIn;

/// <summary>The content server's folder: a version file, and for each version a list of files and their archives.</summary>
public sealed class Content(string folder)
{
    const string ContentField = "content=";

    public string Folder => folder;

    /// <summary>The text of the version file: "version=…;content=…".</summary>
    public string VersionText => File.ReadAllText(Path.Combine(folder, "version.txt")).Trim();

    /// <summary>The version of the content. Newer versions come later in alphabetical order.</summary>
    public string Version => VersionText.Split(';').First(part => part.StartsWith(ContentField, StringComparison.Ordinal))[ContentField.Length..];

    /// <summary>Opens a file of the current version. Each file is stored as a ZIP archive.</summary>
    public Stream Open(string path)
    {
        var list = new FileJsonParser();
        list.parseFile(File.ReadAllBytes(Path.Combine(folder, Version, "files.json")));
        var file = list.getValue(path) ?? throw new FileNotFoundException($"The content lacks {path}");
        return File.OpenRead(Path.Combine(folder, file.version, path));
    }
}

/// <summary>The newest version of the content that was ever used with the saved data.</summary>
public sealed class LatestContent
{
    public string Version = "";
}
