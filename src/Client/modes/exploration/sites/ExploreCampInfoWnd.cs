namespace Client;

/// <summary>A rest on the way: the team tends its wounds, or looks around for what may be useful.</summary>
public sealed partial class ExploreCampInfoWnd : BaseWnd
{
    [Node("infonode/roletexnode/roletex")] Node m_roletex;
    [Node("infonode/roletexnode/hpnode/hpbarbgsp")] TeamHealth m_health;
    [Node("infonode/rightmiddle/actionnode/titletex/titleLb")] UILabel m_titleLb;
    [Node("infonode/rightmiddle/actionnode/desnode/desLb")] UILabel m_desLb;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn")] Node m_treatmentBtn;
    [Node("infonode/rightmiddle/actionnode/treatmentBtn/desLb")] UILabel m_treatmentLb;
    [Node("infonode/rightmiddle/actionnode/searchBtn")] Node m_searchBtn;
    [Node("infonode/rightmiddle/actionnode/searchBtn/desLb")] UILabel m_searchLb;

    explore_camp_info_s2c m_data = null!;

    protected override void InitData(object?[] list) => m_data = (explore_camp_info_s2c)list[0]!;

    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    protected override void initFixLb()
    {
        (m_titleLb.Text, m_desLb.Text) = (Text("Explore_CAMP_TITLE_STR"), Text("Explore_CAMP_DES_STR"));
        (m_treatmentLb.Text, m_searchLb.Text) = (Text("Explore_campcure_name_str"), Text("Explore_campsearch_name_str"));

        static string Text(string key) => LanguageManager.Instance.getLanStr(key);
    }

    protected override void initWnd()
    {
        TeamPortrait.ShowAnyone(m_roletex, ExploreManager.Instance.GetAllHeroStatusData());
        m_health.Show(static () => (ExploreManager.Instance.GetTotalCurHp(), ExploreManager.Instance.GetTotalMaxHp()));
    }

    protected override void registEvent()
    {
        base.registEvent();
        m_treatmentBtn.OnClick(onClickTreatment);
        m_searchBtn.OnClick(ExploreManager.Instance.send_explore_camp_search_c2s);
        Listen(EventCenterType.EXPLORE_CAMP_SEARCH_SUC, _ => onActionBack());
    }

    public override void completeLoadAndOpen()
    {
        base.completeLoadAndOpen();
        GuideManager.Instance.TriggerEvent(GuideManager.OpenWnd, MyWndname);
    }

    /// <summary>The camp has no way out of its own: one may always leave the level.</summary>
    protected override void onClickBackFunc() => ExploreManager.Instance.QuitExplore();

    /// <summary>The remedies take over, and end the visit.</summary>
    void onClickTreatment()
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
