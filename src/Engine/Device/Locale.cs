using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Formats numbers and dates in the player's language, the same on every system. Only for text that players read: files, requests and tables use the
/// invariant culture.
/// </summary>
public static partial class Locale
{
    const string NoBreakSpace = "\u00A0";

    /// <param name="DayFirstSeparator">The date separator of languages that put the day first; null for those that put the year first.</param>
    readonly record struct Format(string DecimalSeparator, string GroupSeparator, string? DayFirstSeparator, bool GroupsFourDigits = true);

    static readonly Format defaultFormat = new(".", ",", null);

    static readonly Dictionary<string, Format> formats = new()
    {
        ["ar"] = new(".", ",", "/"), ["ma"] = new(".", ",", "/"), ["th"] = new(".", ",", "/"), ["vn"] = new(".", ",", "/"),
        ["de"] = new(",", ".", "."), ["du"] = new(",", ".", "-"), ["it"] = new(",", ".", "/"), ["pt"] = new(",", ".", "/"),
        ["id"] = new(",", ".", "/", GroupsFourDigits: false), ["tr"] = new(",", ".", ".", GroupsFourDigits: false),
        ["es"] = new(",", NoBreakSpace, "/", GroupsFourDigits: false), ["fr"] = new(",", NoBreakSpace, "/"),
        ["po"] = new(",", NoBreakSpace, ".", GroupsFourDigits: false), ["ru"] = new(",", NoBreakSpace, ".", GroupsFourDigits: false),
    };

    static Format current = defaultFormat;

    /// <summary>The game's two-letter language code, as in the names of the translation files.</summary>
    public static string Code
    {
        get;
        set
        {
            field = value;
            current = formats.GetValueOrDefault(value, defaultFormat);
            Numbers = new NumberFormatInfo { NumberDecimalSeparator = current.DecimalSeparator, NumberGroupSeparator = current.GroupSeparator };
        }
    } = "en";

    public static NumberFormatInfo Numbers { get; private set; } = NumberFormatInfo.InvariantInfo;

    /// <summary>Formats a number with thousands separators. Some languages use none in four-digit numbers.</summary>
    public static string Grouped(long number) => number.ToString(!current.GroupsFourDigits && number is > -10_000 and < 10_000 ? "D" : "N0", Numbers);

    /// <param name="format">A format with the year or the month first, such as "yyyy-MM-dd HH:mm" or "MM/dd". The result has the order and the
    /// separators of the player's language.</param>
    public static string Date(DateTime date, string format) =>
        date.ToString(YearFirst().Replace(format, match => (current.DayFirstSeparator, match.Groups[1].Success) switch
        {
            ({ } sign, var hasYear) => $"dd'{sign}'MM" + (hasYear ? $"'{sign}'yyyy" : ""),
            (_, true) => "yyyy/MM/dd",
            _ => "MM/dd",
        }), CultureInfo.InvariantCulture);

    [GeneratedRegex("(yyyy[-./])?MM[-./]dd")]
    private static partial Regex YearFirst();
}
