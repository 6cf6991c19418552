namespace Client;

/// <summary>The robots that heroes wear.</summary>
public sealed partial class RobotManage : BaseManager<RobotManage>
{
    /// <summary>The player owns no robot, neither in the bag nor worn.</summary>
    public bool isnothaveEquip() =>
        ItemManager.Instance.getItemListByType((int)ItemDefine.ItemType.EQUIP).Count == 0 && !HeroListManager.Instance.getAllHeroData().Exists(IsWearing);

    static bool IsWearing(BaseData hero) =>
        hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) > 0 || hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2) > 0;
}
