using static Client.GuildTerritoryDefine;

namespace Client;

// Values that depend on the neighbouring plots in the current scene.
public sealed partial class GuildTerritoryVo
{
    IEnumerable<GuildTerritoryVo> Neighbours => GuildTerritoryManager.Instance.GetTerritoryArounds(p_pos).Select(GuildTerritoryCityManager.Instance.GetTerritoryVoByPos).OfType<GuildTerritoryVo>();

    /// <summary>Whether enough neighbours are open for this plot to be opened.</summary>
    public bool GetIsCanOpen()
    {
        var needed = Math.Max(1, GuildTerritoryManager.Instance.GetCommonValue(COMMON_OPEN_CONNECT_NUMS));
        return Neighbours.Count(static plot => plot.GetIsOpen()) >= needed;
    }

    public GuildTerritoryState GetState() =>
        GetIsOpen() ? GuildTerritoryState.NORMAL : GetIsCanOpen() ? GuildTerritoryState.UN_AND_CAN_OPEN : GuildTerritoryState.UN_OPEN;

    /// <summary>Returns the sum of the facility levels on the plot and its neighbours.</summary>
    public int GetAroundFacilityLevel() => GetFacilityLevel() + Neighbours.Where(static plot => plot.GetIsHadFacility()).Sum(static plot => plot.GetFacilityLevel());

    public int GetFacilityLevelUpCost() => CostOf(GetAroundFacilityLevel() + 1);

    /// <summary>
    /// Returns the price of replacing the facility. It is the price of building its levels again, after all levels of its neighbours.
    /// </summary>
    public int GetFacilityChangeCost()
    {
        var (around, own) = (GetAroundFacilityLevel(), GetFacilityLevel());
        return Enumerable.Range(around - own + 1, own).Sum(CostOf);
    }

    static int CostOf(int level) => territory_facility_cost_proto.Instance.FindById(level)?.cost ?? 0;
}
