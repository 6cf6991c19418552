namespace Engine;

/// <summary>
/// A text file as a tree of lines, nested by indentation, with the position of every word. The code that reads the tree decides what the lines mean,
/// such as templates, styles or state sets. <c>#</c> starts a comment.
/// </summary>
public sealed class NodeFile
{
    readonly List<NodeLine> lines = [];

    /// <summary>The file's path relative to the root of the source code, for error messages.</summary>
    public string Name { get; }
    public Diagnostics Errors { get; }
    public IReadOnlyList<NodeLine> Lines => lines;

    NodeFile(string name, Diagnostics faults)
    {
        Name = name;
        Errors = faults;
    }

    public static NodeFile Parse(string text, string name, Diagnostics faults)
    {
        var file = new NodeFile(name, faults);
        var open = new Stack<NodeLine>();
        var row = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            row++;
            var indent = line.Length - line.TrimStart(' ').Length;
            var words = new WordReader(file, row, line.ToString()).Read(indent);
            if (words.Count > 0) file.AddLine(new NodeLine(file, row, indent + 1, words), open);
        }
        return file;
    }

    void AddLine(NodeLine line, Stack<NodeLine> open)
    {
        NodeLine? left = null;
        while (open.Count > 0 && open.Peek().Column >= line.Column) left = open.Pop();
        if (left is not null && left.Column != line.Column)
            line.AddError($"the indentation does not match any level: indent the line by {left.Column - 1} or by {(open.Count > 0 ? open.Peek().Column - 1 : 0)}");
        if (open.Count == 0 && line.Column > 1) line.AddError("the first line of a file must not be indented");
        if (open.Count > 0) open.Peek().Children.Add(line);
        else lines.Add(line);
        open.Push(line);
    }
}
