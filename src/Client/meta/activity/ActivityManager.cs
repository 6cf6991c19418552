namespace Client;

/// <summary>What goes on for a while: calendars, festivals, gifts.</summary>
public sealed partial class ActivityManager : BaseManager<ActivityManager>
{
    readonly ActivityPacket m_packte;

    public ActivityManager()
    {
        m_packte = new ActivityPacket(this);
        registCheckIns();
    }

    /// <summary>The player has come on another day: a calendar may have something for them.</summary>
    public void OnLogInDaysChange() => UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);

    /// <summary>Something has changed in an activity, and perhaps something waits there now.</summary>
    public void UpdateActivityTips(int activity) => UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);
}
