namespace Client;

/// <summary>A daily, weekly or side task.</summary>
[Template("Task/TaskCellGo")]
public sealed partial class TaskCell : TaskRowCell
{
    [Node] Node bg;
    [Node("bg/readySp")] Node readySp;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/iconbg/icon")] UISprite m_icon;
    [Node("bg/Comlete/Label")] UILabel m_completeLb;
    [Node("bg/BtnNode")] UISprite m_btn;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;
    [Node("bg/NewIcon")] Node m_newtips;
    [Node("bg/Rewardnode/{0,1,2,3}")] Node[] m_rewardsSp;

    /// <summary>Claims in place of the usual request.</summary>
    public Action<int>? p_taskFunc;

    protected override Node Body => bg;
    protected override Node Ready => readySp;
    protected override UISprite Button => m_btn;
    protected override UILabel ButtonLabel => m_btnLb;
    protected override Node[] Rewards => m_rewardsSp;
    protected override float RowDelay => 0.1f;

    public override void OnCellPosFinish(int showindex) => Appear(showindex);

    protected override void registEvent()
    {
        base.registEvent();
        Listen(EventCenterType.STAGE_TASK_REWARDCELL, news =>
        {
            if ((int)news[0]! == m_data.p_protoid) TaskManager.ShowRewards((rw[])news[1]!);
        });
        Listen(EventCenterType.TASK_DELETE, news =>
        {
            if (((int[])news[0]!).Contains(m_data.p_protoid)) Leave();
        });
        Listen(EventCenterType.TASK_UPDATE, news =>
        {
            if (news.OfType<q>().Any(record => record.protoid == m_data.p_protoid)) initCell();
        });
    }

    protected override void initCell()
    {
        base.initCell();
        (m_nameLb.Text, m_desLb.Text, m_icon.SpriteName) = (m_data.p_taskname, m_data.p_taskdes, m_data.p_IconSp);
        m_completeLb.Text = $"{m_data.p_value}/{m_data.p_maxval}";
        m_completeLb.Color = m_data.p_state == TASK_STATE.UNFINISH ? ColorDefine.NORMAL_RED : ColorDefine.NORMAL_ORANGE;
        m_newtips.Active = m_data is { p_tasktype: TASK_TYPE.HEROTASK, p_isnew: true };
    }

    protected override void Claim()
    {
        if (p_taskFunc is { } claim) claim(m_data.p_protoid);
        else TaskManager.Instance.send_quest_recv_rewards_c2s(m_data.p_protoid);
    }
}
