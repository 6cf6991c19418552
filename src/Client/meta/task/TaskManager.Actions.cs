namespace Client;

// The tasks of a limited-time event.
public sealed partial class TaskManager
{
    readonly ActiveTaskData m_activeData = new();

    public bool haveActivityTask() => m_activeData.haveActivityTask();

    public List<TaskVo> getActivityTask() => m_activeData.getActivityTask();

    public bool showActivityTips() => m_activeData.showActivityTips();

    public string getActiveTaskTime() => m_activeData.getActiveTaskTime();

    public void recv_special_action_init_s2c(special_action_init_s2c msg) => m_activeData.UpdateData(msg.act_tag, msg.left_sec, msg.quests);

    public void recv_special_action_update_s2c(special_action_update_s2c msg) => m_activeData.UpdateTask(msg.quests);

    public void recv_special_action_recv_suc_s2c(special_action_recv_suc_s2c msg) => ItemManager.Instance.ShowRewards(msg.rewards);

    public void recv_special_action_act_end_s2c(special_action_act_end_s2c _)
    {
        m_activeData.endTask();
        Event.ACTIVETASK_END.Publish();
    }
}
