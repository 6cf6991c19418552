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

    // The filter for the list of heroes that can be awakened: 1 to show only heroes that the player has trained or locked, 2 to show all.
    public int getWeakState() => Preferences.GetInt(WEAKSTATE, Off);
    public void SaveWeakState(int state) => Preferences.SetInt(WEAKSTATE, state);

    // An awakening uses up copies of the hero. This is the filter for the list of these copies: 1 to show only untrained copies, 2 to show all.
    public int getWeakChooseState() => Preferences.GetInt(WEAKCHOOSESTATE, Off);
    public void SaveWeakChooseState(int state) => Preferences.SetInt(WEAKCHOOSESTATE, state);

    public int getsetLoadState() => Preferences.GetInt(LOAD_KEY, (int)SettingLoadState.NOLOADING);
    [ForScripts] public SettingLoadState getLoadState() => getsetLoadState() == (int)SettingLoadState.LOADING ? SettingLoadState.LOADING : SettingLoadState.NOLOADING;
    [ForScripts] public void setLoadState(SettingLoadState state) => Preferences.SetInt(LOAD_KEY, (int)state);

    public bool getFieldGuideHadOpen() => m_data.getFieldGuideHadOpen();

    public bool IsHasPlayGuideFight(int id) => Preferences.Has(FightKey(id));
    [ForScripts] public void SetGuideFightHasPlayed(int id) => SettingData.SetFlag(FightKey(id));

    public bool IsNewGuideScenarioOver() => Preferences.Has(SettingData.GetKeyWithRoleID(IS_NEW_GUIDE_SCENARIO_OVER));
    public void SetNewGuideScenarioOver() => SettingData.SetFlag(SettingData.GetKeyWithRoleID(IS_NEW_GUIDE_SCENARIO_OVER));

    static string FightKey(int id) => $"{SettingData.GetKeyWithRoleID(GUIDE_FIGH_KEY)}_{id}";

    // The volumes of music, effects and voices, each from 0 to 1.

    public float getSoundMusic() => Preferences.GetFloat(SOUNDVOICE1, SettingSoundOrigionValue);
    public float getSoundEffect() => Preferences.GetFloat(SOUNDVOICE2, SettingEffectSoundOrigionValue);
    public float getSoundVoice() => Preferences.GetFloat(SOUNDVOICE3, SettingVioceSoundOrigionValue);

    public void setSoundMusic(float volume)
    {
        Preferences.SetFloat(SOUNDVOICE1, volume);
        SoundManager.Instance.onSoundBgSoundVolumChane();
    }

    public void setSoundEffect(float volume)
    {
        Preferences.SetFloat(SOUNDVOICE2, volume);
        SoundManager.Instance.onSoundEffectSoundVolumChane();
    }

    public void setSoundVoice(float volume)
    {
        Preferences.SetFloat(SOUNDVOICE3, volume);
        SoundManager.Instance.onSoundRoleSoundVolumChane();
    }

    public bool getBgSoundOpen() => m_data.getBgSoundTag() == SettingOpenTag.OPEN || getSoundMusic() > SettingSoundOpenValue;
    public bool getEffectSoundOpen() => m_data.getEffectSoundTag() == SettingOpenTag.OPEN || getSoundEffect() > SettingSoundOpenValue;
    public bool getRoleSoundOpen() => getSoundVoice() > SettingSoundOpenValue;

    [ForScripts] public int getSoundChoose() => Preferences.GetInt(SOUNDLAN);
    [ForScripts] public void setSoundChoose(int language) => Preferences.SetInt(SOUNDLAN, language);

    // Settings for battles and their animations. 1 is on, 2 is off.

    /// <summary>Whether the heroes fight automatically. Always off during a lesson.</summary>
    public bool getAutoBattleOpen() => !GuideManager.Instance.getIsGuiding() && m_data.getAutoBattleTag() == SettingOpenTag.OPEN;
    public void setAutoBattleTag(SettingOpenTag tag) => m_data.setAutoBattleTag(tag);

    public int getBattleSpeed() => m_data.getBattleSpeed();
    public void setBattleSpeedTag(int speed) => m_data.setBattleSpeedTag(speed);

    /// <summary>1 if an animation is shown when a boss appears, 2 if not. The method's name is misleading.</summary>
    public int getUnionSkill() => Preferences.GetInt(UNIONSKILL, On);
    public void SaveUnionSkill(int value) => Preferences.SetInt(UNIONSKILL, value);
    public bool GetBossStart() => getUnionSkill() == On;

    /// <summary>1 if the animation of a breakthrough is shown, or else 2.</summary>
    public int getSkillAnimation() => Preferences.GetInt(UNIONSKILLMOVE, On);
    public void SaveSkillAnimation(int value) => Preferences.SetInt(UNIONSKILLMOVE, value);
    public bool GetUnionSkillOpen() => getSkillAnimation() == On;

    /// <summary>1 if the player chooses the skill that the team gets between two waves. 2 if the game chooses one at random.</summary>
    public int getBreakThrough() => Preferences.GetInt(BREAKTHROUGH, On);
    public void SaveBuffAnimation(int value) => Preferences.SetInt(BREAKTHROUGH, value);
    public bool GetBreakThroughOpen() => getBreakThrough() == On;

    /// <summary>1 if a hero's portrait is shown when the hero's skill starts, or else 2.</summary>
    public int getShwoHeroPic() => Preferences.GetInt(SHOWBATTLEHERO, On);
    public void SaveShwoHeroPic(int value) => Preferences.SetInt(SHOWBATTLEHERO, value);
    public bool GetShwoHeroPicOpen() => getShwoHeroPic() == On;

    /// <summary>
    /// The player's last choice of a team skill, as a position in the list of offered skills (counted from 1). 0 if the player has not chosen any
    /// yet.
    /// </summary>
    public int GetBattleChooseSkillIndex() => Preferences.GetInt(BATTLECHOOSESKILL);
    public void SaveBattleChooseSkillIndex(int index) => Preferences.SetInt(BATTLECHOOSESKILL, index);

    /// <summary>
    /// Whether the game selects a team skill if the player does not choose one in time. It selects the skill at the same position as the player's
    /// last choice.
    /// </summary>
    public bool GetBattleChooseSkillAutoOpen() => Preferences.GetInt(BATTLECHOOSESKILLAUTO) == On;
    public void SaveBattleChooseSkillAuto(int value) => Preferences.SetInt(BATTLECHOOSESKILLAUTO, value);

    // Windows that open automatically at most once a day.

    public static string GetCurNowTime() => DateTime.Now.ToString("MM.dd", CultureInfo.InvariantCulture);

    /// <summary>Whether the player has chosen not to see the notices again today.</summary>
    public bool GetNoticeShowChoose() => Preferences.GetInt(NOTICESHOW) == On;

    public void SetNoticeShowChoose(bool chosen)
    {
        Preferences.SetInt(NOTICESHOW, chosen ? On : Off);
        if (chosen) SetRecordNoticeShowTime();
    }

    public bool GetIsNeedShowAutoNotice() => !GetNoticeShowChoose() || IsNewDayFor(NOTICESHOWTIME);
    public void SetRecordNoticeShowTime() => RecordToday(NOTICESHOWTIME);

    public bool GetIsNeedShowZombieAlert() => IsNewDayFor(ZOMBIE_ALERT_TIME);
    public void SetRecordZombieAlertTime() => RecordToday(ZOMBIE_ALERT_TIME);

    public bool GetIsNeedShowZombiePrepare() => IsNewDayFor(ZOMBIE_PREPARE_TIME);
    public void SetRecordZombiePrepareTime() => RecordToday(ZOMBIE_PREPARE_TIME);

    public bool GetIsNeedShowZombieBoss() => IsNewDayFor(ZOMBIE_BOSS_TIME);
    public void SetRecordZombieBossTime() => RecordToday(ZOMBIE_BOSS_TIME);

    static string Today => $"{DateTime.Now.Year}.{GetCurNowTime()}";

    static bool IsNewDayFor(string key) => Preferences.GetString(key) != Today;

    static void RecordToday(string key) => Preferences.SetString(key, Today);
}
