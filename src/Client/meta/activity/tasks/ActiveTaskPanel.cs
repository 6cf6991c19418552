namespace Client;

/// <summary>The tasks of a limited-time event and its remaining time.</summary>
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
            cell.setItemCellTemplate(itemCell);
            return cell;
        });
        Subscribe(Event.ACTIVETASK_UPDATE, () =>
        {
            if (Node.Active) list.Refresh();
        });
        ShowTime();
        EverySecond(ShowTime);
        return list;
    }

    void ShowTime() => m_leftTime.Text = TaskManager.Instance.getActiveTaskTime();
}
