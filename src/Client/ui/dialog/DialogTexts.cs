namespace Client;

/// <summary>The default texts of message boxes. Taken from the configuration until the text tables are loaded.</summary>
static class DialogTexts
{
    public static string Title => Text("Common_notice_text_0007", "");
    public static string Ok => Text("Common_notice_text_0001", AppConfig.VERSION_MSG_OK_BUTTON);
    public static string Cancel => Text("Common_notice_text_0002", AppConfig.VERSION_MSG_CANCEL_BUTTON);

    public static string Text(string key, string message) => LanguageManager.AreTextsReady
        ? Texts.Text(key)
        : Message(message);
}
