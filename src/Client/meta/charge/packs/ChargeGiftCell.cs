/*
 * Draws one shop pack in a cell and reacts to clicks on it. SetData runs init the first time,
 * stores the pack and calls updatecell, which fills in name, icon, price and limit and ends with
 * UpdateTimeDetail. A timer set in init repeats UpdateTimeDetail, so the remaining time and the
 * reason that blocks a purchase stay current. A click goes to the action from AddAction unless the
 * pack is bought out or over.
 */
namespace Client;

/// <summary>A pack in the shop with its price and remaining time. Clicking shows its contents.</summary>
[Template("Mall/ParcelCell")]
public sealed partial class ChargeGiftCell : QorBaseCell
{
    [Node] Node bg;
    [Node("bg/NameNode/NameLb")] UILabel m_nameLb;
    [Node("bg/HotNode")] Node m_hotNode;
    [Node("bg/Title/ActiveNode")] Node m_activeNode;
    [Node("bg/Title/ActiveNode/Label")] UILabel m_activeLb;
    [Node("bg/Title/LimitNode")] Node m_limitNode;
    [Node("bg/Title/LimitNode/Label")] UILabel m_limitLb;
    [Node("bg/IconNode/Icon")] UISprite m_iconSp;
    [Node("bg/BuyNode/GoldNode")] Node m_goldNode;
    [Node("bg/BuyNode/GoldNode/Normalprice")] Node m_goldNormal;
    [Node("bg/BuyNode/GoldNode/Normalprice/Label")] UILabel m_goldLb;
    [Node("bg/BuyNode/GoldNode/PayGold")] Node m_payGold;
    [Node("bg/BuyNode/GoldNode/PayGold/desLb")] UILabel m_payDesLb;
    [Node("bg/BuyNode/GoldNode/PayGold/Label")] UILabel m_payLb;
    [Node("bg/BuyNode/MoneyNode")] Node m_moneyNode;
    [Node("bg/BuyNode/MoneyNode/Normalprice/Label")] UILabel m_moneyLb;
    [Node("bg/CanotBuyNode")] Node m_cannot;
    [Node("bg/CanotBuyNode/Label")] UILabel m_cannotLb;

    Action<GiftVo>? m_onClickAction;
    GiftVo m_data = null!;
    GiftPack? parcel;
    bool m_init;

    /// <summary>
    /// A Max of 0 means no limit. With a Max of 3, the pack is bought out once p_goldTimes reaches
    /// 3.
    /// </summary>
    bool IsBoughtOut => parcel is { Max: > 0 } && m_data.p_goldTimes >= parcel.Max;

    /// <param name="onClick">Called for packs that can be bought now or at a later level.</param>
    public void AddAction(Action<GiftVo> onClick) => m_onClickAction = onClick;

    public override void SetData(object data)
    {
        if (data is not GiftVo pack) return;
        // The click handler and the timer must be set up only once, even if the cell is given
        // another pack later.
        if (!m_init) init();
        m_data = pack;
        updatecell();
    }

    public override object GetData() => m_data;
    public override object GetDataId() => m_data.p_chargeid;

    void init()
    {
        m_init = true;
        bg.GetOrAdd<QorDragScrollView>();
        bg.OnClick(onClickBuy);
        m_hotNode.Active = false;
        m_payDesLb.Text = Text("MALL_MARLCHARGEBTN_STR");
        EverySecond(UpdateTimeDetail);
    }

    void updatecell()
    {
        parcel = GiftPack.Of(m_data);
        // Without pack details, the cell keeps what it showed before.
        if (parcel is null) return;
        (m_nameLb.Text, m_iconSp.SpriteName) = (parcel.Name, parcel.Icon);
        var isForLevel = m_data.p_malltype == GiftType.LEVELGIFT;
        (m_moneyNode.Active, m_goldNode.Active) = (parcel.IsForMoney, !parcel.IsForMoney);
        (m_goldNormal.Active, m_payGold.Active) = (isForLevel, !isForLevel);
        // Fills all three price labels, since the nodes above already decide which one is visible.
        foreach (var label in (UILabel[])[m_moneyLb, m_goldLb, m_payLb]) parcel.ShowPrice(label);
        m_limitNode.Active = parcel.LimitKey.Length > 0;
        if (m_limitNode.Active) m_limitLb.Text = Text(parcel.LimitKey, m_data.p_goldTimes, parcel.Max);
        UpdateTimeDetail();
    }

    /// <summary>Shows how long the pack remains on sale, or why it cannot be bought.</summary>
    public void UpdateTimeDetail()
    {
        var obstacle = Obstacle;
        m_cannot.Active = obstacle.Length > 0;
        if (m_cannot.Active) m_cannotLb.Text = Text(obstacle, m_data.p_chargeid);
        m_activeNode.Active = m_data.p_malltype == GiftType.TIME && !m_cannot.Active;
        if (m_activeNode.Active) m_activeLb.Text = m_data.getLeftStr();
    }

    /// <summary>
    /// The first match wins. A level pack with p_canreward 0 is not yet available, while for other
    /// packs 0 blocks nothing, and their limit and end decide.
    /// </summary>
    string Obstacle => m_data switch
    {
        { p_malltype: GiftType.LEVELGIFT, p_canreward: 0 } => "LEVELGIFT_NOTBUY_STR",
        { p_canreward: 2 } => "LEVELGIFT_HADBUY_STR",
        _ when IsBoughtOut => "LEVELGIFT_HADBUY_STR",
        { IsOver: true } => "RECRUIT_LOST_STR",
        _ => "",
    };

    void onClickBuy()
    {
        // A p_canreward of 0 is not checked here, so a level that is still too low does not by
        // itself stop the click.
        if (IsBoughtOut || m_data.p_canreward == 2) FlyWordManager.Instance.showSystemTipsWithLanguageKey("MALL_ISBUYALL_STR");
        else if (m_data.IsOver) FlyWordManager.Instance.showSystemTipsWithLanguageKey("MALL_ISTIMEOUT_STR");
        else m_onClickAction?.Invoke(m_data);
    }
}
