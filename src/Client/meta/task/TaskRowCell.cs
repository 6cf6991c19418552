namespace Client;

/// <summary>A task in a list, with what it pays and one button, which leads there or claims.</summary>
public abstract partial class TaskRowCell : TaskListCell
{
    static readonly Color going = new(0x10, 0x23, 0x2A), paying = new(0x44, 0x2B, 0x1A);

    [Node("bg/readySp")] Node readySp;
    [Node("bg/iconbg/icon")] UISprite m_icon;
    [Node("bg/BtnNode")] protected UISprite m_btn;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;

    protected TaskVo m_data = null!;

    protected abstract Node[] Rewards { get; }

    /// <summary>What the tutorial points at.</summary>
    public UIWidget GetGuideArea() => m_btn;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_protoid;

    public override void SetData(object data)
    {
        m_data = (TaskVo)data;
        base.SetData(data);
    }

    protected override void registEvent() => m_btn.Node.OnClick(onClickItem);

    protected override void initCell()
    {
        readySp.Active = m_data.p_state == TASK_STATE.UNRECEIVED;
        m_icon.SpriteName = m_data.p_IconSp;
        (m_btn.SpriteName, m_btnLb.Text, m_btnLb.OutlineColor) = m_data switch
        {
            { p_state: not TASK_STATE.UNFINISH } => ("anniu_3", Text("TASK_COMPLETE_STR"), paying),
            { p_jumpid: 0 } => ("anniu_1", Text("TASK_NORMAL_STR"), going),
            _ => ("anniu_2", Text("TASK_GOTO_STR"), going),
        };
        foreach (var (i, slot) in Rewards.Index())
        {
            slot.Active = i < m_data.p_rewards.Count;
            if (!slot.Active) continue;
            var reward = m_data.p_rewards[i].list;
            slot.Child("icon").Get<UISprite>()!.SpriteName = ItemUtil.getSmallIconPath(reward[0]);
            slot.Child("Label").Get<UILabel>()!.Text = $"{reward[1]}";
        }
    }

    protected abstract void Claim();

    void onClickItem()
    {
        switch (m_data.p_state)
        {
            case TASK_STATE.UNRECEIVED: Claim(); break;
            case TASK_STATE.HISTORY: FlyWordManager.Instance.showSystemTipsErrorStr(Text("TASK_HISTORYTIPS_STR")); break;
            case TASK_STATE.UNFINISH when m_data.p_jumpid == 0: FlyWordManager.Instance.showSystemTipsErrorStr(Text("TASK_NORMAL_TIPS_STR")); break;
            case TASK_STATE.UNFINISH when TaskManager.Instance.openOtherWnd(m_data.p_jumpid, []): PopWindowManager.Instance.hide(WndNameDefine.STAGETASK_WND, false); break;
        }
    }
}
