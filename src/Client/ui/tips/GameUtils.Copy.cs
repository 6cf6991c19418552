namespace Client;

public static partial class GameUtils
{
    /// <summary>Copies a text and says so.</summary>
    public static void CopyStr(string copyText)
    {
        Clipboard.Text = copyText;
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("COMMON_SYSTEMCOPYSUC_STR");
    }
}
