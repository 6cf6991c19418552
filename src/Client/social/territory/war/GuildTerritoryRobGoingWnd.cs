namespace Client;

/// <summary>Shows a plunder war between two guilds while the war is in progress, with a button to join the fight.</summary>
public sealed partial class GuildTerritoryRobGoingWnd : BaseWnd
{
    [Argument] GTInWarStageData m_data;
    [Node("infonode/lefttimeLb")] UILabel m_lefttimeLb;
    [Node("infonode/enemyguild")] Node m_enemyguildnode;
    [Node("infonode/moralebar/bgbgsp/bgsp")] UIProgressBar m_moraleBar;
    [Node("infonode/moralebar/barLb")] UILabel m_moraleBarLb;
    [Node("infonode/recordBtn")] Node m_recordBtn;
    [Node("infonode/robotBtn")] Node m_robotBtn;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_CHALLENGE_BTN_STR").SiblingIndex = 0;

    protected override void registEvent()
    {
        m_recordBtn.OnClick(OpenWars);
        m_robotBtn.OnClick(GuildTerritoryManager.Instance.send_guild_territory_start_war_c2s);
        Subscribe(Event.GUILD_LOGS, journal => InitSelfMorale([.. journal]));
    }

    protected override void initWnd()
    {
        m_enemyguildnode.GetOrAdd<EnemyGuild>().Show(m_data.p_oppoGBase);
        Node.GetOrAdd<WarCountdown>().Show(m_lefttimeLb, "GUILDTERRITORY_WAR_LEFTTIME", m_data, OpenWars);
        InitSelfMorale([]);
        GuildManager.Instance.send_guild_query_logs_c2s();
    }

    /// <summary>Opens the list of wars. The latest war and its result are at the top.</summary>
    static void OpenWars() => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_BATTLELOG_WND, [GuildTerritoryBattleLogWnd.WarsTab]);

    /// <summary>
    /// Shows the player's morale, which is the number of raids that the player has left in this war. Calculates it by counting the player's raids in
    /// the guild's log.
    /// </summary>
    void InitSelfMorale(g_log[] journal)
    {
        var war = journal.Select(PlunderWar.Of).FirstOrDefault(static war => war is not null)?.Start;
        var left = PlunderRaid.Max - journal.Count(log => (GuildLogType)log.type is GuildLogType.WonRaid or GuildLogType.LostRaid && PlunderRaid.Of(log) is { } raid
            && raid.War == war && MainCharManager.Instance.getIsSelf(raid.Own.roleid));
        (m_moraleBar.Value, m_moraleBarLb.Text) = ((float)left / PlunderRaid.Max, Text("COMMON_FENHAO_STR", left, PlunderRaid.Max));
    }
}
