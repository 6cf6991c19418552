namespace Client;

/// <summary>A task in a list, with what it pays and one button, which leads there or claims.</summary>
public abstract class TaskRowCell : NewQorBaseCell
{
    const float Hidden = 1 / 255f, FadeTime = 0.25f;

    static readonly Color going = new(0x10, 0x23, 0x2A), paying = new(0x44, 0x2B, 0x1A);

    protected TaskVo m_data = null!;

    protected abstract Node Body { get; }
    protected abstract Node Ready { get; }
    protected abstract UISprite Button { get; }
    protected abstract UILabel ButtonLabel { get; }
    protected abstract Node[] Rewards { get; }

    /// <summary>How much later each row of a list appears than the one above.</summary>
    protected abstract float RowDelay { get; }

    /// <summary>What the tutorial points at.</summary>
    public UIWidget GetGuideArea() => Button;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_protoid;

    public override void SetData(object data)
    {
        m_data = (TaskVo)data;
        StopDelayCall();
        if (is_init) Show();
        base.SetData(data);
    }

    protected override void registEvent() => Button.Node.OnClick(onClickItem);

    protected override void initCell()
    {
        Ready.Active = m_data.p_state == TASK_STATE.UNRECEIVED;
        (Button.SpriteName, ButtonLabel.Text, ButtonLabel.OutlineColor) = m_data switch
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

    /// <summary>The rows come in one after the other.</summary>
    protected void Appear(int showindex)
    {
        Body.Get<UIWidget>()!.Alpha = Hidden;
        DelayCall(showindex * RowDelay, () => UIUtils.addAlphaTween(Body, 0, 0, FadeTime, Hidden, 1, true, TweenMethod.Linear, TweenStyle.Once));
    }

    protected abstract void Claim();

    protected static string Text(string key, params object?[] parameters) => LanguageManager.Instance.getLanStr(key, parameters);

    void Show()
    {
        Body.Get<UITweenAlpha>()?.Destroy();
        Body.Get<UIWidget>()!.Alpha = 1;
    }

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
