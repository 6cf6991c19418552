namespace Client;

/// <summary>The handbook: all heroes and robots in the game, and the percentage that the player has had.</summary>
public sealed partial class GuideListWnd : BaseWnd
{
    const int Heroes = 0, Robots = 1;

    [Asset(PathManager.BASE_HERO_HALF_CELL_PATH)] Template heroCard;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template leftTabs;
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("LeftTopNode/LiftChoseNode")] Node leftNode;
    [Node("CentreNode")] Node centreNode;
    [Node("CentreNode/CellNode/Content")] Node m_heroContent;
    [Node("CentreNode/CellNode/Content/Node")] QorGridList m_herogrid;
    [Node("CentreNode/CellNode/RobotContent")] Node m_robotContent;
    [Node("CentreNode/CellNode/RobotContent/Node")] QorGridList m_robotgrid;
    [Node("RightTopNode/RightNode")] Node rightNode;
    [Node("RightTopNode/RightNode/RateNode/rateLb")] UILabel m_rateLb;
    [Node("RightTopNode/RightNode/RateNode/RateBgSp/RateSp")] UISprite m_rateSp;

    BaseIconTab m_iconTab = null!;
    int m_currentTab;

    protected override void init()
    {
        var title = AddTitleBar(titlePlace);
        title.setTitle(Text("MainUI_tujian_STR"));
        title.setResType(0, 0, 0, 0);
    }

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setCenterNode(centreNode);
        setRightNode(rightNode);
    }

    protected override void onInitLoadCompleted()
    {
        m_herogrid.OnCreateCell += node => node.GetOrAdd<GuideHeroCell>().SetCard(heroCard);
        m_herogrid.init();
        m_robotgrid.OnCreateCell += node => node.GetOrAdd<GuideRobotCell>();
        m_robotgrid.init();
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab, ("GUIDE_TAB_0", "yeqian_icon_renzaoren"), ("GUIDE_TAB_1", "yeqian_icon_jiqiren"));
    }

    protected override void initWnd() => m_iconTab.UpdateTab(Heroes);

    public void setChooseTab(int index)
    {
        m_currentTab = index;
        (m_heroContent.Active, m_robotContent.Active) = (index == Heroes, index == Robots);
        if (index == Robots) UpdateRobotGrid();
        else UpdateHeroGrid();
    }

    /// <summary>Sorts the heroes by stars. Unreleased ones come last.</summary>
    public void UpdateHeroGrid()
    {
        var heroes = GuideListManager.Instance.getAllheroData(out var rate);
        m_herogrid.SetData([.. heroes.OrderBy(hero => hero.p_type == HeroGetType.NotOpen).ThenByDescending(StarOf).ThenByDescending(hero => hero.p_protoid)]);
        if (m_currentTab == Heroes) ShowRate(rate);
    }

    public void UpdateRobotGrid()
    {
        var robots = GuideListManager.Instance.getAllrobotData(out var rate);
        m_robotgrid.SetData([.. robots.OrderByDescending(robot => robot.p_protoid)]);
        if (m_currentTab == Robots) ShowRate(rate);
    }

    static int StarOf(GuideHeroVo hero) => hero.p_type == HeroGetType.NotOpen ? 0 : servant_hero_proto.Instance.FindById(hero.p_protoid)?.star ?? 0;

    void ShowRate(float rate)
    {
        m_rateLb.Text = Text("COMMON_PERCENT_STR", (int)(rate * 100));
        m_rateSp.FillAmount = rate;
    }
}
