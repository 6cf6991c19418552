using static Client.Event;

namespace Client;

/// <summary>
/// Rules and requests for robots and their chips. Heroes use robots as equipment. The robots themselves are items, so ItemManager stores them.
/// </summary>
public sealed partial class RobotManage : BaseManager<RobotManage>
{
    static readonly string[] levelBackgrounds = ["", "hexin_hongsedengji", "hexin_lvsedengji", "hexin_lansedengji"];
    static readonly string[] plugSprites = ["", "jiqiren_dianlubanyitou", "jiqiren_dianlubanliangtou", "jiqiren_dianlubansantou", "jiqiren_dianlubansitou"];

    public RobotManage()
    {
        regist<CircuitWnd>(WndNameDefine.ITEM_CIRCUIT_WND);
        regist<RobotUpLevelWnd>(WndNameDefine.ITEN_ROBOTUPLEVEL_WND);
        regist<CircuitLevelUpWnd>(WndNameDefine.ITEM_CIRCUITUP_WND);
    }

    // Requests about robots and their chips. The slots for chips are counted from 1.

    public void sed_robot_addexp(int slot, int exp) => RobotPacket.send_robot_add_exp_c2s(slot, exp);

    /// <summary>Inserts a chip. If the slot already contains one, that chip returns to the bag.</summary>
    public void send_replayequip(int robot_slot, int index, int ic_slot) => RobotPacket.send_robot_inlay_ic_c2s(robot_slot, (byte)index, ic_slot);

    public void send_robot_remove_ic_c2s(int index, int slot) => RobotPacket.send_robot_remove_ic_c2s(slot, (byte)index);
    public void send_robot_ic_port_exchange_on_robot_c2s(int slot, int index) => RobotPacket.send_robot_ic_port_exchange_on_robot_c2s(slot, (byte)index);
    public void send_robot_ic_add_exp_in_bag_c2s(int slot, List<int> consume_slots) => RobotPacket.send_robot_ic_add_exp_in_bag_c2s(slot, [.. consume_slots]);

    public void send_robot_ic_add_exp_on_robot_c2s(int index, int slot, List<int> consume_slots) =>
        RobotPacket.send_robot_ic_add_exp_on_robot_c2s(slot, (byte)index, [.. consume_slots]);

    /// <summary>Shows an error. If the servers have refused the player's choice between two new robots, lets the player choose again.</summary>
    public void recv_robot_error_s2c(robot_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        (PopWindowManager.Instance.getWndByname(WndNameDefine.BUILDCOMPLETE_WND) as BuildCompleteWnd)?.OnChoiceRefused();
    }

    public void recv_robot_add_exp_s2c(robot_add_exp_s2c msg) => EQUIPUPLEVEL_SUC.Publish(msg.robot_slot);

    public void recv_robot_inlay_ic_success_s2c(robot_inlay_ic_success_s2c msg) => EQUICPORT_SUC.Publish(msg.robot_slot);

    public void recv_robot_remove_ic_success_s2c(robot_remove_ic_success_s2c msg) => CIRCUIT_REMOVE_SUC.Publish(msg.robot_slot);

    /// <summary>Does nothing by default, but scripts can replace this method.</summary>
    public void recv_robot_ic_port_exchange_success_s2c(robot_ic_port_exchange_success_s2c msg) { }

    /// <summary>Whether the player has no robots, neither in the bag nor in the equipment of heroes.</summary>
    public bool isnothaveEquip() =>
        ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP).Count == 0 && !HeroListManager.Instance.getAllHeroData().Exists(HasRobot);

    public void ChooseRobotFor(BaseData hero, int index)
    {
        if (isnothaveEquip()) Notify("ROBOT_NONEINFO_STR");
        else HeroListManager.Instance.RunIfAtHome(hero, () => PopWindowManager.Instance.open(WndNameDefine.ITEM_ROBOT_WND, [null, hero, index]));
    }

    /// <summary>
    /// Takes off a robot. There is no separate request for this. Instead, the client asks the servers to put the robot into its current slot again,
    /// and the servers then take it off.
    /// </summary>
    public static void TakeOff(ItemVo? robot)
    {
        if (robot is not null && ItemManager.Instance.FindHerosinByEquip(robot, out var index) is { } wearer)
            HeroListManager.Instance.RunIfAtHome(wearer,
                () => ItemManager.Instance.send_item_equip_c2s(wearer.getValueInt64(AttrKeyDefine.ATTR_ID), robot.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT), index));
    }

    /// <summary>Closes the robot window after a hero has been equipped with a robot.</summary>
    /// <param name="slot">The robot's new item slot.</param>
    public static void EquipSuc(int slot) => (PopWindowManager.Instance.getWndByname(WndNameDefine.ITEM_ROBOT_WND) as RobotWnd)?.EquipSuc(slot);

    static bool HasRobot(BaseData hero) =>
        hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) > 0 || hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2) > 0;

    public int getDecRewards(List<ItemVo> robots) => robots.Sum(getDecReward);

    /// <summary>
    /// Returns the energy that the player gets for dismantling a robot: a fixed amount for its kind, plus a share of the energy spent on its levels.
    /// </summary>
    public int getDecReward(ItemVo robot) =>
        (robot_proto.Instance.FindById(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO))?.energy ?? 0)
        + (int)(BuildManager.Instance.getDecRecate() * BuildManager.Instance.getAllexpwithLevel(robot.getValueInt32(ItemAttrKey.ITEM_ATTR_LEVEL)));

    public string getcircuitbgColor(int colorindex) => colorindex is >= 1 and <= 3 ? ItemUtil.getCircuitSp(colorindex) : "";

    public string getcircuitlevelColor(int colorindex) => levelBackgrounds.ElementAtOrDefault(colorindex) ?? "";

    /// <summary>Returns the sprite for a port of a chip.</summary>
    public string getictypeSp(int type) => plugSprites.ElementAtOrDefault(type) ?? "";

    /// <summary>Returns the large sprite for a port of a chip. The sprite is grey if the port is not linked to a port of an adjacent chip.</summary>
    public string getictypeBigSp(int type, bool isactive) => type is < 1 or > 4 ? "" : isactive ? $"hexin_{type}" : $"hexin_{type}_weijihuo";

    public string getrobotbg(int type) => type switch
    {
        1 => "jiqirenkuang_guileizhuangtai",
        >= 2 and <= 5 => $"jiqirenkuang_{type - 1}",
        _ => "jiqirenkuang_5",
    };

    /// <summary>Returns the sprite for the frame around a hero's robot.</summary>
    /// <param name="type">The robot's number of stars.</param>
    public string getrobotHerobg(int type) => type switch
    {
        1 => "peishi_bai",
        2 => "peishi_lv",
        3 => "peishi_lan",
        4 => "peishi_zi",
        5 => "peishi_cheng",
        _ => "",
    };
}
