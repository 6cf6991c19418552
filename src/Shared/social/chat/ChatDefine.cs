namespace Shared;

public static class ChatDefine
{
    public const int MAX_INPUT_NUM = 100;
    /// <summary>The maximum length of a chat line. Each Latin letter counts as 1, and wider characters count more.</summary>
    public const int MAX_ENGINPUT_NUM = 300;
    public const int MAX_SHOW_NUM = 20;
    public const int MAX_ROLE_SHOW_NUM = 20, MAX_ROLE_NAME = 20, COMMON_CHAT_INTERVAL = 3, MAINUI_MAX_SHOW_NUM = 3;
    /// <summary>The error code with which the server reports that a game master's command has succeeded.</summary>
    public const int GM_CMD_SUCC = 10047;

    /// <summary>
    /// The minimum duration of a voice message, and the minimum time for which the button must be held, both in seconds. Only scripts use the second
    /// value.
    /// </summary>
    public const float VOICE_CHAT_MIN_TIME = 2, VOICE_CHAT_MIN_PRESSED_TIME = 1;
    public const string VOICE_CHAT_INITSDK = "InitSDK", VOICE_CHAT_START_SPEAK = "StartSpeaking", VOICE_CHAT_END_SPEAK = "EndSpeaking";
    public const string VOICE_CHAT_PCM_FILE = "temp.pcm", VOICE_CHAT_MP3_FILE = "temp.mp3", VOICE_CHAT_FILE_PATH = "voicetemp/";
    public const string FLYTEK_SDK_CLASS = "com.Merrow.Quillon2.IFlytekSdkCallback";
}

public static class ChatColor
{
    public const string CHAT_GUILD_CHANNEL = "e5b14c", CHAT_WORLD_CHANNEL = "85bb5a", CHAT_PRIVATE_CHANNEL = "b277e3", CHAT_TEAM_CHANNEL = "ebd57b",
        CHAT_ROLE_NAME = "3F383B", CHAT_ROLE_CONTENT = "F5EFFFFF", CHAT_NORMALTALK = "F5EFFFFF";
}

public static class ChatUtils
{
    public const string JSON_DATE_TYPE = "TYPE", JSON_DATA_ROLENAME = "ROLENAME", JSON_DATA_ROLEID = "ROLEID", JSON_DATA_ROLETITLE = "TITLE",
        JSON_DATA_HEROPROTOID = "HEROPROTOID", JSON_DATA_ZOMBIEBOSSID = "ZOMBIEBOSSID";

    [ForScripts] public static string addBracket(string text) => $"【{text}】";

    [ForScripts] public static string getChanelnameColor(ChatChannelType type) => type switch
    {
        ChatChannelType.PRIVATE => ChatColor.CHAT_PRIVATE_CHANNEL,
        ChatChannelType.GUILD => ChatColor.CHAT_GUILD_CHANNEL,
        ChatChannelType.TEAM => ChatColor.CHAT_TEAM_CHANNEL,
        _ => ChatColor.CHAT_WORLD_CHANNEL,
    };
}
