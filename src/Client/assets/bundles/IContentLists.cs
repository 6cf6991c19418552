namespace Client;

/// <summary>What the updater knows of the content files: their versions here and on the server.</summary>
public interface IContentLists
{
    string ServerUrl { get; }

    /// <summary>The server's entry of a file, or none.</summary>
    (string Version, uint DownloadSize, uint SpaceSize)? Remote(string file);

    /// <summary>The version that came with the program, or "".</summary>
    string InnerVersion(string file);

    /// <summary>A file of the server's version now lies in the save folder.</summary>
    void hookFileDownloadSuccess(string file);
}
