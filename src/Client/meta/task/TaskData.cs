namespace Client;

/// <summary>The daily, weekly and chapter tasks and the achievements, in the order in which they were received.</summary>
public sealed class TaskData
{
    readonly List<TaskVo> m_taskdatas = [];
    readonly List<int> m_finish_ids = [];

    public void InitData(quest_init_s2c msg) => _initData(msg.quests, msg.finish_ids);

    public void ReInitData(quest_reinit_s2c msg) => InitData(msg);

    public List<TaskVo> AddDatas(quest_add_data_s2c msg)
    {
        List<TaskVo> added = [.. msg.quests.Select(static record => new TaskVo(record))];
        m_taskdatas.AddRange(added);
        return added;
    }

    public void UpdateDatas(quest_update_s2c msg)
    {
        foreach (var record in msg.quests) GetTaskDataByProtoId(record.protoid)?.UpdateData(record);
    }

    public void DeleteDatas(quest_delete_data_s2c msg)
    {
        foreach (var id in msg.protoids)
            if (GetTaskDataByProtoId(id) is { } gone) m_taskdatas.Remove(gone);
    }

    public void AddFinishId(int protoid) => m_finish_ids.Add(protoid);

    public bool GetTaskIsFinish(int protoid) => m_finish_ids.Contains(protoid);

    public TaskVo? GetTaskDataByProtoId(int protoid) => m_taskdatas.Find(task => task.p_protoid == protoid);

    public List<TaskVo> getDataByType(TASK_TYPE type) => m_taskdatas.FindAll(task => task.p_tasktype == type);

    void _initData(q[] tasks, int[] finished)
    {
        m_taskdatas.Clear();
        m_taskdatas.AddRange(tasks.Select(static record => new TaskVo(record)));
        m_finish_ids.Clear();
        m_finish_ids.AddRange(finished);
    }
}
