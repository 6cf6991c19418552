namespace Shared;

/// <summary>An entry in a list of content files.</summary>
public sealed class VersionFile
{
    /// <summary>The size of the download, in bytes.</summary>
    public uint size { get; set; }

    /// <summary>The file's hash, which is also the name of its folder on the content server.</summary>
    public string version { get; set; } = "";

    /// <summary>The size of the unpacked file in the save folder, in bytes.</summary>
    public uint spaceSize { get; set; }

    /// <summary>Whether the file is needed before the game starts.</summary>
    public bool priority { get; set; }

    public override string ToString() => $"[VersionFile: size={size}, version={version}, spaceSize={spaceSize}]";
}
