using static Client.SettingDefine;

namespace Client;

// Graphics, reminders and other settings that are stored on this device.
public sealed partial class SettingManager
{
    const int On = 1, Off = 2;

    /// <summary>The graphics quality: 1 for low, 2 for medium, 3 for high. 0 until the player has chosen.</summary>
    public int getGraphicsQuality() => Preferences.GetInt(GRAPHICS_QUALITY);

    public void setGraphicsQuality(int quality)
    {
        quality = Math.Clamp(quality, GamePerformance.LOW_LEVEL, GamePerformance.HIGH_LEVEL);
        Preferences.SetInt(GRAPHICS_QUALITY, quality);
        GamePerformance.Instance.setLevel(quality, false);
    }

    /// <summary>1 if the reminder is on, 2 if it is off.</summary>
    public int getNotifType(NotifKey kind) => Preferences.GetInt(getNotifKeyString(kind), On);

    public void setNotifType(NotifKey kind, int value)
    {
        Preferences.Store(getNotifKeyString(kind), value);
        if (kind == NotifKey.API_PUSH) PlatformManager.Instance.CurPlatform.SetApiPushOpenOrClose(value == On);
    }

    public static string getNotifKeyString(NotifKey kind) => $"NOTIF_KEY_{(int)kind}";

    [ForScripts] public bool getPhyFullOpen() => m_data.getPhyFillTag() == SettingOpenTag.OPEN;
    [ForScripts] public bool getPhyGetOpen() => m_data.getPhyGetTag() == SettingOpenTag.OPEN;

    // 1 to show only the heroes that matter for an awakening, 2 to show all.
    public int getWeakState() => Preferences.GetInt(WEAKSTATE, Off);
    public void SaveWeakState(int state) => Preferences.SetInt(WEAKSTATE, state);

    // 1 to show only untrained copies, 2 to show all.
    public int getWeakChooseState() => Preferences.GetInt(WEAKCHOOSESTATE, Off);
    public void SaveWeakChooseState(int state) => Preferences.SetInt(WEAKCHOOSESTATE, state);

    public int getsetLoadState() => Preferences.GetInt(LOAD_KEY, (int)SettingLoadState.NOLOADING);
    [ForScripts] public SettingLoadState getLoadState() => getsetLoadState() == (int)SettingLoadState.LOADING ? SettingLoadState.LOADING : SettingLoadState.NOLOADING;
    [ForScripts] public void setLoadState(SettingLoadState state) => Preferences.SetInt(LOAD_KEY, (int)state);

    public bool getFieldGuideHadOpen() => m_data.getFieldGuideHadOpen();

    /// <summary>Whether this role has fought the battle of a lesson.</summary>
    public bool IsHasPlayGuideFight(int id) => Preferences.Has(FightKey(id));
    [ForScripts] public void SetGuideFightHasPlayed(int id) => SettingData.KeepOnce(FightKey(id));

    /// <summary>Whether this role has seen the opening story.</summary>
    public bool IsNewGuideScenarioOver() => Preferences.Has(SettingData.GetKeyWithRoleID(IS_NEW_GUIDE_SCENARIO_OVER));
    public void SetNewGuideScenarioOver() => SettingData.KeepOnce(SettingData.GetKeyWithRoleID(IS_NEW_GUIDE_SCENARIO_OVER));

    static string FightKey(int id) => $"{SettingData.GetKeyWithRoleID(GUIDE_FIGH_KEY)}_{id}";
}
