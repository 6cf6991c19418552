/*
 * Decides whether a window may open by itself today, by comparing a date stored under the window's
 * key with the current one. The Record methods stamp today's date, and the IsNeed methods only
 * read it, so a caller must record the showing itself.
 */
using static Client.SettingDefine;

namespace Client;

// Windows that open automatically at most once a day.
public sealed partial class SettingManager
{
    /// <summary>Today's date on this device.</summary>
    public static string GetCurNowTime() => DateTime.Now.ToString("MM.dd", CultureInfo.InvariantCulture);

    /// <summary>Whether the player has chosen not to see the notices again today.</summary>
    public bool GetNoticeShowChoose() => Preferences.GetInt(NOTICESHOW) == On;

    public void SetNoticeShowChoose(bool chosen)
    {
        Preferences.SetInt(NOTICESHOW, chosen ? On : Off);
        if (chosen) SetRecordNoticeShowTime();
    }

    /// <summary>
    /// After opting out on 03.07, the notices stay hidden that day and return on 03.08.
    /// </summary>
    public bool GetIsNeedShowAutoNotice() => !GetNoticeShowChoose() || IsNewDayFor(NOTICESHOWTIME);
    public void SetRecordNoticeShowTime() => Record(NOTICESHOWTIME);

    public bool GetIsNeedShowZombieAlert() => IsNewDayFor(ZOMBIE_ALERT_TIME);
    public void SetRecordZombieAlertTime() => Record(ZOMBIE_ALERT_TIME);

    public bool GetIsNeedShowZombiePrepare() => IsNewDayFor(ZOMBIE_PREPARE_TIME);
    public void SetRecordZombiePrepareTime() => Record(ZOMBIE_PREPARE_TIME);

    public bool GetIsNeedShowZombieBoss() => IsNewDayFor(ZOMBIE_BOSS_TIME);
    public void SetRecordZombieBossTime() => Record(ZOMBIE_BOSS_TIME);

    /// <summary>
    /// Any difference counts as a new day, even if the device's clock was set back.
    /// </summary>
    static bool IsNewDayFor(string key) => Preferences.GetString(key) != GetCurNowTime();

    static void Record(string key) => Preferences.SetString(key, GetCurNowTime());
}
