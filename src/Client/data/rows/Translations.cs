using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>A text of the sources that players read.</summary>
/// <param name="Key">Its row, behind the table for all tables but that of texts.</param>
/// <param name="Location">The file that holds it, and the line.</param>
readonly record struct SourceText(string Key, string Location, string English)
{
    /// <summary>That of its feature.</summary>
    public string Folder => Path.GetDirectoryName(Location.Split(':')[0])!;
}

/// <summary>
/// What the texts of a feature are in another language: translations/de.json below the English ones. Each line holds the English
/// text as it was translated, so that a later change of it is noticed.
/// </summary>
sealed partial class Translations(List<string> faults)
{
    /// <summary>The folder below a feature's that holds them.</summary>
    const string Folder = "translations";

    readonly record struct Entry(string English, string Word, string Place);

    readonly Dictionary<(string Language, string Key), Entry> entries = [];
    static readonly JsonSerializerOptions writing = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static readonly HashSet<string> languages = [.. TablePacker.Languages];

    /// <summary>Where a feature's texts in a language stand.</summary>
    public static string PathIn(string feature, string language) => $"{feature}/{Folder}/{language}.json";

    /// <summary>The language of a file like "translations/de.json"; none for other files, though a feature may be called "translations", too.</summary>
    public static string? LanguageOf(string file) =>
        Path.GetFileName(Path.GetDirectoryName(file)) == Folder && languages.Contains(Path.GetFileNameWithoutExtension(file)) ? Path.GetFileNameWithoutExtension(file) : null;

    /// <param name="file">How faults call it.</param>
    public void Add(string file, string language, string text)
    {
        try
        {
            foreach (var (line, (key, words)) in Read(text).Index())
            {
                var place = $"{file}:{line + 2}";
                if (words is not [var english, var word]) faults.Add($"{place}: \"{key}\": the English text and its translation are expected");
                else if (!entries.TryAdd((language, key), new Entry(english, word, place))) faults.Add($"{place}: \"{key}\" is translated already, {entries[(language, key)].Place}");
                else if (Difference(english, word) is { } difference) faults.Add($"{place}: \"{key}\": {difference}");
            }
        }
        catch (JsonException fault)
        {
            faults.Add($"{file}:{fault.LineNumber + 1}: {fault.Message.Split(". Path")[0]}");
        }
    }

    /// <summary>The translation; none when there is none, or when the English text has other places by now.</summary>
    public string? Find(string language, string key, string english) =>
        entries.TryGetValue((language, key), out var entry) && (entry.English == english || Difference(english, entry.Word) is null) ? entry.Word : null;

    /// <summary>It shows in English.</summary>
    public bool IsMissing(string language, SourceText text) => Find(language, text.Key, text.English) is null && HasWords(text.English);

    /// <summary>Somebody has to write it, or to look at it again.</summary>
    public bool IsOpen(string language, SourceText text) => !(entries.TryGetValue((language, text.Key), out var entry) && entry.English == text.English) && HasWords(text.English);

    /// <summary>A translation and the English text it was made for, if the English text has changed since. Otherwise null.</summary>
    public (string English, string Word)? Outdated(string language, SourceText text) =>
        entries.TryGetValue((language, text.Key), out var entry) && entry.English != text.English && HasWords(text.English) ? (entry.English, entry.Word) : null;

    /// <summary>What a translation must keep as it is: places for arguments, marks, line breaks.</summary>
    public static string? Difference(string english, string word) =>
        Placeholders(english) != Placeholders(word) ? "other places for arguments than in English"
        : Parts(english, MarkForm()) != Parts(word, MarkForm()) ? "other marks than in English"
        : english.Count(static letter => letter == '\n') != word.Count(static letter => letter == '\n') ? "other line breaks than in English"
        : AnswersForm().IsMatch(english) && !AnswersForm().IsMatch(word) ? "the answers stand between \" as in English"
        : null;

    public static bool HasWords(string text) => Spoken(text).Any(char.IsLetter);

    /// <summary>What players read of a text: without marks, and with a number in each place.</summary>
    public static string Spoken(string text) => MarkForm().Replace(PlaceForm().Replace(text, "0"), "");

    /// <summary>Which arguments a text has places for, and in which form.</summary>
    static string Placeholders(string text) => Parts(text, PlaceForm());

    static string Parts(string text, Regex form) => string.Concat(form.Matches(text).Select(static match => match.Value).Distinct().Order(StringComparer.Ordinal));

    static Dictionary<string, string[]> Read(string text) => JsonSerializer.Deserialize<Dictionary<string, string[]>>(text) ?? [];

    /// <summary>Writes translations into the files of their features. What is no text any more goes.</summary>
    /// <param name="top">Of the sources.</param>
    /// <param name="words">By key.</param>
    public static void Save(string top, string language, IEnumerable<SourceText> texts, IReadOnlyDictionary<string, string> words)
    {
        foreach (var folder in texts.GroupBy(static text => text.Folder))
        {
            var file = Path.Combine(top, PathIn(folder.Key, language));
            var old = File.Exists(file) ? Read(File.ReadAllText(file)) : [];
            // Whoever translates a few texts finds no other files changed.
            if (!folder.Any(text => words.ContainsKey(text.Key)) && !old.Keys.Except(folder.Select(static text => text.Key)).Any()) continue;
            var lines = from text in folder
                        let entry = words.TryGetValue(text.Key, out var word) ? [text.English, word] : old.GetValueOrDefault(text.Key)
                        where entry is not null
                        select $"  {JsonSerializer.Serialize(text.Key, writing)}: [{JsonSerializer.Serialize(entry[0], writing)}, {JsonSerializer.Serialize(entry[1], writing)}]";
            var all = string.Join(",\n", lines);
            if (all.Length > 0 || old.Count > 0) FileUtils.saveFile(file, $"{{\n{all}\n}}\n");
        }
    }

    [GeneratedRegex("""^"[^"]+"( "[^"]+")+$""")]
    private static partial Regex AnswersForm();

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex PlaceForm();

    [GeneratedRegex(@"\[(?:-|/?[a-z]+(?:=[^\]]*)?|[0-9a-fA-F]{6,8})\]|</?[a-zA-Z][^>]*>")]
    private static partial Regex MarkForm();
}
