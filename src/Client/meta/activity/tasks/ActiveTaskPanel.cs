/*
 * Shows the tasks of a limited-time event with a countdown, and keeps the data behind such a list.
 * MakeList builds the rows and subscribes to ACTIVETASK_UPDATE, which ActiveTaskData publishes
 * after each update. The cells listen to the same event and redraw themselves from their task's
 * state. The countdown text is fetched again every second through TaskManager.
 */
namespace Client;

[Template("Activity/ActiveTaskPanel")]
public sealed partial class ActiveTaskPanel : WoxComponent
{
    [Node("Label")] UILabel m_leftTime;
    [Node] Node Content;

    /// <param name="itemCell">The template for a task's extra reward.</param>
    public TaskList MakeList(Template itemCell)
    {
        var list = Content.Add<TaskList>();
        list.init(row =>
        {
            var cell = row.Add<ActiveTaskcell>();
            // The reward cell has to exist before the row is filled, because initCell writes the
            // extra reward into it.
            cell.setItemCellTemplate(itemCell);
            return cell;
        });
        Subscribe(Event.ACTIVETASK_UPDATE, () =>
        {
            // Updates that arrive while the panel is hidden do not refresh the list.
            if (Node.Active) list.Refresh();
        });
        ShowTime();
        EverySecond(ShowTime);
        return list;
    }

    void ShowTime() => m_leftTime.Text = TaskManager.Instance.getActiveTaskTime();
}

/// <summary>A task of a limited-time event. The task stays in the list after it has been claimed.</summary>
[Template("Activity/ActiveTaskPanel", "CellGo")]
public sealed partial class ActiveTaskcell : NamedTaskCell
{
    [Node("bg/Comlete")] Node m_rate;
    [Node("bg/CompleteSp")] Node m_completeform;
    [Node("bg/RewardItemnode")] Node m_itemPos;

    BaseItemCell m_itemcell = null!;

    public void setItemCellTemplate(Template itemCell) => m_itemcell = itemCell.Create(m_itemPos).Add<BaseItemCell>();

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.ACTIVETASK_UPDATE, initCell);
    }

    protected override void initCell()
    {
        base.initCell();
        // A claimed task swaps its progress and its button for the completion mark.
        var isClaimed = m_data.p_state == TASK_STATE.HISTORY;
        m_completeform.Active = isClaimed;
        m_rate.Active = !isClaimed;
        m_btn.Node.Active = !isClaimed;
        // Only the first reward entry is used. Its list needs at least two values, as index 0 is
        // the item and index 1 is passed along with it. Without an entry the slot is hidden.
        var extra = m_data.p_achieverewardid.FirstOrDefault()?.list;
        m_itemPos.Active = extra is not null && !IsTitleOrFrame(extra[0]);
        if (m_itemPos.Active) m_itemcell.SetData(ItemRow.Item(extra![0], extra[1]));
    }

    /// <summary>
    /// Only sends the request. The cell changes its look when initCell next finds the state
    /// HISTORY.
    /// </summary>
    protected override void Claim() => TaskManager.Instance.send_special_action_recv_c2s(m_data.p_protoid);

    /// <summary>Titles and profile frames are not shown as items.</summary>
    static bool IsTitleOrFrame(int item) =>
        (ItemDefine.ItemType?)item_proto.Instance.FindById(item)?.type is ItemDefine.ItemType.TITLE or ItemDefine.ItemType.FRAME;
}

public sealed class ActiveTaskData
{
    readonly List<TaskVo> m_list = [];
    bool isactive;
    /// <summary>The remaining seconds of the event at the time <see cref="nowtime"/>.</summary>
    int lefttime;
    /// <summary>The time when the server sent the remaining seconds.</summary>
    int nowtime;

    static int Now => ServerDataTimeManager.Instance.getCurrentTimeStamp();

    public void UpdateData(byte act_tag, int left_sec, q[] quests)
    {
        isactive = act_tag == 1;
        lefttime = left_sec;
        nowtime = Now;
        // The list object stays the same, since getActivityTask hands it out, but the tasks in it
        // are new objects.
        m_list.Refill(quests.Select(static record => new TaskVo(record)));
        PublishUpdate();
    }

    public void UpdateTask(q[] quests)
    {
        TaskVo.Update(m_list, quests);
        PublishUpdate();
    }

    public void endTask()
    {
        isactive = false;
        lefttime = 0;
        nowtime = Now;
        m_list.Clear();
    }

    /// <summary>
    /// Returns the live list, not a copy, so later updates show up in it and changes by a caller
    /// would alter the event's data.
    /// </summary>
    public List<TaskVo> getActivityTask() => m_list;

    public bool haveActivityTask() => isactive;

    public bool showActivityTips() => m_list.Exists(static task => task.p_state == TASK_STATE.UNRECEIVED);

    /// <summary>
    /// The time that has passed since nowtime is subtracted on each call: 60 seconds received at
    /// 500 give 20 at 540. Max keeps the result from going negative after the end.
    /// </summary>
    public string getActiveTaskTime() =>
        Text("COMMON_ACTIVITY_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(Math.Max(0, lefttime + nowtime - Now)));

    static void PublishUpdate() => Event.ACTIVETASK_UPDATE.Publish();
}
