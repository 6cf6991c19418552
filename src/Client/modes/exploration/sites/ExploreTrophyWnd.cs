namespace Client;

/// <summary>The items that the team has won in this level so far.</summary>
public sealed partial class ExploreTrophyWnd : BaseWnd
{
    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    [Node("shownode/closeBtn")] Node closeBtn;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/emptyLb")] UILabel m_emptyLb;

    protected override void init() => m_closeBtn = closeBtn;

    protected override void onInitLoadCompleted()
    {
        (m_grid.cellW, m_grid.cellH, m_grid.colNum, m_grid.direction, m_grid.totaladd) = (162, 162, 4, QorGridList.ScrollDirection.VERTICAL, false);
        (m_grid.m_startX, m_grid.m_startY, m_grid.changePageDis, m_grid.cellTemplate) = (92, -86, 100, PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH));
        m_grid.freePlace = 128;
        m_grid.InitWith<BaseItemCell>(static cell => cell.Node.LocalScale = new Vector3(1.15f));
    }

    protected override void initWnd()
    {
        var trophies = ExploreManager.Instance.GetAllTrophyDatas();
        m_grid.SetData([.. trophies.Select(static trophy => ItemRow.Item(trophy.p_item_protoid, trophy.p_item_count))]);
        m_emptyLb.Node.Active = trophies.Count == 0;
    }
}
