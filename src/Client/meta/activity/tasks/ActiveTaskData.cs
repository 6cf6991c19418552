/*
 * Holds the tasks and the countdown of a limited-time event. UpdateData replaces the whole state,
 * while UpdateTask merges single records into it. Both publish ACTIVETASK_UPDATE last, so that
 * listeners read the finished state.
 */
namespace Client;

/// <summary>The tasks of a limited-time event and its remaining time.</summary>
public sealed class ActiveTaskData
{
    readonly List<TaskVo> m_list = [];
    bool isactive;
    /// <summary>The remaining seconds at <see cref="nowtime"/>.</summary>
    int lefttime;
    int nowtime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void UpdateData(byte act_tag, int left_sec, q[] quests)
    {
        (isactive, lefttime, nowtime) = (act_tag == 1, left_sec, Now);
        m_list.Clear();
        m_list.AddRange(quests.Select(static record => new TaskVo(record)));
        Tell();
    }

    public void UpdateTask(q[] quests)
    {
        foreach (var record in quests)
        {
            // A known protoid updates the existing TaskVo in place, so references to it stay
            // current. An unknown one is appended.
            if (m_list.Find(task => task.p_protoid == record.protoid) is { } known) known.UpdateData(record);
            else m_list.Add(new TaskVo(record));
        }
        Tell();
    }

    public void endTask()
    {
        (isactive, lefttime, nowtime) = (false, 0, Now);
        m_list.Clear();
    }

    public List<TaskVo> getActivityTask() => m_list;

    public bool haveActivityTask() => isactive;

    /// <summary>Whether a reward can be claimed.</summary>
    public bool showActivityTips() => m_list.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED);

    /// <summary>
    /// Counts down without a timer: with lefttime 100 and nowtime 1000, a call at 1030 gives 70
    /// seconds, and from 1100 on the result stays 0.
    /// </summary>
    public string getActiveTaskTime() =>
        Text("COMMON_ACTIVITY_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(Math.Max(0, lefttime + nowtime - Now)));

    static void Tell() => Event.ACTIVETASK_UPDATE.Publish();
}
