namespace Client;

/// <summary>The robots that heroes wear.</summary>
public sealed partial class RobotManage : BaseManager<RobotManage>
{
    /// <summary>The player owns no robot, neither in the bag nor worn.</summary>
    public bool isnothaveEquip() =>
        ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP).Count == 0 && !HeroListManager.Instance.getAllHeroData().Exists(IsWearing);

    /// <summary>Lets the player choose a robot for a hero's empty place, if there is any robot.</summary>
    public void ChooseFor(BaseData hero, int place)
    {
        if (isnothaveEquip()) FlyWordManager.Instance.showSystemTipsWithLanguageKey("ROBOT_NONEINFO_STR");
        else PopWindowManager.Instance.OpenOrTell(WndNameDefine.ITEM_ROBOT_WND, null, hero, place);
    }

    /// <summary>A hero has put on the robot that now lies in this slot. Tells whether a window had waited for it.</summary>
    public bool EquipSuc(int slot) => false;

    /// <summary>The ground of a robot of some stars.</summary>
    public string getrobotbg(int type) => type switch
    {
        1 => "jiqirenkuang_guileizhuangtai",
        >= 2 and <= 5 => $"jiqirenkuang_{type - 1}",
        _ => "jiqirenkuang_5",
    };

    /// <summary>The same where a hero wears it.</summary>
    public string getrobotHerobg(int type) => type switch
    {
        1 => "peishi_bai",
        2 => "peishi_lv",
        3 => "peishi_lan",
        4 => "peishi_zi",
        5 => "peishi_cheng",
        _ => "",
    };

    static bool IsWearing(BaseData hero) =>
        hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) > 0 || hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2) > 0;
}
