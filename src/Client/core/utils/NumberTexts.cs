using System.Globalization;

namespace Client;

/// <summary>Numbers as texts. Those that lists show again and again while they scroll are made once.</summary>
public static class NumberTexts
{
    static readonly string?[] known = new string?[10_000];

    public static string Of(int number) =>
        (uint)number < known.Length ? known[number] ??= number.ToString(CultureInfo.InvariantCulture) : number.ToString(CultureInfo.InvariantCulture);
}
