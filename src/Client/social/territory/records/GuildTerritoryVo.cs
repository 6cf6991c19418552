namespace Client;

/// <summary>A plot of the guild's territory. Plots that are not open have neither a guard nor a facility.</summary>
public sealed partial class GuildTerritoryVo
{
    public bool m_hadopen { get; private set; }
    /// <summary>Column × 1000 + row. Also the ID of a row in territory_grid_proto.</summary>
    public int p_pos { get; private set; }
    public GTGuardVo? p_guard { get; private set; }
    public GTFacilityVo? p_facility { get; private set; }
    public byte p_status { get; private set; }
    public List<GTBonusVo> p_bonus_list { get; private set; } = [];

    /// <summary>Creates a plot that is not open.</summary>
    public GuildTerritoryVo(int pos) => p_pos = pos;

    public GuildTerritoryVo(g_territory territory) => UpdateGuildTerritory(territory);

    /// <summary>Creates a working copy of an open plot.</summary>
    public GuildTerritoryVo(GuildTerritoryVo other)
    {
        (m_hadopen, p_pos, p_status, p_bonus_list) = (true, other.p_pos, other.p_status, [.. other.p_bonus_list]);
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

    /// <param name="arg">The ID of the item that the bonus affects. 0 if there is none.</param>
    public int GetBonusValueByType(int type, int arg) => p_bonus_list.Find(bonus => bonus.p_type == type && bonus.p_arg == arg)?.p_value ?? 0;
}
