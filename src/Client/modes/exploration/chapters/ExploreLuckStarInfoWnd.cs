namespace Client;

/// <summary>Shows today's lucky heroes, and which of them are in the team. Teams with lucky heroes find more in chests.</summary>
public sealed partial class ExploreLuckStarInfoWnd : BaseWnd
{
    const int Width = 1008;

    [Argument] List<int> m_allprotoIds = [];
    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/empty")] Node m_emptyform;

    public override void SetFrame(Template frame) => AddFrame(frame, "EXPLORE_LUCKSTAR_TITLE_STR").SiblingIndex = 0;

    protected override void onInitLoadCompleted()
    {
        // Centres a short list.
        m_grid.m_startX = (Width - (Math.Clamp(m_allprotoIds.Count, 1, m_grid.colNum) - 1) * m_grid.cellW) / 2;
        m_grid.InitWith<ExploreLuckStarCell>(cell => cell.SetHeroHalfCellGo(heroCard));
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. m_allprotoIds.Order()]);
        m_emptyform.Active = m_allprotoIds.Count == 0;
    }
}

/// <summary>A lucky hero, with whom the team finds more in chests. The cell has a mark if the hero is not in the team.</summary>
[Template("Explore/ExploreLuckStarInfoWnd", "ExploreLuckStarCell")]
public sealed partial class ExploreLuckStarCell : NewQorBaseCell<int>
{
    [Node("heronode")] Node m_heronode;
    [Node("unchoosenode")] Node m_unchoosenode;
    [Node("unchoosenode/stateLb")] UILabel stateLb;

    BaseHeroHalfCell m_herohalfcell = null!;

    int m_heroprotoId => m_data;

    public void SetHeroHalfCellGo(Template card)
    {
        m_herohalfcell = card.Create(m_heronode).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_canclick = false;
        m_herohalfcell.setprotostate(true);
        stateLb.Text = Text("EXPLORE_LUCKSTAR_AWAY_STR");
    }

    protected override void initCell()
    {
        m_herohalfcell.SetData(BaseData.OfHero(m_heroprotoId));
        m_unchoosenode.Active = !ExploreManager.Instance.GetIsPrepareChooseHeroProto(m_heroprotoId);
    }
}
