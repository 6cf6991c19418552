/*
 * Drives the two robot slot buttons of the hero window. ReconsData calls initequipdata to read the
 * robots into m_gear, and UpdateDollNode draws each GearPlace from it, so that order must be kept.
 * A tap goes to OnClickDollCon, which decides by m_opentype whether to open the robot, let the
 * player choose one, or show a notice. When a slot of the shown hero changes, EquipChange reads
 * m_gear again and animates that slot.
 */
namespace Client;

public sealed partial class HeroInfoWnd
{
    [Node("mainPanel/LeftNode/{1,2}")] Node[] m_gearBtns;

    kvobject[] m_item1attrs = [], m_item2attrs = [];
    GearPlace[] m_gearPlaces = [];
    HeroGear m_gear = null!;

    void MakeGearPlaces() => m_gearPlaces = [.. m_gearBtns.Select(node => node.Add<GearPlace>())];

    void RegisterGear()
    {
        // Slots count from 1 and buttons from 0, so the first button opens slot 1.
        foreach (var (i, button) in m_gearBtns.Index()) button.OnClick(() => OnClickDollCon(i + 1));
    }

    void initequipdata() => m_gear = m_opentype == OpenHeroInfotype.OtherPlayer ? HeroGear.Of(m_item1attrs, m_item2attrs) : HeroGear.Of(m_data);

    /// <summary>Shows the buttons for the robot slots. The hero's last breakthrough unlocks the second slot.</summary>
    void ShowGearPlaces() =>
        (m_gearBtns[0].Active, m_gearBtns[1].Active) = (m_opentype != OpenHeroInfotype.Proto, m_opentype != OpenHeroInfotype.Proto && HeroInfoManager.Instance.isopenTwoEquip(m_data));

    void UpdateDollNode()
    {
        for (var i = 0; i < m_gearPlaces.Length; i++) m_gearPlaces[i].Show(m_gear[i + 1], m_data);
    }

    void EquipChange(int key, object? old, object? now, object?[] args)
    {
        initequipdata();
        // Only the two slot keys are subscribed, so a key other than slot 2 means slot 1. The
        // result is null as long as MakeGearPlaces has not filled the array.
        var changed = m_gearPlaces.ElementAtOrDefault(key == ATTR_SELF_EQUIP_SLOT_2 ? 1 : 0);
        if (changed is null) return;
        DelayCall(0.2f, changed.PlayChange);
        UpdateDollNode();
    }

    /// <summary>
    /// The first two cases take the types whose slot is filled, and the third takes what they
    /// leave. For example, a tap on another player's empty slot 2 fails the first guard and ends in
    /// the notice.
    /// </summary>
    void OnClickDollCon(int index)
    {
        switch (m_opentype)
        {
            case OpenHeroInfotype.OtherPlayer when m_gear[index] is not null:
                OpenGear(index, m_item1attrs, m_item2attrs);
                break;
            case OpenHeroInfotype.HeroInfo when m_gear[HeroGear.First] is not null:
                break;
            case OpenHeroInfotype.OtherPlayer or OpenHeroInfotype.HeroInfo:
                Notify("HEROINFO_NODOLL_STR");
                break;
            case OpenHeroInfotype.Normal:
                OpenOwnGear(index);
                break;
        }
    }

    void OpenOwnGear(int index)
    {
        // The factory is checked first, so without a usable one neither a filled nor an empty slot
        // leads anywhere.
        if (BuildingManager.Instance.GetCanUseAndHadFuncBuilding((int)BuildingDefine.BuildingType.FACTORY) is null) Notify("FIRST_BUILD_STR");
        else if (m_gear[index] is not null) OpenGear(index);
        else RobotManage.Instance.ChooseRobotFor(m_data, index);
    }

    /// <summary>
    /// Opens the window for robots, in which the player can also switch to other heroes. When that window closes, this one shows the hero that was
    /// selected last.
    /// </summary>
    void OpenGear(int gearIndex, params kvobject[][] attributes)
    {
        // The returned index refers to this list, but heronumchange can assign another one in the
        // meantime. With A, B, C shown and B gone since, index 2 still means C, which is now at
        // index 1.
        var shown = m_basedataList;
        PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.HERODOLLINFO_WND, closed =>
        {
            if (!IsDestroyed && closed is [int index, ..]) Browse(m_basedataList.IndexOf(shown[index]));
        }, [m_opentype, shown, m_crtShowIndex, m_isModel, gearIndex, .. attributes]);
    }
}
