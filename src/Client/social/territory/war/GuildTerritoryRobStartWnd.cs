namespace Client;

/// <summary>Shows the times at which plunder wars can take place, with a button to join one.</summary>
public sealed partial class GuildTerritoryRobStartWnd : BaseWnd
{
    const int SlotsPerLine = 2;

    [Argument] guild_territory_free_war_info_s2c schedule;
    [Node("infonode/timeLb")] UILabel m_timeLb;
    [Node("infonode/settimeBtn")] Node m_settimeBtn;
    [Node("infonode/robotBtn")] Node m_robotBtn;

    int m_last_free_war_timestamp, m_next_free_war_index;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_TERRITORY_CHALLENGE_BTN_STR").SiblingIndex = 0;

    protected override void OnArguments() =>
        (m_last_free_war_timestamp, m_next_free_war_index) = (schedule.last_free_war_timestamp, schedule.next_free_war_index);

    protected override void registEvent()
    {
        m_settimeBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.GUILDTERRITORY_ROBTIMESET_WND, [m_last_free_war_timestamp, m_next_free_war_index]));
        m_robotBtn.OnClick(GuildTerritoryManager.Instance.GoToRobTerritory);
        Subscribe(Event.GUILD_TERRITORY_UPDATE_FREEWAR, msg => (m_last_free_war_timestamp, m_next_free_war_index) = (msg.last_free_war_timestamp, msg.next_free_war_index));
    }

    protected override void initWnd() =>
        m_timeLb.Text = string.Concat(PlunderTimes.All.Select(static (slot, i) => PlunderTimes.TextOf(slot) + (i % SlotsPerLine == 0 || i == PlunderTimes.All.Count - 1 ? "    " : "\n")));
}
