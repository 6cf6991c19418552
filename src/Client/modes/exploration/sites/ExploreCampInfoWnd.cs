namespace Client;

/// <summary>A rest on the way: the team tends its wounds, or looks around for what may be useful.</summary>
public sealed partial class ExploreCampInfoWnd : CampWnd
{
    [Argument] explore_camp_info_s2c m_data;
    [Node] UITexture placetex;
    [Node("infonode/roletexnode/hpnode/hpbarbgsp")] TeamHealth m_health;
    [Node("infonode/rightmiddle/actionnode/searchBtn/desLb")] UILabel m_searchLb;

    protected override (string Title, string Description, string Treatment) Texts => ("Explore_CAMP_TITLE_STR", "Explore_CAMP_DES_STR", "Explore_campcure_name_str");
    protected override IEnumerable<BattleheroStatusVo> Team => ExploreManager.Instance.GetAllHeroStatusData();

    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    protected override void initFixLb()
    {
        base.initFixLb();
        m_searchLb.Text = Text("Explore_campsearch_name_str");
    }

    protected override void initWnd()
    {
        base.initWnd();
        NamedPicture.Show(placetex, ExploreManager.Instance.CampPicture);
        m_health.Show(static () => (ExploreManager.Instance.GetTotalCurHp(), ExploreManager.Instance.GetTotalMaxHp()));
    }

    protected override void registEvent()
    {
        base.registEvent();
        Listen(EventCenterType.EXPLORE_CAMP_SEARCH_SUC, onActionBack);
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        GuideManager.Instance.TriggerEvent(GuideTriggerType.OpenWnd, MyWndname);
    }

    /// <summary>The camp has no way out of its own: one may always leave the level.</summary>
    protected override void onClickBackFunc() => ExploreManager.Instance.QuitExplore();

    protected override void onClickSearch() => ExploreManager.Instance.send_explore_camp_search_c2s();

    /// <summary>The remedies take over, and end the visit.</summary>
    protected override void onClickTreatment()
    {
        if (!TreatManager.Instance.GetIsHadCanTreatHeroInExplore())
        {
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("NO_HERO_CAN_BETREAT_TIP");
            return;
        }
        TreatManager.Instance.OpenTreatMent(m_data.left_replenish_times);
        PopWindowManager.Instance.hide(MyWndname, false);
    }

    void onActionBack()
    {
        PopWindowManager.Instance.hide(MyWndname, false);
        ExploreManager.Instance.OnTrigerUpdateCurSite();
    }
}
