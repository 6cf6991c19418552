namespace Client;

/// <summary>A row of a list of tasks. It comes in after the row above, and takes its leave when its task is gone.</summary>
public abstract partial class TaskListCell : NewQorBaseCell
{
    [Node] protected Node bg;

    /// <summary>The row has taken its leave.</summary>
    public Action? OnLeft;

    /// <summary>How much later each row of a list appears than the one above.</summary>
    protected virtual float RowDelay => 0.1f;

    /// <summary>Its task is gone, and the row has still to be seen. Its buttons do nothing more.</summary>
    public virtual bool IsLeaving => false;

    /// <summary>The task is gone.</summary>
    public virtual void BeginLeaving() { }

    public override void SetData(object data)
    {
        StandStill();
        base.SetData(data);
    }

    public override void OnCellPosFinish(int showindex) => Appear(showindex);

    protected void Appear(int showindex, Action? finished = null) => FadeIn(bg.Get<UIWidget>()!, showindex * RowDelay, finished);

    /// <summary>Leads to where a task is done. The window makes room, unless it is the one that was asked for.</summary>
    protected void Go(int jump, params object?[] list)
    {
        if (TaskManager.Instance.openOtherWnd(jump, list) && quest_goto_proto.Instance.FindById(jump)?.type != (int)TASK_JUMPTYPE.STAGETASK_INFO) MakeRoom();
    }

    /// <summary>Closes what lies over the place to which the task leads.</summary>
    protected virtual void MakeRoom()
    {
        if (Node.GetInParents<BaseWnd>() is { } window) PopWindowManager.Instance.MakeRoom(window.MyWndname);
    }
}
