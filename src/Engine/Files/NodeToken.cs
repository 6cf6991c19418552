using System.Globalization;

namespace Engine;

/// <summary>
/// One word of a line: <c>bg</c>, <c>"some text"</c>, <c>key=value</c> or <c>+Name(key=value …)</c>.
/// Quotes are taken off; a word in quotes may hold blanks and \n.
/// </summary>
public sealed class NodeToken
{
    public required string Text { get; init; }
    public required int Row { get; init; }
    public required int Column { get; init; }
    /// <summary>The whole word stood in quotes.</summary>
    public bool Quoted { get; init; }
    /// <summary>What stands before "=", or null.</summary>
    public string? Key { get; init; }
    /// <summary>What stands after "=", or the whole text.</summary>
    public string Value { get; init; } = "";
    /// <summary>The words in the parentheses that follow.</summary>
    public IReadOnlyList<NodeToken> Arguments { get; init; } = [];

    public bool StartsWith(char sign) => !Quoted && Text.StartsWith(sign);

    public bool TryNumber(out float number) => TryNumber(Value, out number);

    public static bool TryNumber(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    public override string ToString() => Text;
}
