namespace Client;

/// <summary>
/// The texts of the interface toolkit itself. The game's texts come from tables instead, so this list is empty unless a script loads a text file.
/// Each line of such a file contains a key and its translations, separated by commas.
/// </summary>
public static class Localization
{
    static Func<string, byte[]>? loader;
    static Dictionary<string, string[]>? entries;

    /// <summary>A function that returns the content of a text file by its name.</summary>
    public static Func<string, byte[]>? loadFunction
    {
        get => loader;
        set => (loader, entries) = (value, null);
    }

    public static string language { get; set; } = "";

    public static Dictionary<string, string[]> dictionary => entries ??= Read();

    static Dictionary<string, string[]> Read()
    {
        var read = new Dictionary<string, string[]>();
        var text = System.Text.Encoding.UTF8.GetString(loader?.Invoke(LanguageManager.LocalizationFile) ?? []);
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var cells = line.Split(',');
            read[cells[0]] = cells[1..];
        }
        return read;
    }
}
