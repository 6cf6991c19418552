namespace Shared;

/// <summary>
/// Formats amounts in the same way everywhere. Numbers above 9999 get the thousands separator of the language, such as "12,345". The texts of small
/// numbers are cached, because lists need many of them while scrolling.
/// </summary>
public static class NumberTexts
{
    public const float BytesInMegabyte = 1 << 20;

    static readonly string?[] cachedTexts = new string?[10_000];

    public static string Of(long number) =>
        number >= 0 && number < cachedTexts.Length ? cachedTexts[number] ??= number.ToString(CultureInfo.InvariantCulture)
            : number > -cachedTexts.Length && number < 0 ? number.ToString(CultureInfo.InvariantCulture) : Locale.Grouped(number);

    public static string Megabytes(float bytes) => (bytes / BytesInMegabyte).ToString("0.00", Locale.Numbers);
}
