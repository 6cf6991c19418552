using System.Text.RegularExpressions;

namespace Client;

/// <summary>Typographic rules, such as the spaces in French. Every text is checked against the rules of its language.</summary>
static partial class Typography
{
    /// <param name="Language">Empty for a rule that applies to all languages.</param>
    readonly record struct Rule(string Language, Regex Fault, string Instead);

    static readonly Rule[] rules =
    [
        new("", Dots(), "… is one sign"),
        new("fr", SpacesInFrench(), "there must be a narrow no-break space (U+202F) before : ; ! ? % » and after «"),
        new("fr", Apostrophe(), "the apostrophe is ’"),
        new("ja", MarkWithoutSpace(), "there must be a full-width space after ？ and ！ within a line"),
        // Forbids vowel marks, since the game does not display them.
        new("ar", ArabicVowels(), "no vowel marks"),
    ];

    /// <summary>Returns the rule that a text breaks, or null if it is correct.</summary>
    public static string? Fault(string language, string word)
    {
        var spoken = Translations.Spoken(word);
        foreach (var rule in rules)
            if (rule.Language is "" || rule.Language == language)
                if (rule.Fault.IsMatch(spoken)) return $"{rule.Instead}: {word.ReplaceLineEndings(" ")}";
        return null;
    }

    [GeneratedRegex(@"\.\.\.")]
    private static partial Regex Dots();

    /// <summary>
    /// Matches French punctuation marks without the narrow space that belongs before them, or after « marks. Does not match times such as 14:05, or a
    /// mark that follows another one, such as ?!
    /// </summary>
    [GeneratedRegex(@"(?<![\u202F:;!?%]|^)[:;!?%»](?!\d)|«(?!\u202F)")]
    private static partial Regex SpacesInFrench();

    [GeneratedRegex("'")]
    private static partial Regex Apostrophe();

    [GeneratedRegex(@"[？！](?=[\p{L}\p{N}])")]
    private static partial Regex MarkWithoutSpace();

    [GeneratedRegex(@"[\u064B-\u0652]")]
    private static partial Regex ArabicVowels();
}
