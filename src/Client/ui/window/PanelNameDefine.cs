namespace Client;

/// <summary>Panels by their names in the window table.</summary>
public static class PanelNameDefine
{
    public const string SOCIAL_CHAT_PANEL = "SocialChatPanel";
}
