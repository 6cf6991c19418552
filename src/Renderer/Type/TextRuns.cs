using System.Text;
using Engine;

namespace Renderer;

/// <summary>A stretch of text in one font and one direction.</summary>
readonly record struct TextRun(int Start, int Length, int Font, bool Leftward);

/// <summary>
/// Divides a line into runs and puts them in the order in which they stand, so that Arabic and Latin mix as readers
/// expect. Presentation forms count as plain signs: who made them has put them in order already.
/// </summary>
sealed class TextRuns(FontBook fonts)
{
    readonly List<TextRun> runs = [];

    public List<TextRun> Divide(ReadOnlySpan<char> text, FontWeight weight)
    {
        runs.Clear();
        var mainLeftward = FirstStrong(text);
        var (font, leftward) = ((int)weight, mainLeftward);
        var start = 0;
        for (var i = 0; i < text.Length;)
        {
            if (Rune.DecodeFromUtf16(text[i..], out var rune, out var length) != System.Buffers.OperationStatus.Done) rune = Rune.ReplacementChar;
            var nextLeftward = DirectionAt(text, i, rune, leftward, mainLeftward);
            var nextFont = Rune.IsWhiteSpace(rune) && i > start ? font : fonts.FontFor(rune, weight, font);
            if (i > start && (nextFont != font || nextLeftward != leftward))
            {
                runs.Add(new TextRun(start, i - start, font, leftward));
                start = i;
            }
            (font, leftward) = (nextFont, nextLeftward);
            i += length;
        }
        if (start < text.Length) runs.Add(new TextRun(start, text.Length - start, font, leftward));
        Arrange(mainLeftward);
        return runs;
    }

    static bool FirstStrong(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (IsLeftward(letter)) return true;
            if (char.IsLetter(letter)) return false;
        }
        return false;
    }

    /// <summary>Spaces and signs between two stretches of one direction belong to them, others to the whole line.</summary>
    static bool DirectionAt(ReadOnlySpan<char> text, int index, Rune rune, bool before, bool main)
    {
        if (rune.IsBmp && IsLeftward((char)rune.Value)) return true;
        if (Rune.IsLetterOrDigit(rune)) return false;
        if (Rune.GetUnicodeCategory(rune) is System.Globalization.UnicodeCategory.NonSpacingMark) return before;
        foreach (var letter in text[index..])
        {
            var leftward = IsLeftward(letter);
            if (leftward || char.IsLetterOrDigit(letter)) return leftward == before ? before : main;
        }
        return main;
    }

    /// <summary>Hebrew, Arabic and their neighbours.</summary>
    static bool IsLeftward(char letter) => letter is >= '\u0590' and <= '\u08FF' && !char.IsDigit(letter);

    void Arrange(bool mainLeftward)
    {
        if (mainLeftward) runs.Reverse();
        // Neighbours that run against the line keep their own order.
        for (var i = 0; i < runs.Count; i++)
        {
            var end = i;
            while (end < runs.Count && runs[end].Leftward != mainLeftward) end++;
            if (end - i > 1) runs.Reverse(i, end - i);
            i = Math.Max(i, end - 1);
        }
    }
}
