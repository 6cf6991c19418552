using System.Globalization;

namespace Engine;

/// <summary>
/// Reads a pitch, either in hertz or as a note with its octave, such as A4, F+5 or Bb3. The sign "+" raises the note by a semitone, and "b" lowers
/// it.
/// </summary>
public static class Pitch
{
    static readonly int[] noteSemitones = [9, 11, 0, 2, 4, 5, 7];

    public static bool TryParse(string text, out float hertz)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out hertz)) return hertz > 0;
        if (ToneOf(text) is not { } tone) return false;
        hertz = FrequencyOf(tone);
        return true;
    }

    /// <summary>Converts a note with its octave, such as A4, to semitones above C0. Returns null for other texts.</summary>
    public static int? ToneOf(string text)
    {
        if (text.Length < 2 || text[0] is < 'A' or > 'G' || !char.IsAsciiDigit(text[^1])) return null;
        var tone = noteSemitones[text[0] - 'A'] + 12 * (text[^1] - '0');
        foreach (var sign in text.AsSpan(1, text.Length - 2))
        {
            if (sign is not ('+' or 'b')) return null;
            tone += sign == '+' ? 1 : -1;
        }
        return tone;
    }

    /// <summary>Converts semitones above C0 to hertz.</summary>
    public static float FrequencyOf(int tone) => 440 * MathF.Pow(2, (tone - 57) / 12f);

    /// <summary>
    /// Reads a chord such as F, Dm, G7 or F+m, where "+" means sharp. Returns its root, third, fifth and, if named, its seventh as semitones above C.
    /// Null for other texts.
    /// </summary>
    public static int[]? ParseChord(string text)
    {
        if (text.Length == 0 || text[0] is < 'A' or > 'G') return null;
        var root = noteSemitones[text[0] - 'A'];
        var rest = text[1..];
        if (rest is ['+' or 'b', ..])
        {
            root += rest[0] == '+' ? 1 : -1;
            rest = rest[1..];
        }
        return rest switch
        {
            "" => [root, root + 4, root + 7],
            "m" => [root, root + 3, root + 7],
            "7" => [root, root + 4, root + 7, root + 10],
            "dim" => [root, root + 3, root + 6],
            "m7" => [root, root + 3, root + 7, root + 10],
            _ => null,
        };
    }
}
