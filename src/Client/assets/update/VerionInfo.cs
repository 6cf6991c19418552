namespace Client;

/// <summary>A version: the big one of the program, the small one of its content.</summary>
public sealed class VerionInfo
{
    const char FieldMark = ';';

    string m_newPacketUrl = "";

    public string? bigVersion { get; set; }
    public string? smallVersion { get; set; }
    public string bundleVersion { get; set; } = "0";

    // Nothing fills these two; scripts may.
    public long bundleSize { get; set; }
    public long bundleDownloadSize { get; set; }

    /// <summary>Where a newer program can be had.</summary>
    public string newPacketUrl
    {
        get => m_newPacketUrl.Length > 0
            ? m_newPacketUrl
            : Setting(AppConfig.CONFIG_OF_STORE_DOWNLOAD_URL);
        set => m_newPacketUrl = value;
    }

    /// <summary>Reads the server's version file: "name=big;name=small;name=address", where only the order counts.</summary>
    /// <returns>Whether the text has both versions.</returns>
    public bool parseVersionContent(string verContent)
    {
        var fields = verContent.Split(FieldMark);
        if (fields.Length < 2) return false;
        bigVersion = getValue(fields[0]);
        bundleVersion = smallVersion = getValue(fields[1]);
        if (fields.Length > 2) m_newPacketUrl = getValue(fields[2]);
        return true;
    }

    public static string getValue(string keyValueContent) =>
        keyValueContent.IndexOf('=') is >= 0 and var mark ? keyValueContent[(mark + 1)..].Trim() : "";
}
