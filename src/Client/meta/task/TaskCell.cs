using System.Numerics;

namespace Client;

/// <summary>A daily, weekly or side task.</summary>
[Template("Task/TaskCellGo")]
public sealed partial class TaskCell : NamedTaskCell
{
    const float LeaveTime = 0.5f;
    static readonly Vector3 away = new(2000, 0, 0);

    enum Leave { Not, Sliding, Done }

    /// <summary>Claims in place of the usual request.</summary>
    public Action<int>? p_taskFunc;

    Leave leave;

    public override void SetData(object data)
    {
        Node.Get<UITweenPosition>()?.Destroy();
        leave = Leave.Not;
        base.SetData(data);
    }

    /// <summary>Slides out first.</summary>
    public override bool IsLeaving()
    {
        if (leave == Leave.Not) SlideOut();
        return leave == Leave.Sliding;
    }

    protected override void registEvent()
    {
        base.registEvent();
        Listen(EventCenterType.STAGE_TASK_REWARDCELL, news =>
        {
            if ((int)news[0]! == m_data.p_protoid) TaskManager.ShowRewards((rw[])news[1]!);
        });
        Listen(EventCenterType.TASK_UPDATE, news =>
        {
            if (news.OfType<q>().Any(record => record.protoid == m_data.p_protoid)) initCell();
        });
    }

    protected override void Claim()
    {
        if (p_taskFunc is { } claim) claim(m_data.p_protoid);
        else TaskManager.Instance.send_quest_recv_rewards_c2s(m_data.p_protoid);
    }

    void SlideOut()
    {
        leave = Leave.Sliding;
        var place = Node.LocalPosition;
        UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, LeaveTime, place, place + away, false).SetFinished(() =>
        {
            leave = Leave.Done;
            Node.LocalPosition = place;
            OnLeft?.Invoke();
        });
    }
}
