using System.Globalization;

namespace Client;

/// <summary>
/// Amounts as texts, the same everywhere: "9999", "12,345", the latter as the language writes it. Those that lists show again and again while they scroll are made once.
/// </summary>
public static class NumberTexts
{
    public const float BytesInMegabyte = 1 << 20;

    static readonly string?[] known = new string?[10_000];

    public static string Of(long number) =>
        number >= 0 && number < known.Length ? known[number] ??= number.ToString(CultureInfo.InvariantCulture)
            : number > -known.Length && number < 0 ? number.ToString(CultureInfo.InvariantCulture) : Locale.Grouped(number);

    /// <summary>How large a file or a download is.</summary>
    public static string Megabytes(float bytes) => (bytes / BytesInMegabyte).ToString("0.00", Locale.Numbers);
}
