namespace Client;

/// <summary>A list of tasks that keeps up with them. It stands still while a row takes its leave.</summary>
[Template("Task/TaskWnd", "CentreNode/Content")]
public sealed partial class TaskList : WoxComponent
{
    [Node("Node")] QorGridList grid;

    TASK_TYPE type;
    /// <summary>Tasks are gone, and their rows still take their leave.</summary>
    bool isWaiting;

    /// <summary>It shows other tasks now.</summary>
    public Action? OnChanged;

    public bool IsEmpty => !grid.getIsHaveDatas();

    /// <param name="make">Gives a new row its class.</param>
    public void init(Func<Node, TaskListCell> make)
    {
        grid.OnCreateCell += node => make(node).OnLeft = Refresh;
        grid.init();
    }

    /// <summary>Shows all tasks of a kind, from the first one on.</summary>
    public void Show(TASK_TYPE kind)
    {
        type = kind;
        grid.SetData(Tasks());
        OnChanged?.Invoke();
    }

    /// <summary>Shows what has changed, where the player is reading.</summary>
    public void Refresh()
    {
        var tasks = Tasks();
        var leaving = Rows.Where(row => !tasks.Contains(row.GetData())).ToList();
        leaving.ForEach(static row => row.BeginLeaving());
        isWaiting = leaving.Exists(static row => row.IsLeaving);
        if (isWaiting) return;
        foreach (var gone in grid.getDatas().Except(tasks).ToArray()) grid.RemoveCellByData(gone);
        foreach (var task in tasks.Except(grid.getDatas()).ToArray()) grid.AddData(task, false);
        // Whoever has been promised help stays where the player has just seen him.
        if (type != TASK_TYPE.HEROTASK && !grid.getDatas().SequenceEqual(tasks)) grid.ReOrderCells((a, b) => Array.IndexOf(tasks, a).CompareTo(Array.IndexOf(tasks, b)));
        OnChanged?.Invoke();
    }

    /// <summary>A row that is scrolled away serves another task, and never says that it has left.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (isWaiting && !Rows.Any(static row => row.IsLeaving)) Refresh();
    }

    /// <summary>The button of a task, while its row is in view.</summary>
    public UIWidget? GetGuideArea(int protoId) => (grid.GetCellById(protoId) as TaskRowCell)?.GetGuideArea();

    IEnumerable<TaskListCell> Rows => grid.GetAllCells().OfType<TaskListCell>();

    object[] Tasks()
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
