/*
 * Fills a tabbed shop page with packs from ChargeManager, one kind per tab, and draws each pack in
 * a ChargeGiftCell. initTabbar creates the tabs, and TabList holds the kind for each button in
 * m_tabbar, so both must change together and in the same order. Opening the page, switching tabs
 * and update events all end in setChooseTopTab, which reads the packs again and refills the grid.
 * A click on a cell opens the window with the pack's contents, unless the pack is sold out or
 * over.
 */
using static Client.Event;

namespace Client;

/// <summary>
/// Shows the packs in the shop: time-limited packs, permanent packs, and level packs, which the player can buy after reaching a certain level.
/// </summary>
[Template("Mall/GiftPanel")]
public sealed partial class ChargeGiftPanel : BaseWnd
{
    const int TabWidth = 183, TabMargin = 3;

    [Argument] int start;
    [Node("Tab")] Node m_tabs;
    [Node("Tab/wellSp")] UISprite m_well;
    [Node("Tab/bg")] Node m_chosen;
    [Node("Tab/cell")] Node m_tabCell;
    [Node("GiftContemt/Node")] QorGridList m_grid;
    [Node] UILabel emptyLb;

    readonly List<GiftType> TabList = [];
    WoxIconTab m_tabbar = null!;
    int m_currentTab = -1;

    protected override void init() => initTabbar();

    void initTabbar()
    {
        m_tabbar = m_tabs.GetOrAdd<WoxIconTab>();
        m_tabbar.InitIconGoTab(m_chosen);
        // Only the tab for permanent packs is unconditional, so TabList has at least one entry.
        // The tab for time-limited packs, if there is one, comes first, and UpdateTimeCells relies
        // on that.
        if (ChargeManager.Instance.haveTimePacket()) AddTab(GiftType.TIME, "MALL_TAB_6");
        AddTab(GiftType.NORMALGIFT, "MALL_TAB_3");
        if (ChargeManager.Instance.haveLevelPacket()) AddTab(GiftType.LEVELGIFT, "MALL_TAB_4");
        PlaceTabs();
        m_tabbar.OnTabChange += onSelectTab;
    }

    void AddTab(GiftType kind, string text)
    {
        var tab = m_tabCell.Clone(m_tabs);
        tab.Active = true;
        var label = tab.Child("btnLb").Get<UILabel>()!;
        label.Text = Text(text);
        m_tabbar.addBtn(new WoxIconButton(new IconButtonVo(tab) { p_titleLb = label }));
        TabList.Add(kind);
    }

    void PlaceTabs()
    {
        // Three tabs sit at X 0, 183 and 366. The background is then 3 * 183 + 2 * 3 = 555 wide,
        // and its X is 183, the middle of the tabs.
        for (var i = 0; i < TabList.Count; i++) m_tabbar.getIconBtn(i).p_data.p_obj.LocalPosition = new(TabWidth * i, 0, 0);
        m_well.Width = TabWidth * TabList.Count + 2 * TabMargin;
        m_well.Node.LocalPosition = m_well.Node.LocalPosition with { X = TabWidth * (TabList.Count - 1) / 2f };
    }

    protected override void registEvent()
    {
        initGrid();
        // Level packs get their state when they are built, so the page has to be read again to
        // show a purchase.
        Subscribe(UPDATE_GIFT, () => setChooseTopTab(m_currentTab, fromStart: false));
        Subscribe(TIMEPACKET_UPDATE, UpdateTimeCells);
    }

    void initGrid()
    {
        m_grid.InitWith<ChargeGiftCell>(static cell => cell.AddAction(static pack => PopWindowManager.Instance.open(WndNameDefine.GIFTINFO_WND, [pack])));
    }

    /// <summary>
    /// FirstPage takes the larger of start and the first tab with packs: start 0 with packs only in
    /// tab 2 gives 2. If all tabs are empty, FindIndex returns -1 and start 0 wins.
    /// </summary>
    protected override void initWnd() => setChooseTopTab(m_currentTab < 0 ? FirstPage() : m_currentTab);

    /// <summary>Returns the tab to open first. Skips empty tabs, since some editions only have level packs.</summary>
    int FirstPage() => Math.Max(start, TabList.FindIndex(static kind => PacksOf(kind).Length > 0));

    /// <summary>
    /// Leaves out packs without a GiftPack, because a cell could not draw them.
    /// </summary>
    static GiftVo[] PacksOf(GiftType kind) => [.. ChargeManager.Instance.getAllGift(kind).Where(static pack => GiftPack.Of(pack) is not null)];

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTopTab(index);
    }

    public void setChooseTopTab(int tab, bool fromStart = true)
    {
        // Set before OnSetSelected, so that onSelectTab ignores the call if this selection raises
        // OnTabChange.
        m_currentTab = tab;
        m_tabbar.OnSetSelected(tab, true);
        var packs = PacksOf(TabList[tab]);
        emptyLb.Node.Active = packs.Length == 0;
        m_grid.SetData([.. packs], 0, fromStart, fromStart);
    }

    /// <summary>Removes the tab for time-limited packs once there are none. The selected tab stays the same.</summary>
    void UpdateTimeCells()
    {
        if (TabList[0] == GiftType.TIME && !ChargeManager.Instance.haveTimePacket())
        {
            m_tabbar.RemoveBtn(0);
            TabList.RemoveAt(0);
            PlaceTabs();
            // The remaining tabs move down by one. Tab 2 becomes 1 and still shows the same kind.
            // If tab 0 was selected, it is the one removed, so index 0 now shows the permanent
            // packs.
            m_currentTab = Math.Max(0, m_currentTab - 1);
        }
        setChooseTopTab(m_currentTab, fromStart: false);
    }
}

/// <summary>A pack in the shop with its price and remaining time. A click shows its contents.</summary>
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
    [Node("bg/BuyNode/GoldNode/Normalprice/Label")] PriceLabel m_goldLb;
    [Node("bg/BuyNode/GoldNode/PayGold")] Node m_payGold;
    [Node("bg/BuyNode/GoldNode/PayGold/desLb")] UILabel m_payDesLb;
    [Node("bg/BuyNode/GoldNode/PayGold/Label")] PriceLabel m_payLb;
    [Node("bg/BuyNode/MoneyNode")] Node m_moneyNode;
    [Node("bg/BuyNode/MoneyNode/Normalprice/Label")] PriceLabel m_moneyLb;
    [Node("bg/CanotBuyNode")] Node m_cannot;
    [Node("bg/CanotBuyNode/Label")] UILabel m_cannotLb;

    Action<GiftVo>? m_onClickAction;
    GiftVo m_data = null!;
    GiftPack? parcel;
    bool m_init;

    /// <summary>
    /// Needs a positive Max, so that a pack without a limit and without purchases does not count as
    /// sold out through 0 &gt;= 0.
    /// </summary>
    bool IsSoldOut => parcel is { Max: > 0 } && m_data.p_goldTimes >= parcel.Max;

    /// <param name="onClick">Called when the player clicks a pack that can be bought now or at a higher level.</param>
    public void AddAction(Action<GiftVo> onClick) => m_onClickAction = onClick;

    public override void SetData(object data)
    {
        if (data is not GiftVo pack) return;
        // Runs once per cell, so that another pack in the same cell adds no second click handler
        // or timer.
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
        if (parcel is null) return;
        (m_nameLb.Text, m_iconSp.SpriteName) = (parcel.Name, parcel.Icon);
        var isForLevel = m_data.p_malltype == GiftType.LEVELGIFT;
        (m_moneyNode.Active, m_goldNode.Active) = (parcel.IsForMoney, !parcel.IsForMoney);
        (m_goldNormal.Active, m_payGold.Active) = (isForLevel, !isForLevel);
        foreach (var label in (PriceLabel[])[m_moneyLb, m_goldLb, m_payLb]) parcel.ShowPrice(label);
        m_limitNode.Active = parcel.LimitKey.Length > 0;
        if (m_limitNode.Active) m_limitLb.Text = Text(parcel.LimitKey, m_data.p_goldTimes, parcel.Max);
        // Runs right away, so that the cell does not keep the previous pack's notice until the
        // timer fires.
        UpdateTimeDetail();
    }

    /// <summary>Shows how long the pack remains on sale, or why it cannot be bought.</summary>
    public void UpdateTimeDetail()
    {
        var obstacle = BlockReason;
        m_cannot.Active = obstacle.Length > 0;
        if (m_cannot.Active) m_cannotLb.Text = Text(obstacle, m_data.p_chargeid);
        // The remaining time gives way to the notice, so at most one of the two nodes is visible.
        m_activeNode.Active = m_data.p_malltype == GiftType.TIME && !m_cannot.Active;
        if (m_activeNode.Active) m_activeLb.Text = m_data.getLeftStr();
    }

    /// <summary>
    /// The order decides the text: a pack that is both sold out and over reads as bought.
    /// </summary>
    string BlockReason => m_data switch
    {
        { p_malltype: GiftType.LEVELGIFT, p_canreward: 0 } => "LEVELGIFT_NOTBUY_STR",
        { p_canreward: 2 } => "LEVELGIFT_HADBUY_STR",
        _ when IsSoldOut => "LEVELGIFT_HADBUY_STR",
        { IsOver: true } => "RECRUIT_LOST_STR",
        _ => "",
    };

    void onClickBuy()
    {
        // Level packs carry p_canreward 2 once bought, independent of any limit, so both signs are
        // checked.
        if (IsSoldOut || m_data.p_canreward == 2) Notify("MALL_ISBUYALL_STR");
        else if (m_data.IsOver) Notify("MALL_ISTIMEOUT_STR");
        else m_onClickAction?.Invoke(m_data);
    }
}
