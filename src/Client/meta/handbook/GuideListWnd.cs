/*
 * Shows heroes and robots on two tabs that share one progress display. setChooseTab records the
 * tab, switches the content and refills the matching grid with data from GuideListManager. The
 * manager also calls UpdateHeroGrid and UpdateRobotGrid when the server adds entries, whichever
 * tab is showing, so both compare m_currentTab before they touch the progress display. The cell
 * classes below turn one entry each into visuals and handle its clicks.
 */
namespace Client;

/// <summary>The handbook: all heroes and robots in the game, and the percentage of them that the player has ever owned.</summary>
public sealed partial class GuideListWnd : BaseWnd
{
    /// <summary>
    /// These are the positions of the tabs passed to BaseIconTab.Create, so the two orders must
    /// stay the same.
    /// </summary>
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

    protected override void init() => AddTitleBar(titlePlace, "MainUI_tujian_STR").setResType();

    protected override void initTweenTrans()
    {
        setLeftNode(leftNode);
        setCenterNode(centreNode);
        setRightNode(rightNode);
    }

    /// <summary>
    /// Has to run before initWnd, which uses m_iconTab. Each hero cell is handed the card here
    /// because its registEvent builds the inner portrait from it.
    /// </summary>
    protected override void onInitLoadCompleted()
    {
        m_herogrid.InitWith<GuideHeroCell>(cell => cell.SetCard(heroCard));
        m_robotgrid.InitWith<GuideRobotCell>();
        m_iconTab = BaseIconTab.Create(leftTabs, Node, setChooseTab, ("GUIDE_TAB_0", "yeqian_icon_renzaoren"), ("GUIDE_TAB_1", "yeqian_icon_jiqiren"));
    }

    protected override void initWnd() => m_iconTab.UpdateTab(Heroes);

    public void setChooseTab(int index)
    {
        // Set before the grids are updated, because they compare it to decide whether to show
        // their rate. Set later, the display would keep the other tab's percentage.
        m_currentTab = index;
        (m_heroContent.Active, m_robotContent.Active) = (index == Heroes, index == Robots);
        if (index == Robots) UpdateRobotGrid();
        else UpdateHeroGrid();
    }

    public void UpdateHeroGrid()
    {
        var heroes = GuideListManager.Instance.getAllheroData(out var rate);
        // False sorts before true, so released heroes come first, then more stars, then higher
        // IDs. For example, a released hero with 5 stars and ID 12 precedes a released one with 3
        // stars and ID 40, and an unreleased one with ID 99 comes last.
        m_herogrid.SetData([.. heroes.OrderBy(hero => hero.p_type == HeroGetType.NotOpen).ThenByDescending(StarOf).ThenByDescending(hero => hero.p_protoid)]);
        // New heroes can arrive while the robots are showing. The grid is refilled anyway, but the
        // robots' percentage stays.
        if (m_currentTab == Heroes) ShowProgress(rate);
    }

    public void UpdateRobotGrid()
    {
        var robots = GuideListManager.Instance.getAllrobotData(out var rate);
        m_robotgrid.SetData([.. robots.OrderByDescending(robot => robot.p_protoid)]);
        if (m_currentTab == Robots) ShowProgress(rate);
    }

    /// <summary>
    /// Unreleased heroes all count as 0, which leaves them ordered by ID alone and keeps their real
    /// stars from showing in the order. A missing row also gives 0.
    /// </summary>
    static int StarOf(GuideHeroVo hero) => hero.p_type == HeroGetType.NotOpen ? 0 : servant_hero_proto.Instance.FindById(hero.p_protoid)?.star ?? 0;

    void ShowProgress(float rate)
    {
        // The cast cuts off decimals, so 199 of 200 shows 99 and not 100. The bar below uses the
        // uncut rate.
        m_rateLb.Text = Text("COMMON_PERCENT_STR", (int)(rate * 100));
        m_rateSp.FillAmount = rate;
    }
}

[Template("GuideList/GuideListWnd", "CentreNode/CellNode/Content/HeroCell")]
public sealed partial class GuideHeroCell : NewQorBaseCell<GuideHeroVo>
{
    /// <summary>The hero that is shown in place of unreleased ones.</summary>
    public const int PROTOID = 50302;

    [Node("BaseHeroNode")] Node m_basecellForm;
    [Node("NoOpenState")] Node m_NoOpenState;
    [Node("NoOpenState/Label")] UILabel m_NoOpenNameLb;
    [Node("AvailabelState")] Node m_AvailabelState;

    BaseData m_basedata = null!;
    BaseHeroHalfCell m_cell = null!;
    Template card = null!;

    public void SetCard(Template card) => this.card = card;

    protected override void registEvent()
    {
        // Needs the template from SetCard, so that call has to come first.
        m_cell = card.Create(m_basecellForm).Add<BaseHeroHalfCell>();
        m_cell.setprotostate(true);
        m_cell.p_clickHandler = _ => ShowHero();
    }

    protected override void initCell()
    {
        // m_basedata is kept for ShowHero, which passes it to the details window together with
        // m_data.
        m_basedata = BaseData.OfHero(m_data.p_type == HeroGetType.NotOpen ? PROTOID : m_data.p_protoid);
        m_cell.SetData(m_basedata);
        m_cell.textType(m_data.p_type);
        // The two overlays overlap in meaning: a released hero that the player lacks activates
        // both, an unreleased one only the second, and an owned one neither.
        m_AvailabelState.Active = m_data.p_type == HeroGetType.NotAwarded;
        m_NoOpenState.Active = m_data.p_type != HeroGetType.Awarded;
        m_NoOpenNameLb.Node.Active = m_data.p_type == HeroGetType.NotOpen;
    }

    void ShowHero()
    {
        // Stops here for unreleased heroes, since m_basedata holds the substitute's data and not
        // theirs.
        if (m_data.p_type == HeroGetType.NotOpen) Notify("GUIDE_WILLOPEN_STR");
        else PopWindowManager.Instance.open(WndNameDefine.HERO_INFO_WND, [OpenHeroInfotype.Proto, new List<BaseData> { m_basedata }, 0, new List<GuideHeroVo> { m_data }]);
    }
}

[Template("GuideList/GuideListWnd", "CentreNode/CellNode/RobotContent/RobotCell")]
public sealed partial class GuideRobotCell : NewQorBaseCell
{
    [Node("bg")] Node m_bgSp;
    [Node("lock")] Node m_lockGo;
    [Node("iconbg")] UISprite m_iconbgSp;
    [Node("iconbg/Icon")] UISprite m_iconSp;
    [Node("NameLb")] UILabel m_nameLb;
    [Node("DesLb")] UILabel m_desLb;
    [Node("Starnode/{0..4}")] UISprite[] m_itemstart;

    GuideRobotVo m_robotvo;

    public override object? GetData() => m_robotvo;

    public override void SetData(object data)
    {
        // Stored before the base call so that initCell can't read the previous robot, should the
        // base method trigger it. The cast accepts only a boxed GuideRobotVo and throws on
        // anything else.
        m_robotvo = (GuideRobotVo)data;
        base.SetData(data);
    }

    /// <summary>
    /// The handler reads m_robotvo when clicked, so one registration keeps working after SetData
    /// gives the cell another robot.
    /// </summary>
    protected override void registEvent() =>
        m_bgSp.OnClick(() => TipsManager.Instance.DirectOpenItemTip(ItemRow.Item(m_robotvo.p_protoid, 0), Node.Position, 60, 60, false, null, 0));

    protected override void initCell()
    {
        // A robot without an item row is treated as having 0 stars.
        var star = item_proto.Instance.FindById(m_robotvo.p_protoid)?.starlevel ?? 0;
        m_nameLb.Text = ItemUtil.getItemName(m_robotvo.p_protoid);
        m_desLb.Text = Description();
        HeroUtil.ShowStars(m_itemstart, star);
        m_iconbgSp.SpriteName = RobotManage.Instance.getrobotbg(star);
        m_iconSp.SpriteName = ItemUtil.getIconPath(m_robotvo.p_protoid);
        // One tint covers background, icon and stars, so a robot the player never had looks gray
        // as a whole, and the lock appears with it.
        var color = m_robotvo.p_isaward ? ColorDefine.WHITE : ColorDefine.SYSTEM_GRAY;
        foreach (var sprite in (UISprite[])[m_iconbgSp, m_iconSp, .. m_itemstart]) sprite.Color = color;
        m_lockGo.Active = !m_robotvo.p_isaward;
    }

    /// <summary>Returns the robot's description. For a robot that was made for one hero, returns a text with the hero's name instead.</summary>
    string Description()
    {
        // A missing robot row leads to a lookup of hero 0. Whenever no hero is found, the item's
        // own description is used.
        var owner = servant_hero_proto.Instance.FindById(robot_proto.Instance.FindById(m_robotvo.p_protoid)?.heroproto ?? 0);
        return owner is null ? Text(item_proto.Instance.FindById(m_robotvo.p_protoid)?.des)
            : Text("SPECIAL_ROBOT_NAME_DES", Text(owner.namekey));
    }
}
