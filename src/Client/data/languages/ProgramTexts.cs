using System.Globalization;

namespace Client;

/// <summary>The texts that come with the program. They can be read before there is any content, configuration or choice of the player's, as when the game does not start.</summary>
[NotForScripts]
public static class ProgramTexts
{
    const string NoTexts = "Part of the game is missing or damaged:\n{0}\nPlease install the game again.";

    /// <summary>In the game's language, or in English where that has none. Without any texts that is what the player reads.</summary>
    /// <param name="key">One of <see cref="AppConfig"/>.</param>
    public static string Of(string key, params object[] values) =>
        Find(key) is { Length: > 0 } text ? string.Format(CultureInfo.InvariantCulture, text, values) : string.Format(CultureInfo.InvariantCulture, NoTexts, FileUtils.getDefaultConfigExtPath());

    /// <returns>Nothing when there is no such text.</returns>
    public static string Find(string key) => (Message(key) is { Length: > 0 } known ? known : Read(key)).Replace("\\n", "\n");

    static string Read(string key)
    {
        var texts = new ConfigFileParser();
        foreach (var file in ((string[])[FileUtils.getDefaultConfigExtPath(), FileUtils.getConfigExtPath()]).Where(File.Exists)) texts.parseWithFilePath(file);
        return texts.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);
    }
}
