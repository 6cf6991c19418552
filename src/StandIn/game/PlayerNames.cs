using System.Globalization;
using System.Text;

namespace StandIn;

/// <summary>What players, towns and guilds may be called: nothing that looks like nothing, or like somebody else.</summary>
public static class PlayerNames
{
    const int Longest = 14;

    /// <summary>Letters and signs that show nothing: the fillers of Hangul, the empty cell of Braille, the joiner and the selectors of forms.</summary>
    static readonly HashSet<int> blanks = [0x115F, 0x1160, 0x3164, 0xFFA0, 0x2800, 0x034F, .. Enumerable.Range(0xFE00, 16)];

    /// <summary>Single signs as wide as a sentence.</summary>
    static readonly HashSet<int> wide = [0xFDFA, 0xFDFB, 0xFDFD, 0x2E3A, 0x2E3B, 0xA9C4, 0xA9C5, 0x0BF5, .. Enumerable.Range(0x12000, 0x550)];

    /// <summary>Letters of two alphabets that nobody can tell apart.</summary>
    const string Cyrillic = "АВЕЅІЈКМНОРСТУХаеѕіјорсух", Latin = "ABESIJKMHOPCTYXaesijopcyx";
    const string Greek = "ΑΒΕΖΗΙΚΜΝΟΡΤΥΧο", LatinOfGreek = "ABEZHIKMNOPTYXo";

    /// <summary>The name as it is stored: without blanks around it, and spelt in one way however it was typed.</summary>
    public static string Tidy(string name) =>
        string.Join(' ', AccentNormalizer.Join(string.Concat(name.Select(Narrow))).Split(' ', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>
    /// The name as people write it who look for somebody: without accents, and with one small letter where Turkish and Greek keyboards know two.
    /// </summary>
    public static string Sought(string name) => string.Concat(AccentNormalizer.Strip(Tidy(name)).Select(static letter => letter switch
    {
        'I' or '\u0131' => 'i',
        '\u03C2' => '\u03C3',
        _ => char.ToLowerInvariant(letter),
    }));

    /// <summary>Who is called so in the registry, or else the only one whom somebody may mean.</summary>
    public static long? Find(IReadOnlyDictionary<string, long> all, string name)
    {
        if (all.TryGetValue(Tidy(name).ToLowerInvariant(), out var owner)) return owner;
        var sought = Sought(name);
        return all.Where(each => Sought(each.Key) == sought).Select(static each => each.Value).Take(2).ToArray() is [var only] ? only : null;
    }

    /// <summary>Whether a tidy name can be taken. Brackets would be read as marks and links where it is shown.</summary>
    public static bool IsSound(string name)
    {
        var letters = name.EnumerateRunes().ToArray();
        return letters.Length is > 0 and <= Longest && Array.TrueForAll(letters, IsVisible) && !IsMark(letters[0])
            && StringUtils.ThinMarks(name) == name && Array.ConvertAll(letters, Alphabet).Distinct().Count(static each => each > 0) <= 1;
    }

    /// <summary>Whether somebody is called so, or has a name that looks the same.</summary>
    /// <param name="owner">How the owner of an entry of the registry, which knows no capitals, writes himself; null for none who is in the way.</param>
    public static bool IsTaken(string name, Func<string, string?> owner) =>
        Twins(name).Any(entry => owner(entry) is { } other && (entry == name.ToLowerInvariant() || Shape(other) == Shape(name)));

    /// <summary>Letters and lines of the game begin with such words, in the language of whoever reads them: nobody may speak in its name.</summary>
    public static bool IsOfTheGame(Game game, string name) => Plain(name) is { Length: > 0 } plain && game.Voices.Contains(plain);

    internal static HashSet<string> VoicesIn(GameData data)
    {
        string[] keys = ["Chat_0001", "SYSTEMTIPS_STR", .. MailDefine.SENDERS];
        return [.. GameData.Languages.Select(data.Load<localization>).SelectMany(texts => keys.Select(key => Plain(texts.Find(key)?.word ?? ""))).Where(static voice => voice.Length > 0)];
    }

    /// <summary>The letters alone: a dot behind a name changes little.</summary>
    static string Plain(string text) => string.Concat(Shape(Tidy(text)).Where(char.IsLetter)).ToLowerInvariant();

    /// <summary>The entries of names that may look like this one, its own included.</summary>
    static IEnumerable<string> Twins(string name) =>
        ((string?[])[name, .. Drawn(name), Swap(name, Cyrillic, Latin), Swap(name, Latin, Cyrillic), Swap(name, Greek, LatinOfGreek), Swap(name, LatinOfGreek, Greek)])
            .OfType<string>().Select(static twin => twin.ToLowerInvariant()).Distinct();

    /// <summary>The type of the game draws a great I and a small l alike, and hardly tells an i without its dot.</summary>
    static string[] Drawn(string name) =>
        [name.Replace('I', 'l'), name.Replace('l', 'I'), name.StartsWith('l') ? "I" + name[1..] : name, name.Replace('\u0131', 'i'), name.Replace('i', '\u0131')];

    /// <summary>A name as it looks: the same for all whom nobody can tell apart. A great L and a small i are like nothing else.</summary>
    static string Shape(string name) =>
        string.Concat((Swap(name, Cyrillic, Latin) ?? Swap(name, Greek, LatinOfGreek) ?? name).Select(static letter => letter switch
        {
            'I' => 'l',
            'L' => 'L',
            '\u0131' => 'i',
            _ => char.ToLowerInvariant(letter),
        }));

    /// <summary>None when another alphabet lacks one of the letters.</summary>
    static string? Swap(string name, string from, string to)
    {
        var twin = name.Select(letter => !char.IsLetter(letter) ? letter : from.IndexOf(letter) is >= 0 and var at ? to[at] : '\0').ToArray();
        return twin.Contains('\0') ? null : new string(twin);
    }

    /// <summary>Keyboards of the East have Latin letters in a width of their own.</summary>
    static char Narrow(char letter) => letter switch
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
        // Cherokee and Lisu.
        >= 0x13A0 and < 0x1400 or >= 0xAB70 and < 0xABC0 or >= 0xA4D0 and < 0xA500 => 4,
        // Armenian, Coptic, and what was written long ago.
        >= 0x530 and < 0x590 => 5,
        >= 0x2C80 and < 0x2D00 => 6,
        >= 0x10280 and < 0x10530 => 7,
        // Signs of phonetics, letters that stand for something, and Roman numbers.
        0x251 or 0x261 or >= 0x1D00 and < 0x1DC0 or >= 0x2100 and < 0x2190 => 8,
        _ => 0,
    };

    static bool IsMark(Rune letter) => Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    internal static bool IsBlank(Rune letter) => blanks.Contains(letter.Value);

    static bool IsVisible(Rune letter) => !IsBlank(letter) && !wide.Contains(letter.Value)
        && letter.Value is not ('[' or ']' or '<' or '>' or '#' or '@') and not (>= 0x1D400 and < 0x1D800)
        && (letter.Value == ' ' || Rune.GetUnicodeCategory(letter) is not (
            UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.EnclosingMark
            or UnicodeCategory.OtherNotAssigned or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator));
}
