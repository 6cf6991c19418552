namespace Client;

/// <summary>A daily, weekly or side task.</summary>
[Template("Task/TaskCellGo")]
public sealed partial class TaskCell : NamedTaskCell
{
    enum Leaving { None, SlidingOut, Done }

    /// <summary>Called with the task's ID when the player claims the reward. If null, the cell sends the usual claim request.</summary>
    public Action<int>? p_taskFunc;

    Leaving leaving;

    public override void SetData(object data)
    {
        leaving = Leaving.None;
        base.SetData(data);
    }

    public override bool IsLeaving => leaving == Leaving.SlidingOut;

    public override void BeginLeaving()
    {
        if (leaving != Leaving.None) return;
        leaving = Leaving.SlidingOut;
        Leave(() =>
        {
            leaving = Leaving.Done;
            OnLeaveEnd?.Invoke();
        });
    }

    protected override void registEvent()
    {
        base.registEvent();
        Hear(Event.TASK_UPDATE);
        // This event reports changes of side tasks.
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

public abstract partial class NamedTaskCell : TaskRowCell
{
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/iconbg/icon")] UISprite m_icon;
    [Node("bg/Comlete/Label")] UILabel m_completeLb;
    [Node("bg/NewIcon")] Node m_newtips;
    [Node("bg/Rewardnode/{0,1,2,3}")] Node[] m_rewardsSp;

    protected override Node[] Rewards => m_rewardsSp;

    protected override void initCell()
    {
        base.initCell();
        m_nameLb.Text = m_data.p_taskname;
        m_desLb.Text = m_data.p_taskdes;
        m_icon.SpriteName = m_data.p_IconSp;
        m_completeLb.Text = Text("COMMON_FENHAO_STR", m_data.p_value, m_data.p_maxval);
        m_completeLb.Color = m_data.p_state == TASK_STATE.UNFINISH ? ColorDefine.NORMAL_RED : ColorDefine.NORMAL_ORANGE;
        m_newtips.Active = m_data is { p_tasktype: TASK_TYPE.HEROTASK, p_isnew: true };
    }
}
