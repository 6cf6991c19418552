using static Client.GuildTerritoryDefine;

namespace Client;

// What depends on the plots around it, as they are on the land that the player looks at.
public sealed partial class GuildTerritoryVo
{
    IEnumerable<GuildTerritoryVo> Neighbours => GuildTerritoryManager.Instance.GetTerritoryArounds(p_pos).Select(GuildTerritoryCityManager.Instance.GetTerritoryVoByPos).OfType<GuildTerritoryVo>();

    /// <summary>Enough of its neighbours are open.</summary>
    public bool GetIsCanOpen()
    {
        var needed = Math.Max(1, GuildTerritoryManager.Instance.GetCommonValue(COMMON_OPEN_CONNECT_NUMS));
        return Neighbours.Count(static plot => plot.GetIsOpen()) >= needed;
    }

    public GuildTerritoryState GetState() =>
        GetIsOpen() ? GuildTerritoryState.NORMAL : GetIsCanOpen() ? GuildTerritoryState.UN_AND_CAN_OPEN : GuildTerritoryState.UN_OPEN;

    /// <summary>Its own facility's level and those of its neighbours.</summary>
    public int GetAroundFacilityLevel() => GetFacilityLevel() + Neighbours.Where(static plot => plot.GetIsHadFacility()).Sum(static plot => plot.GetFacilityLevel());

    public int GetFacilityLevelUpCost() => CostOf(GetAroundFacilityLevel() + 1);

    /// <summary>What its levels would cost if they were the last ones around here.</summary>
    public int GetFacilityChangeCost()
    {
        var (around, own) = (GetAroundFacilityLevel(), GetFacilityLevel());
        return Enumerable.Range(around - own + 1, own).Sum(CostOf);
    }

    static int CostOf(int level) => territory_facility_cost_proto.Instance.FindById(level)?.cost ?? 0;
}
