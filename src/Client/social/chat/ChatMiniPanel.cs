namespace Client;

/// <summary>The latest words of a channel in one line. It hides until players can talk.</summary>
public sealed class ChatMiniPanel : WoxComponent
{
    public int MaxShowNum { get; set; }
    /// <summary>Cuts long lines.</summary>
    public bool p_omit { get; set; }

    public void init(ChatChannelType channel) => Node.Active = false;
}
