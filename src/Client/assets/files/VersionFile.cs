namespace Client;

/// <summary>A content file as a list names it.</summary>
public sealed class VersionFile
{
    /// <summary>Bytes to download.</summary>
    public uint size { get; set; }

    /// <summary>The digest of the file, below which the content server keeps it.</summary>
    public string version { get; set; } = "";

    /// <summary>Bytes in the save folder.</summary>
    public uint spaceSize { get; set; }

    /// <summary>Needed before the game starts.</summary>
    public bool priority { get; set; }

    public override string ToString() => $"[VersionFile: size={size}, version={version}, spaceSize={spaceSize}]";
}
