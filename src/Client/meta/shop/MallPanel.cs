namespace Client;

/// <summary>The items for sale, with one tab for each unlocked shop.</summary>
public sealed partial class MallPanel : BaseWnd
{
    const int TabWidth = 160, TabHeight = 60, FirstItemX = 141;

    [Argument] MallType requestedShop = MallType.Mall;
    [Asset("Mall/MallCell")] Template m_mallcellGo;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;
    [Node("MallContent/Node")] Node m_goods;
    [Node("Tab/Node")] Node m_signs;
    [Node("Tab/Node/bg")] Node m_chosen;
    [Node("Tab/Node/{0..5}")] Node[] signs;

    readonly List<MallType> list = [];
    QorGridList m_grid = null!, m_tabgrid = null!;
    WoxIconTab m_tabbar = null!;
    BaseWndTitle? baseWndTitle;
    int m_currentTab;

    /// <summary>Sets the title bar of the surrounding window, which shows the shop's currency.</summary>
    public void RegistTitle(BaseWndTitle title) => baseWndTitle = title;

    protected override void init()
    {
        m_tabgrid = m_signs.GetOrAdd<QorGridList>();
        (m_tabgrid.totaladd, m_tabgrid.direction) = (false, QorGridList.ScrollDirection.HORIZONTAL);
        m_tabgrid.init();
        m_tabbar = m_signs.GetOrAdd<WoxIconTab>();
        m_tabbar.InitIconGoTab(m_chosen);
        list.AddRange(Enumerable.Range(0, signs.Length).Where(MallManager.Instance.testIsopen).Select(static kind => (MallType)kind));
        foreach (var (i, sign) in signs.Index())
        {
            sign.Active = i < list.Count;
            if (i >= list.Count) continue;
            sign.GetOrAdd<QorDragScrollView>();
            var label = sign.Child("btnLb").Get<UILabel>()!;
            label.Text = MallManager.Instance.getMallTabStr((int)list[i]);
            m_tabbar.addBtn(new WoxIconButton(new IconButtonVo(sign) { p_titleLb = label }));
        }
        m_tabgrid.setContainerSize(TabWidth * list.Count, TabHeight);
    }

    protected override void registEvent()
    {
        m_grid = MallCell.Stock(m_goods, CreateHiddenCell(m_mallcellGo), m_itemcellGo, FirstItemX);
        m_tabbar.OnTabChange += index =>
        {
            if (index != m_currentTab) setChooseTopTab(index);
        };
        Subscribe(Event.MALL_UPDATE, () => ShowGoods(fromStart: false));
    }

    /// <summary>Opens the tab of the requested shop, or the first tab if this shop is locked.</summary>
    protected override void initWnd() => setChooseTopTab(Math.Max(0, list.IndexOf(requestedShop)));

    public void setChooseTopTab(int index)
    {
        (m_currentTab, requestedShop) = (index, list[index]);
        m_tabbar.OnSetSelected(index, true);
        var beyond = TabWidth * list.Count - m_tabgrid.ViewWidth;
        if (beyond > 0) m_tabgrid.MoveRelative(-beyond * index / (list.Count - 1));
        baseWndTitle?.setResType(MallManager.Instance.getMallType(list[index]), 0, 0, 0);
        ShowGoods(fromStart: true);
    }

    void ShowGoods(bool fromStart)
    {
        var goods = MallManager.Instance.getAllMallData(list[m_currentTab]);
        MallManager.Instance.SortMallData(goods);
        m_grid.SetData([.. goods], 0, fromStart, fromStart);
    }
}
