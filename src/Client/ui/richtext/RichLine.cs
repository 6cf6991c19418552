namespace Client;

public enum ChatInfoType
{
    TEXT = 1,
    ICON = 2,
    FACE = 3,
    LINK_TEXT = 4,
}

/// <summary>A run of text in a rich line. Size 0 is the usual one.</summary>
/// <param name="data">Of a link, the JSON object that says where it leads; of faces, the node that their pictures copy.</param>
/// <param name="linespecial">Line breaks in the text count.</param>
public sealed record LineItem(ChatInfoType type, string text, string color, object? data, bool linespecial, int fontsize)
{
    public static LineItem create(ChatInfoType type, string text, string color, object? data, int fontsize, bool special) =>
        new(type, text, color, data, special, fontsize);
}

/// <summary>A text of several runs, such as a chat message with links.</summary>
public sealed class RichLine
{
    public List<LineItem> lineItem { get; } = [];

    public void addLineItem(LineItem item) => lineItem.Add(item);

    public void addLineItem(ChatInfoType type, string text, string color, object? data, bool linespecial, int fontsize) =>
        lineItem.Add(new LineItem(type, text, color, data, linespecial, fontsize));

    public void clear() => lineItem.Clear();
}
