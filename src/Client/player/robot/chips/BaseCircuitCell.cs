using static Shared.ItemAttrKey;

namespace Client;

/// <summary>A cell that shows a chip. The background has the chip's colour.</summary>
[Template("Item/BaseCircuitCell")]
public sealed partial class BaseCircuitCell : NewQorBaseCell<ItemVo>
{
    const int TipGap = 60;

    [Node("bg")] UISprite m_bg;
    [Node("bg/iconSp")] UISprite m_iconSp;
    [Node("bg/LevelBg")] Node m_levelBg;
    [Node("bg/LevelBg/levelSp")] UISprite m_levelSp;
    [Node("bg/LevelBg/LevelLb")] UILabel m_levelLb;
    [Node("bg/leftportSp")] UISprite m_leftSp;
    [Node("bg/RightportSp")] UISprite m_rightSp;
    [Node("bg/chooseItem")] Node m_chooseItem;

    ItemVo? m_chosedata, m_equip;
    int m_choseindex;
    Action<ItemVo>? m_bgclickhandle;
    CirCuitBtnType? m_Tipstype;
    bool m_showlevel = true;

    // These methods must be called before the chip is set.
    public void setshowlevel(bool showlevel) => m_showlevel = showlevel;
    public void setaction(Action<ItemVo> action) => m_bgclickhandle = action;

    /// <summary>Sets the robot that contains the chip. The index of the chip's slot (counted from 1) must be set with setEquipindex.</summary>
    public void setEquip(ItemVo robot) => m_equip = robot;
    public void setEquipindex(int index) => m_choseindex = index;

    /// <summary>Makes a tap on the cell open a tip about the chip. The tip offers the given action.</summary>
    public void ShowTips(CirCuitBtnType type) => m_Tipstype = type;

    /// <summary>Marks the cell if it shows the chosen chip.</summary>
    public void ChooseItem(ItemVo? item)
    {
        m_chosedata = item;
        ShowChoice();
    }

    protected override void initCell()
    {
        var colour = RobotManage.Instance.getcircuitcolorindex(m_data);
        (m_bg.SpriteName, m_levelSp.SpriteName) = (RobotManage.Instance.getcircuitbgColor(colour), RobotManage.Instance.getcircuitlevelColor(colour));
        m_iconSp.SpriteName = m_data.getValueString(ITEM_ATTR_ICON) ?? "";
        // Hides the level if it is 0. Chips that only serve as an illustration have no level.
        var level = m_data.getValueInt32(ITEM_ATTR_LEVEL);
        m_levelBg.Active = m_showlevel && level > 0;
        m_levelLb.Text = NumberTexts.Of(level);
        ShowPorts();
        ShowChoice();
    }

    /// <summary>Returns the chip's own attribute and those of its two ports.</summary>
    public List<KeyValStruct> getAddAttr()
    {
        if (m_data is null) return [];
        var level = m_data.getValueInt32(ITEM_ATTR_LEVEL);
        var key = robot_ic_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.basekey ?? 0;
        // The ports' values are calculated with the chip's level plus 1, as on the servers.
        return [new(key, RobotManage.Instance.geticbaseVal(m_data)), .. Ports.Select(port => new KeyValStruct(port.arrtkey, RobotManage.PortValue(port, level + 1)))];
    }

    List<IcPort> Ports => m_data?.get(ITEM_ATTR_PORT) as List<IcPort> ?? [];

    protected override void onCreated()
    {
        m_bg.Node.OnClick(OnclickBg);
        Subscribe(Event.BASE_CHANGEICPORT, () =>
        {
            if ((m_equip?.get(ITEM_ATTR_ICLIST) as List<RobotIcs>)?.ElementAtOrDefault(m_choseindex - 1) is { protoid: > 0 } slot)
                m_data = ItemManager.Instance.GetItemfromIcport(slot);
            ShowPorts();
        });
    }

    void ShowPorts() => (m_leftSp.SpriteName, m_rightSp.SpriteName) =
        (RobotManage.Instance.getictypeSp(Ports.ElementAtOrDefault(0).type), RobotManage.Instance.getictypeSp(Ports.ElementAtOrDefault(1).type));

    void ShowChoice() => m_chooseItem.Active = m_chosedata is not null && m_chosedata.getValueInt64(ITEM_ATTR_ID) == m_data?.getValueInt64(ITEM_ATTR_ID);

    void OnclickBg()
    {
        if (m_data is null) return;
        if (m_Tipstype is { } type)
        {
            TipsManager.Instance.DirectCloseCircuitTips();
            TipsManager.Instance.DirectOpenCircuitTips(m_data, null, type, 0, m_bg.Node.Position, true, TipGap, TipGap);
        }
        m_bgclickhandle?.Invoke(m_data);
    }
}
