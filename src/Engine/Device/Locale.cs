using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// How the player's language writes numbers and dates, the same on every system. For what players read alone: files, requests
/// and tables have the invariant forms.
/// </summary>
public static partial class Locale
{
    const string NarrowestSpace = "\u00A0";

    /// <param name="Groups">Between the thousands.</param>
    /// <param name="DayFirst">What stands between the numbers of a date that begins with the day; none for those that begin with the year.</param>
    readonly record struct Habits(string Decimals, string Groups, string? DayFirst, bool GroupsFour = true);

    static readonly Habits usual = new(".", ",", null);

    static readonly Dictionary<string, Habits> others = new()
    {
        ["ar"] = new(".", ",", "/"), ["ma"] = new(".", ",", "/"), ["th"] = new(".", ",", "/"), ["vn"] = new(".", ",", "/"),
        ["de"] = new(",", ".", "."), ["du"] = new(",", ".", "-"), ["it"] = new(",", ".", "/"), ["pt"] = new(",", ".", "/"),
        ["id"] = new(",", ".", "/", GroupsFour: false), ["tr"] = new(",", ".", ".", GroupsFour: false),
        ["es"] = new(",", NarrowestSpace, "/", GroupsFour: false), ["fr"] = new(",", NarrowestSpace, "/"),
        ["po"] = new(",", NarrowestSpace, ".", GroupsFour: false), ["ru"] = new(",", NarrowestSpace, ".", GroupsFour: false),
    };

    static Habits habits = usual;

    /// <summary>The language in two letters, as the files of translations have them.</summary>
    public static string Code
    {
        get;
        set
        {
            field = value;
            habits = others.GetValueOrDefault(value, usual);
            Numbers = new NumberFormatInfo { NumberDecimalSeparator = habits.Decimals, NumberGroupSeparator = habits.Groups };
        }
    } = "en";

    /// <summary>For all that formats numbers.</summary>
    public static NumberFormatInfo Numbers { get; private set; } = NumberFormatInfo.InvariantInfo;

    /// <summary>A number with its thousands apart, but for those of four digits where the language leaves them whole.</summary>
    public static string Grouped(long number) => number.ToString(!habits.GroupsFour && number is > -10_000 and < 10_000 ? "D" : "N0", Numbers);

    /// <param name="format">With the year or the month first, like "yyyy-MM-dd HH:mm" or "MM/dd". The language's own order and signs take their place.</param>
    public static string Date(DateTime date, string format) =>
        date.ToString(habits.DayFirst is { } sign ? YearFirst().Replace(format, match => $"dd'{sign}'MM" + (match.Groups[1].Success ? $"'{sign}'yyyy" : "")) : format, CultureInfo.InvariantCulture);

    [GeneratedRegex("(yyyy[-./])?MM[-./]dd")]
    private static partial Regex YearFirst();
}
