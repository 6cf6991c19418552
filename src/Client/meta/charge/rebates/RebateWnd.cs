namespace Client;

public abstract partial class RebateWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] protected Template m_itemcellGo;
    [Node("LeftNode/tipsLb")] UILabel m_tipsLb;
    [Node("LeftNode/ChargeBtn")] Node m_chargeBtn;
    [Node("LeftNode/ChargeBtn/Label")] UILabel m_chanegBtnLb;
    [Node("RightNode/titleLb")] UILabel m_titleLb;
    [Node("RightNode/timeLb")] UILabel m_durationLb;
    [Node("RightNode/closeBtn")] Node closeBtn;
    [Node("RightNode/claimAllBtn")] Node claimAllBtn;
    [Node("InfoNode/Node")] protected QorGridList m_grid;
    [Node("InfoNode/CellGo")] Node m_FeedbackCellGo;

    Func<IEnumerable<Action>> claims = static () => [];

    protected abstract (string Title, string Tips) Keys { get; }
    protected abstract (int Start, int End) Time { get; }

    protected abstract void ShowRows();

    protected override void init()
    {
        (m_closeBtn, m_claimAllBtn) = (closeBtn, claimAllBtn);
        m_FeedbackCellGo.Active = false;
    }

    protected override void initFixLb()
    {
        (m_titleLb.Text, m_tipsLb.Text) = (Text(Keys.Title), Text(Keys.Tips));
        m_chanegBtnLb.Text = Text(ChargeManager.Instance.OpenDocharge() ? "FIRSTCHARGE_BTNDES_STR" : "FIRSTCHARGE_PACKS_STR");
    }

    protected override void registEvent() => m_chargeBtn.OnClick(ChargeManager.OpenShop);

    protected override void initWnd()
    {
        ShowRows();
        m_durationLb.Text = RebatePeriod.Format(Time.Start, Time.End);
    }

    protected void Show<T>(T[]? tiers, Func<T, bool> isReached, Func<T, bool> isClaimed, Action<T> claim) where T : notnull
    {
        tiers ??= [];
        var ready = tiers.Where(tier => isReached(tier) && !isClaimed(tier));
        m_grid.SetData([.. ready, .. tiers.Where(tier => !isReached(tier)), .. tiers.Reverse().Where(tier => isReached(tier) && isClaimed(tier))]);
        claims = () => ready.Select(tier => (Action)(() => claim(tier)));
        ShowClaimAllButton(claims);
    }

    /// <summary>
    /// Slides a claimed row out before the list changes. If the row is out of view, or if another row is still sliding, the list changes immediately.
    /// </summary>
    protected void SlideOut(int id, Action<RebateCell> end)
    {
        ShowClaimAllButton(claims);
        if (m_grid.GetCellById(id) is RebateCell cell && !m_grid.GetAllCells().OfType<RebateCell>().Any(static row => row.IsSliding))
            cell.PlayerChangeTween(() => end(cell));
        else ShowRows();
    }
}

/// <summary>Rebates for the total of all purchases.</summary>
public sealed partial class ChargeFeedbackWnd : RebateWnd
{
    [Node("LeftNode/totalLb")] UILabel m_totalLb;

    FeedbackData m_data = null!;

    protected override (string, string) Keys => ("CHARGEBACK_TITLE_STR", "CHARGEBACK_TIPS_STR");
    protected override (int, int) Time => (m_data.start_timestamp, m_data.end_timestamp);

    protected override void OnArguments() => m_data = ChargeFeedbackManager.Instance.getFeedData();

    protected override void onInitLoadCompleted() => m_grid.InitWith<ChargeFeedbackCell>(cell => cell.setItemCell(m_itemcellGo));

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.CHARGEFEED_UPDATESCORE, ShowRows);
        Subscribe(Event.CHARGEFEED_UPDATERECVED, score => SlideOut(score, _ => ShowRows()));
    }

    protected override void ShowRows()
    {
        m_totalLb.Text = Text("FEEDBACK_SCORE_STR", NumberTexts.Of(m_data.score));
        Show(m_data.rewards, tier => tier.score <= m_data.score, static tier => ChargeFeedbackManager.Instance.HadReward(tier.score),
            static tier => ChargeFeedbackManager.Instance.send_acc_charge_recv_c2s(tier.score));
    }
}

/// <summary>Rebates for single products.</summary>
public sealed partial class ChargeOnceBackWnd : RebateWnd
{
    SingleFeedData m_data = null!;

    protected override (string, string) Keys => ("ACTIVITY_NAME_KEY_12", "SINGLECHARGEBACK_TIPS_STR");
    protected override (int, int) Time => (m_data.start_timestamp, m_data.end_timestamp);

    protected override void OnArguments() => m_data = ChargeFeedbackManager.Instance.getsingleFeedData();

    protected override void onInitLoadCompleted() => m_grid.InitWith<ChargeOnceBackCell>(cell => cell.setItemCell(m_itemcellGo));

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.CHARGESINGLE_RECVED, ShowRows);
        Subscribe(Event.CHARGESINGLE_REWARD, chargeid => SlideOut(chargeid, MoveToEnd));
    }

    protected override void ShowRows() => Show(m_data.rewards, static tier => ChargeFeedbackManager.Instance.HadSingleChargeData(tier.chargeid),
        static tier => ChargeFeedbackManager.Instance.HadSingleHistory(tier.chargeid), static tier => ChargeFeedbackManager.Instance.send_single_charge_recv_c2s(tier.chargeid));

    /// <summary>Moves the claimed row to the end of the list. Does not sort the whole list again, so that all other rows keep their order.</summary>
    void MoveToEnd(RebateCell cell)
    {
        var tier = cell.GetData()!;
        m_grid.RemoveCellByData(tier);
        m_grid.AddData(tier, false);
    }
}
