namespace Client;

/// <summary>A robot's slot for a chip: locked, empty or filled.</summary>
[Template("Item/IcportCell")]
public sealed partial class BaseIcportCell : NewQorBaseCell<RobotIcs>
{
    const string UnlockLevelsKey = "4";

    [Node("bg")] UISprite m_bgSp;
    [Node("lockcell")] Node m_lockcellGo;
    [Node("addcell")] Node m_addcellGo;
    [Node("CircuitNode")] Node m_circuitNode;

    ItemVo m_equipdate = null!;
    int m_circuitindex;
    Template m_circuitGo = null!;
    Action<int, bool>? p_clickItem;
    BaseCircuitCell? m_cell;
    /// <summary>Whether the slot has been empty so far. If so, the next chip appears with an effect.</summary>
    bool m_showeffect;

    // Both methods must be called before SetData.
    public void SetParentdate(ItemVo robot, int index) => (m_equipdate, m_circuitindex) = (robot, index);
    public void SetCircuitGo(Template circuit) => m_circuitGo = circuit;

    /// <param name="handle">Called when the cell is tapped, with the slot's index and whether the slot contains a chip.</param>
    public void SetClickHandle(Action<int, bool> handle) => p_clickItem = handle;

    /// <summary>Returns the attributes that the chip gives the robot. Ports only count if they match those of the adjacent chips.</summary>
    public List<KeyValStruct> getAddAttr()
    {
        if (m_data is not { protoid: > 0 } || m_cell is null || m_equipdate.get(ItemAttrKey.ITEM_ATTR_ICLIST) is not List<RobotIcs> slots) return [];
        var (given, links) = (m_cell.getAddAttr(), RobotManage.LinksOf(slots, m_circuitindex));
        if (!links.Left && given.Count > 1) given[1] = new(given[1].key, 0);
        if (!links.Right && given.Count > 2) given[2] = new(given[2].key, 0);
        return given;
    }

    protected override void registEvent()
    {
        m_addcellGo.OnClick(() => p_clickItem?.Invoke(m_circuitindex, false));
        m_lockcellGo.OnClick(() => FlyWordManager.Instance.showSystemTips(
            Text("ROBOT_UPOPEN_STR", robot_common_proto.Instance.Find(UnlockLevelsKey)?.defaultvalue.ElementAtOrDefault(m_circuitindex))));
    }

    protected override void initCell()
    {
        var isFilled = m_data.protoid > 0;
        var isOpen = ItemUtil.getIcopenstate(m_equipdate, m_circuitindex);
        m_bgSp.SpriteName = ItemUtil.getCircuitSp(m_data.color);
        m_circuitNode.Active = isFilled;
        m_addcellGo.Active = !isFilled && isOpen;
        m_lockcellGo.Active = !isFilled && !isOpen;
        if (isFilled) ShowCircuit();
        else m_showeffect = true;
    }

    void ShowCircuit()
    {
        if (m_cell is null)
        {
            m_cell = m_circuitGo.Create(m_circuitNode).Add<BaseCircuitCell>();
            m_cell.setaction(_ => p_clickItem?.Invoke(m_circuitindex, true));
        }
        m_cell.setEquip(m_equipdate);
        m_cell.setEquipindex(m_data.index);
        m_cell.SetData(ItemManager.Instance.GetItemfromIcport(m_data));
        if (!m_showeffect) return;
        m_showeffect = false;
        Node.Get<UIEffect>()?.play();
        SoundManager.Instance.playUIEffectSound("open_wnd.mp3");
    }
}
