namespace Client;

/// <summary>An event with the team's heroes: the player chooses an answer, and each hero reacts to it.</summary>
public sealed partial class ExploreFavorWnd : BaseWnd
{
    const int OptionStep = -90;

    [Argument] explore_intimacy_event_s2c intimacyEvent;
    [Asset(PathManager.BASE_HERO_CELL_PATH)] Template heroCell;
    [Node] UITexture placetex;
    [Node] Node top;
    [Node("infonode/roletexnode/roletex")] Node m_roletex;
    [Node("infonode/rightmiddle/actionnode/eventnode/nameLb")] UILabel m_nameLb;
    [Node("infonode/rightmiddle/actionnode/eventnode/desLb")] UILabel m_desLb;
    [Node("infonode/rightmiddle/actionnode/optionnode")] Node m_optionnode;
    [Node("infonode/rightmiddle/actionnode/optionnode/optionCell")] Node m_optionCellGo;
    [Node("infonode/rightmiddle/actionnode/resultnode")] Node m_resultnode;
    [Node("infonode/rightmiddle/actionnode/resultnode/contentview/content")] QorGridList m_grid;
    [Node("infonode/rightmiddle/actionnode/resultnode/leftrow")] Node m_leftrow;
    [Node("infonode/rightmiddle/actionnode/resultnode/rightrow")] Node m_rightrow;
    [Node("infonode/rightmiddle/actionnode/resultnode/FavorChangeCell")] Node m_changeCellGo;
    [Node("infonode/rightmiddle/actionnode/CloseNode")] Node m_closenode;

    readonly List<ExploreFavorOptionCell> m_options = [];
    explore_intimacy_protoItem? m_protodata;
    bool m_isshowresult;

    protected override void OnArguments() => m_protodata = explore_intimacy_proto.Instance.FindById(intimacyEvent.intimacy_event_id);

    protected override void init()
    {
        AddTitleBar(top, "FAVOR_EVENT_STR").p_showmain = false;
        m_baseWndTitle!.setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
    }

    protected override void onInitLoadCompleted()
    {
        m_grid.cellW = 146;
        m_grid.cellH = 100;
        m_grid.direction = QorGridList.ScrollDirection.HORIZONTAL;
        m_grid.totaladd = false;
        m_grid.m_startX = 80;
        m_grid.m_startY = -90;
        m_grid.changePageDis = 100;
        m_grid.cellTemplateObj = m_changeCellGo;
        var row = m_resultnode.GetOrAdd<QorGridRow>();
        row.InitRow(m_leftrow, m_rightrow);
        m_grid.InitWith<ExploreFavorChangeCell>(cell => cell.SetHeroCell(heroCell), row);
    }

    protected override void registEvent() => Subscribe(Event.EXPLORE_FAVOR_OPTION_CHOOSE, OnFavorOptionChange);

    protected override void initWnd()
    {
        Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("ExploreFavorWnd");
        NamedPicture.Show(placetex, ExploreManager.Instance.RoadPicture);
        CampPortrait.ShowRandomHero(m_roletex, ExploreManager.Instance.GetAllHeroStatusData());
        (m_nameLb.Text, m_desLb.Text) = (Text(m_protodata?.event_name_key), Text(m_protodata?.event_des_key));
        ShowStep(isResult: false);
        initOptions();
    }

    void initOptions()
    {
        m_options.ForEach(static cell => cell.Node.Destroy());
        m_options.Clear();
        foreach (var (i, option) in (m_protodata?.options ?? []).Index())
        {
            var cell = m_optionCellGo.Clone(m_optionnode).Add<ExploreFavorOptionCell>();
            cell.Node.Active = true;
            cell.Node.LocalPosition = new System.Numerics.Vector3(0, OptionStep * i, 0);
            cell.SetData(new ExploreFavorOptionCellData((byte)(i + 1), Text(option), SupporterIconsOf(i + 1)));
            m_options.Add(cell);
        }
    }

    string[] SupporterIconsOf(int answer) => [.. ExploreManager.Instance.GetAllInExploreHeroDatas().Select(HeroUtil.Row).OfType<servant_hero_protoItem>()
        .Where(hero => AnswerReactions.IsFavourite(hero.Number, AnswerReactions.ResultOf(intimacyEvent.intimacy_event_id, answer))).Select(static hero => hero.headicon)];

    void ShowStep(bool isResult)
    {
        m_isshowresult = isResult;
        m_resultnode.Active = isResult;
        m_closenode.Active = isResult;
        m_optionnode.Active = !isResult;
    }

    void OnFavorOptionChange(explore_intimacy_event_option_success_s2c msg)
    {
        foreach (var (i, cell) in m_options.Index()) cell.PlayOutAction(i == 0 ? () => ShowResultUI(msg) : null);
    }

    void ShowResultUI(explore_intimacy_event_option_success_s2c msg)
    {
        m_desLb.Text = Text(explore_intimacy_result_proto.Instance.FindById(msg.intimacy_event_result_id)?.result_key);
        ShowStep(isResult: true);
        m_grid.SetData([.. msg.change_list.OrderByDescending(static change => change.change_intimacy).Select(static change => new ExploreFavorChangeCellData(change))]);
    }

    /// <summary>Closes the window after a click outside it, but only if the player has already answered.</summary>
    public override void onClickOutOfSelf()
    {
        if (m_isshowresult && CanCloseByTap) CloseWnd(false);
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        if (IsClosing) return;
        ExploreManager.Instance.send_explore_intimacy_event_quit_c2s();
        SoundManager.Instance.playUIEffectSound("back.mp3");
        base.CloseWnd(formclickcloseBtn);
    }

    public override void CloseAllWnd()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        ExploreManager.Instance.QuitExplore();
        SoundManager.Instance.playSceneSound();
    }
}
