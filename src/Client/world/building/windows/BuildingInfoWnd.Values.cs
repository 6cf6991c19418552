using static Shared.BuildingDefine;
using static Shared.BuildingDefine.BuildingEffectType;

namespace Client;

// Formats the values of a building's effects. Other windows use these methods, too.
public sealed partial class BuildingInfoWnd
{
    const int FullEfficiency = 1000, BrokenEfficiency = 500;

    /// <summary>
    /// Whether an effect is listed. Two effects are not: the number of guards, which their portraits already show, and the production of Stamina,
    /// which only the main base has.
    /// </summary>
    public static bool GetIsNeedShow(int effecttype) => (BuildingEffectType)effecttype is not (ZHUZHA_LIMIT or FUEL_OUTPUT);

    /// <summary>Whether the effect is shown with a bar. The bar shows how full the town's storage is.</summary>
    public static bool GetIsShowBar(int effecttype) => (BuildingEffectType)effecttype is ELECTRICITY_LIMIT or TRAIN_LIMIT or FUEL_LIMIT;

    /// <summary>Returns a text with a value, followed by its bonus in colour.</summary>
    public static string GetShowAddStr(string normal, string addition) =>
        WhiteText($"{normal} {HtmlUtils.getUIColorText("+" + addition, ColorDefine.NEW_YELLOW_HTML)}");

    public static void SetShowValueStr(BuildingVo buildingdata, int effecttype, UILabel label, UIProgressBar? bar)
    {
        label.Text = (BuildingEffectType)effecttype switch
        {
            LEVEL => $"{buildingdata.p_level}",
            EFFICIENCY => GetShowAddStr(GameUtils.getPercentNumShow(buildingdata.GetIsFault() ? BrokenEfficiency : FullEfficiency), GameUtils.getPercentNumShow(buildingdata.GetTotalEfficiency())),
            DURABLE => WhiteText($"{buildingdata.p_endurance}"),
            ELECTRICITY_LIMIT => StockOfAll(ResourceTypeDefine.ELECTOR),
            TRAIN_LIMIT => StockOfAll(ResourceTypeDefine.ESSENCE),
            FUEL_LIMIT => WhiteText(StaminaLimit()),
            ELECTRICITY_OUTPUT or TRAIN_OUTPUT or TREATMENT_SPEED or EQUIP_SPEED or COLLECT_SPEED => WithAddition(value => Text("COMMON_SPEED_HOUR_STR", value)),
            TREATMENT_LIMIT or EQUIP_LIMIT or REMOVE_CAR_NUM or COLLECT_CAR_NUM or SALLY_LIMIT => WhiteText($"{buildingdata.getEffectValue(effecttype)}"),
            _ => WithAddition(value => $"{value}"),
        };
        if (bar is not null && GetIsShowBar(effecttype)) bar.Value = Filled();

        int Sum() => BuildingManager.Instance.GetBuildingTotalEffectValue(effecttype);

        string StockOfAll(int resource) => WhiteText(Text("COMMON_FENHAO_STR", Held(resource), Sum()));

        // Returns how much of a resource the building has in stock. If the building does not store this resource, returns the amount that the player
        // has.
        long Held(int resource) =>
            buildingdata.p_stocks.Exists(stock => stock.protoid == resource) ? buildingdata.GetStockValue(resource) : ItemUtil.getItemNum(resource);

        string StaminaLimit()
        {
            var extra = BuildingManager.Instance.GetBuildingTotalEfficiencyEffectValue(effecttype);
            return extra == 0 ? $"{Sum()}" : Text("COMMON_KUOHAO_ADD_STR", Sum() - extra, extra);
        }

        string WithAddition(Func<int, string> write)
        {
            var (normal, total) = (buildingdata.getEffectWithOutEfficiencyValue(effecttype), buildingdata.getEffectValue(effecttype));
            return normal == total ? WhiteText(write(normal)) : GetShowAddStr(write(normal), write(total - normal));
        }

        float Filled()
        {
            var resource = (BuildingEffectType)effecttype switch { ELECTRICITY_LIMIT => ResourceTypeDefine.ELECTOR, TRAIN_LIMIT => ResourceTypeDefine.ESSENCE, _ => ResourceTypeDefine.PHYSICAL };
            return Sum() > 0 ? Math.Clamp(Held(resource) / (float)Sum(), 0, 1) : 0;
        }
    }

    static string WhiteText(string text) => HtmlUtils.getUIColorText(text, ColorDefine.NEW_WHITE_HTML);
}
