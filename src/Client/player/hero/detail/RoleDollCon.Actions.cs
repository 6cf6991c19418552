/*
 * Handles the buttons and the chip slots of the robot panel. OpenTypechange picks the buttons by
 * m_type, and RegisterActions connects them. Most actions pass through RunIfWearerIsHome, which
 * asks HeroListManager first if a hero wears the robot. LoadPorts creates the chip cells once, and
 * updateicport fills them from the robot's list whenever the robot or its chips change.
 */
using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class RoleDollCon
{
    /// <summary>
    /// The distance of each of the two buttons from the middle when both are shown.
    /// </summary>
    const float ButtonX = 120;

    [Asset(PathManager.BASE_ICPORT_CELL_PATH)] Template portCell;
    [Asset(PathManager.BASE_CIRCUIT_CELL_PATH)] Template circuitCell;
    [Node("Normal/iconBg/equip")] Node m_equipGo;
    [Node("Normal/InfoCon/dismantleBtn")] Node m_dismantleBtn;
    [Node("Normal/IcportCon")] Node m_icportCon;
    [Node("Normal/IcportCon/Link{0..2}")] Node[] m_linkGo;
    [Node("Normal/IcportCon/Cell{0..3}")] Node[] m_cellGo;
    [Node("BtnNode")] Node m_btnNode;
    [Node("BtnNode/LevelUpBtn")] Node m_levelUpBtn;
    [Node("BtnNode/ChangeBtn")] Node m_changeBtn;
    [Node("BtnNode/ChangeBtn/Label")] UILabel m_changeLb;

    /// <summary>
    /// Empty until the templates have loaded. The order matches m_cellGo, so a cell's index is also
    /// the index of its chip in the robot's list.
    /// </summary>
    BaseIcportCell[] m_icportcells = [];
    /// <summary>
    /// Whether loading has started, not whether it is complete.
    /// </summary>
    bool m_isloadicport;

    /// <summary>Shows the buttons for the actions that are possible in the panel's context.</summary>
    void OpenTypechange()
    {
        // Both ends of the range count as worn. Without a robot the value is null, which does not
        // match the pattern and gives false.
        var isWorn = m_data?.getValueInt32(ITEM_ATTR_SLOT) is >= ItemDefine.EQUIP_SLOT_INDEX and <= ItemDefine.EQUIP_SLOT_ENDEX;
        m_equipGo.Active = isWorn || m_type is OpenDollType.ChooseMyEquip or OpenDollType.MyEquipLevelUp;
        m_btnNode.Active = m_data is not null && m_type is not (OpenDollType.Normal or OpenDollType.OtherPlayer);
        m_dismantleBtn.Active = m_type == OpenDollType.MyEquipLevelUp;
        (m_levelUpBtn.Active, m_changeBtn.Active) = (m_type != OpenDollType.Decompose, m_type != OpenDollType.Item);
        // Reads the states set above, so it must come after them. If both buttons are shown, they
        // are at -120 and 120. Decompose has only the change button and Item only the one for
        // levels, and a single button moves to 0.
        m_levelUpBtn.LocalPosition = m_levelUpBtn.LocalPosition with { X = m_changeBtn.Active ? -ButtonX : 0 };
        m_changeBtn.LocalPosition = m_changeBtn.LocalPosition with { X = m_levelUpBtn.Active ? ButtonX : 0 };
        // The default text is for ChooseMyEquip and Decompose, where onClickEquip takes the robot
        // off. The cases here and there must match.
        m_changeLb.Text = Text(m_type switch
        {
            OpenDollType.ChooseEquiup => "ROBOT_WEAR_STR",
            OpenDollType.MyEquipLevelUp => "ROBOT_REPLACE_STR",
            _ => "CIRCUIT_REMOVE_STR",
        });
    }

    void RegisterActions()
    {
        m_emptyGo.OnClick(onChoseRobot);
        m_changeBtn.OnClick(onClickEquip);
        // The tips are closed inside the callback, so they stay open if RunIfAtHome does not run
        // the action.
        m_levelUpBtn.OnClick(() => RunIfWearerIsHome(() =>
        {
            PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ITEN_ROBOTUPLEVEL_WND, m_data);
            TipsManager.Instance.DirectCloseRobotConTips();
        }));
        m_dismantleBtn.OnClick(TakeOff);
    }

    /// <summary>
    /// A robot that no hero wears has nobody to wait for, so the action runs at once.
    /// </summary>
    void RunIfWearerIsHome(Action action)
    {
        if (ItemManager.Instance.FindHerosinByEquip(m_data, out _) is { } wearer) HeroListManager.Instance.RunIfAtHome(wearer, action);
        else action();
    }

    void onChoseRobot() => RunIfWearerIsHome(() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ITEM_ROBOT_WND, m_data, m_herodata, m_itemindex));

    void onClickEquip()
    {
        switch (m_type)
        {
            case OpenDollType.ChooseMyEquip or OpenDollType.Decompose:
                DialogManager.Instance.showDialog(Text("ROLEINFOTIPS_STR"), _ => TakeOff());
                break;
            case OpenDollType.ChooseEquiup:
                // Wearing needs both a robot and the hero from setherodata. The message names the
                // hero, the slot where the robot is now, and the hero's slot it goes to.
                if (m_data is null || m_herodata is null) NotifyError("ROBOT_CHOSECELL_STR");
                else RunIfWearerIsHome(() => ItemManager.Instance.send_item_equip_c2s(m_herodata.getValueInt64(ATTR_ID), m_data.getValueInt32(ITEM_ATTR_SLOT), m_itemindex));
                break;
            case OpenDollType.MyEquipLevelUp:
                onChoseRobot();
                break;
        }
        // Runs after every case, even if only a dialog or an error was shown.
        TipsManager.Instance.DirectCloseRobotConTips();
    }

    void TakeOff() => RobotManage.TakeOff(m_data);

    void LoadPorts()
    {
        if (m_isloadicport) return;
        // Set before loading starts, because SetData calls this method for each robot and a second
        // call during loading would create the cells twice.
        m_isloadicport = true;
        LoadAssets(() =>
        {
            m_icportcells = [.. m_cellGo.Select(slot => portCell.Create(slot).Add<BaseIcportCell>())];
            foreach (var cell in m_icportcells)
            {
                cell.SetClickHandle((index, hasCircuit) => RunIfWearerIsHome(() => ClickCircuit(index, hasCircuit)));
                cell.SetCircuitGo(circuitCell);
            }
            // SetData may have drawn the robot before the cells existed, when updateicport had to
            // return early. This call makes up for it, using the robot that is set now.
            updateicport();
        });
    }

    void updateicport()
    {
        // Robots without a chip list and cells that have not loaded yet leave the display as it
        // is.
        if (m_data?.get(ITEM_ATTR_ICLIST) is not List<RobotIcs> circuits || m_icportcells.Length == 0) return;
        for (var i = 0; i < m_icportcells.Length; i++)
        {
            // The number of chip entries decides how many cells are visible. With three entries,
            // cells 0 to 2 are shown and cell 3 is hidden.
            m_icportcells[i].Node.Active = i < circuits.Count;
            if (i >= circuits.Count) continue;
            m_icportcells[i].SetParentdate(m_data, i);
            m_icportcells[i].SetData(circuits[i]);
        }
        // Link i joins cells i and i + 1, so it needs both entries. With three entries, links 0
        // and 1 depend on AreLinked, and link 2 is hidden.
        for (var i = 0; i < m_linkGo.Length; i++) m_linkGo[i].Active = i + 1 < circuits.Count && RobotManage.AreLinked(circuits[i], circuits[i + 1]);
    }

    void ClickCircuit(int index, bool hasCircuit)
    {
        // The list is read at the time of the tap, because the cells keep their handlers when the
        // panel changes to another robot.
        if (m_data?.get(ITEM_ATTR_ICLIST) is not List<RobotIcs> circuits) return;
        if (hasCircuit)
        {
            // A filled slot shows its chip even if the robot is only table data, but then the tips
            // get no button.
            TipsManager.Instance.DirectOpenCircuitTips(ItemManager.Instance.GetItemfromIcport(circuits[index]), m_data,
                m_data.getIsProtoData() ? CirCuitBtnType.None : CirCuitBtnType.OpenCircuit, index, m_cellGo[index].Position, true, 0, 0);
            return;
        }
        // Ignores taps on the slots for chips if the player does not own the robot yet.
        if (m_data.getIsProtoData()) return;
        TipsManager.Instance.DirectCloseRobotConTips();
        PopWindowManager.Instance.open(WndNameDefine.ITEM_CIRCUIT_WND, [m_data, index]);
    }
}
