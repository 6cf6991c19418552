namespace Client;

/// <summary>A package of many files, for editions that have them.</summary>
public sealed class ZipVersionManager
{
    static ZipVersionManager? m_instance;

    public static ZipVersionManager Instance => m_instance ??= new ZipVersionManager();

    public float getSpeedKBS() => 0;
    public float getDownloadProcess() => 0;
    public float getUnzipProcess() => 0;
    public bool update() => true;
}
