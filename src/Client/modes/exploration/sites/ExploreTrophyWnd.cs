using System.Numerics;

namespace Client;

/// <summary>What the team has won in this level so far.</summary>
public sealed partial class ExploreTrophyWnd : BaseWnd
{
    [Node("shownode/closeBtn")] Node closeBtn;
    [Node("shownode/titlenode/titleLb")] UILabel m_titleLb;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/emptyLb")] UILabel m_emptyLb;

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.Add(PathManager.Instance.getUITemplatePath(PathManager.BASE_ITEM_CELL_PATH));
        base.setData(list);
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        base.init();
    }

    protected override void initFixLb() =>
        (m_titleLb.Text, m_emptyLb.Text) = (LanguageManager.Instance.getLanStr("EXPLORE_TROPHY_TITLE_STR"), LanguageManager.Instance.getLanStr("EXPLORE_TROPHY_EMPTY_STR"));

    protected override void onInitLoadCompleted()
    {
        (m_grid.cellW, m_grid.cellH, m_grid.colNum, m_grid.direction, m_grid.totaladd) = (118, 122, 8, QorGridList.ScrollDirection.VERTICAL, false);
        (m_grid.m_startX, m_grid.m_startY, m_grid.changePageDis, m_grid.cellTemplate) = (88, -58, 100, m_nsyncnameList[0]);
        m_grid.OnCreateCell += static node =>
        {
            node.LocalScale = new Vector3(0.8f);
            node.GetOrAdd<BaseItemCell>();
        };
        m_grid.init();
        base.onInitLoadCompleted();
    }

    protected override void initWnd()
    {
        var trophies = ExploreManager.Instance.GetAllTrophyDatas();
        m_grid.SetData([.. trophies.Select(static trophy => ItemRow.Item(trophy.p_item_protoid, trophy.p_item_count))]);
        m_emptyLb.Node.Active = trophies.Count == 0;
    }
}
