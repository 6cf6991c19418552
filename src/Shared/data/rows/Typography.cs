using System.Text.RegularExpressions;

namespace Shared;

/// <summary>
/// Typographic rules for the game's texts, such as the narrow space before some French punctuation marks. Each rule applies to one language or to all
/// of them.
/// </summary>
static partial class Typography
{
    /// <param name="Language">Empty for a rule that applies to all languages.</param>
    readonly record struct Rule(string Language, Regex ErrorPattern, string Message);

    static readonly Rule[] rules =
    [
        new("", Dots(), "three dots must be the single character …"),
        new("fr", SpacesInFrench(), "there must be a narrow no-break space (U+202F) before : ; ! ? % » and after «"),
        new("fr", Apostrophe(), "the apostrophe must be ’"),
        new("ja", MarkWithoutSpace(), "there must be a full-width space after ？ and ！ within a line"),
        // Forbids vowel marks, since the game does not display them.
        new("ar", ArabicVowels(), "the game cannot display vowel marks"),
    ];

    /// <summary>Returns an error message about the first rule that the text breaks, or null if it breaks none.</summary>
    public static string? FindError(string language, string translation)
    {
        var spoken = Translations.VisibleText(translation);
        foreach (var rule in rules)
            if (rule.Language is "" || rule.Language == language)
                if (rule.ErrorPattern.IsMatch(spoken)) return $"{rule.Message}: {translation.ReplaceLineEndings(" ")}";
        return null;
    }

    [GeneratedRegex(@"\.\.\.")]
    private static partial Regex Dots();

    /// <summary>
    /// Finds missing narrow spaces before French punctuation marks and after «. Ignores times such as 14:05, and marks that directly follow another
    /// one, such as the ! in ?!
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
