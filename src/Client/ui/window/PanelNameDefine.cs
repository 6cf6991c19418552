namespace Client;

public static class PanelNameDefine
{
    public const string SOCIAL_CHAT_PANEL = "SocialChatPanel";
}
