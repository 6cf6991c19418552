namespace Client;

/// <summary>A daily, weekly or side task.</summary>
[Template("Task/TaskCellGo")]
public sealed partial class TaskCell : NamedTaskCell
{
    enum Leaving { Not, Slides, Done }

    /// <summary>Called instead of the usual claim request, if set.</summary>
    public Action<int>? p_taskFunc;

    Leaving leaving;

    public override void SetData(object data)
    {
        leaving = Leaving.Not;
        base.SetData(data);
    }

    public override bool IsLeaving => leaving == Leaving.Slides;

    public override void BeginLeaving()
    {
        if (leaving != Leaving.Not) return;
        leaving = Leaving.Slides;
        Leave(() =>
        {
            leaving = Leaving.Done;
            OnLeft?.Invoke();
        });
    }

    protected override void registEvent()
    {
        base.registEvent();
        Hear(Event.TASK_UPDATE);
        // Listens to the event for the stage's tasks, too, since side tasks are updated together with them.
        Hear(Event.STAGE_TASK_UPDATE);

        void Hear(Event<q[]> update) => Subscribe(update, changed =>
        {
            if (Array.Exists(changed, record => record.protoid == m_data.p_protoid)) initCell();
        });
    }

    protected override void Claim()
    {
        if (p_taskFunc is { } claim) claim(m_data.p_protoid);
        else TaskManager.Instance.send_quest_recv_rewards_c2s(m_data.p_protoid);
    }
}
