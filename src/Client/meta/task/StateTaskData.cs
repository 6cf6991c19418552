namespace Client;

/// <summary>The current stage of the town's story with its tasks, and the side tasks.</summary>
public sealed class StateTaskData
{
    readonly List<TaskVo> m_taskdatas = [];
    readonly List<TaskVo> m_branchdatas = [];

    /// <summary>The current stage, from 1. 0 if all stages are completed, or before the server has sent the data.</summary>
    public int m_stage { get; private set; }

    public List<TaskVo> Tasks => m_taskdatas;

    /// <summary>The side tasks: claimable ones first, then new ones.</summary>
    public List<TaskVo> Branches
    {
        get
        {
            m_branchdatas.Sort(static (a, b) => Rank(b).CompareTo(Rank(a)));
            return m_branchdatas;
        }
    }

    public bool HasNewBranch => m_branchdatas.Exists(static task => task.p_isnew);

    /// <summary>Whether a task or the reward of the stage can be claimed.</summary>
    public bool CanClaim => m_stage != 0 && (m_taskdatas.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED) || m_taskdatas.TrueForAll(static task => task.p_state == TASK_STATE.HISTORY));

    public string Rate => $"{m_taskdatas.Count(static task => task.p_state is TASK_STATE.UNRECEIVED or TASK_STATE.HISTORY)}/{m_taskdatas.Count}";

    public void Init(int stage, q[] tasks, q[] branches)
    {
        SetStage(stage, tasks);
        m_branchdatas.Clear();
        AddBranches(branches);
    }

    public void SetStage(int stage, q[] tasks)
    {
        m_stage = stage;
        m_taskdatas.Clear();
        m_taskdatas.AddRange(tasks.Select(static record => new TaskVo(record)));
    }

    public void Update(q[] records)
    {
        foreach (var record in records)
        {
            m_taskdatas.Find(task => task.p_protoid == record.protoid)?.UpdateData(record);
            m_branchdatas.Find(task => task.p_protoid == record.protoid)?.UpdateData(record);
        }
    }

    public void AddBranches(q[] records) => m_branchdatas.AddRange(records.Select(static record => new TaskVo(record)));

    public void DeleteBranch(int protoid) => m_branchdatas.RemoveAll(task => task.p_protoid == protoid);

    public void ClearNew() => m_branchdatas.ForEach(static task => task.p_isnew = false);

    static (bool, bool, int) Rank(TaskVo task) => (task.p_state == TASK_STATE.UNRECEIVED, task.p_isnew, task.p_protoid);
}
