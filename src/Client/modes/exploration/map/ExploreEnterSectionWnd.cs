namespace Client;

/// <summary>
/// The map of the current floor, with its sites and routes, and with the items that the team has found. A click on a site only asks the server to
/// move the team to this site. The map changes when the server answers.
/// </summary>
public sealed partial class ExploreEnterSectionWnd : BaseWnd
{
    [Argument] ExploreEnterSectionData m_data;
    [Node] Node top;
    [Node("landtex")] SelfLoadTexTure m_land;
    [Node("lefttop/floornode/floorLb")] UILabel m_floorLb;
    [Node("toppanel/leftbottom/hpnode/hpinfoBtn")] Node m_hpinfoBtn;
    [Node("toppanel/leftbottom/hpnode/hpbarbgsp")] TeamHealth m_health;
    [Node("toppanel/leftbottom/hpnode/hpbarbgsp/effectsp")] UIEffect m_warning;
    [Node("toppanel/leftbottom/bgnode/bgsp")] Node m_bagBtn;
    [Node("toppanel/leftbottom/trophynode/trophyBtn")] Node m_trophyBtn;
    [Node("otherparent")] Node m_otherparent;
    [Node] UILabel hintLb;

    explore_section_protoItem? Row => explore_section_proto.Instance.FindById(m_data.p_section);

    /// <summary>The player's own hero, if that hero is in the team. Otherwise, the team's first hero.</summary>
    BaseData? Leader
    {
        get
        {
            BaseData[] team = [.. m_data.p_hero_status_list.Select(static hero => hero.p_herodata).OfType<BaseData>()];
            return Array.Find(team, static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID) == OwnHero.Proto) ?? team.FirstOrDefault();
        }
    }

    /// <summary>The path of the image of the level's landscape.</summary>
    string? LandscapePath => Row is { } level ? PathManager.Instance.getExploreMapPath(level.land) : null;

    /// <summary>Loads the landscape's image before the window opens. Otherwise, the map would have a black background at first.</summary>
    protected override void OnArguments()
    {
        if (LandscapePath is { } land && !m_nsyncnameList.Contains(land)) m_nsyncnameList.Add(land);
    }

    /// <summary>The parent node of windows that are shown as a part of the map.</summary>
    public Node GetOtherParentGo() => m_otherparent;

    protected override void init()
    {
        AddTitleBar(top, "EXPLORE_ENTERSECTION_TITLE_STR", ExplainDefine.ExplainType.ExploreEnter).setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        m_sitepos.Active = m_marker.Node.Active = false;
    }

    protected override void registEvent()
    {
        m_hpinfoBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPLORE_TEAMINFO_WND));
        m_bagBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.ITEM_WND, [(int)ItemTabType.Item, true]));
        m_trophyBtn.OnClick(static () => PopWindowManager.Instance.open(WndNameDefine.EXPLORE_TROPHY_WND));
        Subscribe(Event.EXPLORE_ADD_VISITED_SITE, OnVisited);
        Subscribe(Event.EXPLORE_CURSITE_UPDATE, (site, type, updateType) => _playMoveToCurAction(updateType, site, type));
        Subscribe(Event.EXPLORE_HERO_HP_UPDATE, () => m_health.Change());
        Subscribe(Event.EXPLORE_ENTER_NEW_FLOOR, () => _playMoveToCurAction((int)ExploreDefine.EnterSiteCurUpdateType.TRANSPORT_UPDATE, m_data.p_cur_site, m_data.GetSiteType(m_data.p_cur_site)));
        Subscribe(Event.EXPLORE_ADD_ADDITION, AddAddition);
        Subscribe(Event.EXPLORE_DEL_ADDITION, RemoveAddition);
        Subscribe(Event.EXPLORE_UPDATE_ADDITION, stuff => FindAddition(stuff.id)?.UpdateInfo());
        Subscribe(Event.EXPLORE_ALLHERO_DEAD_TIP, () => m_warning.play());
    }

    protected override void initWnd()
    {
        ShowAdditions();
        hintLb.Node.Active = Row is { own_chapter: 1, difficulty: 1 } && !ExploreManager.Instance.GetLevelIsPass(m_data.p_section);
        m_health.Show(() => (m_data.GetTotalCurHp(), m_data.GetTotalMaxHp()));
        ShowFloor();
        if (Leader is { } leader) m_marker.Show(leader);
        SoundManager.Instance.PlayUISceneSound(Row?.bg_sound ?? "", true);
        if (LandscapePath is { } land) m_land.LoadTeatureMat(land, null);
    }

    /// <summary>Plays the dialogue at the start of a level that has never been won.</summary>
    void TalkAtFirstEntry()
    {
        if (ExploreManager.Instance.GetLevelIsPass(m_data.p_section) || !m_data.GetCurrentIsStart() || Row is not { first_enter_dialogId: not 0 and var talk })
            return;
        var guide = GuideManager.Instance;
        if (guide.getIsGuiding()) guide.pauseGuide();
        guide.OpenTalkParagraph(talk, guide.resumeGuide);
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        TalkAtFirstEntry();
        GuideManager.Instance.HideCurGuideShow();
        Node.GetOrAdd<QorPlayAnimtion>().Play("ExploreEnterSectionWnd_jin", () =>
        {
            m_sitepos.Active = m_marker.Node.Active = true;
            AnimateSitesIn();
            GuideManager.Instance.ShowCurGuideShow(false);
        });
    }

    /// <summary>Asks whether to pause the level or give it up. The window stays open until the player has chosen.</summary>
    public override void CloseWnd(bool formclickcloseBtn) => ExploreManager.Instance.QuitExplore();

    public override void CloseAllWnd()
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        ExploreManager.Instance.QuitExplore();
    }

    protected override void onDestroyed() => Global.soundMgr?.playSceneSound();
}
