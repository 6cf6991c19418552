namespace Client;

public static partial class SettingDefine
{
    /// <summary>The types of reminders on phones.</summary>
    public enum NotifKey { TREAT = 1, RESOURCE = 2, PHYSICAL = 3, SALLY = 4, ROBOT = 5, BUILD = 6, API_PUSH = 7 }
}
