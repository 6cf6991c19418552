using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// One line of text while it is edited, with its cursor. The cursor is never inside a character that consists of several code units.
/// </summary>
sealed class TextEdit
{
    /// <summary>
    /// The default limit for the length of a text. Without a limit, it would take minutes to process a whole book that was pasted by mistake.
    /// </summary>
    const int DefaultLimit = 2000;

    int limit = DefaultLimit;

    public string Text { get; private set; } = "";
    public int Cursor { get; private set; }

    /// <summary>Whether the next input replaces the whole text.</summary>
    public bool IsAllSelected { get; private set; }

    /// <summary>The maximum length of the text, as measured by <see cref="WeightOf"/>. 0 means the default limit.</summary>
    public int Limit
    {
        set
        {
            limit = value > 0 ? value : DefaultLimit;
            Set(Text, Cursor);
        }
    }

    /// <summary>Returns how much a text counts towards the limit: 1 for a Latin letter, 2 for an ideograph.</summary>
    public static int WeightOf(string text) => (text.Length + Encoding.UTF8.GetByteCount(text)) / 2;

    public void Set(string text, int cursor = int.MaxValue)
    {
        text = Truncate(text.ReplaceLineEndings(" "));
        while (WeightOf(text) > limit) text = WithoutLastCharacter(text);
        Text = text;
        IsAllSelected = false;
        Cursor = Math.Clamp(cursor, 0, text.Length);
    }

    /// <summary>Inserts text at the cursor, up to the maximum length. Returns false if some of the text did not fit.</summary>
    public bool Insert(string text)
    {
        text = text.ReplaceLineEndings(" ");
        if (IsAllSelected && text.Length > 0) Set("");
        var whole = text;
        text = Truncate(text);
        while (text.Length > 0 && WeightOf(Text.Insert(Cursor, text)) > limit) text = WithoutLastCharacter(text);
        Set(Text.Insert(Cursor, text), Cursor + text.Length);
        return text == whole;
    }

    public void Press(EditKey key)
    {
        if (IsAllSelected && key is EditKey.Backspace or EditKey.Delete) Set("");
        IsAllSelected = key == EditKey.SelectAll && Text.Length > 0;
        switch (key)
        {
            case EditKey.Backspace: Remove(PositionBefore(Cursor), Cursor); break;
            case EditKey.Delete: Remove(Cursor, PositionAfter(Cursor)); break;
            case EditKey.Left: Cursor = PositionBefore(Cursor); break;
            case EditKey.Right: Cursor = PositionAfter(Cursor); break;
            case EditKey.Home: Cursor = 0; break;
            case EditKey.End: Cursor = Text.Length; break;
        }
    }

    public void MoveTo(int index) => (Cursor, IsAllSelected) = (Math.Clamp(index, 0, Text.Length), false);

    public int PositionAfter(int index) =>
        index >= Text.Length ? Text.Length : index + StringInfo.GetNextTextElementLength(Text, index);

    /// <summary>Returns the position itself if a character starts there, or else the start of the next character.</summary>
    public int NextCharacterStart(int index)
    {
        var at = 0;
        while (at < index) at = PositionAfter(at);
        return at;
    }

    int PositionBefore(int index)
    {
        var at = 0;
        while (PositionAfter(at) < index) at = PositionAfter(at);
        return at;
    }

    /// <summary>
    /// Shortens very long texts before they are processed, since players paste whole books. Each character counts at least 1 towards the limit, so
    /// the removed part could not fit anyway.
    /// </summary>
    string Truncate(string text) => text.Length > limit ? text[..(limit + 1)] : text;

    void Remove(int from, int to) => Set(Text.Remove(from, to - from), from);

    public static string WithoutLastCharacter(string text) => text[..StringInfo.ParseCombiningCharacters(text)[^1]];
}
