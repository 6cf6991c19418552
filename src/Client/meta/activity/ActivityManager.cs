using static Client.ActivityDefine;

namespace Client;

/// <summary>What goes on for a while: calendars, festivals, gifts.</summary>
public sealed partial class ActivityManager : BaseManager<ActivityManager>
{
    readonly ActivityPacket m_packte;

    public ActivityManager()
    {
        m_packte = new ActivityPacket(this);
        regist<ActivityEntryWnd>(WndNameDefine.ACTIVITY_ENTRY_WND);
        HangOlderOnes();
        HangCheckIns();
    }

    /// <summary>The player has come on another day: a calendar may have something for them.</summary>
    public void OnLogInDaysChange()
    {
        if (GetActivityIsOpen((int)ActivityId.SEVEN_CHECKIN)) UpdateActivityTips((int)ActivityId.SEVEN_CHECKIN);
    }

    /// <summary>Something has changed in an activity, and perhaps something waits there now.</summary>
    public void UpdateActivityTips(int activityId)
    {
        UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.ACTIVITY_ENTRY_WND) is ActivityEntryWnd hub && hub.getIsInit()) hub.UpdateActivityTips(activityId);
    }
}
