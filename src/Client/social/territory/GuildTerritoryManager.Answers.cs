/*
 * Reacts to each server message in one of a few ways: it changes m_data, calls the city manager,
 * publishes an event, shows a tip, or opens or closes a window. Windows are addressed by name, and
 * a message that opens one travels along as its argument, either raw or wrapped in a data object.
 * The handlers share plotsLeft with LookForLostPlots, which compares it with the number of open
 * plots to decide whether to request the territory again.
 */
namespace Client;

// Handles messages about the guild's territory. Passes messages about plots and guard duties on to GuildTerritoryCityManager, which shows the
// territory.
public sealed partial class GuildTerritoryManager
{
    static GuildTerritoryCityManager City => GuildTerritoryCityManager.Instance;

    /// <summary>The server's error code for a request that is based on outdated data about the territory.</summary>
    const int OutdatedDataError = 293;

    /// <summary>
    /// The error is shown whatever its code. Only the code for outdated data also requests the
    /// territory again, and only while the player is in its scene, because the handler of the
    /// territory's data calls GOInGuildTerritory and would act on a player who is elsewhere.
    /// </summary>
    public void recv_guild_territory_error_s2c(guild_territory_error_s2c msg)
    {
        FlyWordManager.Instance.showSystemError(msg.errno, true);
        if (msg.errno == OutdatedDataError && City.P_IsInBuildingScene) send_guild_territory_enter_c2s();
    }

    /// <summary>
    /// This and the next three handlers change the one m_data object, which is created with the
    /// manager and never replaced, so code that holds a reference to it sees the changes.
    /// </summary>
    public void recv_guild_territory_init_s2c(guild_territory_init_s2c msg) => m_data.InitData(msg);
    public void recv_guild_territory_reinit_s2c(guild_territory_reinit_s2c msg) => m_data.ReInitData(msg);
    public void recv_guild_territory_add_guard_heroids_s2c(guild_territory_add_guard_heroids_s2c msg) => m_data.AddGuardHeroIds(msg.heroids);
    public void recv_guild_territory_delete_guard_heroids_s2c(guild_territory_delete_guard_heroids_s2c msg) => m_data.DeleteGuardHeroIds(msg.heroids);

    public void recv_guild_territory_info_s2c(guild_territory_info_s2c msg)
    {
        // The new data replaces whatever an earlier count referred to. With the maximum integer,
        // plotsLeft is not below the number of open plots, so LookForLostPlots stays idle until a
        // guild update brings a new count. If an old count of 3 stayed while 5 plots were open, it
        // would trigger another request.
        plotsLeft = int.MaxValue;
        City.GOInGuildTerritory(new GuildTerritoryInfoData(msg), null);
    }

    /// <summary>
    /// From here to the drive tag, the whole message goes to the city manager, and nothing about
    /// single plots is stored in this class.
    /// </summary>
    public void recv_guild_territory_add_s2c(guild_territory_add_s2c msg) => City.OnReceiveTerritoryAdd(msg);
    public void recv_guild_territory_update_s2c(guild_territory_update_s2c msg) => City.OnReceiveTerritoryUpdate(msg);
    public void recv_guild_territory_update_guard_s2c(guild_territory_update_guard_s2c msg) => City.OnReceiveTerritoryUpdateGuard(msg);
    public void recv_guild_territory_update_facility_s2c(guild_territory_update_facility_s2c msg) => City.OnReceiveTerritoryUpdateFacility(msg);
    public void recv_guild_territory_update_status_s2c(guild_territory_update_status_s2c msg) => City.OnReceiveTerritoryUpdateStatus(msg);
    public void recv_guild_territory_update_bonus_s2c(guild_territory_update_bonus_s2c msg) => City.OnReceiveTerritoryUpdateBonus(msg);
    public void recv_guild_territory_add_record_s2c(guild_territory_add_record_s2c msg) => City.OnReceiveTerritoryAddRecord(msg);
    public void recv_guild_territory_update_record_s2c(guild_territory_update_record_s2c msg) => City.OnReceiveTerritoryUpdateRecord(msg);
    public void recv_guild_territory_delete_record_s2c(guild_territory_delete_record_s2c msg) => City.OnReceiveTerritoryDeleteRecord(msg);
    public void recv_guild_territory_update_guard_heros_s2c(guild_territory_update_guard_heros_s2c msg) => City.OnReceiveTerritoryUpdateGuardHeros(msg);
    public void recv_guild_territory_update_drive_tag_s2c(guild_territory_update_drive_tag_s2c msg) => City.OnReceiveTerritoryUpdateDriveTag(msg);

    public void recv_guild_territory_guard_success_s2c(guild_territory_guard_success_s2c msg)
    {
        // The window stays open until the server confirms, so a refused request leaves it as it
        // was.
        Close(WndNameDefine.GUILDTERRITORY_GUARDINFO_WND);
        Notify("GUILD_TERRITORY_GUARD_SUC_TIP");
    }

    /// <summary>
    /// Closing the window is the only feedback here and for the expansion; neither shows a tip.
    /// </summary>
    public void recv_guild_territory_update_heros_success_s2c(guild_territory_update_heros_success_s2c msg) => Close(WndNameDefine.GUILDTERRITORY_GUARDHERO_WND);
    public void recv_guild_territory_expand_success_s2c(guild_territory_expand_success_s2c msg) => Close(WndNameDefine.GUILDTERRITORY_EXPAND_WND);

    /// <summary>Ignores the message, since an earlier message has already updated the plot.</summary>
    public void recv_guild_territory_abort_guard_success_s2c(guild_territory_abort_guard_success_s2c msg) { }

    /// <summary>
    /// This event and the next carry no data, so a subscriber learns that the change succeeded but
    /// not which plot it concerns.
    /// </summary>
    public void recv_guild_territory_reform_success_s2c(guild_territory_reform_success_s2c msg) => Event.GUILD_TERRITORY_FACILITY_CHANGE_SUC.Publish();
    public void recv_guild_territory_remove_success_s2c(guild_territory_remove_success_s2c msg) => Event.GUILD_TERRITORY_FACILITY_REMOVE_SUC.Publish();

    public void recv_guild_territory_drive_success_s2c(guild_territory_drive_success_s2c msg)
    {
        Close(WndNameDefine.GUILDTERRITORY_DRIVE_WND);
        Notify("GUILD_TERRITORY_DRIVE_SUC_TIP_STR");
    }

    /// <summary>
    /// The raw message is the window's only argument. The inspire handler below closes this same
    /// window.
    /// </summary>
    public void recv_guild_territory_recv_guard_rewards_s2c(guild_territory_recv_guard_rewards_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_GUARDSUC_WND, [msg]);

    public void recv_guild_territory_inspire_success_s2c(guild_territory_inspire_success_s2c msg)
    {
        Close(WndNameDefine.GUILDTERRITORY_GUARDSUC_WND);
        Notify("GUILD_TERRITORY_INSPIRE_SUC_TIP_STR");
    }

    public void recv_guild_territory_free_war_info_s2c(guild_territory_free_war_info_s2c msg) => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_ROBOTSTART_WND, [msg]);
    /// <summary>
    /// Unlike the message above, an update opens no window. It is published with its data, so it
    /// has an effect only where something subscribes to the event.
    /// </summary>
    public void recv_guild_territory_free_war_update_info_s2c(guild_territory_free_war_update_info_s2c msg) => Event.GUILD_TERRITORY_UPDATE_FREEWAR.Publish(msg);
    public void recv_guild_territory_set_free_war_success_s2c(guild_territory_set_free_war_success_s2c msg)
    {
        Close(WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND);
        Notify("GUILDTERRITORY_SETFREEWAR_SUC");
    }

    /// <summary>
    /// Without a war the player gets only a tip. The two handlers below open a different window for
    /// each stage of a war, and wrap the message in that stage's data object first.
    /// </summary>
    public void recv_guild_territory_no_war_s2c(guild_territory_no_war_s2c msg) => Notify("GUILDTERRITORY_NO_WAR_TIP");
    public void recv_guild_territory_prepare_stage_s2c(guild_territory_prepare_stage_s2c msg) =>
        PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_ROBPREPARE_WND, [new GTPrepareStageData(msg)]);
    public void recv_guild_territory_in_war_stage_s2c(guild_territory_in_war_stage_s2c msg) => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_ROBGOING_WND, [new GTInWarStageData(msg)]);

    /// <summary>
    /// Takes a name from WndNameDefine, so handlers need no reference to the window itself.
    /// </summary>
    static void Close(string window) => PopWindowManager.Instance.hide(window, false);
}
