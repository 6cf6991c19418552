using static Client.AttrKeyDefine;
using static Client.CommonValueDefine;

namespace Client;

// How much the player's bags hold.
public sealed partial class MainCharManager
{
    public int maxItemBagNum() => Common(COMMON_MAXITEN_VALUE) + Common(COMMON_ONCEITEN_VALUE) * getAttrValueInt32(ATTR_SELF_PACKAGE_EXPAND_TIMES);

    /// <summary>Places for chips.</summary>
    public int maxIcportNum() => Common(COMMON_MAXICPORT_VALUE) + Common(COMMON_ONCEICPORT_VALUE) * getAttrValueInt32(ATTR_SELF_IC_PACK_EXPAND_TIMES);

    /// <summary>There are as many for robots.</summary>
    public int maxRobotNum() => maxIcportNum();

    public int maxAmuletNum() => Common(COMMON_MAXAMULETCOUNT);

    /// <summary>No more places for heroes are for sale.</summary>
    public bool ismaxbagnum() => getAttrValueInt32(ATTR_SELF_HERO_PACKSIZE) >= FirstHeroPlaces() + Common(HERO_BAGONCEADDNUM) * hero_bag_expand_proto.Instance.Count;

    /// <summary>The price of the next places for heroes; 0 when there are none.</summary>
    public int addbagExpand()
    {
        var bought = Common(HERO_BAGONCEADDNUM) is > 0 and var step ? (getAttrValueInt32(ATTR_SELF_HERO_PACKSIZE) - FirstHeroPlaces()) / step : 0;
        return hero_bag_expand_proto.Instance.FindById(bought + 1)?.expandnum ?? 0;
    }

    /// <summary>For scripts to fill.</summary>
    [ForScripts] public int getMaxPhyValue() => 0;

    public int getLogingDays() => SettingManager.Instance.getLogingDays();

    /// <summary>What the main building gives, and the town before it has one.</summary>
    static int FirstHeroPlaces() =>
        BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.MAIN_BASE)?.getEffectValue((int)BuildingDefine.BuildingEffectType.HERO_PACKAGE_EXPAND) ?? Common(HERO_BAGSTATRNUM);

    static int Common(string id) => common_data_proto.Instance.Find(id)?.value.FirstOrDefault() ?? 0;
}
