namespace Client;

/// <summary>
/// Manages the guild's territory, which is land that is divided into plots. The guild can build on its plots, guard them, and lose them in wars.
/// </summary>
public sealed partial class GuildTerritoryManager : BaseManager<GuildTerritoryManager>
{
    /// <summary>The number of plots that the guild still owns after a war. The maximum integer if the server has reported no loss.</summary>
    int plotsLeft = int.MaxValue;

    public GuildTerritoryData m_data { get; } = new();

    public GuildTerritoryManager()
    {
        regist<GuildTerritoryInfoWnd>(WndNameDefine.GUILDTERRITORY_INFO_WND);
        regist<GuildTerritoryExpandWnd>(WndNameDefine.GUILDTERRITORY_EXPAND_WND);
        regist<GuildTerritoryChangeWnd>(WndNameDefine.GUILDTERRITORY_CHANGE_WND);
        regist<GuildTerritoryGuardInfoWnd>(WndNameDefine.GUILDTERRITORY_GUARDINFO_WND);
        regist<GuildTerritoryGuardHeroWnd>(WndNameDefine.GUILDTERRITORY_GUARDHERO_WND);
        regist<GuildTerritoryGuardSucWnd>(WndNameDefine.GUILDTERRITORY_GUARDSUC_WND);
        regist<GuildTerritoryDriveWnd>(WndNameDefine.GUILDTERRITORY_DRIVE_WND);
        regist<GuildTerritoryDetailInfoWnd>(WndNameDefine.GUILDTERRITORY_DETAILINFO_WND);
        regist<GuildTerritoryRobStartWnd>(WndNameDefine.GUILDTERRITORY_ROBOTSTART_WND);
        regist<GuildTerritoryRobTimeSettingWnd>(WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND);
        regist<GuildTerritoryRobPrepareWnd>(WndNameDefine.GUILDTERRITORY_ROBPREPARE_WND);
        regist<GuildTerritoryRobGoingWnd>(WndNameDefine.GUILDTERRITORY_ROBGOING_WND);
        regist<GuildTerritoryBattleLogWnd>(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND);
        BattleManager.Instance.SetMode(BattleType.GUILD_TERRITORY, new PlunderBattle(this));
        Subscriptions.Add(Event.GUILD_UPDATE, LeaveLostTerritory);
        Subscriptions.Add(Event.GUILD_UPDATE, UpdatePlots);
    }

    /// <summary>Requests the schedule of plunder wars. The response opens the window with the schedule.</summary>
    public void GoToCheckRobTerritory() => send_guild_territory_free_war_info_c2s();

    /// <summary>
    /// Asks the server about the guild's plunder war against a different guild. If there is such a war, the response opens its window.
    /// </summary>
    public void GoToRobTerritory() => send_guild_territory_enter_war_c2s();

    /// <param name="key">The ID of a row in guild_common_proto, from <see cref="GuildTerritoryDefine"/>.</param>
    public int GetCommonValue(string key) => guild_common_proto.Instance.Find(key)?.value ?? 0;

    /// <summary>Returns the plots next to the given one. Leaves out positions that are not on the map.</summary>
    public List<int> GetTerritoryArounds(int pos)
    {
        var (x, y) = GuildTerritoryCityManager.GetTitleCoordinateToVectorPos(pos);
        var odd = x & 1;
        Vector2Int[] neighbours = [new(x, y + 1), new(x + 1, y + odd), new(x + 1, y + odd - 1), new(x, y - 1), new(x - 1, y + odd - 1), new(x - 1, y + odd)];
        return [.. neighbours.Select(GuildTerritoryCityManager.GetTitleVectorToCoordinatePos).Where(static plot => territory_grid_proto.Instance.FindById(plot) is not null)];
    }

    /// <summary>Returns the description of a plot's bonus.</summary>
    /// <param name="bonusarg">Not used, but scripts that replace the method may need it.</param>
    public string GetTerritoryBonusDes(int bonusid, int bonusarg, int bonusvalue) => Text(territory_facility_bonus_proto.Instance.FindById(bonusid)?.des,
        bonusid is GuildTerritoryDefine.GuildTerritoryBonusType_Income or GuildTerritoryDefine.GuildTerritoryBonusType_Rate ? GameUtils.Percent(bonusvalue) : bonusvalue);

    /// <summary>Saves the number of plots that the guild still owns. The server only sends this number, and not which plots are lost.</summary>
    void UpdatePlots(kvobject[] changed)
    {
        if (Array.Find(changed, static number => number.key == GuildDefine.PLOTS) is { } left) plotsLeft = Convert.ToInt32(left.value);
        LookForLostPlots();
    }

    /// <summary>
    /// Requests the territory's data again if the guild has lost plots. Does nothing while a window is open, since showing the new data would close
    /// the window.
    /// </summary>
    internal void LookForLostPlots()
    {
        if (!City.P_IsInBuildingScene || plotsLeft >= City.GetTerritoryOpenNums() || PopWindowManager.Instance.isHaveOpenWnd()) return;
        plotsLeft = int.MaxValue;
        send_guild_territory_enter_c2s();
    }

    /// <summary>Takes the player from the territory back to the town after the player has left the guild.</summary>
    static void LeaveLostTerritory()
    {
        if (SceneManager.Instance.SceneId == SceneDefine.SCENE_ID_GUILDTERRITORY && !GuildManager.Instance.isHaveGuild())
            GuildTerritoryCityManager.Instance.QuitFormGuildTerritory();
    }
}
