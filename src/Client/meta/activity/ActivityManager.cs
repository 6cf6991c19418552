using static Client.ActivityDefine;

namespace Client;

/// <summary>Manages limited-time activities: check-in calendars, festivals and gifts.</summary>
public sealed partial class ActivityManager : BaseManager<ActivityManager>
{
    readonly ActivityPacket m_packte;

    public ActivityManager()
    {
        m_packte = new ActivityPacket(this);
        regist<ActivityEntryWnd>(WndNameDefine.ACTIVITY_ENTRY_WND);
        AddOlderActivities();
        AddCheckIns();
    }

    /// <summary>Updates the seven-day check-in, which may have a new reward.</summary>
    public void OnLogInDaysChange()
    {
        if (GetActivityIsOpen((int)ActivityId.SEVEN_CHECKIN)) UpdateActivityTips((int)ActivityId.SEVEN_CHECKIN);
    }

    /// <summary>Updates the badges of an activity on the main screen and in the hub.</summary>
    public void UpdateActivityTips(int activityId)
    {
        UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.ACTIVITY_ENTRY_WND) is ActivityEntryWnd hub && hub.getIsInit()) hub.UpdateActivityTips(activityId);
    }
}
