namespace Client;

/// <summary>Repeats a level that was won before, without playing it.</summary>
public sealed partial class ExploreSweepWnd : BaseWnd
{
    /// <summary>The animation advances by this time, in seconds, in each frame, however long the frame takes.</summary>
    const float FrameStep = 0.0666f;
    const float m_InterTime = 0.1f, m_waitNextTime = 0.1f;

    [Argument] int m_levelId;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Node("shownode/respos/itemRes")] Node itemRes;
    [Node("shownode/respos/staminaRes")] Node staminaRes;
    [Node("shownode/tipLb")] UILabel tipLb;
    [Node("shownode/rewardstrLb")] UILabel rewardstrLb;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/sweepBtn")] Node sweepBtn;
    [Node("shownode/sweepBtn/btnLb")] UILabel btnLb;
    [Node("shownode/sweepBtn/cost/physp")] Node physp;
    [Node("shownode/sweepBtn/cost/phyLb")] PriceLabel phyLb;
    [Node("shownode/sweepBtn/cost/costsp")] UISprite costsp;
    [Node("shownode/sweepBtn/cost/costLb")] PriceLabel costLb;

    readonly StepList m_steps = new();
    SweepCost cost;
    Queue<rw> m_rewards = [];
    bool hasPendingRewards;
    /// <summary>Whether the player has swept the level since opening the window. Until then, the window shows the possible rewards.</summary>
    bool hasSwept;

    public override void SetFrame(Template frame) => AddFrame(frame, "EXPLORE_SWEEP_STR").SiblingIndex = 0;

    protected override void OnArguments() =>
        cost = SweepCost.Of(explore_section_proto.Instance.FindById(m_levelId) ?? throw new InvalidDataException($"There is no level {m_levelId}"));

    protected override void onInitLoadCompleted()
    {
        m_grid.InitWith<BoxSuccessCell>(cell =>
        {
            cell.p_itemcellGo = itemCell;
            cell.p_rolecellGo = heroCell;
            cell.p_circuitcellGo = circuitCell;
        });
        itemRes.Add<TopTitleCell>().setResType(cost.Item, true, false, false);
        staminaRes.Add<TopTitleCell>().setResType(ResourceTypeDefine.PHYSICAL, true, false, false);
    }

    protected override void registEvent()
    {
        sweepBtn.OnClick(() =>
        {
            if (!hasPendingRewards) ExploreManager.Instance.send_explore_sweep_c2s(m_levelId);
        });
        Subscribe(Event.EXPLORE_SWEEP_SUC, answer =>
        {
            if (answer.section == m_levelId) OnRewardsReceived(answer.rewards);
        });
    }

    protected override void initWnd()
    {
        physp.GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.PHYSICAL, 0, true);
        costsp.SpriteName = ItemUtil.getSmallIconPath(cost.Item);
        costLb.Show(cost.Item, cost.Items);
        phyLb.Show(ResourceTypeDefine.PHYSICAL, cost.Stamina);
        if (!hasSwept)
            m_grid.SetData([.. ItemRow.Items(explore_section_proto.Instance.FindById(m_levelId)!.rewards).Select(static item => new BoxSucCellVo(item))]);
    }

    // Shows the rewards one by one. If the next sweep's rewards arrive before all are shown, the remaining ones appear immediately.

    void OnRewardsReceived(rw[] rewards)
    {
        if (!m_steps.IsWaiting)
        {
            ShowRewards(rewards);
            return;
        }
        m_steps.Clear();
        while (m_rewards.TryDequeue(out var reward)) AddReward(reward);
        hasPendingRewards = true;
        m_steps.After(m_waitNextTime, () => ShowRewards(rewards));
    }

    void ShowRewards(rw[] rewards)
    {
        m_rewards = new(rewards);
        hasPendingRewards = false;
        hasSwept = true;
        rewardstrLb.Text = Text("EXPLORE_SWEEP_REWARD_STR");
        m_grid.SetData([]);
        m_steps.After(m_InterTime, ShowNext);
    }

    void ShowNext()
    {
        if (!m_rewards.TryDequeue(out var reward)) return;
        AddReward(reward);
        m_steps.After(m_InterTime, ShowNext);
    }

    void AddReward(rw reward) => m_grid.AddData(new BoxSucCellVo(ItemRow.Item(reward.protoid, reward.count)), isfollow: true);

    protected override void OnUpdate() => m_steps.Advance(FrameStep);
}
