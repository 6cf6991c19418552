using System.Globalization;

namespace Client;

/// <summary>The configuration as everybody reads it: by the key alone. What is not there is empty.</summary>
[NotForScripts]
public static class ConfigValues
{
    public static string Setting(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, key);

    /// <summary>A text that may be shown before the tables are loaded.</summary>
    public static string Message(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);

    /// <summary>How far a download has come; one too small for the numbers does without them.</summary>
    public static string DownloadMessage(float done, float all) => NumberTexts.Megabytes(all) is var size && size == NumberTexts.Megabytes(0)
        ? Message(AppConfig.VERSION_MSG_DOWNLOADING)
        : string.Format(CultureInfo.InvariantCulture, Message(AppConfig.VERSION_MSG_VERSION_LOADING), NumberTexts.Megabytes(done), size);
}
