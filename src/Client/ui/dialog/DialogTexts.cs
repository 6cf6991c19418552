namespace Client;

/// <summary>The usual texts of message boxes. Until the tables are loaded they are those of the configuration.</summary>
static class DialogTexts
{
    public static string Title => Text("Common_notice_text_0007", "");
    public static string Ok => Text("Common_notice_text_0001", AppConfig.VERSION_MSG_OK_BUTTON);
    public static string Cancel => Text("Common_notice_text_0002", AppConfig.VERSION_MSG_CANCEL_BUTTON);

    /// <summary>The text of a key, or what the configuration says in its place while no table is there.</summary>
    public static string Text(string key, string message) => LanguageManager.AreTextsReady
        ? Texts.Text(key)
        : Message(message);
}
