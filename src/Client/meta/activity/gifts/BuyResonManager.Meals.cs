namespace Client;

// Free meals that give stamina, at noon, at 18:00 and at midnight.
public sealed partial class BuyResonManager : IReminder
{
    const int Noon = 12, Evening = 18, Midnight = 24, Day = 86400, Hour = 3600;

    static readonly int[] mealHours = [Noon, Evening, Midnight];

    readonly GainPhySicalData m_data = new();

    void InitMeals()
    {
        regist<GainPhysicalWnd>(WndNameDefine.GAIN_PHYSICAL_NAME);
        ActivityManager.Instance.AddActivity(ActivityDefine.ActivityId.GAINPHYSICAL, WndNameDefine.GAIN_PHYSICAL_NAME, AreMealsServed, getHadGainPhysical, closesHub: true);
    }

    public static bool AreMealsServed() => FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_GAINPHYSICAL);

    public void recv_gas_init_s2c(gas_init_s2c msg) => m_data.initData(msg.pending_list, msg.act_start_timestamp, msg.act_end_timestamp);
    public void recv_gas_update_pending_list_s2c(gas_update_pending_list_s2c msg) => m_data.UpdatePendList(msg.pending_list);
    public void recv_gas_recv_success_s2c(gas_recv_success_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);
    public void recv_gas_update_act_start_end_timestamp_s2c(gas_update_act_start_end_timestamp_s2c msg) => m_data.UpdateDateTime(msg);

    public bool getHadGainPhysical() => m_data.getHadGainPhysical();
    public int getGainPhysicalCount() => m_data.getGainPhysicalCount();
    public bool getGainPhysicalIsDouble(int index) => m_data.IsDouble(index);
    public bool getGainPhysicalDouble(int timestamp) => m_data.getGainPhysicalDouble(timestamp);
    public string getTimeDetail() => m_data.getTimeDetail();

    static int ServedMealCount => mealHours.Count(static hour => ServerDataTimeManager.Instance.getCurrentDateTime().Hour >= hour);

    /// <summary>Returns the text that says when a future meal is served.</summary>
    /// <param name="times">1 for the next meal, 2 for the one after it, and so on.</param>
    public string getPhysicalStr(int times) => Text($"PHYSICAL_TIMEWAIT_{times + ServedMealCount}");

    /// <summary>Whether a future meal gives double stamina.</summary>
    /// <param name="distance">0 for the next meal, 1 for the one after it, and so on.</param>
    public bool testGainPhysicalValue(int distance)
    {
        var (clock, meal) = (ServerDataTimeManager.Instance, ServedMealCount + distance);
        var midnight = clock.getCurrentTimeStamp() - (int)clock.getCurrentDateTime().TimeOfDay.TotalSeconds;
        return getGainPhysicalDouble(midnight + meal / mealHours.Length * Day + mealHours[meal % mealHours.Length] * Hour);
    }

    Reminders IReminder.Kind => Reminders.Stamina;

    /// <summary>
    /// Schedules a notification for the next meal at noon or at 18:00. The meal at midnight has no notification. Does nothing before the feature is
    /// unlocked.
    /// </summary>
    public void updateNotifycation()
    {
        if (!AreMealsServed()) return;
        var clock = ServerDataTimeManager.Instance;
        var hour = clock.getCurrentDateTime().Hour is > Noon and < Evening ? Evening : Noon;
        NotificationManager.Instance.AddNotification(NotifyType.E_GainPhysical, NotifyRepeatType.E_Once, NotificationManager.Instance.getLanStr("NOTIFY_GAINPHYSICAL_FININSH_STR"),
            clock.getLeftTimeToFixTime(hour));
    }
}
