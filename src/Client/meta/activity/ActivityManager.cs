namespace Client;

/// <summary>What goes on for a while: calendars, festivals, gifts.</summary>
public sealed partial class ActivityManager : BaseManager<ActivityManager>
{
    /// <summary>The player has come on another day: a calendar may have something for them.</summary>
    public void OnLogInDaysChange() => UICenterManager.Instance.UpdataTips(MainUIDefine.ACTIVITYTIP);
}
