namespace Shared;

/// <summary>
/// The texts that are installed with the program. They are available before any content, configuration or language choice is loaded, for example when
/// the game cannot start.
/// </summary>
[NotForScripts]
public static class ProgramTexts
{
    const string DamagedInstallMessage = "Part of the game is missing or damaged:\n{0}\nPlease unpack the whole ZIP file of the game, and start the game from the new folder.";

    /// <summary>
    /// Returns a text in the game's language, or else in English. If the text is missing in both, returns a message that the installation is damaged.
    /// </summary>
    /// <param name="key">A key from <see cref="AppConfig"/>.</param>
    public static string Of(string key, params object[] values) =>
        Find(key) is { Length: > 0 } text ? string.Format(CultureInfo.InvariantCulture, text, values)
            : string.Format(CultureInfo.InvariantCulture, DamagedInstallMessage, FileUtils.getDefaultConfigExtPath());

    public static string Find(string key) => (Message(key) is { Length: > 0 } known ? known : Read(key)).Replace("\\n", "\n");

    static string Read(string key)
    {
        var texts = new ConfigFileParser();
        foreach (var file in ((string[])[FileUtils.getDefaultConfigExtPath(), FileUtils.getConfigExtPath()]).Where(FileUtils.Exists))
            texts.parseWithFilePath(file);
        return texts.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);
    }
}
