/*
 * Shows the facility on a plot and the rewards that guarding the plot can bring.
 * onInitLoadCompleted creates the facility cell and prepares the reward list, and initWnd fills
 * both from m_data, so it relies on the first having run.
 */
namespace Client;

public sealed partial class GuildTerritoryDetailInfoWnd : BaseWnd
{
    [Argument] GuildTerritoryVo m_data;
    [Asset(PathManager.BASE_ITEM_WITH_DES_CELL_PATH)] Template findCell;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Asset(PathManager.BASE_GUILD_BUILDING_CELL_PATH)] Template facilityCell;
    [Node("info/facility/pos")] Node m_facilitypos;
    [Node("info/facility/name/nameLb")] UILabel m_nameLb;
    [Node("info/facility/name/levelLb")] UILabel m_levelLb;
    [Node("info/facility/desLb")] UILabel m_desLb;
    [Node("info/outpost")] Node m_outpost;
    [Node("info/outpost/contentview/content")] QorGridList m_grid;
    [Node("info/outpost/toppanel/leftrowsp")] Node m_leftrowGo;
    [Node("info/outpost/toppanel/rightrowsp")] Node m_rightrowGo;

    GuildTerritoryFacilityCell m_facilitycell = null!;

    public override void SetFrame(Template frame) => AddFrame(frame, "MainUI_BUILDING_INFO_STR").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        // The cell gets no choose functions here, so clicking it does nothing and its background
        // does not change.
        m_facilitycell = facilityCell.Create(m_facilitypos).Add<GuildTerritoryFacilityCell>();
        var arrows = m_outpost.Add<QorGridRow>();
        arrows.InitRow(m_leftrowGo, m_rightrowGo);
        GuardRewards.MakeList(m_grid, findCell, itemCell, arrows);
    }

    protected override void initWnd()
    {
        // Null if the table has no row for the type, as on an empty plot. The name and description
        // then fall back to the texts for an empty plot.
        var row = territory_facility_proto.Instance.FindById(m_data.GetFacilityType());
        m_facilitycell.SetData(m_data.GetFacilityType());
        (m_nameLb.Text, m_desLb.Text) = (Text(row?.name ?? "GUILD_TERRITORY_EMPTY_FACILITY_STR"), Text(row?.des ?? "GUILD_TERRITORY_EMPTY_FACILITY_DES_STR"));
        m_levelLb.Node.Active = m_data.GetIsHadFacility();
        m_levelLb.Text = Text("COMMON_BIG_LEVEL_STR", m_data.GetFacilityLevel());
        m_grid.SetData([.. GuardRewards.Of(m_data)]);
    }
}
