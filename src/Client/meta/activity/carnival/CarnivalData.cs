namespace Client;

/// <summary>The player's progress in the carnival, as sent by the server.</summary>
public sealed class CarnivalData
{
    readonly List<TaskVo> m_alltask = [];
    bool m_havecard;
    /// <summary>The remaining seconds at <see cref="m_nowtime"/>.</summary>
    int m_left_sec;
    int m_nowtime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void iniData(q[] quests, int left_sec, byte has_card)
    {
        (m_left_sec, m_nowtime) = (left_sec, Now);
        UpdateCard(has_card);
        m_alltask.Clear();
        m_alltask.AddRange(quests.Select(static record => new TaskVo(record)));
        foreach (var id in novice_proto.Instance._table.SelectMany(TasksOf).Where(id => getCarnivalTaskById(id) is null).ToArray()) m_alltask.Add(new TaskVo(id));
    }

    public void UpdateTask(q[] quests)
    {
        foreach (var record in quests)
        {
            if (getCarnivalTaskById(record.protoid) is { } known) known.UpdateData(record);
            else m_alltask.Add(new TaskVo(record));
        }
    }

    public void UpdateCard(byte has_card) => m_havecard = has_card == 1;

    public bool getAdvanceIsBuy() => m_havecard;

    /// <summary>Returns the remaining seconds. Negative once the carnival is over.</summary>
    public int getleftTimeSec() => m_left_sec + m_nowtime - Now;

    public string getleftTimeStr() => ServerDataTimeManager.Instance.getDateTimeStr(Math.Max(0, getleftTimeSec()));

    public TaskVo? getCarnivalTaskById(int protoid) => m_alltask.Find(task => task.p_protoid == protoid);

    /// <summary>Returns how many of the tasks have been claimed.</summary>
    public int getDayComplete(List<int> list) => list.Count(id => getCarnivalTaskById(id)?.p_state == TASK_STATE.HISTORY);

    public bool IsClaimable(int protoid) => getCarnivalTaskById(protoid)?.p_state == TASK_STATE.UNRECEIVED;

    /// <summary>Whether a reward can be claimed on any unlocked day.</summary>
    public bool GetShowTip()
    {
        if (getleftTimeSec() < 1) return false;
        HashSet<int> closed = [.. novice_proto.Instance._table.Index().SelectMany(day => CarnivalManager.IsUnlocked(day.Index + 1) ? m_havecard ? [] : [day.Item.advancetask] : TasksOf(day.Item))];
        return m_alltask.Exists(task => task.p_state == TASK_STATE.UNRECEIVED && !closed.Contains(task.p_protoid));
    }

    static IEnumerable<int> TasksOf(novice_protoItem row) => [row.advancetask, row.normaltask, .. row.detailtask];
}
