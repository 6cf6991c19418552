namespace Client;

/// <summary>Two version numbers: that of the program (big) and that of its content (small).</summary>
public sealed class VerionInfo
{
    const char FieldSeparator = ';';

    string m_newPacketUrl = "";

    public string? bigVersion { get; set; }
    public string? smallVersion { get; set; }
    public string bundleVersion { get; set; } = "0";

    // The game does not set these two values, but scripts may.
    public long bundleSize { get; set; }
    public long bundleDownloadSize { get; set; }

    /// <summary>The address from which players can download a newer version of the program.</summary>
    public string newPacketUrl
    {
        get => m_newPacketUrl.Length > 0
            ? m_newPacketUrl
            : Setting(AppConfig.CONFIG_OF_STORE_DOWNLOAD_URL);
        set => m_newPacketUrl = value;
    }

    /// <summary>Reads the server's version file: "name=big;name=small;name=address". The names do not matter, only the order.</summary>
    /// <returns>Whether the text contains both versions.</returns>
    public bool parseVersionContent(string verContent)
    {
        var fields = verContent.Split(FieldSeparator);
        if (fields.Length < 2) return false;
        bigVersion = getValue(fields[0]);
        bundleVersion = smallVersion = getValue(fields[1]);
        if (fields.Length > 2) m_newPacketUrl = getValue(fields[2]);
        return true;
    }

    /// <summary>
    /// Whether both contents have the same messages, table columns and templates. The content version ends with a digest of them.
    /// </summary>
    internal bool FitsSameCodeAs(VerionInfo other) => smallVersion?.Split('.')[^1] == other.smallVersion?.Split('.')[^1];

    public static string getValue(string keyValueContent) =>
        keyValueContent.IndexOf('=') is >= 0 and var mark ? keyValueContent[(mark + 1)..].Trim() : "";
}
