using System.Text.RegularExpressions;

namespace Client;

/// <summary>How languages set their marks, as far as it holds in every text.</summary>
static partial class Typography
{
    /// <param name="Language">Of all when it is empty.</param>
    readonly record struct Rule(string Language, Regex Fault, string Instead);

    static readonly Rule[] rules =
    [
        new("", Dots(), "… is one sign"),
        new("fr", SpacesInFrench(), "a narrow no-break space (U+202F) stands before : ; ! ? % » and after «"),
        new("fr", Apostrophe(), "the apostrophe is ’"),
        new("ja", MarkWithoutSpace(), "a full-width space stands behind ？ and ！ within a line"),
        // They are not drawn.
        new("ar", ArabicVowels(), "no vowel marks"),
    ];

    /// <summary>What a text sets otherwise than its language; null when nothing is wrong with it.</summary>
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

    /// <summary>Times like 14:05 have none, and marks stand together: ?!</summary>
    [GeneratedRegex(@"(?<![\u202F:;!?%]|^)[:;!?%»](?!\d)|«(?!\u202F)")]
    private static partial Regex SpacesInFrench();

    [GeneratedRegex("'")]
    private static partial Regex Apostrophe();

    [GeneratedRegex(@"[？！](?=[\p{L}\p{N}])")]
    private static partial Regex MarkWithoutSpace();

    [GeneratedRegex(@"[\u064B-\u0652]")]
    private static partial Regex ArabicVowels();
}
