namespace Client;

// The player's id, and what this device may remind of.
public sealed partial class SettingManager
{
    /// <summary>Ids are shown from here on, so that they all look alike.</summary>
    const int MAXCOUNT = 1_000_000;

    int m_user_id;

    public int getUserId() => m_user_id;

    public int getShowUserId() => m_user_id + MAXCOUNT;

    /// <summary>1 while the player wants to be reminded.</summary>
    public int getNotifType(SettingDefine.NotifKey kind) => Preferences.GetInt(getNotifKeyString(kind), 1);

    public void setNotifType(SettingDefine.NotifKey kind, int value)
    {
        Preferences.SetInt(getNotifKeyString(kind), value);
        Preferences.Save();
        if (kind == SettingDefine.NotifKey.API_PUSH) PlatformManager.Instance.CurPlatform.SetApiPushOpenOrClose(value == 1);
    }

    public static string getNotifKeyString(SettingDefine.NotifKey kind) => $"NOTIF_KEY_{(int)kind}";

    public void recv_role_attr_init_s2c(role_attr_init_s2c msg) => m_user_id = msg.user_id;
}
