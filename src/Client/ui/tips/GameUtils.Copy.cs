namespace Client;

public static partial class GameUtils
{
    /// <summary>Copies a text to the clipboard and shows a notice.</summary>
    public static void CopyStr(string copyText)
    {
        Clipboard.Text = copyText;
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("COMMON_SYSTEMCOPYSUC_STR");
    }
}
