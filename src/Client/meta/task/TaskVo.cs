/*
 * Joins the two halves of a task: its progress, which comes from a server record, and its fixed
 * description, which comes from the quest_proto table.
 */
namespace Client;

/// <summary>A task of any type.</summary>
public sealed class TaskVo
{
    public int p_protoid, p_value, p_maxval, p_jumpid, p_desType, p_achievetype;
    public TASK_STATE p_state = TASK_STATE.UNFINISH;
    public TASK_TYPE p_tasktype;
    public bool p_isnew, p_isspecial;
    public string p_taskdes = "", p_taskname = "", p_IconSp = "";
    /// <summary>
    /// Taken from the table row without copying them here, so treat these lists as read-only.
    /// </summary>
    public List<IntegerList> p_rewards = [], p_achieverewardid = [];
    public List<int> p_typeparam = [];

    public TaskVo(q record)
    {
        (p_protoid, p_isnew) = (record.protoid, record.is_new == 1);
        UpdateData(record);
        initproto(record.protoid);
    }

    /// <summary>Creates a task without progress.</summary>
    public TaskVo(int protoid)
    {
        p_protoid = protoid;
        initproto(protoid);
    }

    /// <summary>
    /// Changes only progress and state. The new mark is set once in the constructor and survives
    /// updates.
    /// </summary>
    public void UpdateData(q record) => (p_value, p_state) = (record.value, (TASK_STATE)record.state);

    void initproto(int protoid)
    {
        // An unknown id is logged, not thrown. The task then keeps its defaults: empty texts, no
        // rewards and a p_maxval of 0, so code that divides by p_maxval must guard against zero.
        if (quest_proto.Instance.FindById(protoid) is not { } row)
        {
            LoggerHelper.Info($"There is no task {protoid}", true);
            return;
        }
        (p_maxval, p_tasktype, p_isspecial, p_jumpid) = (row.maxval, (TASK_TYPE)row.type, row.is_special == 1, row.jump_id);
        (p_taskdes, p_taskname, p_IconSp) = (Text(row.word_description, row.maxval), Text(row.collect_name), row.icon);
        (p_desType, p_typeparam, p_achievetype) = (row.desType, row.param, row.achievetype);
        (p_rewards, p_achieverewardid) = (row.reward, row.achievereward);
    }
}
