namespace Client;

/// <summary>
/// Formats numbers that are inserted into sentences. Large numbers get thousands separators. Numbers that are not amounts, such as IDs, must
/// therefore be passed as strings.
/// </summary>
sealed class AmountFormat : IFormatProvider, ICustomFormatter
{
    public static readonly AmountFormat Instance = new();

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : CultureInfo.InvariantCulture.GetFormat(formatType);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider) => arg switch
    {
        int or long or uint or short or ushort when string.IsNullOrEmpty(format) => NumberTexts.Of(Convert.ToInt64(arg, CultureInfo.InvariantCulture)),
        IFormattable other => other.ToString(format, Locale.Numbers),
        _ => arg?.ToString() ?? "",
    };
}
