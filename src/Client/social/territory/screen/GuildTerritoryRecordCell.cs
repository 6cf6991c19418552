using static Shared.GuildTerritoryDefine;

namespace Client;

/// <summary>Shows one of the player's guard duties, with its plot and remaining time. A tap shows the plot or claims the reward.</summary>
[Template("GuildTerritory/TerritoryGuardCell")]
public sealed partial class GuildTerritoryRecordCell : NewQorBaseCell<GTGuardRecordVo>
{
    const string Chest = "lingdi_baoxiang";

    [Node("bgsp")] Node m_chooseBtn;
    [Node("bgsp")] UISprite ground;
    [Node("falilitysp")] UISprite m_facilitySp;
    [Node("timenode")] Node m_timenode;
    [Node("timenode/bgsp")] UIProgressBar m_timebar;
    [Node("timenode/bgsp/timeLb")] UILabel m_timeLb;
    [Node("tagnode")] Node m_tagnode;

    readonly IntervalTimer clock = new();

    public override object? GetDataId() => m_data?.p_id;

    public void UpdateUI() => InitUI();
    public void UpdateFacility() => InitUI();

    protected override void registEvent() => m_chooseBtn.OnClick(OnClick);

    protected override void OnUpdate()
    {
        if (m_data is { State: not GuildTerritoryRecordState.BEROBED } && clock.Tick(World.Clock.Delta)) InitLefttime();
    }

    void OnClick()
    {
        if (m_data.State == GuildTerritoryRecordState.FINISH) GuildTerritoryManager.Instance.send_guild_territory_recv_guard_rewards_c2s(m_data.p_id);
        else if (m_data.State == GuildTerritoryRecordState.GOING) GuildTerritoryCityManager.Instance.SetFocusToTerritory(m_data.p_pos, true, false, null);
    }

    protected override void initCell() => InitUI();

    void InitUI()
    {
        var plot = m_data.State is GuildTerritoryRecordState.FINISH or GuildTerritoryRecordState.BEROBED ? null : GuildTerritoryCityManager.Instance.GetTerritoryVoByPos(m_data.p_pos);
        m_facilitySp.SpriteName = m_data.State switch
        {
            GuildTerritoryRecordState.BEROBED => StringDefine.GUILD_TERRITORY_BOX,
            GuildTerritoryRecordState.FINISH => Chest,
            _ => GuildTerritoryFacilityCell.IconOf(plot?.GetFacilityType() ?? 0),
        };
        ground.SpriteName = m_data.State == GuildTerritoryRecordState.FINISH ? "tray_ember" : "tray";
        (m_tagnode.Active, m_timenode.Active) = (plot?.GetHadGuardHeros() == true, m_data.State != GuildTerritoryRecordState.BEROBED);
        InitLefttime();
    }

    void InitLefttime() => GuardTimeBar.Show(m_timebar, m_timeLb, m_data.GetLeftTime(), m_data.GetTotalTime());
}
