namespace Client;

/// <summary>
/// The interface toolkit's own texts, one line each: a key and its columns, with commas between. The game's texts come from
/// the tables instead, so there are none unless a script loads some.
/// </summary>
public static class Localization
{
    static Func<string, byte[]>? loader;
    static Dictionary<string, string[]>? entries;

    /// <summary>Gives the text of a file by its name.</summary>
    public static Func<string, byte[]>? loadFunction
    {
        get => loader;
        set => (loader, entries) = (value, null);
    }

    public static string language { get; set; } = "";

    /// <summary>The columns of each key.</summary>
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
