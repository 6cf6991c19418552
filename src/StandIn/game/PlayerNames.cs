using System.Text;

namespace StandIn;

/// <summary>Checks the names of players, towns and guilds. Names must be visible and must not look like names that are taken.</summary>
public static class PlayerNames
{
    const int MaxLength = 14;

    /// <summary>Invisible characters: Hangul fillers, the blank Braille pattern, the grapheme joiner and variation selectors.</summary>
    static readonly HashSet<int> blankCharacters = [0x115F, 0x1160, 0x3164, 0xFFA0, 0x2800, 0x034F, .. Enumerable.Range(0xFE00, 16)];

    /// <summary>Single characters that are as wide as several words.</summary>
    static readonly HashSet<int> wideCharacters = [0xFDFA, 0xFDFB, 0xFDFD, 0x2E3A, 0x2E3B, 0xA9C4, 0xA9C5, 0x0BF5, .. Enumerable.Range(0x12000, 0x550)];

    // Letters that look like Latin ones. For each alphabet, the second constant has the similar Latin letters in the same order.
    const string Cyrillic = "АВЕЅІЈКМНОРСТУХаеѕіјорсух", LatinOfCyrillic = "ABESIJKMHOPCTYXaesijopcyx";
    const string Greek = "ΑΒΕΖΗΙΚΜΝΟΡΤΥΧο", LatinOfGreek = "ABEZHIKMNOPTYXo";

    /// <summary>
    /// Returns a name in the form in which it is stored: without superfluous spaces, and with each accented letter as a single character.
    /// </summary>
    public static string Normalize(string name) =>
        string.Join(' ', AccentNormalizer.Join(string.Concat(name.Select(ToHalfWidth))).Split(' ', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>
    /// Returns a name in the form that searches compare: in lower case and without accents. The dotless ı becomes a normal i, and the final ς becomes
    /// σ.
    /// </summary>
    public static string SearchKeyOf(string name) => string.Concat(AccentNormalizer.Strip(Normalize(name)).Select(static letter => letter switch
    {
        'I' or '\u0131' => 'i',
        '\u03C2' => '\u03C3',
        _ => char.ToLowerInvariant(letter),
    }));

    /// <summary>
    /// Returns the owner of exactly this name. If there is none, returns the owner of a name that differs only in case or accents. Null if several
    /// names match.
    /// </summary>
    public static long? Find(IReadOnlyDictionary<string, long> all, string name)
    {
        if (all.TryGetValue(Normalize(name).ToLowerInvariant(), out var owner)) return owner;
        var sought = SearchKeyOf(name);
        return all.Where(each => SearchKeyOf(each.Key) == sought).Select(static each => each.Value).Take(2).ToArray() is [var only] ? only : null;
    }

    /// <summary>
    /// Whether a name is allowed, after <see cref="Normalize"/> has cleaned it. Brackets are forbidden, since the interface would read them as formatting.
    /// </summary>
    public static bool IsValid(string name)
    {
        var letters = name.EnumerateRunes().ToArray();
        return letters.Length is > 0 and <= MaxLength && Array.TrueForAll(letters, IsVisible) && !IsCombiningMark(letters[0])
            && TextRules.LimitAccents(name) == name && !MixesAlphabets(name);
    }

    /// <summary>Refuses an invalid name with the rule that it breaks.</summary>
    public static void Check(string name)
    {
        Refusal.If(MixesAlphabets(name), Refusal.MixesAlphabets);
        Refusal.If(!IsValid(name), Refusal.InvalidName);
    }

    static bool MixesAlphabets(string name) => name.EnumerateRunes().Select(Alphabet).Where(static alphabet => alphabet > 0).Distinct().Count() > 1;

    /// <summary>Whether a name is taken, or looks the same as a taken one.</summary>
    /// <param name="owner">Receives a name in lower case. Returns its original spelling if another player or guild uses it, or null if it is free.</param>
    public static bool IsTaken(string name, Func<string, string?> owner) =>
        SimilarKeys(name).Any(entry => owner(entry) is { } other && (entry == name.ToLowerInvariant() || LookalikeKeyOf(other) == LookalikeKeyOf(name)));

    /// <summary>Whether a name looks like one of the sender names that the game itself uses in mails and chat messages.</summary>
    public static bool IsReserved(Game game, string name) => LettersOnly(name) is { Length: > 0 } plain && game.SenderNames.Contains(plain);

    internal static HashSet<string> SenderNamesIn(GameData data)
    {
        string[] keys = ["Chat_0001", "SYSTEMTIPS_STR", .. MailDefine.SENDERS];
        return [.. GameData.Languages.Select(data.Load<localization>).SelectMany(texts => keys.Select(key => LettersOnly(texts.Find(key)?.word ?? ""))).Where(static voice => voice.Length > 0)];
    }

    /// <summary>Reduces a name to its letters, so that names that differ only in dots or spaces count as the same.</summary>
    static string LettersOnly(string text) => string.Concat(LookalikeKeyOf(Normalize(text)).Where(char.IsLetter)).ToLowerInvariant();

    /// <summary>Returns the keys under which the registry would store this name and names that look similar.</summary>
    static IEnumerable<string> SimilarKeys(string name) =>
        ((string?[])[name, .. LookalikesOf(name), Transliterate(name, Cyrillic, LatinOfCyrillic), Transliterate(name, LatinOfCyrillic, Cyrillic),
            Transliterate(name, Greek, LatinOfGreek), Transliterate(name, LatinOfGreek, Greek)])
            .OfType<string>().Select(static twin => twin.ToLowerInvariant()).Distinct();

    /// <summary>Returns variants with letters that look alike in the game's font: I and l, and the dotless ı and i.</summary>
    static string[] LookalikesOf(string name) =>
        [name.Replace('I', 'l'), name.Replace('l', 'I'), name.StartsWith('l') ? "I" + name[1..] : name, name.Replace('\u0131', 'i'), name.Replace('i', '\u0131')];

    /// <summary>
    /// Returns a text that is the same for all names that look alike. A capital I looks like a small l, so both become l. A capital L looks different
    /// and must stay a capital letter.
    /// </summary>
    static string LookalikeKeyOf(string name) =>
        string.Concat((Transliterate(name, Cyrillic, LatinOfCyrillic) ?? Transliterate(name, Greek, LatinOfGreek) ?? name).Select(static letter => letter switch
        {
            'I' => 'l',
            'L' => 'L',
            '\u0131' => 'i',
            _ => char.ToLowerInvariant(letter),
        }));

    /// <summary>Replaces all letters by similar letters of another alphabet. Returns null if a letter has no similar one.</summary>
    static string? Transliterate(string name, string from, string to)
    {
        var twin = name.Select(letter => !char.IsLetter(letter) ? letter : from.IndexOf(letter) is >= 0 and var at ? to[at] : '\0').ToArray();
        return twin.Contains('\0') ? null : new string(twin);
    }

    /// <summary>Converts full-width Latin characters, which East Asian keyboards produce, to normal ones.</summary>
    static char ToHalfWidth(char letter) => letter switch
    {
        '\u3000' => ' ',
        >= '\uFF01' and <= '\uFF5E' => (char)(letter - 0xFEE0),
        _ => letter,
    };

    static int Alphabet(Rune letter) => letter.Value switch
    {
        >= 'A' and <= 'Z' or >= 'a' and <= 'z' or >= 0xC0 and < 0x250 or >= 0x1E00 and < 0x1F00 => 1,
        >= 0x370 and < 0x400 or >= 0x1F00 and < 0x2000 => 2,
        >= 0x400 and < 0x530 => 3,
        // Letters of the Cherokee and Lisu scripts.
        >= 0x13A0 and < 0x1400 or >= 0xAB70 and < 0xABC0 or >= 0xA4D0 and < 0xA500 => 4,
        // Letters of the Armenian, Coptic and ancient scripts.
        >= 0x530 and < 0x590 => 5,
        >= 0x2C80 and < 0x2D00 => 6,
        >= 0x10280 and < 0x10530 => 7,
        // Phonetic and letter-like symbols, and Roman numerals.
        0x251 or 0x261 or >= 0x1D00 and < 0x1DC0 or >= 0x2100 and < 0x2190 => 8,
        _ => 0,
    };

    static bool IsCombiningMark(Rune letter) =>
        Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    internal static bool IsBlank(Rune letter) => blankCharacters.Contains(letter.Value);

    static bool IsVisible(Rune letter) => !IsBlank(letter) && !wideCharacters.Contains(letter.Value)
        && letter.Value is not ('[' or ']' or '<' or '>' or '#' or '@') and not (>= 0x1D400 and < 0x1D800)
        && (letter.Value == ' ' || Rune.GetUnicodeCategory(letter) is not (
            UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.EnclosingMark
            or UnicodeCategory.OtherNotAssigned or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator));
}
