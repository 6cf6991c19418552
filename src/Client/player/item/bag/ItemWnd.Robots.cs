using static Shared.ItemAttrKey;

namespace Client;

// The bottom bar of the bag, for inserting chips and for dismantling one or more robots.
public sealed partial class ItemWnd
{
    const int TipHeight = 60;

    [Node("ModalNode/BottomNode")] Node m_bottomNode;
    [Node("ModalNode/BottomNode/ErrorNode/ContenLb")] UILabel m_tipsLb;
    [Node("ModalNode/BottomNode/CircuitNode")] Node m_circuitNode;
    [Node("ModalNode/BottomNode/CircuitNode/Btn")] Node m_circuitBtn;
    [Node("ModalNode/BottomNode/RobotNode")] Node m_robotNode;
    [Node("ModalNode/BottomNode/RobotNode/Btn1")] Node m_robotBtn1;
    [Node("ModalNode/BottomNode/RobotNode/Btn1/Label")] UILabel m_robotBtn1Lb;
    [Node("ModalNode/BottomNode/RobotNode/Btn2")] Node m_robotBtn2;
    [Node("ModalNode/BottomNode/RobotNode/Btn2/Label")] UILabel m_robotBtn2Lb;
    [Node("ModalNode/BottomNode/RobotNode/reward")] Node m_rewardNode;
    [Node("ModalNode/BottomNode/RobotNode/reward/rewardLb")] UILabel m_rewardLb;
    [Node("ModalNode/BottomNode/RobotNode/reward/icon")] UISprite m_rewardSp;
    [Node("ModalNode/BottomNode/RobotNode/SelectNode")] Node m_selectNode;
    [Node("ModalNode/BottomNode/RobotNode/SelectNode/NumLb")] UILabel m_selectLb;

    /// <summary>The robots to dismantle, in the order in which the player chose them.</summary>
    readonly List<ItemVo> m_chooserobots = [];
    /// <summary>The robot whose details are shown.</summary>
    ItemVo? m_chooserobotitem;
    /// <summary>Whether the player is choosing robots to dismantle. If so, a tap adds or removes a robot.</summary>
    bool decrobot;

    void ShowBottomBar(bool hasItems)
    {
        m_circuitNode.Active = CurrentTabType == ItemTabType.Circuit;
        m_robotNode.Active = m_sortNode.Active = CurrentTabType == ItemTabType.Robot;
        m_bottomNode.Active = hasItems && (m_circuitNode.Active || m_robotNode.Active);
        if (m_circuitNode.Active) m_tipsLb.Text = Text("CIRCUIT_ITEMDES_STR");
    }

    void UpdateRobotInfo()
    {
        m_chooserobots.Clear();
        m_chooserobotitem = null;
        foreach (var cell in m_robotgrid.GetAllCells().OfType<BaseRobotCell>()) cell.UpdateSelect(null);
        UpdateRobotReward();
        UpdateRobotState();
    }

    void UpdateRobotReward()
    {
        m_selectLb.Text = NumberTexts.Of(m_chooserobots.Count);
        m_rewardLb.Text = NumberTexts.Of(RobotManage.Instance.getDecRewards(m_chooserobots));
    }

    void UpdateRobotState()
    {
        m_selectNode.Active = m_rewardNode.Active = decrobot;
        m_tipsLb.Text = Text(decrobot ? "ROBOT_TIPS2_STR" : "ROBOT_TIPS1_STR");
        m_robotBtn1Lb.Text = Text(decrobot ? "MainUI_BUILDING_MOVE_QUIT_STR" : "ROBOT_BATCH_STR");
        m_robotBtn2Lb.Text = Text(decrobot ? "MainUI_BUILDING_MOVE_FIN_STR" : "ROBOT_GOTOHERO_STR");
    }

    void onClickRobot1()
    {
        decrobot = !decrobot;
        UpdateRobotInfo();
    }

    void onClickRobot2()
    {
        if (!decrobot)
        {
            PopWindowManager.Instance.open(WndNameDefine.HEROLIST_WND);
            return;
        }
        var reward = RobotManage.Instance.getDecRewards(m_chooserobots);
        if (reward < 1) Notify("BUILD_CHOSEROBOT_STR");
        else DialogManager.Instance.showDialog(Text("ROBOT_DEC_TIPS_STR", reward), _ => Dismantle());
    }

    void Dismantle() => BuildManager.Instance.send_robot_decompose_c2s([.. m_chooserobots.Select(robot => robot.getValueInt32(ITEM_ATTR_SLOT))]);

    void UpdateDec() => UpdateRobotInfo();

    bool ClickRobotFunc(ItemVo item)
    {
        if (decrobot) return ToggleForDismantling(item);
        m_chooserobotitem = item;
        foreach (var cell in m_robotgrid.GetAllCells().OfType<BaseRobotCell>()) cell.UpdateSelect(item);
        TipsManager.Instance.DirectOpenRobotConTips(item, Node.Position, false, 0, TipHeight);
        return true;
    }

    /// <summary>
    /// Adds a robot to the selection for dismantling, or removes the robot from the selection. If a hero uses the robot, offers to unequip it
    /// instead.
    /// </summary>
    bool ToggleForDismantling(ItemVo item)
    {
        var isWorn = item.getValueInt32(ITEM_ATTR_SLOT) <= ItemDefine.EQUIP_SLOT_ENDEX;
        var isPicked = !m_chooserobots.Remove(item) && !isWorn;
        if (isPicked) m_chooserobots.Add(item);
        else if (isWorn) DialogManager.Instance.showDialog(Text("ROLEINFOTIPS_STR"), _ => RobotManage.TakeOff(item));
        UpdateRobotReward();
        return isPicked;
    }

    bool UpdateRobotFunc(ItemVo item)
    {
        var slot = item.getValueInt32(ITEM_ATTR_SLOT);
        return decrobot ? m_chooserobots.Exists(robot => robot.getValueInt32(ITEM_ATTR_SLOT) == slot) : m_chooserobotitem?.getValueInt32(ITEM_ATTR_SLOT) == slot;
    }
}
