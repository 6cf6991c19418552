namespace Client;

/// <summary>The stamp animation on a claimed task. The rewards are shown afterwards, even if the row is gone by then.</summary>
public sealed class TaskStamp : WoxComponent
{
    QorPlayAnimtion fall = null!;
    Action? show;

    public bool IsFalling => show is not null;

    /// <param name="after">Shows the rewards.</param>
    public void Fall(Action after)
    {
        End();
        show = after;
        SoundManager.Instance.playUIEffectSound(TaskManager.RewardSound);
        Node.Active = true;
        fall.PlayAndReset("CompleteSp", End);
    }

    /// <summary>Ends the animation early and shows the rewards, for example when the row is reused.</summary>
    public void End()
    {
        if (show is not { } after) return;
        show = null;
        fall.Stop(true);
        after();
    }

    protected override void onCreated()
    {
        fall = Node.GetOrAdd<QorPlayAnimtion>();
        AtEnd(() =>
        {
            if (Global.isSessionOpen) End();
        });
    }
}
