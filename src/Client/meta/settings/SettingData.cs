/*
 * Reads and writes simple settings in Preferences, using the keys from SettingDefine. Switches are
 * stored as the number of a SettingOpenTag, and two helpers at the end decide what a missing or
 * unknown number means. One-time flags work differently: only the presence of their key counts. No
 * value is cached here, so each getter reads the stored state anew.
 */
using static Client.SettingDefine;

namespace Client;

/// <summary>Settings that are stored on this device, for all roles or for one.</summary>
public sealed class SettingData
{
    const int Set = 1;

    public static string GetKey(string key) => key;

    /// <summary>
    /// Gives each role its own entry: key "guidefightkey" and role ID 42 make "guidefightkey42".
    /// The role's attributes must be loaded before this is called.
    /// </summary>
    public static string GetKeyWithRoleID(string key) => key + MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);

    public SettingOpenTag getBgSoundTag() => OpenUnlessClosed(BG_SOUND_KEY);

    /// <summary>
    /// Takes effect at once: OPEN starts the scene's music, and any other value stops it.
    /// </summary>
    [ForScripts] public void setBgSoundTag(SettingOpenTag tag)
    {
        Preferences.SetInt(BG_SOUND_KEY, (int)tag);
        if (tag == SettingOpenTag.OPEN) SoundManager.Instance.playSceneSound();
        else SoundManager.Instance.stopSceneSound();
    }

    public SettingOpenTag getEffectSoundTag() => OpenUnlessClosed(EFFECT_SOUND_KEY);
    [ForScripts] public void setEffectSoundTag(SettingOpenTag tag) => Preferences.SetInt(EFFECT_SOUND_KEY, (int)tag);

    [ForScripts] public SettingOpenTag getPerformanceTag() => ClosedUnlessOpen(PERFORMANCE_KEY);
    [ForScripts] public void setPerformanceTag(SettingOpenTag tag) => Preferences.SetInt(PERFORMANCE_KEY, (int)tag);

    public SettingOpenTag getPhyFillTag() => OpenUnlessClosed(PHYFILL_KEY);
    [ForScripts] public void setPhyFillTag(SettingOpenTag tag) => Preferences.SetInt(PHYFILL_KEY, (int)tag);

    public SettingOpenTag getPhyGetTag() => OpenUnlessClosed(PHYGET_KEY);
    [ForScripts] public void setPhyGetTag(SettingOpenTag tag) => Preferences.SetInt(PHYGET_KEY, (int)tag);

    public SettingOpenTag getAutoBattleTag() => ClosedUnlessOpen(AUTOBATTLE_KEY);
    public void setAutoBattleTag(SettingOpenTag tag) => Save(AUTOBATTLE_KEY, (int)tag);

    public int getBattleSpeed() => Preferences.GetInt(BATTLESPEED_KEY, 1);
    public void setBattleSpeedTag(int speed) => Save(BATTLESPEED_KEY, speed);

    [ForScripts] public int getBattleHeadShow() => Preferences.GetInt(BATTLEHEADSHOW_KEY, 1);
    [ForScripts] public void setBattleHeadShow(int show) => Save(BATTLEHEADSHOW_KEY, show);

    /// <summary>
    /// Tests that the key exists and ignores its value, so storing 0 would not reset it.
    /// </summary>
    public bool getFieldGuideHadOpen() => Preferences.Has(GetKey(FIELDGUIDEOPEN_KEY));
    [ForScripts] public void setFieldGuideHadOpen() => SetFlag(GetKey(FIELDGUIDEOPEN_KEY));

    /// <summary>The flag is never cleared. If it is already set, nothing is written.</summary>
    public static void SetFlag(string key)
    {
        if (!Preferences.Has(key)) Save(key, Set);
    }

    static void Save(string key, int value) => Preferences.Store(key, value);

    /// <summary>
    /// Only a stored 2 gives CLOSE. With 0 or an unknown number such as 7 the setting is on.
    /// </summary>
    static SettingOpenTag OpenUnlessClosed(string key) => Preferences.GetInt(key) == (int)SettingOpenTag.CLOSE ? SettingOpenTag.CLOSE : SettingOpenTag.OPEN;

    /// <summary>
    /// The reverse default: only a stored 1 gives OPEN, so these settings stay off until switched
    /// on.
    /// </summary>
    static SettingOpenTag ClosedUnlessOpen(string key) => Preferences.GetInt(key) == (int)SettingOpenTag.OPEN ? SettingOpenTag.OPEN : SettingOpenTag.CLOSE;
}
