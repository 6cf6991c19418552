using System.Globalization;
using static Client.SettingDefine;

namespace Client;

// Windows that open by themselves, but only once a day.
public sealed partial class SettingManager
{
    /// <summary>Today, as the device counts.</summary>
    public static string GetCurNowTime() => DateTime.Now.ToString("MM.dd", CultureInfo.InvariantCulture);

    /// <summary>The player does not want to see the news again today.</summary>
    public bool GetNoticeShowChoose() => Preferences.GetInt(NOTICESHOW) == On;

    public void SetNoticeShowChoose(bool chosen)
    {
        Preferences.SetInt(NOTICESHOW, chosen ? On : Off);
        if (chosen) SetRecordNoticeShowTime();
    }

    public bool GetIsNeedShowAutoNotice() => !GetNoticeShowChoose() || IsNewDayFor(NOTICESHOWTIME);
    public void SetRecordNoticeShowTime() => Record(NOTICESHOWTIME);

    public bool GetIsNeedShowZombieAlert() => IsNewDayFor(ZOMBIE_ALERT_TIME);
    public void SetRecordZombieAlertTime() => Record(ZOMBIE_ALERT_TIME);

    public bool GetIsNeedShowZombiePrepare() => IsNewDayFor(ZOMBIE_PREPARE_TIME);
    public void SetRecordZombiePrepareTime() => Record(ZOMBIE_PREPARE_TIME);

    public bool GetIsNeedShowZombieBoss() => IsNewDayFor(ZOMBIE_BOSS_TIME);
    public void SetRecordZombieBossTime() => Record(ZOMBIE_BOSS_TIME);

    static bool IsNewDayFor(string key) => Preferences.GetString(key) != GetCurNowTime();

    static void Record(string key) => Preferences.SetString(key, GetCurNowTime());
}
