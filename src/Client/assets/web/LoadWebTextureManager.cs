namespace Client;

/// <summary>Loads images from the web, and caches the latest ones as files until the end of the session.</summary>
public sealed class LoadWebTextureManager : BaseManager<LoadWebTextureManager>
{
    public static readonly int MAX_LOAD_NUM = 10;

    const float TimeLimit = 10;

    readonly List<string> m_recordTexs = [];

    public LoadWebTextureManager() => FileUtils.deleteDirectory(GetLoadTexFileDirectory());

    public static string GetLoadTexFileDirectory() => FileUtils.getSaveFilePath() + "texturetemp/";

    public static string GetLoadTexFilePath(string url) => GetLoadTexFileDirectory() + FileUtils.getFileName(url);

    /// <param name="loadFin">Not called if the image is not available.</param>
    [NotForScripts]
    public void LoadWebTex(string texUrl, Action<Picture> loadFin)
    {
        // Null if the end of the address is not a valid file name, or would lead out of the cache folder.
        var file = FileUtils.Under(GetLoadTexFileDirectory(), FileUtils.getFileName(texUrl));
        var isKept = file is not null && FileUtils.Exists(file);
        if (!isKept && m_recordTexs.Count >= MAX_LOAD_NUM) DropOldest();
        WebLoader.Instance.load(isKept ? AppConfig.ASSET_FILE_HEAD + file : texUrl, request =>
        {
            if (!isKept && file is not null && FileUtils.saveFile(file, request.Bytes)) m_recordTexs.Add(file);
            if (World.Current.Service<Graphics>().Decode(texUrl, request.Bytes) is { } picture) loadFin(picture);
        }, null, TimeLimit);
    }

    void DropOldest()
    {
        FileUtils.delFile(m_recordTexs[0]);
        m_recordTexs.RemoveAt(0);
    }
}
