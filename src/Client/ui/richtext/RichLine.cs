namespace Client;

public enum ChatInfoType
{
    TEXT = 1,
    ICON = 2,
    FACE = 3,
    LINK_TEXT = 4,
}

/// <summary>A run of text with the same style in a <see cref="RichLine"/>. A font size of 0 uses the default size.</summary>
/// <param name="data">For links, a JSON object with the target. For emojis, the node to clone.</param>
/// <param name="linespecial">Whether line breaks in the text are kept.</param>
public sealed record LineItem(ChatInfoType type, string text, string color, object? data, bool linespecial, int fontsize)
{
    public static LineItem create(ChatInfoType type, string text, string color, object? data, int fontsize, bool special) =>
        new(type, text, color, data, special, fontsize);
}

/// <summary>A text that consists of runs with different styles, such as a chat message with links.</summary>
public sealed class RichLine
{
    public List<LineItem> lineItem { get; } = [];

    public void addLineItem(LineItem item) => lineItem.Add(item);

    public void addLineItem(ChatInfoType type, string text, string color, object? data, bool linespecial, int fontsize) =>
        lineItem.Add(new LineItem(type, text, color, data, linespecial, fontsize));

    public void clear() => lineItem.Clear();
}
