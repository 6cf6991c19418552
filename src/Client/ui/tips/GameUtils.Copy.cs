/*
 * Puts a text on the clipboard, then notifies the player.
 */
namespace Client;

public static partial class GameUtils
{
    public static void CopyStr(string copyText)
    {
        Clipboard.Text = copyText;
        Notify("COMMON_SYSTEMCOPYSUC_STR");
    }
}
