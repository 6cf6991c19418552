using static Shared.GuildTerritoryDefine;

namespace Client;

/// <summary>A plot of the guild's territory. If the guild does not own the plot yet, it has neither a guard nor a facility.</summary>
public sealed partial class GuildTerritoryVo
{
    public bool m_hadopen { get; private set; }
    /// <summary>The plot's position as a single number: column × 1000 + row. Also the ID of a row in territory_grid_proto.</summary>
    public int p_pos { get; private set; }
    public GTGuardVo? p_guard { get; private set; }
    public GTFacilityVo? p_facility { get; private set; }
    public byte p_status { get; private set; }
    public List<GTBonusVo> p_bonus_list { get; private set; } = [];

    public GuildTerritoryVo(int pos) => p_pos = pos;

    public GuildTerritoryVo(g_territory territory) => UpdateGuildTerritory(territory);

    /// <summary>Creates a copy of a plot that the guild owns. A window can compare the copy with the original to notice changes.</summary>
    public GuildTerritoryVo(GuildTerritoryVo other)
    {
        m_hadopen = true;
        p_pos = other.p_pos;
        p_status = other.p_status;
        p_bonus_list = [.. other.p_bonus_list];
        (p_guard, p_facility) = (new GTGuardVo(other.p_guard!), new GTFacilityVo(other.p_facility!));
    }

    public void UpdateGuildTerritory(g_territory territory)
    {
        (m_hadopen, p_pos) = (true, territory.pos);
        if (p_guard is null) p_guard = new GTGuardVo(p_pos, territory.guard);
        else UpdateGuildTerritoryGurad(territory.guard);
        if (p_facility is null) p_facility = new GTFacilityVo(p_pos, territory.facility);
        else UpdateGuildTerritoryFacility(territory.facility);
        UpdateGuildTerritoryStatus(territory.status);
        UpdateGuildTerritoryBonus(territory.bonus_list);
    }

    public void UpdateGuildTerritoryGurad(g_t_guard guard) => p_guard?.UpdateGuard(guard);
    public void UpdateGuildTerritoryGuradHero(long roleId, IEnumerable<display_hero> heros) => p_guard?.UpdateGuardHero(roleId, heros);
    public void UpdateGuildTerritoryFacility(g_t_facility facility) => p_facility?.UpdateFacility(facility);
    public void UpdateGuildTerritoryStatus(byte status) => p_status = status;
    public void UpdateGuildTerritoryBonus(IEnumerable<g_t_bonus> list) => p_bonus_list = [.. list.Select(static bonus => new GTBonusVo(bonus))];
    public void UpdateDriveTag(byte tag) => p_guard?.UpdateDriveTag(tag);

    public int GetPositon() => p_pos;
    public bool GetIsOpen() => m_hadopen;
    public bool GetIsHadFacility() => p_facility?.GetHadFacility() == true;
    public bool GetIsHadGuardRole() => p_guard?.GetIsHadGuardRole() == true;
    public display_role? GetGuardRole() => p_guard?.GetGuardRole();
    public bool GetIsSelfGuard() => p_guard is not null && MainCharManager.Instance.getIsSelf(p_guard.p_role.roleid);
    public bool GetIsHadDrive() => p_guard?.GetIsHadDrive() == true;
    public bool GetHadGuardHeros() => p_guard?.GetHadGuardHeros() == true;
    public List<display_hero> GetGuardHeros() => p_guard?.GetGuardHeros() ?? [];
    public int GetLeftTime() => p_guard?.GetLeftTime() ?? 0;
    public int GetFacilityType() => p_facility?.p_type ?? 0;
    public int GetFacilityLevel() => p_facility?.p_level ?? 0;

    /// <param name="arg">The ID of the item to which the bonus applies. 0 for bonuses that are not about an item.</param>
    public int GetBonusValueByType(int type, int arg) => p_bonus_list.Find(bonus => bonus.p_type == type && bonus.p_arg == arg)?.p_value ?? 0;

    // Values that depend on the neighbouring plots

    IEnumerable<GuildTerritoryVo> Neighbours =>
        GuildTerritoryManager.Instance.GetTerritoryArounds(p_pos).Select(GuildTerritoryCityManager.Instance.GetTerritoryVoByPos).OfType<GuildTerritoryVo>();

    /// <summary>Whether the guild can buy this plot, because it owns enough of the neighbouring plots.</summary>
    public bool GetIsCanOpen()
    {
        var needed = Math.Max(1, GuildTerritoryManager.Instance.GetCommonValue(COMMON_OPEN_CONNECT_NUMS));
        return Neighbours.Count(static plot => plot.GetIsOpen()) >= needed;
    }

    public GuildTerritoryState GetState() =>
        GetIsOpen() ? GuildTerritoryState.NORMAL : GetIsCanOpen() ? GuildTerritoryState.UN_AND_CAN_OPEN : GuildTerritoryState.UN_OPEN;

    public int GetAroundFacilityLevel() =>
        GetFacilityLevel() + Neighbours.Where(static plot => plot.GetIsHadFacility()).Sum(static plot => plot.GetFacilityLevel());

    public int GetFacilityLevelUpCost() => CostOf(GetAroundFacilityLevel() + 1);

    /// <summary>
    /// Returns the price of replacing the facility with one of another type. The new facility has the same level, so the guild pays for all levels up
    /// to it. The prices also depend on the facilities around the plot.
    /// </summary>
    public int GetFacilityChangeCost()
    {
        var (levelSum, level) = (GetAroundFacilityLevel(), GetFacilityLevel());
        return Enumerable.Range(levelSum - level + 1, level).Sum(CostOf);
    }

    static int CostOf(int level) => territory_facility_cost_proto.Instance.FindById(level)?.cost ?? 0;
}
