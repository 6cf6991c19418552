/*
 * Shows one territory bonus as a name and a value, with an optional icon.
 */
namespace Client;

public sealed partial class GuildTerritoryBonusCell : WoxComponent
{
    const int LabelOffsetX = 126, TypeWidth = 180, ValueWidth = 68, TypeFontSize = 22;

    [Node] UILabel typeLb;
    [Node] UILabel valueLb;
    [Node("iconSp")] UISprite? icon;

    /// <summary>Makes the cell narrow enough for two columns.</summary>
    public void Narrow()
    {
        typeLb.Width = TypeWidth;
        typeLb.FontSize = TypeFontSize;
        valueLb.Width = ValueWidth;
        // Mirrors the labels around the middle, at x = -126 and x = 126. Y and Z keep their
        // values.
        typeLb.Node.LocalPosition = typeLb.Node.LocalPosition with { X = -LabelOffsetX };
        valueLb.Node.LocalPosition = valueLb.Node.LocalPosition with { X = LabelOffsetX };
    }

    public void SetData(GTBonusVo bonus)
    {
        // A p_arg above 0 is the id of an item, which gets a tip on the icon and its name in the
        // text.
        if (bonus.p_arg > 0) icon?.Node.GetOrAdd<BaseResTips>().setProtoId(bonus.p_arg, 0, true);
        typeLb.Text = Text(territory_facility_bonus_proto.Instance.FindById(bonus.p_type)?.name, bonus.p_arg > 0 ? ItemUtil.getItemName(bonus.p_arg) : "");
        valueLb.Text = GuildTerritoryManager.Instance.GetTerritoryBonusDes(bonus.p_type, bonus.p_arg, bonus.p_value);
    }
}
