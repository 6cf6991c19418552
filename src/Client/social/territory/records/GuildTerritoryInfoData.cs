namespace Client;

/// <summary>The territory of the player's guild. Contains the plots that the guild owns, and the player's guard duties.</summary>
public sealed class GuildTerritoryInfoData(guild_territory_info_s2c msg)
{
    readonly List<GuildTerritoryVo> m_territorys = [.. msg.territory_list.Select(static plot => new GuildTerritoryVo(plot))];
    readonly List<GTGuardRecordVo> m_records = [.. msg.g_records.Select(static record => new GTGuardRecordVo(record))];

    public List<GuildTerritoryVo> GetAllTerritorys() => m_territorys;
    public GuildTerritoryVo? GetTerritory(int pos) => m_territorys.Find(plot => plot.p_pos == pos);
    public int GetTerritoryOpenNums() => m_territorys.Count;
    public bool GuildTerritoryIsOpen(int pos) => GetTerritory(pos) is not null;

    public void AddGuildTerritory(guild_territory_add_s2c msg) => m_territorys.AddRange(msg.territory_list.Select(static plot => new GuildTerritoryVo(plot)));
    public void UpdateGuildTerritory(guild_territory_update_s2c msg) => GetTerritory(msg.territory_data.pos)?.UpdateGuildTerritory(msg.territory_data);
    public void UpdateGuildTerritoryGurad(guild_territory_update_guard_s2c msg) => GetTerritory(msg.pos)?.UpdateGuildTerritoryGurad(msg.guard);
    public void UpdateGuildTerritoryGuradHero(guild_territory_update_guard_heros_s2c msg) => GetTerritory(msg.pos)?.UpdateGuildTerritoryGuradHero(msg.roleid, msg.heros);
    public void UpdateGuildTerritoryFacility(guild_territory_update_facility_s2c msg) => GetTerritory(msg.pos)?.UpdateGuildTerritoryFacility(msg.facility);
    public void UpdateGuildTerritoryStatus(guild_territory_update_status_s2c msg) => GetTerritory(msg.pos)?.UpdateGuildTerritoryStatus(msg.status);
    public void UpdateDriveTag(int pos, byte drive_tag) => GetTerritory(pos)?.UpdateDriveTag(drive_tag);

    public void UpdateGuildTerritoryBonus(guild_territory_update_bonus_s2c msg)
    {
        foreach (var plot in msg.list) GetTerritory(plot.pos)?.UpdateGuildTerritoryBonus(plot.bonus_list);
    }

    public List<GTGuardRecordVo> GetAllRecords() => m_records;
    public GTGuardRecordVo? GetRecord(long id) => m_records.Find(record => record.p_id == id);
    public void AddRecord(g_t_guard_record record) => m_records.Add(new GTGuardRecordVo(record));
    public void UpdateRecord(g_t_guard_record record) => GetRecord(record.id)?.UpdateRecord(record);

    public void DeleteRecord(long id)
    {
        if (GetRecord(id) is { } record) m_records.Remove(record);
    }
}
