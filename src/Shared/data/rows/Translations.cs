using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Shared;

/// <summary>A text that the game shows to players, and its location in the source files.</summary>
/// <param name="Key">The row's ID. For all tables except the main table of texts, the table's name comes first. If the row has several texts, the
/// field's name follows.</param>
/// <param name="Location">The file and the line.</param>
readonly record struct SourceText(string Key, string Location, string English)
{
    public string Folder => Path.GetDirectoryName(Location.Split(':')[0])!;
}

/// <summary>
/// The translations of all texts that players read. Each feature has one file per language, such as translations/de.json. An entry also contains the
/// English text from which it was translated, so that later changes of the English text are noticed.
/// </summary>
sealed partial class Translations(List<string> faults)
{
    const string Folder = "translations";

    readonly record struct Entry(string English, string Translation, string Location);

    readonly Dictionary<(string Language, string Key), Entry> entries = [];
    static readonly JsonSerializerOptions writeOptions = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    static readonly HashSet<string> languages = [.. TablePacker.Languages];

    public static string PathIn(string feature, string language) => $"{feature}/{Folder}/{language}.json";

    /// <summary>
    /// Returns the language of a file such as "translations/de.json", or null for any other file. Checks the file's name as well as its folder,
    /// because a feature may also be called "translations".
    /// </summary>
    public static string? LanguageOf(string file) =>
        Path.GetFileName(Path.GetDirectoryName(file)) == Folder && languages.Contains(Path.GetFileNameWithoutExtension(file)) ? Path.GetFileNameWithoutExtension(file) : null;

    /// <param name="file">The file name for error messages.</param>
    public void Add(string file, string language, string text)
    {
        try
        {
            foreach (var (line, (key, words)) in Read(text).Index())
            {
                var location = $"{file}:{line + 2}";
                if (words is not [var english, var translation]) faults.Add($"{location}: \"{key}\": the English text and its translation are expected");
                else if (!entries.TryAdd((language, key), new Entry(english, translation, location)))
                    faults.Add($"{location}: \"{key}\" is already translated in {entries[(language, key)].Location}");
                else if (Difference(english, translation) is { } difference) faults.Add($"{location}: \"{key}\": {difference}");
            }
        }
        catch (JsonException fault)
        {
            faults.Add($"{file}:{fault.LineNumber + 1}: {fault.Message.Split(". Path")[0]}");
        }
    }

    /// <summary>
    /// Returns the translation of a text, or null if there is none. Also returns null if the English text has changed so much that its placeholders
    /// or formatting tags no longer match the translation.
    /// </summary>
    public string? Find(string language, string key, string english) =>
        entries.TryGetValue((language, key), out var entry) && (entry.English == english || Difference(english, entry.Translation) is null) ? entry.Translation : null;

    /// <summary>Whether players see the text in English, because it has no translation.</summary>
    public bool IsMissing(string language, SourceText text) => Find(language, text.Key, text.English) is null && HasWords(text.English);

    /// <summary>Whether the text has no translation, or has changed in English since it was translated.</summary>
    public bool NeedsTranslation(string language, SourceText text) =>
        !(entries.TryGetValue((language, text.Key), out var entry) && entry.English == text.English) && HasWords(text.English);

    /// <summary>
    /// If the English text has changed since it was translated, returns the old English text and its translation. Otherwise, returns null.
    /// </summary>
    public (string English, string Word)? FindOutdated(string language, SourceText text) =>
        entries.TryGetValue((language, text.Key), out var entry) && entry.English != text.English && HasWords(text.English) ? (entry.English, entry.Translation) : null;

    /// <summary>
    /// Describes the first difference in the parts that a translation must keep: placeholders, formatting tags and line breaks. Null if there is
    /// none.
    /// </summary>
    public static string? Difference(string english, string translation) =>
        Placeholders(english) != Placeholders(translation) ? "the placeholders differ from the English text"
        : DistinctMatches(english, TagPattern()) != DistinctMatches(translation, TagPattern()) ? "the formatting tags differ from the English text"
        : english.Count(static letter => letter == '\n') != translation.Count(static letter => letter == '\n') ? "the line breaks differ from the English text"
        : AnswersPattern().IsMatch(english) && !AnswersPattern().IsMatch(translation) ? "each answer must be in straight quotes (\"), as in English"
        : null;

    public static bool HasWords(string text) => VisibleText(text).Any(char.IsLetter);

    /// <summary>Returns the text as players read it: without formatting tags, and with a number in place of each placeholder.</summary>
    public static string VisibleText(string text) => TagPattern().Replace(PlaceholderPattern().Replace(text, "0"), "");

    static string Placeholders(string text) => DistinctMatches(text, PlaceholderPattern());

    static string DistinctMatches(string text, Regex form) =>
        string.Concat(form.Matches(text).Select(static match => match.Value).Distinct().Order(StringComparer.Ordinal));

    static Dictionary<string, string[]> Read(string text) => JsonSerializer.Deserialize<Dictionary<string, string[]>>(text) ?? [];

    /// <summary>Writes translations into the files of their features, and removes translations whose text no longer exists.</summary>
    /// <param name="top">The root folder of the project's sources.</param>
    /// <param name="words">The new translations by key.</param>
    public static void Save(string top, string language, IEnumerable<SourceText> texts, IReadOnlyDictionary<string, string> words)
    {
        foreach (var folder in texts.GroupBy(static text => text.Folder))
        {
            var file = Path.Combine(top, PathIn(folder.Key, language));
            var old = File.Exists(file) ? Read(File.ReadAllText(file)) : [];
            if (!folder.Any(text => words.ContainsKey(text.Key)) && !old.Keys.Except(folder.Select(static text => text.Key)).Any()) continue;
            var lines = from text in folder
                        let entry = words.TryGetValue(text.Key, out var translation) ? [text.English, translation] : old.GetValueOrDefault(text.Key)
                        where entry is not null
                        select $"  {JsonSerializer.Serialize(text.Key, writeOptions)}: [{JsonSerializer.Serialize(entry[0], writeOptions)}, {JsonSerializer.Serialize(entry[1], writeOptions)}]";
            var all = string.Join(",\n", lines);
            if (all.Length > 0 || old.Count > 0) FileUtils.saveFile(file, $"{{\n{all}\n}}\n");
        }
    }

    [GeneratedRegex("""^"[^"]+"( "[^"]+")+$""")]
    private static partial Regex AnswersPattern();

    [GeneratedRegex(@"\{\d+[^}]*\}")]
    private static partial Regex PlaceholderPattern();

    [GeneratedRegex(@"\[(?:-|/?[a-z]+(?:=[^\]]*)?|[0-9a-fA-F]{6,8})\]|</?[a-zA-Z][^>]*>")]
    private static partial Regex TagPattern();
}
