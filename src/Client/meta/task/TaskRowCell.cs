namespace Client;

/// <summary>A task in a list, with its rewards and a button. The button claims the rewards or opens the task's destination.</summary>
public abstract partial class TaskRowCell : TaskListCell
{
    const float SlideOutSeconds = 0.5f;

    protected internal static readonly Color going = new(0x10, 0x23, 0x2A), paying = new(0x44, 0x2B, 0x1A);
    static readonly Vector3 slideOutOffset = new(2000, 0, 0);

    [Node("bg/readySp")] Node readySp;
    [Node("bg/BtnNode")] protected UISprite m_btn;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;

    protected TaskVo m_data = null!;
    /// <summary>The stamp for claimed tasks. Null in rows that disappear after the claim.</summary>
    protected TaskStamp? m_stamp;

    protected abstract Node[] Rewards { get; }

    protected virtual (string Sprite, string Caption, Color Edge) Look => m_data switch
    {
        { p_state: not TASK_STATE.UNFINISH } => ("anniu_3", "TASK_COMPLETE_STR", paying),
        { p_jumpid: 0 } => ("anniu_1", "TASK_NORMAL_STR", going),
        _ => ("anniu_2", "TASK_GOTO_STR", going),
    };

    public UIWidget GetGuideArea() => m_btn;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_protoid;

    public override void SetData(object data)
    {
        if (m_data?.p_protoid != ((TaskVo)data).p_protoid) m_stamp?.End();
        m_data = (TaskVo)data;
        Node.Get<UITweenPosition>()?.Stop();
        base.SetData(data);
    }

    protected override void registEvent() => m_btn.Node.OnClick(onClickItem);

    protected override void initCell()
    {
        readySp.Active = m_data.p_state == TASK_STATE.UNRECEIVED;
        var (sprite, caption, edge) = Look;
        m_btn.SpriteName = sprite;
        m_btnLb.Text = Text(caption);
        m_btnLb.OutlineColor = edge;
        foreach (var (i, slot) in Rewards.Index())
        {
            slot.Active = i < m_data.p_rewards.Count;
            if (!slot.Active) continue;
            var reward = m_data.p_rewards[i].list;
            slot.Child("icon").Get<UISprite>()!.SpriteName = ItemUtil.getSmallIconPath(reward[0]);
            slot.Child("Label").Get<UILabel>()!.Text = NumberTexts.Of(reward[1]);
            TipsManager.Instance.ShowItemTipOnTouch(slot, reward[0]);
        }
    }

    /// <summary>Slides the row out, and then moves it back to its place, because the list reuses the row for the next task.</summary>
    protected void Leave(Action? completed = null)
    {
        var position = Node.LocalPosition;
        var tween = UIUtils.addpositionTween(Node, 0, 0, TweenMethod.Linear, SlideOutSeconds, position, position + slideOutOffset, false);
        tween.SetFinished(() =>
        {
            Node.LocalPosition = position;
            completed?.Invoke();
        });
    }

    protected abstract void Claim();

    protected virtual void ShowError(string key) => NotifyError(key);

    protected virtual void onClickItem()
    {
        if (IsLeaving) return;
        switch (m_data.p_state)
        {
            case TASK_STATE.UNRECEIVED: Claim(); break;
            case TASK_STATE.HISTORY: ShowError("TASK_HISTORYTIPS_STR"); break;
            case TASK_STATE.UNFINISH when m_data.p_jumpid == 0: ShowError("TASK_NORMAL_TIPS_STR"); break;
            case TASK_STATE.UNFINISH: Go(m_data.p_jumpid); break;
        }
    }
}

/// <summary>The stamp animation on a claimed task. The rewards are shown afterwards, even if the row is gone by then.</summary>
public sealed class TaskStamp : WoxComponent
{
    QorPlayAnimtion fallAnimation = null!;
    Action? show;

    public bool IsFalling => show is not null;

    /// <param name="after">Shows the task's rewards when the animation has ended.</param>
    public void Fall(Action after)
    {
        End();
        show = after;
        SoundManager.Instance.playUIEffectSound(TaskManager.RewardSound);
        Node.Active = true;
        fallAnimation.PlayAndReset("CompleteSp", End);
    }

    /// <summary>Ends the animation early and shows the rewards, for example when the row is reused.</summary>
    public void End()
    {
        if (show is not { } after) return;
        show = null;
        fallAnimation.Stop(true);
        after();
    }

    protected override void onCreated()
    {
        fallAnimation = Node.GetOrAdd<QorPlayAnimtion>();
        AtEnd(() =>
        {
            if (Global.isSessionOpen) End();
        });
    }
}

/// <summary>A row in a task list. Rows fade in one after the other, and slide out when their task is removed.</summary>
public abstract partial class TaskListCell : NewQorBaseCell
{
    [Node] protected Node bg;

    /// <summary>Called when the exit animation of the row has ended.</summary>
    public Action? OnLeaveEnd;

    /// <summary>The delay, in seconds, between the fade-in of a row and that of the row below it.</summary>
    protected virtual float RowDelay => 0.1f;

    /// <summary>Whether the row is still visible although its task has been removed. The row's buttons are disabled during this time.</summary>
    public virtual bool IsLeaving => false;

    public virtual void BeginLeaving() { }

    public override void SetData(object data)
    {
        FinishAppearing();
        base.SetData(data);
    }

    public override void OnCellPosFinish(int showindex) => Appear(showindex);

    protected void Appear(int showindex, Action? finished = null) => FadeIn(bg.Get<UIWidget>()!, showindex * RowDelay, finished);

    /// <summary>
    /// Opens the task's destination, such as a window or a building. Closes the current window, unless the current window is the destination.
    /// </summary>
    protected void Go(int jump, params object?[] list)
    {
        if (TaskManager.Instance.openOtherWnd(jump, list) && quest_goto_proto.Instance.FindById(jump)?.type != (int)TASK_JUMPTYPE.STAGETASK_INFO) MakeRoom();
    }

    /// <summary>Closes the windows that would cover the task's destination.</summary>
    protected virtual void MakeRoom()
    {
        if (Node.GetInParents<BaseWnd>() is { } window) PopWindowManager.Instance.SuspendWindows(window.MyWndname);
    }
}
