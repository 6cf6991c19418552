/*
 * Holds the words of one parsed line and gives typed access to them, by key or by index. A missing
 * or malformed word yields a fallback instead of an exception, and required or malformed words
 * also add an error to the file's shared Diagnostics, so that reading can go on. NodeFile.Parse
 * creates the lines, and fills Children while it tracks the indentation.
 */
namespace Engine;

/// <summary>A line of a node file, with the lines that are indented below it.</summary>
public sealed class NodeLine(NodeFile file, int row, int column, List<NodeToken> words)
{
    public NodeFile File { get; } = file;
    public int Row { get; } = row;
    public int Column { get; } = column;
    public IReadOnlyList<NodeToken> Words { get; } = words;
    public List<NodeLine> Children { get; } = [];

    /// <summary>
    /// Relies on at least one word, which holds for parsed lines because NodeFile.Parse drops lines
    /// without words.
    /// </summary>
    public string Name => Words[0].Text;

    public NodeToken Whole
    {
        get
        {
            var text = string.Join(' ', Words.Select(static word => word.Text));
            return new NodeToken { Text = text, Value = text, Row = Row, Column = Column };
        }
    }

    public void AddError(string message) => File.Errors.Add(File.Name, Row, Column, message);
    public void AddError(NodeToken word, string message) => File.Errors.Add(File.Name, word.Row, word.Column, message);

    /// <summary>
    /// Skips the line's name and all key=value words, so "a=b" does not count as the keyword "a".
    /// </summary>
    public bool Has(string keyword) => Words.Skip(1).Any(w => w.Key is null && w.Text == keyword);

    /// <summary>
    /// If a key occurs twice, the first word wins.
    /// </summary>
    public NodeToken? Find(string key) => Words.FirstOrDefault(w => w.Key == key);

    public string Text(string key, string fallback = "") => Find(key)?.Value ?? fallback;

    public float Number(string key, float fallback = 0) => Find(key) is { } word ? Read(word, key, fallback) : fallback;

    /// <summary>Returns the word at an index. Reports an error if the line has too few words.</summary>
    public string Text(int index, string what)
    {
        if (index < Words.Count) return Words[index].Text;
        AddError($"{Name} lacks its {what}");
        return "";
    }

    public float Number(int index, string what)
    {
        if (index < Words.Count) return Read(Words[index], what, 0);
        AddError($"{Name} lacks its {what}");
        return 0;
    }

    /// <summary>
    /// Infinity and NaN are reported too, since TryParseNumber accepts only finite values.
    /// </summary>
    float Read(NodeToken word, string what, float fallback)
    {
        if (word.TryParseNumber(out var number)) return number;
        AddError(word, $"{what} must be a number, not \"{word.Value}\"");
        return fallback;
    }
}
