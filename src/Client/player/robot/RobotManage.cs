using static Client.Event;

namespace Client;

/// <summary>Rules and requests for the robots that heroes wear, and for their chips. The robots themselves are items.</summary>
public sealed partial class RobotManage : BaseManager<RobotManage>
{
    readonly RobotPacket m_packet;

    public RobotManage()
    {
        m_packet = new RobotPacket(this);
        regist<CircuitWnd>(WndNameDefine.ITEM_CIRCUIT_WND);
        regist<RobotUpLevelWnd>(WndNameDefine.ITEN_ROBOTUPLEVEL_WND);
        regist<CircuitLevelUpWnd>(WndNameDefine.ITEM_CIRCUITUP_WND);
    }

    // Requests about chips. Their slots are numbered from 1.

    public void sed_robot_addexp(int slot, int exp) => RobotPacket.send_robot_add_exp_c2s(slot, exp);

    /// <summary>Inserts a chip. If the slot already contains one, that chip returns to the bag.</summary>
    public void send_replayequip(int robot_slot, int index, int ic_slot) => RobotPacket.send_robot_inlay_ic_c2s(robot_slot, (byte)index, ic_slot);

    public void send_robot_remove_ic_c2s(int index, int slot) => RobotPacket.send_robot_remove_ic_c2s(slot, (byte)index);
    public void send_robot_ic_port_exchange_on_robot_c2s(int slot, int index) => RobotPacket.send_robot_ic_port_exchange_on_robot_c2s(slot, (byte)index);
    public void send_robot_ic_add_exp_in_bag_c2s(int slot, List<int> consume_slots) => RobotPacket.send_robot_ic_add_exp_in_bag_c2s(slot, [.. consume_slots]);

    public void send_robot_ic_add_exp_on_robot_c2s(int index, int slot, List<int> consume_slots) =>
        RobotPacket.send_robot_ic_add_exp_on_robot_c2s(slot, (byte)index, [.. consume_slots]);

    /// <summary>Shows an error, and lets the player choose again if a choice between new robots was refused.</summary>
    public void recv_robot_error_s2c(robot_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        (PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDCOMPLETE_WND) as BuildCompleteWnd)?.ChoseRefused();
    }

    public void recv_robot_add_exp_s2c(robot_add_exp_s2c msg) => EQUIPUPLEVEL_SUC.Publish(msg.robot_slot);

    public void recv_robot_inlay_ic_success_s2c(robot_inlay_ic_success_s2c msg) => EQUICPORT_SUC.Publish(msg.robot_slot);

    public void recv_robot_remove_ic_success_s2c(robot_remove_ic_success_s2c msg) => CIRCUIT_REMOVE_SUC.Publish(msg.robot_slot);

    /// <summary>Scripts can replace this method.</summary>
    public void recv_robot_ic_port_exchange_success_s2c(robot_ic_port_exchange_success_s2c msg) { }

    /// <summary>Whether the player has no robots, neither in the bag nor worn by heroes.</summary>
    public bool isnothaveEquip() =>
        ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP).Count == 0 && !HeroListManager.Instance.getAllHeroData().Exists(IsWearing);

    /// <summary>Lets the player choose a robot for a hero's slot, if there are any robots.</summary>
    public void ChooseFor(BaseData hero, int place)
    {
        if (isnothaveEquip()) FlyWordManager.Instance.showSystemTipsWithLanguageKey("ROBOT_NONEINFO_STR");
        else HeroListManager.Instance.IfAtHome(hero, () => PopWindowManager.Instance.open(WndNameDefine.ITEM_ROBOT_WND, [null, hero, place]));
    }

    /// <summary>Takes off a robot, by requesting to wear it in the slot where it already is.</summary>
    public static void TakeOff(ItemVo? robot)
    {
        if (robot is not null && ItemManager.Instance.FindHerosinByEquip(robot, out var place) is { } wearer)
            HeroListManager.Instance.IfAtHome(wearer,
                () => ItemManager.Instance.send_item_equip_c2s(wearer.getValueInt64(AttrKeyDefine.ATTR_ID), robot.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT), place));
    }

    /// <summary>Closes the robot window after a hero has put on the robot in this item slot.</summary>
    public static void EquipSuc(int slot) => (PopWindowManager.Instance.getWndByname(WndNameDefine.ITEM_ROBOT_WND) as RobotWnd)?.EquipSuc(slot);

    static bool IsWearing(BaseData hero) =>
        hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) > 0 || hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2) > 0;
}
