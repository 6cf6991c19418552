namespace Shared;

/// <summary>Returns values of the configuration by key, or an empty string if a value is missing.</summary>
[NotForScripts]
public static class ConfigValues
{
    public static string Setting(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, key);

    /// <summary>Returns a text that can be shown before the tables are loaded.</summary>
    public static string Message(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);

    /// <summary>
    /// Returns the progress text of a download. If the download is so small that its size would be shown as zero megabytes, the text contains no
    /// numbers.
    /// </summary>
    public static string DownloadMessage(float done, float all) => NumberTexts.Megabytes(all) is var size && size == NumberTexts.Megabytes(0)
        ? Message(AppConfig.VERSION_MSG_DOWNLOADING)
        : string.Format(CultureInfo.InvariantCulture, Message(AppConfig.VERSION_MSG_VERSION_LOADING), NumberTexts.Megabytes(done), size);
}
