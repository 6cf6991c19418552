namespace Client;

/// <summary>Shows the rewards for spending gold during the event.</summary>
public sealed partial class AccCostWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("RightNode/titleLb")] UILabel m_titleLb;
    [Node("RightNode/timeLb")] UILabel m_timeLb;
    [Node("RightNode/bg2/acccostLb")] UILabel m_acccostLb;
    [Node("RightNode/closeBtn")] Node closeBtn;
    [Node("RightNode/claimAllBtn")] Node claimAllBtn;
    [Node("RightNode/InfoNode/Node")] QorGridList m_grid;

    AccCostData m_data = null!;

    protected override void OnArguments() => m_data = AccCostManager.Instance.GetData();

    protected override void init() => (m_closeBtn, m_claimAllBtn) = (closeBtn, claimAllBtn);

    protected override void onInitLoadCompleted() => m_grid.InitWith<AccCostCell>(cell => cell.setItemCell(m_itemcellGo));

    protected override void registEvent()
    {
        Subscribe(Event.ACC_COST_UPDATE, ShowCost);
        Subscribe(Event.ACC_COST_ADD_REVERD, cost =>
        {
            (m_grid.GetCellById(cost) as AccCostCell)?.UpdateState();
            ShowClaimAllButton(Claims);
        });
        Subscribe(Event.ACC_COST_END, ShowEndMessage);
    }

    protected override void initWnd()
    {
        m_timeLb.Text = RebatePeriod.Format(m_data.p_start_timestamp, m_data.p_end_timestamp);
        m_grid.SetData([.. m_data.p_rewards]);
        ShowCost();
    }

    void ShowCost()
    {
        m_acccostLb.Text = Text("ACCCOST_SELF_COST_STR", NumberTexts.Of(m_data.p_acc_cost));
        foreach (var cell in m_grid.GetAllCells().OfType<AccCostCell>()) cell.UpdateState();
        ShowClaimAllButton(Claims);
    }

    IEnumerable<Action> Claims() => m_data.p_rewards.Where(static row => AccCostManager.Instance.GetAccCost() >= row.cost && !AccCostManager.Instance.GetHadReward(row.cost))
        .Select(static row => (Action)(() => AccCostManager.Instance.send_acc_cost_recv_c2s(row.cost)));

    void ShowEndMessage() => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text("ACCCOST_END_TIP_STR"),
        IsShowcloseBtn = false,
        showBtnType = DialogShowBtnType.ONE,
        btnMidFunc = _ => Hide(),
    });
}

/// <summary>A row in the list: an amount of gold that the player has to spend, and the rewards for spending it.</summary>
[Template("AccCost/AccCostWnd", "RightNode/InfoNode/CellGo")]
public sealed partial class AccCostCell : QorBaseCell
{
    const int RewardStep = -122;

    [Node] Node bg;
    [Node("bg/rimSp")] Node rim;
    [Node("bg/nameLb")] UILabel m_titleLb;
    [Node("bg/BtnNode")] Node m_btn;
    [Node("bg/BtnNode/Label")] UILabel m_btnLb;
    [Node("bg/BtnNode/Effect")] UIEffect m_effect;
    [Node("bg/UnCondition")] Node m_farGo;
    [Node("bg/UnCondition/unconditionLb")] UILabel m_farLb;
    [Node("bg/CompleteSp")] Node m_stampGo;
    [Node("bg/ItemNode")] Node m_itemNode;

    readonly List<BaseItemCell> m_Itemcells = [];
    readonly Queue<BaseItemCell> m_recycleCells = [];
    Template m_itemcellGo = null!;
    acc_cost_reward? m_data;
    bool m_isInit;

    public void setItemCell(Template itemCell) => m_itemcellGo = itemCell;

    public override object? GetData() => m_data;
    public override object? GetDataId() => m_data?.cost;

    public override void SetData(object data)
    {
        m_data = (acc_cost_reward)data;
        if (!m_isInit) init();
        m_titleLb.Text = Text("ACCCOST_INFOCOST_STR", NumberTexts.Of(m_data.cost));
        ShowRewards(ItemRow.Items(m_data.rewards));
        UpdateState();
    }

    void init()
    {
        m_isInit = true;
        bg.GetOrAdd<QorDragScrollView>();
        (m_btnLb.Text, m_farLb.Text) = (Text("TASK_COMPLETE_STR"), Text("LIMIT_ADVENTURE_UNCONDITION_STR"));
        m_btn.OnClick(() => AccCostManager.Instance.send_acc_cost_recv_c2s(m_data!.cost));
    }

    void ShowRewards(List<ItemVo> rewards)
    {
        foreach (var cell in m_Itemcells)
        {
            cell.Node.Active = false;
            m_recycleCells.Enqueue(cell);
        }
        m_Itemcells.Clear();
        foreach (var (i, reward) in rewards.Index())
        {
            var cell = m_recycleCells.TryDequeue(out var used) ? used : m_itemcellGo.Create(m_itemNode).Add<BaseItemCell>();
            cell.Node.Active = true;
            cell.Node.LocalPosition = new(RewardStep * i, 0, 0);
            cell.SetData(reward);
            m_Itemcells.Add(cell);
        }
    }

    public void UpdateState()
    {
        if (m_data is null) return;
        var (isReached, isClaimed) = (AccCostManager.Instance.GetAccCost() >= m_data.cost, AccCostManager.Instance.GetHadReward(m_data.cost));
        (m_farGo.Active, m_stampGo.Active) = (!isReached, isReached && isClaimed);
        rim.Active = m_btn.Active = m_effect.Node.Active = isReached && !isClaimed;
        if (m_btn.Active) m_effect.play();
    }
}
