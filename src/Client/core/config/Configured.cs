namespace Client;

/// <summary>The configuration as everybody reads it: by the key alone. What is not there is empty.</summary>
[NotForScripts]
public static class Configured
{
    public static string Setting(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_SETTING, key);

    /// <summary>A text that may be shown before the tables are loaded.</summary>
    public static string Message(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);
}
