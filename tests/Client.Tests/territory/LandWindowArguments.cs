using Client.Tests.Assets;

namespace Client.Tests.Territory;

static class LandWindowArguments
{
    static readonly g_t_oppo_g_base enemyGuild = new(7, "Tinholm", "The Night Bakers", "NB", 0, 520);

    static object?[] PlotArguments() => [new GuildTerritoryVo(LandFixture.Plot(10010, 2, 3, 7, new g_t_bonus(4, 4, 500), new g_t_bonus(6, 0, 2)))];
    static object?[] HuntArguments() => [new GuildMysteryEnterData(new guild_myster_enter_s2c(3600, 60, 30, 1, 0, 1, 0, 4, []))];

    [Opens(WndNameDefine.GUILDTERRITORY_INFO_WND)] static object?[] Info() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_DETAILINFO_WND)] static object?[] Details() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_CHANGE_WND)] static object?[] Change() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_EXPAND_WND)] static object?[] Expand() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_DRIVE_WND)] static object?[] Drive() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_GUARDINFO_WND)] static object?[] Guard() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_GUARDHERO_WND)] static object?[] Heroes() => PlotArguments();
    [Opens(WndNameDefine.GUILDTERRITORY_GUARDSUC_WND)] static object?[] Chest() => [new guild_territory_recv_guard_rewards_s2c(1, [new rw(4, 200, 0)])];
    [Opens(WndNameDefine.GUILDTERRITORY_ROBOTSTART_WND)] static object?[] War() => [new guild_territory_free_war_info_s2c(0, 1)];
    [Opens(WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND)] static object?[] Hours() => [0, 1];
    [Opens(WndNameDefine.GUILDTERRITORY_ROBPREPARE_WND)] static object?[] Preparation() =>
        [new GTPrepareStageData(new guild_territory_prepare_stage_s2c(enemyGuild, 1, 600))];
    [Opens(WndNameDefine.GUILDTERRITORY_ROBGOING_WND)] static object?[] Raid() => [new GTInWarStageData(new guild_territory_in_war_stage_s2c(enemyGuild, 600))];
    [Opens(WndNameDefine.GUILDMYSTER_WND)] static object?[] Hunt() => HuntArguments();
    [Opens(WndNameDefine.GUILDMYSTER_BOX_WND)] static object?[] Boxes() => HuntArguments();
}
