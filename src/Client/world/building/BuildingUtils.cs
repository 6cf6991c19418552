using ShowType = Shared.BuildingDefine.BuildingShowType;

namespace Client;

/// <summary>The icons and captions of the tabs in the building window.</summary>
public static class BuildingUtils
{
    public static string GetConstructIconByBuildingShowType(int showtype, bool chosen)
    {
        var icon = (ShowType)showtype switch
        {
            ShowType.DEFENSE => "icon_defend",
            ShowType.ADORNMENT => "icon_zhuangshi",
            ShowType.FLOOR => "icon_diban",
            _ => "icon_gongneng",
        };
        return chosen ? icon + "2" : icon;
    }

    public static void SetBuildingCreateModeLable(UILabel label, int showtype)
    {
        var (key, color) = (ShowType)showtype switch
        {
            ShowType.FUNC => ("BUILDING_EDITOR_FUNC_MODEL", new Color(255, 167, 147)),
            ShowType.DEFENSE => ("BUILDING_EDITOR_DEFENSE_MODEL", new Color(255, 243, 185)),
            ShowType.ADORNMENT => ("BUILDING_EDITOR_ADORNMENT_MODEL", new Color(221, 181, 255)),
            _ => ("BUILDING_EDITOR_FLOOR_MODEL", new Color(175, 241, 255)),
        };
        (label.Text, label.Color) = (Text(key), color);
    }
}
