using static Shared.CommonValueDefine;

namespace Client;

public sealed partial class MainCharManager
{
    public int maxItemBagNum() =>
        CommonValueOf(COMMON_MAXITEN_VALUE) + CommonValueOf(COMMON_ONCEITEN_VALUE) * getAttrValueInt32(ATTR_SELF_PACKAGE_EXPAND_TIMES);

    public int maxIcportNum() =>
        CommonValueOf(COMMON_MAXICPORT_VALUE) + CommonValueOf(COMMON_ONCEICPORT_VALUE) * getAttrValueInt32(ATTR_SELF_IC_PACK_EXPAND_TIMES);

    /// <summary>The bag has as many slots for robots as for chips.</summary>
    public int maxRobotNum() => maxIcportNum();

    public int maxAmuletNum() => CommonValueOf(COMMON_MAXAMULETCOUNT);

    /// <summary>Whether the player has bought all hero slots.</summary>
    public bool ismaxbagnum() =>
        getAttrValueInt32(ATTR_SELF_HERO_PACKSIZE) >= InitialHeroSlots() + CommonValueOf(HERO_BAGONCEADDNUM) * hero_bag_expand_proto.Instance.Count;

    /// <summary>Returns the price of the next hero slots, or 0 if there are none left.</summary>
    public int addbagExpand()
    {
        var bought = CommonValueOf(HERO_BAGONCEADDNUM) is > 0 and var step ? (getAttrValueInt32(ATTR_SELF_HERO_PACKSIZE) - InitialHeroSlots()) / step : 0;
        return hero_bag_expand_proto.Instance.FindById(bought + 1)?.expandnum ?? 0;
    }

    /// <summary>Always 0, unless a script replaces this method.</summary>
    [ForScripts] public int getMaxPhyValue() => 0;

    public int getLogingDays() => SettingManager.Instance.getLogingDays();

    /// <summary>Returns the hero slots that the main building provides, or the initial number before it is built.</summary>
    static int InitialHeroSlots() =>
        BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.MAIN_BASE)?.getEffectValue((int)BuildingDefine.BuildingEffectType.HERO_PACKAGE_EXPAND)
            ?? CommonValueOf(HERO_BAGSTATRNUM);

    static int CommonValueOf(string id) => common_data_proto.Instance.Find(id)?.value.FirstOrDefault() ?? 0;
}
