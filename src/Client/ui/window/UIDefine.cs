namespace Client;

public static class UIDefine
{
    public const int NORMAL_UI = 1;
    public const int BATTLE_UI = 2;

    /// <summary>
    /// The types of the main screen, which is below all windows: the player's own town, another player's town, a battle, and the guild's territory.
    /// </summary>
    public const int UITYPE_MAINUI_SELF = 1;
    public const int UITYPE_MAINUI_VISIT = 2;
    public const int UITYPE_WNDUI_BATTLE = 3;
    public const int UITYPE_WNDUI_GUILDTERRITORY = 4;

    public const string NORMAL_TAB_PATH = "liaotian_anniu";
    public const string SELECT_TAB_PATH = "liaotian_anniuxuanzhong";
}
