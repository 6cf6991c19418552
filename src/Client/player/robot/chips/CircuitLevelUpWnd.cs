/*
 * Lets the player feed spare chips of one colour to a target chip, m_data, which sits in the bag
 * or in a robot slot. FindCandidates collects the possible chips, ShowCandidates sorts them into
 * the grid, and ClickCell moves them in and out of m_chosecircuitlist. onenhanceClick sends the
 * bag slots of the chosen chips to the servers. Chip events only set hasChanges; the next OnUpdate
 * then reads the target again and either animates the experience bar or rebuilds the lists through
 * ResetUI.
 */
using static Client.Event;
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Raises the level of a chip by using up other chips of the same colour.</summary>
public sealed partial class CircuitLevelUpWnd : BaseWnd
{
    [Argument] ItemVo m_data;
    /// <summary>
    /// Null when the window is opened for a chip in the bag, because CircuitTips then passes the
    /// chip alone.
    /// </summary>
    [Argument] ItemVo? m_robotdata;
    /// <summary>
    /// Counted from 0, as in ITEM_ATTR_ICLIST; the message to the servers counts from 1.
    /// </summary>
    [Argument] int m_choseindex;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("TipsNode/SortNode")] Node m_sortPanel;
    [Node("TipsNode/CircuitCon")] Node m_choseCellPos;
    [Node("LeftNode/Content/Node")] QorGridList m_grid;
    [Node("LeftNode/NoneGo")] Node m_noneNode;
    [Node("RightNode/ChoseCon/Basecellnode")] Node m_basecellNode;
    [Node("RightNode/ChoseCon/bg1")] UITweenRotation m_bgtween;

    /// <summary>The chips to use up, in the order in which the player chose them.</summary>
    readonly List<ItemVo> m_chosecircuitlist = [];
    List<ItemVo> m_allcircuit = [];
    OrderType m_itemSortType;
    WoxDropMenu m_dropmenu = null!;
    BaseCircuitCell? m_basecell;
    /// <summary>
    /// Whether the servers have changed any chips since the window was last updated. If so, the next update handles all of these changes together.
    /// </summary>
    bool hasChanges;

    bool IsInRobot => m_data.getIsProtoData() && m_robotdata is not null;

    protected override void OnArguments()
    {
        m_chosecircuitlist.Clear();
        FindCandidates();
    }

    protected override void init()
    {
        AddTitleBar(titlePlace, "CIRCUITLEVEL_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        InitProgress();
    }

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = ItemSortMenu.Create(sortMenu, m_sortPanel, ItemSortMenu.Chips, order =>
        {
            m_itemSortType = order;
            ShowCandidates();
        });
        m_grid.InitWith<BasecircuitLevelUpCell>(cell =>
        {
            cell.m_basecircuitCellGo = circuitCell;
            cell.m_pick = ClickCell;
            cell.UpdateChoose = TestChooseItem;
        });
        m_basecell = circuitCell.Create(m_basecellNode).Add<BaseCircuitCell>();
        m_basecell.setshowlevel(false);
    }

    protected override void registEvent()
    {
        m_clickBtn.Node.OnClick(onenhanceClick);
        Subscribe(() => hasChanges = true, BASE_CHANGEICPORT, CIRCUIT_UPDATE);
        AtEnd(CircuitTipGuard.Watch(this));
    }

    protected override void initWnd()
    {
        ShowNames();
        m_basecell!.SetData(m_data);
        UpdateUI();
        m_dropmenu.RestoreOrder(DropMenuType.CIRCUITUP);
    }

    protected override void OnUpdate()
    {
        if (!hasChanges) return;
        // Cleared before the work starts, so that an event raised during the update is kept for
        // the next one.
        hasChanges = false;
        changeportEvent();
    }

    /// <summary>Finds all other chips of the same colour in the bag.</summary>
    void FindCandidates()
    {
        var color = RobotManage.Instance.getcircuitcolorindex(m_data);
        // A chip without a row in robot_ic_proto has the colour -1, so the colour of its robot
        // slot is used instead. If that is missing too, -1 remains and FiltrateWithcolor removes
        // every chip, which leaves no candidates.
        if (color < 0 && (m_robotdata?.get(ITEM_ATTR_ICLIST) as List<RobotIcs>)?.ElementAtOrDefault(m_choseindex) is { } slot) color = slot.color;
        m_allcircuit = RobotManage.Instance.FiltrateWithcolor(ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.ITEM_CLASS_IC), color);
        m_allcircuit.RemoveAll(circuit => circuit.getValueInt64(ITEM_ATTR_ID) == m_data.getValueInt64(ITEM_ATTR_ID));
    }

    void ShowCandidates()
    {
        ItemManager.Instance.sortItem(m_allcircuit, m_itemSortType, true);
        m_noneNode.Active = m_allcircuit.Count == 0;
        // The grid gets its own copy, so later sorting or removing in m_allcircuit does not change
        // the list it holds.
        m_grid.SetData([.. m_allcircuit]);
    }

    bool TestChooseItem(ItemVo item) => m_chosecircuitlist.Exists(chosen => chosen.getValueInt64(ITEM_ATTR_ID) == item.getValueInt64(ITEM_ATTR_ID));

    bool ClickCell(ItemVo item)
    {
        TipsManager.Instance.DirectCloseCircuitTips();
        // Removal doubles as the test: if nothing was removed, the chip was not chosen yet and
        // this click picks it. If one was removed, the click has just taken the choice back.
        var isPicked = m_chosecircuitlist.RemoveAll(chosen => chosen.getValueInt64(ITEM_ATTR_ID) == item.getValueInt64(ITEM_ATTR_ID)) == 0;
        // Only picking is blocked at the maximum, so the player can still take chips out. The list
        // is unchanged when this returns false.
        if (isPicked && ismaxexp)
        {
            Notify("MAX_CIRCUIT_STR");
            return false;
        }
        if (isPicked)
        {
            m_chosecircuitlist.Add(item);
            TipsManager.Instance.DirectOpenCircuitTips(item, m_robotdata, CirCuitBtnType.None, m_choseindex, m_choseCellPos.Position, false, 0, 0);
        }
        UpdateUI();
        return isPicked;
    }

    void onenhanceClick()
    {
        if (m_chosecircuitlist.Count == 0) return;
        // The slots are copied into a list before the choice is cleared; a lazy query would find
        // nothing afterwards.
        List<int> slots = [.. m_chosecircuitlist.Select(static circuit => circuit.getValueInt32(ITEM_ATTR_SLOT))];
        m_chosecircuitlist.Clear();
        if (IsInRobot) RobotManage.Instance.send_robot_ic_add_exp_on_robot_c2s(m_choseindex + 1, m_robotdata!.getValueInt32(ITEM_ATTR_SLOT), slots);
        else RobotManage.Instance.send_robot_ic_add_exp_in_bag_c2s(m_data.getValueInt32(ITEM_ATTR_SLOT), slots);
        TipsManager.Instance.DirectCloseCircuitTips();
        UpdateUI();
        // This shows the existing m_allcircuit again. The list is only rebuilt in ResetUI.
        ShowCandidates();
    }

    /// <summary>Returns the chip's current data, or null if the chip no longer exists.</summary>
    ItemVo? Current() => !IsInRobot ? ItemManager.Instance.getItemData(m_data.getValueInt64(ITEM_ATTR_ID))
        : (m_robotdata!.get(ITEM_ATTR_ICLIST) as List<RobotIcs>)?.ElementAtOrDefault(m_choseindex) is { protoid: > 0 } slot ? ItemManager.Instance.GetItemfromIcport(slot) : null;

    void changeportEvent()
    {
        // If the chip can no longer be found, the window keeps showing its last known data.
        if (Current() is not { } current) return;
        m_data = current;
        // Anything that leaves level and experience the same, such as swapped ports, needs no
        // animation, so the lists are rebuilt at once.
        if ((Level, Experience) != (m_oldlevel, m_oldexp)) AnimateExperienceBar();
        else ResetUI();
    }

    void ResetUI()
    {
        // Chosen chips may have been used up, so the choice is dropped before the bag is searched
        // again.
        m_chosecircuitlist.Clear();
        FindCandidates();
        ShowCandidates();
        TipsManager.Instance.DirectCloseCircuitTips();
        UpdateUI();
    }
}
