/*
 * Lists the player's robots on the left and shows the chosen one in a doll panel on the right.
 * Sorting, filtering and clearing the filter all end in UpdataUI, which orders m_showlist and
 * fills the grid. Taps on cells and automatic choices all go through choseRobotCell, which stores
 * the choice in m_choosedata and updates the marks and the panel. The filter comes from the window
 * for robot kinds, which calls RankRobot with its result.
 */
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Lets the player choose the robot for one of a hero's two slots.</summary>
public sealed partial class RobotWnd : BaseWnd, IGuideWindow
{
    /// <summary>
    /// The value that the window for robot kinds passes to RankRobot when it is closed without a
    /// choice.
    /// </summary>
    const int AllKinds = 0;

    [Argument] ItemVo? m_equipdata;
    [Argument] BaseData m_herodata;
    [Argument] int m_itemindex;
    [Asset(PathManager.ROLE_DOLLCON_PATH)] Template dollPanel;
    [Asset(PathManager.BASE_ROBOT_CELL_PATH)] Template robotCell;
    [Asset(PathManager.BASE_DROP_DOWN_MENU_PATH)] Template sortMenu;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("LeftNode/Content/Node")] QorGridList m_grid;
    [Node("LeftNode/Screen")] Node m_screenBtn;
    [Node("LeftNode/Screen/Label")] UILabel m_screenLb;
    [Node("TipsNode/SortNode")] Node m_sortNode;
    [Node("TipsNode/bgarea")] Node m_bgarea;
    [Node("RightNode/ChoseNode/NoneCon")] Node m_noneCon;
    [Node("RightNode/ChoseNode/InfoCon")] Node m_infoCon;

    /// <summary>
    /// The robots in the order shown. UpdataUI sorts this list in place and gives the grid a copy.
    /// </summary>
    List<ItemVo> m_showlist = [];
    ItemVo? m_choosedata;
    OrderType m_orderType;
    bool m_isFiltered;
    WoxDropMenu m_dropmenu = null!;
    RoleDollCon? m_dollcon;

    static List<ItemVo> All => ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP);

    /// <summary>Closes the window after the hero has been equipped with a robot.</summary>
    /// <param name="slot">The robot's new item slot.</param>
    public void EquipSuc(int slot)
    {
        m_equipdata = ItemManager.Instance.getItemDataBySlot(slot);
        PopWindowManager.Instance.hide(MyWndname, true);
    }

    /// <summary>
    /// The index counts from 1, while the grid counts from 0. Returns null if the grid has no robot
    /// cell at that position.
    /// </summary>
    public UIWidget? GetGuideArea(int index) => (m_grid.GetCellByIndex(index - 1) as BaseRobotCell)?.GetGuideArea();

    public UIWidget? GetGuideAreaByProto(int protoId)
    {
        var index = m_showlist.FindIndex(robot => robot.getValueInt32(ITEM_ATTR_PROTO) == protoId);
        if (index < 0) return null;
        // Scrolls to the robot first, so that the grid has a cell for it when GetGuideArea looks
        // it up. A robot at list index 2 is then requested as 3.
        m_grid.DirectToIndex(index);
        return GetGuideArea(index + 1);
    }

    /// <summary>Limits the list to one kind of robot.</summary>
    /// <param name="protoId">The kind of robot. 0 if the player has not chosen any.</param>
    public void RankRobot(int protoId)
    {
        // The callback can arrive after this window has been destroyed. With 0, the list and any
        // filter stay as they are.
        if (IsDestroyed || protoId == AllKinds) return;
        ShowRobots(ItemManager.Instance.getItemDataByProto(protoId), isOneKind: true);
        // Replaces the earlier choice, which may not be in the filtered list. ShowRobots has
        // already sorted the list, so this is the robot at the top. If the list is empty, the
        // earlier choice stays.
        if (m_showlist.Count > 0) choseRobotCell(m_showlist[0]);
    }

    public bool choseRobotCell(ItemVo robot)
    {
        m_choosedata = robot;
        ShowChoice();
        // The panel is created at the first choice and then reused, so its layout is set only
        // once.
        if (m_dollcon is null)
        {
            m_dollcon = dollPanel.Create(m_infoCon).Add<RoleDollCon>();
            m_dollcon.Arrange(m_infoCon.Child("parts"));
            m_dollcon.p_alwaysShowsAbility = true;
        }
        m_dollcon.setherodata(m_herodata, m_itemindex);
        m_dollcon.setOpenType(IsSame(robot, m_equipdata) ? OpenDollType.ChooseMyEquip : OpenDollType.ChooseEquiup);
        m_dollcon.SetData(robot);
        UpdateRight();
        return true;
    }

    /// <summary>Resets the list and the choice, since the window can be opened again for another hero or slot.</summary>
    protected override void OnArguments() => (m_showlist, m_choosedata) = (All, null);

    protected override void init()
    {
        AddTitleBar(titlePlace, "MainUI_BUILDING_BREAKDOWN_STR", ExplainDefine.ExplainType.ROBOT).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }

    protected override void onInitLoadCompleted()
    {
        m_dropmenu = ItemSortMenu.Create(sortMenu, m_sortNode, ItemSortMenu.Robots, order =>
        {
            m_orderType = order;
            UpdataUI();
        });
        // Needs the loaded cell template, which is why the grid is set up here and not in init.
        m_grid.cellTemplateObj = CreateHiddenCell(robotCell);
        m_grid.InitWith<BaseRobotCell>(cell => cell.registFunc(choseRobotCell));
    }

    protected override void registEvent()
    {
        m_bgarea.OnClick(() => m_bgarea.Active = false);
        m_screenBtn.OnClick(() =>
        {
            // The same button sets and clears the filter. Clearing it fetches the full list again.
            if (m_isFiltered) ShowRobots(All, isOneKind: false);
            else PopWindowManager.Instance.open(WndNameDefine.ITEM_ROBOTRANK_WND, [(Action<int>)RankRobot]);
        });
    }

    protected override void initWnd()
    {
        (m_isFiltered, m_screenLb.Text) = (false, Text("ROBOT_SCREEN_STR"));
        // The grid is not filled directly here. That depends on the menu calling its order
        // callback, which runs UpdataUI.
        m_dropmenu.RestoreOrder(DropMenuType.ROBOTLIST_INFO);
        // Needed for a player without robots: choseRobotCell is then not called, and the right
        // side must show m_noneCon.
        UpdateRight();
    }

    /// <summary>
    /// Compares item IDs, not references. Null equals nothing, not even null, so no robot counts as
    /// worn while the slot is empty.
    /// </summary>
    static bool IsSame(ItemVo? a, ItemVo? b) => a is not null && a.getValueInt64(ITEM_ATTR_ID) == b?.getValueInt64(ITEM_ATTR_ID);

    void ShowRobots(List<ItemVo> robots, bool isOneKind)
    {
        m_showlist = robots;
        m_isFiltered = isOneKind;
        m_screenLb.Text = Text(isOneKind ? "ROBOT_UUNSCREEN_STR" : "ROBOT_SCREEN_STR");
        UpdataUI();
    }

    /// <summary>Shows the list. The robot that the hero wears comes first.</summary>
    void UpdataUI()
    {
        ItemManager.Instance.sortItem(m_showlist, m_orderType, true);
        if (m_showlist.Find(robot => IsSame(robot, m_equipdata)) is { } worn)
        {
            m_showlist.Remove(worn);
            m_showlist.Insert(0, worn);
        }
        // Runs after the worn robot has moved to the front, so that it becomes the default choice.
        // Changing the sort order keeps an existing choice.
        if (m_choosedata is null && m_showlist.Count > 0) choseRobotCell(m_showlist[0]);
        m_grid.SetData([.. m_showlist]);
        // The marks set by choseRobotCell were for the cells' previous data, so they are set again
        // after the grid has been filled.
        ShowChoice();
    }

    void ShowChoice()
    {
        foreach (var cell in m_grid.GetAllCells().OfType<BaseRobotCell>()) cell.UpdateSelect(m_choosedata);
    }

    void UpdateRight() => (m_noneCon.Active, m_infoCon.Active) = (m_choosedata is null, m_choosedata is not null);
}
