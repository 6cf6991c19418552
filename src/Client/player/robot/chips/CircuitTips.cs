/*
 * Shows one chip in a tip, with buttons that depend on m_circuitType. setData stores the chip, the
 * robot and the slot, fills the texts at once through initWnd, and adds the chip's picture when
 * the assets have loaded. Row 0 holds the chip's own attribute and rows 1 and 2 hold its ports,
 * which light up only while linked to neighbours in the robot. The buttons close the tip, then
 * send a message to the servers or open another window. A port change event refreshes the port
 * rows through changeportEvent.
 */
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>The action that the tip about a chip offers.</summary>
public enum CirCuitBtnType { None = 0, Equip = 1, Remove = 2, Replace = 3, OpenCircuit = 4, ITEM = 5 }

/// <summary>A tip about a chip. Shows the chip's attribute and the attributes of its two ports.</summary>
[Template("Tips/CircuitTips")]
public sealed partial class CircuitTips : BaseComponent, ITipPanel
{
    /// <summary>
    /// The background's height with the row of buttons and without it.
    /// </summary>
    const int m_normalHeight = 600, m_noBottomHeight = 512;

    static readonly Color activeColor = new(255, 231, 188), normalColor = new(128, 131, 163);

    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Node("ClickArea")] Node m_preventGo;
    [Node("bg")] Node m_bgGo;
    [Node("bg/CellPos/CircuitCell/bg")] UISprite m_bgSp;
    [Node("bg/CellPos/CircuitCell/bg/TypeNode/NameLb")] UILabel m_name1Lb;
    [Node("bg/CellPos/CircuitCell/bg/TypeNode/levelLb")] UILabel m_levelLb;
    [Node("bg/CellPos/CircuitCell/bg/TypeNode/iconPos")] Node m_iconPos;
    /// <summary>
    /// These three arrays have a row for the chip's own attribute and one for each port, while the
    /// four arrays after them only cover the ports. Port 0 therefore belongs to row 1, and port 1
    /// to row 2.
    /// </summary>
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{1..3}/icon")] UISprite[] m_iconSps;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{1..3}/attrname")] UILabel[] m_nameLbs;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{1..3}/attrvalue")] UILabel[] m_valueLbs;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{2..3}/bg")] UISprite[] m_grounds;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{2..3}/AttrtypeSp")] UISprite[] m_plugs;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{2..3}/NotOpen")] Node[] m_notOpen;
    [Node("bg/CellPos/CircuitCell/bg/AttrNode/Attr{2..3}/NotOpen/Label")] UILabel[] m_notOpenLbs;
    [Node("bg/CellPos/CircuitCell/bg/ButtomNode")] Node m_bottomNode;
    [Node("bg/CellPos/CircuitCell/bg/ButtomNode/LevelUpBtn")] Node m_levelupBtn;
    [Node("bg/CellPos/CircuitCell/bg/ButtomNode/LevelUpBtn/Label")] UILabel m_canuplevelLb;
    [Node("bg/CellPos/CircuitCell/bg/ButtomNode/EquipBtn")] Node m_equipBtn;
    [Node("bg/CellPos/CircuitCell/bg/ButtomNode/EquipBtn/Label")] UILabel m_equipBtnLb;

    ItemVo m_data = null!;
    /// <summary>
    /// The robot that the tip refers to. For Equip and Replace, the chip shown is still in the bag
    /// and this is the robot that would receive it.
    /// </summary>
    ItemVo? m_equipdata;
    int m_circuitindex;
    CirCuitBtnType m_circuitType;
    BaseCircuitCell? m_basecircuitcell;
    long openedFrame;

    /// <summary>Whether the chip is in the robot.</summary>
    bool m_haverobot => m_equipdata is not null && m_circuitType is not (CirCuitBtnType.Equip or CirCuitBtnType.Replace);

    /// <summary>
    /// Empty without a robot, so that looking up a slot by index gives null instead of failing.
    /// </summary>
    List<RobotIcs> Slots => m_equipdata?.get(ITEM_ATTR_ICLIST) as List<RobotIcs> ?? [];

    public Node GetTouchArea() => m_bgGo;
    public float getWidth() => m_bgSp.Width;
    public float getHeight() => m_bgSp.Height;

    /// <summary>
    /// Must be called before setData, which uses the type to choose the buttons, the height and
    /// whether the ports can count as linked.
    /// </summary>
    public void setCircuitType(CirCuitBtnType type) => m_circuitType = type;
    public void setBgClick(bool clickarea) => m_preventGo.Active = clickarea;

    /// <param name="list">The chip, the robot or null, the index of the slot (counted from 0), and an action that positions the tip.</param>
    public void setData(object?[] list)
    {
        m_data = (ItemVo)list[0]!;
        m_equipdata = (ItemVo?)list[1];
        m_circuitindex = (int)list[2]!;
        // Runs before the assets load, so the background already has its final height when the
        // last action in the list positions the tip.
        initWnd();
        LoadAssets(() =>
        {
            m_basecircuitcell = circuitCell.Create(m_iconPos).Add<BaseCircuitCell>();
            m_basecircuitcell.setshowlevel(false);
            m_basecircuitcell.SetData(m_data);
            ((Action)list[3]!)();
        });
    }

    protected override void onCreated()
    {
        openedFrame = World.Clock.Frame;
        m_canuplevelLb.Text = Text("FOSTER_LEVELUP_STR");
        foreach (var label in m_notOpenLbs) label.Text = Text("CIRCUIT_NOTOPEN_STR");
        m_levelupBtn.OnClick(OnClickuplevelGo);
        m_equipBtn.OnClick(OnClickequipGo);
        m_preventGo.OnClick(OnChooseEnd);
        Subscribe(Event.BASE_CHANGEICPORT, changeportEvent);
        World.Ui.Touch.AnyClick += OnClickEvent;
        // The touch object belongs to the world's UI and not to this tip, so the handler has to be
        // removed explicitly.
        AtEnd(() => World.Ui.Touch.AnyClick -= OnClickEvent);
    }

    /// <summary>
    /// Closes the tip after a click. Ignores the click that opened the tip. Does nothing if the click has already replaced this tip with another one.
    /// </summary>
    void OnClickEvent(Node? node)
    {
        if (World.Clock.Frame != openedFrame && TipsManager.Instance.IsShown(this)) OnChooseEnd();
    }

    public void OnChooseEnd()
    {
        TipsManager.Instance.DirectCloseRobotTips();
        TipsManager.Instance.DirectCloseRobotConTips();
        TipsManager.Instance.DirectCloseCircuitTips();
    }

    void initWnd()
    {
        UpdateBottom();
        var level = m_data.getValueInt32(ITEM_ATTR_LEVEL);
        (m_name1Lb.Text, m_levelLb.Text) = (m_data.getValueString(ITEM_ATTR_NAME) ?? "", Text("CIRCUIT_LEVEL_STR", level));
        // The value grows by a fixed step per level: with a baseval of 10 and an upval of 2, a
        // chip of level 4 shows 10 + 2 * 3 = 16. A chip without a row in robot_ic_proto shows key
        // 0 and value 0.
        Show(0, robot_ic_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.basekey ?? 0, RobotManage.Instance.geticbaseVal(m_data));
        UpdateAttr();
    }

    void UpdateAttr()
    {
        var ports = m_data.get(ITEM_ATTR_PORT) as List<IcPort> ?? [];
        // A chip outside the robot has no neighbours, so the default marks both ports as not
        // linked. In slot 0, the left port is never linked, while the right one is if slot 1 holds
        // a chip whose left port has the same type.
        var links = m_haverobot && m_data.getIsProtoData() ? RobotManage.LinksOf(Slots, m_circuitindex) : default;
        // There are only rows for two ports, so further ones are ignored. With fewer ports, the
        // remaining rows are left as they are.
        foreach (var (i, port) in ports.Take(m_plugs.Length).Index())
        {
            Show(i + 1, port.arrtkey, RobotManage.PortValue(port, m_data.getValueInt32(ITEM_ATTR_LEVEL)));
            SetBgSp(i, port, i == 0 ? links.Left : links.Right);
        }
    }

    void Show(int row, int key, int value)
    {
        m_iconSps[row].SpriteName = ItemUtil.getattricon(key);
        m_nameLbs[row].Text = ItemUtil.getAttrOnlyStr(key);
        m_valueLbs[row].Text = NumberTexts.Of(value);
    }

    void SetBgSp(int end, IcPort port, bool isLinked)
    {
        m_grounds[end].SpriteName = isLinked ? "hexin_di" : "hexin_di_weijihuo";
        m_plugs[end].SpriteName = RobotManage.Instance.getictypeBigSp(port.type, isLinked);
        m_notOpen[end].Active = !isLinked;
        // The attribute rows are shifted by one against the ports: end 0 colours row 1.
        m_iconSps[end + 1].Color = m_nameLbs[end + 1].Color = m_valueLbs[end + 1].Color = isLinked ? activeColor : normalColor;
    }

    void UpdateBottom()
    {
        // True only if a chip from the bag is shown for a slot that already holds another one.
        // Equip is then labelled as a replacement, because the new chip takes the place of the old
        // one.
        var isFilled = m_equipdata is not null && !m_data.getIsProtoData() && Slots.ElementAtOrDefault(m_circuitindex) is { protoid: not 0 };
        m_bottomNode.Active = m_circuitType != CirCuitBtnType.None;
        m_bgSp.Height = m_bottomNode.Active ? m_normalHeight : m_noBottomHeight;
        m_equipBtn.Active = m_circuitType != CirCuitBtnType.ITEM;
        // The level button is the only one left, so it moves to the middle.
        if (!m_equipBtn.Active) m_levelupBtn.LocalPosition = m_levelupBtn.LocalPosition with { X = 0 };
        m_equipBtnLb.Text = Text(m_circuitType switch
        {
            CirCuitBtnType.Equip when !isFilled => "CIRCUIT_ADD_STR",
            CirCuitBtnType.Remove => "CIRCUIT_REMOVE_STR",
            _ => "CIRCUIT_REPLACE_STR",
        });
    }

    public void OnClickuplevelGo()
    {
        OnChooseEnd();
        // CircuitLevelUpWnd tells the two cases apart by these arguments: with the robot and the
        // slot it raises the chip in the robot, with the chip alone the one in the bag.
        PopWindowManager.Instance.open(WndNameDefine.ITEM_CIRCUITUP_WND, m_haverobot ? [m_data, m_equipdata, m_circuitindex] : [m_data]);
    }

    public void OnClickequipGo()
    {
        OnChooseEnd();
        if (m_equipdata is null) return;
        // The servers count a robot's chip slots from 1, so index 0 is sent as 1.
        var (robot, chipSlot) = (m_equipdata.getValueInt32(ITEM_ATTR_SLOT), m_circuitindex + 1);
        if (m_circuitType == CirCuitBtnType.Remove) RobotManage.Instance.send_robot_remove_ic_c2s(chipSlot, robot);
        if (m_circuitType is CirCuitBtnType.Equip or CirCuitBtnType.Replace)
            RobotManage.Instance.send_replayequip(robot, chipSlot, m_data.getValueInt32(ITEM_ATTR_SLOT));
        // Remove and Equip send their message and also open the chip window at this slot. Replace
        // only sends its message, and OpenCircuit only opens the window.
        if (m_circuitType != CirCuitBtnType.Replace) PopWindowManager.Instance.open(WndNameDefine.ITEM_CIRCUIT_WND, [m_equipdata, m_circuitindex]);
    }

    /// <summary>Swaps the chip's two ports.</summary>
    [ForScripts] public void OnClickExcBtn()
    {
        // A chip in the bag is addressed by its own bag slot, but one in a robot by the robot's
        // bag slot and the position within the robot.
        if (!m_data.getIsProtoData()) RobotManage.Instance.send_robot_ic_port_exchange_in_bag_c2s(m_data.getValueInt32(ITEM_ATTR_SLOT));
        else if (m_equipdata is not null)
            RobotManage.Instance.send_robot_ic_port_exchange_on_robot_c2s(m_equipdata.getValueInt32(ITEM_ATTR_SLOT), m_circuitindex + 1);
    }

    public void changeportEvent()
    {
        // A chip in the robot is built again from its slot, since m_data was made from the slot's
        // earlier contents. If the slot is now empty, the old data stays.
        if (m_haverobot && Slots.ElementAtOrDefault(m_circuitindex) is { protoid: > 0 } slot)
        {
            m_data = ItemManager.Instance.GetItemfromIcport(slot);
            // The picture may not have loaded yet; the action in setData then uses the new m_data.
            m_basecircuitcell?.SetData(m_data);
        }
        UpdateAttr();
    }
}
