namespace Client;

/// <summary>The heroes for whom this level is lucky, and which of them are in the team.</summary>
public sealed partial class ExploreLuckStarInfoWnd : BaseWnd
{
    [Node("shownode/contentview/content")] QorGridList m_grid;
    [Node("shownode/bottom/tipLb")] UILabel m_tipLb;
    [Node("shownode/empty")] Node m_emptyform;
    [Node("shownode/empty/emptyLb")] UILabel m_emptyLb;

    List<int> m_allprotoIds = [];

    static string Text(string key) => LanguageManager.Instance.getLanStr(key);

    public void SetCommonBgGo(Template frame) => AddFrame(frame, "EXPLORE_LUCKSTAR_TITLE_STR").SiblingIndex = 0;

    public override void setData(object?[]? list)
    {
        if (m_nsyncnameList.Count == 0) m_nsyncnameList.Add(PathManager.Instance.getUITemplatePath(PathManager.BASE_HERO_HALF_CELL_PATH));
        base.setData(list);
    }

    protected override void InitData(object?[] list) => m_allprotoIds = list.ElementAtOrDefault(0) as List<int> ?? [];

    protected override void initFixLb() => (m_tipLb.Text, m_emptyLb.Text) = (Text("EXPLORE_LUCKSTAR_TIP_STR"), Text("EXPLORE_LUCKSTAR_EMPTY_STR"));

    protected override void onInitLoadCompleted()
    {
        m_grid.OnCreateCell += node =>
        {
            if (node.Get<ExploreLuckStarCell>() is null) node.Add<ExploreLuckStarCell>().SetHeroHalfCellGo((Template)m_nsyncObjList[0]!);
        };
        m_grid.init();
        base.onInitLoadCompleted();
    }

    protected override void initWnd()
    {
        m_grid.SetData([.. m_allprotoIds.Order()]);
        m_emptyform.Active = m_allprotoIds.Count == 0;
    }
}

/// <summary>A lucky hero, marked while the team lacks them.</summary>
[Template("Explore/ExploreLuckStarInfoWnd", "ExploreLuckStarCell")]
public sealed partial class ExploreLuckStarCell : QorBaseCell
{
    [Node("heronode")] Node m_heronode;
    [Node("unchoosenode")] Node m_unchoosenode;
    [Node("unchoosenode/stateLb")] UILabel stateLb;

    BaseHeroHalfCell m_herohalfcell = null!;
    int m_heroprotoId;

    public override object GetData() => m_heroprotoId;

    public override object GetDataId() => m_heroprotoId;

    public void SetHeroHalfCellGo(Template card)
    {
        m_herohalfcell = card.Create(m_heronode).Add<BaseHeroHalfCell>();
        m_herohalfcell.p_canclick = false;
        m_herohalfcell.setprotostate(true);
        stateLb.Text = LanguageManager.Instance.getLanStr("EXPLORE_LUCKSTAR_AWAY_STR");
    }

    public override void SetData(object data)
    {
        m_heroprotoId = (int)data;
        m_herohalfcell.SetData(new BaseData(m_heroprotoId, CreatureDefine.TYPE_PLAYER, 1));
        m_unchoosenode.Active = !ExploreManager.Instance.GetIsPrepareChooseHeroProto(m_heroprotoId);
    }
}
