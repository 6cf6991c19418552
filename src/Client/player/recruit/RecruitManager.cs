namespace Client;

/// <summary>The guest list, an event lasting several days. Players can invite groups of heroes, look at them, and buy a whole group.</summary>
public sealed partial class RecruitManager : BaseManager<RecruitManager>, IReminder
{
    const string PurchaseHoursKey = "2";
    const int Hour = 3600, Day = 24 * Hour;

    readonly RecruitData m_data = new();
    /// <summary>The hour of the day at which the player is reminded to invite a group of heroes, by the servers' clock.</summary>
    readonly int notifytime = 16;

    public RecruitManager()
    {
        regist<RecruitWnd>(WndNameDefine.RECRUIT_WND);
        regist<RecruitRewardWnd>(WndNameDefine.RECRUITREWARD_WND);
    }

    Reminders IReminder.Kind => Reminders.Recruiting;

    /// <param name="tab">The index of the page (counted from 0).</param>
    public RecruitVo? getRecruitData(int tab) => m_data.getRecruitData(tab + 1);

    public bool getActiveIsOpen() => m_data.getActiveIsOpen();
    /// <summary>
    /// Whether the event is running. If so, getLeftTime returns the time until it ends. If not, it returns the time until the next event.
    /// </summary>
    public bool IsRunning => m_data.IsRunning;
    public bool HavenotClick() => m_data.HavenotClick();
    public bool IsButtomActive() => m_data.IsButtomActive();
    public int getLeftTime() => m_data.getLeftTime();

    /// <summary>
    /// Returns for how many more seconds the player can buy a group of heroes. Uses the servers' clock, because the device's clock may be wrong.
    /// </summary>
    public int getBtnLeftTime(pre_recruit_button button)
    {
        var hours = pre_recruit_common_proto.Instance.Find(PurchaseHoursKey)?.value ?? 0;
        return Math.Max(0, hours * Hour + button.timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
    }

    public string getBgString(int tab) => tab is >= 0 and < 3 ? $"huodong{tab + 1}" : "";

    public List<BaseData> getPreviewList() =>
        (pre_recruit_card_pool_proto.Instance.First()?.herolist ?? []).ConvertAll(static hero => BaseData.OfHero(hero));

    /// <summary>
    /// Schedules a reminder for the next afternoon on which the player can invite a group. If the event is not running, this is the first afternoon
    /// after the next event has started.
    /// </summary>
    public void updateNotifycation()
    {
        var left = getLeftTime();
        if (left == 0 || (m_data.IsRunning && !HavenotClick())) return;
        var afternoon = ServerDataTimeManager.Instance.getLeftTimeToFixTime(notifytime);
        if (!m_data.IsRunning) afternoon += Math.Max(0, (left - afternoon + Day - 1) / Day) * Day;
        else if (afternoon >= left) return;
        NotificationManager.Instance.AddNotification(NotifyType.E_Recruit, NotifyRepeatType.E_Once, LanguageManager.Instance.getLanStrNoProcArabic("NOTIFY_RECRUIT_FININSH_STR"), afternoon);
    }

    public void recv_pre_recruit_init_s2c(pre_recruit_init_s2c msg) => m_data.initData(msg.act_tag, msg.left_sec, msg.list);

    public void recv_pre_recruit_reinit_s2c(pre_recruit_reinit_s2c msg)
    {
        recv_pre_recruit_init_s2c(msg);
        // Notifies open windows, which would otherwise keep showing the old data.
        Event.RECRUIT_START.Publish();
    }

    public void recv_pre_recruit_act_start_s2c(pre_recruit_act_start_s2c msg)
    {
        recv_pre_recruit_init_s2c(msg);
        Event.RECRUIT_START.Publish();
    }

    public void recv_pre_recruit_act_end_s2c(pre_recruit_act_end_s2c msg)
    {
        m_data.updateTab(msg.act_tag, msg.left_sec);
        Event.RECRUIT_END.Publish();
    }

    public void recv_pre_recruit_rand_result_s2c(pre_recruit_rand_result_s2c msg) => Event.RECRUIT_SUCCESS.Publish(msg.type, msg.index);

    public void recv_pre_recruit_update_button_s2c(pre_recruit_update_button_s2c msg)
    {
        m_data.updateData(msg.type, msg.button);
        Event.RECRUIT_BTNUPDATE.Publish(msg.type, msg.button);
    }

    public void recv_pre_recruit_update_unlock_tag_s2c(pre_recruit_update_unlock_tag_s2c msg)
    {
        m_data.updateRole(msg.type, msg.unlock_tag, msg.unlock_role);
        Event.RECRUIT_UNLOCK.Publish();
    }

    public void recv_pre_recruit_buy_success_s2c(pre_recruit_buy_success_s2c msg) => ShowPurchase();

    public void recv_pre_recruit_charge_gold_buy_suc_s2c(pre_recruit_charge_gold_buy_suc_s2c msg) => ShowPurchase();

    static void ShowPurchase()
    {
        Notify("RECRUIT_RANDOMSUC_STR");
        Event.RECRUIT_BUYSUCCESS.Publish();
    }
}
