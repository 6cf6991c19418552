namespace Client;

/// <summary>A list of tasks that updates itself. While the rows of removed tasks slide out, other changes have to wait.</summary>
[Template("Task/TaskWnd", "CentreNode/Content")]
public sealed partial class TaskList : WoxComponent
{
    [Node("Node")] QorGridList grid;

    TASK_TYPE type;
    bool isRowLeaving;

    public Action? OnChanged;

    public bool IsEmpty => !grid.getIsHaveDatas();

    /// <param name="make">Adds the cell component to a new row.</param>
    public void init(Func<Node, TaskListCell> make)
    {
        grid.OnCreateCell += node => make(node).OnLeaveEnd = Refresh;
        grid.init();
    }

    public void Show(TASK_TYPE kind)
    {
        type = kind;
        grid.SetData(GetTasks());
        OnChanged?.Invoke();
    }

    public void Refresh()
    {
        var tasks = GetTasks();
        var leaving = Rows.Where(row => !tasks.Contains(row.GetData())).ToList();
        leaving.ForEach(static row => row.BeginLeaving());
        isRowLeaving = leaving.Exists(static row => row.IsLeaving);
        if (isRowLeaving) return;
        foreach (var removed in grid.getDatas().Except(tasks).ToArray()) grid.RemoveCellByData(removed);
        foreach (var task in tasks.Except(grid.getDatas()).ToArray()) grid.AddData(task, false);
        // Leaves the order of heroes' requests unchanged, so that an accepted request stays where the player saw it.
        if (type != TASK_TYPE.HEROTASK && !grid.getDatas().SequenceEqual(tasks))
            grid.ReOrderCells((a, b) => Array.IndexOf(tasks, a).CompareTo(Array.IndexOf(tasks, b)));
        OnChanged?.Invoke();
    }

    /// <summary>
    /// Refreshes the list once no row is sliding out. The rows' OnLeaveEnd callback is not enough, because a row that has been scrolled out of view
    /// never calls it.
    /// </summary>
    protected override void OnUpdate()
    {
        if (isRowLeaving && !Rows.Any(static row => row.IsLeaving)) Refresh();
    }

    /// <summary>Returns the button of a task. Null if the task's row is out of view.</summary>
    public UIWidget? GetGuideArea(int protoId) => (grid.GetCellById(protoId) as TaskRowCell)?.GetGuideArea();

    IEnumerable<TaskListCell> Rows => grid.GetAllCells().OfType<TaskListCell>();

    object[] GetTasks()
    {
        var all = TaskManager.Instance;
        switch (type)
        {
            case TASK_TYPE.HEROTASK:
                all.SortheroTask(all.getHeroTaskData());
                return [.. all.getHeroTaskData()];
            case TASK_TYPE.BRANCH: return [.. all.getBranchTask()];
            case TASK_TYPE.ACTIVITY: return [.. all.getActivityTask()];
            default:
                var duties = all.getDataByType(type);
                all.SortTask(duties);
                return [.. duties];
        }
    }
}
