namespace Client;

/// <param name="p_attrtype">The effect that the cell shows, a <see cref="BuildingDefine.BuildingEffectType"/>.</param>
public sealed record BuildingInfoAttrCellData(BuildingVo p_buildingdata, int p_attrtype);

/// <summary>Shows an effect of a building. While the building is broken, lost effects are red and have a button for the repair.</summary>
[Template("Building/EffectCell")]
public sealed partial class BuildingInfoAttrCell : WoxComponent
{
    [Node("iconSp")] UISprite m_iconSp;
    [Node("attrstrLb")] UILabel m_attrstrLb;
    [Node("arrtLb")] UILabel m_arrtLb;
    [Node("startpos")] Node m_startpos;
    [Node("barpos")] Node m_barpos;
    [Node("bar")] UIProgressBar m_bar;
    [Node("breakdown")] Node m_breakdown;
    [Node("breakdown/repairBtn")] Node m_repairBtn;

    BuildingInfoAttrCellData m_data = null!;

    public void SetData(BuildingInfoAttrCellData data)
    {
        m_data = data;
        var (building, effect) = (data.p_buildingdata, data.p_attrtype);
        m_iconSp.SpriteName = $"effect_{effect}";
        m_attrstrLb.Text = NameOf(effect);
        var hasBar = BuildingInfoWnd.GetIsShowBar(effect);
        m_bar.Node.Active = hasBar;
        (m_arrtLb.Pivot, m_arrtLb.Align) = hasBar ? (Pivot.Center, TextAlign.Center) : (Pivot.Left, TextAlign.Right);
        m_arrtLb.Node.LocalPosition = (hasBar ? m_barpos : m_startpos).LocalPosition;
        BuildingInfoWnd.SetShowValueStr(building, effect, m_arrtLb, hasBar ? m_bar : null);
        ShowFault(building, effect, m_arrtLb, m_breakdown, m_repairBtn);
    }

    /// <summary>
    /// Returns the caption for an effect's value. For the storage of Power and Essence, the value is that of the whole town, so the caption says "in
    /// town".
    /// </summary>
    internal static string NameOf(int effect) => Text((BuildingDefine.BuildingEffectType)effect switch
    {
        BuildingDefine.BuildingEffectType.LEVEL => "Common_Level_Str",
        BuildingDefine.BuildingEffectType.EFFICIENCY => "BUINDLING_EFFICIENCY_STR",
        BuildingDefine.BuildingEffectType.ELECTRICITY_LIMIT => "BUILDING_POWER_OF_TOWN_STR",
        BuildingDefine.BuildingEffectType.TRAIN_LIMIT => "BUILDING_ESSENCE_OF_TOWN_STR",
        _ => building_effect_proto.Instance.FindById(effect)?.name ?? "",
    });

    internal static void ShowFault(BuildingVo building, int effect, UILabel value, Node breakdown, Node repairBtn)
    {
        breakdown.Active = building.GetIsFault() && BuildingDefine.GetIsNeedShowFault(effect);
        value.Color = breakdown.Active ? ColorDefine.UnFinishConditionColor : ColorDefine.NORMALWHITE;
        repairBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.BUILDING_RES_REPAIR_WND, [building]));
    }
}
