namespace Client;

// Handles changes on the guild's territory. Updates the data before publishing an event.
public sealed partial class GuildTerritoryCityManager
{
    public void OnReceiveTerritoryAdd(guild_territory_add_s2c msg) => ApplyChange(Event.GUILD_TERRITORY_ADD_TERRITORY, msg, land =>
    {
        land.AddGuildTerritory(msg);
        foreach (var plot in msg.territory_list)
        {
            if (GetTerritoryByPos(plot.pos) is not { } shown) continue;
            shown.OnAddTerritoryData(GetTerritoryVoByPos(plot.pos)!);
            foreach (var neighbour in GuildTerritoryManager.Instance.GetTerritoryArounds(plot.pos)) GetTerritoryByPos(neighbour)?.OnUpdateCanOpen();
        }
    });

    public void OnReceiveTerritoryUpdate(guild_territory_update_s2c msg) => ApplyChange(Event.GUILD_TERRITORY_UPDATE_TERRITORY, msg.territory_data.pos, land =>
    {
        land.UpdateGuildTerritory(msg);
        GetTerritoryByPos(msg.territory_data.pos)?.OnUpdateTerritoryData();
    });

    public void OnReceiveTerritoryUpdateGuard(guild_territory_update_guard_s2c msg) => ApplyChange(Event.GUILD_TERRITORY_UPDATE_GUARD, msg.pos, land =>
    {
        land.UpdateGuildTerritoryGurad(msg);
        GetTerritoryByPos(msg.pos)?.OnUpdateGuard();
    });

    public void OnReceiveTerritoryUpdateFacility(guild_territory_update_facility_s2c msg) => ApplyChange(Event.GUILD_TERRITORY_UPDATE_FACILITY, msg.pos, land =>
    {
        land.UpdateGuildTerritoryFacility(msg);
        GetTerritoryByPos(msg.pos)?.OnUpdateFacility();
    });

    public void OnReceiveTerritoryUpdateGuardHeros(guild_territory_update_guard_heros_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_UPDATE_GUARD_HERO, msg.pos, land => land.UpdateGuildTerritoryGuradHero(msg));

    public void OnReceiveTerritoryUpdateStatus(guild_territory_update_status_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_UPDATE_STATUS, msg.pos, land => land.UpdateGuildTerritoryStatus(msg));

    public void OnReceiveTerritoryUpdateBonus(guild_territory_update_bonus_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_UPDATE_BONUS, msg, land => land.UpdateGuildTerritoryBonus(msg));

    public void OnReceiveTerritoryUpdateDriveTag(guild_territory_update_drive_tag_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_UPDATE_DRIVE, msg.pos, land => land.UpdateDriveTag(msg.pos, msg.drive_tag));

    public void OnReceiveTerritoryAddRecord(guild_territory_add_record_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_ADD_RECORD, msg.record.id, land => land.AddRecord(msg.record));

    public void OnReceiveTerritoryUpdateRecord(guild_territory_update_record_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_UPDATE_RECORD, msg.record.id, land => land.UpdateRecord(msg.record));

    public void OnReceiveTerritoryDeleteRecord(guild_territory_delete_record_s2c msg) =>
        ApplyChange(Event.GUILD_TERRITORY_DELETE_RECORD, msg.id, land => land.DeleteRecord(msg.id));

    /// <summary>Applies a change and publishes its event. Ignores the change while the player is not on the territory.</summary>
    void ApplyChange<T>(PublishedEvent<T> eventType, T about, Action<GuildTerritoryInfoData> change)
    {
        if (m_territoryData is not { } land) return;
        change(land);
        eventType.Publish(about);
    }
}
