namespace Client;

/// <summary>The facility that the guild has built on a plot.</summary>
public sealed class GTFacilityVo
{
    public GTFacilityVo(int pos, g_t_facility facility)
    {
        p_pos = pos;
        UpdateFacility(facility);
    }

    public GTFacilityVo(GTFacilityVo other)
    {
        p_pos = other.p_pos;
        p_type = other.p_type;
        p_level = other.p_level;
    }

    public int p_pos { get; }
    /// <summary>The type of the facility. 0 if the plot is empty.</summary>
    public int p_type { get; private set; }
    public int p_level { get; private set; }

    public void UpdateFacility(g_t_facility facility) => (p_type, p_level) = (facility.type, facility.level);

    public bool GetHadFacility() => p_type != GuildTerritoryDefine.GuildTerritoryEmptyFacilityType;
    public int GetPosition() => p_pos;
    public int GetModelResId() => territory_facility_proto.Instance.FindById(p_type)!.modelId;
}
