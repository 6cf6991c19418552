using static Client.ItemAttrKey;

namespace Client;

public sealed partial class ItemWnd
{
    static readonly OrderType[] sotrlist = [OrderType.ATTR_LEVEL, OrderType.ATTR_START, OrderType.ATTR_GETTIME];
    static readonly SortType[] menustrs = [SortType.ATTR_LEVEL, SortType.ATTR_START, SortType.ATTR_GETTIME];

    [Node("CentreNode/CellNode/Content/Node")] QorGridList m_itemgrid;
    [Node("CentreNode/CellNode/ICContent/Node")] QorGridList m_icgrid;
    [Node("CentreNode/CellNode/RobotContent/Node")] QorGridList m_robotgrid;
    [Node("CentreNode/CellNode/AmuletNode/Node")] QorGridList m_amuletgrid;
    [Node("ModalNode/SortNode")] Node m_sortNode;

    WoxDropMenu m_dropmenu = null!;
    OrderType m_sortType;

    QorGridList[] Grids => [m_itemgrid, m_icgrid, m_robotgrid, m_amuletgrid];

    QorGridList GridOf(ItemTabType tab) => tab switch
    {
        ItemTabType.Item or ItemTabType.Resource => m_itemgrid,
        ItemTabType.Circuit => m_icgrid,
        ItemTabType.Robot => m_robotgrid,
        _ => m_amuletgrid,
    };

    void MakeLists()
    {
        m_itemgrid.OnCreateCell += node => node.GetOrAdd<BaseItemCell>();
        m_icgrid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<BaseCircuitCell>();
            cell.setaction(ClickItem);
            cell.ShowTips(CirCuitBtnType.ITEM);
        };
        m_robotgrid.OnCreateCell += node =>
        {
            var cell = node.GetOrAdd<BaseRobotCell>();
            cell.registFunc(ClickRobotFunc);
            cell.m_ChooseFunc = UpdateRobotFunc;
        };
        m_amuletgrid.OnCreateCell += node => node.GetOrAdd<BaseAmuletCell>().RegistFunc(ClickAmuletFunc);
        // Gives the lists the cells that the window has already loaded. If the lists loaded them, the items would appear some frames later.
        foreach (var (grid, cell) in Grids.Zip([itemCell, circuitCell, robotCell, amuletCell]))
        {
            grid.cellTemplateObj = HiddenCell(cell);
            grid.init();
        }
    }

    void MakeSortMenu()
    {
        m_dropmenu = sortMenu.Create(m_sortNode).Add<WoxDropMenu>();
        m_dropmenu.p_chooseIndexFunc = (index, _) => OnChoseMenuIndex(index);
        m_dropmenu.InitUI([.. menustrs.Select(HeroSortMenu.GetSortStr)], m_sortNode.Position);
    }

    void OnChoseMenuIndex(int index)
    {
        m_sortType = sotrlist[index];
        if (m_currentTab >= 0 && Shown == ItemTabType.Robot) ShowList(isNew: true);
    }

    void ClickItem(ItemVo item)
    {
        foreach (var cell in m_icgrid.GetAllCells().OfType<BaseCircuitCell>()) cell.ChooseItem(item);
    }

    void ClickAmuletFunc(BaseAmuletCell cell) =>
        PopWindowManager.Instance.open(WndNameDefine.AMULET_INFO_WND, [m_list, m_list.IndexOf((ItemVo)cell.GetData()!)]);

    void ForgetChosen()
    {
        m_chooserobots.Clear();
        foreach (var cell in m_icgrid.GetAllCells().OfType<BaseCircuitCell>()) cell.ChooseItem(null);
    }
}
