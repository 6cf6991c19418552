namespace Client;

/// <summary>Something that a plot brings.</summary>
public sealed partial class GuildTerritoryBonusCell : WoxComponent
{
    [Node] UILabel typeLb;
    [Node] UILabel valueLb;

    public void SetData(GTBonusVo bonus) =>
        (typeLb.Text, valueLb.Text) = (Text(territory_facility_bonus_proto.Instance.FindById(bonus.p_type)?.name), GuildTerritoryManager.Instance.GetTerritoryBonusDes(bonus.p_type, bonus.p_arg, bonus.p_value));
}
