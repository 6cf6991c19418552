using static Shared.BarDefine;

namespace Client;

/// <summary>
/// The window of the tavern. Shows which heroes are more likely than usual at the moment, and has buttons for recruiting one or ten heroes.
/// </summary>
public sealed partial class BarUIWnd : BaseWnd
{
    const byte SingleDraw = (byte)BarDrawTimesType.ONE, TenDraws = (byte)BarDrawTimesType.TEN;
    const string Placement = "Gacha";
    const double TapBlockTime = 0.4;

    [Node] Node Top;
    [Node("veil")] Node m_veil;
    [Node("rightMiddle/PreviewBtn")] Node m_previewBtn;
    [Node("Middle/yuannode/maskpanel/heronode/herotex")] Node m_herotexNode;
    [Node("Middle/yuannode/maskpanel/heronode/herocheckBtn")] Node m_herocheckBtn;
    [Node("Middle/heroinfo/nameLb")] UILabel m_nameLb;
    [Node("Middle/heroinfo/trendSp")] UISprite m_trendSp;
    [Node("Middle/heroinfo/star/{0..4}")] UISprite[] m_stars;
    [Node("Middle/DrawTop/leftrowsp")] Node m_leftrow;
    [Node("Middle/DrawTop/rightrowsp")] Node m_rightrow;
    [Node("Middle/DrawTop/Timenode/timeLb")] UILabel m_timeLb;
    [Node("Middle/DrawTop/Probably")] Node m_probably;
    [Node("Middle/DrawTop/Probably/probablyLb")] UILabel m_probablyLb;
    [Node("Middle/DrawTop/DrawBtn/DrawOne")] Node m_drawOne;
    [Node("Middle/DrawTop/DrawBtn/DrawFive")] Node m_drawFive;
    [Node("Middle/DrawTop/DrawBtn/Priority")] Node m_priority;
    [Node("Middle/DrawTop/DrawBtn/Priority/tipLb")] UILabel m_priorityLb;
    [Node("Middle/DrawTop/DrawBtn/choosenode/chooseBtn")] Node m_chooseBtn;
    [Node("Middle/DrawTop/DrawBtn/choosenode/chooseBtn/choosetagSp")] Node m_choosetag;
    [Node("Middle/DrawTop/DrawBtn/choosenode/choosetipLb")] UILabel m_choosetipLb;
    [Node("Middle/DrawTop/bottomleft/ScoreAct")] Node m_scoreAct;
    [Node("Middle/DrawTop/bottomleft/ScoreAct/goBtn")] Node m_goBtn;
    [Node("Middle/DrawTop/bottomleft/ScoreAct/bgsp/tipLb")] UILabel m_scoreLb;

    /// <summary>1 if the player has used the switch for the guaranteed hero, or was asked about it.</summary>
    static PerPlayerPreference wasSwitchNoticed = new("guaranteedHero");

    bar_card_pool_protoItem? m_poolprotodata;
    int m_currentshowIndx;
    servant_hero_protoItem? m_heroproto;
    readonly IntervalTimer m_secondTimer = new();
    double m_tapBlockEnd;
    BarUIDrawAction m_drawoneaction = null!, m_drawfiveaction = null!;
    QorPlayAnimtion m_anim = null!;
    SelfLoadTexTure m_herotex = null!;

    static BarManager Bar => BarManager.Instance;

    List<IntegerList> FeaturedHeroes => m_poolprotodata?.show_diff ?? [];

    public override void reShowVisible()
    {
        // Plays the opening animation again, because the closing animation hid the window before the new hero appeared.
        PlayOpening();
    }

    protected override void init()
    {
        m_anim = Node.Add<QorPlayAnimtion>();
        AddTitleBar(Top, "BAR_DRAW_TITLE_STR", ExplainDefine.ExplainType.Bar)
            .setResType(ResourceTypeDefine.GOLD, Bar.GetCommonValue(COMMON_DRAW_PROPS_KEY), ResourceTypeDefine.HERO_PACKET_CAPACITY_RES_ID);
        m_herotex = m_herotexNode.Add<SelfLoadTexTure>();
        (m_drawoneaction, m_drawfiveaction) = (m_drawOne.Add<BarUIDrawAction>(), m_drawFive.Add<BarUIDrawAction>());
        m_drawoneaction.SetData(SingleDraw);
        m_drawfiveaction.SetData(TenDraws);
    }

    public override void completedOpen()
    {
        base.completedOpen();
        if (BarManager.UnseenRecruits is { } draw) DoOpenDrawSuccessWnd(draw);
    }

    protected override void registEvent()
    {
        m_drawoneaction.p_onchooseFunc = m_drawfiveaction.p_onchooseFunc = OnClickDraw;
        m_leftrow.OnClick(() => Browse(-1));
        m_rightrow.OnClick(() => Browse(1));
        m_previewBtn.OnClick(Clickpreview);
        m_herocheckBtn.OnClick(ClickUpHero);
        m_chooseBtn.OnClick(onClickChooseTag);
        m_goBtn.OnClick(() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.ACTIVEMALL_WND));
        Subscribe(Event.BAR_REINIT, OnListenerReinit);
        Subscribe(_initPoolProbablyList, Event.BAR_SPECIAL_POOL_UPDATE, Event.BAR_LIMIT_UPDATE);
        Subscribe(Event.BAR_DRAW_SUCCESS, OnDrawSuccess);
        Subscribe(Event.BAR_ENHANCE_TAG, _updateChooseTag);
        Subscribe(Event.BAR_SCORE_UPDATE, InitScoreActUI);
        Subscribe(Event.BAR_SUC_CLOSE, OnBarDrawCloseSuc);
    }

    protected override void initWnd()
    {
        PlayOpening();
        _updateLeftTime();
        _initPoolProbablyList();
        InitScoreActUI();
        _initPriorityTip();
        BrindleSDK.show_placement(Placement);
    }

    protected override void OnUpdate()
    {
        m_steps.Advance(World.Clock.Delta);
        if (m_veil.Active && World.Clock.RealTime >= m_tapBlockEnd) m_veil.Active = false;
        if (getIsInit() && m_secondTimer.Tick(World.Clock.Delta)) _updateLeftTime();
    }

    protected override void onDestroyed()
    {
        m_draw = null;
        if (Global.isSessionOpen)
        {
            LoadingManager.Instance.HideLoading(LoadingDefine.LoadingType.WIAIACTION);
            BarManager.Instance.DiscardDoorScene();
            GuideManager.Instance.TriggerEvent(GuideTriggerType.CloseWnd, MyWndname);
        }
    }

    /// <summary>
    /// Plays the opening animation and blocks taps for a moment. If the player tapped twice to open the tavern, the second tap could otherwise
    /// recruit a hero.
    /// </summary>
    void PlayOpening()
    {
        m_anim.PlayAndResetFixtime("BarUIWnd");
        m_veil.Active = true;
        m_tapBlockEnd = World.Clock.RealTime + TapBlockTime;
    }

    /// <summary>Shows how much longer the current heroes can be recruited.</summary>
    void _updateLeftTime() => m_timeLb.Text = Bar.GetTimeLimitActLeftTime() is > 0 and var left
        ? ServerDataTimeManager.Instance.getHaveDayInfoTime(left)
        : ServerDataTimeManager.Instance.getformatTimeLeftToChangeDay();

    void _initPoolProbablyList()
    {
        (m_poolprotodata, m_currentshowIndx) = (Bar.Pool, 0);
        _updateCurrentProbably();
        _updateChooseTag();
    }

    void _updateCurrentProbably()
    {
        if (FeaturedHeroes.ElementAtOrDefault(m_currentshowIndx)?.list is [var hero, var times, ..] && servant_hero_proto.Instance.FindById(hero) is { } row)
            ShowFeaturedHero(row, times);
        m_leftrow.Active = m_currentshowIndx != 0;
        m_rightrow.Active = m_currentshowIndx + 1 < FeaturedHeroes.Count;
    }

    void ShowFeaturedHero(servant_hero_protoItem hero, int times)
    {
        m_heroproto = hero;
        if (model_config.Instance.FindById(hero.resId) is { bardraw_off: [var x, var y, var scale, ..] } model)
        {
            m_herotexNode.LocalPosition = new Vector3(x, y, 0);
            m_herotexNode.LocalScale = new Vector3(scale / ModelDefine.PICTURE_SCALE_RATE);
            m_herotex.LoadTeatureMat(PathManager.Instance.getHeroMat(model.role_path), null);
        }
        m_nameLb.Text = Text(hero.namekey);
        UIUtils.setStarlabelColor(m_nameLb, hero.star);
        HeroUtil.SetBattleHeroTrendType(m_trendSp, hero.trend);
        HeroUtil.ShowStars(m_stars, hero.star);
        m_probably.Active = times != 1;
        if (times != 1) m_probablyLb.Text = Text("BAR_DRAW_PROBOLITY_CHANGE_TIP", times);
    }

    void Browse(int step)
    {
        if (m_currentshowIndx + step < 0 || m_currentshowIndx + step >= FeaturedHeroes.Count) return;
        m_currentshowIndx += step;
        _updateCurrentProbably();
    }

    /// <summary>
    /// The featured hero with the most stars. While the switch in this window is on, every recruited five-star hero is this one.
    /// </summary>
    servant_hero_protoItem? GuaranteedHero => FeaturedHeroes.Select(static up => HeroUtil.Row(up.list[0])).MaxBy(static hero => hero?.star);

    void _updateChooseTag()
    {
        m_choosetag.Active = Bar.GetIsEnhance();
        m_choosetipLb.Text = Text(Bar.GetIsEnhance() ? "BAR_DRAW_PROBOLITY_CHOSEN_TIP_STR" : "BAR_DRAW_PROBOLITY_CHOOSE_TIP_STR", Bar.GuaranteedAfterDraws, Text(GuaranteedHero?.namekey));
    }

    void onClickChooseTag()
    {
        wasSwitchNoticed.Number = 1;
        if (!Bar.GetIsEnhance()) Bar.send_bar_enhance_tag_change_c2s((byte)BarEnhanceTag.ENHANCE);
        else DialogManager.Instance.showDialog(Text("BAR_QUIT_CHOOSE_TIP_STR"), _ => Bar.send_bar_enhance_tag_change_c2s((byte)BarEnhanceTag.UNENHANCE));
    }

    /// <summary>
    /// Asks once whether to turn the switch on, since players overlook it. Only asks after the second recruitment, because the first one belongs to a
    /// lesson, and only if the player does not have the hero yet.
    /// </summary>
    void OfferGuaranteedHero()
    {
        if (wasSwitchNoticed.Number != 0 || Bar.GetIsEnhance() || Bar.GetAccDrawTimes() < 2) return;
        if (GuaranteedHero is not { } hero || HeroListManager.Instance.getHeroDataByProto(hero.Number).Count > 0) return;
        wasSwitchNoticed.Number = 1;
        DialogManager.Instance.showDialog(Text("BAR_ASK_CHOOSE_TIP_STR", Text(hero.namekey)), _ => Bar.send_bar_enhance_tag_change_c2s((byte)BarEnhanceTag.ENHANCE));
    }

    void InitScoreActUI()
    {
        m_scoreAct.Active = Bar.GetIsShowScoreAct();
        if (!Bar.GetIsShowScoreAct()) return;
        var text = Bar.GetScoreActTag() == (byte)BarDrawScoreActTag.PREACT
            ? Text("BAR_SCORE_PRE_OPEN_STR", HtmlUtils.getUIColorText(Bar.GetScoreActTimeStr(), ColorDefine.NEW_YELLOW_HTML))
            : Text("BAR_SCORE_IN_OPEN_STR");
        m_scoreLb.Text = HtmlUtils.getUIColorText(text, ColorDefine.NEW_WHITE_HTML);
    }

    void _initPriorityTip()
    {
        m_priority.Active = GoldPacks.IsPaidGoldSeparate;
        m_priorityLb.Text = Text("PRIORITY_COST_FREE_TIP_STR");
    }

    void Clickpreview() => PopWindowManager.Instance.OpenOrNotify(WndNameDefine.BOARD_GIRL_WND,
        (m_poolprotodata?.card_pools ?? []).ConvertAll(static hero => BaseData.OfHero(hero)), OpenHeroOnlyList.Active);

    void ClickUpHero()
    {
        if (m_heroproto is not null) HeroInfoManager.ShowGeneralInfo(BaseData.OfHero(m_heroproto.Number));
    }

    static void OnClickDraw(byte times) => Bar.Recruit(times, BarDrawContTag.UNCONT);
}
