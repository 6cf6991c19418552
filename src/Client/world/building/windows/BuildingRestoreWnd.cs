/*
 * Shows what a ruin turns into, what restoring it costs and how long that takes. The restoration
 * is an ordinary upgrade from the current level, so the costs, the time and the request are those
 * of an upgrade. Restore sends it if the resources suffice, and otherwise points out what is
 * missing.
 */
namespace Client;

/// <summary>Lets the player restore a ruin, and shows the building that it will become.</summary>
public sealed partial class BuildingRestoreWnd() : BuildingFrameWnd("BUIDLING_RESTORE_TITLE_STR", "shownode/contentnode")
{
    [Argument] BuildingVo building;
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("shownode/contentnode/useLb")] UILabel m_useLb;
    [Node("shownode/contentnode/respos")] Node m_respos;
    [Node("shownode/Bottom/RestoreBtn")] Node m_restoreBtn;
    [Node("shownode/Bottom/timenode/timeLb")] UILabel timeLb;

    BuildingVo m_data => building.Current;
    BuildingCostLine cost = null!;

    /// <summary>
    /// The cost line is built from itemCell, so it is created once loading has completed. initWnd
    /// and Restore both need it.
    /// </summary>
    protected override void onInitLoadCompleted() => cost = new(m_respos, itemCell);

    protected override void registEvent() => m_restoreBtn.OnClick(Restore);

    protected override void initWnd()
    {
        // The picture is that of the next level, while the costs and the time below are looked up
        // by the current level, from which the upgrade starts.
        ShowPicture(m_data.p_protodata, m_data.p_type, m_data.p_level + 1);
        m_useLb.Text = Text(m_data.p_protodata.usekey);
        var needs = BuildingManager.Instance.GetBuildingLevelUpCostRes(m_data.p_type, m_data.p_level);
        timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(BuildingManager.Instance.GetBuildingLevelUpCostTime(m_data.p_type, m_data.p_level));
        // The spacing depends on the number of costs: two are placed at X 86 and 211, three at 26,
        // 182 and 338.
        cost.Show(needs, PositionXOf(needs.Count));
    }

    protected override object? Subject => m_data.p_type;

    /// <summary>Returns the X position for each cost, so that the row of costs is centred.</summary>
    static Func<int, float> PositionXOf(int count) => count switch
    {
        1 => i => 125 * i + 156,
        2 => i => 125 * i + 86,
        3 => i => 156 * i + 26,
        _ => i => 125 * i,
    };

    void Restore()
    {
        // Only resources are checked here, unlike in the upgrade window, which also tests the main
        // base level.
        if (m_data.GetCanLevelUpWithResCondition())
        {
            BuildingManager.Instance.send_building_upgrade_c2s(m_data.p_id, 0);
            return;
        }
        Notify("BUILDING_UPGRADE_RES_UNENOUGH_TIP");
        cost.FlashMissingResources();
        GuideManager.Instance.OnUnaffordable();
    }
}
