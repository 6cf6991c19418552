/*
 * Fills in the name, level and tile bonus of a building's marker, and decides which of its areas
 * are visible. setData must come first, since the other methods read m_data; it can be called
 * again with new data. Changes of level, selection or data also refresh the speech bubble, through
 * UpdateTagUI or _initTime.
 */
namespace Client;

[Template("Building/BuildingHead")]
public sealed partial class BuildingHeadUI : WoxComponent
{
    const string KindBackground = "leixing_weixuanze";

    [Node("toppos")] Node m_toppos;
    [Node("bottompos")] Node m_bottompos;
    [Node("toppos/infonode")] Node m_infonode;
    [Node("toppos/infonode/namenode/tabbgsp")] UISprite m_tagbgSp;
    [Node("toppos/infonode/namenode/tabbgsp/iconsp")] UISprite m_tagIconSp;
    [Node("toppos/infonode/namenode/nameLb")] UILabel m_nameLb;
    [Node("toppos/infonode/namenode/disp")] Node m_levelform;
    [Node("toppos/infonode/namenode/disp/levelLb")] UILabel m_levelLb;
    [Node("toppos/infonode/efficiency")] Node m_efficiencynode;
    [Node("toppos/infonode/efficiency/efficiencyLb")] UILabel m_efficiencyLb;
    [Node("toppos/tagnode")] Node m_tagmovenode;

    BuildingVo m_data = null!;
    bool is_init, isChosen;

    public Node GetTopForm() => m_toppos;
    public Node GetBottomForm() => m_bottompos;

    public void setData(BuildingVo data)
    {
        m_data = data;
        // Binds the clicks only once. The handlers read m_data when they run, so they also work
        // after the data has been replaced.
        if (!is_init) _init();
        initUI();
    }

    public void SetHeadState(bool isChoosed, bool isineditor)
    {
        // Must be set before UpdateTagUI, which offers a possible upgrade more readily for a
        // selected building.
        isChosen = isChoosed;
        UpdateTagUI();
        m_infonode.Active = isChoosed && !m_data.GetIsObstacleBuilding();
        // Hides the parent of the node that UpdateTagUI switches, so a bubble update cannot bring
        // the bubble back in the editor.
        m_tagmovenode.Active = !isineditor;
        if (!isineditor) m_efficiencynode.Active = false;
    }

    /// <param name="efficiency">The bonus to the building's effects from the surrounding tiles, in thousandths.</param>
    public void UpdateEfficiency(int efficiency)
    {
        m_efficiencyLb.Text = GameUtils.getPercentNumShow(efficiency);
        // A negative bonus is shown too; only zero hides the label.
        m_efficiencynode.Active = efficiency != 0;
    }

    public void OnBuildingLevelUp()
    {
        _initLevel();
        _initTime();
    }

    void _init()
    {
        is_init = true;
        m_unmovenode.Active = true;
        BindTouches();
    }

    void initUI()
    {
        m_nameLb.Text = Text(m_data.p_protodata.namekey);
        m_tagbgSp.SpriteName = KindBackground;
        m_tagIconSp.SpriteName = BuildingUtils.GetConstructIconByBuildingShowType(m_data.GetBuildingShowType(), true);
        _initLevel();
        _initTime();
        UpdateEfficiency(m_data.p_grid_efficiency);
    }

    void _initLevel()
    {
        m_levelform.Active = BuildingDefine.GetIsNeedShowLevel(m_data.p_type);
        m_levelLb.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", m_data.p_level);
    }
}
