namespace Client;

/// <summary>The stamp that falls on a claimed task. What the task has paid is shown after it, also when the row is gone by then.</summary>
public sealed class TaskStamp : WoxComponent
{
    QorPlayAnimtion fall = null!;
    Action? show;

    public bool IsFalling => show is not null;

    /// <param name="after">Shows what the task has paid.</param>
    public void Fall(Action after)
    {
        End();
        show = after;
        SoundManager.Instance.playUIEffectSound(TaskManager.RewardSound);
        Node.Active = true;
        fall.PlayAndReset("CompleteSp", End);
    }

    /// <summary>The row takes another task.</summary>
    public void End()
    {
        if (show is not { } after) return;
        show = null;
        fall.Stop(true);
        after();
    }

    protected override void onCreated()
    {
        base.onCreated();
        fall = Node.GetOrAdd<QorPlayAnimtion>();
        AtEnd(() =>
        {
            if (Global.isSessionOpen) End();
        });
    }
}
