using static Client.Event;

namespace Client;

/// <summary>The packs in the shop: time-limited ones, permanent ones and those for the player's levels.</summary>
[Template("Mall/GiftPanel")]
public sealed partial class ChargeGiftPanel : BaseWnd
{
    const int TabWidth = 183, WellRim = 3;

    /// <summary>The tab shown when the panel opens for the first time.</summary>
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
        for (var i = 0; i < TabList.Count; i++) m_tabbar.getIconBtn(i).p_data.p_obj.LocalPosition = new(TabWidth * i, 0, 0);
        m_well.Width = TabWidth * TabList.Count + 2 * WellRim;
        m_well.Node.LocalPosition = m_well.Node.LocalPosition with { X = TabWidth * (TabList.Count - 1) / 2f };
    }

    protected override void registEvent()
    {
        initGrid();
        Subscribe(UPDATE_GIFT, () => setChooseTopTab(m_currentTab, fromStart: false));
        Subscribe(TIMEPACKET_UPDATE, UpdateTimeCells);
    }

    void initGrid()
    {
        m_grid.OnCreateCell += static node => node.GetOrAdd<ChargeGiftCell>().AddAction(static pack => PopWindowManager.Instance.open(WndNameDefine.GIFTINFO_WND, [pack]));
        m_grid.init();
    }

    protected override void initWnd() => setChooseTopTab(m_currentTab < 0 ? FirstPage() : m_currentTab);

    /// <summary>Returns the tab to open first. Tabs can be empty, since some editions only have level packs.</summary>
    int FirstPage() => Math.Max(start, TabList.FindIndex(static kind => PacksOf(kind).Length > 0));

    static GiftVo[] PacksOf(GiftType kind) => [.. ChargeManager.Instance.getAllGift(kind).Where(static pack => GiftPack.Of(pack) is not null)];

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTopTab(index);
    }

    public void setChooseTopTab(int tab, bool fromStart = true)
    {
        m_currentTab = tab;
        m_tabbar.OnSetSelected(tab, true);
        var packs = PacksOf(TabList[tab]);
        emptyLb.Node.Active = packs.Length == 0;
        m_grid.SetData([.. packs], 0, fromStart, fromStart);
    }

    /// <summary>Removes the tab for time-limited packs once there are none. The current tab stays selected.</summary>
    void UpdateTimeCells()
    {
        if (TabList[0] == GiftType.TIME && !ChargeManager.Instance.haveTimePacket())
        {
            m_tabbar.RemoveBtn(0);
            TabList.RemoveAt(0);
            PlaceTabs();
            m_currentTab = Math.Max(0, m_currentTab - 1);
        }
        setChooseTopTab(m_currentTab, fromStart: false);
    }
}
