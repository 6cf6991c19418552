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
            if (GetTaskDataByProtoId(id) is { } task) m_taskdatas.Remove(task);
    }

    public void AddFinishId(int protoid) => m_finish_ids.Add(protoid);

    public bool GetTaskIsFinish(int protoid) => m_finish_ids.Contains(protoid);

    public TaskVo? GetTaskDataByProtoId(int protoid) => m_taskdatas.Find(task => task.p_protoid == protoid);

    public List<TaskVo> getDataByType(TASK_TYPE type) => m_taskdatas.FindAll(task => task.p_tasktype == type);

    void _initData(q[] tasks, int[] finished)
    {
        m_taskdatas.Refill(tasks.Select(static record => new TaskVo(record)));
        m_finish_ids.Refill(finished);
    }
}

public sealed class TaskVo
{
    public int p_protoid, p_value, p_maxval, p_jumpid, p_desType, p_achievetype;
    public TASK_STATE p_state = TASK_STATE.UNFINISH;
    public TASK_TYPE p_tasktype;
    public bool p_isnew, p_isspecial;
    public string p_taskdes = "", p_taskname = "", p_IconSp = "";
    public List<IntegerList> p_rewards = [], p_achieverewardid = [];
    public List<int> p_typeparam = [];

    public TaskVo(q record)
    {
        (p_protoid, p_isnew) = (record.protoid, record.is_new == 1);
        UpdateData(record);
        initproto(record.protoid);
    }

    public TaskVo(int protoid)
    {
        p_protoid = protoid;
        initproto(protoid);
    }

    internal static void Update(List<TaskVo> tasks, q[] records)
    {
        foreach (var record in records)
        {
            if (tasks.Find(task => task.p_protoid == record.protoid) is { } known) known.UpdateData(record);
            else tasks.Add(new TaskVo(record));
        }
    }

    public void UpdateData(q record) => (p_value, p_state) = (record.value, (TASK_STATE)record.state);

    void initproto(int protoid)
    {
        if (quest_proto.Instance.FindById(protoid) is not { } row)
        {
            LoggerHelper.Info($"There is no task {protoid}", true);
            return;
        }
        p_maxval = row.maxval;
        p_tasktype = (TASK_TYPE)row.type;
        p_isspecial = row.is_special == 1;
        p_jumpid = row.jump_id;
        p_taskdes = Text(row.word_description, row.maxval);
        p_taskname = Text(row.collect_name);
        p_IconSp = row.icon;
        p_desType = row.desType;
        p_typeparam = row.param;
        p_achievetype = row.achievetype;
        (p_rewards, p_achieverewardid) = (row.reward, row.achievereward);
    }
}

/// <summary>The current stage of the town's story with its tasks, and the side tasks.</summary>
public sealed class StateTaskData
{
    readonly List<TaskVo> m_taskdatas = [];
    readonly List<TaskVo> m_branchdatas = [];

    /// <summary>The number of the current stage (counted from 1). 0 if all stages are completed, or before the server has sent the data.</summary>
    public int m_stage { get; private set; }

    public List<TaskVo> Tasks => m_taskdatas;

    /// <summary>The side tasks, sorted: claimable tasks come first, then new ones.</summary>
    public List<TaskVo> Branches
    {
        get
        {
            m_branchdatas.Sort(static (a, b) => Rank(b).CompareTo(Rank(a)));
            return m_branchdatas;
        }
    }

    public bool HasNewBranch => m_branchdatas.Exists(static task => task.p_isnew);

    public bool CanClaim =>
        m_stage != 0 && (m_taskdatas.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED) || m_taskdatas.TrueForAll(static task => task.p_state == TASK_STATE.HISTORY));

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
        m_taskdatas.Refill(tasks.Select(static record => new TaskVo(record)));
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

    public void ClearNewMarks() => m_branchdatas.ForEach(static task => task.p_isnew = false);

    static (bool, bool, int) Rank(TaskVo task) => (task.p_state == TASK_STATE.UNRECEIVED, task.p_isnew, task.p_protoid);
}
