/*
 * Lets the player fit chips into a robot's slots. UpdateSlots draws the slots, the links between
 * them and the attribute totals, while updategrid lists the bag's chips that match the selected
 * slot's colour. Clicking a slot or a chip opens a tip through ShowTip, and the tip sends the
 * actual request. Events then bring the result back: slot events redraw the slots, and
 * CIRCUIT_UPDATE reads the bag again. m_choseindex and m_choseitemVo hold the selected slot and
 * the marked chip for all of these steps.
 */
using static Client.Event;
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A robot's four slots for chips, and the chips in the bag that fit the selected slot.</summary>
public sealed partial class CircuitWnd : BaseWnd
{
    /// <summary>The keys and names of the attributes whose totals are shown, in the order in which they are listed.</summary>
    static readonly (int Key, string Name)[] totalAttributes =
    [
        (1, "Attr_Key_3016"), (2, "Attr_Key_3018"), (3, "Attr_Key_4002"), (4, "Attr_Key_3020"), (5, "Attr_Key_3022"), (6, "Attr_Key_3024"), (7, "Attr_Key_3026"), (8, "Attr_Key_3028"),
    ];

    [Argument] ItemVo m_robotdata;
    /// <summary>
    /// Counted from 0. Starts as the slot the window was opened for and then follows the player's
    /// clicks in ClickCircuit.
    /// </summary>
    [Argument] int m_choseindex;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Asset(PathManager.BASE_ICPORT_CELL_PATH)] Template portCell;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("TipsNode/SortNode")] Node m_sortPanel;
    [Node("TipsNode/CircuitCon")] Node m_choseCellPos;
    [Node("LeftNode/Content")] Node m_content;
    [Node("LeftNode/Content/Node")] QorGridList m_grid;
    [Node("LeftNode/NoneGo")] Node m_noneNode;
    [Node("RightNode/NormalCon/robotSp")] UISprite m_robotSp;
    [Node("RightNode/NormalCon/RobotNode")] Node m_robotNode;
    [Node("RightNode/IcportCon/Cell{0..3}")] Node[] m_cellGo;
    /// <summary>
    /// Link i lies between slots i and i + 1, so four slots have three links.
    /// </summary>
    [Node("RightNode/IcportCon/Link{0..2}")] Node[] m_linkGo;
    [Node("RightNode/IcportCon/ChoseSp")] Node m_choseGo;
    [Node("RightNode/AttrCon/{0..7}/nameLb")] UILabel[] m_attrnameLb;
    [Node("RightNode/AttrCon/{0..7}/valueLb")] UILabel[] m_attrvalLb;

    List<ItemVo> m_allcircuit = [];
    BaseIcportCell[] m_icportcells = [];
    BaseItemCell? m_robotCell;
    /// <summary>
    /// The chip marked in the grid, or null if none is.
    /// </summary>
    ItemVo? m_choseitemVo;
    OrderType m_itemSortType;
    WoxDropMenu m_dropmenu = null!;

    List<RobotIcs> Slots => m_robotdata.get(ITEM_ATTR_ICLIST) as List<RobotIcs> ?? [];

    protected override void OnArguments() =>
        (m_allcircuit, m_choseitemVo) = (ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.ITEM_CLASS_IC), null);

    protected override void init()
    {
        AddTitleBar(titlePlace, "CIRCUIT_STR", ExplainDefine.ExplainType.CIRCUIT).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }

    protected override void initFixLb()
    {
        foreach (var (label, sum) in m_attrnameLb.Zip(totalAttributes)) label.Text = Text(sum.Name);
    }

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = ItemSortMenu.Create(sortMenu, m_sortPanel, ItemSortMenu.Chips, order =>
        {
            m_itemSortType = order;
            updategrid();
        });
        m_grid.InitWith<CircuitChoseCell>(cell => (cell.m_basecircuitCellGo, cell.m_clickItemFunc) = (circuitCell, onClickCell));
        m_icportcells = [.. m_cellGo.Select(slot =>
        {
            var cell = portCell.Create(slot).Add<BaseIcportCell>();
            cell.SetClickHandle(ClickCircuit);
            cell.SetCircuitGo(circuitCell);
            return cell;
        })];
    }

    protected override void registEvent()
    {
        Subscribe(UpdateSlots, EQUICPORT_SUC, CIRCUIT_REMOVE_SUC, BASE_CHANGEICPORT);
        Subscribe(CIRCUIT_UPDATE, () =>
        {
            // The list is kept in a field, so it has to be fetched again for the grid to show
            // changes in the bag.
            m_allcircuit = ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.ITEM_CLASS_IC);
            updategrid();
        });
        AtEnd(CircuitTipGuard.Watch(this, ClearChoice));
    }

    protected override void initWnd()
    {
        m_robotSp.SpriteName = m_robotdata.getValueString(ITEM_ATTR_ICON) ?? "";
        // Created once and then reused if the window is set up again; otherwise, a second cell
        // would be placed on top of the first.
        m_robotCell ??= itemCell.Create(m_robotNode).Add<BaseItemCell>();
        m_robotCell.is_needShowCount = false;
        m_robotCell.SetData(m_robotdata);
        UpdateSlots();
        m_dropmenu.RestoreOrder(DropMenuType.CIRCUITLIST);
    }

    void updategrid()
    {
        if (Slots.ElementAtOrDefault(m_choseindex) is not { } slot) return;
        ItemManager.Instance.sortItem(m_allcircuit, m_itemSortType, true);
        // FiltrateWithcolor removes chips from the list it is given, so it gets a copy. Without
        // one, showing a red slot would drop all green and blue chips from m_allcircuit, and a
        // green slot selected next would find none.
        var fitting = RobotManage.Instance.FiltrateWithcolor([.. m_allcircuit], slot.color);
        m_noneNode.Active = fitting.Count == 0;
        m_content.Active = fitting.Count > 0;
        m_sortPanel.Active = fitting.Count > 0;
        // With no fitting chip, the grid keeps its old cells, but they are hidden along with
        // m_content.
        if (fitting.Count > 0) m_grid.SetData([.. fitting]);
        // The cells may now show other chips, so the mark is applied again.
        patchchosevo();
    }

    void UpdateSlots()
    {
        // The marked chip may have just moved into the robot, or the player may have selected
        // another slot, so the mark is dropped.
        m_choseitemVo = null;
        patchchosevo();
        var slots = Slots;
        for (var i = 0; i < Math.Min(m_icportcells.Length, slots.Count); i++)
        {
            m_icportcells[i].SetParentdate(m_robotdata, i);
            m_icportcells[i].SetData(slots[i]);
        }
        // The last link, i = 2, compares slots 2 and 3. The check on the count comes first, so a
        // robot with fewer slots hides the link instead of reading past the end.
        for (var i = 0; i < m_linkGo.Length; i++) m_linkGo[i].Active = i + 1 < slots.Count && RobotManage.AreLinked(slots[i], slots[i + 1]);
        m_choseGo.LocalPosition = m_cellGo[m_choseindex].LocalPosition;
        // Has to follow the loop over the cells, because the totals are read from the cells and
        // not from the slots.
        UpdateAttrValue();
    }

    void UpdateAttrValue()
    {
        // Adds up what all slot cells give, grouped by attribute key: 10 and 15 for key 1 show as
        // "+25". A key that no cell gives yields an empty group, so its label shows "+0". The
        // values are added as long, so that the sum does not overflow an int.
        var given = m_icportcells.SelectMany(static cell => cell.getAddAttr()).ToLookup(static attribute => attribute.key, static attribute => (long)attribute.value);
        foreach (var (label, sum) in m_attrvalLb.Zip(totalAttributes)) label.Text = $"+{given[sum.Key].Sum()}";
    }

    void onClickCell(ItemVo item)
    {
        m_choseitemVo = item;
        patchchosevo();
        var isFilled = Slots[m_choseindex].protoid >= 1;
        // The chip is still in the bag, so the slot decides the action: an occupied one offers
        // Replace, an empty one Equip.
        ShowTip(item, isFilled ? CirCuitBtnType.Replace : CirCuitBtnType.Equip);
    }

    void ClickCircuit(int index, bool isFilled)
    {
        // Set first, because UpdateSlots, updategrid and ShowTip all read it.
        m_choseindex = index;
        UpdateSlots();
        updategrid();
        if (isFilled) ShowTip(ItemManager.Instance.GetItemfromIcport(Slots[index]), CirCuitBtnType.Remove);
        else TipsManager.Instance.DirectCloseCircuitTips();
    }

    void ShowTip(ItemVo circuit, CirCuitBtnType type)
    {
        TipsManager.Instance.DirectCloseCircuitTips();
        TipsManager.Instance.DirectOpenCircuitTips(circuit, m_robotdata, type, m_choseindex, m_choseCellPos.Position, false, 0, 0);
    }

    void patchchosevo()
    {
        // Every cell is told the current choice, so the cell marked before can also drop its mark.
        // With null, no chip is chosen.
        foreach (var cell in m_grid.GetAllCells().OfType<CircuitChoseCell>()) cell.chosestate(m_choseitemVo);
    }

    /// <summary>
    /// CircuitTipGuard calls this after it has closed the tip, so that no chip stays marked without
    /// a tip.
    /// </summary>
    void ClearChoice()
    {
        m_choseitemVo = null;
        patchchosevo();
    }
}
