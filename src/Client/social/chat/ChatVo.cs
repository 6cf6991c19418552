namespace Client;

/// <summary>A line of the chat.</summary>
public sealed class ChatVo : BaseTranslatVo
{
    public ChatVo(string message) => content = message;
}
