namespace Client;

/// <summary>Lists all skills that an amulet of one kind can get at random.</summary>
public sealed partial class AmuletSkillWnd() : AmuletFramedWnd("AMULET_PREVIEW_STR")
{
    [Asset(PathManager.BASEAMULETSKILLCELL_PATH)] Template skillCell;
    [Node("ResourceNode/{0,1}")] Node[] resources;
    [Node("Content/Node")] QorGridList m_grid;

    /// <summary>Shows the player's gold, and the number of items that can be used instead of gold to pay for new skills.</summary>
    internal static void ShowResources(Node[] cells)
    {
        cells[0].GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.GOLD, true, false, false);
        cells[1].GetOrAdd<TopTitleCell>().setResType(ResourceTypeDefine.ITEM_PROTO_ID_AMULETREFORMID, true, false, false);
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.cellTemplateObj = CreateHiddenCell(skillCell);
        m_grid.InitWith<AmuletReformCell>();
    }

    protected override void initWnd()
    {
        ShowResources(resources);
        var pool = Row?.secondaryskill ?? [];
        m_grid.SetData([.. pool.Select(skill => BaseSkillData.createSkillProtoData(skill.list[0], 1))]);
    }
}
