namespace Client;

/// <summary>A hero's request. Shows the player's progress, and how helping or refusing would change the hero's trust.</summary>
[Template("Task/HeroTaskCell")]
public sealed partial class HeroTaskCell : TaskListCell
{
    const float FlyTime = 0.8f, FlyHeight = 50;
    /// <summary>
    /// The time, in seconds, for which clicks are ignored after a row has disappeared. The rows below it move up, so the second click of a double
    /// click would hit the wrong row.
    /// </summary>
    const float ClickPause = 0.5f;

    /// <summary>The position of the text that shows how much trust the player has lost. Used if the request has failed.</summary>
    static readonly Vector3 m_pos1 = new(-284, -46, 0);
    /// <summary>
    /// The position of the text that shows how much trust the player would lose by refusing or failing the request. Used while the request is open.
    /// </summary>
    static readonly Vector3 m_pos2 = new(63, -46, 0);

    static readonly Color normalredColor = new(238, 86, 86), normalblueColor = new(56, 196, 255);

    [Node("bg/readySp")] Node m_readySp;
    [Node("bg/CellPos")] Node m_cellPos;
    [Node("bg/nameLb")] UILabel m_nameLb;
    [Node("bg/desLb")] UILabel m_desLb;
    [Node("bg/TimeLb")] UILabel m_timeLb;
    [Node("bg/Acceptnode")] Node m_acceptnode;
    [Node("bg/Acceptnode/0/Label")] UILabel m_addLb;
    [Node("bg/Acceptnode/1")] Node m_reward;
    [Node("bg/Acceptnode/1/icon")] UISprite m_rewardSp;
    [Node("bg/Acceptnode/1/Label")] UILabel m_rewardLb;
    [Node("bg/Refusenode")] Node m_refusenode;
    [Node("bg/Refusenode/Label")] UILabel m_priceLb;
    [Node("bg/Refusenode/0/Label")] UILabel m_subLb;
    [Node("bg/BtnNode")] Node m_btnNode;
    [Node("bg/BtnNode/AcceptBtn")] Node m_acceptBtn;
    [Node("bg/BtnNode/RefuseBtn")] Node m_refuseBtn;
    [Node("bg/CompleteNode")] Node m_completeNode;
    [Node("bg/CompleteNode/CompleteBtn")] UISprite m_completeBtn;
    [Node("bg/CompleteNode/CompleteBtn/Label")] UILabel m_completeBtnLb;
    [Node("bg/CompleteNode/Comlete/Label")] UILabel m_stateLb;
    [Node("bg/FlyGo")] Node m_flyGo;
    [Node("bg/FlyGo/Label")] UILabel m_flyLb;

    HeroTaskVo m_data = null!;
    BaseHeroCell m_heroCell = null!;
    Vector3 flyFrom;

    quest_protoItem? Row => m_data.p_protodate;

    public override object? GetData() => m_data;

    public override object? GetDataId() => m_data?.p_heroid;

    public override void SetData(object data)
    {
        m_data = (HeroTaskVo)data;
        m_flyGo.Active = false;
        base.SetData(data);
    }

    /// <summary>
    /// Whether the row is showing how the hero's trust has changed. The row of a removed request stays visible until this animation has ended.
    /// </summary>
    public override bool IsLeaving => m_flyGo.Active;

    public override void init()
    {
        m_heroCell = m_cellPos.Add<BaseHeroCell>();
        m_heroCell.p_Opentype = HeroCellOpenType.FAVOR_TASK_WND;
        m_heroCell.OnChooseCellFunc = HeroInfoManager.ShowOwnHero;
        flyFrom = m_flyGo.LocalPosition;
    }

    protected override void registEvent()
    {
        Bind(m_acceptBtn, () => TaskManager.Instance.send_hero_time_quest_accept_c2s(m_data.p_heroid));
        Bind(m_refuseBtn, AskToRefuse);
        Bind(m_completeBtn.Node, OnclickComplete);
        EverySecond(UpdateTime);
        Subscribe(Event.HEROTASK_UPDATE, UpdateState);
        Subscribe(Event.FAVOR_UPDAT, (id, favor) =>
        {
            if (id == m_data.p_heroid) ShowFavor(favor);
        });
        Subscribe(Event.HEROTASK_FAVOR, (id, rewards) =>
        {
            if (id != m_data.p_heroid) return;
            foreach (var reward in rewards) FlyWordManager.Instance.ShowFlyAndResTopChange(Node, reward.protoid, reward.count, 1, null);
        });
    }

    void AskToRefuse()
    {
        var task = m_data;
        DialogManager.Instance.AskBeforeLoss(Text("TASK_REFUSE_ASK_STR", SignedText(Row?.subfavor ?? 0)), () =>
        {
            // The request may have ended while the player was asked to confirm the refusal.
            if (TaskManager.Instance.getHeroTaskData().Contains(task)) TaskManager.Instance.send_hero_time_quest_refuse_c2s(task.p_heroid);
        });
    }

    void Bind(Node button, Action act) => button.OnClick(() =>
    {
        if (!IsLeaving && World.Clock.Time - TaskManager.Instance.LastHeroTaskRemoval >= ClickPause) act();
    });

    protected override void initCell()
    {
        (m_nameLb.Text, m_desLb.Text) = (Text(Row?.collect_name), Text(Row?.word_description));
        (m_addLb.Text, m_subLb.Text) = ($"+{Row?.addfavor ?? 0}", SignedText(Row?.subfavor ?? 0));
        m_reward.Active = Row?.reward is [{ list: [_, _, ..] }, ..];
        if (m_reward.Active) ShowReward(Row!.reward[0].list);
        UpdateTime();
        UpdateState();
    }

    void ShowReward(List<int> reward)
    {
        (m_rewardSp.SpriteName, m_rewardLb.Text) = (ItemUtil.getSmallIconPath(reward[0]), $"{reward[1]}");
        TipsManager.Instance.ShowItemTipOnTouch(m_reward, reward[0]);
    }

    void UpdateTime() => m_timeLb.Text = Text("TASK_LIMITTIME_STR", m_data.getLimitTime());

    /// <summary>Shows the state of the request. Also updates the hero's cell, which has a mark while the request is running.</summary>
    void UpdateState()
    {
        var hero = HeroListManager.Instance.getHeroDataById(m_data.p_heroid);
        m_cellPos.Active = hero is not null;
        // Only updates the hero's cell if it is visible. While the window is closing, the cell may not have been initialized.
        if (hero is not null && m_cellPos.ActiveInHierarchy) m_heroCell.SetData(hero);
        var isFailed = m_data is { IsOver: true, IsInTime: false };
        (m_completeNode.Active, m_btnNode.Active) = (m_data.p_accepttag, !m_data.p_accepttag);
        m_timeLb.Node.Active = !m_data.IsOver;
        (m_acceptnode.Active, m_refusenode.Active) = (!isFailed, !m_data.IsOver || isFailed);
        (m_refusenode.LocalPosition, m_priceLb.Text) = isFailed ? (m_pos1, Text("FAVOR_TITLE_STR")) : (m_pos2, Text("TASK_REFUSEDES_STR"));
        m_readySp.Active = m_data.IsOver && !isFailed;
        (m_completeBtn.SpriteName, m_completeBtnLb.Text) =
            m_data.IsOver ? ("anniu_3", Text(isFailed ? "TASK_CLOSE_STR" : "TASK_COMPLETE_STR"))
            : Row?.jump_id is null or 0 ? ("anniu_1", Text("TASK_NORMAL_STR")) : ("anniu_2", Text("TASK_GOTO_STR"));
        (m_stateLb.Text, m_stateLb.Color) = m_data switch
        {
            { IsOver: false } => (Text("COMMON_FENHAO_STR", m_data.p_curvalue, Row?.maxval ?? 0), normalredColor),
            _ => isFailed ? (Text("TASK_FAILED_STR"), normalredColor) : (Text("TASK_SUCCESS_STR"), normalblueColor),
        };
    }

    void OnclickComplete()
    {
        if (m_data.IsOver) TaskManager.Instance.send_hero_time_quest_close_c2s(m_data.p_heroid);
        else Go(Row?.jump_id ?? 0, HeroListManager.Instance.getHeroDataById(m_data.p_heroid));
    }

    /// <summary>Shows the change of trust. Gains float up, losses float down.</summary>
    void ShowFavor(int change)
    {
        m_flyGo.Active = true;
        m_flyLb.Text = SignedText(change);
        UIUtils.addpositionTween(m_flyGo, 0, 0, TweenMethod.Linear, FlyTime, flyFrom, flyFrom with { Y = change > 0 ? FlyHeight : -FlyHeight }, false).SetFinished(() =>
        {
            m_flyGo.Active = false;
            OnLeaveEnd?.Invoke();
        });
    }

    static string SignedText(int number) => number > 0 ? $"+{number}" : $"{number}";
}
