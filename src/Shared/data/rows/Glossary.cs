namespace Shared;

/// <summary>
/// Checks translations against the glossary of their language in docs/glossary. A correct translation can contain an inflected form of a term, so not
/// every difference is an error. Only two things are reported: names with a different translation, and words that the glossary forbids.
/// </summary>
sealed class Glossary
{
    const string Folder = "docs/glossary", BannedPrefix = "not: ";

    /// <summary>The glossary's entry for "you" does not apply to dialogues.</summary>
    const string YouKey = "you", DialoguePrefix = nameof(scenario_localization) + "/";

    /// <param name="BannedWords">Words that are never a correct translation of the term.</param>
    readonly record struct Term(string Word, string[] BannedWords);

    readonly Dictionary<string, Term> english, terms;

    public Glossary(string top, string language) => (english, terms) = (Read(top, TableSource.MainLanguage), Read(top, language));

    /// <summary>Returns the error in a translation, or null if it is correct.</summary>
    public string? FindError(SourceText text, string translation)
    {
        // If the English text consists only of a glossary term, its translation must be exactly the one in the glossary.
        translation = translation.Replace('\u00A0', ' ');
        if (terms.TryGetValue(text.Key, out var own) && own.Word != translation.Trim() && english.GetValueOrDefault(text.Key).Word == text.English.Trim())
            return $"\"{translation}\" must be \"{own.Word}\", as in the glossary";
        foreach (var (key, term) in terms)
        {
            if (term.BannedWords.Length == 0 || key == YouKey && text.Key.StartsWith(DialoguePrefix, StringComparison.Ordinal)
                || !english.TryGetValue(key, out var meant) || !ContainsWord(text.English, meant.Word))
                continue;
            if (term.BannedWords.FirstOrDefault(banned => ContainsWord(translation, banned)) is { } found)
                return $"\"{found}\" must not be used for \"{meant.Word}\"; the glossary has \"{term.Word}\": {translation.ReplaceLineEndings(" ")}";
        }
        return null;
    }

    /// <summary>
    /// Whether the text contains the word as a whole word. In languages that are written without spaces, any part of the text counts.
    /// </summary>
    static bool ContainsWord(string text, string word)
    {
        for (var at = text.IndexOf(word, StringComparison.OrdinalIgnoreCase); at >= 0; at = text.IndexOf(word, at + 1, StringComparison.OrdinalIgnoreCase))
            if (word[0] > '\u0DFF' || !IsLetter(at - 1) && !IsLetter(at + word.Length)) return true;
        return false;

        bool IsLetter(int index) => index >= 0 && index < text.Length && char.IsLetter(text[index]);
    }

    static Dictionary<string, Term> Read(string top, string language)
    {
        var file = Path.Combine(top, Folder, $"{language}.md");
        if (!File.Exists(file)) return [];
        return File.ReadLines(file).Select(static line => line.Split(" | ")).Where(static parts => parts.Length > 1 && !parts[0].Contains(' '))
            .ToDictionary(static parts => parts[0], static parts => new Term(parts[1].Trim(), parts.Length > 2 ? BannedWordsIn(parts[2]) : []));
    }

    /// <summary>
    /// Returns the terms that a note in the glossary forbids. These terms follow "not:" and are separated by commas. The first term can consist of
    /// several words. Any later part with spaces is an explanation and is ignored.
    /// </summary>
    static string[] BannedWordsIn(string note) =>
        note.IndexOf(BannedPrefix, StringComparison.Ordinal) is >= 0 and var at
            ? [.. note[(at + BannedPrefix.Length)..].Split(';')[0].Split(',', StringSplitOptions.TrimEntries).Where(static (word, i) => word.Length > 0 && (i == 0 || !word.Contains(' ')))] : [];
}
