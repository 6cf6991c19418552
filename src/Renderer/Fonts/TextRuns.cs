using System.Buffers;
using System.Globalization;
using System.Text;

namespace Renderer;

/// <summary>A part of a line in one font and one direction. If the level is odd, the text reads from right to left.</summary>
readonly record struct TextRun(int Start, int Length, int Font, int Level)
{
    public bool IsRightToLeft => (Level & 1) == 1;
}

/// <summary>
/// Divides a line into runs and puts them into display order, so that Arabic, Latin and numbers mix as readers expect. Arabic presentation forms are
/// not reordered, since texts with them are in display order already.
/// </summary>
sealed class TextRuns(FontBook fonts)
{
    const char FirstRightToLeft = '\u0590', LastRightToLeft = '\u08FF';

    static readonly int[] OpeningBrackets = ['(', '[', '{', '«'], ClosingBrackets = [')', ']', '}', '»'];

    readonly List<TextRun> runs = [];

    /// <summary>
    /// For each bracket that is still open: its <see cref="TextRun.Level"/>, which determines the direction of the text. A closing bracket gets the
    /// level of its opening bracket, so that both have the same direction.
    /// </summary>
    readonly Stack<int> bracketLevels = [];

    /// <summary>
    /// The direction of the line, and of its latest letter. The latest letter also affects where the numbers and punctuation after it are placed.
    /// </summary>
    bool isLineRightToLeft, isLetterRightToLeft;
    bool isAfterDigit, isAfterWord, isInDate;

    /// <param name="paragraph">The paragraph that contains the line. Empty if it is only this line.</param>
    public List<TextRun> Divide(ReadOnlySpan<char> text, FontWeight weight, ReadOnlySpan<char> paragraph = default)
    {
        if (paragraph.IsEmpty) paragraph = text;
        runs.Clear();
        // Decides the direction of the line by the first letter of its paragraph. If the game is in Arabic, a line reads from right to left even if it begins with a
        // name in Latin letters or contains only a number.
        isLineRightToLeft = isLetterRightToLeft = StartsRightToLeft(paragraph)
            || Locale.Code == "ar" && (paragraph.ContainsAnyInRange(FirstRightToLeft, LastRightToLeft) || HasOnlyNumbersInOrder(paragraph));
        isAfterDigit = isAfterWord = isInDate = false;
        bracketLevels.Clear();
        var now = new TextRun(0, 0, (int)weight, isLineRightToLeft ? 1 : 0);
        while (now.Start + now.Length < text.Length)
        {
            var rest = text[(now.Start + now.Length)..];
            if (Rune.DecodeFromUtf16(rest, out var rune, out var length) != OperationStatus.Done) rune = Rune.ReplacementChar;
            var level = LevelOf(rune, rest[length..], now.Level);
            var font = Rune.IsWhiteSpace(rune) && now.Length > 0 ? now.Font : fonts.FontFor(rune, weight, now.Font);
            if (now.Length > 0 && (font != now.Font || level != now.Level))
            {
                runs.Add(now);
                now = new TextRun(now.Start + now.Length, 0, font, level);
            }
            now = now with { Length = now.Length + length, Font = font, Level = level };
        }
        if (now.Length > 0) runs.Add(now);
        Arrange();
        return runs;
    }

    int LevelOf(Rune rune, ReadOnlySpan<char> rest, int before)
    {
        if (Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format) return before;
        var isBeforeDigit = rest is [var next, ..] && char.IsDigit(next);
        var isInNumber = isAfterDigit && isBeforeDigit && (rune.Value is '.' or ',' or ':' or '/' or '\u00A0' || rune.Value == '-' && !isInDate) || (isAfterDigit || isBeforeDigit)
            && rune.Value is '%' or '‰' or '°' or '$' or '€' or '£' or '¥'
            || !isAfterWord && isBeforeDigit && rune.Value is '+' or '-' or '\u2212';
        // A dash after a date is not a part of it, but leads to a second date, which follows in the direction of the line.
        isInDate = isInNumber && rune.Value == '/' || isInDate && Rune.IsDigit(rune);
        isAfterDigit = Rune.IsDigit(rune);
        isAfterWord = Rune.IsLetterOrDigit(rune);
        if (isAfterDigit || isInNumber) return isLetterRightToLeft || isLineRightToLeft ? 2 : 0;
        if (Rune.IsLetter(rune)) return Level(isLetterRightToLeft = rune.IsBmp && IsRightToLeft((char)rune.Value));
        if (ClosingBrackets.Contains(rune.Value) && bracketLevels.TryPop(out var opened)) return opened;
        // Gives other characters, such as punctuation, the direction of the text around them. If the text before and after the character has
        // different directions, the character takes the direction of the line.
        var level = Level(isLetterRightToLeft == IsNextRightToLeft(rest) ? isLetterRightToLeft : isLineRightToLeft);
        if (OpeningBrackets.Contains(rune.Value)) bracketLevels.Push(level);
        return level;
    }

    int Level(bool leftward) => leftward ? 1 : isLineRightToLeft ? 2 : 0;

    bool IsNextRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (char.IsDigit(letter)) return isLetterRightToLeft;
            if (char.IsLetter(letter)) return IsRightToLeft(letter);
        }
        return isLineRightToLeft;
    }

    /// <summary>Whether a text such as "10%." or "3 » 5" has no letters, but still an order of reading.</summary>
    static bool HasOnlyNumbersInOrder(ReadOnlySpan<char> text) =>
        (text is [.., '.' or '!' or ':'] || text.Contains('»')) && text.ContainsAnyInRange('0', '9') && !text.ContainsAnyInRange('A', 'z');

    static bool StartsRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (char.IsLetter(letter)) return IsRightToLeft(letter);
        }
        return false;
    }

    /// <summary>Whether a letter belongs to a script that is written from right to left, such as Hebrew or Arabic.</summary>
    static bool IsRightToLeft(char letter) => letter is >= FirstRightToLeft and <= LastRightToLeft;

    /// <summary>
    /// Puts the runs into display order. A run inside text of the opposite direction has a higher level than this text, for example a number in
    /// Arabic text. For each level, from the highest down, reverses every sequence of runs that have at least this level.
    /// </summary>
    void Arrange()
    {
        for (var level = 2; level > 0; level--)
        {
            for (var i = 0; i < runs.Count; i++)
            {
                var end = i;
                while (end < runs.Count && runs[end].Level >= level) end++;
                if (end - i > 1) runs.Reverse(i, end - i);
                i = Math.Max(i, end);
            }
        }
    }
}
