/*
 * Deals the heroes of one group as cards, then offers the group for gold or for money. OnArguments
 * looks up the price, initWnd deals the cards and starts the opening animation, and its callback
 * lets OnUpdate turn the cards one by one, or turns all of them if the group was seen before. The
 * buy and close buttons appear only after that. A purchase only sends a request; the window closes
 * when an event reports the result.
 */
namespace Client;

/// <summary>Shows a group of heroes that the player has invited, and lets the player buy the whole group.</summary>
[Template("Recruit/recruitRewardWnd")]
public sealed partial class RecruitRewardWnd : BaseWnd
{
    enum BarFiveDrawWndActionStep { NULL = 0, SHOW_CELL_IN = 1, SHOW_HERO_CELL = 2, SHOW_HERO_FIN = 3 }

    [Argument] int m_type;
    [Argument] int m_index;
    /// <summary>
    /// True for a group whose state is Overdue. It is then sold through its chargeid, and the
    /// history label replaces the remaining time.
    /// </summary>
    [Argument] bool m_isuseMoney;
    [Argument] List<int> m_protolist;
    [Argument] Func<string>? m_TimeFunc;
    /// <summary>
    /// True directly after the invitation: the cards start face down and turn one after the other.
    /// </summary>
    [Argument] bool m_first;
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("BarFiveDrawCell")] Node m_fivedrawcellGo;
    [Node("shownode")] Node m_showform;
    [Node("shownode/bgnode/bgtexture")] Node m_bgBtn;
    [Node("shownode/actionpos")] Node m_heroactionposform;
    [Node("shownode/firstnode")] Node m_firstnode;
    [Node("shownode/action")] Node m_actionform;
    [Node("shownode/action/CloseBtn")] Node m_CloseBtn;
    [Node("shownode/action/BuyNode/BuyBtn")] Node m_BuyBtn;
    [Node("shownode/action/BuyNode/Label")] UILabel m_timeLb;
    [Node("shownode/action/HistoryLb")] UILabel m_HistoryLb;
    [Node("shownode/action/BuyNode/BuyBtn/MoneyNode")] Node m_moneyGo;
    [Node("shownode/action/BuyNode/BuyBtn/MoneyNode/valueLb")] UILabel m_moneyLb;
    [Node("shownode/action/BuyNode/BuyBtn/PayGoldNode")] Node m_goldGo;
    [Node("shownode/action/BuyNode/BuyBtn/PayGoldNode/valueLb")] PriceLabel m_goldLb;
    [Node("shownode/action/BuyNode/BuyBtn/PayGoldNode/PayNode")] Node m_payGo;

    pre_recruit_charge_protoItem? m_proto;
    recharge_protoItem? chargeproto;
    BarFiveDrawWndActionStep m_stepIndex;
    QorPlayAnimtion m_playAnim = null!;

    /// <summary>The price in gold of a group of heroes that is normally sold for money. 0 if the group cannot be bought with gold.</summary>
    int PayGold => chargeproto?.marlusegoldnum ?? 0;

    /// <summary>
    /// Without m_isuseMoney the price is always in gold. With it, a marlusegoldnum of 60 means 60
    /// gold, and 0 means a payment with money.
    /// </summary>
    bool PaysWithGold => !m_isuseMoney || PayGold > 0;

    int Price => m_isuseMoney ? PayGold : m_proto?.gold ?? 0;

    CardRow Cards => field ??= new(OnHeroShowEnd);

    protected override void OnArguments()
    {
        // The key joins type and index, so type 2 and index 1 give "2_1".
        m_proto = pre_recruit_charge_proto.Instance.Find($"{m_type}_{m_index}");
        // Without a row or a positive chargeid there is no product, which makes PayGold 0.
        chargeproto = m_proto is { chargeid: > 0 } ? ChargeManager.Instance.getChargeProto(m_proto.chargeid) : null;
    }

    protected override void init()
    {
        m_playAnim = Node.Add<QorPlayAnimtion>();
        m_fivedrawcellGo.Active = m_showform.Active = m_HistoryLb.Node.Active = false;
        m_hadbackfunc = true;
        m_firstnode.GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);
    }

    protected override void registEvent()
    {
        m_CloseBtn.OnClick(Hide);
        m_BuyBtn.OnClick(onClickBuy);
        m_bgBtn.OnClick(onClickBg);
        Subscribe(Event.UPDATE_GIFT, charges =>
        {
            // The event carries the charges that changed, so only this group's own chargeid closes
            // the window.
            if (m_proto is { } pack && charges.Contains(pack.chargeid)) CloseWnd(false);
        });
        Subscribe(Event.RECRUIT_BUYSUCCESS, () => CloseWnd(false));
        Subscribe(Event.RECRUIT_BTNUPDATE, (type, group) =>
        {
            // Closes the window when the time to buy this group for its normal gold price runs
            // out. With m_isuseMoney the group was already overdue on opening.
            if (m_isuseMoney || type != m_type || group.index != m_index || (RecruitState)group.status != RecruitState.Overdue) return;
            Notify("RECRUIT_TIPS_HISTORY");
            CloseWnd(false);
        });
    }

    protected override void initWnd()
    {
        // Removes the cards of the previous showing and resets the turning position before new
        // ones are dealt.
        Cards.Clear();
        m_actionform.Active = false;
        GoToShowHeroCell();
        UpdateBuyBtn();
    }

    protected override void OnUpdate()
    {
        if (!getIsInit()) return;
        // Waits for the opening animation. OnHeroShowEnd moves on to SHOW_HERO_FIN, which stops
        // these calls; otherwise the row would report its end again and again.
        if (m_first && m_stepIndex == BarFiveDrawWndActionStep.SHOW_HERO_CELL) Cards.Advance(World.Clock.Delta, true);
        if (m_TimeFunc is not null && !m_isuseMoney) m_timeLb.Text = Text("RECRUIT_LEFTTIME_STR", m_TimeFunc());
    }

    protected override void onClickBackFunc()
    {
        // Going back works only once the buttons are visible, so the cards cannot be skipped this
        // way.
        if (m_actionform.Active) Hide();
    }

    void GoToShowHeroCell()
    {
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_CELL_IN;
        m_showform.Active = true;
        Cards.Deal(m_heroactionposform, m_fivedrawcellGo, heroCard, m_protolist, GuideListManager.Instance.is_havenewPorto, m_first);
        m_playAnim.PlayAndReset("BarFiveDrawWnd", () =>
        {
            m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_CELL;
            // Cards of a known group are dealt face up and OnUpdate does not advance them, so the
            // buttons must be shown from here.
            if (!m_first) onClickBg();
        });
    }

    void OnHeroShowEnd()
    {
        m_stepIndex = BarFiveDrawWndActionStep.SHOW_HERO_FIN;
        m_actionform.Active = true;
    }

    void onClickBg()
    {
        Cards.TurnAll();
        m_actionform.Active = true;
    }

    void UpdateBuyBtn()
    {
        m_moneyGo.Active = !PaysWithGold;
        m_goldGo.Active = PaysWithGold;
        // Lies inside the gold node, so it is only visible when a group sold for money is paid for
        // with gold.
        m_payGo.Active = m_isuseMoney;
        (m_timeLb.Node.Active, m_HistoryLb.Node.Active) = (!m_isuseMoney, m_isuseMoney);
        if (!PaysWithGold)
        {
            m_moneyLb.Text = ChargeManager.Instance.getDefaultPrice(chargeproto);
            return;
        }
        if (m_isuseMoney) m_goldLb.ShowProduct(Price);
        else m_goldLb.Show(ResourceTypeDefine.GOLD, Price);
    }

    void onClickBuy()
    {
        if (!PaysWithGold)
        {
            ChargeManager.Instance.doCharge(m_proto?.chargeid ?? 0, null, null);
            return;
        }
        // Gold is spent only after the player confirms. Both the text and the request depend on
        // whether the group is overdue.
        DialogManager.Instance.AskBeforePaying(Price, () =>
        {
            if (m_isuseMoney) RecruitManager.Instance.send_pre_recruit_charge_gold_buy_c2s((byte)m_type, (byte)m_index);
            else RecruitManager.Instance.send_pre_recruit_buy_c2s((byte)m_type, (byte)m_index);
        }, Text(m_isuseMoney ? "RECRUT_PAYADDREWARD_STR" : "RECRUT_ADDREWARD_STR", Price));
    }
}
