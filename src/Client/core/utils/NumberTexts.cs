using System.Globalization;

namespace Client;

/// <summary>
/// Amounts as texts, the same everywhere: "9999", "12,345", the latter as the language writes it. Those that lists show again and again while they scroll are made once.
/// </summary>
public static class NumberTexts
{
    static readonly string?[] known = new string?[10_000];

    public static string Of(long number) =>
        number >= 0 && number < known.Length ? known[number] ??= number.ToString(CultureInfo.InvariantCulture)
            : number > -known.Length && number < 0 ? number.ToString(CultureInfo.InvariantCulture) : Locale.Grouped(number);
}
