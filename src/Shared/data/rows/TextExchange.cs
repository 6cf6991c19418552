namespace Shared;

/// <summary>Exports texts for translators and imports their translations. Each line is "KEY | text", with \n for a line break.</summary>
[NotForScripts]
public sealed class TextExchange
{
    const string Separator = " | ", CommentPrefix = "#", EscapedLineBreak = "\\n";

    readonly TablePacker packer;
    readonly string language;

    /// <exception cref="ArgumentException">The game is not available in this language.</exception>
    public TextExchange(string top, string language)
    {
        if (!TablePacker.Languages.Contains(language))
            throw new ArgumentException($"There is no language \"{language}\", only {string.Join(' ', TablePacker.Languages)}.");
        this.language = language;
        packer = new TablePacker(top);
        foreach (var _ in packer.Pack()) { }
    }

    /// <summary>
    /// Returns the texts to translate, grouped by feature. If a text has changed in English since it was translated, its line contains the old
    /// translation, so that the translator can keep it if it is still correct. Notes above the line show the old and the new English text.
    /// </summary>
    public IEnumerable<string> Open()
    {
        foreach (var folder in packer.TextsToTranslate(language).GroupBy(static text => text.Folder))
        {
            yield return $"{CommentPrefix} {folder.Key}";
            foreach (var text in folder)
            {
                var outdated = packer.FindOutdated(language, text);
                if (outdated is not null)
                {
                    yield return $"{CommentPrefix} was: {EscapeLineBreaks(outdated.Value.English)}";
                    yield return $"{CommentPrefix} now: {EscapeLineBreaks(text.English)}";
                }
                yield return text.Key + Separator + EscapeLineBreaks(outdated?.Word ?? text.English);
            }
        }
    }

    static string EscapeLineBreaks(string text) => text.Replace("\n", EscapedLineBreak, StringComparison.Ordinal);

    /// <summary>Saves the valid translations, and returns the errors in all others.</summary>
    public List<string> Take(IEnumerable<string> lines)
    {
        var texts = packer.Texts.ToDictionary(static text => text.Key);
        var words = new Dictionary<string, string>();
        var faults = new List<string>();
        foreach (var (i, line) in lines.Index())
        {
            if (line.Trim().Length == 0 || line.StartsWith(CommentPrefix, StringComparison.Ordinal)) continue;
            var parts = line.Split(Separator, 2);
            var translation = parts.ElementAtOrDefault(1)?.Trim().Replace(EscapedLineBreak, "\n", StringComparison.Ordinal) ?? "";
            if (translation.Length == 0) faults.Add($"{i + 1}: a key and its text are expected: {line}");
            else if (!texts.TryGetValue(parts[0].Trim(), out var text)) faults.Add($"{i + 1}: there is no text \"{parts[0]}\"");
            else if (Translations.Difference(text.English, translation) is { } difference) faults.Add($"{i + 1}: {text.Key}: {difference}: {text.English}");
            else words[text.Key] = CopyOuterSpaces(text.English, translation);
        }
        Translations.Save(packer.Folder, language, texts.Values, words);
        return faults;
    }

    /// <summary>
    /// Copies the spaces at both ends of the English text to the translation, since they separate the text from other texts in the game.
    /// </summary>
    static string CopyOuterSpaces(string english, string translation) =>
        english[..^english.TrimStart().Length] + translation + english[english.TrimEnd().Length..];
}
