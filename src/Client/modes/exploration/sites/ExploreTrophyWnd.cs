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
        m_grid.cellW = m_grid.cellH = 162;
        m_grid.colNum = 4;
        m_grid.direction = QorGridList.ScrollDirection.VERTICAL;
        m_grid.totaladd = false;
        m_grid.m_startX = 92;
        m_grid.m_startY = -86;
        m_grid.changePageDis = 100;
        m_grid.cellTemplate = PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH);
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
