using System.Globalization;

namespace Engine;

/// <summary>
/// One word of a line: <c>bg</c>, <c>"some text"</c>, <c>key=value</c> or <c>+Name(key=value …)</c>. The quotes are removed. A quoted word can
/// contain spaces and \n.
/// </summary>
public sealed class NodeToken
{
    public required string Text { get; init; }
    public required int Row { get; init; }
    public required int Column { get; init; }
    public bool IsQuoted { get; init; }
    /// <summary>The text before "=", or null.</summary>
    public string? Key { get; init; }
    /// <summary>The text after "=", or the whole text.</summary>
    public string Value { get; init; } = "";
    public IReadOnlyList<NodeToken> Arguments { get; init; } = [];

    public bool StartsWith(char sign) => !IsQuoted && Text.StartsWith(sign);

    public bool TryParseNumber(out float number) => TryParseNumber(Value, out number);

    public static bool TryParseNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    public override string ToString() => Text;
}
