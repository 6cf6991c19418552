namespace Client;

public static partial class GameUtils
{
    public static void CopyStr(string copyText)
    {
        Clipboard.Text = copyText;
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("COMMON_SYSTEMCOPYSUC_STR");
    }
}
