namespace Client;

/// <summary>A row in a task list. Rows fade in one after the other, and slide out when their task is removed.</summary>
public abstract partial class TaskListCell : NewQorBaseCell
{
    [Node] protected Node bg;

    /// <summary>Called when the row has slid out.</summary>
    public Action? OnLeft;

    /// <summary>The delay between one row of the list and the next, in seconds.</summary>
    protected virtual float RowDelay => 0.1f;

    /// <summary>Whether the task has been removed, but the row is still visible. Its buttons are disabled then.</summary>
    public virtual bool IsLeaving => false;

    /// <summary>Starts the exit animation after the task has been removed.</summary>
    public virtual void BeginLeaving() { }

    public override void SetData(object data)
    {
        FinishAppearing();
        base.SetData(data);
    }

    public override void OnCellPosFinish(int showindex) => Appear(showindex);

    protected void Appear(int showindex, Action? finished = null) => FadeIn(bg.Get<UIWidget>()!, showindex * RowDelay, finished);

    /// <summary>Opens the place where the task can be done. Closes this window, unless it is that place.</summary>
    protected void Go(int jump, params object?[] list)
    {
        if (TaskManager.Instance.openOtherWnd(jump, list) && quest_goto_proto.Instance.FindById(jump)?.type != (int)TASK_JUMPTYPE.STAGETASK_INFO) MakeRoom();
    }

    /// <summary>Closes the windows that would cover the task's destination.</summary>
    protected virtual void MakeRoom()
    {
        if (Node.GetInParents<BaseWnd>() is { } window) PopWindowManager.Instance.MakeRoom(window.MyWndname);
    }
}
